namespace Quendrix.Tests;

public class LessonResultTests : ResultTest
{
    const string Solved = """{"id":1,"type":"slideshow","points":3,"data":{"slides":[]}}""";

    [Fact]
    public void A_solved_task_reaches_all_four_files()
    {
        Install();
        Solve(1, diamonds: 5);
        Store.CurrentLangTotalAdditionalScore = 55;

        Assert.Equal("""{"7":"3+,3,0,0,5,100,50,0,0"}""", Stored("scores.json"));
        var all = Json.Parse(Stored("all.json")!);
        string till = all["tills"].Members.Single().Key;
        Assert.Equal($$$"""{"stars":3,"diamonds":55,"tills":{"{{{till}}}":[55,0]},"paid_stars":{"7":[1]},"paid_diamonds":{}}""", Stored("score-total.json"));
        Assert.Equal((55, 3, false), (all["tot_a_score"].AsInt(), all["tot_score"].AsInt(), all.Has("level1")));
        Assert.Equal([-3, 3, 0, 0, 5], all["levelAll"]["7"].EachInt()[1..]);

        Kill();
        Assert.Equal((3, 55, 50f, false),
            (Scores.TotalScores, Scores.TotalAdditionalScores, LessonResult.GetProgress(7), LessonResult.IsDoneOrEmpty(7)));
        OpenLesson();
        Assert.Equal((5, 5, 50f), (Current.score, Current.additionalScore, Current.progress));
        Assert.True(LessonResult.GetTaskResult(Seven.GetTaskById(1))!.IsDone());
    }

    [Theory]
    [InlineData(2)]
    [InlineData(5)]
    public void The_server_gets_four_levels_and_then_the_diamonds_however_many_levels_there_are(int levels)
    {
        Features.difficultyLevels = levels;
        Install();
        Solve(1, diamonds: 5);
        Assert.Equal([-3, 3, 0, 0, 5], Json.Parse(Stored("all.json")!)["levelAll"]["7"].EachInt()[1..]);
    }

    [Theory]
    [InlineData("""{"id":2,"type":"input_text","points":1,"data":{}}""", false)]
    [InlineData("""{"id":2,"type":"input_text","points":0,"data":{}}""", true)]
    [InlineData("""{"id":2,"type":"input_text","points":1,"group_task_id":1,"data":{}}""", true)]
    [InlineData("""{"id":2,"type":"input_text","points":1,"additional_data":{"result_hidden":true},"data":{}}""", true)]
    [InlineData("""{"id":2,"type":"input_text","points":1,"tags":["level-0"],"data":{}},{"id":3,"type":"image","tags":["level-1"]}""", true)]
    [InlineData("""{"id":2,"type":"input_text","points":1,"tags":["level-1-opt"],"data":{}},{"id":3,"type":"image","tags":["level-0"]}""", true)]
    [InlineData("""{"id":2,"type":"no_such_type","points":1,"data":{}}""", true)]
    [InlineData("""{"id":2,"type":"input_text","points":1,"original_lesson_id":999,"data":{}}""", true)]
    public void Only_tasks_that_count_and_can_be_played_keep_a_lesson_from_being_done(string other, bool isDone)
    {
        Install($"{Solved},{other}");
        Solve(1);
        Assert.Equal((isDone, isDone), (Current.isDone, LessonResult.IsDoneOrEmpty(7)));
    }

    [Theory]
    [InlineData(3)]
    [InlineData(0)]
    public void A_child_who_cannot_read_finishes_without_the_hidden_tasks(int points)
    {
        Installation.Preferences.SetInt("cant_read", 1);
        Install(Solved.Replace("3", $"{points}") + """,{"id":2,"type":"input_text","points":1,"data":{}}""", level: 0);
        Solve(1);
        Kill();
        Assert.Equal((true, 100f, points), (LessonResult.IsDoneOrEmpty(7), LessonResult.GetProgress(7), Store.GetScoreByLessonNum(7)));
    }

    [Theory]
    [InlineData(false, 1, 3)]
    [InlineData(true, 1)]
    public void Each_level_counts_its_own_tasks_whichever_is_chosen(bool cantRead, params int[] ofFirstLevel)
    {
        Settings.SetFlag("cant_read", cantRead);
        Install("""
            {"id":1,"type":"slideshow","points":3,"tags":["level-0","level-1"],"data":{"slides":[]}},
            {"id":2,"type":"input_text","points":2,"tags":["level-0-opt","level-1"],"data":{}},
            {"id":3,"type":"input_text","points":1,"tags":["level-0"],"data":{}}
            """, level: 0);
        foreach (int task in ofFirstLevel) Solve(task);
        foreach (int level in (int[])[1, 0])
        {
            Settings.LevelOfDifficulty = level;
            Assert.Equal((level == 0, level == 0 ? 100 : 50), (LessonResult.IsDoneOrEmpty(7), Store.GetLessonProgress(7)));
            OpenLesson();
            Current.SaveToLocal();
        }
        Assert.Equal(100, Store.GetBestLessonProgress(7));
    }

    [Theory]
    [InlineData(false, """{"id":2,"type":"input_text","points":3,"tags":["level-1"],"data":{}}""", 1, 2)]
    [InlineData(true, """{"id":2,"type":"input_text","points":3,"tags":["level-0-opt"],"data":{}}""", 1)]
    public void A_lesson_without_tasks_of_its_own_for_the_first_level_stays_done_there(bool cantRead, string other, params int[] tasks)
    {
        Settings.SetFlag("cant_read", cantRead);
        Install("""{"id":1,"type":"slideshow","points":2,"tags":["level-0-opt","level-1"],"data":{"slides":[]}},""" + other, level: 0);
        foreach (int task in tasks) Solve(task);
        foreach (int level in (int[])[0, 1, 0])
        {
            Settings.LevelOfDifficulty = level;
            Assert.Equal((true, 100f), (LessonResult.IsDoneOrEmpty(7), LessonResult.GetProgress(7)));
            OpenLesson();
            Current.SaveToLocal();
        }
    }

