using Quendrix.Testing;

namespace Quendrix.Tests;

public class ScoreStoreTests : ResultTest
{
    static readonly FileResult Full = new(FileProblem.DiskFull);

    static (int Done, int Stars, int LessonStars) Progress => (Current.GetTasksProgress(), Scores.TotalScores, Store.GetScoreByLessonNum(7));

    static void FailAfter(int changes) => ResultFolder.BeforeChange = _ => changes-- > 0 ? FileResult.Done : Full;

    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 1)]
    [InlineData(2, 1)]
    [InlineData(3, 1)]
    [InlineData(4, 1)]
    [InlineData(5, 1)]
    public void A_save_that_is_cut_off_counts_wholly_or_not_at_all(int writes, int done)
    {
        Install();
        FailAfter(writes);
        Solve(1);
        Kill();
        OpenLesson();
        Assert.Equal((done, 3 * done, 3 * done), Progress);
        Assert.Equal(done == 1, Store.StarReceipts.Has(7, 1));
        Assert.Null(Stored(ResultFolder.JournalFile));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    [InlineData(5)]
    public void The_next_save_makes_up_for_a_failed_one(int writes)
    {
        var problems = new List<FileProblem>();
        Install();
        ResultFolder.OnSaveFailed = problems.Add;
        FailAfter(writes);
        Solve(1);
        Assert.Equal(FileProblem.DiskFull, problems[0]);

        // Neither another visit to the lesson nor a reload of the scores loses what isn't written yet.
        Scores.RefreshScoreForUsers();
        OpenLesson();
        Assert.Equal((1, 3, 3), Progress);

        ResultFolder.BeforeChange = null;
        LessonResult.Feedback = "Later";
        Current.SaveToLocal();
        Kill();
        OpenLesson();
        Assert.Equal(((1, 3, 3), "Later"), (Progress, LessonResult.Feedback));
    }

    [Fact]
    public void A_journal_writes_only_the_files_of_a_save()
    {
        Storage.WriteString(PathOf(ResultFolder.JournalFile), """{"score-total.json":"{\"stars\":4}","../x.json":"{}","other.json":"{}"}""");
        Assert.Equal(4, Scores.TotalScores);
        Assert.Equal([PathOf("score-total.json")], Installation.Data.List("/results"));
    }

    [Theory]
    [InlineData("score-total.json", "")]
    [InlineData("score-total.json", "{\"stars\":")]
    [InlineData("scores.json", "[1]")]
    [InlineData("scores.json", "")]
    [InlineData("all.json", "\0\0")]
    public void A_damaged_score_file_is_kept_aside_and_rebuilt(string file, string damage)
    {
        Install();
        Solve(1);
        Solve(2);
        Store.CurrentLangTotalAdditionalScore = 40;
        Kill();
        Storage.WriteString(PathOf(file), damage);

        Assert.Equal((5, 40, true), (Scores.TotalScores, Scores.TotalAdditionalScores, LessonResult.IsDoneOrEmpty(7)));
        Assert.True(Store.StarReceipts.Has(7, 2));
        Assert.Equal(damage, Stored(file + DataFolder.Damaged));
        Assert.Equal(-5, Json.Parse(Stored("all.json")!)["levelAll"]["7"][2].AsInt());
    }

    [Fact]
    public void A_damaged_lesson_file_is_kept_aside_and_its_tasks_pay_no_stars_again()
    {
        Install();
        Solve(1);
        Kill();
        Storage.WriteString(PathOf("lesson-7.json"), "{\"number\":7,");
        OpenLesson();
        Solve(1);
        Assert.Equal(((1, 3, 3), "{\"number\":7,"), (Progress, Stored("lesson-7.json.damaged")));
    }

    [Theory]
    [InlineData(false, false, "lesson-7.json")]
    [InlineData(true, false, "lesson-7.json")]
    [InlineData(false, true, "lesson-7.json")]
    [InlineData(true, true, "lesson-7.json")]
    [InlineData(false, false, "score-total.json")]
    [InlineData(true, false, "score-total.json")]
    [InlineData(true, true, "score-total.json")]
    [InlineData(false, false, "scores.json")]
    [InlineData(false, false, "all.json")]
    [InlineData(true, false, "lesson-7.json", "score-total.json", "scores.json", "all.json")]
    [InlineData(false, true, "lesson-7.json", "score-total.json", "scores.json", "all.json")]
    [InlineData(true, true, "lesson-7.json", "score-total.json", "scores.json", "all.json")]
    public void What_is_solved_while_a_file_is_held_or_the_disk_fails_is_joined_with_it(bool isKilled, bool isDiskFailing, params string[] files)
    {
        Install();
        Solve(1, diamonds: 4);
        Store.CurrentLangTotalAdditionalScore = 40;
        Kill();
        var held = files.Select(file => isDiskFailing ? Fail(file) : Hold(file)).ToList();
        OpenLesson();
        Solve(2);
        Store.CurrentLangTotalAdditionalScore -= 15;
        Store.CurrentLangTotalAdditionalScore += 4;
        foreach (var file in held) file.Dispose();
        if (isKilled) Kill();
        else Current.SaveToLocal();

        Assert.Equal((5, 40 - 15 + 4, true), (Scores.TotalScores, Scores.TotalAdditionalScores, LessonResult.IsDoneOrEmpty(7)));
        Kill();
        OpenLesson();
        Assert.Equal(((2, 5, 5), 29), (Progress, Scores.TotalAdditionalScores));
        Assert.True(Store.StarReceipts.Has(7, 1) && Store.StarReceipts.Has(7, 2));
        Assert.Empty(Installation.Data.List("/results", "*" + DataFolder.Damaged));
        Assert.Null(Stored(ResultFolder.JournalFile));
    }

    [Theory]
    [InlineData("lesson-7.json")]
    [InlineData("lesson-7.json", "score-total.json", "scores.json", "all.json")]
    public void On_a_bad_sector_the_child_sees_and_keeps_what_it_does_start_after_start(params string[] files)
    {
        int warnings = 0;
        Install();
        Current.SaveToLocal();
        Scores.Of("gb").CurrentLangTotalAdditionalScore = 4;
        Kill();
        var failing = files.Select(Fail).ToList();
        ResultFolder.OnSaveFailed = _ => warnings++;
        for (int task = 1; task <= 2; task++)
        {
            OpenLesson();
            Solve(task);
            Kill();
            Assert.Equal((task == 1 ? 3 : 5, task == 2), (Store.GetScoreByLessonNum(7), LessonResult.IsDoneOrEmpty(7)));
        }
        foreach (var file in failing) file.Dispose();
        OpenLesson();
        Assert.Equal(((2, 5, 5), 4, 0), (Progress, Scores.TotalAdditionalScores, warnings));
    }

    [Fact]
    public void On_a_bad_sector_the_child_keeps_what_it_does_also_when_the_journal_fails_at_one_start()
    {
        Install();
        Kill();
        using var lesson = Fail("lesson-7.json");
        OpenLesson();
        Solve(1);
        Kill();
        using (Fail(ResultFolder.JournalFile))
        {
            OpenLesson();
            Solve(2);
            Kill();
        }
        OpenLesson();
        Assert.Equal(((2, 5, 5), 1), (Progress, Installation.Data.List("/results", "score-pending*").Count));
    }

    [Fact]
    public void Files_that_the_last_version_set_aside_unread_are_joined_with_those_in_their_place()
    {
        Install();
        Solve(1, diamonds: 4);
        Store.CurrentLangTotalAdditionalScore = 40;
        Kill();
        string[] files = ["lesson-7.json", "score-total.json", "scores.json"];
        // The totals are from before the game had tills.
        string?[] earlier = [Stored(files[0]), """{"stars":3,"diamonds":40,"paid_stars":{"7":[1]}}""", Stored(files[2])];
        foreach (string file in files) Storage.DeleteFile(PathOf(file));
        Storage.DeleteFile(PathOf("all.json"));
        OpenLesson();
        Solve(2);
        Store.CurrentLangTotalAdditionalScore = 5;
        Kill();
        foreach (var (file, text) in files.Zip(earlier)) Storage.WriteString(PathOf(file + DataFolder.Damaged), text!);
        for (int start = 0; start < 2; start++)
        {
            OpenLesson();
            Assert.Equal(((2, 5, 5), 45), (Progress, Scores.TotalAdditionalScores));
            Assert.Empty(Installation.Data.List("/results", "*" + DataFolder.Damaged));
            Kill();
        }
    }

    [Fact]
    public void A_lesson_that_was_opened_while_another_program_held_its_file_can_be_begun_anew()
    {
        Install();
        Current.keepsSticker = true;
        Solve(1);
        Kill();
        using (Hold("lesson-7.json"))
        {
            OpenLesson();
            Solve(2);
        }
        LessonResult.RemoveLessonResult(saveBestResults: true);
        Kill();
        OpenLesson();
        Assert.Equal(((0, 5, 0), true), (Progress, Current.keepsSticker));
    }

    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    [InlineData(true, true)]
    public void A_journal_that_another_program_holds_or_the_disk_does_not_give_out_is_carried_out_later(bool isKilled, bool isDiskFailing)
    {
        Install();
        FailAfter(2);
        Solve(1);
        Kill();
        using (isDiskFailing ? Fail(ResultFolder.JournalFile) : Hold(ResultFolder.JournalFile))
        {
            OpenLesson();
            Solve(2);
        }
        if (!isKilled) Current.SaveToLocal();
        Kill();
        OpenLesson();
        Assert.Equal(((2, 5, 5), null), (Progress, Stored(ResultFolder.JournalFile)));
    }

    [Fact]
    public void A_journal_that_another_program_holds_only_during_the_start_keeps_its_diamonds()
    {
        Install();
        Solve(1);
        Store.CurrentLangTotalAdditionalScore = 4;
        Kill();
        using (Hold(ResultFolder.TotalsFile)) Store.CurrentLangTotalAdditionalScore += 6;
        Kill();
        using (Hold(ResultFolder.JournalFile)) Assert.Equal(4, Store.CurrentLangTotalAdditionalScore);
        OpenLesson();
        Current.SaveToLocal();
        Kill();
        Assert.Equal((3, 10), (Scores.TotalScores, Scores.TotalAdditionalScores));
    }

    static IDisposable Hold(string file) => HeldFile.Open(Storage.GetAbsolutePath(PathOf(file))!);
    static IDisposable Fail(string file) => new FailingFile(Storage.GetAbsolutePath(PathOf(file))!);

    [Fact]
    public void The_migration_works_out_missing_totals_once_and_leaves_language_and_catalogue_alone()
    {
        Install();
        Current.additionalScoreOnStart = 50;
        Solve(1, diamonds: 6);
        foreach (string file in (string[])["score-total.json", "all.json", "scores.json"]) Storage.DeleteFile(PathOf(file));
        Kill();
        Installation.Preferences.SetText("language", "de");
        Settings.Forget();
        Catalogue("""{"number":8}""");

        for (int run = 0; run < 2; run++)
        {
            for (var migration = Scores.MigrateAllFromLessons(isScoresMigrate: true); migration.MoveNext();) { }
            Assert.Equal((3, 56 - 10 * run), (Scores.TotalScores, Scores.TotalAdditionalScores));
            Store.CurrentLangTotalAdditionalScore -= 10;
        }
        Assert.Equal(("de", 8), (Settings.Language, Lesson.lessons[0].number));
        Assert.Equal((3, true), (Scores.Of("gb").GetScoreByLessonNum(7), Scores.Of("gb").DiamondReceipts.Has(7, 1)));

        Kill();
        Assert.Equal((56, 36), (Store.CurrentLangTotalAdditionalScore, Scores.TotalAdditionalScores));
    }

    [Theory]
    [InlineData("0,6+,0,0,-2,0,100,0,0", 6)]
    [InlineData("0,6+,0,0,9,-2,0,100,0,0,40", 6)]
    [InlineData("6+,5,100", 0)]
    [InlineData("0,6+,0,0", 0)]
    [InlineData("0,six,0,0,0,0,0,0,0", 0)]
    public void A_score_string_tells_its_own_number_of_levels(string text, int starsAtLevel1)
    {
        Settings.LevelOfDifficulty = 1;
        Storage.WriteString(PathOf("scores.json"), $$"""{"7":"{{text}}"}""");
        Assert.Equal((starsAtLevel1, starsAtLevel1 > 0), (Store.GetScoreByLessonNum(7), LessonResult.IsDoneMost(7)));
    }

    [Theory]
    [InlineData("9, 0, 0, 0, 0, 0", """ "level1":{"7":[9,0]} """)]
    [InlineData("9, 0, 0, -4, 0, 2", """ "level2":{"7":[9,-4]} """)]
    [InlineData("9, 1, 0, -4, 0, 2", """ "levelAll":{"7":[9,1,0,-4,0,2]} """)]
    public void A_lesson_stands_under_one_key_of_the_uploaded_scores(string form, string expected)
    {
        Settings.LevelOfDifficulty = 1;
        Store.ToUserScoresJson(7, "5, 0, 0, 0, 8, 0", 5);
        Store.ToUserScoresJson(7, form, 9);
        Assert.Equal($$"""{"ts":9,"tot_a_score":0,"tot_score":0,{{expected.Trim()}}}""", Store.userScoresJson);
    }

    [Fact]
    public void A_reset_leaves_no_totals_receipts_or_lesson_scores()
    {
        Install();
        Solve(1);
        Scores.Of("de").CurrentLangTotalScore = 9;
        Scores.InitTotalScores(isReset: true);
        Scores.InitLessonsScores(isReset: true);
        Kill();
        Assert.Equal((0, false, false), (Scores.TotalScores, Store.StarReceipts.Has(7, 1), Store.HasLesson(7)));
    }
}
