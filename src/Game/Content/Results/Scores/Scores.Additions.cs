namespace Quendrix;

/// <summary>Joins files that couldn't be read with what was earned meanwhile.</summary>
public sealed partial class Scores
{
    /// <summary>The score files that can't be read yet. What stands there is missing here.</summary>
    readonly HashSet<string> unread = [];

    /// <summary>Until the lesson's file can be read, home shows what it showed before, or the addition when that has got further.</summary>
    internal void PutAddition(LessonResult result, string text)
    {
        folder.Put(ResultFolder.LessonFile(result.lessonNo), text, isAddition: true);
        ReadEntries();
        if (result.progress > GetLessonProgress(result.lessonNo)) NoteLesson(result);
    }

    /// <summary>See <see cref="ResultFolder.Join"/>.</summary>
    void Join(string name, string? late, string known, bool isHeld, bool isFromJournal)
    {
        bool isMissingHere = unread.Contains(name) || !isFromJournal;
        if (!isHeld) unread.Remove(name);
        if (ResultFolder.LessonOf(name) is { } lesson)
        {
            Json[] texts = [.. new[] { ObjectOf(late), ObjectOf(known) }.Where(text => LessonResult.IsOf(lesson, text))];
            if (texts is not []) JoinLesson(lesson, texts.Aggregate(ResultUnion.Of), isHeld);
        }
        else if (ObjectOf(late) is { Exists: true } scores) JoinScores(name, scores, isMissingHere);
        PutIntoFolder();
        if (IsHeld) Reloaded?.Invoke();
    }

    void JoinLesson(int number, Json whole, bool isHeld)
    {
        var lesson = Lesson.ReadStoredSummary(language, Lesson.ReadStoredIndex(language), number);
        LessonResult.FromJson(whole, lesson, IsHeld ? null : this).PutJoined(isHeld);
    }

    /// <param name="isMissingHere">What stood in the file is missing here.</param>
    void JoinScores(string name, Json file, bool isMissingHere)
    {
        switch (name)
        {
            case ResultFolder.TotalsFile:
                JoinTotals(file, isMissingHere);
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

    /// <summary>The receipts tell which stars the fuller of the two lacks, and the tills which diamonds.</summary>
    void JoinTotals(Json file, bool isFileFuller)
    {
        var (part, partTills) = (file, new Tills(file["tills"], file["diamonds"].AsInt()));
        if (isFileFuller)
        {
            (part, partTills) = (TotalsToJson(), tills);
            ReadTotals(file);
            DiamondReceipts.Read(part["paid_diamonds"]);
        }
        tills.Join(partTills);
        var index = Lesson.ReadStoredIndex(language);
        foreach (var (key, tasks) in part["paid_stars"].Members)
            if (ScoreString.Parse(key, out int lesson) && tasks.EachInt().Except(StarReceipts.Of(lesson)).ToArray() is [_, ..] unpaid)
                Pay(Lesson.ReadStoredSummary(language, index, lesson), unpaid, UserEntries.GetValueOrDefault(lesson));
    }
}