    [Fact]
    public void Nothing_is_written_when_only_the_time_changed()
    {
        Install();
        Solve(1);
        var written = new List<string>();
        ResultFolder.BeforeChange = name =>
        {
            written.Add(name);
            return FileResult.Done;
        };
        Lesson.timer = 30;
        Current.SaveToLocal();
        OpenLesson();
        Current.SaveToLocal();
        Assert.Empty(written);

        LessonResult.Feedback = "Good ";
        Current.SaveToLocal();
        Assert.Equal(["lesson-7.json"], written);
    }

    [Fact]
    public void Another_level_is_worked_out_on_reading_and_other_results_leave_the_timer_alone()
    {
        Install();
        Lesson.timer = 30;
        Solve(1);
        LessonResult.currentLessonResult = null;
        Lesson.timer = 99;
        Settings.LevelOfDifficulty = 0;
        Catalogue("""{"number":7}""");

        Assert.True(LessonResult.ReadAllFromLocal());
        var stored = Json.Parse(Stored("lesson-7.json")!);
        Assert.Equal((0, true, 30000, 99f), (stored["level"].AsInt(), stored["is_done"].AsBool(), stored["timer"].AsInt(), Lesson.timer));
        Assert.Equal(2, stored["task_results"][0]["status"].AsInt());
    }

    [Fact]
    public void A_replay_keeps_the_best_results_the_ratings_and_the_totals()
    {
        Install();
        Solve(1);
        LessonResult.AddTaskResult(Seven.GetTaskById(2), new TaskResult(2) { currentBestResult = 120 });
        LessonResult.AddTaskResult(Seven.GetTaskById(2), new TaskResult(2) { currentBestResult = 90 });
        LessonResult.SetRating(LessonResult.Ratings.Graphics, 0.7f);
        LessonResult.RemoveLessonResult(saveBestResults: true);

        Kill();
        OpenLesson();
        Assert.Empty(Current.taskResults);
        Assert.Equal((120, 0.7f), (Current.GetTaskBestResult(2), LessonResult.GetRating(LessonResult.Ratings.Graphics).value));
        Assert.Equal((3, 0), (Scores.TotalScores, Store.GetScoreByLessonNum(7)));
    }

    [Fact]
    public void Results_of_an_older_major_version_go_and_those_without_a_class_stay()
    {
        Install("""
            {"id":1,"type":"input_text","points":1,"version":"2.0.0","data":{}},{"id":2,"type":"key_phrase","points":1,"version":"1.5.0","data":{}}
            """);
        Storage.WriteString(PathOf("lesson-7.json"), """
            {"number":7,"task_results":[{"task_id":1,"type":"input_text","status":2,"task_version":"1.9.0"},
            {"task_id":2,"type":"key_phrase","status":2,"task_version":"1.0.0"},{"task_id":3,"type":"error"}]}
            """);
        OpenLesson();
        LessonResult.CheckTasksVersion(Seven);
        Assert.Equal((2, true), (Assert.Single(Current.taskResults).taskId, Current.taskResults[0].IsDone()));
    }

    [Fact]
    public void A_pupils_save_queues_the_lesson_and_keeps_older_entries()
    {
        Settings.UserCode = "AB12";
        User.SetUserNameAndId("Ann", 5);
        Storage.SaveDictAsJson(new() { [3] = "1,2" }, Storage.GetLessonsToUploadResPath(5));
        Install();
        Solve(1, diamonds: 4);
        Assert.Equal(new() { [3] = "1,2", [7] = $"{Current.resTs},4" }, Storage.LoadDictAsJson(Storage.GetLessonsToUploadResPath(5)));
    }

    [Fact]
    public void A_save_is_later_than_the_one_before_also_when_the_clock_was_set_back()
    {
        Install();
        Solve(1);
        ulong before = Store.UserEntries[7].Ts;
        var now = Clock.UtcNow();
        Clock.UtcNow = () => now.AddDays(-1);
        Solve(2);
        Assert.True(Store.UserEntries[7].Ts > before);
        Assert.Equal(Store.UserEntries[7].Ts, Json.Parse(Stored("lesson-7.json")!)["ts"].AsULong());
    }

    [Fact]
    public void Typed_sorted_and_chosen_answers_are_reported()
    {
        Install("""
            {"id":1,"type":"input_text","data":{}},{"id":2,"type":"classify","data":{"groups":[]}},
            {"id":3,"type":"choose_answers","data":{"choice":"single","answers":[{"id":8,"text":"Noah","is_correct":true}]}}
            """);
        LessonResult.AddTaskResult(Seven.GetTaskById(3), new TaskChooseAnswersResult(3, [8]));
        LessonResult.AddTaskResult(Seven.GetTaskById(1), new TaskInputTextResult(1) { text = "Thanks" });
        LessonResult.AddTaskResult(Seven.GetTaskById(2), new TaskClassifyResult(2) { answers = ["cat|"] });
        Events.Clear();
        LessonResult.ReportResultsToAnalytics(Seven);
        Assert.Equal([("inputTextResults", "Thanks"), ("classifyResults", "cat|"), ("chooseAnyAnswerResults", "Noah")],
            Events.Select(sent => (sent.Name, (string)(sent.Properties.GetValueOrDefault("answer") ?? sent.Properties["answer0"]))));
    }
}
