/*
 * Leads from the phone sliding in, through the star game, to a request for stars or a review, and
 * on to the store, a feedback dialog or home. InitScene builds the parts hidden and starts
 * SlideIn, which begins the game or, with the feature simplifiedRateScene, goes straight to Ask.
 * Ask ends the game and brings up the yes and no buttons. A first no may set isFeedbackAsked, and
 * from then on yes opens the feedback dialog instead of the store. request marks that Ask has run,
 * and isSelectGive that the store was chosen.
 */
using System.Globalization;
using Quendrix.Utils;

namespace Quendrix;

/// <summary>Asks for a rating in the store, after a game of catching five stars. Who says no is asked for a few words instead.</summary>
public sealed partial class RateScreen : PhoneScene
{
    const float FadeSeconds = 0.3f, SmileSeconds = 2;

    BubbleUI_Script girlBubble = null!;
    ButtonS_UI skipButton = null!, yesButton = null!, noButton = null!;
    Sequence? smile, request;
    bool isSkipped, isFeedbackAsked, isSelectGive;

    public override string sceneName() => "rate";

    /// <summary>
    /// Turns true in OpenStore, behind the adult gate, so a yes that stops at the gate doesn't
    /// count as leaving.
    /// </summary>
    protected override bool HasLeftForOutside => isSelectGive;

    protected override void InitScene()
    {
        if (!BuildPhone(picturesNeeded: 2, depth: 0.84f, figureScale: 0.278f)) return;
        Put(character?.Object, phone, Scaled(-8, -128, -3));
        Play(character, "0_idle");
        BuildStars();

        float yesY = 55 - PhoneSize.Y / 3;
        // Skip lies just 36 units below the yes button and in front of it. They don't meet,
        // because StopCatching shrinks Skip before Ask pops up yes.
        skipButton = AddTextButton("Skip", "SKIP", 270, new(0, yesY - 36, -12), ButtonColors.Blue, Skip);
        yesButton = AddTextButton("Yes", "GIVE", 300, new(0, yesY, -3), ButtonColors.Blue, OnYes);
        noButton = AddTextButton("No", "NO", 270, new(0, yesY - 1.2f * padding - 64, -5), ButtonColors.Red, OnNo);

        girlBubble = BubbleUI_Script.Create(TextOf("BUBBLE1"), new(320, 140), "GirlBubble", phone, tailXpos: 70, padding: new(padding),
            spriteResurcePath: "Textures/white_bubble", bgColor: Color.White, textColor: ColorUtils.Ink, textShadowColor: new(1, 1, 1, 0));
        girlBubble.ForceSetFontSize(40, 10);
        girlBubble.Object.LocalPosition = new(0, PhoneSize.Y / 2 - 180, -4);
        // A fade of zero seconds hides the bubble at once; Tell fades it in.
        girlBubble.DoFade(0, 0);
        StartSequence(SlideIn());
        _loaded = true;
    }

    ButtonS_UI AddTextButton(string name, string key, float width, Vec3 place, ButtonColors color, Action press) =>
        Hide(AddButton(name, phone, place, ButtonTypes.NoIcon, color, press, new(width, 64), TextOf(key)));

    IEnumerator<Wait> SlideIn()
    {
        // The move runs beside the sequence: the phone rises for 0.55 seconds and settles a tenth
        // of the screen lower at 0.85, while the title already comes at 0.7.
        phone.MoveLocallyTo(Axis.Y, 0, 0.55f).Then(() => phone.MoveLocallyTo(Axis.Y, -0.1f * ScreenHeight, 0.3f));
        yield return Wait.Seconds(0.6);
        StartSequence(Sway(reach: 50, speed: new(20, -8), unitsPerDegree: 20));
        yield return Wait.Seconds(0.1);
        ShowTitle(0.5f);
        yield return Wait.Seconds(0.2);
        PopUp(closeButton.Object, 0.5f);
        if (Features.HasFlag("simplifiedRateScene"))
        {
            Ask(isReview: true);
            yield break;
        }
        yield return Wait.Seconds(0.6);
        Tell(TextOf("BUBBLE1"), soundControl?.bubbleApear);
        yield return Wait.Seconds(0.2);
        Say("BUBBLE1");
        yield return Wait.Seconds(0.5);
        // The waits add up to 2.2 seconds, and Fly pauses 0.8 more, so the first star comes after
        // about 3 seconds and the hint some 4 seconds later.
        StartCatching();
    }

    protected override void OnFrame()
    {
        // The base update stands first so that it runs in every frame, whether or not the star is
        // pressed. "StarFly" is the name BuildStars gives the star, and must match it.
        if (InitBaseTaskUpdate(isUpdateHelper: false) && IsPressed("StarFly")) Catch();
    }

    /// <summary>Shows a text in the girl's bubble.</summary>
    void Tell(string text, AudioClip? sound = null)
    {
        if (sound is not null) PlaySound(sound);
        girlBubble.BubbleAllUpdate(text, bNotSetPos: true);
        girlBubble.DoFade(1, FadeSeconds);
    }

    void Smile()
    {
        // Without this, the timer of an earlier smile would cut the new one short.
        smile?.Stop();
        Play(character, "1_smile");
        smile = After(SmileSeconds, () => Play(character, "0_idle"));
    }

