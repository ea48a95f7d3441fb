/*
 * Takes a hint from the press on its card to the payment. OnPress sorts out what can't be taken
 * now, ShowHintDescription asks about the price or skips the question, and Accept shows the hint
 * and slides the panel away. Take charges and counts a hint only once Show reports that something
 * was shown; the hand reports later, through its own callback.
 */
using Quendrix.TaskScripts;
using static Quendrix.Localization;

namespace Quendrix;

// A free hint opens at once; one with a price asks first.
public partial class HintsPanel
{
    const float PointAtForwardDelay = 0.2f;

    static readonly Color priceColor = new(0, 1, 1);

    /// <summary>
    /// The box opened last. The panel's OnDestroy clears its handlers and hides it, so a box that
    /// calls back into the panel belongs here.
    /// </summary>
    MessageBox? messageBox;

    static Vec2 BelowScreen => new(0, -ScreenHeight / 2 - padding);

    void OnPress(HintButtonHelper card)
    {
        // A press counts only while the panel is shown or rising, and not when it ends a scroll of
        // the row.
        if (!taskScript || State is not (StateOfShow.Shown or StateOfShow.Showing) || scroller && scroller.didScrolling) return;
        bool isSolved = taskScript.currStatus == TaskResult.Status.Done || taskScript.isCorrectAllAnswers;
        switch (card.Hint.name)
        {
            // With the task solved there is nothing left to point at, so the hand shows the way
            // forward and nothing is charged.
            case HintButtonName.HelpHand when isSolved:
                _LessonNavigation?.AnimHelperToFwd(PointAtForwardDelay, false);
                break;
            case HintButtonName.HelpHand:
                ShowHintDescription(card, taskScript);
                break;
            case HintButtonName.FirstLetter:
                // Being done goes before the cooldown, and an empty refusal lets the question
                // offer the hint.
                ShowHintDescription(card, taskScript,
                    isSolved || !taskScript.HasTaskHintsEffect ? Translate("Done")
                    : card.IsCoolingDown ? Translate("HoldOn") + "\n" + Translate("CoolDownNeed") : "");
                break;
            default:
                HandHelper.AnimHelperStop();
                if (taskScript.taskMessageBox is not { IsAlive: true, IsShown: true }) ShowHintDescription(card, taskScript);
                break;
        }
    }

    /// <param name="refusal">Why it can't be bought now; empty when it can.</param>
    void ShowHintDescription(HintButtonHelper card, TaskScript screen, string refusal = "")
    {
        int price = card.Hint.score;
        if (price < 1)
        {
            Accept(card, screen);
            return;
        }
        // Charges of the running task are not in the total yet, so they are added here. With a
        // total of 10, -4 in the task and a price of 7, 6 is left and the hint is refused. This
        // reason replaces one passed in.
        if (Scores.TotalAdditionalScores + screen.TaskAdditionalScoreForGlobal < price) refusal = Translate("NotEnoughPoints");
        string text = refusal != "" ? refusal : $"{Translate("OpenHintFor")}\n{price}#d#";
        messageBox = MessageBox.ShowAsPanel(text, BelowScreen, new(0, NaviBarTopYPos + Size.Y), modeStr: card.Mode,
            buttonName: refusal == "" ? Translate("Open") : "");
        messageBox.OnClickOk = _ => Accept(card, screen);
        card.HighlightWith(messageBox);
        DiamondScorePanel.Instance.SetVisibilityMode(ScorePanel.VISIBLE_ON_NEW_SCORE);
        DiamondScorePanel.Instance.AddAdditionalScore(0);
    }

    void Accept(HintButtonHelper card, TaskScript screen)
    {
        // The question may be answered after the panel or the task is gone.
        if (!this || !screen) return;
        bool isShown = Show(card, screen);
        // Help text leaves the panel in ChildShown, which the box's OnClose looks for in ShowText;
        // other hints hide it fully.
        AnimToHidePanel(SlideSeconds, card.Hint.name == HintButtonName.HelpText ? StateOfShow.ChildShown : StateOfShow.Hidden);
        if (isShown) Take(card.Hint.score, card.Mode, screen, card.Object.Position);
    }

    /// <summary>The child got the hint: it is paid and counted.</summary>
    /// <param name="place">Where the price rises from, in the world.</param>
    static void Take(int price, string mode, TaskScript screen, Vec3 place)
    {
        // A free hint skips the charge but still counts for the achievement and the task.
        if (price > 0) Charge(price, screen, place);
        achievementHandler?.UnlockAchievement(AchievementsIds.FirstHintUsed);
        screen.HintRequested(mode);
    }

    /// <returns>False when there was nothing to show. The hand is taken only when it gets there.</returns>
    bool Show(HintButtonHelper card, TaskScript screen)
    {
        var hint = card.Hint;
        switch (hint.name)
        {
            case HintButtonName.BibleHint:
                return BibleHintPanel.Open("hint", "", BibleText.ReferenceIn(hint.text));
            case HintButtonName.HelpHand:
                // Returning false keeps Accept from charging; the payment waits for onGiven, and
                // the price then rises from the fingertip.
                screen.ShowHandHint(card.Object.Position, onGiven: () =>
                    Take(hint.score, card.Mode, screen, HandHelper.Instance.GetFingerPointPos()));
                return false;
            case HintButtonName.FirstLetter:
                // The child may have typed them while the question was open.
                if (!screen.HasTaskHintsEffect) return false;
                // The card's cooldown and the effect in the task run for the same hint.timer
                // seconds.
                card.StartCooldown();
                screen.StartTaskHintsEffect(hint.timer);
                break;
            default:
                ShowText(hint, screen);
                break;
        }
        return true;
    }

    void ShowText(HintProp hint, TaskScript screen)
    {
        bool isFirstHelp = hint.name == HintButtonName.HelpText;
        messageBox = MessageBox.ShowAsPanel(hint.text, BelowScreen, new(0, NaviBarTopYPos + padding),
            modeStr: isFirstHelp ? "FirstHelp" : "FriendHelp");
        messageBox.OnClose = _ =>
        {
            // Only if the panel still waits behind the text, as it may have changed state since.
            if (State == StateOfShow.ChildShown) AnimToHidePanel(0);
            if (isFirstHelp && screen) screen.ShowFirstHelpEffect(0);
        };
    }

    /// <summary>The total follows when the task's result is saved.</summary>
    static void Charge(int price, TaskScript screen, Vec3 place)
    {
        ScoreFly.Show(_LessonScene?.Object, $"-{price}", place, color: priceColor);
        // Booked in the task as a negative score, which the price check in ShowHintDescription
        // reads back for the next hint.
        screen.AddTaskAdditionalScore(-price);
        DiamondScorePanel.Instance.HidePanel();
        DiamondScorePanel.Instance.AddAdditionalScore(-price);
    }
}
