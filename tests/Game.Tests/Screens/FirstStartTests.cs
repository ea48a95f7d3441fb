using System.Threading;

namespace Quendrix.Tests;

public class FirstStartTests : HomeTest
{
    [Fact]
    public void The_child_chooses_an_avatar_and_finds_it_on_the_path()
    {
        StartGame(skipWizard: false);
        Seconds(1);
        Key("Escape");
        Assert.True(Sees("Hannah"));
        Tap("Item_1", then: 60);
        Assert.True(Sees("Samuel"));
        Tap("ButtonOk");
        Assert.Equal(("avatarSamuel", "avatarSamuel", 3), (Settings.Avatar, Settings.AvatarDef, Settings.UserAge));

        // Turning the wheel and leaving by the back key changes nothing.
        Tap("User");
        Tap("Item_2", then: 60);
        Key("Escape");
        Frames(5);
        Assert.Equal("avatarSamuel", Scene.Find("Figure")!.Get<Sprite>()!.Picture!.Name);
        Restart();
        Assert.Equal(("HomeScene", "avatarSamuel"), (Main.lastActiveScene, QuendrixController.avatarStr));
    }

    [Fact]
    public void Who_taps_at_the_side_again_and_again_sees_one_avatar_after_the_other()
    {
        StartGame(skipWizard: false);
        Seconds(1);
        var side = At("Item_1");
        foreach (double pause in (double[])[0.9, 0.9, 0.2, 0.9])
        {
            TapAtOnce(side);
            Seconds(pause);
        }
        // The fourth was the second half of a double tap.
        Assert.Equal(Avatars.avatarList[3], QuendrixController.avatarStr);
    }

    [Fact]
    public void The_mouse_wheel_turns_them_also_while_the_hand_points_at_the_arrow()
    {
        StartGame(skipWizard: false);
        Until(() => HandHelper.isAnimation);
        Seconds(1.5);
        DeviceInput.PointerMoved(At("Item_0"));
        DeviceInput.Wheel(-1);
        Seconds(1);
        Assert.True(Sees("Samuel"));
    }

    [Fact]
    public void Everybody_on_the_wheel_comes_when_tapped_also_from_the_back()
    {
        StartGame(skipWizard: false);
        Seconds(1);
        for (int from = 0; from < 2; from++)
            foreach (int way in (int[])[-2, -1, 1, 2])
            {
                var wheel = Scene.Find("wheelAiming")!.Get<WheelAiming>()!;
                int count = Avatars.avatarList.Count, wanted = (from + way + count) % count;
                wheel.SetToItemIdx(from);
                Frames(2);
                Tap($"Item_{wanted}", then: 60);
                Assert.Equal((from, way, wanted), (from, way, wheel.SelectedItemIndex));
            }
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(-2)]
    [InlineData(null)]
    public void A_tap_while_the_hand_turns_the_wheel_chooses_the_age_that_it_hits(int? fromFront)
    {
        Open("""{ "edition": "main" }""");
        StartGame(skipWizard: false);
        Until("English");
        Seconds(1);
        Tap("English");
        Until("How old are you?");
        var wheel = Scene.Find("wheelAiming")!.Get<WheelAiming>()!;
        Until(() => wheel.strSelected == "9");
        var ages = wheel.Points.Where(point => point.Position.Z < wheel.Object.Position.Z).OrderBy(point => point.Position.Y).ToList();
        var hit = ages[ages.FindIndex(point => AgeOn(point) == "9") + (fromFront ?? 0)];
        string expected = fromFront is null ? "-" : AgeOn(hit);
        // Beside the wheel lies the arrow, too: the hand has chosen nothing that it could take.
        Tap(At(fromFront is null ? Scene.Find("ButtonOk")! : hit), then: 90);
        Assert.Equal((expected, true), (wheel.strSelected, Sees("How old are you?")));

        static string AgeOn(SceneObject point) => point.GetBelow<UiText>()!.text;
    }

    [Theory]
    [InlineData(3 / 4f)]
    [InlineData(1f)]
    [InlineData(16 / 9f)]
    public void The_wheel_of_a_wide_window_leaves_the_button_its_taps(float aspect)
    {
        Screen.Shape(aspect, 1);
        StartGame(skipWizard: false);
        Seconds(1);
        var place = At("ButtonOk");
        Tap(place, then: 12);
        Assert.False(HomeScene.IsHidden);
        TapAtOnce(place);
        Seconds(1);
        Assert.Equal(0, List.Position);
    }

