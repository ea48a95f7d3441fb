namespace Quendrix.Tests;

public class OfferRoadTests : PlayedOffer
{
    static readonly Dictionary<string, Action> offers = new()
    {
        ["rate"] = QuendrixController.LoadRateScene,
        ["share"] = QuendrixController.LoadShareScene,
        ["notify"] = QuendrixController.LoadNotifyScene,
        ["paper"] = QuendrixController.LoadPaperScene,
    };

    [Fact]
    public void Without_their_settings_rating_inviting_and_paper_lessons_have_no_button_and_are_never_offered()
    {
        Open("""{"edition":"main"}""");
        StartGame();
        OpenMenu("Settings");
        Assert.Equal((true, false), (Sees("Notifications"), Sees("PaperLessons")));
        Key("Escape");
        OpenMenu("Info");
        Assert.Equal((true, false, false), (Sees("HowToPlay"), Sees("ShareGame"), Sees("RateGame")));

        Settings.UserNotifyMinute = 600;
        for (int id = 1; id <= 16; id++) Main.TaskFinished(new() { taskId = id, lesson = Lesson.GetLessonByNumber(1)! });
        Assert.False(Game.MaybeShowSystemScene(mustShow: true));
    }

    [Fact]
    public void Lessons_on_paper_are_offered_once_a_day_at_most()
    {
        Start();
        Features.Init("""{"data":{"flags":["okToEngage"]}}""");
        Game.StartSpecificLesson(1, 0, isDirectToTask: false);
        Until("LessonInfo");
        var task = Lesson.GetLessonByNumber(1)!.tasks!.First(task => task.HasResult);
        LessonResult.AddTaskResult(task, new TaskResult(task.taskId) { status = TaskResult.Status.Done });
        LessonResult.currentLessonResult!.UpdateScoreAndIsDone();
        LessonResult.currentLessonResult.SaveToLocal();
        Assert.Equal((true, false), (IsOffered(), IsOffered()));
        var now = Clock.UtcNow();
        Clock.UtcNow = () => now.AddDays(1);
        Assert.True(Game.MaybeShowSystemScene(mustShow: false));

        static bool IsOffered()
        {
            Main.timesMagnetShown = 0;
            Frames(100, 1);
            return Game.MaybeShowSystemScene(mustShow: false);
        }
    }

    [Theory]
    [InlineData("rate")]
    [InlineData("share")]
    [InlineData("notify")]
    [InlineData("paper")]
    public void The_back_key_leaves_an_offer_at_any_time_and_its_voice_with_it(string offer)
    {
        Start();
        foreach (double seconds in new[] { 0.2, 0.9, 2.5 })
        {
            Show(offers[offer]);
            Seconds(seconds);
            if (seconds > 2) Assert.True(QuendrixController.voiceOverAudio.IsPlaying());
            Assert.All(QuendrixController._LessonScene!.Object.GetAllBelow<SkeletonFigure>(),
                figure => Assert.NotEqual(0, figure.Tracks.Current(0)!.Time));
            Key("Escape");
            AssertHomeAfter();
            Assert.False(QuendrixController.voiceOverAudio.IsPlaying());
        }
    }

    /// <summary>From the first lesson's cover; an offer comes on the way.</summary>
    void LeaveForNextLesson()
    {
        Game.StartSpecificLesson(1, 0, isDirectToTask: false);
        Until("LessonInfo");
        Seconds(1);
        Settings.SetFlag(Settings.AcceleratedEngagementFlag, true);
        Show(QuendrixController._LessonNavigation!.GoNextLesson);
        Settings.SetFlag(Settings.AcceleratedEngagementFlag, false);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_offer_on_the_way_to_the_next_lesson_leads_on_to_it(bool byBackKey)
    {
        Start();
        LeaveForNextLesson();
        Seconds(2);
        if (byBackKey) Key("Escape");
        else Tap("Cancel");
        Until(() => OpenLesson == 2);
        Assert.False(Game.startingNextLessonAfterEngagement);
    }

    [Fact]
    public void One_tap_on_the_cross_of_the_invitation_leads_on_to_the_next_lesson()
    {
        Open("""{"edition":"main","website":"https://game.example"}""");
        StartGame();
        Settings.UserNotifyMinute = 600;
        for (int id = 1; id <= 16; id++) Main.TaskFinished(new() { taskId = id, lesson = Lesson.GetLessonByNumber(1)! });
        LeaveForNextLesson();
        Assert.IsType<ShareScreen>(QuendrixController._LessonScene!.GetCurrentTaskScript());
        TapWhenShown("Close");
        Until(() => OpenLesson == 2);
    }

    [Fact]
    public void A_rating_screen_without_its_pictures_closes()
    {
        Start();
        Game.StartSpecificLesson(1001, 56, isDirectToTask: true);
        Until(() => Warnings.Any(line => line.Contains("Not images for scene")));
        Until(() => OpenLesson is null, 3);
    }
}
