namespace Quendrix;

/// <summary>
/// A hand that shows a child how. It glides over the screen, taps, drags and types, and whatever lies under its fingertip answers
/// as it would to a real finger; a real one ends the show at once, or that of a bought hint after its first step. The automatic test
/// plays tasks with it. There is one hand, and who calls it last has it.
/// </summary>
public partial class HandHelper : QuendrixController
{
    const float FadeSeconds = 0.3f, CirclesFadeSeconds = 0.1f;

    static HandHelper? instance;
    static Action? onAnimFinish;

    Sequence? gesture;
    Action? onHintShown;
    bool isOwed, isStopped = true;

    public static HandHelper Instance => instance ? instance : instance = CreateSceneObject();

    /// <summary>The hand's object, or null when there is no hand.</summary>
    public static SceneObject? isSceneObject => instance ? instance.Object : null;

    /// <summary>True while a gesture plays or the hand waits for one.</summary>
    public static bool isAnimation => instance && !instance.isStopped;

    /// <summary>True when the hand demonstrates the task itself, not a hint button.</summary>
    public static bool IsTaskHelper { get; set; } = true;

    /// <summary>True while the hand shows a child how the task is played. The automatic test plays it for real.</summary>
    public static bool IsShowingTask => isAnimation && IsTaskHelper && !isInAutoTest;

    /// <summary>True while a hint that the child has bought has yet to show its first step. No touch on the task ends it before.</summary>
    public static bool IsOwed => instance is { isOwed: true, gesture.IsRunning: true };

    /// <summary>True when the hand points at a hint.</summary>
    public bool isHintHelper;

    /// <summary>
    /// True when the hand plays for the automatic test and really solves the task. Read from the settings each time it appears.
    /// </summary>
    public static bool isInAutoTest;

    /// <summary>Gestures take half the time.</summary>
    public static bool speedUpInTest;

    /// <summary>Sets the only listener, which is called when the next gesture has played to its end.</summary>
    public static void SubscribeOnAnimFinishEvent(Action callback) => onAnimFinish = callback;

    public static void UnsubscribeOnAnimFinishEvent() => onAnimFinish = null;

    /// <summary>Makes the hand that is coming a hint that the child has bought.</summary>
    /// <param name="onShown">Called once, when it gets to what it shows. A hand that is stopped before calls nothing.</param>
    public void Owe(Action onShown) => (onHintShown, isOwed) = (onShown, true);

    /// <summary>Shows the hand at the position.</summary>
    public void Show(Vec3 pos, Rotation rotation)
    {
        if (IsDisableHandHelper) return;
        Init(pos, rotation);
        image.FadeTo(1, FadeSeconds);
    }

    /// <summary>Prepares the hand for a gesture without changing its visibility.</summary>
    public void Init(Vec3 pos, Rotation rotation)
    {
        if (IsDisableHandHelper) return;
        isInAutoTest = Settings.isAutoTest;
        (onHintShown, isOwed) = (null, false);
        StopSequences();
        Object.KillTweens();
        Begin();
        ResetLooks();
        Object.Position = pos;
        Object.LocalRotation = rotation;
    }

    /// <summary>Plays a gesture, replacing the running one.</summary>
    /// <param name="animBehaviour">A script; see <see cref="Gesture"/>. It goes to the three places in the world.</param>
    /// <param name="returnToStartAndStop">In the end the hand goes, in a lesson back to the hint button; its listener is not told then.</param>
    /// <param name="cb">Hears the calls of the script.</param>
    public void AnimHelper(Vec3 move1, Vec3 move2, Vec3 move3, string animBehaviour, bool returnToStartAndStop = true, Action<string>? cb = null)
    {
        if (IsDisableHandHelper) return;
        var points = Gesture.Read(animBehaviour, [move1, move2, move3], isInAutoTest, speedUpInTest, cb is not null);
        if (returnToStartAndStop && !isInAutoTest) AddWayHome(points, Gesture.StepSeconds);
        Play(points, cb);
    }

    /// <summary>The hand comes from below and shows a tap on something. In the automatic test it really taps.</summary>
    /// <param name="isReal">The hand really taps outside the automatic test, too.</param>
    public static void PointAt(SceneObject target, bool isReal = false)
    {
        Instance.Show(new(0, -0.4f * ScreenHeight, handPosZ), Rotation.None);
        isInAutoTest |= isReal;
        Instance.AnimHelper(target.Position, default, default, isInAutoTest ? "move1(1.0);clreal(0.5)" : "move1(1.0);clreal(0.5);clreal(0.5)");
    }

    /// <summary>Drags something to a place. For a child the hand carries it back again; in the automatic test it leaves it there.</summary>
    public void ShowDrag(Vec3 from, Vec3 to) =>
        AnimHelper(from, to, from - new Vec3(0, size.Y / 2), "move1(1.0);down(0.5);move2(1.0);upreal(0.5);move1(1.0);upfake(0.5);move3(0.2)");

    /// <summary>Drags along a path.</summary>
    /// <param name="modifyPath">May change the steps before they are played.</param>
    public void AnimHelperPath(IReadOnlyList<Vec3> moves, bool returnToStartAndHide = true, float moveDuration = Gesture.StepSeconds,
        Action<List<SimPoint>>? modifyPath = null, Action<string>? cb = null)
    {
        if (IsDisableHandHelper) return;
        float seconds = speedUpInTest ? moveDuration / 1.5f : moveDuration;
        var points = Gesture.Along(moves, seconds, isInAutoTest);
        if (returnToStartAndHide && !isInAutoTest) AddWayHome(points, seconds);
        modifyPath?.Invoke(points);
        Play(points, cb);
    }

    /// <summary>Releases and fades out the hand, and ends the simulated input.</summary>
    /// <param name="isImmediately">The hand vanishes at once.</param>
    public static void AnimHelperStop(bool isImmediately = false)
    {
        speedUpInTest = false;
        if (instance) instance.Stop(isImmediately);
        InputS.InterruptSim();
    }

    public static void DestroySceneObject()
    {
        if (!instance) return;
        instance.EndQuietly();
        instance.Object.Destroy();
        instance = null;
    }

    protected override void OnDestroy()
    {
        if (instance == this) EndQuietly();
    }

    /// <summary>Ends the hand without telling the task of an interruption.</summary>
    void EndQuietly()
    {
        if (!isStopped) InputS.IsSimulationMode = false;
        Stop(true);
    }

    protected override void OnFrame()
    {
        if (!isStopped && !InputS.IsSimulationMode) AnimHelperStop();
    }

    void Stop(bool isImmediately)
    {
        if (isStopped) return;
        (isStopped, isOwed) = (true, false);
        onAnimFinish = onHintShown = null;
        gesture?.Stop();
        gesture = null;
        Object.KillTweens();
        LetGo();
        FadeOut(isImmediately ? 0 : FadeSeconds, isImmediately ? 0 : CirclesFadeSeconds);
    }

    /// <summary>On a lesson's first and last screen the way home stands in the hint button's place, and the hand just fades.</summary>
    static void AddWayHome(List<SimPoint> points, float seconds)
    {
        bool hasHints = _NavigationBar is not null && _LessonScene is not { lessonScreen: not null };
        points.Add(hasHints ? new(_NavigationBar!.HintButtonPos, seconds, PointAction.Hide) : new(Action: PointAction.Hide));
    }
}
