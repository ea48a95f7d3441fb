using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

/// <summary>
/// A list of ten buttons, 100 units each, in a view 400 high and 300 wide in the middle of the screen: 600 units to scroll.
/// </summary>
public class ScrollingTests : WidgetTest
{
    const float Overflow = 600;

    readonly ScrollingHelper list;
    readonly List<string> clicked = [];
    readonly List<float> places = [];

    public ScrollingTests()
    {
        list = CreateList(DirectionMode.Vertical, new(0, 200, -100), new(300, 400), i => new(0, -50 - i * 100));
        Step(1);
    }

    ScrollingHelper CreateList(DirectionMode direction, Vec3 at, Vec2 view, Func<int, Vec2> place, float step = 0)
    {
        var o = new SceneObject("list", objectsTrf) { LocalPosition = at };
        for (int i = 0; i < 10; i++)
        {
            var item = new SceneObject($"{i}", o) { LocalPosition = place(i) };
            item.Add<BoxCollider>().Size = new(100, 100, 0.1f);
            item.Add<ButtonS>().SubscribeOnButtonClick((string name) => clicked.Add(name));
        }
        var helper = o.Add<ScrollingHelper>();
        helper.SetScrollController(direction, view, isSetMasks: true, isParentUpperAnchor: direction == DirectionMode.Vertical,
            stepItemsOffset: step);
        return helper;
    }

    void Step(int frames, ScrollingHelper? of = null)
    {
        for (int i = 0; i < frames; i++)
        {
            Frames(1);
            (of ?? list).UpdateScrolling();
            places.Add(of ? of.Position.X : list.Position.Y);
        }
    }

    void Swipe(Vec2 from, Vec2 by, int frames, int restFrames = 0, ScrollingHelper? of = null)
    {
        DeviceInput.TouchBegan(7, from);
        Step(1, of);
        for (int i = 1; i <= frames; i++)
        {
            DeviceInput.TouchMoved(7, from + by * ((float)i / frames));
            Step(1, of);
        }
        Step(restFrames, of);
        DeviceInput.TouchEnded(7, from + by);
        Step(1, of);
    }

    void Touch()
    {
        DeviceInput.TouchBegan(7, ScreenMiddle);
        Step(2);
        DeviceInput.TouchEnded(7, ScreenMiddle);
        Step(1);
    }

    [Fact]
    public void ItFollowsTheFingerAndStaysWhereItIsPut()
    {
        Swipe(ScreenMiddle, new(0, 150), 30, restFrames: 5);
        Assert.Equal(150, list.Position.Y, 0.01f);
        Step(60);
        Assert.Equal(150, list.Position.Y, 0.01f);
        Assert.All(places.Zip(places.Skip(1)), p => Assert.InRange(p.Second - p.First, -0.01f, 5.01f));
    }

    [Fact]
    public void ThrownItGlidesSlowerAndSlower()
    {
        Swipe(ScreenMiddle, new(0, 60), 6);
        places.Clear();
        Step(120);
        var steps = places.Zip(places.Skip(1), (a, b) => b - a).ToList();
        Assert.All(steps.Zip(steps.Skip(1)), s => Assert.True(s.Second <= s.First + 0.01f));
        Assert.InRange(list.Position.Y, 200, 300);
        Assert.Equal(0, steps[^1]);
    }

    [Fact]
    public void ThrownAgainstItsEndItBouncesOnceAndComesBack()
    {
        list.Position = new(0, 500);
        Swipe(ScreenMiddle, new(0, 180), 4);
        places.Clear();
        Step(90);
        int peak = places.IndexOf(places.Max());
        Assert.InRange(places[peak], Overflow + 20, Overflow + 200);
        Assert.InRange(peak, 2, 15);
        Assert.All(places.Skip(peak).Zip(places.Skip(peak + 1)), p => Assert.True(p.Second <= p.First));
        Assert.Equal(Overflow, list.Position.Y, 0.01f);
    }

    [Fact]
    public void PulledBeyondItsEndItResists()
    {
        Swipe(ScreenMiddle, new(0, -180), 20, restFrames: 5);
        Assert.InRange(places.Min(), -90, -50);
        Step(60);
        Assert.Equal(0, list.Position.Y, 0.01f);
    }

