using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

public class ControlTests : GameTest
{
    public ControlTests()
    {
        Camera.CreateMain();
        QuendrixController.InitBaseObjs();
    }

    // 80 wide: the knob's middle stands at -20, 0 or 20, and must leave its end by 12.
    [Theory]
    [InlineData(ToggleS.States.Off, -20, -20, ToggleS.States.On)]     // a tap
    [InlineData(ToggleS.States.Off, -20, -12, ToggleS.States.On)]     // a tap that slips
    [InlineData(ToggleS.States.Off, -20, 2, ToggleS.States.On)]
    [InlineData(ToggleS.States.On, 20, -2, ToggleS.States.Off)]
    [InlineData(ToggleS.States.On, 20, 200, ToggleS.States.On)]
    [InlineData(ToggleS.States.Unknown, 0, 8, ToggleS.States.On)]
    [InlineData(ToggleS.States.Unknown, 0, -30, ToggleS.States.Off)]
    [InlineData(ToggleS.States.Unknown, 10, 10, ToggleS.States.On)]   // a tap on one side
    public void ASwitchIsTappedOrDragged(ToggleS.States state, float from, float to, ToggleS.States expected)
    {
        var toggle = ToggleS.Create(null, Vec3.Zero, Vec2.Zero, state);
        var told = 0;
        toggle.SubscribeOnToggling(() => told++);
        Frames(2);
        Drag(ScreenMiddle + new Vec2(from, 0), ScreenMiddle + new Vec2(to, 0), frames: 1, rest: 1, then: 30);
        Assert.Equal((expected, state == expected ? 0 : 1, 20 * (int)expected), (toggle.State, told, (int)MathF.Round(toggle.Knob.LocalPosition.X)));
    }

    [Fact]
    public void A_switch_that_is_pulled_over_and_back_stays_as_it_was()
    {
        var toggle = ToggleS.Create(null, Vec3.Zero, Vec2.Zero, ToggleS.States.On);
        Frames(2);
        var knob = At(toggle.Knob);
        Press(knob);
        MoveTo(knob - new Vec2(25, 0), frames: 5);
        MoveTo(knob - new Vec2(5, 0), frames: 5);
        Release();
        Frames(30);
        Assert.Equal(ToggleS.States.On, toggle.State);
    }

    [Fact]
    public void AnIconIsWhiteAgainWhenItsButtonWasYellowForAMoment()
    {
        var button = ButtonS_UI.CreateButtonS(null, Vec3.Zero, ButtonTypes.Forward, new Vec2(80, 80), ButtonColors.Red);
        var white = button.IconSprite!.Color;
        button.FadeButtonColor(ButtonColors.Yellow, 0.3f);
        Frames(3);
        button.FadeButtonColor(ButtonColors.Red, 0.3f);
        Frames(30);
        Assert.Equal(white, button.IconSprite.Color);
    }

    [Fact]
    public void WhatRunsRoundIsAsLargeOnACardAsAlone()
    {
        var card = TaskUtils.CreatePanel(null, Vec3.Zero, new(226, 278));
        foreach (var parent in (SceneObject?[])[null, card.Object])
        {
            var timer = SimpleTimer.CreateInstance(parent);
            Frames(10);
            Assert.InRange(timer.GetBelow<MeshVisual>()!.LocalBounds.Width * timer.GetBelow<MeshVisual>()!.Object.LocalScale.X, 80, 120);
        }
    }

    [Fact]
    public void ARowToTickKeepsItsSetting()
    {
        Settings.SetFlag("voices", true);
        var place = new Vec3(0, 60, 0);
        var row = CheckBoxWithLabel.AddSomeCheckBox("voices", QuendrixController.objectsTrf, ref place);
        Assert.Equal((true, new Vec3(0, 0, 0)), (row.IsCkecked, place));
        Frames(1);
        Drag(ScreenMiddle + new Vec2(100, 0), ScreenMiddle + new Vec2(100, 0), frames: 1, rest: 1, then: 30);
        Assert.False(row.IsCkecked || Settings.HasFlag("voices"));
    }

    [Fact]
    public void AListTellsTapsAndDoubleTapsById()
    {
        var heard = new List<string>();
        var list = ListS_UI.CreateListS(400, id => heard.Add(id), id => heard.Add(id + " twice"));
        list.AddItem("12", "Noah");
        list.AddItem("13", "Maria Magdalena");
        list.Object.LocalPosition = new(0, 45, 0);
        Frames(1);
        for (var i = 0; i < 2; i++)
        {
            DeviceInput.PointerMoved(Camera.Main.ToScreen(Vec3.Zero));
            DeviceInput.PointerPressed();
            DeviceInput.PointerReleased();
            Frames(4);
        }
        Assert.Equal(["12", "12 twice"], heard);

        list.Clear();
        Assert.Equal(0, list.AddItem("14", "Eve").Obj.LocalPosition.Y + ListItem.itemHeight / 2);
    }

    [Theory]
    [InlineData("Maria Magdalena", "MM")]
    [InlineData("Noah", "NO")]
    [InlineData("", "")]
    [InlineData("Noah \U0001F600", "N\U0001F600")]
    [InlineData("{a", "{A")]
    public void ARowWithoutAPictureShowsInitials(string name, string initials) =>
        Assert.Equal(initials, ListS_UI.CreateListS(400, _ => { }).AddItem("1", name).Icon!.Object.GetBelow<IQenText>()!.text);

    [Fact]
    public void ACounterIsThereOnlyWhileItCounts()
    {
        var counter = CircleCounter.Create(0);
        Assert.True(counter.Object.LocalScale.X < 0.001f);
        counter.Count = 3;
        Assert.Equal((1, "3"), (counter.Object.LocalScale.X, counter.Object.GetBelow<Label>()!.Text));
        counter.Count = -1;
        Assert.True(counter.Object.LocalScale.X < 0.001f);
    }

    [Fact]
    public void ARingLocksItsButtonForAWhileAndTellsItsOwnEndOnce()
    {
        var buttons = Enumerable.Range(0, 2).Select(_ => ButtonS_UI.CreateButtonS(null, Vec3.Zero, QuendrixController.ButtonTypes.Forward)).ToArray();
        var ends = new int[2];
        for (var i = 0; i < 2; i++)
        {
            var own = i;
            buttons[i].AttachTimer().SetCircleTimer(2 + i, setBtnTypeOnEnd: QuendrixController.ButtonTypes.CheckMark).OnEndTimer(() => ends[own]++);
        }
        Frames(60);
        buttons[1].SetPauseTimer(true);
        Assert.False(buttons[0].Enabled);
        Frames(90);
        Assert.Equal((true, QuendrixController.ButtonTypes.CheckMark, false), (buttons[0].Enabled, buttons[0].ButtonType, buttons[1].Enabled));

        buttons[0].SetWithTimer(1);
        buttons[1].SetPauseTimer(false);
        Frames(130);
        Assert.Equal([1, 1], ends);
    }

    [Theory]
    [InlineData(20, false)]
    [InlineData(30, true)]
    public void OnlyWhoHasTheDiamondsIsOfferedToBuy(int owned, bool isOffered)
    {
        Scores.currLangScores.CurrentLangTotalAdditionalScore = owned;
        var bought = 0;
        PriceLabel.Init(null, new(100, 40), 30).BuyDialog(OnBuyCallback: () => bought++);
        Frames(60);
        var offer = Assert.Single(MessageBox.instances);
        offer.Object.GetBelow<ButtonS>()?.SetMouseUpAsButton();
        Frames(2);
        Assert.Equal(isOffered ? 1 : 0, bought);
    }
}
