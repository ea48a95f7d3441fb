namespace Quendrix;

/// <summary>How changes get to the disk.</summary>
public sealed partial class ResultFolder
{
    /// <summary>Marks an addition in the journal: {"lesson-1.json":{"add":"{…}"}}.</summary>
    const string AdditionKey = "add";

    static readonly FileResult Held = new(FileProblem.Other, "Another program holds a file");

    /// <summary>Gets the name of a file, the addition to it and its text, null when there is none any more. Puts the whole.</summary>
    internal Action<string, string, string?>? Join;

    /// <summary>The journal is newer than the files: before it was read, nothing is known for sure, and nothing can be written.</summary>
    bool isJournalHeld;

    bool HasAdditions => unsaved.Values.Any(text => text.IsAddition);

    /// <summary>Joins the additions to files that can be read by now. Every save begins with it.</summary>
    public void JoinAdditions()
    {
        if (Join is null || isJournalHeld && !CarryOutHeldJournal()) return;
        foreach (var (name, (text, isAddition)) in unsaved.ToArray())
        {
            if (!isAddition || ReadFile(name, out bool isHeld) is var stored && isHeld) continue;
            unsaved.Remove(name);
            Join(name, text, stored);
        }
    }

    FileResult WriteUnsaved()
    {
        JoinAdditions();
        if (isJournalHeld) return Held;
        // A journal that a failed commit left behind would undo a newer file at the next start, so it is renewed as well.
        bool needsJournal = unsaved.Count > 1 || unsaved.Count == 1 && (HasAdditions || Storage.FileExists(PathOf(JournalFile)));
        return needsJournal && WriteJournal() is { Problem: not FileProblem.None } failed ? failed : WriteFiles();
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
            var result = Storage.FileExists(PathOf(JournalFile)) ? Delete(JournalFile) : FileResult.Done;
            if (result) unsaved.Clear();
            return result;
        }
        foreach (var (name, _) in files) unsaved.Remove(name);
        return files.Count > 0 && WriteJournal() is { Problem: not FileProblem.None } problem ? problem : Held;
    }

    void CarryOutJournal()
    {
        string? text = Storage.ReadString(PathOf(JournalFile), out isJournalHeld);
        if (text is null) return;
        if (!Json.TryParse(text, out var journal) || !journal.IsObject)
        {
            SetAside(JournalFile);
            return;
        }
        foreach (var (name, content) in journal.Members)
            if (name is ScoresFile or UserScoresFile or TotalsFile or NotesFile || LessonOf(name) is not null)
                if (content.IsText) unsaved[name] = (content.AsText(), false);
                else if (content[AdditionKey].IsText) unsaved[name] = (content[AdditionKey].AsText(), true);
        WriteFiles();
    }

    /// <summary>False while another program still holds it.</summary>
    bool CarryOutHeldJournal()
    {
        var additions = unsaved.ToArray();
        unsaved.Clear();
        CarryOutJournal();
        foreach (var (name, addition) in additions) unsaved[name] = addition;
        return !isJournalHeld;
    }
}