    /// <summary>The texts of a language that doesn't ship with the game arrive at once, on the age page, or when the child is at home.</summary>
    [Theory]
    [InlineData("at once")]
    [InlineData("age")]
    [InlineData("home")]
    public void The_next_questions_come_in_the_chosen_language(string arrival)
    {
        using var lessons = new LessonServer();
        using var isThere = new ManualResetEventSlim(arrival == "at once");
        string shipped = Path.Combine(AppContext.BaseDirectory, "assets/Preloaded/api/vornelia/v6");
        foreach (string name in (string[])["languages.json", "additional_data.json"])
            lessons.Offer($"/api/v6/{name}", File.ReadAllBytes(Path.Combine(shipped, name)));
        lessons.Change("/api/v6/languages.json", languages => languages["languages"].Add(
            Json.Parse("""{"name":"it","localized_full_name":"Italiano","locales":[{"name":"it-it"}]}""")));
        lessons.Server.Reply("/media/app_files/app_texts.it-it.tsv", _ =>
        {
            isThere.Wait(20_000);
            return $"language_short_id\tit\nAgeQuestionText\tQuanti anni hai?\nLevel\tLivello\nInputFeedBack\t\nTaskHasChanged\t\nFill\t{new string('x', 1000)}\n";
        });
        Open(lessons.Settings.Replace("{ \"hosts\"", "{ \"edition\": \"main\", \"hosts\""));
        StartGame(skipWizard: false);
        UntilReally(() => Sees("Italiano"));
        Seconds(1);
        double start = Clock.RealTime;
        Tap("Italiano");
        Shot($"language-chosen-{arrival}");
        UntilReally(() => !Sees("Italiano"));
        Assert.InRange(Clock.RealTime - start, 0.3, arrival == "at once" ? 1.5 : 3.5);
        Assert.Equal(arrival == "at once", Sees("Quanti anni hai?"));

        if (arrival == "age") isThere.Set();
        if (arrival != "home") UntilReally(() => Sees("Quanti anni hai?"));
        Scene.Find("wheelAiming")!.Get<WheelAiming>()!.SetPoint("9");
        Seconds(1);
        Tap("ButtonOk");
        Assert.Equal(arrival == "home", Sees("Level: 3"));
        Shot($"level-bubble-{arrival}");
        isThere.Set();
        UntilReally(() => Sees("Livello: 3"));
        Tap("OK");
        Assert.False(DifficultySelector.IsBubbleOpen);
    }

    [Fact]
    public void The_hand_turns_the_wheel_again_for_a_child_that_has_missed_it()
    {
        Open(MainEdition);
        StartGame(skipWizard: false);
        Seconds(1);
        Tap("English");
        Until(() => HandHelper.isAnimation);
        Tap("ButtonOk");
        Assert.False(HandHelper.isAnimation);
        Until(() => HandHelper.isAnimation, atMost: 8);
        Until(() => !HandHelper.isAnimation);
        Until(() => HandHelper.isAnimation, atMost: 8);
        // It chooses no age, on a slow computer either.
        var wheel = Scene.Find("wheelAiming")!.Get<WheelAiming>()!;
        Frames(300, 1 / 30f);
        Assert.Equal(("-", 0), (wheel.strSelected, Settings.LevelOfDifficulty));
        Until(() => wheel.IsHeldByHand);
        DeviceInput.PointerMoved(At(wheel.Object));
        DeviceInput.Wheel(-1);
        Seconds(1);
        Assert.Equal("12", wheel.strSelected);
    }

    [Theory]
    [InlineData("4", 0, true)]
    [InlineData("9", 2, false)]
    [InlineData("50+", 3, false)]
    public void The_age_gives_the_level_and_only_the_youngest_can_say_that_they_cannot_read(string age, int level, bool cantRead)
    {
        Open(MainEdition);
        StartGame(skipWizard: false);
        Seconds(1);
        Assert.False(Sees("Back"));
        Tap("English");
        Tap("ButtonOk");
        Assert.Equal(0, Settings.UserAge);

        TurnWheelTo("4");
        Tap("CanRead");
        TurnWheelTo(age);
        Tap("ButtonOk");
        Assert.Equal((age, level, cantRead), (Settings.UserAgeString, Settings.LevelOfDifficulty, Settings.HasFlag("cant_read")));
        Assert.Equal(cantRead, Events.Single(e => e.Name == "WizardAge").Properties.ContainsKey("cantRead"));
        Assert.True(Sees($"Level: {level + 1}"));

        static void TurnWheelTo(string label)
        {
            Scene.Find("wheelAiming")!.Get<WheelAiming>()!.SetPoint(label);
            Seconds(1);
        }
    }
}
