/*
 * Runs the share invitation from the phone's arrival to the handover to the outside. SlideIn sets
 * hasArrived, which lets the icon be dragged and the helping hand appear. A sent icon ends in
 * ShowGate, and a right answer there starts Celebrate, which gives the reward, plays the jump and
 * then triggers the share action. isShared is set just before that action, and the jump track is
 * kept so that OnReturn can move it on.
 */
using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>
/// Invites parents to tell friends of the game: they push its icon up to a friend, and pass the gate. A child learns only how to
/// play on.
/// </summary>
public sealed partial class ShareScreen : PhoneScene
{
    const int Reward = 20;
    const float GatePosZ = -200, SecondsUntilGlitter = 5, SecondsBetweenHands = 7, CrossScale = 1.3f;

    TrackEntry? jump;
    bool hasArrived, isShared;

    public override string sceneName() => "share";

    protected override bool HasLeftForOutside => isShared;

    protected override void SetBubbles(Task.Area area, int index)
    {
        // tailLeft is a percentage with 50 as the middle: 75 on an area 400 wide gives 95 units to
        // the right. Zero or less puts the tail in the middle.
        float tailX = task.tailLeft > 0 ? 0.95f * area.rect.Width * (task.tailLeft - 50) / 100 : 0;
        titleBubbleScript?.SetTail(true, task.tailTop, tailX, area.bgColor);
        base.SetBubbles(area, index);
    }

    protected override void InitScene()
    {
        if (!BuildPhone(picturesNeeded: 4, depth: 0.97f, figureScale: 0.475f)) return;
        Put(character?.Object, Object, Scaled(139, -58, -1));
        character?.Speed = 0.8f;
        Play(character, "3_seephone");
        BuildIcon();
        // Four pictures are required; this fifth one is optional.
        if (taskAnswerImageObjs.ElementAtOrDefault(4)) TakePicture(4, "GrownUps", phone, Scaled(84, 172, -4));
        StartSequence(SlideIn());
        _loaded = true;
    }

    IEnumerator<Wait> SlideIn()
    {
        yield return phone.MoveLocallyTo(Axis.Y, -0.2f * ScreenHeight, 0.65f);
        PlaySound(soundControl?.bubbleApear);
        ShowTitle(0.6f);
        float titleSeconds = Say(keyTitle);
        yield return phone.MoveLocallyTo(Axis.Y, -0.532f * ScreenHeight, 0.55f);

        // Until now OnLateFrame ignored the icon, because the phone it hangs on was still moving.
        hasArrived = true;
        PopUp(closeButton.Object, 0.5f, CrossScale);
        StartSequence(Sway(reach: 70, speed: new(30, -3), unitsPerDegree: 10));
        StartSequence(ShowHandNowAndThen());
        StartSequence(Glitter());
        yield return Wait.Seconds(titleSeconds);
        // A fast grown-up may have sent the icon while the title was spoken; the subtitle would
        // then come too late.
        if (!isSent) Say(keySubtitle);
    }

    IEnumerator<Wait> ShowHandNowAndThen()
    {
        while (!isSent && _loaded)
        {
            yield return Wait.Seconds(SecondsBetweenHands);
            yield return Wait.Until(() => !isDragged && !HandHelper.isAnimation);
            // Both waits take time in which the icon may be sent or the scene left, so the state
            // is tested again.
            if (!isSent && _loaded) ShowHelper(false);
        }
    }

    /// <summary>The hand points at the cross. How the icon is sent is for grown-ups, and isn't shown.</summary>
    public override void ShowHelper(bool isHint)
    {
        // An automatic test never gets the hand, and one that is already showing is stopped.
        if (HandHelper.isInAutoTest) HandHelper.AnimHelperStop();
        if (HandHelper.isInAutoTest || !hasArrived || isSent || IsDisableHandHelper) return;
        HandHelper.PointAt(closeButton.Object);
    }

    void ShowGate()
    {
        var gate = Captcha.Show(Localization.Translate("captcha_share_title"), Localization.Translate("captcha_share_note"), GatePosZ);
        gate.callbackBack = () => GoHome(false);
        // A wrong answer does nothing here; going back from the gate leads home.
        gate.callbackOk = isRight =>
        {
            if (isRight) StartSequence(Celebrate());
        };
    }

    /// <summary>The friend jumps, and the invitation goes out when he has landed. Without a figure it goes out at once.</summary>
    IEnumerator<Wait> Celebrate()
    {
        // A figure caught between 0.66 and 1.66 seconds of its animation enters the jump 0.33
        // seconds in; at any other time, or without a figure, the jump starts from 0.
        float offset = character?.Tracks.Current(0)?.Time is > 0.66f and < 1.66f ? 0.33f : 0;
        character?.Speed = 1.2f;
        jump = Play(character, "1_jump", loop: false);
        jump?.Time = offset;
        Say("THANKS");
        // The reward is saved before the share action, so it doesn't depend on the child coming
        // back.
        AddScoreAndSave(Reward);
        // jump is null when there is no figure to play it, and waiting on it would fail.
        if (jump is not null) yield return Wait.Until(() => jump.Time > 0.2f);
        SayThanks(4.5f);
        if (jump is not null) yield return Wait.Until(() => jump.Time > jump.End);
        isShared = true;
        ActionOnScene(true, "go_share");
    }

    protected override void ShowThanks() => titleBubbleScript?.BubbleAllUpdate(TextOf("THANKS"));

    protected override void OnReturn()
    {
        character?.Speed = 0.9f;
        jump?.Time = 1.9f;
        SayThanks(1.3f);
    }
}
