namespace Quendrix.Tests;

public sealed class ClearQuestionTests : PlayedGame
{
    readonly LessonServer lessons = new();

    public override void Dispose()
    {
        base.Dispose();
        lessons.Dispose();
    }

    [Theory]
    [InlineData(6, true, true)]
    [InlineData(6, false, false)]
    [InlineData(2, true, false)]
    public void It_is_asked_on_the_home_screen_and_counts_only_fetched_lessons(int fetched, bool isAtHome, bool isAsked)
    {
        lessons.Server.Repeat(2, 12);
        Open(lessons.Settings);
        StartGame();
        UntilReally(() => Lesson.GetLessonByNumber(2010) is not null);
        Installation.Preferences.SetText("app_installed_day", $"{Main.CurrentDay() - 20}");
        foreach (int number in Enumerable.Range(2001, fetched)) Lesson.SetAssetsDownloaded(number, true);
        HomeScene.HideScene(!isAtHome);

        DownloadLessonAssetsController.AddLessonForDownload(2010);
        UntilReally(() => !DownloadLessonAssetsController.lessonsForDnld.Contains(2010));
        Assert.Equal(isAsked, DialogM.isShown());
    }

    [Fact]
    public void The_lesson_that_is_being_played_stays_until_a_link_leads_to_another_server()
    {
        lessons.Server.Repeat(1, 2);
        Open($$"""{ "hosts": { "production": ["{{lessons.Server.Host}}"], "staging": "{{lessons.Server.Host}}" } }""");
        StartGame();
        UntilReally(() => Lesson.GetLessonByNumber(2002) is not null);
        foreach (int number in (int[])[2001, 2002]) DownloadLessonAssetsController.AddLessonForDownload(number);
        UntilReally(() => Lesson.GetLessonByNumber(2001)!.IsDownloaded && Lesson.GetLessonByNumber(2002)!.IsDownloaded);
        Lesson.GetLessonByNumber(2001)!.SetCurrent();
        QuendrixController.LoadLesson(false);
        Until("LessonInfo");

        ClearAssets.CreateInstance(null).ShowClearCacheDialog();
        Seconds(1.5);
        Tap("ButtonOk");
        Assert.Equal((true, false), (Lesson.GetLessonByNumber(2001)!.IsDownloaded, Lesson.GetLessonByNumber(2002)!.IsDownloaded));

        Key("Escape");
        Game.CheckDeepLinkActivated("#stage///2001");
        Seconds(1);
        Tap("Go there");
        Seconds(1);
        PassGate();
        UntilReally(() => !Game.deepLinkCtrl.IsBusy, 60);
        Assert.Equal((2001, 2), (OpenLesson, lessons.Server.Requests.Count(request => request.Path == LessonServer.PicturesPath(2001))));
    }
}
