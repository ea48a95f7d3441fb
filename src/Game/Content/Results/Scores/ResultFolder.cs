using System.Globalization;
using System.Text.RegularExpressions;

namespace Quendrix;

/// <summary>
/// The result files of one child in one language. Changes are collected with <see cref="Put"/> and written by
/// <see cref="Commit"/>, all or none: when there are several, their texts go into a journal file first, which the next start
/// carries out if the game was killed in between. Texts that could not be written stay here, are read from here, and go
/// with the next commit.
/// <para>
/// While a file can't be read, because another program holds it or the disk fails, its content is unknown, and what the child does goes
/// into the journal as an addition to it, if need be for ever. As soon as the file can be read, <see cref="Scores"/> joins the two.
/// </para>
/// </summary>
public sealed partial class ResultFolder
{
    public const string ScoresFile = "scores.json", UserScoresFile = "all.json", TotalsFile = "score-total.json";
    public const string JournalFile = "score-pending.json", NotesFile = "server-notes.json";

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
    readonly OrderedDictionary<string, (string Text, bool IsAddition)> unsaved = [];

    ResultFolder(string folderPath)
    {
        path = folderPath;
        // A folder that can't be listed just now may have a journal, too.
        string[] last = Storage.FileExists(PathOf(JournalFile)) ? [JournalFile] : [];
        late = [.. Storage.GetDirectoryFiles(path).Where(name => IsJournal(name) || name.Contains(".json" + DataFolder.Damaged)).Union(last)
            .OrderByDescending(name => Installation.Data.LastWrite(PathOf(name)))];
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

    /// <summary>Null for another file.</summary>
    public static int? LessonOf(string name) =>
        LessonName().Match(name) is { Success: true } match ? int.Parse(match.Groups[1].ValueSpan, CultureInfo.InvariantCulture) : null;

    public bool HasUnsaved => unsaved.Count > 0;

    /// <summary>The numbers of the lessons that have a result.</summary>
    public IEnumerable<int> Lessons =>
        Storage.GetDirectoryFiles(path).Union(unsaved.Keys).Select(LessonOf).OfType<int>().Order().ToList();

    /// <summary>Null when there is no such file.</summary>
    public string? Read(string name) => Read(name, out _);

    /// <param name="isHeld">The file can't be read now: what follows from the text is to be put as an addition.</param>
    public string? Read(string name, out bool isHeld)
    {
        if (unsaved.TryGetValue(name, out var last))
        {
            isHeld = last.IsAddition;
            return last.Text;
        }
        return ReadFile(name, out isHeld) ?? (isHeld ? Unreadable : null);
    }

    /// <summary>Notes a text for the next commit, unless the file holds it already.</summary>
    /// <param name="isAddition">The file couldn't be read when this was begun.</param>
    public void Put(string name, string text, bool isAddition = false)
    {
        if (isAddition || text != Read(name, out bool wasAddition) || wasAddition) unsaved[name] = (text, isAddition);
    }

    /// <summary>True when everything is on disk.</summary>
    public bool Commit()
    {
        var result = WriteUnsaved();
        if (result) OnSaved?.Invoke();
        else OnSaveFailed?.Invoke(result.Problem);
        return result;
    }

    /// <summary>Writes what earlier commits could not, without a call of <see cref="OnSaveFailed"/> or <see cref="OnSaved"/>.</summary>
    /// <returns>True when everything is on disk.</returns>
    public static bool RetryFailedSaves() => opened.Values.Where(folder => folder.HasUnsaved).Count(folder => !folder.WriteUnsaved()) == 0;

    /// <summary>Keeps a damaged file under another name, for whoever wants to repair it.</summary>
    /// <returns>False when it stays where it is. Then it counts as one that can't be read.</returns>
    public bool SetAside(string name)
    {
        unsaved.Remove(name);
        return Installation.Data.SetAside(PathOf(name));
    }

    /// <summary>The file, or a journal that may have a text of it, was set aside or can't be read.</summary>
    public bool HasAside(string name) => late.Exists(IsJournal) || Storage.FileExists(PathOf(name) + DataFolder.Damaged);

    public void DeleteAll()
    {
        unsaved.Clear();
        late.Clear();
        Storage.DeleteFile(PathOf(journal));
        Storage.Clear(path);
    }

    string? ReadFile(string name, out bool isHeld) => Storage.ReadString(PathOf(name), out isHeld);

    FileResult Write(string name, string text) => Refusal(name) ?? Storage.WriteString(PathOf(name), text);
    FileResult Delete(string name) => Refusal(name) ?? Storage.DeleteFile(PathOf(name));
    static FileResult? Refusal(string name) => BeforeChange?.Invoke(name) is { Problem: not FileProblem.None } failed ? failed : null;

    string PathOf(string name) => $"{path}/{name}";

    [GeneratedRegex(@"^lesson-([0-9]{1,9})\.json\z")]
    private static partial Regex LessonName();
}
