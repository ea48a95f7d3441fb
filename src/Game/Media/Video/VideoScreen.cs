using Quendrix.Handlers;

namespace Quendrix;

/// <summary>The one surface on which videos play. It fills the screen, which it turns to landscape for as long as it lives.</summary>
public sealed partial class VideoScreen : QuendrixController
{
    const float BackdropFadeSeconds = 0.4f, BackdropOversize = 1.3f, BackdropDepth = 0.5f, MarkDepth = -2.4f, MarkFadeSeconds = 0.2f;
    const float TestDepth = -650;

    static VideoScreen? instance, videoScrTest;

    public AnimStoryProgress animStoryProgress = null!;
    public bool hideNaviBarOnDestroy = true;

    /// <summary>Gets the percentage in every frame that is played, and 100 at the end.</summary>
    public Action<float>? OnPogress;

    /// <summary>Called with true when a video's first picture is there, with false when it can't be played or breaks off.</summary>
    public Action<bool>? OnPlayerStarted;

    VideoPlayer videoPlayer = null!;
    MeshVisual picture = null!, backdrop = null!;
    SceneObject playMark = null!;
    Fit fitVideo;

    public static VideoScreen? Instance => instance ? instance : null;
    public bool IsPlaying => videoPlayer.IsPlaying && videoPlayer.IsPrepared;
    public float Percent => videoPlayer.FrameCount > 0 ? 100f * videoPlayer.Frame / videoPlayer.FrameCount : 0;

    public static VideoScreen CreateVideoScreen(SceneObject? parTrf, Vec3 lpos, Fit fitVideo, bool isDiamondsOnProgress)
    {
        TurnScreen(toLandscape: true);
        var screen = instance = new SceneObject("VideoScreenObj", parTrf) { LocalPosition = lpos }.Add<VideoScreen>();
        screen.fitVideo = fitVideo;
        screen.Build();
        screen.AddTimeline(isDiamondsOnProgress);
        _OrientationHandler?.SubscribeOnChangeOrient(screen.Arrange);
        screen.Arrange();
        ShowBorder(false);
        return screen;
    }

    /// <summary>For developers: plays "movie.mp4" among the program's own files, or else the address in the setting "testVideo".</summary>
    public static void ToggleTestVideo()
    {
        if (videoScrTest)
        {
            videoScrTest.Object.Destroy();
            return;
        }
        string file = Path.Join(AppContext.BaseDirectory, "movie.mp4");
        videoScrTest = CreateVideoScreen(null, new(0, 0, TestDepth), Fit.Best, isDiamondsOnProgress: true);
        if (File.Exists(file)) videoScrTest.Play(file);
        else videoScrTest.PlayVideoByUrl(Installation.Settings["testVideo"].AsText());
    }

    public static Vec2 FittedSize(Fit fit, float aspect, Vec2 room) => fit switch
    {
        Fit.Stretch => room,
        Fit.Width => new(room.X, room.X / aspect),
        Fit.Height => new(room.Y * aspect, room.Y),
        _ => FittedSize(room.X / room.Y < aspect ? Fit.Width : Fit.Height, aspect, room),
    };

    /// <summary>Plays the copy on the device, or else the server's. False when there is no path.</summary>
    /// <param name="path">A storage path or a web address.</param>
    /// <param name="onKept">Given when the server's copy shall stay on the device: it is called then.</param>
    public bool DownloadVideoAndPlay(string path, Action? onKept = null)
    {
        if (path == "")
        {
            Dbg.LogWarning("Video path not set!!!");
            return false;
        }
        string local = Storage.GetPathWoTs(Storage.GetPathFromUrl(path));
        string url = Storage.IsSafeAddress(path) ? path : Storage.GetUrlFromPath(path);
        if (Storage.FileExists(local)) Play(Storage.GetAbsolutePath(local)!);
        else if (Storage.LeadsNowhere(url)) OnFailed($"\"{path}\" is not on the device");
        else
        {
            if (onKept is not null) videoPlayer.Arrived += file => StartSequence(Keep(file, local, onKept));
            PlayVideoByUrl(url);
        }
        return true;
    }

    static IEnumerator<Wait> Keep(string file, string path, Action onKept)
    {
        FileResult? kept = null;
        // Half a gigabyte takes a while.
        yield return Aside.Do(() => kept = Storage.TakeServed(path, file));
        if (kept is { Problem: FileProblem.None }) onKept();
    }

    public void PlayVideoByUrl(string url)
    {
        if (!Storage.IsSafeAddress(url))
        {
            OnFailed($"\"{url}\" is no safe address");
            return;
        }
        Play(url);
    }

    /// <param name="source">A file of the disk, or a safe address.</param>
    void Play(string source)
    {
        ShowLoadingIndicatorSimple();
        videoPlayer.Address = source;
        videoPlayer.Play();
        timerEnable = true;
    }

