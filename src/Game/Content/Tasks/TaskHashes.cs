namespace Quendrix;

/// <summary>
/// The hashes of a lesson's tasks tell whether they changed since they were played. Few are ever asked for, so they are
/// made from the lesson's text when the first one is.
/// </summary>
public sealed class TaskHashes(string lessonJson)
{
    string[]? hashes;

    public string this[int task] =>
        (hashes ??= Json.Parse(lessonJson)["tasks"].Each(entry => TextUtils.CreateHashMD5(entry.ToString())))[task];
}
