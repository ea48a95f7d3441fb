using Flag = Quendrix.QenInputText.Flag;

namespace Quendrix.Tests;

public class InputTextTests : WidgetTest
{
    readonly List<string> told = [];
    readonly Poller poller;

    sealed class Poller : Behaviour
    {
        public readonly List<QenInputText> Fields = [];

        protected override void OnFrame()
        {
            foreach (var field in Fields) field.UpdateInputText();
        }
    }

    public InputTextTests()
    {
        poller = new SceneObject("poller").Add<Poller>();
    }

    QenInputText Create(Flag flags, float y = 0)
    {
        var field = QenInputText.CreateNewObj($"field{y}", QuendrixController.objectsTrf, new(300, 100), new(0, y), flags: flags);
        field.SubscribeOnKeybStatusEvent((_, closed) => told.Add(closed ? "closed" : "open"));
        poller.Fields.Add(field);
        return field;
    }

    static string Shown(QenInputText field) => field.Object.GetBelow<IQenText>()!.text;

    [Fact]
    public void ATapOpensItAndTheReturnKeyEndsALine()
    {
        var field = Create(Flag.None);
        Type("x");
        Tap(At(new Vec3(0, -50, 0)));
        Type("Noah\b\bel\n");
        Type("y");
        Assert.Equal("Noel", field.Text);
        Assert.Equal(["open", "closed"], told);
        Assert.False(field.IsSelected);
    }

    [Fact]
    public void SeveralLinesKeepTheirBreaksAndFollowTheCursor()
    {
        var field = Create(Flag.Multiline);
        Tap(At(new Vec3(0, -50, 0)));
        Type("1\n2\n3\n4\n5\n6");
        Assert.Equal("1\n2\n3\n4\n5\n6", field.Text);
        var view = field.Object.Get<ScrollingHelper>()!;
        Assert.True(view.Position.Y > 50);
        for (int i = 0; i < 20; i++) Key("Left");
        Assert.Equal(0, view.Position.Y);
        Type("0");
        Assert.StartsWith("01", field.Text);
    }

    [Fact]
    public void APasswordIsNeverShown()
    {
        var field = Create(Flag.Password);
        Tap(At(new Vec3(0, -50, 0)));
        Type("abc");
        Assert.Equal(("abc", "***"), (field.Text, Shown(field)));
    }

    [Fact]
    public void WithoutATextItInvitesToWrite()
    {
        var field = Create(Flag.None);
        field.DummyText = "Your name";
        field.Text = "a";
        Tap(At(new Vec3(0, -50, 0)));
        Type("\b");
        Assert.Equal(("", "Your name"), (field.Text, Shown(field)));
    }

    [Fact]
    public void WhatIsTooLongIsCutWhereItWasWritten()
    {
        var field = Create(Flag.None);
        field.Text = "abcdef";
        field.CharCountMax = 8;
        Tap(At(new Vec3(0, -50, 0)));
        Key("Home");
        DeviceInput.TextTyped("12345");
        Frames(2);
        Assert.Equal("12abcdef", field.Text);
        Type("3\b");
        Assert.Equal("1abcdef", field.Text);

        // There is room for only half of the emoji.
        DeviceInput.TextTyped("\U0001F600");
        Frames(2);
        Assert.Equal("1abcdef", field.Text);
    }

    [Fact]
    public void TagsAndBracesAreLettersHere()
    {
        var field = Create(Flag.None);
        field.Text = "<b>{x}</b>";
        Assert.Equal("<b>{x}</b>", Shown(field));
        Assert.True(field.Object.GetBelow<Label>()!.PreferredWidth > 200);
    }

    [Fact]
    public void AnotherFieldTakesTheKeyboardOver()
    {
        QenInputText upper = Create(Flag.OutsideTap, 200), lower = Create(Flag.OutsideTap, -100);
        Tap(At(new Vec3(0, 150, 0)));
        Type("up");
        Tap(At(new Vec3(0, -150, 0)));
        Type("low");
        Assert.Equal(("up", "low"), (upper.Text, lower.Text));
        Assert.False(upper.IsSelected);

        Tap(At(new Vec3(0, 0, 0)));
        Type("!"); // beside it was nothing to tap
        new SceneObject("other").Add<BoxCollider>().Size = new(50, 50, 1);
        Frames(1);
        Tap(At(new Vec3(0, 0, 0)));
        Type("?");
        Assert.Equal("low!", lower.Text);
    }

    [Fact]
    public void ADestroyedFieldClosesTheKeyboard()
    {
        var field = Create(Flag.None);
        Tap(At(new Vec3(0, -50, 0)));
        poller.Fields.Clear();
        field.Object.Destroy();
        Frames(1);
        Assert.False(TouchScreenKeyb.Active);
    }

    [Fact]
    public void ATapMovesTheCursorWhereThatIsWanted()
    {
        var field = Create(Flag.Multiline);
        field.Text = "abcdef";
        Tap(At(new Vec3(0, -50, 0)));
        Tap(At(new Vec3(-140, -20, 0)));
        Type("1");
        field.Flags |= Flag.Insert;
        Tap(At(new Vec3(-140, -20, 0)));
        Type("2");
        Assert.Equal("2abcdef1", field.Text);
    }

    [Fact]
    public void AFieldCanGrowWithItsTextUpToALimit()
    {
        var field = Create(Flag.Multiline);
        field.SubscribeOnTextHeight(height => field.Size = new(300, Math.Min(height, 150)));
        field.Select();
        Type(string.Concat(Enumerable.Repeat("many words ", 12)));
        Assert.Equal(150, field.Size.Y);
    }
}
