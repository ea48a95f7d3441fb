namespace Quendrix;

/// <summary>How changes get to the disk.</summary>
public sealed partial class ResultFolder
{
    /// <summary>Marks an addition in the journal: {"lesson-1.json":{"add":"{…}"}}.</summary>
    const string AdditionKey = "add";

    static readonly FileResult Held = new(FileProblem.Other, "Another program holds a file");

    /// <summary>
    /// Gets the name of a file, the addition to it and its text, null when there is none any more. Puts the whole. True tells that the
    /// addition comes from a journal that could not be read before.
    /// </summary>
    internal Action<string, string, string?, bool>? Join;

    /// <summary>
    /// Another program held the journal when the game started. Until it can be read, its texts are missing in the files, which are written
    /// without a journal.
    /// </summary>
    bool isJournalHeld;

    bool HasAdditions => unsaved.Values.Any(text => text.IsAddition);

    /// <summary>Joins the additions to files that can be read by now. Every save begins with it.</summary>
    public void JoinAdditions()
    {
        if (Join is null) return;
        foreach (var (name, (text, isAddition)) in unsaved.ToArray())
        {
            if (!isAddition || ReadFile(name, out bool isHeld) is var stored && isHeld) continue;
            unsaved.Remove(name);
            Join(name, text, stored, false);
        }
        if (!isJournalHeld || HasAdditions) return;
        var late = ReadJournal();
        isJournalHeld |= late.Any(file =>
            ReadFile(file.Name, out bool isHeld) == Unreadable && (isHeld || !Installation.Data.SetAside(PathOf(file.Name))));
        if (isJournalHeld) return;
        foreach (var (name, (text, _)) in late) Join(name, text, Read(name), true);
    }

    FileResult WriteUnsaved()
    {
        JoinAdditions();
        // A journal that a failed commit left behind would undo a newer file at the next start, so it is renewed as well.
        bool needsJournal = unsaved.Count > 1 || unsaved.Count == 1 && (HasAdditions || Storage.FileExists(PathOf(JournalFile)));
        return needsJournal && !isJournalHeld && WriteJournal() is { Problem: not FileProblem.None } failed ? failed : WriteFiles();
    }

    FileResult WriteJournal()
    {
        var journal = new Json();
        foreach (var (name, (text, isAddition)) in unsaved) journal[name] = isAddition ? new Json { [AdditionKey] = text } : text;
        return Write(JournalFile, journal.ToString());
    }

    FileResult WriteFiles()
    {
        var files = unsaved.Where(file => !file.Value.IsAddition).ToList();
        foreach (var (name, (text, _)) in files)
            if (Write(name, text) is { Problem: not FileProblem.None } failed) return failed;
        if (!HasAdditions)
        {
            var result = !isJournalHeld && Storage.FileExists(PathOf(JournalFile)) ? Delete(JournalFile) : FileResult.Done;
            if (result) unsaved.Clear();
            return result;
        }
        foreach (var (name, _) in files) unsaved.Remove(name);
        return files.Count > 0 && !isJournalHeld && WriteJournal() is { Problem: not FileProblem.None } problem ? problem : Held;
    }

    void CarryOutJournal()
    {
        foreach (var (name, text) in ReadJournal()) unsaved[name] = text;
        WriteFiles();
    }

    List<(string Name, (string Text, bool IsAddition))> ReadJournal()
    {
        string? text = ReadFile(JournalFile, out isJournalHeld);
        if (text is null || isJournalHeld) return [];
        if (!Json.TryParse(text, out var journal) || !journal.IsObject)
        {
            isJournalHeld = !SetAside(JournalFile);
            return [];
        }
        return [.. from file in journal.Members
                   let addition = file.Value[AdditionKey]
                   where file.Value.IsText || addition.IsText
                   where IsScores(file.Key) || file.Key == NotesFile || LessonOf(file.Key) is not null
                   select (file.Key, addition.IsText ? (addition.AsText(), true) : (file.Value.AsText(), IsNewer(file.Key, file.Value.AsText())))];
    }

    /// <summary>The file was written while another program held the journal.</summary>
    bool IsNewer(string name, string inJournal) =>
        Installation.Data.LastWrite(PathOf(name)) > Installation.Data.LastWrite(PathOf(JournalFile)) && Storage.ReadString(PathOf(name)) != inJournal;
}