    public void Play()
    {
        if (!videoPlayer.IsPrepared) return;
        videoPlayer.Play();
        playMark.ScaleTo(nearZeroVector, MarkFadeSeconds);
    }

    public void Pause()
    {
        if (!videoPlayer.IsPrepared) return;
        videoPlayer.Pause();
        playMark.ScaleTo(Vec3.One, MarkFadeSeconds);
        ShowControls(isNaviShow: true);
    }

    /// <param name="seek">From 0 to 1.</param>
    public void Seek(float seek)
    {
        videoPlayer.Frame = (int)(Math.Clamp(seek, 0, 1) * videoPlayer.FrameCount);
        targetTime = AfterTapSeconds;
    }

    void Build()
    {
        backdrop = TaskUtils.CreateSpriteQuad(null, Vec2.One, new("Backdrop", Object) { LocalPosition = new(0, 0, BackdropDepth) });
        backdrop.Color = new(0.1f, 0.1f, 0.1f, 0);
        backdrop.FadeTo(1, BackdropFadeSeconds);
        backdrop.Object.Add<BoxCollider2D>();
        Object.Add<BoxCollider>();
        picture = TaskUtils.CreateSpriteQuad(null, Vec2.One, new("Video", Object));
        picture.Enabled = false;

        playMark = UiSprites.CreateRounded("playMarkGbj", Object, "circleR40", new(150, 150), Color.Parse("3B2016").WithAlpha(0.55f)).Object;
        TaskUtils.CreateSpriteFromCollection("Icon", playMark, new(140, 140), "ButtonIconCollection", "playIcon")
            .Object.LocalPosition = new(0, 0, -1);
        (playMark.LocalPosition, playMark.LocalScale) = (new(0, 0, MarkDepth), nearZeroVector);

        videoPlayer = Object.Add<VideoPlayer>();
        videoPlayer.Prepared += OnPrepared;
        videoPlayer.Failed += OnFailed;
        videoPlayer.Ended += OnEnded;
    }

    void Arrange()
    {
        var room = new Vec2(ScreenWidth, ScreenHeight);
        backdrop.Size = BackdropOversize * room;
        backdrop.Object.Get<BoxCollider2D>()!.Size = room;
        Object.Get<BoxCollider>()!.Size = room;
        if (videoPlayer.IsPrepared) picture.Size = FittedSize(fitVideo, (float)videoPlayer.Width / videoPlayer.Height, room);
        animStoryProgress.Show(IsBarVisible ? AnimStoryProgress.ShowMode.up : animStoryProgress.State);
    }

    void OnPrepared()
    {
        (picture.Picture, picture.Enabled) = (videoPlayer.Texture, true);
        Arrange();
        HideLoadingIndicatorSimple();
        OnPlayerStarted?.Invoke(true);
    }

    void OnEnded()
    {
        animStoryProgress.SetProgress(100);
        Pause();
        OnPogress?.Invoke(100);
    }

    void OnFailed(string why)
    {
        Dbg.LogWarning("VideoPlayerError: " + why);
        HideLoadingIndicatorSimple();
        picture.Enabled = animStoryProgress.Object.Active = false;
        var card = TaskUtils.CreateCustomPanel(Object, new(0, 0, MarkDepth), new(500, 440), "panelBorder").Object;
        QenSprite.CreateSpriteFromTexture("Picture", card, new(170, 170), "Thumbnails/tn_video").Object.LocalPosition = new(0, 100, -1);
        string text = Localization.Translate(videoPlayer is { LacksProgram: true } ? "VideoNeedsProgram" : "VideoCannotPlay");
        UTextCreate.CreateFitted(card, "Notice", text, new(440, 180), new(0, -95, -1), 32);
        ShowControls(isNaviShow: true);
        OnPlayerStarted?.Invoke(false);
    }

    static void TurnScreen(bool toLandscape)
    {
        SetScreenAutoRotation(toLandscape, false);
        if (_OrientationHandler) _OrientationHandler.InitScr();
    }

    /// <summary>The partner edition's frame keeps its upright shape.</summary>
    static void ShowBorder(bool isShown)
    {
        if (mainScript && mainScript.borderSpr is { } border && border) border.Object.Active = isShown;
    }

    protected override void OnDestroy()
    {
        _OrientationHandler?.UnSubscribeOnChangeOrient(Arrange);
        base.OnDestroy();
        if (instance && instance != this) return;
        instance = null;
        if (!mainScript) return;
        HideLoadingIndicatorSimple();
        if (isAutoRotation) TurnScreen(toLandscape: false);
        ShowBorder(true);
        if (hideNaviBarOnDestroy && IsBarVisible) _NavigationBar!.SetVisible(false);
        _NavigationBar?.UnsubscribeOnNaviButtons();
    }
}
