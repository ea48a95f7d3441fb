using Quendrix.Brivo2d;
using Quendrix.Scenes;
using Quendrix.TaskScripts;
using Xunit;

namespace Quendrix.Tests;

/// <summary>The mini-game of "Jesus is born", from its lesson and back.</summary>
public class MiniGameTaskTests : PlayedGame
{
    const string LeaveQuestion = "Back to the lesson?";

    static string BundlePath => $"/lessons/binaries/{LoadGameController.PlatformOSPrefix}_{MiniWorldScene.Level}";
    static SceneObject Player => MCtrl.playerChSet!.Object;
    static TaskScript TaskScreen => QuendrixController._LessonScene!.Object.GetBelow<TaskMiniGameScript>(inactiveToo: true)!;

    static AudioSource? Voice =>
        MCtrl.audCrl!.Object.GetAllBelow<AudioSource>().Find(sound => sound is { IsPlaying: true, Clip.Name: var name } && name.StartsWith("say_"));

    static SceneObject Friend(string name) => MCtrl.FriendsTrf!.Find(name)!;

    static void OpenTask()
    {
        foreach (var _ in Main.FollowLink(["#///3/50"])) Frames(1);
        Until(() => Scene.FindAny<TaskMiniGameScript>() is { IsLoaded: true });
        Seconds(2);
    }

    static void Enter()
    {
        Tap("Start", then: 1);
        Until(() => MCtrl.playerChSet);
        Seconds(1);
    }

    static void Leave()
    {
        if (MainController.isGameFinished) Until(LeaveQuestion, atMost: 5);
        else Key("Escape");
        Key("Return");
        Seconds(1);
    }

    /// <summary>Puts the player beside one friend after the other, and presses the return key between them.</summary>
    static void Visit(params string[] steps)
    {
        foreach (var step in steps)
        {
            if (step == "Return") Key(step);
            else Player.Position = Friend(step).Position.WithZ(0) + new Vec3(step == "sheep" ? -2.6f : 0, 1);
            Seconds(0.5);
        }
    }

    static void AssertLessonIsBack()
    {
        Assert.False(MCtrl.miniGameObj);
        Assert.True(Screen.Aspect < 1 && TaskScreen.Object.IsActive && !QuendrixController.isMiniGameMode);
    }

    public static TheoryData<LevelControls> Controls => [new KeyControls(), new MouseControls()];

    [Theory, MemberData(nameof(Controls))]
    public void The_keys_or_the_mouse_alone_play_it_to_the_stable_and_the_task_is_done(LevelControls controls)
    {
        StartGame();
        OpenTask();
        var hiddenOnPurpose = new SceneObject("Hidden", QuendrixController._LessonScene!.Object) { Active = false };
        Enter();
        Assert.True(Screen.Aspect > 1);
        var walker = new LevelWalker { Controls = controls };
        new SceneObject("Walker").Add(walker);
        Until(() => walker.IsAtGoal, 400);
        Assert.True(walker.Ridden > 30);
        Assert.All(MCtrl.Angels, angel => Assert.True(angel.isReach));
        Assert.DoesNotContain(MCtrl.FriendsTrf!.GetAllBelow<CharacterSettings>(), friend => friend.isLocked);
        int toys = ScoreHandler.points;

        Leave();
        AssertLessonIsBack();
        Assert.False(hiddenOnPurpose.Active);
        Assert.True(Sees($"Best score:\u00A0{toys}"));
        Assert.DoesNotContain(Lines, line => line.Kind is LogKind.Error or LogKind.Exception);

        Restart();
        OpenTask();
        Assert.Equal(TaskResult.Status.Done, TaskScreen.CurrStatus);
        Assert.Equal(toys, LessonResult.currentLessonResult!.GetTaskBestResult(50));
    }

    [Theory, InlineData(0, "[n_done]1"), InlineData(2, "[need_answer]1")]
    public void Who_comes_back_with_toys_has_made_a_good_start(int toys, string reply)
    {
        StartGame();
        OpenTask();
        Enter();
        ScoreHandler.AddPoints(toys);
        Leave();
        bool isGirl = false;
        EncourageData.GetNextEncouragementN(isSad: true, ref isGirl, TaskScreen, out string key);
        Assert.Equal(reply, key);
    }

    [Fact]
    public void When_the_question_to_leave_goes_unanswered_the_hand_shows_the_house()
    {
        StartGame();
        OpenTask();
        Enter();
        // The other thumb rests at the controls.
        DeviceInput.TouchBegan(1, new(100, 150));
        Seconds(1.2);
        Vec2 house = MCtrl.f_camera!.ToScreen(Scene.Find("MenuPanel")!.Position);
        DeviceInput.TouchBegan(2, house);
        Frames(5);
        DeviceInput.TouchEnded(2, house);
        Frames(5);
        Assert.True(Sees(LeaveQuestion));
        Until(() => Scene.Find("MenuPanel")?.Find("Hand"), atMost: 8);
        Assert.False(Sees(LeaveQuestion));
    }

    [Theory]
    [InlineData(1, 6, 12)]
    [InlineData(2.2, -0.1f, 0.1f)]
    public void A_jump_by_mouse_goes_on_sideways_only_soon_after_the_knob(double pause, float least, float most)
    {
        StartGame();
        OpenTask();
        Enter();
        Player.Position = new(32, 56);
        Seconds(0.5);
        var knob = new Vec2(0.3f * Screen.Width, 0.18f * Screen.Height);
        Drag(knob, knob + new Vec2(0.2f * Screen.Width, 0), frames: 15, then: 30);
        Seconds(pause - 0.5);
        var start = Player.Position;
        Press(new(0.8f * Screen.Width, knob.Y));
        Seconds(0.4);
        Assert.True(Player.Position.Y > start.Y + 2);
        Release();
        Seconds(2);
        Assert.InRange(Player.Position.X - start.X, least, most);
        Assert.Equal(start.Y, Player.Position.Y, 0.1f);
    }

