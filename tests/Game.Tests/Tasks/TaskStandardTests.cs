using Quendrix.Models.Results;
using static Quendrix.QuendrixController;
using Hint = Quendrix.HintsPanel.HintButtonName;

namespace Quendrix.Tests;

/// <summary>What holds for every task screen. The variable TASKS ("12,13") runs only these rows.</summary>
public class TaskStandardTests : PlayedTask
{
    /// <summary>One task of the sampler for each view.</summary>
    static readonly View[] views =
    [
        // Quizzes
        new(1, "choose_answers default"),
        new(4, "choose_answers quiz"),
        new(2, "choose_answers images"),
        new(11, "choose_answers round images"),
        new(261, "choose_answers figures"),
        new(9, "choose_answers toggle"),
        new(6, "choose_answers opposites"),
        new(3, "choose_answers sort"),
        new(23, "sort"),
        new(5, "choose_answers positioned_buttons"),
        new(12, "choose_answers drop"),
        new(10, "choose_answers image_pairs"),
        new(262, "choose_answers image_pairs with words"),
        new(7, "choose_answers carousel"),
        new(8, "choose_answers carousel_3d"),

        // Sorting, matching and games
        new(25, "match stickers"),
        new(26, "match images"),
        new(27, "match puzzle"),
        new(21, "classify"),
        new(121, "classify pictures"),
        new(122, "classify scrolling"),
        new(22, "classify smileys"),
        new(13, "choose_answers snake", KeepsAnswers: false),

        // Words and letters
        new(28, "crossword"),
        new(281, "crossword with turning tiles and the real keyboard"),
        new(29, "find_words"),
        new(30, "find_words angled"),
        new(31, "find_words reveal_text"),
        new(282, "find_words reveal_text vertical"),
        new(33, "unjumble letters"),
        new(34, "unjumble words"),
        new(35, "unjumble images"),
        new(36, "unjumble traffic"),
        new(37, "unjumble codelock"),
        new(38, "unjumble jigsaw"),

        // Verses and texts
        new(41, "memorize_key_verse default"),
        new(42, "memorize_key_verse sea_battle"),
        new(43, "memorize_key_verse arrows"),
        new(44, "memorize_key_verse gems"),
        new(50, "input_text"),
        new(46, "fill_blanks pictures"),
        new(341, "fill_blanks words"),
        new(47, "fill_blanks text_reader read aloud", KeepsAnswers: false),
        new(342, "fill_blanks text_reader"),
        new(48, "mark_words"),
        new(343, "mark_words with a wheel"),
        new(344, "mark_words strike_out"),
        new(49, "mark_words colorize"),
        new(39, "first_letter"),
        new(24, "match letters"),

        // Stories, slides and films
        new(54, "animated_story"),
        new(63, "animated_story map"),
        new(64, "map"),
        new(65, "slideshow"),
        new(651, "slideshow with a figure"),
        new(66, "video"),
        new(671, "image"),
        new(75, "bubble"),

        // Painting
        new(69, "colorize_image default"),
        new(142, "colorize_image drawing"),
        new(70, "colorize_image dot by dot"),
        new(141, "colorize_image draw_by_dots"),

        // Chat and the mini world. A chat posts its title and its open question anew at each visit; ChatTaskTests checks the rest.
        new(14, "choose_answers chat"),
        new(32, "find_words chat", KeepsAnswers: false),
        new(51, "input_text chat", KeepsAnswers: false),
        new(77, "mini_game"),
    ];

    /// <param name="KeepsAnswers">False for a game that begins anew at each visit.</param>
    sealed record View(int TaskId, string Name, bool KeepsAnswers = true);

    public static TheoryData<int, string> Views => [.. views.Where(IsChosen).Select(view => (view.TaskId, view.Name))];

    static bool IsChosen(View view) => Environment.GetEnvironmentVariable("TASKS")?.Split(',').Contains($"{view.TaskId}") ?? true;

    string Answers => Stored?.ToJsonNode()["result"].ToString() ?? "";

    [Theory, MemberData(nameof(Views))]
    public void It_goes_on_after_a_restart_is_solved_by_the_hand_and_pays_once(int taskId, string view)
    {
        OpenTask(taskId);
        bool hasDemonstration = TaskScreen.HasDemonstration;
        PlayHalfWay();
        LeaveLesson();
        var (status, answers, stars) = (Stored?.status, Answers, Earned.Stars);
        Reopen();
        Assert.True(TaskScreen.CurrStatus >= (status ?? default), $"{view} lost its status");
        LessonResult.SaveTaskResultToLocal();
        if (views.Single(row => row.TaskId == taskId).KeepsAnswers && status is not null) Assert.Equal(answers, Answers);
        if (!hasDemonstration) return;

        PlayToTheEnd();
        Assert.Equal(TaskModel.points, stars + Earned.Stars);
        LeaveLesson();
        var totals = Totals;
        OpenTask(taskId);
        Assert.Equal(TaskResult.Status.Done, TaskScreen.CurrStatus);
        Seconds(3);
        LeaveLesson();
        Assert.Equal((TaskResult.Status.Done, totals), (Stored?.status, Totals));
        Assert.Empty(Exceptions);
    }

