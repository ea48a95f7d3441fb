using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

public class FollowedLinkTests : PlayedGame
{
    static void Receive(string text)
    {
        Game.CheckDeepLinkActivated(text);
        Frames(60);
    }

    [Theory]
    [InlineData("https://example.org/open/#/en-gb/level1/2/1")]
    [InlineData("#stage/en-gb/level3/2")]
    [InlineData("#//level2")]
    public void Nothing_changes_until_somebody_agrees(string link)
    {
        StartGame();
        var before = State;
        Receive(link);
        Assert.Equal(before, State);
        Tap("Cancel");
        Assert.Equal(before, State);
        Assert.False(DialogM.isShown());

        // The lesson of the link doesn't take the place of the next one.
        Tap("Lesson 1");
        Assert.Equal(1, OpenLesson);
    }

    [Theory]
    [InlineData("#///77/1", "find this lesson")]
    [InlineData("#///x", "find this lesson")]
    [InlineData("#///1000", "ready yet")]
    [InlineData("#///901/1", "find this lesson")]
    [InlineData("#/xx-yy/levelZ", "lead to a lesson")]
    public void A_bad_link_ends_in_a_notice(string link, string notice)
    {
        StartGame();
        var before = State;
        Receive(link);
        Assert.True(Sees(notice));
        Tap("OK");
        Assert.Equal(before, State);
        Tap("Lesson 1");
        Assert.Equal(1, OpenLesson);
    }

    [Fact]
    public void A_full_disk_is_not_taken_for_a_bad_connection()
    {
        using var disk = new SmallDisk();
        Begin(disk.Folder, "{}");
        Camera.CreateMain();
        Main.Begin();
        Until(() => Game.didMainStartCompletedWithHome);
        if (Game.isShowingWizard) Game.EndWizard();
        Receive("#///2/1");
        Tap("Go there");
        Frames(40);
        Shot("full-disk-by-link");
        Assert.Equal((true, false), (Sees("nearly full"), Sees("check the connection")));
    }

    [Fact]
    public void Who_agrees_gets_there()
    {
        StartGame();
        Receive("#//level2/2/4");
        Tap("Go there");
        Assert.Equal((2, 4, 1), (OpenLesson, QuendrixController._LessonScene?.RunningTask?.taskId, Settings.LevelOfDifficulty));

        // While a lesson is open, the way home is asked for too.
        Frames(300);
        Receive("#/en-gb");
        Assert.Equal(2, OpenLesson);
        Tap("Go there");
        Assert.Equal((null, false), (OpenLesson, HomeScene.IsHidden));
    }

    [Fact]
    public void Of_several_lessons_those_that_exist_are_shown()
    {
        StartGame();
        Receive("#///N,77,3,2");
        Assert.True(Sees("New lessons for you!"));
        Assert.Equal(2, Scene.All.Count(o => o.Name.StartsWith("Lesson ") && o.GetAbove<DialogM>()));
    }

    [Fact]
    public void Screens_of_the_game_open_at_once()
    {
        StartGame();
        LoadAudioStory();
        Assert.Equal(901, OpenLesson);

        // Two at a time: the first one wins, and whoever asked for the other isn't left before an empty screen.
        LoadHome();
        Game.deepLinkCtrl.Goto("#///2");
        Assert.True(Game.deepLinkCtrl.IsBusy);
        LoadAudioStory();
        Assert.Equal((false, "HomeScene"), (HomeScene.IsHidden, Main.lastActiveScene));
        Frames(60);
        Assert.True(Sees("Go there"));
    }

    [Fact]
    public void A_screen_that_is_gone_leads_home()
    {
        StartGame();
        Lesson.systemTaskDic[SystemLesson.StoryScene] = "77/1";
        LoadAudioStory();
        Frames(60);
        Assert.Equal((false, "HomeScene", null), (HomeScene.IsHidden, Main.lastActiveScene, OpenLesson));
        Assert.True(Sees("OK"));
    }

    [Fact]
    public void Another_server_is_for_grown_ups_and_must_answer()
    {
        Open("""{ "hosts": { "staging": "localhost:9" } }""");
        StartGame();
        var before = State;
        Receive("#stage/");
        Tap("Go there");
        Frames(60);
        Assert.True(Sees("solve the sum"));
        Assert.Equal(before, State);

        Type(AnswerToSum);
        Tap("ButtonOk");
        UntilReally(() => !Game.deepLinkCtrl.IsBusy);
        Frames(40);
        Assert.True(Sees("check the connection"));
        Assert.Equal(before, State);
    }
}
