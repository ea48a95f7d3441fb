using System.Globalization;
using System.Text.RegularExpressions;

namespace Quendrix;

/// <summary>
/// The result files of one child in one language. Changes are collected with <see cref="Put"/> and written by
/// <see cref="Commit"/>, all or none: when there are several, their texts go into a journal file first, which the next start
/// carries out if the game was killed in between. Texts that could not be written stay here, are read from here, and go
/// with the next commit.
/// <para>
/// While another program holds a file, or the disk neither gives it out nor lets it be set aside, its content is unknown, and what the
/// child does goes into the journal as an addition to it. As soon as the file can be read, <see cref="Scores"/> joins the two.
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

    /// <summary>Null when there is no such file. One that the disk doesn't give out reads as a damaged one, so that no empty result replaces it.</summary>
    public string? Read(string name) => Read(name, out _);

    /// <param name="isHeld">Another program holds the file: what follows from the text is to be put as an addition.</param>
    public string? Read(string name, out bool isHeld)
    {
        if (unsaved.TryGetValue(name, out var last))
        {
            isHeld = last.IsAddition;
            return last.Text;
        }
        string? text = ReadFile(name, out isHeld);
        isHeld |= isJournalHeld;
        return text ?? (isHeld ? Unreadable : null);
    }

    /// <summary>Notes a text for the next commit, unless the file holds it already.</summary>
    /// <param name="isAddition">Another program held the file when this was begun.</param>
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

    public static bool IsAnyUnsaved => opened.Values.Any(folder => folder.HasUnsaved);

    /// <summary>Writes what earlier commits could not, without a call of <see cref="OnSaveFailed"/> or <see cref="OnSaved"/>.</summary>
    public static void RetryFailedSaves()
    {
        foreach (var folder in opened.Values.Where(folder => folder.HasUnsaved)) folder.WriteUnsaved();
    }

    /// <summary>Keeps a file that can't be read under another name, for whoever wants to repair it.</summary>
    /// <returns>False when it stays where it is. Then it counts as one that another program holds.</returns>
    public bool SetAside(string name)
    {
        unsaved.Remove(name);
        return Installation.Data.SetAside(PathOf(name));
    }

    public bool HasAside(string name) => Storage.FileExists(PathOf(name) + DataFolder.Damaged);

    /// <summary>
    /// A failing disk may give out later what it didn't when the file was set aside. Such texts are put as additions to what has taken
    /// their place.
    /// </summary>
    /// <returns>Their paths, to be deleted after the next commit.</returns>
    internal List<string> PutBack()
    {
        var found = new List<string>();
        foreach (var aside in Installation.Data.List(path, "*.json" + DataFolder.Damaged, deep: false))
        {
            string name = Path.GetFileNameWithoutExtension(aside);
            if (!Json.TryParse(Installation.Data.ReadText(aside), out var file) || !file.IsObject || unsaved.ContainsKey(name)) continue;
            if (LessonOf(name) is { } lesson ? !LessonResult.IsOf(lesson, file) : !IsScores(name)) continue;
            unsaved[name] = (file.ToString(), true);
            found.Add(aside);
        }
        return found;
    }

    static bool IsScores(string name) => name is ScoresFile or UserScoresFile or TotalsFile;

    public void DeleteAll()
    {
        unsaved.Clear();
        Storage.DeleteFile(PathOf(JournalFile));
        Storage.Clear(path);
    }

    string? ReadFile(string name, out bool isHeld) =>
        Storage.ReadString(PathOf(name), out isHeld) ?? (Storage.FileExists(PathOf(name)) ? Unreadable : null);

    FileResult Write(string name, string text) => Refusal(name) ?? Storage.WriteString(PathOf(name), text);
    FileResult Delete(string name) => Refusal(name) ?? Storage.DeleteFile(PathOf(name));
    static FileResult? Refusal(string name) => BeforeChange?.Invoke(name) is { Problem: not FileProblem.None } failed ? failed : null;

    string PathOf(string name) => $"{path}/{name}";

    [GeneratedRegex(@"^lesson-([0-9]{1,9})\.json\z")]
    private static partial Regex LessonName();
}
