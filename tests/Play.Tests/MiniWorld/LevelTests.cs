using System.Text;
using Quendrix.Brivo2d;
using Quendrix.Scenes;
using Xunit;

namespace Quendrix.Tests;

/// <summary>"Follow the star" without a lesson around it.</summary>
public class LevelTests : GameTest
{
    const int Ladder = 8;

    static SceneObject Player => MCtrl.playerChSet!.Object;

    static SceneObject Friend(string name) => MCtrl.FriendsTrf!.Find(name)!;

    static void Begin(DemoScene? scene = null)
    {
        Camera.CreateMain();
        (scene ?? new MiniWorldScene()).Build();
        Seconds(1.5);
    }

    static void PutPlayerAt(string friend, float beside = 0)
    {
        Player.Position = Friend(friend).Position.WithZ(0) + new Vec3(beside, 1);
        Seconds(0.5);
    }

    static Vec2 InGame(SceneObject o) => MCtrl.f_camera!.ToScreen(o.Position);

    [Fact]
    public void Ten_minutes_of_random_keys_never_put_the_child_into_a_wall()
    {
        Begin();
        var map = Scene.Find("TileMap_" + MiniWorldScene.Level)!;
        var world = map.Get<TileMap>()!.Bounds;
        var walls = map.GetAllBelow<BoxCollider>().Where(box => box.Object.Layer == 0).Select(box => box.Bounds.Rect).ToList();
        EachFrame = () =>
        {
            var body = Rect.FromCenter(Player.Position, new(0.8f, 2.2f));
            if (Player.Position.Z == 0 && (walls.Exists(body.Overlaps) || !world.Contains(body.Center)))
                Assert.Fail($"The child is at {Player.Position}");
        };

        var random = new Random(5);
        string[] keys = ["Left", "Right", "Right", "Up", "Down", "Space", "Space", "Return"];
        var places = MCtrl.FriendsTrf!.GetAllBelow<CharacterSettings>().Where(friend => friend.isKey || friend.Text != "" && !friend.isLocked)
            .Select(friend => friend.Object.Position.WithZ(0) + new Vec3(0, 1)).ToList();
        for (int step = 0; Clock.Time < 600; step++)
        {
            // Chance alone would never leave the first hill.
            if (step % 100 == 0) Player.Position = places[step / 100 % places.Count];
            var key = keys[random.Next(keys.Length)];
            if (key == "Return" && MainController.isGameFinished) continue;
            if (DeviceInput.KeyIsHeld(key)) DeviceInput.KeyReleased(key);
            else DeviceInput.KeyPressed(key);
            Frames(random.Next(1, 30), random.Next(8) == 0 ? 0.06f : 1 / 60f);
        }
        Assert.Empty(Warnings);
        // No item was thrown out of the world either.
        foreach (var item in MCtrl.FriendsTrf.GetAllBelow<CharacterSettings>().Where(friend => friend.isKey))
            Assert.False(walls.Exists(wall => wall.Contains(item.Object.Position)) || !world.Contains(item.Object.Position), item.Object.Name);
    }

    [Fact]
    public void The_mouse_steers_jumps_picks_up_and_throws_while_the_keys_still_work()
    {
        Begin();
        var start = Player.Position;
        Press(new(400, 150));
        MoveTo(new(650, 150), 5);
        DeviceInput.KeyPressed("Space");
        Seconds(0.5);
        Assert.True(Player.Position.X > start.X + 2 && Player.Position.Y > start.Y + 2);
        DeviceInput.KeyReleased("Space");
        Release();
        Seconds(2);
        Press(new(1400, 150));
        Seconds(0.4);
        Assert.True(Player.Position.Y > start.Y + 2);
        Release();

        PutPlayerAt("lamb");
        Tap(InGame(Scene.Find("btnPic")!));
        Assert.Equal("lamb", MCtrl.resultPlayerKeyStr);
        Tap(InGame(MCtrl.inventoryTrf!));
        Assert.Equal("", MCtrl.resultPlayerKeyStr);
        Assert.NotNull(Friend("lamb"));
    }

