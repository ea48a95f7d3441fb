using static Quendrix.Models.Results.TaskResult;

namespace Quendrix.TaskScripts;

/// <summary>Shows a child who makes no progress where help is: the hint button pulses, and the hand points at it or at the Bible.</summary>
public partial class TaskScript
{
    const float BibleHandDepth = -300;

    /// <summary>The screen plays by itself, so nobody is nudged.</summary>
    public virtual bool isAutoPlayEnabled { get; protected set; }

    /// <summary>How often the hand has pointed; at even counts it goes to the Bible icon.</summary>
    public int bibleHintHelpsCount;

    readonly HintTimers hintTimers = new();
    bool isHintButtonPingPong, isSetCorrectAswr;

    static ButtonS? HintButton => _NavigationBar?.HintButtonScrt is { } button && button ? button : null;

    /// <summary>Not while a finger is down: the hand brings its own input, which would take away what the child is dragging.</summary>
    bool MayNudge => isCanAnimHelper && currentTask is { isAnimatedStory: false } && currStatus != Status.Done && !isCorrectAllAnswers
        && !IsMovieMode && !isAutoPlayEnabled && !HandHelper.isInAutoTest && !HandHelper.isAnimation && !InputS.IsTouched
        && HintButton is { Enabled: true } && !IsAnyPanelOpen;

    protected bool IsAnyPanelOpen => IsShownHintsPanel || NaviPanel.IsOpen
        || DonePanel.IsInstance && !DonePanel.Instance.IsPanelHidden
        || BibleHintPanel.IsInstance && !BibleHintPanel.Instance.IsPanelHidden;

    /// <summary>The child did something right: the wait for the next nudge begins anew.</summary>
    public void SetCorrectnessTimer()
    {
        isSetCorrectAswr = true;
        hintTimers.RestartHand();
    }

    /// <summary>Ends a nudge that is being shown, and restarts the timers.</summary>
    public void StopHintHelper()
    {
        StopHintButtonPulse();
        if (HandHelper.isSceneObject && HandHelper.Instance.isHintHelper)
        {
            HandHelper.AnimHelperStop();
            HandHelper.Instance.isHintHelper = false;
        }
        ResetTimers();
    }

    protected void ResetTimers() => hintTimers.Reset(isBibleFirst: currentTask is { isBibleHintPanel: true } && bibleHintHelpsCount < 1);

    void UpdateNudges()
    {
        if (!MayNudge) return;
        bool isReading = MessageBox.isInstances() > 0;
        if (isReading || isSetCorrectAswr)
        {
            StopHintButtonPulse();
            isSetCorrectAswr = false;
            hintTimers.RestartPulse();
        }
        if (hintTimers.IsPulseDue(Clock.Delta) && HintText != "" && !isHintButtonPingPong)
        {
            HintButton?.DoPingPong(0.8f, 21, doIcon: false);
            isHintButtonPingPong = true;
        }

        if (isReading || HintsPanel.IsInstance && !HintsPanel.Instance.IsPanelHidden) hintTimers.RestartHand();
        if (hintTimers.IsHandDue(Clock.Delta)) PointAtHelp();
    }

    void StopHintButtonPulse()
    {
        if (isHintButtonPingPong) HintButton?.StopPingPong();
        isHintButtonPingPong = false;
    }

    void PointAtHelp()
    {
        bool atBible = BibleHintPanel.IsInstance && !AppConfig.hintHelperBtnAnimOnly && bibleHintHelpsCount % 2 == 0;
        bibleHintHelpsCount++;
        HandHelperHelps(atBible ? BibleHintPanel.Instance.BibleIconPos : _NavigationBar!.HintButtonPos, atBible);
    }

    void HandHelperHelps(Vec3 pos, bool isBibleHintPanel)
    {
        HandHelper.IsTaskHelper = false;
        if (IsDisableHandHelper) return;
        isHelperAnimated = true;
        if (isBibleHintPanel) PointAtBible(pos);
        else TapHintButton(pos);
        HandHelper.Instance.isHintHelper = true;
    }

    static void PointAtBible(Vec3 icon)
    {
        var hand = HandHelper.Instance;
        var beside = icon - new Vec3(HandHelper.size.Y, 0);
        hand.Show(new(0, 0, BibleHandDepth), Rotation.None);
        PlayNudge("move1(0.5);clreal(0.1);move2(0.5);call(end)", beside, beside - new Vec3(0, HandHelper.size.Y / 2));
        hand.Object.TurnTo(new(0, 0, -90), Settings.AccelerateTest ? 0.1f : 1);
    }

    /// <summary>The hand appears upside down and over the button already: on its way there it would point at answers.</summary>
    static void TapHintButton(Vec3 button)
    {
        var (width, height) = (HandHelper.size.X, HandHelper.size.Y);
        HandHelper.Instance.Show((button + new Vec3(-width / 2, 0.75f * height)).WithZ(handPosZ), Rotation.FromEuler(new(0, 0, -180)));
        PlayNudge("move1(0.5);clreal(0.5);clreal(0.5);call(end)", button + new Vec3(-width, height));
    }

    static void PlayNudge(string script, Vec3 first, Vec3 second = default) =>
        HandHelper.Instance.AnimHelper(first, second, Vec3.Zero, script, returnToStartAndStop: false, _ => HandHelper.AnimHelperStop());
}
