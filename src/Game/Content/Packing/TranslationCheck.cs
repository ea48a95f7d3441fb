namespace Quendrix.Packing;

/// <summary>
/// Compares a lesson with the one that it was translated from. Who plays a task, what it pays and where its result is kept are the same
/// in all languages.
/// </summary>
static class TranslationCheck
{
    /// <param name="entry">The lesson's entry in the catalogue.</param>
    public static void Run(LessonSource lesson, LessonSource original, Json entry)
    {
        if (lesson == original) return;
        // A list of songs or stories may be left out where nobody has recorded it yet.
        bool isSystem = entry["tags"].EachText().Contains("system");
        string file = original.Language + ".json";
        if (lesson.VerseCount != original.VerseCount)
            lesson.Complain(lesson.Root, "bible", "A translation needs the same verses: \"key_verses\" and \"bible_texts\" "
                + $"hold {lesson.VerseCount} here, and {original.VerseCount} in {file}");

        if (lesson.Root["bible_refs"].Count != entry["bible_refs"].Count)
            lesson.Complain(lesson.Root, "bible_refs", entry["bible_refs"].Count == 0
                ? "The lesson has no \"bible_refs\" in the catalogue: write them there, or leave them out here"
                : "Write the passages of the lesson in this language beside its \"title\", for the search. In the catalogue they are "
                + $"\"bible_refs\": {entry["bible_refs"]}");

        // An id that is there twice is told by itself.
        var tasks = original.Root["tasks"].Items.DistinctBy(IdOf).ToDictionary(IdOf);
        foreach (var task in lesson.Root["tasks"].Items.DistinctBy(IdOf))
            if (!tasks.Remove(IdOf(task), out var first))
                lesson.Complain(task, "id", $"{file} has no task {IdOf(task)}: give each task the \"id\" that it has there");
            else
                foreach (string key in (string[])["tags", "points"])
                    if (task[key].ToString() != first[key].ToString())
                        lesson.Complain(task, task.Has(key) ? key : "id", $"The \"{key}\" of task {IdOf(task)} are not those of {file}: "
                            + (first.Has(key) ? $"write \"{key}\": {first[key]}" : $"leave \"{key}\" out"));
        if (tasks.Count > 0 && !isSystem)
            lesson.Complain(lesson.Root, "tasks", tasks.Count == 1
                ? $"Task {tasks.Keys.First()} of {file} is missing: copy it from there, and translate its texts"
                : $"The tasks {string.Join(", ", tasks.Keys)} of {file} are missing: copy them from there, and translate their texts");
    }

    static string IdOf(Json task) => task["id"].AsText();
}