    [Theory, MemberData(nameof(Views))]
    public void Each_hint_shows_something_for_its_price(int taskId, string view)
    {
        UseMainEdition();
        StartGame();
        Scores.currLangScores.CurrentLangTotalAdditionalScore = 1000;
        OpenTask(taskId);
        foreach (var hint in TaskModel.hintsProp.Where(hint => !hint.isDisable).OrderBy(hint => hint.name == Hint.HelpHand))
        {
            CloseAllHelp();
            _LessonNavigation!.ShowHintsPanel();
            Seconds(0.7);
            var (before, spent) = (LookOf(TaskScreen.Object), TaskScreen.TaskAdditionalScore);
            Tap(HintsPanel.Instance.Object.GetAllBelow<HintButtonHelper>().Single(card => card.Hint == hint).Object, then: 40);
            if (hint.score > 0) Tap(Localization.Translate("Open"), then: 0);
            Assert.Equal(spent - hint.score, TaskScreen.TaskAdditionalScore);
            Until(() => hint.name switch
            {
                Hint.BibleHint => BibleHintPanel.Instance.IsPanelShown,
                Hint.HelpHand => HandHelper.isAnimation && HandHelper.Instance.Object.HasTweens(),
                Hint.FirstLetter => LookOf(TaskScreen.Object) != before,
                _ => MessageBox.instances.Any(box => box.IsShown),
            }, atMost: 10, $"the hint {hint.name} of {view} shows");
        }
        Assert.Empty(Exceptions);
    }

    [Theory, MemberData(nameof(Views))]
    public void Random_touches_break_nothing_and_nothing_stays_behind(int taskId, string view)
    {
        // What all lessons share is made in the first one.
        OpenTask(views[0].TaskId == taskId ? views[1].TaskId : views[0].TaskId);
        LeaveLesson();
        var shared = Scene.All.ToHashSet();

        Chance.Seed(taskId);
        OpenTask(taskId);
        var screen = TaskScreen;
        for (int i = 0; i < 60 && screen; i++) TouchAnywhere(new Random(100 * taskId + i));
        Assert.False(screen.isSomethingWrong, $"{view} took the error exit");

        // It is left with a finger on it.
        Press(ScreenMiddle);
        var made = Scene.All.Except(shared).Where(o => !o.Path.Contains("OneShotAudios")).ToArray();
        if (_LessonScene) LeaveLesson();
        Release(Vec2.Zero);
        Seconds(3);
        Assert.Empty(made.Where(o => o).Select(o => o.Path));
        Assert.Empty(Scene.All.SelectMany(o => o.Behaviours.OfType<AudioSource>())
            .Where(sound => sound is { IsPlaying: true, Loop: true } && sound.Clip != backgroundAudio.audioSource?.clip).Select(sound => sound.Object.Path));
        Assert.False(voiceOverAudio.IsPlaying() || voiceOver4Answers.IsPlaying() || voiceOverAudio.OnEndPlay is not null || InputS.IsSimulationMode);
        Assert.Empty(Exceptions);
    }

    [Theory, MemberData(nameof(Views))]
    public void A_damaged_result_is_survived_and_that_of_another_version_is_played_anew(int taskId, string view)
    {
        OpenTask(taskId);
        PlayHalfWay();
        LeaveLesson();
        if (Stored is null) return;
        string file = Storage.ReadString(LessonResult.GetStorageResultPath(Sampler))!;

        foreach (var damage in damages)
        {
            OpenWith(taskId, file, result => result["result"] = Damaged(result["result"], damage));
            Seconds(1);
            Assert.False(TaskScreen.isSomethingWrong, $"{view} took the error exit");
            LeaveLesson();
        }

        OpenWith(taskId, file, result => result["task_json_hash"] = "another");
        var asking = TaskScreen;
        Tap("OK");
        Until(() => !asking);
        WaitForTask(taskId);
        Assert.False(DialogM.isShown());
        Assert.NotEqual(TaskResult.Status.Done, TaskScreen.CurrStatus);
        Assert.Empty(Exceptions);
    }

    /// <summary>Each makes something else of every text and number in a result.</summary>
    static readonly Func<Json, Json>[] damages =
    [
        value => value.IsNumber ? 99999 : "9999,-7;(x|;é," + value.AsText(),
        value => value.IsNumber ? -5 : value.AsText()[..(value.AsText().Length / 2)],
    ];

    /// <summary>Lists also get more entries than the task has.</summary>
    static Json Damaged(Json value, Func<Json, Json> damage)
    {
        if (value.IsArray) return Json.Array(value.Items.Concat(value.Items).Select(item => Damaged(item, damage)).Append(damage(1)).Append(damage("x")));
        if (!value.IsObject) return damage(value);
        var copy = new Json();
        foreach (var (key, member) in value.Members) copy[key] = Damaged(member, damage);
        return copy;
    }

    void OpenWith(int taskId, string lessonFile, Action<Json> changeResult)
    {
        var json = Json.Parse(lessonFile);
        var result = json["task_results"][0];
        result["status"] = (int)TaskResult.Status.FullyViewed;
        changeResult(result);
        Storage.WriteString(LessonResult.GetStorageResultPath(Sampler), json.ToString());
        OpenTask(taskId);
        Assert.Equal(result.ToString(), TaskScreen.result?.originalJsonString);
    }

    static void TouchAnywhere(Random random)
    {
        if (random.Next(2) == 0) Tap(Anywhere(), then: random.Next(12));
        else Drag(Anywhere(), Anywhere(), frames: random.Next(1, 8), then: random.Next(12));

        Vec2 Anywhere() => new(random.NextSingle() * Screen.Width, float.Lerp(1.5f * NaviBarHeight, Screen.Height, random.NextSingle()));
    }

    static void CloseAllHelp()
    {
        HandHelper.AnimHelperStop();
        MessageBox.HideAllPanel();
        if (BibleHintPanel.IsInstance) BibleHintPanel.Instance.HidePanel(0);
        Seconds(0.7);
    }

    static string LookOf(SceneObject screen) => string.Concat(screen.GetAllBelow<Visual>().Select(visual =>
        $"{visual.Enabled}{visual.Color}{visual.Object.Position}{visual.Object.LocalScale}{(visual as IShowsText)?.ShownText}"));
}
