namespace Quendrix.Tests;

public class EffectTests : WidgetTest
{
    readonly List<string> heard = [];

    [Fact]
    public void ATimeRunsDownAsText()
    {
        var timer = new SceneObject("periscope").Add<CircleTimerScript>();
        timer.SetShowMode(true, true);
        timer.SetStartTime("01:01", 5);
        Assert.Equal("01:01", timer.sTime);
        timer.timStart();
        Frames(25, 0.1f);
        Assert.Equal("00:58", timer.sTime);
        Assert.NotEqual(0, timer.Object.LocalEulerAngles.Y);
        Frames(700, 0.1f);
        Assert.Equal("00:00", timer.sTime);
    }

    [Fact]
    public void ACrystalIsCollectedOnce()
    {
        int diamonds = 0;
        CrystalScrt.AddDiamonds = score => diamonds += score;
        var crystal = TaskUtils.CreateCrystalObj(null);
        crystal.Object.Name = "almaz_1";
        crystal.CrystalScore = 3;
        crystal.SubscribeOnCristalClick((score, _, _) => heard.Add($"{score}"));
        crystal.SetVisibleDarkened(true);
        crystal.SetMouseDown();
        Assert.Empty(heard);
        crystal.SetVisibleDarkened(false);
        crystal.SetVisible(true);
        crystal.SetMouseDown();
        crystal.SetMouseDown();
        crystal.isDone = true;
        Frames(120);
        Assert.Equal(["3"], heard);
        Assert.Equal(3, diamonds);
        Assert.Equal(0, crystal.Object.Get<Sprite>()!.Alpha);
        CrystalScrt.AddDiamonds = null;
    }

    [Fact]
    public void ABlinkingCrystalWaitsForItsStory()
    {
        var crystal = TaskUtils.CreateCrystalObj(null);
        (crystal.blinking_delay, crystal.blinking_time) = (0.5f, 1);
        crystal.isVisible = true;
        crystal.SetPause(true);
        Frames(300);
        Assert.True(crystal.isVisible);
        crystal.SetPause(false);
        Frames(150);
        Assert.False(crystal.isVisible);
    }

    [Fact]
    public void StarsThatWereTakenAwayTellNobody()
    {
        var screen = new SceneObject("screen").Add<StarryScreen>();
        screen.Fly(there => heard.Add($"{there}"));
        Frames(200);
        Assert.Equal(["True"], heard);
        screen.Fly(there => heard.Add($"{there}"));
        Frames(10);
        screen.DoStopEffects();
        Frames(200);
        Assert.Equal(["True"], heard);
    }

    sealed class StarryScreen : QuendrixController
    {
        public void Fly(Action<bool> done) => EffectTaskSequence = StartSequence(EffectStarsFlyCo(Object, done));
    }
}
