using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

/// <summary>A wheel in the middle of the screen, 200 across.</summary>
public class WheelTests : WidgetTest
{
    const float Diameter = 200;

    readonly List<int> heard = [];

    public WheelTests()
    {
        new SceneObject("Input").Add<InputS>();
    }

    WheelAiming Make(int points, int entries, float tilt = 90)
    {
        var wheel = WheelAiming.CreateNewInstance("drum", objectsTrf, new(Diameter, 50, Diameter), new(0, 0, tilt),
            wheelMat: Texture.Solid(Color.White));
        wheel.CreatePointsW(points, [.. Enumerable.Range(0, entries).Select(i => $"e{i}")], Color.Black, 30);
        wheel.OnSelectedItem = heard.Add;
        return wheel;
    }

    /// <summary>What is seen on the front half, from below to above or from left to right.</summary>
    static string Seen(WheelAiming wheel, bool isUpright = true) => string.Join(' ',
        from point in wheel.Points
        where point.Position.Z < -0.1f
        orderby isUpright ? point.Position.Y : point.Position.X
        select point.GetBelow<UiText>()!.text);

    /// <summary>Whatever its size, it stops with one entry exactly in front, and the next ones in order beside it.</summary>
    [Theory]
    [InlineData(4, 4, 90, "e1")]
    [InlineData(5, 5, 90, "e0 e1 e2")]
    [InlineData(7, 7, -90, "e0 e1 e2")]
    [InlineData(8, 8, -90, "e0 e1 e2")]
    [InlineData(8, 20, 90, "e0 e1 e2")]
    [InlineData(8, 20, -90, "e0 e1 e2")]
    [InlineData(8, 3, 90, "e0 e1 e2")]
    [InlineData(2, 2, 90, "e1")]
    public void AnEntryClicksIntoTheMiddle(int points, int entries, float tilt, string seen)
    {
        var wheel = Make(points, entries, tilt);
        // Three quarters of the way from one to the next.
        Turn(new(0, -0.75f * (360f / points) / (148.5f / Diameter)));
        Assert.Equal((seen, "e1", 1), (Seen(wheel), wheel.strSelected, wheel.SelectedItemIndex));
        Assert.Equal([1], heard);
        Assert.Contains(wheel.Points, p => Vec3.Distance(p.Position, new(0, 0, -Diameter / 2 - 0.5f)) < 0.01f);
        Assert.False(wheel.isAnimating);

        // A quarter isn't enough.
        Turn(new(0, 0.25f * (360f / points) / (148.5f / Diameter)));
        Assert.Equal("e1", wheel.strSelected);
    }

    [Fact]
    public void AThumbThatRestsOnItChoosesNothing()
    {
        var wheel = WheelAiming.CreateNewInstance("drum", objectsTrf, new(Diameter, 50, Diameter), new(0, 0, 90),
            wheelMat: Texture.Solid(Color.White));
        wheel.CreatePointsW(8, ["e0", "e1", "e2"], Color.Black, 30, isClickablePoint: true);
        wheel.OnSelectedItem = heard.Add;
        Frames(2);
        foreach (var place in new[] { ScreenMiddle, ScreenMiddle + new Vec2(0, 60) })
        {
            DeviceInput.TouchBegan(1, place);
            Seconds(1.2);
            DeviceInput.TouchBegan(2, new(5, 5));
            DeviceInput.TouchEnded(2, new(5, 5));
            Seconds(1);
            DeviceInput.TouchEnded(1, place);
        }
        Assert.Empty(heard);
        Assert.DoesNotContain(wheel.PointButtons, button => button.IsUpCheckOnce);
    }

    /// <summary>However long the list is, turning on shows all of it in order, and nothing changes before the child's eyes.</summary>
    [Fact]
    public void ALongListPassesByInOrder()
    {
        var wheel = Make(8, 21, tilt: 0);
        for (int i = 0; i < 45; i++)
        {
            string before = Seen(wheel, isUpright: false);
            Assert.Equal($"e{(i + 20) % 21} e{i % 21} e{(i + 1) % 21}", before);
            wheel.NextPoint();
            Frames(40);
        }
        Assert.Equal(Enumerable.Range(1, 45).Select(i => i % 21), heard);
    }

    [Theory]
    [InlineData(0.2, true, "e1")]
    [InlineData(0.5, true, "e1")]
    [InlineData(0.8, true, "e2")]
    [InlineData(0.2, false, "e2")]
    public void A_second_tap_outside_the_games_chooses_nothing_that_the_first_has_turned_under_the_finger(double pause, bool isOutside, string chosen)
    {
        TapFilter.IsOn = isOutside;
        var wheel = Make(8, 20);
        Frames(30);
        var place = At(wheel.Points.First(point => point.GetBelow<UiText>()!.text == "e1"));
        TapAtOnce(place);
        Seconds(pause);
        TapAtOnce(place, then: 60);
        Assert.Equal(chosen, wheel.strSelected);
    }

    [Fact]
    public void CodeTurnsItTheShorterWay()
    {
        var wheel = Make(8, 20);
        wheel.SetPoint("e12");
        Frames(1);
        wheel.SetPoint("e15");
        Frames(40);
        Assert.Equal(("e15", "e17"), (wheel.strSelected, wheel.GetNextPoint(2)));
        Assert.Equal("e15", wheel.GetNextPoint(5));

        heard.Clear();
        wheel.AnimToItemIdx(1);
        Frames(60);
        Assert.Equal([16, 17, 18, 19, 0, 1], heard);
        wheel.SetToItemIdx(10);
        Assert.Equal("e10", wheel.strSelected);
        foreach (int nowhere in (int[])[-1, 20]) wheel.SetToItemIdx(nowhere);
        wheel.SetPoint("nobody");
        Assert.Equal(("e10", false), (wheel.strSelected, wheel.isAnimating));
    }

