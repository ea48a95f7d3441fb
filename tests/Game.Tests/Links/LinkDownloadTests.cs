using Quendrix.Testing;

namespace Quendrix.Tests;

/// <summary>Links to lessons that are not on the device yet.</summary>
public class LinkDownloadTests : PlayedGame
{
    const int Missing = 2001;

    readonly LessonServer lessons = new();

    public LinkDownloadTests()
    {
        lessons.Server.Repeat(2, 40);
        Open(lessons.Settings);
        StartGame();
        Game.CheckDeepLinkActivated($"#///{Missing}");
        UntilReally(() => Sees("Go there"));
        Frames(40);
        // Lessons that are fetched ahead must not be unpacking while the test's folder is deleted.
        UntilReally(() => DownloadLessonAssetsController.ConcurentDownloads(int.MinValue) == 0, 60);
    }

    public override void Dispose()
    {
        base.Dispose();
        lessons.Dispose();
    }

    [Fact]
    public void The_lesson_is_fetched_first()
    {
        Tap("Go there");
        UntilReally(() => OpenLesson is not null);
        Assert.Equal(Missing, OpenLesson);
        Assert.True(Lesson.GetCurrent()!.IsDownloaded);
    }

    [Fact]
    public void News_of_lessons_lead_to_their_pictures()
    {
        Tap("Cancel");
        Frames(300);
        Game.CheckDeepLinkActivated($"#///N,{Missing + 30}");
        UntilReally(() => Sees("New lessons"));
        Frames(40);
        Tap("Go there");
        var card = Scene.Find($"Lesson {Missing + 30}")!;
        Assert.InRange(card.Position.Y, -200, 400);
    }

    [Fact]
    public void Who_thinks_better_of_it_stays()
    {
        lessons.Server.Fail("/lessons/*", Trouble.Stall);
        Tap("Go there");
        Assert.True(Sees("on its way"));
        Tap("Cancel");
        Assert.Equal((false, false, null), (Game.deepLinkCtrl.IsBusy, HomeScene.IsHidden, OpenLesson));
        Assert.Empty(DownloadLessonAssetsController.GetDownloadingLessons());
    }

    [Fact]
    public void A_lesson_that_does_not_arrive_leaves_all_as_it_was()
    {
        lessons.Server.Fail("/lessons/*", Trouble.NotFound);
        UntilReally(() => DownloadLessonAssetsController.ConcurentDownloads(int.MinValue) == 0, 60);
        var before = State;
        Tap("Go there");
        UntilReally(() => Sees("check the connection"), 60);
        Frames(40);
        Assert.Equal(before, State);
        Assert.False(Game.deepLinkCtrl.IsBusy);
    }

    [Fact]
    public void A_link_with_only_a_time_stamp_fetches_that_index()
    {
        Tap("Cancel");
        Frames(300);
        Game.CheckDeepLinkActivated("#/en-gb?file_ts=77");
        UntilReally(() => lessons.Server.Requests.Any(request => request.Query.EndsWith("file_ts=77")));
        UntilReally(() => !Game.deepLinkCtrl.IsBusy);
        Assert.Equal(("", false), (Game.deepLinkCtrl.Problem, HomeScene.IsHidden));
    }
}
