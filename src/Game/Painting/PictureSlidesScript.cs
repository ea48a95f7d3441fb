using Quendrix.Models.Tasks;

namespace Quendrix.TaskScripts;

/// <summary>
/// What colouring and joining dots have in common: pictures side by side like slides, each with its title, its voice and
/// its zoom.
/// </summary>
public abstract class PictureSlidesScript : TaskScript
{
    const int ViewedAfterSeconds = 15;

    /// <summary>
    /// A press on Forward that comes so soon after the page turned by itself, or by the check mark, was meant for that page. The same
    /// holds when it would leave a last picture that isn't finished, and has only just come.
    /// </summary>
    const double LatePressSeconds = 2;

    const float PictureZ = -100, PanelSeconds = 0.5f, Margin = 8, TurnSeconds = 0.6f;

    readonly List<(ColorableImage Image, PinchZoom Zoom)> slides = [];
    ItemAnim strip = null!;
    Rect room;
    bool isMainVoiceOverPlaying;
    double turnedAt = double.NegativeInfinity;

    protected TaskColorizeImage task = null!;

    public int selectedSlide { get; private set; }

    /// <summary>The largest size that a picture can have on its slide.</summary>
    protected Vec2 RoomSize => room.Size;

    protected PinchZoom Zoom => slides[selectedSlide].Zoom;
    protected ColorableImage Image => slides[selectedSlide].Image;

    /// <summary>What lies below this height of the world belongs to bars and panels.</summary>
    protected virtual float FreeBottom => NaviBarTopYPos;

    /// <summary>Loads the pictures, hands each to <see cref="AddSlide"/> and ends with <see cref="BeginSlides"/>.</summary>
    protected abstract IEnumerator<Wait> LoadSlides();

    protected abstract bool IsFinished(int slide);

    protected abstract void OnSlideShown();

    protected override void OnFirstFrame()
    {
        if (InitCurrentTask() is not TaskColorizeImage current) return;
        task = current;
        if (task.images.Length == 0) QuitWith("No images, exit!");
        else LoadTaskAreas(_ =>
        {
            if (!oWorkArea || !oHeaderArea)
            {
                QuitWith("Error while create Area from backend!");
                return;
            }
            CreateStrip();
            StartSequence(LoadSlides());
        });
    }

    protected void QuitWith(string warning)
    {
        Dbg.LogWarning(warning);
        Quit();
    }

    /// <summary>Puts a picture on a sheet of paper on the next slide, as large as there is room for.</summary>
    /// <param name="size">Of the picture, in its own units.</param>
    protected void AddSlide(ColorableImage image, SceneObject picture, Vec2 size)
    {
        var area = new SceneObject($"workArea_{slides.Count}", strip.Object) { LocalPosition = new(SlideX(slides.Count), room.Center.Y, 0) };
        float scale = Math.Min(room.Width / size.X, room.Height / size.Y);
        picture.SetParent(area, keepWorld: false);
        picture.Name = $"goPic_{slides.Count}";
        picture.LocalPosition = new(0, 0, PictureZ);
        picture.LocalScale = new(scale, scale, 1);
        var paper = UiSprites.CreateRounded("paper", picture, "panelCircle", size * scale + Vec2.One * (2 * Margin), Color.White,
            2 * Margin).Object;
        paper.LocalPosition = new(0, 0, 1);
        paper.LocalScale = new(1 / scale, 1 / scale, 1);
        slides.Add((image, picture.Add<PinchZoom>()));
    }

    static float SlideX(int slide) => slide * 1.01f * ScreenWidth;

    void CreateStrip()
    {
        var work = oWorkArea!.Get<BoxCollider>()!.Bounds;
        room = Rect.FromEdges(work.Min.X, Math.Max(work.Min.Y, FreeBottom), work.Max.X, work.Max.Y).Inflated(-Margin - padding / 2);
        room = Rect.FromCenter(room.Center, room.Size.WithX(Math.Min(room.Width, ScreenWidth - 2 * (Margin + 1.5f * padding))));
        strip = new SceneObject("dragArea", Object).Add<ItemAnim>();
        strip.anim_speedLine = SlideX(1) / TurnSeconds;
    }

    protected void BeginSlides()
    {
        strip.itemsDragPos = [.. slides.Select((_, i) => new Vec2(-SlideX(i), 0))];
        ShowSlide(0);
        SetTask();
        UpdateTitleText();
    }

    void ShowSlide(int index)
    {
        selectedSlide = index;
        foreach (var (_, zoom) in slides)
        {
            zoom.Init(NaviBarTopYPos);
            zoom.Enabled = zoom == Zoom;
        }
        OnSlideShown();
    }

    void UpdateTitleText()
    {
        var (title, subtitle) = Image.title != "" ? (Image.title, Image.text) : Image.text != "" ? (Image.text, "")
            : (task.title, task.subtitle);
        sTitle = subtitle == "" ? title : $"{title}[{subtitle}]";
        titleBubbleScript?.BubbleAllUpdate(sTitle, "", bubleAreaSize, bNotSetPos: true);
        TitleBubbleWidthUpdate(sTitle);
    }