    [Fact]
    public void ATapRightAfterADragCounts()
    {
        Swipe(ScreenMiddle, new(0, 130), 20, restFrames: 3);
        Assert.True(list.IsScrolling); // the release is no tap for whoever asks in this frame
        Step(1);
        Touch();
        Assert.Equal(["3"], clicked);
    }

    [Fact]
    public void ATapWhileItSpringsBackCounts()
    {
        Swipe(ScreenMiddle, new(0, -150), 20, restFrames: 3);
        Step(2);
        Touch();
        Assert.Single(clicked);
    }

    [Fact]
    public void ATapOnAFlyingListOnlyStopsIt()
    {
        Swipe(ScreenMiddle, new(0, 120), 4);
        Step(3);
        Touch();
        Assert.Empty(clicked);
        float stopped = list.Position.Y;
        Step(30);
        Assert.Equal(stopped, list.Position.Y, 1);
        Touch();
        Assert.Single(clicked);
    }

    [Fact]
    public void ATremblingFingerStillTaps()
    {
        DeviceInput.TouchBegan(7, ScreenMiddle);
        for (int i = 0; i < 20; i++)
        {
            DeviceInput.TouchMoved(7, ScreenMiddle + new Vec2(0, i % 2 * 3));
            Step(1);
        }
        DeviceInput.TouchEnded(7, ScreenMiddle);
        Step(2);
        Assert.Single(clicked);
    }

    [Theory]
    [InlineData(18, 1, "3")]
    [InlineData(18, 5, "3")]
    [InlineData(30, 0, null)] // let go before the list could follow
    [InlineData(30, 2, null)]
    public void AFingerThatSlipsTapsAndOneThatPullsDoesNot(float way, int frames, string? tapped)
    {
        list.Position = new(0, 130);
        Step(1);
        Swipe(ScreenMiddle, new(0, way), frames);
        Assert.Equal(tapped, clicked.SingleOrDefault());
        Step(60);
        if (tapped is not null) Assert.Equal(130 + way, list.Position.Y, 0.01f);
    }

    [Fact]
    public void AnotherFingerTakesOverWithoutAJump()
    {
        DeviceInput.TouchBegan(1, ScreenMiddle);
        Step(1);
        DeviceInput.TouchMoved(1, ScreenMiddle + new Vec2(0, 50));
        DeviceInput.TouchBegan(2, ScreenMiddle - new Vec2(0, 150));
        Step(4);
        DeviceInput.TouchEnded(1, ScreenMiddle + new Vec2(0, 50));
        Step(4);
        Assert.Equal(50, list.Position.Y, 0.01f);
        DeviceInput.TouchMoved(2, ScreenMiddle - new Vec2(0, 120));
        Step(4);
        Assert.Equal(80, list.Position.Y, 0.01f);
    }

    [Theory]
    [InlineData(0, -150, 0, 400, 400)] // out of the view and on
    [InlineData(0, 300, 0, -100, 0)] // from above into it
    [InlineData(200, 0, -200, 100, 0)] // from beside it
    public void AFingerBelongsToWhereItCameDown(float x, float y, float byX, float byY, float scrolled)
    {
        Swipe(ScreenMiddle + new Vec2(x, y), new(byX, byY), 40, restFrames: 5);
        Assert.Equal(scrolled, list.Position.Y, 0.01f);
    }

    [Fact]
    public void TheWheelStopsAtTheEnd()
    {
        DeviceInput.PointerMoved(ScreenMiddle);
        DeviceInput.Wheel(-2);
        Step(30);
        Assert.Equal(100, list.Position.Y, 0.01f);
        for (int i = 0; i < 20; i++)
        {
            DeviceInput.Wheel(-1);
            Step(2);
        }
        Step(30);
        Assert.Equal(Overflow, places.Max(), 0.01f);
        Touch();
        Assert.Single(clicked);
    }

