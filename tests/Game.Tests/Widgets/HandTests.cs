using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

/// <summary>A screen with one button at (100, 200), and a hand that shows how to press it.</summary>
public class HandTests : WidgetTest
{
    const string PressScript = "move1(0.2);down(0.2);move2(0.2);up(0.2)";

    static readonly Vec3 place = new(100, 200), away = new(-100, 200);

    readonly ButtonS_UI button;
    readonly Watcher watcher;
    readonly List<string> heard = [];

    public HandTests()
    {
        new SceneObject("Input").Add<InputS>();
        button = ButtonS_UI.CreateButtonS(objectsTrf, place, ButtonTypes.Play, new Vec2(90, 90));
        button.SubscribeOnButtonClick((string _) => heard.Add("click"));
        watcher = new SceneObject("watcher").Add<Watcher>();
        HandHelper.SubscribeOnAnimFinishEvent(() => heard.Add("finished"));
    }

    /// <summary>Notes what screens see of the pointer.</summary>
    sealed class Watcher : Behaviour
    {
        public List<string> Seen { get; } = [];

        protected override void OnFrame()
        {
            string buttons = (InputS.GetMouseButtonDown(0) ? "down " : "") + (InputS.GetMouseButton(0) ? "held " : "")
                + (InputS.GetMouseButtonUp(0) ? "up " : "");
            Seen.Add(buttons + InputS.inputString);
        }

        public IEnumerable<string> Changes => Seen.Where((s, i) => s != "" && (i == 0 || s != Seen[i - 1]));
    }

    static void Play(string script, Action<string>? cb = null)
    {
        HandHelper.Instance.Show(new(0, -300, handPosZ), Rotation.None);
        HandHelper.Instance.AnimHelper(place, away, default, script, returnToStartAndStop: false, cb);
    }

    [Fact]
    public void ItDoesWhatAFingerDoes()
    {
        Play("move1(0.2);click(0.1);down(0.2);up(0.1);string(Ox);call(end)", heard.Add);
        Frames(150);
        Assert.Equal(["click", "click", "end", "finished"], heard);
        Assert.Equal(["down ", "up ", "down held ", "held ", "up ", "O", "x"], watcher.Changes);
        Assert.Single(watcher.Seen, "O");
        Assert.Equal(place, Camera.Main.ToWorld(InputS.mousePosition));
        Assert.Equal(1, button.Object.LocalScale.X, 0.01f);
        Assert.True(HandHelper.isAnimation);
    }

    [Fact]
    public void WhatIsPressedIsNotClickedElsewhereButLetGo()
    {
        Play(PressScript);
        Frames(60);
        Assert.Equal(1.2f, button.Object.LocalScale.X, 0.01f);
        Frames(60);
        Assert.Equal(["finished"], heard);
        Assert.Equal(1, button.Object.LocalScale.X, 0.01f);
    }

    /// <summary>The child touches an empty place, at any moment of the show; before, it only moved the mouse.</summary>
    [Fact]
    public void ATouchEndsItAtOnceAMouseThatMovesDoesNot()
    {
        int interrupted = 0;
        InputS.SubscribeOnInterruptEvent(() => interrupted++);
        for (int frames = 0; frames < 100; frames += 3)
        {
            Play(PressScript);
            for (int i = 0; i < frames; i++)
            {
                DeviceInput.PointerMoved(new(i, 100));
                Frames(1);
            }
            Assert.True(HandHelper.isAnimation);
            DeviceInput.PointerPressed();
            Frames(1);
            var at = HandHelper.isSceneObject!.Position;
            Frames(1);
            DeviceInput.PointerReleased();
            watcher.Seen.Clear();
            heard.Clear();
            Frames(40);
            Assert.Equal((false, at), (HandHelper.isAnimation, HandHelper.isSceneObject.Position));
            Assert.Equal(["up "], watcher.Changes);
            Assert.Empty(heard);
            Assert.Equal(1, button.Object.LocalScale.X, 0.01f);
            Assert.All(HandHelper.isSceneObject.GetAllBelow<Sprite>(), picture => Assert.Equal(0, picture.Alpha));
        }
        Assert.Equal(34, interrupted);
        InputS.UnsubscribeOnInterruptEvent();
    }

    [Fact]
    public void AQuestionEndsIt()
    {
        Play(PressScript);
        Frames(30);
        DialogM.Show("info", "Noah", "Did you like the story?", ["Yes"]);
        Assert.Equal((false, false), (HandHelper.isAnimation, InputS.IsSimulationMode));
        Frames(100);
        Assert.Empty(heard);
    }

    [Fact]
    public void WhoHearsThatItIsFinishedCanGoOn()
    {
        HandHelper.SubscribeOnAnimFinishEvent(() => Play("move2(0.1);call(second)", heard.Add));
        Play("move1(0.1)");
        Frames(90);
        Assert.Contains("second", heard);
        HandHelper.AnimHelperStop();
        heard.Clear();
        Frames(100);
        Assert.Empty(heard);

        HandHelper.Instance.AnimHelperPath([place, away]);
        Frames(60 * 5);
        Assert.Equal((false, false), (HandHelper.isAnimation, InputS.IsSimulationMode));
    }

    [Fact]
    public void AScreenThatGoesTakesItAlong()
    {
        int interrupted = 0;
        InputS.SubscribeOnInterruptEvent(() => interrupted++);
        Play(PressScript);
        Frames(40);
        objectsTrf.Destroy();
        Frames(2);
        Assert.Equal((false, 0), (InputS.IsSimulationMode, interrupted));
        InputS.UnsubscribeOnInterruptEvent();
    }

    [Fact]
    public void SwitchedOffItLeavesTheChildAlone()
    {
        IsDisableHandHelper = true;
        Play(PressScript);
        HandHelper.Instance.AnimHelperPath([place, away]);
        IsDisableHandHelper = false;
        Frames(60);
        Assert.False(InputS.IsSimulationMode);
        Assert.Empty(watcher.Changes);
    }
}
