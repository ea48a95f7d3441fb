namespace Quendrix.Handlers;

/// <summary>
/// The timeline below a story, a slideshow or a video. It shows the percentage that it is given and reports where the
/// child wants to go; it never moves the playback itself.
/// </summary>
public partial class AnimStoryProgress : QuendrixController
{
    /// <summary>At the lower edge, above the navigation bar, or below the screen.</summary>
    public enum ShowMode { def, up, hidden }

    /// <param name="idx">The marker's index, or -1.</param>
    public delegate void Progress(float percent, int idx, bool isDrag, bool isClick);

    const float SpeakerWidth = 50, SlideSeconds = 0.2f, UnlitStar = 0.6f;

    readonly float visibleHeight = AppConfig.animProgressVisibleHeight;
    Sprite band = null!, track = null!, indicator = null!, star = null!;
    BoxCollider touchArea = null!;
    SceneObject speaker = null!;
    SceneObject? underline;
    Action<bool>? onSubtitles, onSeekMode;
    Progress? onProgress;
    float trackHeight, percent, lastPointerX;
    bool isPressed, wasMuted;

    /// <summary>The subtitles button; null when the timeline was made without one.</summary>
    public ButtonS? CCButton { get; private set; }
    public ShowMode State { get; private set; } = ShowMode.hidden;
    public bool IsStarShow { get; set; } = true;

    float BandHeight => 0.153f * ScreenHeight;
    float TrackWidth => track.ShownSize.X;

    /// <summary>Creates a timeline that is hidden at first.</summary>
    public static AnimStoryProgress CreateInstance(SceneObject parentTrf, bool disableCCBtn = false)
    {
        var strip = new SceneObject("AnimStoryProgressInst", parentTrf).Add<AnimStoryProgress>();
        strip.InitInstance(disableCCBtn);
        return strip;
    }

    void InitInstance(bool disableCCBtn)
    {
        band = Templates.Instantiate(StoryProgressTemplate.Path, Object)!.Get<Sprite>()!;
        band.Object.Add<BoxCollider2D>();
        track = band.Object.Find("IndBorder")!.Get<Sprite>()!;
        (indicator, star) = (track.Object.Find("Indicator")!.Get<Sprite>()!, track.Object.Find("StarTL")!.Get<Sprite>()!);
        (trackHeight, touchArea) = (track.ShownSize.Y, track.Object.Add<BoxCollider>());
        Object.LocalPosition = PlaceOf(ShowMode.hidden);

        var subtitles = band.Object.Find("CCButton")!;
        subtitles.Active = !disableCCBtn;
        if (!disableCCBtn)
        {
            (CCButton, underline) = (subtitles.Get<ButtonS>(), subtitles.Find("CCButtonUnderline"));
            CCButton!.SubscribeOnButtonClick((string _) =>
            {
                if (TakesPresses()) CCBtnBright = !CCBtnBright;
            });
            CCBtnBright = !Settings.HasFlag("hideHeaderText");
        }
        speaker = Templates.Instantiate("Templates/Tasks/Common/buttonSpeaker", track.Object)!;
        speaker.LocalPosition = new(0, 0, -0.83f * padding);
        speaker.Get<ButtonS>()!.SubscribeOnButtonClick((string _) => MessageBox.Show(Localization.Translate("VolumeTooLow")));
        speaker.Get<ButtonAudioVisual>()!.SoundOnVisual = true;
        speaker.Active = false;
        Arrange(withSpeaker: false);
    }

    /// <summary>Subtitles are on. Setting it tells the listener, and is remembered.</summary>
    public bool CCBtnBright
    {
        get => underline?.Active ?? true;
        set
        {
            if (underline) underline.Active = value;
            onSubtitles?.Invoke(value);
            Settings.SetFlag("hideHeaderText", !value);
        }
    }

    /// <summary>While it answers false, nothing of the timeline takes a press.</summary>
    public Func<bool> TakesPresses { get; set; } = () => true;

    /// <summary>The callback is also called at once.</summary>
    public void SubscribeOnOnCCBtnUnderline(Action<bool> callback) => (onSubtitles = callback)(CCBtnBright);

    /// <summary>Hears true at a press on the track, and false at every release.</summary>
    public void SubscribeOnSeekSet(Action<bool>? callback) => onSeekMode = callback;
    public void SubscribeOnProgress(Progress? callback) => onProgress = callback;
    public void DisableClickOnIndicator() => touchArea.Enabled = false;

