using System.Globalization;
using System.Text.RegularExpressions;

namespace Quendrix;

/// <summary>
/// The result files of one child in one language. Changes are collected with <see cref="Put"/> and written by
/// <see cref="Commit"/>, all or none: when there are several, their texts go into a journal file first, which the next start
/// carries out if the game was killed in between. Texts that could not be written stay here, are read from here, and go
/// with the next commit.
/// </summary>
public sealed partial class ResultFolder
{
    public const string ScoresFile = "scores.json", UserScoresFile = "all.json", TotalsFile = "score-total.json";
    public const string JournalFile = "score-pending.json", NotesFile = "server-notes.json";

    /// <summary>Is added to the name of a file that can't be read.</summary>
    public const string Damaged = ".damaged";

    /// <summary>Stands for the text of a file that is there and can't be read. It is no JSON.</summary>
    const string Unreadable = "\0";

    static readonly Dictionary<string, ResultFolder> opened = [];

    /// <summary>Called when a commit failed.</summary>
    public static Action<FileProblem>? OnSaveFailed;

    /// <summary>Called when a commit succeeded.</summary>
    public static Action? OnSaved;

    /// <summary>Is asked before each write and deletion, by file name. Tests answer with a failure.</summary>
    internal static Func<string, FileResult>? BeforeChange = null;

    readonly string path;
    readonly OrderedDictionary<string, string> unsaved = [];

    ResultFolder(string folderPath)
    {
        path = folderPath;
        CarryOutJournal();
    }

    /// <param name="user">The current one when null.</param>
    public static ResultFolder Of(string language, string? user = null)
    {
        string path = Storage.GetResultPathByLanguage(language, user);
        return opened.TryGetValue(path, out var folder) ? folder : opened[path] = new(path);
    }

    /// <summary>The languages in which a user has files.</summary>
    /// <param name="user">The current one when null.</param>
    public static IEnumerable<string> Languages(string? user = null)
    {
        string folder = Storage.GetResultPathByLanguage("", user);
        return Installation.Data.List(folder, "*.json").Select(file => file.Split('/')[^2]).Distinct();
    }

    public static string LessonFile(int lessonNum) => FormattableString.Invariant($"lesson-{lessonNum}.json");

    public bool HasUnsaved => unsaved.Count > 0;

    /// <summary>The numbers of the lessons that have a result.</summary>
    public IEnumerable<int> Lessons =>
        Storage.GetDirectoryFiles(path).Union(unsaved.Keys).Select(name => LessonName().Match(name)).Where(match => match.Success)
            .Select(match => int.Parse(match.Groups[1].ValueSpan, CultureInfo.InvariantCulture)).Order().ToList();

    /// <summary>Null when there is no such file. One that the disk doesn't give out reads as a damaged one, so that no empty result replaces it.</summary>
    public string? Read(string name) => unsaved.TryGetValue(name, out var text) ? text
        : Storage.ReadString(PathOf(name)) ?? (Storage.FileExists(PathOf(name)) ? Unreadable : null);

    /// <summary>Notes a text for the next commit, unless the file holds it already.</summary>
    public void Put(string name, string text)
    {
        if (text != Read(name)) unsaved[name] = text;
    }

    /// <summary>True when everything is on disk.</summary>
    public bool Commit()
    {
        var result = WriteUnsaved();
        if (result) OnSaved?.Invoke();
        else OnSaveFailed?.Invoke(result.Problem);
        return result;
    }

    public static bool IsAnyUnsaved => opened.Values.Any(folder => folder.HasUnsaved);

    /// <summary>Writes what earlier commits could not, without a call of <see cref="OnSaveFailed"/> or <see cref="OnSaved"/>.</summary>
    public static void RetryFailedSaves()
    {
        foreach (var folder in opened.Values.Where(folder => folder.HasUnsaved)) folder.WriteUnsaved();
    }

    /// <summary>Keeps a file that can't be read under another name, for whoever wants to repair it.</summary>
    public void SetAside(string name)
    {
        Dbg.LogWarning($"\"{PathOf(name)}\" can't be read and is kept as \"{name}{Damaged}\".");
        unsaved.Remove(name);
        if (Storage.FileExists(PathOf(name))) Installation.Data.Move(PathOf(name), PathOf(name + Damaged));
    }

    public void DeleteAll()
    {
        unsaved.Clear();
        Storage.DeleteFile(PathOf(JournalFile));
        Storage.Clear(path);
    }

    FileResult WriteUnsaved()
    {
        // A journal that a failed commit left behind would undo a newer file at the next start, so it is renewed as well.
        if (unsaved.Count > 1 || unsaved.Count == 1 && Storage.FileExists(PathOf(JournalFile)))
        {
            var journal = new Json();
            foreach (var (name, text) in unsaved) journal[name] = text;
            if (Write(JournalFile, journal.ToString()) is { Problem: not FileProblem.None } failed) return failed;
        }
        return WriteFiles();
    }

    FileResult WriteFiles()
    {
        foreach (var (name, text) in unsaved)
            if (Write(name, text) is { Problem: not FileProblem.None } failed) return failed;
        var result = Storage.FileExists(PathOf(JournalFile)) ? Delete(JournalFile) : FileResult.Done;
        if (result) unsaved.Clear();
        return result;
    }

    void CarryOutJournal()
    {
        if (Storage.ReadString(PathOf(JournalFile)) is not { } text) return;
        if (!Json.TryParse(text, out var journal) || !journal.IsObject)
        {
            SetAside(JournalFile);
            return;
        }
        foreach (var (name, content) in journal.Members)
            if (content.IsText && (name is ScoresFile or UserScoresFile or TotalsFile or NotesFile || LessonName().IsMatch(name)))
                unsaved[name] = content.AsText();
        WriteFiles();
    }

    FileResult Write(string name, string text) => Refusal(name) ?? Storage.WriteString(PathOf(name), text);
    FileResult Delete(string name) => Refusal(name) ?? Storage.DeleteFile(PathOf(name));
    static FileResult? Refusal(string name) => BeforeChange?.Invoke(name) is { Problem: not FileProblem.None } failed ? failed : null;

    string PathOf(string name) => $"{path}/{name}";

    [GeneratedRegex(@"^lesson-([0-9]{1,9})\.json\z")]
    private static partial Regex LessonName();
}