    [Theory]
    [InlineData(-40, 20, 5, 0)]
    [InlineData(-60, 20, 5, -100)]
    [InlineData(-80, 5, 0, -400)]
    [InlineData(-180, 3, 0, -900)]
    [InlineData(100, 5, 0, 0)]
    public void AListOfItemsRestsAtOne(float way, int frames, int restFrames, float place)
    {
        var flat = CreateList(DirectionMode.Horizontal, new(0, -350, -200), new(300, 100), i => new(i * 100, 0), step: 100);
        Step(1, flat);
        float start = flat.Position.X;
        Swipe(ScreenMiddle - new Vec2(0, 310), new(way, 0), frames, restFrames, flat);
        Step(120, flat);
        Assert.Equal(place, flat.Position.X - start, 0.01f);
    }

    [Fact]
    public void ANotchOfTheWheelIsAnItem()
    {
        var flat = CreateList(DirectionMode.Horizontal, new(0, -350, -200), new(300, 100), i => new(i * 180, 0), step: 180);
        Step(1, flat);
        float start = flat.Position.X;
        DeviceInput.PointerMoved(ScreenMiddle - new Vec2(0, 350));
        DeviceInput.Wheel(-1);
        Step(60, flat);
        Assert.Equal(start - 180, flat.Position.X, 0.01f);
    }

    [Fact]
    public void AHandStopsAMoveUnlessItIsForbidden()
    {
        list.AnimToPos(new(0, 500), 0.5f);
        Step(20);
        Swipe(ScreenMiddle, new(0, 20), 4, restFrames: 4);
        Step(60);
        Assert.InRange(list.Position.Y, 20, 300);

        int ends = 0;
        list.AnimToPos(new(0, 500), 0.5f, isScrollPrevent: true, () => ends++);
        Step(20);
        Swipe(ScreenMiddle, new(0, 20), 4, restFrames: 4);
        Step(60);
        Assert.Equal(500, list.Position.Y, 0.01f);
        Assert.Equal(1, ends);
    }

    [Fact]
    public void ALongListTellsItsEndsOnce()
    {
        var told = new List<bool>();
        list.UpdateContentSize(new(300, 3000));
        list.Handler!.SubscribeOnScrollToEdges(told.Add);
        foreach (float place in (float[])[0, 300, 2600, 2590, 1500, 2600, 100]) PutAt(place);
        Assert.Equal([false, false, true], told);

        void PutAt(float place)
        {
            list.Position = new(0, place);
            Step(2);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheSliderCanBePulledToTheEnd(bool isShownByWheel)
    {
        if (isShownByWheel)
        {
            DeviceInput.PointerMoved(ScreenMiddle);
            DeviceInput.Wheel(-1);
        }
        else Swipe(ScreenMiddle, new(0, 30), 5, restFrames: 3);
        Step(20);
        var slider = list.Object.Find("sliderBtn")!;
        Assert.True(slider.IsActive);
        Swipe(Camera.Main.ToScreen(slider.Position), new(0, -500), 20);
        Assert.Equal(Overflow, list.Position.Y, 0.01f);
        Assert.Empty(clicked);
        Step(180);
        Assert.False(slider.IsActive);
    }

    [Fact]
    public void WhateverHandsDoItComesToRestAndCanBeTapped()
    {
        var random = new Random(5);
        for (int i = 0; i < 300; i++)
        {
            switch (random.Next(6))
            {
                case 0: DeviceInput.Wheel(random.Next(-3, 4)); break;
                case 1: list.UpdateContentSize(new(300, random.Next(100, 2000))); break;
                case 2: list.AnimToPos(new(0, random.Next(0, 600)), random.Next(2) * 0.3f, random.Next(2) == 0); break;
                case 3: Frames(random.Next(20)); break; // nobody scrolls it for a while
                default:
                    Swipe(new(random.Next(540), random.Next(960)), new(random.Next(-300, 300), random.Next(-400, 400)),
                        random.Next(1, 12), random.Next(3));
                    break;
            }
            Step(random.Next(10));
        }
        list.UpdateContentSize(new(300, 1000));
        Step(180);
        Assert.InRange(list.Position.Y, -0.01f, Overflow + 0.01f);
        long picture = Scene.PictureVersion;
        Step(5);
        Assert.Equal(picture, Scene.PictureVersion);
        clicked.Clear();
        Touch();
        Assert.Single(clicked);
    }
}
