namespace Quendrix.Tests;

public class GestureTests
{
    static readonly Vec3[] places = [new(1, 0), new(2, 0), new(3, 0)];

    /// <summary>"1:0.5" is a way to the first place, "Click+0.3" a click and a rest, "-" nothing.</summary>
    static string Tell(IEnumerable<SimPoint> points) => string.Join(' ', points.Select(p => string.Concat(
        p.Position == Vec3.Zero ? "" : FormattableString.Invariant($"{p.Position.X}:{p.MoveSeconds}"),
        p.Action == PointAction.None ? "" : $"{p.Action}",
        p.Delay > 0 ? FormattableString.Invariant($"+{p.Delay}") : "",
        p.Text == "" ? "" : $"'{p.Text}'") is { Length: > 0 } text ? text : "-"));

    [Theory]
    [InlineData("move1(0.5);down(0.5);move2(0.5); upreal(0.1);pause(0.3); move1(0.5);upfake(0.1);",
        "1:0.5 ClickDown+0.5 2:0.5 ClickUpCircle +0.3 1:0.5 ClickUp+0.1", "1:0.5 ClickDown+0.5 2:0.5 ClickUp+0.1 +0.3 1:0.5 ClickUpCircle")]
    [InlineData("move1(1.0);clreal(0.1);call(ping);clfake(0.1)", "1:1 ClickCircle+0.5 Callback'ping' Click+0.1",
        "1:1 Click+0.1 Callback'ping' ClickCircle+0.5")]
    [InlineData("string(BE GLAD);call(keyb);cafake(del);string()", "InputString'BEGLAD' Callback'keyb' Callback'del' -",
        "InputString'BEGLAD' Callback'keyb' - -")]
    [InlineData("move2();click();click(0.2f);mofake(1.0);move4(1);move3(1e-1)", "2:0 Click+0.5 Click - - 3:0.1", "2:0 Click+0.5 Click - - 3:0.1")]
    [InlineData("jump(1);x;;down;move1", "- - ClickDown+0.5 1:0", "- - ClickDown+0.5 1:0")]
    public void ScriptsAreRead(string script, string forChild, string inTest)
    {
        Assert.Equal(forChild, Tell(Gesture.Read(script, places)));
        Assert.Equal(inTest, Tell(Gesture.Read(script, places, isTest: true)));
    }

    [Fact]
    public void InAHurryStepsTakeHalfTheTimeButNotChosenRests() =>
        Assert.Equal("1:0.5 Click+0.25 Click+1", Tell(Gesture.Read("move1(1);click();click(1)", places, isQuick: true)));

    [Fact]
    public void WhatIsDraggedForAChildGoesBack()
    {
        Assert.Equal("1:1ClickDown 2:1 3:1 2:1 1:1ClickUp", Tell(Gesture.Along(places, 1)));
        Assert.Equal("1:1ClickDown 2:1 3:1 ClickUp", Tell(Gesture.Along(places, 1, isTest: true)));
        Assert.Equal("1:1ClickDown ClickUp+0.5", Tell(Gesture.Along(places[..1], 1)));
    }

    [Theory]
    [InlineData("pause(0.2);move1(1.0);clreal(0.9);move2(0.5)", 1)]
    [InlineData("move1(1.0);down(0.5);move2(1.0);upreal(0.5);move1(1.0);upfake(0.5);move3(0.2)", 2)]
    [InlineData("move1(1.0);down(0.1);move3(0.5);move1(0.6);up(0.1)", 2)]
    [InlineData("move1(0.7);clreal(0.4);move2(0.4);clreal(0.4)", 2)]
    [InlineData("move1(1.0);click(1);string(ARK);call(keyb);cafake(del)", 2)]
    [InlineData("move1(1.0)", -1)]
    public void AHintIsGivenWhereTheHandFirstLetsGoTurnsBackOrDoesTheLastThing(string script, int point) =>
        Assert.Equal(point, Gesture.FirstShown(Gesture.Read(script, places)));
}