    /// <summary>Not when the last missing picture was just finished: the done check would turn the page in place of the praise.</summary>
    public override bool NextSlide()
    {
        // The lesson asks when it judges the task, too.
        bool isJudged = IsDoneCheckWaiting;
        if (!isJudged && Clock.RealTime < turnedAt + LatePressSeconds) return true;
        if (slides.Count == 0 || bShowStarScoreOnExit || !TurnTo(strip.animToNextItemDrag())) return false;
        bool isLast = selectedSlide == slides.Count - 1;
        // The ring that the check mark began runs on.
        if (isLast && !isJudged) ResetForwardTimer(waitsForViewing: currStatus == TaskResult.Status.Opened);
        if (HandHelper.isInAutoTest) After(PanelSeconds, StartAutoTestByHelper);
        else if (isJudged || isLast && !IsFinished(selectedSlide)) turnedAt = Clock.RealTime;
        return true;
    }

    public override bool PrevSlide()
    {
        ResetForwardTimer(waitsForViewing: false);
        return slides.Count > 0 && TurnTo(strip.animToPrevItemDrag());
    }

    bool TurnTo(int slide)
    {
        if (slide < 0) return false;
        soundControl?.PlayPageFlip();
        ShowSlide(slide);
        UpdateTitleText();
        if (!isMainVoiceOverPlaying) PlayNewVoiceOver(true);
        return true;
    }

    /// <summary>Turns from a finished picture to the first unfinished one. Its voice is left out: the done panel speaks.</summary>
    public override void ShowWhatIsMissing() => TurnToMissing(isSpoken: false);

    void TurnToMissing(bool isSpoken)
    {
        int missing = Enumerable.Range(0, slides.Count).FirstOrDefault(slide => !IsFinished(slide), -1);
        if (missing < 0 || !IsFinished(selectedSlide)) return;
        soundControl?.PlayPageFlip();
        strip.selItem = missing;
        strip.returnToCurrDragPos();
        ShowSlide(missing);
        UpdateTitleText();
        if (isSpoken) PlayNewVoiceOver(true);
    }

    /// <summary>Turns from a finished picture to one that isn't finished, if possible to the next.</summary>
    protected void TurnFromFinished()
    {
        int next = selectedSlide + 1;
        if (next < slides.Count && !IsFinished(next)) NextSlide();
        else TurnToMissing(isSpoken: true);
        turnedAt = Clock.RealTime;
    }

    void ResetForwardTimer(bool waitsForViewing)
    {
        bool isDone = currStatus == TaskResult.Status.Done;
        var timer = frwButtonTScript?.SetCircleTimer(isDone ? 0 : waitsForViewing ? ViewedAfterSeconds : -1, isDone);
        if (waitsForViewing) timer?.OnEndTimer(SetViewed);
    }

    /// <summary>Each finished picture is a golden star in the row of answers.</summary>
    protected void ShowFinished(int pictures)
    {
        SelectedAnswCount = pictures;
        AnswerItems?.SetAnswerSelected(selectedAnswCount, minAnswerCount, true);
    }

    protected bool IsPressOnPicture =>
        InputS.GetMouseButtonDown(0) && InputS.ObjectUnderPointer == Zoom.Object;

    protected static void HidePanels()
    {
        if (HintsPanel.IsInstance && HintsPanel.Instance.IsPanelShown) HintsPanel.Instance.HidePanel(PanelSeconds);
        DonePanel.HideIfOpen();
    }

    public override void RunTask(bool isNavigationEnable)
    {
        base.RunTask(true);
        if (slides.Count == 0) return;
        // A child who comes back goes on at the first picture that isn't finished, and need not wait to turn the pages.
        if (IsFinished(selectedSlide))
        {
            ResetForwardTimer(waitsForViewing: false);
            TurnToMissing(isSpoken: false);
        }
        StartSequence(WhileMainVoiceOverPlay());
    }

    /// <summary>The picture's voice waits for that of the task.</summary>
    IEnumerator<Wait> WhileMainVoiceOverPlay()
    {
        if (task.voiceoverAudioPath != "")
        {
            isMainVoiceOverPlaying = true;
            yield return Wait.Seconds(1);
            yield return Wait.Until(() => !voiceOverAudio.IsPlaying() && !IsPaused);
            isMainVoiceOverPlaying = false;
            yield return Wait.Seconds(1);
        }
        yield return Wait.Until(() => !IsPaused);
        PlayNewVoiceOver(currStatus != TaskResult.Status.Done);
    }

    void PlayNewVoiceOver(bool isPlay)
    {
        var image = Image;
        if (image.voiceoverAudioPath == "") return;
        voiceOverAudio.StopAudio();
        Storage.GetAudioSource(image.voiceoverAudioPath, voice =>
        {
            if (!this || isLeavingTask || image != Image)
            {
                voice?.Destroy();
                return;
            }
            voiceOverAudio.audioSource?.Destroy();
            voiceOverAudio.audioSource = voice;
            if (voice is null) return;
            voice.outputGroup = soundControl?.voiceGroup;
            if (isPlay) voiceOverAudio.PlayAudio(loop: false);
        });
    }

    protected override void OnDestroyTask() => SharingDialog.Hide();
}
