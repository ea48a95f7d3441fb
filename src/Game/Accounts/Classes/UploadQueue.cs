namespace Quendrix;

/// <summary>The lessons whose results a class pupil still has to upload. Its file belongs to the current class code.</summary>
public sealed class UploadQueue(int pupilId)
{
    const string FilesPrefix = "lessonsToUpldRes-";

    string Path => Storage.GetLessonsToUploadResPath(pupilId);

    /// <summary>The pupil's results folder.</summary>
    public string Pupil => User.IdentifierOf(pupilId);

    /// <summary>By lesson number: the time of the save and the score, as "1798281600,5".</summary>
    public Dictionary<int, string> Lessons { get; private set; } = [];

    public UploadQueue Read()
    {
        Lessons = Storage.FileExists(Path) ? Storage.LoadDictAsJson(Path) : [];
        return this;
    }

    public void Add(int lessonNumber, ulong resTs, int score)
    {
        // The file may hold entries of an earlier run that nobody has read yet.
        if (Storage.FileExists(Path))
            foreach (var (lesson, entry) in Storage.LoadDictAsJson(Path)) Lessons.TryAdd(lesson, entry);
        Lessons[lessonNumber] = FormattableString.Invariant($"{resTs},{score}");
        Write();
    }

    /// <summary>Keeps an entry that a newer save has replaced while the upload was under way.</summary>
    public void Remove(int lessonNumber, string sentEntry)
    {
        if (Lessons.GetValueOrDefault(lessonNumber) != sentEntry) return;
        Lessons.Remove(lessonNumber);
        Write();
    }

    /// <summary>An empty queue has no file.</summary>
    void Write()
    {
        if (Lessons.Count > 0) Storage.SaveDictAsJson(Lessons, Path);
        else Storage.DeleteFile(Path);
    }

    /// <summary>Those of all pupils of the current class code that have something to upload.</summary>
    public static List<UploadQueue> OfClass() =>
        [.. FilesIn(Storage.UsersFolder).Select(IdIn).OfType<int>().Order().Select(id => new UploadQueue(id).Read())
            .Where(queue => queue.Lessons.Count > 0)];

    /// <summary>Pupils of two class codes may have the same number, so the files of a code that isn't set wait in its own folder.</summary>
    public static void ChangeCode(string from, string to)
    {
        if (from != "") MoveFiles(Storage.UsersFolder, Storage.GetUsersFolder(from));
        if (to != "") MoveFiles(Storage.GetUsersFolder(to), Storage.UsersFolder);
    }

    static void MoveFiles(string from, string to)
    {
        foreach (string name in FilesIn(from)) Installation.Data.Move($"{from}/{name}", $"{to}/{name}");
    }

    static IEnumerable<string> FilesIn(string folder) => Storage.GetDirectoryFiles(folder).Where(name => IdIn(name) is not null).ToList();

    static int? IdIn(string name) =>
        name.StartsWith(FilesPrefix, StringComparison.Ordinal)
            && ScoreString.Parse(System.IO.Path.GetFileNameWithoutExtension(name)[FilesPrefix.Length..], out int id)
            && id != User.Nobody ? id : null;
}
