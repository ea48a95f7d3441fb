using Quendrix.Models.Results;
using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

public class VideoTaskTests : PlayedTask
{
    const int Film = 66;

    static VideoScreen Video => VideoScreen.Instance!;

    public override void Dispose()
    {
        VideoPlayer.ProgramFolder = "";
        base.Dispose();
    }

    [Fact]
    public void A_film_turns_the_screen_is_paused_and_wound_by_taps_and_is_done_at_its_end()
    {
        NeedsFfmpeg();
        OpenTask(Film);
        Assert.True(Screen.Aspect > 1 && Video.IsPlaying);
        Tap(ScreenMiddle, then: 30);
        Shot("video-paused");
        Assert.True(!Video.IsPlaying && _NavigationBar!.IsVisible);

        var track = Video.Object.GetAllBelow<BoxCollider>().Single(box => box.Object.Name == "IndBorder");
        Tap(At(track.Object) + new Vec2(0.9f * track.Size.X, 0), then: 10);
        Assert.InRange(Video.Percent, 89, 91);
        AssertNotSolved();
        Tap(ScreenMiddle);
        Until(() => Stored?.status == TaskResult.Status.Done);
        Assert.Equal(1, Earned.Stars);
        TapForward();
        WaitForTask(67);
        Shot("video-after");
        Assert.True(Screen.Aspect < 1 && ScreenWidth == Screen.Width && VideoScreen.Instance is null);
    }

    [Theory, InlineData(true, "VideoNeedsProgram"), InlineData(false, "VideoCannotPlay")]
    public void A_film_that_cannot_be_played_says_so_and_lets_the_lesson_go_on(bool isProgramMissing, string notice)
    {
        if (!isProgramMissing) NeedsFfmpeg();
        if (isProgramMissing) VideoPlayer.ProgramFolder = "/nowhere";
        else ChangeTask(Film, task => task["video_url"] = "/media/none.mp4");
        OpenTask(Film);
        Shot("video-" + notice);
        Assert.True(Sees(Localization.Translate(notice)));
        Assert.Equal(TaskResult.Status.Done, Stored?.status);
        TapForward();
        WaitForTask(67);
    }

    [Theory, InlineData("http/../"), InlineData("https:")]
    public void A_lesson_plays_no_film_from_elsewhere_on_the_computer(string before)
    {
        NeedsFfmpeg();
        StartGame();
        string film = Installation.Data.FileOf(Installation.Data.List("/lessons", "*.mp4")[0])!;
        ChangeTask(Film, task => task["video_url"] = before + Path.GetRelativePath(Environment.CurrentDirectory, film));
        OpenTask(Film);
        Assert.True(Sees(Localization.Translate("VideoCannotPlay")));
    }

    [Fact]
    public void The_back_key_leads_from_a_film_to_an_upright_home_screen()
    {
        VideoPlayer.ProgramFolder = "/nowhere";
        OpenTask(Film);
        Assert.True(Screen.Aspect > 1);
        Key("Escape");
        Until("Lesson 1");
        Shot("video-home");
        Assert.True(Screen.Aspect < 1 && ScreenWidth == Screen.Width);
    }

    [Fact]
    public void No_film_is_sold_on_a_computer_that_plays_none()
    {
        VideoPlayer.ProgramFolder = "/nowhere";
        StartGame();
        Scores.currLangScores.CurrentLangTotalAdditionalScore = 20;
        OpenTask(taskId: 4, lesson: 901);
        Tap("icon_0", then: 60);
        Shot("film-not-sold");
        Assert.Equal((true, false), (Sees(Localization.Translate("VideoNeedsProgram")), Sees(Localization.Translate("Open"))));
    }
}