    /// <summary>The girl takes a pose with the first animation, and holds it with the second.</summary>
    void Pose(string first, string second)
    {
        smile?.Stop();
        // The second animation starts 0.1 seconds before the first ends, so that no gap shows. The
        // timer shares its field with Smile, so a pending return to idle can't break the pose.
        // Without a figure nothing is timed.
        if (Play(character, first) is { } taking) smile = After(taking.End - 0.1f, () => Play(character, second));
    }

    void Skip()
    {
        // The request has already begun, through an earlier press or the fifth star.
        if (request is not null) return;
        isSkipped = true;
        // The slots light up without a catch, so the request looks the same as after a won game.
        foreach (var slot in slots) slot.FadeTo(1, 0.5f);
        Ask(isReview: true);
    }

    void Ask(bool isReview)
    {
        // The star has to go first, or its large collider could take presses meant for the
        // buttons.
        StopCatching();
        Pose("2_thumb", "3_thumb");
        request = StartSequence(Steps());

        IEnumerator<Wait> Steps()
        {
            yield return Wait.Seconds(0.3);
            // A review gets another caption and skips the praise, so yes pops up after 1 second
            // instead of 2.3. The no button follows 0.2 seconds later in both cases.
            if (isReview) yesButton.ButtonCaptionText = TextOf("REVIEW");
            else
            {
                Tell(TextOf("WELLDONE"), soundControl?.lessonFinishedClip);
                yield return Wait.Seconds(1.3);
            }
            string key = isReview ? "GIVEREVIEW" : "GIVESTARS";
            // After a won game the praise has just played its own sound, so this text comes
            // without one.
            Tell(TextOf(key), isReview ? soundControl?.bubbleApear : null);
            yield return Wait.Seconds(0.25);
            Say(key);
            yield return Wait.Seconds(0.45);
            PlaySound(soundControl?.dragSound);
            PopUp(yesButton.Object, 0.45f);
            yield return Wait.Seconds(0.2);
            PlaySound(soundControl?.dragSound);
            PopUp(noButton.Object, 0.52f, 0.89f);
        }
    }

    void OnNo()
    {
        // Once the store was chosen, a late no must not close the scene with another result.
        if (isSelectGive) return;
        // Without a server nobody would read the feedback.
        if (isFeedbackAsked || !Backend.HasServer)
        {
            CloseScene(false, "no", "", false);
            return;
        }
        // From here a second no closes the scene, and yes leads to the dialog.
        isFeedbackAsked = true;
        Tell(TextOf("BUBBLE4"), soundControl?.bubbleApear);
        yesButton.ButtonCaptionText = TextOf("FEEDBACK");
        Pose("4_ask", "5_ask");
        Say("BUBBLE4");
        // Uneven times make the stars go out one by one. Zip ends with the shorter list, so a
        // sixth slot without a time of its own would stay lit.
        foreach (var (slot, seconds) in slots.Zip([0.7f, 1.2f, 0.5f, 1.7f, 0.9f])) slot.FadeTo(0, seconds);
    }

    void OnYes()
    {
        if (isFeedbackAsked) OpenFeedback();
        else if (!isSelectGive) Captcha.AskBefore(OpenStore);
    }

    void OpenStore()
    {
        // The gate calls back later, when the scene may already be gone.
        if (!this) return;
        isSelectGive = true;
        SayThanks(2.9f);
        voiceOverAudio.StopAudio();
        // The report tells a skipped game ("review") from the rest ("stars").
        ActionOnScene(true, isSkipped ? "review" : "stars");
    }

    void OpenFeedback()
    {
        oHeaderArea?.Active = false;
        // A second press while a dialog is open must not stack another on top.
        if (CustomDialog.isInstance) return;
        var dialog = ReportDialog.Instance.CreateObj(Object, new(0.9f * DialogParts.ScreenBreadth, 0.7f * ScreenHeight),
            new(0, 0, inputDialogPosZ), TextOf("INPUTHERE"), TextOf("SEND"), Localization.Translate("Cancel"), "RateScreen:");
        // Just the length of the typed text goes on to the scene's closing report.
        dialog.SubscribeToOkButtonClick(() => StartSequence(LeaveAfterFeedback(dialog.Text.Length.ToString(CultureInfo.InvariantCulture))));
        Say("INPUTHERE");
    }

    /// <summary>A helping answer opens the store page, so it needs the adult gate. Closing the gate leaves without the store.</summary>
    IEnumerator<Wait> LeaveAfterFeedback(string typedLength)
    {
        _loaded = false;
        // The message that tells whether the text has arrived would cover the gate.
        yield return Wait.Seconds(FadeSeconds);
        yield return Wait.Until(() => !IsLoadingIndicatorSimpleShown && MessageBox.isInstances() == 0);
        // Both ways close the scene; they differ in the result, which is true only when the gate
        // was passed.
        Captcha.AskBefore(() => Leave(isHelping: true), onClosed: () => Leave(isHelping: false));

        void Leave(bool isHelping)
        {
            if (this) CloseScene(isHelping, "feedback", typedLength, false);
        }
    }

    protected override void ShowThanks() => Tell(TextOf("THANKS"));

    protected override void OnReturn() => SayThanks(1.4f);
}