    [Theory]
    [InlineData(-2.75f)]
    [InlineData(0)]
    [InlineData(2.75f)]
    public void The_return_key_picks_up_whenever_the_bubble_offers_it(float beside)
    {
        Begin();
        PutPlayerAt("lamb", beside);
        Assert.True(Scene.Find("btnPic")!.IsActive);
        Key("Return");
        Assert.Equal("lamb", MCtrl.playerChSet!.key?.Name);
    }

    [Fact]
    public void With_the_mouse_a_held_jump_button_climbs_a_ladder_and_a_short_press_hops()
    {
        Begin();
        Vec2 knob = new(200, 150), jump = new(Screen.Width - 100, 150), right = new(200, 0);
        var ladder = Scene.All.Where(o => o.Layer == Ladder && o.Get<BoxCollider>()).MinBy(o => o.Position.X)!.Get<BoxCollider>()!.Bounds.Rect;
        Player.Position = new(ladder.Left - 4, ladder.Bottom + 2, 0);
        Drag(knob, knob + right, rest: 90, then: 20);
        float ground = Player.Position.Y, highest = ground;
        EachFrame = () => highest = Math.Max(highest, Player.Position.Y);
        Tap(jump, then: 60);
        Assert.InRange(highest, ground + 0.3f, ground + 2);
        Assert.Equal(ground, Player.Position.Y, 0.01f);

        Drag(knob, knob + right, then: 10);
        Press(jump);
        Seconds(1);
        Shot("ladder");
        Seconds(2);
        Shot("ladder-top");
        Release();
        Seconds(1);
        Assert.True(Player.Position.Y > ladder.Top && Player.Position.X < ladder.Right + 1);
        Assert.Equal(Player.Position.Y, highest, 0.5f);
        Drag(knob, knob + right, rest: 60);
        Assert.True(Player.Position.Y > ladder.Top && Player.Position.X > ladder.Right + 2);

        // Who only touches its edge arrives, too.
        Player.Position = new(ladder.Left - 0.8f, ladder.Bottom + 2, 0);
        Seconds(1);
        Press(jump);
        Seconds(3);
        Release();
        Seconds(1);
        Assert.True(Player.Position.Y > ladder.Top);
    }

    [Theory]
    [InlineData(5)]
    [InlineData(3)]
    [InlineData(-3)]
    [InlineData(-5)]
    public void With_the_mouse_a_ladder_without_a_wall_is_climbed_to_its_top(float beside)
    {
        Begin();
        Vec2 knob = new(200, 150), way = new(beside > 0 ? -200 : 200, 0);
        var ladder = Scene.All.Where(o => o.Layer == Ladder && o.Get<BoxCollider>()).MaxBy(o => o.Get<BoxCollider>()!.Bounds.Rect.Height)!
            .Get<BoxCollider>()!.Bounds.Rect;
        Player.Position = new(ladder.Center.X + beside, ladder.Bottom + 2, 0);
        Seconds(1);
        Press(knob);
        MoveTo(knob + way, 5);
        Until(() => Math.Abs(Player.Position.X - ladder.Center.X) < 1);
        Release();
        Press(new(Screen.Width - 100, 150));
        Seconds(7);
        Release();
        Assert.True(Player.Position.Y > ladder.Top, $"The child is at {Player.Position}");
    }

