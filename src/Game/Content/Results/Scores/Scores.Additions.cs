namespace Quendrix;

/// <summary>Joins files that another program held with what was earned meanwhile.</summary>
public sealed partial class Scores
{
    /// <summary>The score files that can't be read yet. What stands there is missing here.</summary>
    readonly HashSet<string> unread = [];

    /// <summary>Until the lesson's file can be read, home shows what it showed before.</summary>
    internal void PutAddition(int lessonNum, string text)
    {
        folder.Put(ResultFolder.LessonFile(lessonNum), text, isAddition: true);
        ReadEntries();
    }

    void Join(string name, string addition, string? stored, bool isFromJournal)
    {
        var file = ObjectOf(stored);
        int? lesson = ResultFolder.LessonOf(name);
        bool isWhole = lesson is { } number ? LessonResult.IsOf(number, file) : file.Exists;
        bool isStuck = !isWhole && stored is not null && !folder.SetAside(name);

        if (lesson is not null && isStuck) folder.Put(name, addition, isAddition: true);
        else if (lesson is not null) JoinLesson(lesson.Value, isWhole ? ResultUnion.Of(file, ObjectOf(addition)) : ObjectOf(addition));
        else
        {
            bool isFileMissingHere = unread.Remove(name);
            if (isFileMissingHere && file.Exists) JoinScores(name, file);
            if ((!isFileMissingHere || isFromJournal) && ObjectOf(addition) is { Exists: true } other) JoinScores(name, other);
            if (isStuck) unread.Add(name);
        }
        PutIntoFolder();
        if (IsHeld) Reloaded?.Invoke();
    }

    void JoinLesson(int number, Json whole)
    {
        var lesson = Lesson.ReadStoredSummary(language, Lesson.ReadStoredIndex(language), number);
        LessonResult.FromJson(whole, lesson, IsHeld ? null : this).PutJoined();
    }

    void JoinScores(string name, Json file)
    {
        switch (name)
        {
            case ResultFolder.TotalsFile:
                JoinTotals(file);
                break;
            case ResultFolder.ScoresFile:
                foreach (var (lesson, scores) in lessonScores.Members) file[lesson] = scores;
                lessonScores = file;
                ReadEntries();
                break;
            case ResultFolder.UserScoresFile:
                foreach (var (lesson, entry) in UserEntries) entry.PutInto(file, lesson);
                userScores = file;
                break;
        }
    }

    /// <summary>The receipts tell which stars the file lacks, and the tills which diamonds.</summary>
    void JoinTotals(Json file)
    {
        var (own, ownTills) = (TotalsToJson(), tills);
        ReadTotals(file);
        tills.Join(ownTills);
        DiamondReceipts.Read(own["paid_diamonds"]);
        var index = Lesson.ReadStoredIndex(language);
        foreach (var (key, tasks) in own["paid_stars"].Members)
            if (ScoreString.Parse(key, out int lesson) && tasks.EachInt().Except(StarReceipts.Of(lesson)).ToArray() is [_, ..] unpaid)
                Pay(Lesson.ReadStoredSummary(language, index, lesson), unpaid, UserEntries.GetValueOrDefault(lesson));
    }
}
