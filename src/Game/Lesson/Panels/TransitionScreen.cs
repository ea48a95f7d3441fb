using Quendrix.TaskScripts;

namespace Quendrix;

/// <summary>
/// The overlay that dims a task while it ends, pauses or changes, and takes all touches meanwhile. It also keeps the lesson's
/// row of markers.
/// </summary>
public sealed partial class TransitionScreen : QuendrixController
{
    const float fadeValue = 0.45f, FadeInSeconds = 0.1f;

    /// <summary>At the end of a task the overlay lies further back, behind the flying stars.</summary>
    public const float DonePosZ = transScreenPosZ + 130;

    static readonly Color shade = Color.Parse("3B201600");
    static TransitionScreen? instance;

    public LessonScoreStars? lessonScoreStars;

    QenSprite overlay = null!;
    MeshVisual? still;
    Tween? doFadeTw;
    TaskScript? taskScript;
    bool isShown, _pause;

    public static bool IsInstance => instance;
    public static SceneObject? isSceneObject => instance ? instance.Object : null;

    /// <summary>The row of markers, if it was built.</summary>
    public static LessonScoreStars? Markers => instance && instance.lessonScoreStars ? instance.lessonScoreStars : null;

    static Vec2 CoveredSize => new(ScreenWidth + padding, ScreenHeightUnSafe);

    public static TransitionScreen Instance
    {
        get
        {
            if (instance) return instance;
            var overlay = TaskUtils.CreateOverlay(_LessonScene ? _LessonScene.Object : objectsTrf, CoveredSize, shade, "TransitionScreenObj",
                isBoxCollider: true, isBoxCollider2D: true);
            instance = overlay.Object.Add<TransitionScreen>();
            instance.overlay = overlay;
            instance.TakeTouches(false);
            return instance;
        }
    }

    /// <summary>Takes the panels and the markers along.</summary>
    public static void DestroyInstance()
    {
        if (_LessonNavigation) _LessonNavigation.StopRewardAndDonePanelCo();
        DonePanel.DestroyInstance();
        NaviPanel.DestroyInstance();
        RewardPanel.DestroyInstance();
        if (instance) TaskUtils.DestroyObjs(Markers?.Object, instance.still ? instance.still.Object : null, instance.Object);
        instance = null;
    }

    /// <summary>Without the dimming of a solved task, the reward, messages, the done panel, the bars and their buttons.</summary>
    /// <param name="area">Of the world; an empty one is the whole screen.</param>
    public static Texture CaptureTask(Rect area = default) => Capture.WorldBehind(
        area.Size == Vec2.Zero ? Rect.FromCenter(Camera.Main.Object.Position, new(Screen.Width, Screen.Height)) : area, DonePosZ + 1);

    /// <summary>The accelerated automatic test shortens every wait.</summary>
    public static float LessIfTest(float seconds) => Settings.isAutoTest && Settings.AccelerateTest ? Math.Max(0.24f * seconds, 0.12f) : seconds;

    public void SetPause(bool enable) => _pause = enable;

    /// <summary>Also ends a fade-out that is running.</summary>
    public void Show(bool isDonePos)
    {
        Object.LocalPosition = new(0, -objectsPosYoffset, isDonePos ? DonePosZ : transScreenPosZ);
        if (isShown) return;
        isShown = true;
        overlay.Size = CoveredSize;
        TakeTouches(true);
        doFadeTw?.Kill();
        doFadeTw = overlay.SprRenderer.FadeTo(fadeValue, FadeInSeconds);
    }

    /// <summary>Stops the end-of-task sequence, and fades out.</summary>
    public void Hide(float duration)
    {
        if (_LessonNavigation) _LessonNavigation.StopRewardAndDonePanelCo();
        FadeOut(duration);
        if (still) still.FadeTo(0, 0.7f * duration).Then(still.Object.Destroy);
    }

    void FadeOut(float duration)
    {
        if (!isShown) return;
        isShown = false;
        doFadeTw?.Kill();
        doFadeTw = overlay.SprRenderer.FadeTo(0, 0.7f * duration).Then(() => TakeTouches(false));
    }

    void TakeTouches(bool value)
    {
        overlay.SprRenderer.Enabled = value;
        SetColliders(value);
    }

    void SetColliders(bool value) => overlay.Collider3d!.Enabled = overlay.Collider2d!.Enabled = value;

    /// <summary>Puts a still picture of the screen in front, until the next <see cref="Hide"/>.</summary>
    public void Freeze()
    {
        if (still) return;
        var picture = Capture.Still();
        still = MeshVisual.Create("StillPicture", Object.Parent, Mesh.Quad(new(Screen.Width, Screen.Height)), picture);
        still.Object.Position = new(0, 0, transScreenPosZ + 1);
        still.Object.Add<FreesPicture>().picture = picture;
    }

    sealed class FreesPicture : Behaviour
    {
        public Picture? picture;

        protected override void OnDestroy() => picture?.Free();
    }

    /// <summary>Beside the panel that asks to try again a tap closes it, and chooses the answer that it hits.</summary>
    protected override void OnMouseDownS()
    {
        if (!DonePanel.IsAskingAgain) return;
        DonePanel.HideIfOpen();
        // Now, since the task looks for a finger later in this frame.
        SetColliders(false);
    }

    /// <summary>A tap beside an open panel closes it.</summary>
    protected override void OnMouseUpAsButtonS()
    {
        if (NaviPanel.IsInstance && NaviPanel.Instance.IsPanelShown && !_LessonNavigation!.IsSwitching) NaviPanel.HideIfOpen();
        else if (DonePanel.IsFullyShown) DonePanel.HideIfOpen();
    }

    public void StopTransition()
    {
        if (_LessonNavigation) _LessonNavigation.StopRewardAndDonePanelCo();
        NaviPanel.HideIfOpen(0);
    }
}