    public void Show(ShowMode showM)
    {
        if (!this) return;
        State = showM;
        bool isHidden = showM == ShowMode.hidden, isUnheard = voiceOverAudio.isMuteAll || isVolumeTooLowTest;
        if (showM == ShowMode.def) wasMuted = voiceOverAudio.isMuteAll;
        Arrange(isUnheard && !isHidden);
        Object.MoveLocallyTo(PlaceOf(showM), SlideSeconds);
        SetStorySpeakerButtonPos(!isUnheard, isHidden ? 1.8f * visibleHeight : 0, isHidden ? SlideSeconds : 0);
    }

    public void SetProgress(float iPercent)
    {
        percent = iPercent;
        float height = track.ShownSize.Y, width = Math.Max(Math.Min(iPercent, 100) * TrackWidth / 100, height);
        // In half units, so that a resting picture is not drawn anew in every frame.
        indicator.Stretch(new(MathF.Round(2 * width) / 2, height));
        star.Color = positions.Length > 0 && width >= TrackWidth - padding ? Color.White : new(UnlitStar, UnlitStar, UnlitStar, 0.95f);
    }

    /// <param name="isDefaultPos">True hides the button.</param>
    public void SetStorySpeakerButtonPos(bool isDefaultPos, float lposY, float delay)
    {
        speaker.Active = !isDefaultPos;
        if (!isDefaultPos) speaker.MoveLocallyTo(new Vec2(GetBtnSpeakerPosX(), lposY), delay > 0 ? SlideSeconds : 0);
    }

    public float GetBtnSpeakerPosX() => TrackWidth + padding / 2 + speaker.Get<BoxCollider>()!.Size.X / 2;

    public void DestroyGO() => Object.Destroy();

    Vec3 PlaceOf(ShowMode mode) => new(0, mode switch
    {
        ShowMode.def => visibleHeight,
        ShowMode.up => NaviBarHeight + visibleHeight - 4,
        _ => -0.4f * visibleHeight - padding,
    } - ScreenHeight / 2, -5 * padding);

    void Arrange(bool withSpeaker)
    {
        band.Object.LocalPosition = new(0, -BandHeight / 2, 0);
        band.Object.Get<BoxCollider2D>()!.Size = band.Size = new(ScreenWidth + padding, BandHeight);
        float room = ScreenWidth * 0.95f * (isTimeStampPointerIcon ? AppConfig.animProgressWidthCoef : 1) * (landscape ? 0.95f : 1);
        float buttonWidth = CCButton?.Object.Get<BoxCollider>()!.Size.X ?? 0, y = (BandHeight - visibleHeight) / 2;
        if (CCButton) CCButton.Object.LocalPosition = new((room - buttonWidth) / 2, y, -0.1f * padding);

        var size = new Vec2(room - 3 * padding - buttonWidth - (withSpeaker ? SpeakerWidth : 0), trackHeight * (landscape ? 2 : 1));
        track.Stretch(size);
        track.Object.LocalPosition = new(padding - room / 2, y, -0.2f * padding);
        (touchArea.Size, touchArea.Center) = (new(size.X, 4 * size.Y, 0), new(size.X / 2, 0, 0));
        star.Object.Active = IsStarShow;
        star.Object.LocalPosition = new(size.X, 0, MarkerZ);
        ArrangeMarkers();
        SetProgress(percent);
    }

    void Report(float x, int idx, bool isDrag, bool isClick)
    {
        if (onProgress == null) return;
        SetProgress(100 * x / TrackWidth);
        onProgress(percent, idx, isDrag, isClick);
    }

    protected override void OnFrame()
    {
        if (wasMuted && !voiceOverAudio.isMuteAll)
        {
            wasMuted = speaker.Active = false;
            Arrange(withSpeaker: false);
        }
        var pointer = InputS.mousePosition;
        if (InputS.GetMouseButtonDown(0))
        {
            isPressed = InputS.ObjectAt(pointer) == track.Object && TakesPresses();
            if (!isPressed) return;
            ReportPointer(pointer, isDrag: false);
            onSeekMode?.Invoke(true);
        }
        else if (InputS.GetMouseButtonUp(0))
        {
            isPressed = false;
            onSeekMode?.Invoke(false);
        }
        else if (isPressed && InputS.GetMouseButton(0) && Math.Abs(pointer.X - lastPointerX) > 0.1f) ReportPointer(pointer, isDrag: true);
    }

    void ReportPointer(Vec2 pointer, bool isDrag)
    {
        lastPointerX = pointer.X;
        Report(track.Object.ToLocal(Camera.Main.ToWorld(pointer)).X, -1, isDrag, false);
    }
}