    /// <summary>The right banks of both lakes, where the knob alone leads no further.</summary>
    [Theory]
    [InlineData(152, 54)]
    [InlineData(362, 24)]
    public void A_jump_by_mouse_leads_out_of_the_water(float bank, float ground)
    {
        StartGame();
        OpenTask();
        Enter();
        Player.Position = new(bank - 2, ground);
        Seconds(0.5);
        var knob = new Vec2(0.3f * Screen.Width, 0.18f * Screen.Height);
        Drag(knob, knob + new Vec2(0.2f * Screen.Width, 0), frames: 15, then: 60);
        Assert.True(Player.Position.Y < ground);
        Press(new(0.8f * Screen.Width, knob.Y));
        Seconds(0.15);
        Release();
        Seconds(2);
        Assert.Equal(ground + 1.8f, Player.Position.Y, 0.1f);
    }

    [Fact]
    public void The_first_arrival_is_celebrated_and_later_ones_ask_at_once()
    {
        StartGame();
        OpenTask();
        Enter();
        Visit(LevelNames.Exit);
        Seconds(1);
        Assert.True(Sees("You found him!"));
        float place = Player.Position.X;
        DeviceInput.KeyPressed("Right");
        Seconds(2);
        DeviceInput.KeyReleased("Right");
        Assert.Equal(place, Player.Position.X, 0.1f);
        Assert.False(Sees(LeaveQuestion));
        Seconds(0.7);
        Assert.True(Sees(LeaveQuestion));

        Visit("Animated_Angel5");
        Seconds(7);
        Assert.False(Sees(LeaveQuestion));
        Visit(LevelNames.Exit);
        Assert.True(Sees(LeaveQuestion));
    }

    [Fact]
    public void After_leaving_at_any_angel_it_goes_on_there_with_what_was_collected()
    {
        StartGame();
        OpenTask();
        Enter();
        foreach (int number in new[] { 6, 0, 1, 2, 3, 4, 5 })
        {
            if (number == 0) Visit("ball_1", "lamb", "Return", "sheep", "carrot", "Return");
            Visit("Animated_Angel" + number);
            // At some angels the child leaves by the question, at the others the window is closed or the game is killed.
            if (number % 2 == 1) Leave();
            else
            {
                if (number is 2 or 4) Kill();
                else Restart();
                OpenTask();
            }
            AssertLessonIsBack();
            Enter();
            Assert.Equal(Friend("Animated_Angel" + number).Position.X, Player.Position.X, 0.1f);
            Assert.True(Math.Abs(MCtrl.f_camera!.Object.Position.X - Player.Position.X) < 8);
            if (number == 6) continue;
            Assert.Equal((1, "carrot"), (ScoreHandler.points, MCtrl.playerChSet!.key?.Name));
            Assert.True(Friend("sheep").Get<CharacterSettings>()!.isWasLocked && !Friend("lamb") && !Friend("ball_1"));
        }
    }

    [Fact]
    public void A_friend_who_was_helped_and_the_toys_until_then_survive_a_kill()
    {
        StartGame();
        OpenTask();
        Enter();
        Visit("ball_1", "lamb", "Return", "sheep");
        Kill();
        OpenTask();
        Enter();
        Assert.Equal(1, ScoreHandler.points);
        Assert.True(Friend("sheep").Get<CharacterSettings>()!.isWasLocked);
    }

    [Theory, InlineData(-2.6f), InlineData(2.6f)]
    public void From_either_side_the_friend_thanks_and_not_its_thing_which_speaks_only_once(float side)
    {
        StartGame();
        OpenTask();
        Enter();
        Visit("lamb", "Return");
        Assert.True(Voice is { Clip.Name: "say_item", Time: > 0.9f });
        Player.Position = Friend("sheep").Position.WithZ(0) + new Vec3(side, 1);
        Seconds(0.5);
        Assert.True(Voice is { Clip.Name: "say_thank_you", Time: > 0.4f } && Sees("Thank you!"));
    }

    [Fact]
    public void The_goal_counts_when_the_game_ends_before_the_exit_question_is_answered()
    {
        StartGame();
        OpenTask();
        Enter();
        foreach (string name in new[] { "ball_1", LevelNames.Exit })
        {
            Player.Position = Scene.Find(name)!.Position.WithZ(0);
            Seconds(0.5);
        }
        Assert.True(MainController.isGameFinished);
        Kill();
        OpenTask();
        Assert.Equal((TaskResult.Status.Done, 1), (TaskScreen.CurrStatus, LessonResult.currentLessonResult!.GetTaskBestResult(50)));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(5000)]
    public void A_broken_bundle_leaves_the_child_in_the_lesson_with_a_message(int bytesLeft)
    {
        StartGame();
        OpenTask();
        Storage.WriteBytes(BundlePath, Storage.ReadBytes(BundlePath)![..bytesLeft]);
        Tap("Start", then: 1);
        Until(Localization.Translate("DownloadFailedTitle"));
        AssertLessonIsBack();
        Assert.True(Sees("Start"));
    }
}
