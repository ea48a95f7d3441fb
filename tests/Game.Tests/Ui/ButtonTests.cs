namespace Quendrix.Tests;

public class ButtonTests : GameTest
{
    readonly ButtonS button;
    readonly List<string> heard = [];

    public ButtonTests()
    {
        Camera.CreateMain();
        var o = new SceneObject("play");
        o.Add<BoxCollider>().Size = new(100, 100, 1);
        button = o.Add<ButtonS>();
        button.SubscribeOnButtonClick((string name) => heard.Add("click " + name));
        button.SubscribeOnButtonClick((int id) => heard.Add("id " + id));
        button.SubscribeOnButtonLongClick(name => heard.Add("long " + name));
        button.SubscribeOnSwipe(by => heard.Add($"swipe {by.X}"));
        Frames(1);
    }

    [Fact]
    public void APressGrowsItAndAReleaseClicks()
    {
        Press(ScreenMiddle);
        Frames(10);
        Assert.Equal(1.2f, button.Object.LocalScale.X, 0.001f);
        Assert.Empty(heard);
        Release();
        Frames(10);
        Assert.Equal(1, button.Object.LocalScale.X, 0.001f);
        Assert.Equal(["click play"], heard);
        Assert.True(button.IsUpCheckOnce);
        Assert.False(button.IsUpCheckOnce);
    }

    [Fact]
    public void TouchedWhileItPopsUpItStillGetsItsSize()
    {
        button.Object.LocalScale = new(0.2f, 0.2f, 0.2f);
        button.Object.ScaleTo(0.8f, 0.3f);
        Frames(2);
        Press(ScreenMiddle);
        Release();
        Frames(30);
        Assert.Equal(0.8f, button.Object.LocalScale.X, 0.001f);
    }

    [Fact]
    public void ALongPressIsToldBeforeItsClick()
    {
        Press(ScreenMiddle);
        Frames(35, 0.1f);
        Release();
        Assert.Equal(["long play", "click play"], heard);
        Assert.True(button.isVeryLongPress);
        Assert.False(button.isSuperLongPress);
    }

    [Theory]
    [InlineData(25, "click play", "swipe 25")]
    [InlineData(15, "click play")]
    [InlineData(100, "swipe 100")] // let go beside it
    public void ADragIsASwipe(float way, params string[] expected)
    {
        Press(ScreenMiddle);
        Release(ScreenMiddle + new Vec2(way, 0));
        Assert.Equal(expected, heard);
    }

    [Fact]
    public void TwoQuickTapsAreADoubleClickThreeAreNot()
    {
        Tap(ScreenMiddle, then: 0);
        Assert.False(button.IsDoubleClick);
        Tap(ScreenMiddle, then: 0);
        Assert.True(button.IsDoubleClick);
        Tap(ScreenMiddle, then: 0);
        Assert.False(button.IsDoubleClick);
    }

    [Fact]
    public void NothingClicksWhileItIsOffPausedOrTheScreenSettles()
    {
        button.Enabled = false;
        Tap(ScreenMiddle, then: 0);
        button.Enabled = true;
        button.IsPaused = true;
        Tap(ScreenMiddle, then: 0);
        button.IsPaused = false;
        ButtonS.allButtonsDisabled = true;
        Tap(ScreenMiddle, then: 0);
        ButtonS.allButtonsDisabled = false;
        Assert.Empty(heard);
        Assert.False(button.IsUpCheckOnce);
        Tap(ScreenMiddle, then: 0);
        Assert.Single(heard);
    }

    [Fact]
    public void ARealTouchEndsTheSimulation()
    {
        var interruptions = 0;
        InputS.SubscribeOnInterruptEvent(() => interruptions++);
        InputS.IsSimulationMode = true;
        InputS.SetMousePosition(100, -50);
        InputS.SetMouseButton(0, true);
        DeviceInput.PointerMoved(ScreenMiddle);
        Frames(1);
        Assert.Equal(new Vec3(370, 430, 0), InputS.mousePosition);
        Assert.True(InputS.GetMouseButton(0));

        Press(ScreenMiddle);
        Assert.Equal((Vec3)ScreenMiddle, InputS.mousePosition);
        Assert.False(InputS.IsSimulationMode);
        Frames(5);
        Assert.Equal(1, interruptions);
        InputS.UnsubscribeOnInterruptEvent();
    }
}
