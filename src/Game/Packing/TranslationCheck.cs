namespace Quendrix.Packing;

/// <summary>
/// Compares a lesson with the one that it was translated from. Who plays a task, what it pays and where its result is kept are the same
/// in all languages. The mistake may be in either file, so both places are told.
/// </summary>
/// <param name="entry">The lesson's entry in the catalogue.</param>
sealed class TranslationCheck(LessonSource lesson, LessonSource original, Json entry)
{
    const string WriteInBoth = "Look which one is right, and write it in both";

    readonly string file = original.Language + ".json";

    public void Run()
    {
        if (lesson.VerseCount != original.VerseCount)
            lesson.Warn(lesson.Root, "bible", "A translation has the same verses: \"key_verses\" and \"bible_texts\" "
                + $"hold {lesson.VerseCount} here, and {original.VerseCount} in {PlaceOf(original.Root, "bible")}");

        if (lesson.Root["bible_refs"].Count == 0 && entry["bible_refs"].Count > 0)
            lesson.Complain(lesson.Root, "bible_refs", "Write the passages of the lesson in this language beside its \"title\", for the search. In the catalogue they are "
                + $"\"bible_refs\": {entry["bible_refs"]}");

        CompareTasks();
    }

    void CompareTasks()
    {
        // An id that is there twice is told by itself.
        var missing = original.Root["tasks"].Items.DistinctBy(IdOf).ToDictionary(IdOf);
        var added = new List<(int Place, Json Task)>();
        foreach (var (i, task) in lesson.Root["tasks"].Items.Index().DistinctBy(task => IdOf(task.Item)))
            if (missing.Remove(IdOf(task), out var first)) Compare(task, first);
            else added.Add((i, task));
        foreach (var (i, task) in added)
            if (original.Root["tasks"][i] is var first && missing.Remove(IdOf(first)))
                lesson.Complain(task, "id", $"This task has the id {IdOf(task)} here, and {IdOf(first)} in {PlaceOf(first, "id")}. {WriteInBoth}");
            else lesson.Complain(task, "id", $"The task {IdOf(task)} is only here, and not in {file}: add it there, or take it out here");
        // A list of songs or stories may be left out where nobody has recorded it yet.
        if (entry["tags"].EachText().Contains("system")) return;
        foreach (var first in missing.Values)
            lesson.Complain(lesson.Root, "tasks", $"The task {IdOf(first)} of {PlaceOf(first, "id")} isn't here: add it with its texts translated, or take it out there");
    }

    void Compare(Json task, Json first)
    {
        // Missing points are told by themselves.
        foreach (string key in task.Has("points") ? (string[])["tags", "points"] : ["tags"])
            if (task[key].ToString() != first[key].ToString())
                lesson.Complain(task, KeyOrId(task, key), $"Task {IdOf(task)} has {Written(task, key)} here, and {Written(first, key)} in "
                    + $"{PlaceOf(first, KeyOrId(first, key))}. {WriteInBoth}");
        // The screens of the game itself find their texts by these.
        string[] missing = [.. KeysOf(first).Except(KeysOf(task))], translated = [.. KeysOf(task).Except(KeysOf(first))];
        foreach (var (i, key) in translated.Index())
            if (missing is not [])
                lesson.Complain(task, "id", $"Write \"{(missing.Length == translated.Length ? missing[i] : string.Join("\" or \"", missing))}\""
                    + $" in place of \"{key}\", as in {PlaceOf(first, "id")}: only the text behind it is translated");

        // Elsewhere a key names a picture, for the text of the same task.
        static IEnumerable<string> KeysOf(Json task) =>
            task["data"]["images"].Items.Where(image => image.Has("text")).Select(image => image["key"].AsText()).Where(key => key != "");
    }

    string PlaceOf(Json group, string key) => $"{file}({Math.Max(1, original.LineOf(group, key))})";

    static string KeyOrId(Json task, string key) => task.Has(key) ? key : "id";
    static string Written(Json task, string key) => task.Has(key) ? $"\"{key}\": {task[key]}" : $"no \"{key}\"";
    static string IdOf(Json task) => task["id"].AsText();
}
