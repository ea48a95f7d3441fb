namespace Quendrix;

/// <summary>What lies behind the home screen, stars that cross it, and what turns while the child has to wait.</summary>
public partial class QuendrixController
{
    const float StarsDepth = -450, StarsSeconds = 3;

    static SceneObject? simpleTimerObj, waitingIndicator;

    /// <summary>Of the screen that started it.</summary>
    protected Sequence? EffectTaskSequence;
    protected CustomParticles? customParticles;

    /// <summary>The landscape behind the home screen. Null in editions without one.</summary>
    public static SceneObject? LoadHomeBackground()
    {
        if (!AppConfig.isShowHomeBackGrd) return null;
        if (!homeBackgroundObj) homeBackgroundObj = CreateLandscape(objectsTrf);
        homeBackgroundObj.Name = "HomeBackground";
        homeBackgroundObj.Active = true;
        return homeBackgroundObj;
    }

    /// <summary>A landscape behind a screen, which takes the taps beside its buttons.</summary>
    /// <param name="picture">The edition's own when null.</param>
    protected static void AddLandscape(SceneObject screen, string? picture = null)
    {
        picture ??= AppConfig.isShowHomeBackGrd ? "Textures/homeBackground" : "Textures/fon";
        TaskUtils.CreateSpriteInScreen(screen, Assets.Picture(picture)!, isSafeArea: true).Object.LocalPosition += new Vec3(0, 0, 5);
    }

    /// <summary>Hills under a wide sky.</summary>
    protected static SceneObject CreateLandscape(SceneObject parent)
    {
        var landscape = TaskUtils.CreateSpriteInScreen(parent, Assets.Picture("Textures/homeBackground")!,
            TaskUtils.Anchor.LowerCenter, isSafeArea: true).Object;
        landscape.LocalPosition = landscape.LocalPosition.WithZ(5);
        return landscape;
    }

    public static void UnloadHomeBackground()
    {
        if (homeBackgroundObj) homeBackgroundObj.Active = false;
    }

    /// <summary>A crowd of stars flies across the screen.</summary>
    /// <param name="callback">Gets true when the stars have arrived, false when they were removed on their way.</param>
    public IEnumerator<Wait> EffectStarsFlyCo(SceneObject? parentTransf, Action<bool>? callback = null)
    {
        var stars = customParticles = CustomParticles.CreateInstance(parentTransf ?? mainScript?.Object);
        stars.PresetFlyingStars();
        soundControl?.PlayNewAudioOnce(soundControl.lessonFinishedClip);
        stars.Object.Position = new(-ScreenWidth / 2 - 50, 0, StarsDepth);
        stars.Play();
        stars.Object.MoveTo(new Vec3(ScreenWidth, 0, StarsDepth), 2.5f);
        yield return Wait.Seconds(StarsSeconds);
        bool isThere = stars;
        if (isThere) stars.Object.Destroy();
        callback?.Invoke(isThere);
    }

    public void DoPauseEffects(bool value)
    {
        if (!customParticles) return;
        if (value)
        {
            customParticles.Pause();
            customParticles.Object.PauseTweens();
        }
        else
        {
            customParticles.Play();
            customParticles.Object.ResumeTweens();
        }
    }

    /// <summary>Without a callback.</summary>
    public void DoStopEffects()
    {
        EffectTaskSequence?.Stop();
        if (customParticles) customParticles.Object.Destroy();
    }

    /// <summary>A ring that turns before nearly everything.</summary>
    public static void ShowLoadingIndicatorSimple()
    {
        if (!simpleTimerObj) simpleTimerObj = SimpleTimer.CreateInstance();
    }

    public static bool IsLoadingIndicatorSimpleShown => simpleTimerObj;

    public static void HideLoadingIndicatorSimple()
    {
        if (simpleTimerObj) simpleTimerObj.Destroy();
    }

    /// <summary>A sand clock that turns over, above the middle of the screen.</summary>
    public static void ShowWaitingIndicator()
    {
        if (waitingIndicator) return;
        var clock = QenSprite.CreateSpriteFromTexture("WaitingIndicator", null, new(0, 84), "Textures/sandClock");
        UiSprites.CreateRounded("waitingBg", clock.Object, "circleR40", new(120, 120),
            Color.Parse("C98F5780")).Object.LocalPosition = new(0, 0, 0.1f);
        clock.Object.LocalPosition = new(0, ScreenHeight / 4, messagePosZ);
        new TweenSequence().Append(clock.Object.TurnBy(new(0, 0, -180), 0.5f).Ease(Ease.InOutCubic)).Wait(0.7f).Repeat(Loop.Added);
        waitingIndicator = clock.Object;
    }

    /// <param name="soft">The indicator fades out.</param>
    public static void HideWaitingIndicator(bool soft = false)
    {
        if (!waitingIndicator) return;
        var gone = waitingIndicator;
        waitingIndicator = null;
        gone.Find("waitingBg")!.Get<Sprite>()!.FadeTo(0, soft ? 0.2f : 0);
        gone.Get<QenSprite>()!.DoFade(0, soft ? 0.2f : 0, gone.Destroy);
    }
}
