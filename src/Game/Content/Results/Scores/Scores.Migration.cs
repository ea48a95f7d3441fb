namespace Quendrix;

/// <summary>Works the score files out again from the lesson results: after an update, and when one of them is damaged.</summary>
public sealed partial class Scores
{
    /// <summary>Can run any number of times and never lowers a total. Throws when a language can't be saved.</summary>
    /// <param name="isScoresMigrate">Also works out the totals of a language that has none stored.</param>
    public static IEnumerator<Wait> MigrateAllFromLessons(bool isScoresMigrate)
    {
        foreach (string language in ResultFolder.Languages().ToList())
        {
            var scores = Of(language);
            if (Lesson.ReadStoredIndex(language).Exists
                && !scores.Rebuild(withTotals: isScoresMigrate && scores.folder.Read(ResultFolder.TotalsFile) is null))
                throw new IOException($"The scores of the language \"{language}\" can't be saved");
            yield return Wait.Frame;
        }
        LessonResult.Clear();
    }

    /// <summary>
    /// One save for the whole language. The lessons are read beside the catalogue, which therefore stays as it is. A lesson whose
    /// JSON is not on the device keeps its score string.
    /// </summary>
    bool Rebuild(bool withTotals)
    {
        var index = Lesson.ReadStoredIndex(language);
        int earnedStars = 0, earnedDiamonds = 0;
        // "all.json" holds a copy of the totals, which also knows of replays and gifts.
        int copiedStars = userScores["tot_score"].AsInt();
        foreach (int number in folder.Lessons)
        {
            var lesson = Lesson.ReadStoredSummary(language, index, number);
            if (LessonResult.ReadStored(lesson) is not { } result) continue;
            if (lesson.somePropertiesOfTasks.Length > 0) result.PutIntoFolder();
            if (!withTotals) continue;
            earnedStars += StarsOf(result, lesson);
            earnedDiamonds += result.additionalScore + result.additionalScoreOnStart + result.additionalScoreOnReplay;
            AddReceiptsForDoneTasks(result);
        }
        if (withTotals)
        {
            stars = Math.Max(stars, Math.Max(earnedStars, copiedStars));
            tills.WorkOut(earnedDiamonds);
        }
        return Save();
    }

    int StarsOf(LessonResult result, Lesson lesson)
    {
        if (lesson.isSystem) return 0;
        if (lesson.somePropertiesOfTasks.Length == 0)
            return entriesByLesson.GetValueOrDefault(lesson.number, []).SkipLast(1).Select(entry => entry.score).DefaultIfEmpty().Max();
        return lesson.somePropertiesOfTasks
            .Where(task => task.IsAloneOrHead && result.GetTaskResult_(task.taskId)?.IsDone() == true).Sum(task => task.points);
    }
}