    [Fact]
    public void A_thumb_that_climbs_goes_on_when_the_other_one_comes_down()
    {
        Begin();
        var ladder = Scene.All.Where(o => o.Layer == Ladder && o.Get<BoxCollider>()).MaxBy(o => o.Get<BoxCollider>()!.Bounds.Rect.Height)!
            .Get<BoxCollider>()!.Bounds.Rect;
        Player.Position = new(ladder.Center.X, ladder.Bottom + 2, 0);
        Seconds(1);
        DeviceInput.TouchBegan(1, new(Screen.Width - 100, 150));
        Seconds(1.5);
        float before = Player.Position.Y;
        DeviceInput.TouchBegan(2, new(200, 150));
        Seconds(1);
        Assert.InRange(Player.Position.Y, before + 1, ladder.Top);
    }

    [Fact]
    public void Keys_jump_and_climb_while_a_finger_walks()
    {
        Begin();
        var start = Player.Position;
        DeviceInput.TouchBegan(1, new(200, 150));
        Frames(1);
        DeviceInput.TouchMoved(1, new(400, 150));
        DeviceInput.KeyPressed("Space");
        Seconds(0.5);
        Assert.True(Player.Position.X > start.X + 2 && Player.Position.Y > start.Y + 2);
        DeviceInput.KeyReleased("Space");

        var ladder = Scene.All.Where(o => o.Layer == Ladder && o.Get<BoxCollider>()).MinBy(o => o.Position.X)!.Get<BoxCollider>()!.Bounds.Rect;
        Player.Position = new(ladder.Left, ladder.Bottom + 2, 0);
        DeviceInput.KeyPressed("Up");
        Seconds(3);
        Assert.True(Player.Position.Y > ladder.Top);
    }

    [Fact]
    public void A_held_jump_button_hops_on_past_a_ladder()
    {
        Begin();
        var ladder = Scene.All.Where(o => o.Layer == Ladder && o.Get<BoxCollider>()).MinBy(o => o.Position.X)!.Get<BoxCollider>()!.Bounds.Rect;
        Player.Position = new(ladder.Left - 4, ladder.Bottom + 2, 0);
        Seconds(1);
        DeviceInput.TouchBegan(1, new(200, 150));
        Frames(1);
        DeviceInput.TouchMoved(1, new(400, 150));
        DeviceInput.TouchBegan(2, new(Screen.Width - 100, 150));
        Seconds(12);
        Assert.True(Player.Position.X > ladder.Right + 40);
    }

