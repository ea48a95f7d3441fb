using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>
/// Tells the family that the lessons come on paper too, in five slides of which the last one asks whether they want them. A sixth,
/// the magnet slide, is a short promise for who has just begun. The caller sets the mode before the screen opens.
/// </summary>
public sealed partial class PaperScene : OfferScene
{
    const int LastSlide = 4, FirstSlideByButton = 2;
    const float ClosePosZ = -50, ButtonPosZ = -10, CloseDelay = 1.5f;

    /// <summary>Only the magnet slide is shown, whatever else is set.</summary>
    public static bool ShowMagnet { get; set; }

    /// <summary>A section of lessons was finished: the congratulation, and then the magnet slide.</summary>
    public static bool EngagementMode
    {
        get;
        set
        {
            field = value;
            if (value) ByButtonMode = false;
        }
    }

    /// <summary>Opened from the settings: the slides for the parent.</summary>
    public static bool ByButtonMode
    {
        get;
        set
        {
            field = value;
            if (value) EngagementMode = false;
        }
    }

    /// <summary>In percent of all lessons.</summary>
    public static float TotalProgress;

    ButtonS_UI backBtn = null!;
    Sequence? delayCo, delayPlayCo;
    string response = "", param = "";
    bool isMagnetOnly, isSectionDone;

    /// <summary>Where requests for lessons on paper go; empty when the installation sends none.</summary>
    public static string ContactEmail => Installation.Settings["paperLessonsEmail"].AsText();

    static bool IsChild => Settings.UserAge < Features.GetInt("thresholdAge", 13);

    static Vec3 CloseCorner => new(ScreenWidth / 2 - 3.5f * padding, ScreenHeight / 2 - 3.5f * padding, ClosePosZ);

    public override string sceneName() => "paperInvite";

    public static void ClearState() => ShowMagnet = EngagementMode = ByButtonMode = false;

    /// <summary>Takes the mode over at once, so that it can't stay set however the screen ends.</summary>
    protected override void OnStart()
    {
        Dbg.Log($"byButtonMode:{ByButtonMode} engagementMode:{EngagementMode} showMagnet:{ShowMagnet} TotalProgress:{TotalProgress}");
        bool hasModes = !(Settings.isDeveloperMode && Settings.AutoTestSysScenes);
        (isMagnetOnly, isSectionDone) = (ShowMagnet, EngagementMode && hasModes);
        slideNum = slideMinNum = ByButtonMode && hasModes ? FirstSlideByButton : 0;
        slideMaxNum = isSectionDone ? 1 : LastSlide;
        response = isMagnetOnly ? "magnet" : isSectionDone ? "engagement" : "";
        ClearState();
    }

    protected override void SetBubbles(Task.Area area, int index) => area.oArea?.Destroy();

    protected override void InitScene()
    {
        background = SetStage("Textures/evening");
        background?.LocalPosition = background.LocalPosition.WithX(BackgroundX(slideNum));
        backBtn = AddCloseButton("buttonBack", Object, CloseCorner, () => Close(response == "" ? "back" : response));
        BuildSlides();
        TakeFigures();
        if (isMagnetOnly) ShowMagnetSlide();
        else ShowFirstSlide();
        _loaded = true;
    }

    protected override void OnFrame()
    {
        if (!InitBaseTaskUpdate(isUpdateHelper: false)) return;
        idleTime += Clock.Delta;
        FollowSwipe();
        if (slideNum == LastSlide && idleTime > SecondsUntilCloseOnPanel && !backBtn.Object.Active)
        {
            backBtn.Object.Active = true;
            Hide(backBtn).Object.ScaleTo(1, 0.2f);
        }
    }

    void ShowCloseButtonLater()
    {
        delayCo?.Stop();
        if (backBtn.Object.Active) delayCo = After(CloseDelay, () => backBtn.Object.ScaleTo(1, ButtonSeconds));
    }

    /// <summary>Notes which slide is shown, and says its line unless another slide comes first.</summary>
    void Announce(string slideName, string voiceKey, float delay)
    {
        (param, idleTime) = (slideName, 0);
        delayPlayCo?.Stop();
        delayPlayCo = After(delay, () =>
        {
            voiceOverAudio.MuteAll(false);
            Say(voiceKey);
        });
    }

    void Close(string answer)
    {
        if (!_loaded) return;
        StopSequences();
        CloseScene(false, answer, param, isRestart: true);
    }
}
