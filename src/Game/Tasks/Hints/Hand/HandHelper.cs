namespace Quendrix;

/// <summary>
/// A hand that shows a child how. It glides over the screen, taps, drags and types, and whatever lies under its fingertip
/// answers as it would to a real finger; a real one ends the show at once. The automatic test plays tasks with it. There is
/// one hand, and who calls it last has it. Other files: how it plays a gesture (Playing), how it looks (Looks).
/// </summary>
public partial class HandHelper : QuendrixController
{
    const float FadeSeconds = 0.3f, CirclesFadeSeconds = 0.1f;

    static HandHelper? instance;
    static Action? onAnimFinish;

    Sequence? gesture;
    bool isStopped = true;

    public static HandHelper Instance => instance ? instance : instance = CreateSceneObject();

    /// <summary>Null while there is none.</summary>
    public static SceneObject? isSceneObject => instance ? instance.Object : null;

    /// <summary>It plays, or waits to be told what.</summary>
    public static bool isAnimation => instance && !instance.isStopped;

    /// <summary>It shows the task itself, not where help is.</summary>
    public static bool IsTaskHelper { get; set; } = true;

    /// <summary>It points at a hint.</summary>
    public bool isHintHelper;

    /// <summary>It plays for the automatic test, and solves what it shows. Taken from the settings whenever it appears.</summary>
    public static bool isInAutoTest;

    /// <summary>Gestures take half the time.</summary>
    public static bool speedUpInTest;

    /// <summary>One listener hears of the next gesture that is played to its end.</summary>
    public static void SubscribeOnAnimFinishEvent(Action callback) => onAnimFinish = callback;

    public static void UnsubscribeOnAnimFinishEvent() => onAnimFinish = null;

    /// <summary>The hand appears there.</summary>
    public void Show(Vec3 pos, Rotation rotation)
    {
        if (IsDisableHandHelper) return;
        Init(pos, rotation);
        image.FadeTo(1, FadeSeconds);
    }

    /// <summary>Ready for a gesture; as visible as it was.</summary>
    public void Init(Vec3 pos, Rotation rotation)
    {
        if (IsDisableHandHelper) return;
        isInAutoTest = Settings.isAutoTest;
        StopSequences();
        Object.KillTweens();
        Begin();
        ResetLooks();
        Object.Position = pos;
        Object.LocalRotation = rotation;
    }

    /// <summary>Plays a gesture in place of the one that runs.</summary>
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

    /// <summary>The hand lets go and fades, and the screen hears real fingers again.</summary>
    /// <param name="isImmediately">It is gone at once.</param>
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

    /// <summary>Also when a screen went with everything on it.</summary>
    protected override void OnDestroy()
    {
        if (instance == this) EndQuietly();
    }

    /// <summary>Nobody interrupted it: the task isn't told.</summary>
    void EndQuietly()
    {
        if (!isStopped) InputS.IsSimulationMode = false;
        Stop(true);
    }

    /// <summary>Somebody touched the screen.</summary>
    protected override void OnFrame()
    {
        if (!isStopped && !InputS.IsSimulationMode) AnimHelperStop();
    }

    void Stop(bool isImmediately)
    {
        if (isStopped) return;
        isStopped = true;
        onAnimFinish = null;
        gesture?.Stop();
        gesture = null;
        Object.KillTweens();
        LetGo();
        FadeOut(isImmediately ? 0 : FadeSeconds, isImmediately ? 0 : CirclesFadeSeconds);
    }

    static void AddWayHome(List<SimPoint> points, float seconds) =>
        points.Add(_NavigationBar is { } bar ? new(bar.HintButtonPos, seconds, PointAction.Hide) : new(Action: PointAction.Hide));
}