    [Fact]
    public void An_item_that_is_thrown_at_a_wall_falls_to_the_ground()
    {
        Begin();
        PutPlayerAt("lamb");
        Key("Return");
        // The wall to the left of the start is higher than any jump.
        Player.Position = new(8, 56, 0);
        DeviceInput.KeyPressed("Left");
        Seconds(1);
        float ground = Player.Position.Y - 1.8f;
        DeviceInput.KeyPressed("Space");
        Seconds(0.5);
        Key("Return");
        DeviceInput.KeyReleased("Space");
        Seconds(5);
        var lamb = Friend("lamb");
        Assert.Equal(ground + 1.2f, lamb.Position.Y, 0.1f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_second_item_takes_the_place_of_the_first_and_the_wrong_one_helps_nobody(bool byKey)
    {
        Begin();
        PutPlayerAt("lamb");
        Key("Return");
        PutPlayerAt("carrot");
        if (byKey) Key("Return");
        else Tap(InGame(Scene.Find("btnPic")!));
        Assert.Equal("carrot", MCtrl.playerChSet!.key!.Name);
        Assert.NotNull(Friend("lamb"));

        PutPlayerAt("sheep", beside: -2.6f);
        Assert.True(Friend("sheep").Get<CharacterSettings>()!.isLocked);
        Assert.Equal("lamb", Scene.Find("KeyPicture")!.Get<Sprite>()!.Picture!.Name);
    }

    [Fact]
    public void Without_health_the_child_flies_back_to_the_last_angel_and_keeps_the_toys()
    {
        Begin();
        PutPlayerAt("ball_1");
        PutPlayerAt("Animated_Angel0");
        PutPlayerAt("carrot");
        HealthHandler.AddPoints(-101);
        Seconds(3);
        Assert.Equal(Friend("Animated_Angel0").Position.X, Player.Position.X, 0.1f);
        Assert.Equal((100, 1), (HealthHandler.points, ScoreHandler.points));
    }

    [Fact]
    public void A_name_that_is_the_end_of_a_stored_one_is_stored_too()
    {
        MCtrl.resultFriendsStr = "football_1;";
        Begin();
        PutPlayerAt("ball_1");
        Assert.Equal("football_1;ball_1;", MCtrl.resultFriendsStr);
    }

    [Fact]
    public void A_question_is_asked_once_however_long_Escape_is_held()
    {
        Begin();
        DeviceInput.KeyPressed("Escape");
        Seconds(0.5);
        var sound = MCtrl.audCrl!.Object.GetAllBelow<AudioSource>().Single(sound => sound.Clip == MCtrl.audioClips!.clip_Question);
        Assert.Equal(0.5f, sound.Time, tolerance: 0.05f);
    }

    [Fact]
    public void The_buttons_of_a_question_that_has_gone_do_nothing()
    {
        Begin();
        Key("Escape");
        var yes = InGame(Scene.Find("btnYes")!);
        Seconds(7.5);
        Tap(yes, then: 30);
        Assert.True(MCtrl.miniGameObj);
    }

    [Fact]
    public void The_menu_leads_through_the_intro_into_the_game_and_pauses_it()
    {
        Begin(new MiniWorldMenuScene());
        void TapInMenu(string name) => Tap(MCtrl.mm_camera!.ToScreen(Scene.Find(name)!.Position), then: 5);
        TapInMenu("BtnAbout");
        TapInMenu("BtnBack");
        Seconds(55);
        Assert.NotNull(Scene.Find("AnimatedPlayer (demo)"));
        TapInMenu("BtnStart");
        Assert.True(MCtrl.IsGamePause);
        Seconds(20);
        Assert.False(MCtrl.IsGamePause);

        Key("Escape");
        Assert.Equal("Go on", Scene.Find("BtnStart")!.Get<BtnHelper>()!.Text);
        TapInMenu("BtnStart");
        Assert.False(MCtrl.IsGamePause);
        Assert.Empty(Warnings);
    }

    [Theory]
    [InlineData("\"skinCollider\"", "\"System.Diagnostics.Process\"", "Nothing reads \"System.Diagnostics.Process\"")]
    [InlineData("\"isTopFeet\"", "\"isTopFoot\"", "Nothing reads \"isTopFoot\"")]
    [InlineData("\"Animated_Angel3\"", "\"Angel\"", "\"Animated_Angel3\" is missing")]
    [InlineData("\"picture\": \"tree\"", "\"picture\": \"oak\"", "no picture \"oak\"")]
    [InlineData("\"key\": \"hay\"", "\"key\": \"straw\"", "no object \"straw\"")]
    [InlineData("\"mark\": \"F\"", "\"mark\": \"s\"", "\"F\" in line")]
    [InlineData("\"layer\": 10", "\"layer\": 99", "no layer")]
    [InlineData("\"friend\": {", "\"friend\": { \"like\": \"toy\",", "no kind")]
    public void A_faulty_level_is_refused_with_its_mistake_and_leaves_nothing(string right, string wrong, string message)
    {
        var files = Zip.Read(File.ReadAllBytes(Path.Join(MiniWorldScene.BundleFolder, "win_" + MiniWorldScene.Level))).Select(file => (file.Path,
            file.Path == LevelBundle.ObjectsFile ? Encoding.UTF8.GetBytes(Encoding.UTF8.GetString(file.Read()).Replace(right, wrong)) : file.Read()));
        var bundle = LevelBundle.Read(Zip.Pack(files));
        Assert.Contains(message, Assert.Throws<LevelException>(() => LevelBuilder.Build(bundle, MiniWorldScene.Level)).Message);
        Assert.Empty(Scene.All);
    }
}