    [Fact]
    public void ATapFetchesWhatIsBesideIt()
    {
        var wheel = Make(8, 20);
        Vec2 beside = At(new Vec2(0, Diameter / 2 * MathF.Sin(MathF.PI / 4)));
        // A finger that only passes across takes nothing along.
        Drag(beside, beside + new Vec2(100, 10), rest: 6, then: 60);
        Assert.Equal("e0", wheel.strSelected);
        Drag(beside, beside + new Vec2(10, 10), rest: 6, then: 60);
        Assert.Equal("e1", wheel.strSelected);
        DeviceInput.Wheel(-1);
        Frames(1);
        DeviceInput.Wheel(-1);
        DeviceInput.Wheel(-1);
        Frames(60);
        Assert.Equal("e18", wheel.strSelected);
        // A quick flick is enough to go on by one.
        Turn(new(0, 25), frames: 3, rest: 0);
        Assert.Equal("e17", wheel.strSelected);
        // What is pulled to the front stays there, however quickly.
        Turn(new(0, Diameter / 2 * MathF.Sin(MathF.PI / 4)), rest: 0);
        Assert.Equal("e16", wheel.strSelected);
        wheel.SetPauseWheel(true);
        Turn(new(0, 80));
        Assert.Equal("e16", wheel.strSelected);
    }

    [Fact]
    public void TheChosenOneIsAButtonUnlessItWasDragged()
    {
        var wheel = WheelAiming.CreateNewInstance("drum", objectsTrf, new(Diameter, 50, Diameter), new(0, 0, 90),
            wheelMat: Texture.Solid(Color.White));
        wheel.CreatePointsW(8, "ABCDEFGH".Select(c => $"{c}").ToArray(), Color.Black, 30, pointZoomFactor: 3, isClickablePoint: true);
        Assert.Equal(1.5f, wheel.Points[0].GetBelow<UiText>()!.Object.Parent!.LocalScale.X);
        // The finger may slip.
        foreach (float slip in (float[])[0, 19, -19])
        {
            Turn(new(0, slip), frames: 2, rest: 0);
            Assert.Equal(["point_0"], wheel.PointButtons.Where(b => b.IsUpCheckOnce).Select(b => b.Object.Name));
            Assert.Equal("A", wheel.strSelected);
        }
        Turn(new(0, -60));
        Assert.Equal("B", wheel.strSelected);
        Assert.DoesNotContain(wheel.PointButtons, b => b.IsUpCheckOnce);
        // It lifts in the frame in which it has gone far enough.
        Press(ScreenMiddle);
        MoveTo(ScreenMiddle - new Vec2(0, 16), frames: 2);
        Release(ScreenMiddle - new Vec2(0, 24));
        Frames(60);
        Assert.Equal("C", wheel.strSelected);
        Assert.DoesNotContain(wheel.PointButtons, b => b.IsUpCheckOnce);
        Assert.All(wheel.Points, p => Assert.Equal(1, p.LocalScale.X, 0.001f));
    }

    /// <summary>Ten things and a gap of three around eight places.</summary>
    [Fact]
    public void ThingsAreCarriedAndAGapIsLeftAgain()
    {
        var things = Enumerable.Range(0, 13).Select(i =>
        {
            var thing = QenSprite.CreateSpriteFromTexture("thing" + i, objectsTrf, new(60, 60), Texture.Solid(Color.White), isCollider3d: true);
            if (i > 9) thing.tag1 = "dummy";
            return (QenItemBase)thing;
        }).ToArray();
        var wheel = WheelAiming.CreateNewInstance("drum", objectsTrf, new(Diameter, 50, Diameter));
        wheel.OnSelectedItem = heard.Add;
        wheel.CreatePointsObjW(8, things, flatMode: true, isFadeEffect: true);
        Assert.Equal(8, things.Count(t => t.Object.Position.Z < 500));

        wheel.AnimToItemIdx(9);
        Frames(60);
        Assert.Equal(9, wheel.SelectedItemIndex);
        Assert.Equal(1, things[9].Object.LocalScale.X, 0.001f);
        Assert.Equal(0, things[9].Object.Position.X, 0.001f);
        Assert.Equal(Enumerable.Range(0, 10), heard.Distinct());

        wheel.NextPoint();
        Frames(60);
        Assert.Equal(9, wheel.SelectedItemIndex);
        wheel.SetToItemIdx(0);
        Tap(At(things[1].Object.Position), then: 60);
        Assert.Equal(1, wheel.SelectedItemIndex);
    }

    [Fact]
    public void WithoutEntriesItStandsStill()
    {
        var wheel = Make(8, 0);
        Turn(new(0, 80));
        wheel.NextPoint();
        wheel.SetPoint("");
        var ring = WheelAiming.CreateNewInstance("ring", objectsTrf, new(Diameter, 50, Diameter), isMeshCollider: true);
        Assert.Empty(ring.CreatePointsObjW(8, []));
        Turn(new(80, 0));
        Assert.Equal((-1, ""), (wheel.SelectedItemIndex, wheel.strSelected));
        Assert.Empty(Warnings);
    }

    [Fact]
    public void TheHandShowsHowAndLeavesItAsItWas()
    {
        var wheel = Make(8, 20);
        wheel.StartSequence(wheel.ShowHandHelper());
        Frames(60 * 12);
        Assert.True(heard.Count >= 4);
        Assert.Equal(("e0", false), (wheel.strSelected, HandHelper.isAnimation));
    }

    static void Turn(Vec2 by, int frames = 10, int rest = 6) => Drag(ScreenMiddle, ScreenMiddle + by, frames, rest, then: 60);
}
