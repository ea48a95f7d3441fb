using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

public class KeyboardTests : WidgetTest
{
    readonly List<string> told = [];

    static string Letters(CustomKeyboard keyboard) =>
        string.Concat(keyboard.GetButtonsObjs().Where(key => key.Get<Sprite>()!.Enabled).Select(key => key.GetBelow<IQenText>()!.text));

    CustomKeyboard Listen(CustomKeyboard keyboard)
    {
        keyboard.SupscribeOnInputEvents(null, () => told.Add("<"), (letter, _) => told.Add(letter));
        EachFrame = () => keyboard.UpdateThis(InputS.mousePosition);
        return keyboard;
    }

    [Theory]
    [InlineData(0, 0), InlineData(1, 400), InlineData(40, 600), InlineData(900, 10), InlineData(500, 300)]
    public void EveryLetterHasAKeyInEveryArea(float width, float height)
    {
        var area = new SceneObject("keys", objectsTrf);
        area.Add<BoxCollider>().Size = new(width, height);
        foreach (var text in new[] { "A", "GOD IS LOVE", "THE QUICK BROWN FOX JUMPS OVER A LAZY DOG, ÄÖÜ\u02BC" })
        {
            var needed = TextUtils.GetNotDuplicateLetters(text).Order().ToArray();
            foreach (var type in new[] { CustomKeyboard.KeybType.ColoredCircle, CustomKeyboard.KeybType.WoodenSquare })
                foreach (var keyboard in new[]
                {
                    CustomKeyboard.CreateInstance(area, type, text), CustomKeyboard.CreateInstance(area, type, text, isFitExactly: true),
                    CustomKeyboard.CreateInstanceWithNewLine(area, type, text),
                })
                {
                    Assert.Equal(needed, Letters(keyboard).Distinct().Order());
                    Assert.Single(keyboard.Object.GetAllBelow<ButtonS>());
                }
        }
        Assert.Empty(CustomKeyboard.CreateInstance(area, CustomKeyboard.KeybType.ColoredCircle, "").GetButtonsObjs());
        Assert.Empty(Letters(CustomKeyboard.CreateInstanceWithNewLine(area, CustomKeyboard.KeybType.ColoredCircle, " ")));
    }

    [Fact]
    public void RowsThatAreTooLongFollowTheAlphabet()
    {
        var keyboard = CustomKeyboard.CreateInstanceWithNewLine(null, CustomKeyboard.KeybType.ColoredCircle, "MONTAÑA ARCOÍRIS LLUVIA MADERA", new(500, 300));
        Assert.Equal("ACDEIÍLMNÑORSTUV", Letters(keyboard));
    }

    [Theory]
    [InlineData(false), InlineData(true)]
    public void NoLetterIsEverLost(bool isMixed)
    {
        var keyboard = Listen(CustomKeyboard.CreateInstance(null, CustomKeyboard.KeybType.ColoredCircle, "GODISLVE", boxColliderSize: new(500, 300)));
        keyboard.UpdateRowColumn = isMixed;
        var keys = keyboard.GetButtonsObjs().Where(key => key.Get<Sprite>()!.Enabled).ToArray();
        var random = new Random(5);
        for (int i = 0; i < 200; i++)
        {
            var place = keys[random.Next(keys.Length)].Position;
            Drag(At(place), At(place), frames: 1, then: 0);
            Frames(random.Next(20));
        }
        Frames(60);
        Assert.InRange(told.Count, 100, 200);
        Assert.Equal("DEGILOSV", string.Concat(Letters(keyboard).Distinct().Order()));
        Assert.All(keys, key => Assert.Equal(keyboard.scaleColoredButton, key.LocalScale.X, 0.001f));
        Assert.Single(keys.Select(key => key.LocalPosition.Z).Distinct());
    }

    [Fact]
    public void AKeyWritesWhenTheFingerLeavesItAndNotBesideIt()
    {
        var keyboard =
            Listen(CustomKeyboard.CreateInstance(null, CustomKeyboard.KeybType.WoodenSquare, "ABC", isNewLetterRandom: false, new(500, 300)));
        var keys = keyboard.GetButtonsObjs();
        Drag(At(keys[0].Position), At(keys[1].Position), frames: 1, then: 0);
        Drag(At(keys[1].Position), At(keys[1].Position), frames: 1, then: 0);
        keyboard.Enable = false;
        Drag(At(keys[0].Position), At(keys[0].Position), frames: 1, then: 0);
        Assert.Equal(["B"], told);
    }

    [Fact]
    public void TheRealKeyboardPressesItsKeys()
    {
        var keyboard = Listen(CustomKeyboard.CreateInstanceWithNewLine(null, CustomKeyboard.KeybType.ColoredCircle, "GOD\u02BCS", new(500, 300)));
        Frames(1);
        foreach (var typed in new[] { "g", "o", "x", "'", "\b", "S" })
        {
            DeviceInput.TextTyped(typed);
            Frames(1);
        }
        Frames(20);
        Assert.Equal(["G", "O", "\u02BC", "<", "S"], told);
    }

    [Theory]
    [InlineData("x", true), InlineData(" ", false), InlineData(".", false), InlineData("g", false)]
    public void ALetterWithoutAKeyShakesThem(string typed, bool isShaken)
    {
        var keyboard = Listen(CustomKeyboard.CreateInstance(null, CustomKeyboard.KeybType.ColoredCircle, "GOD", boxColliderSize: new(500, 300)));
        Frames(1);
        var place = keyboard.Object.LocalPosition;
        Frames(1);
        DeviceInput.TextTyped(typed);
        Frames(3);
        Assert.Equal(isShaken, keyboard.Object.LocalPosition != place);
        Frames(40);
        Assert.Equal(place, keyboard.Object.LocalPosition);
    }

    [Fact]
    public void TheHandShowsHowToTouchAKey()
    {
        new SceneObject("Input").Add<InputS>();
        // Another screen may have gone on from here.
        HandHelper.UnsubscribeOnAnimFinishEvent();
        var keyboard =
            Listen(CustomKeyboard.CreateInstance(null, CustomKeyboard.KeybType.ColoredCircle, "ABC", isNewLetterRandom: false, new(500, 300)));
        var key = keyboard.GetButtonsObjs()[1];
        HandHelper.Instance.Show(new(0, -300, handPosZ), Rotation.None);
        Play("move1(1.0);down(0.5);move2(0.5);up(0.1)");
        Assert.Empty(told);
        Play("move1(1.0);down(0.5);up(0.1)");
        Assert.Equal(["B"], told);
        Assert.Equal(keyboard.scaleColoredButton, key.LocalScale.X, 0.001f);

        void Play(string gesture)
        {
            HandHelper.Instance.AnimHelper(key.Position, key.Position - new Vec3(0, 120), default, gesture);
            Frames(400);
        }
    }
}
