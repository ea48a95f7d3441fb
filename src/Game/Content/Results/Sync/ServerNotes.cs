namespace Quendrix;

/// <summary>
/// What this computer has put on the results server or taken from there last, by lesson: the lesson's entry in "all.json", and a hash of
/// its file; of two files while an upload has no reply. Such a file has nothing new for this computer. If it was joined again, a lesson
/// that was begun anew would get its old tasks back. The total of diamonds is noted, too.
/// </summary>
sealed class ServerNotes(Json notes)
{
    public bool IsEmpty => notes.Count == 0;

    /// <summary>Null until the server was asked.</summary>
    public int? Diamonds
    {
        get => notes["diamonds"] is { IsNumber: true } total ? total.AsInt() : null;
        set => notes["diamonds"] = value ?? Json.Missing;
    }

    public bool HasEntry(int lesson, UserScoreEntry entry) => notes[KeyOf(lesson)]["entry"].AsText() == entry.Values.ToString();
    public bool HasFile(int lesson, string text) => notes[KeyOf(lesson)]["files"].EachText().Contains(TextUtils.CreateHashMD5(text));

    public void Set(int lesson, UserScoreEntry? entry, params IEnumerable<string> files) => notes[KeyOf(lesson)] = new Json
    {
        ["entry"] = entry?.Values.ToString() ?? Json.Missing,
        ["files"] = Json.Array(files.Select(text => (Json)TextUtils.CreateHashMD5(text))),
    };

    public void Forget(int lesson) => notes.Remove(KeyOf(lesson));

    public override string ToString() => notes.ToString();

    static string KeyOf(int lesson) => ScoreString.Text(lesson);
}
