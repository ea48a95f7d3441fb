namespace Quendrix;

/// <summary>How changes get to the disk.</summary>
public sealed partial class ResultFolder
{
    /// <summary>Marks an addition in the journal: {"lesson-1.json":{"add":"{…}"}}.</summary>
    const string AdditionKey = "add";

    /// <summary>
    /// Gets the name of a file, a text of it that could be read only now, null when there is none, and what was known without that. Puts
    /// the whole. The first flag tells that the file itself still can't be read, the second that the text comes from a journal.
    /// </summary>
    internal Action<string, string?, string, bool, bool>? Join;

    /// <summary>
    /// The files whose texts are still to be joined, the latest first: journals that could not be read at an earlier start, and what the
    /// last version set aside because it could not be read.
    /// </summary>
    readonly List<string> late;

    /// <summary>Has another name than a journal that can't be read.</summary>
    string journal = JournalFile;

    bool HasAdditions => unsaved.Values.Any(text => text.IsAddition);

    /// <summary>Joins the additions to files that can be read by now. Every save begins with it.</summary>
    void JoinAdditions()
    {
        if (Join is null) return;
        foreach (var (name, (text, isAddition)) in unsaved.ToArray())
        {
            if (!isAddition || ReadFile(name, out bool isHeld) is var stored && isHeld) continue;
            if (stored is not null && !IsWhole(name, stored) && !Installation.Data.SetAside(PathOf(name))) continue;
            unsaved.Remove(name);
            Join(name, stored, text, false, false);
        }
    }

    /// <summary>Joins all that could not be read before. Not while a lesson is open: its next save would lack it.</summary>
    public void JoinLate()
    {
        JoinAdditions();
        var joined = new List<string>();
        foreach (string file in late.ToArray())
        {
            if (TextsIn(file) is not { } texts) continue;
            late.Remove(file);
            foreach (var (name, (text, _)) in texts) Join!(name, text, Read(name, out bool isHeld) ?? "", isHeld, IsJournal(NameOf(file)));
            if (texts is not []) joined.Add(file);
        }
        if (joined is not [] && Commit()) joined.ForEach(file => Delete(file));
    }

    FileResult WriteUnsaved()
    {
        JoinAdditions();
        // A journal that a failed commit left behind would undo a newer file at the next start, so it is renewed as well.
        bool needsJournal = unsaved.Count > 1 || unsaved.Count == 1 && (HasAdditions || Storage.FileExists(PathOf(journal)));
        return needsJournal && WriteJournal() is { Problem: not FileProblem.None } failed ? failed : WriteFiles();
    }

    FileResult WriteJournal()
    {
        var texts = new Json();
        foreach (var (name, (text, isAddition)) in unsaved) texts[name] = isAddition ? new Json { [AdditionKey] = text } : text;
        return Write(journal, texts.ToString());
    }

    FileResult WriteFiles()
    {
        var files = unsaved.Where(file => !file.Value.IsAddition).ToList();
        foreach (var (name, (text, _)) in files)
            if (Write(name, text) is { Problem: not FileProblem.None } failed) return failed;
        if (!HasAdditions && Storage.FileExists(PathOf(journal)) && Delete(journal) is { Problem: not FileProblem.None } problem) return problem;
        files.ForEach(file => unsaved.Remove(file.Key));
        // The additions stay there until their files can be read.
        return HasAdditions && files is not [] ? WriteJournal() : FileResult.Done;
    }

    void CarryOutJournal()
    {
        if (late.Find(IsJournal) is { } last && TextsIn(last) is { } texts)
        {
            late.Remove(journal = last);
            foreach (var (name, text) in texts) unsaved[name] = text;
            WriteFiles();
        }
        for (int number = 2; late.Contains(journal); number++) journal = $"{Path.GetFileNameWithoutExtension(JournalFile)}-{number}.json";
    }

    /// <summary>Of a journal, or of a file that was set aside. Null while it can't be read.</summary>
    List<(string Name, (string Text, bool IsAddition))>? TextsIn(string file)
    {
        string? text = ReadFile(file, out bool isHeld);
        if (isHeld) return null;
        string name = NameOf(file);
        if (IsResult(name)) return text is not null && IsWhole(name, text) ? [(name, (text, true))] : [];
        if (Json.TryParse(text, out var journal) && journal.IsObject)
            return [.. from entry in journal.Members
                       let isAddition = entry.Value[AdditionKey].IsText
                       where (isAddition || entry.Value.IsText) && IsResult(entry.Key)
                       let content = (isAddition ? entry.Value[AdditionKey] : entry.Value).AsText()
                       select (entry.Key, (content, isAddition || IsNewer(entry.Key, file, content)))];
        return name != file || Installation.Data.SetAside(PathOf(file)) ? [] : null;
    }

    /// <summary>The file was written while the journal couldn't be read.</summary>
    bool IsNewer(string name, string journal, string inJournal) =>
        Installation.Data.LastWrite(PathOf(name)) > Installation.Data.LastWrite(PathOf(journal)) && Storage.ReadString(PathOf(name)) != inJournal;

    /// <summary>Without what was added when it was set aside.</summary>
    static string NameOf(string file) => file.Split(DataFolder.Damaged)[0];

    static bool IsJournal(string name) =>
        name.StartsWith(Path.GetFileNameWithoutExtension(JournalFile), StringComparison.Ordinal) && Path.GetExtension(name) == ".json";

    static bool IsResult(string name) => name is ScoresFile or UserScoresFile or TotalsFile or NotesFile || LessonOf(name) is not null;

    static bool IsWhole(string name, string text) =>
        Json.TryParse(text, out var file) && (LessonOf(name) is { } lesson ? LessonResult.IsOf(lesson, file) : file.IsObject);
}
