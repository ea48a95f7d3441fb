/*
 * Runs a drag frame by frame, with dragged as the state: null while nothing is held, set by PickUp
 * and cleared by PutBack. OnFrame starts a drag through Press, moves the item, marks the blank
 * beneath it and ends in Drop or PutBack. Drop lets the rules judge the answer before the items,
 * text and score are brought up to date. AnimHelper points the hand at an answer and the open
 * blank it fits.
 */
using static Quendrix.TaskScripts.BlankRules;

namespace Quendrix.TaskScripts;

/// <summary>Picking answers up and dropping them, by the child and by the hand.</summary>
public sealed partial class TaskFillBlanksScript
{
    const string HandScript = "move1(0.5);down(0.5);move2(0.5);upreal(0.1);pause(0.3);move1(0.5);upfake(0.1)";
    const float SmokeSeconds = 0.1f, SmokeDepth = -10;

    AnswerItem? dragged;

    protected override void OnFrame()
    {
        // Scrolling is updated only while nothing is held, and a frame that scrolls starts no
        // drag.
        bool isScrolling = IsLoaded && !_pause && dragged is null && text.Sheet.UpdateScrolling();
        if (!InitBaseTaskUpdate())
        {
            // A held answer goes home when the base update refuses the frame; otherwise it would
            // hang where it was.
            PutBack();
            return;
        }
        isCanAnimHelper = dragged is null;
        if (dragged is null && !isScrolling && InputS.GetMouseButtonDown(0)) Press();
        // Press may just have set dragged, so a new item follows the pointer in the same frame.
        if (dragged is not { } item) return;

        InputS.HoldPointer();
        item.Object.Position = posDrag.WithZ(item.Object.Position.Z);
        var target = text.Under(item.Bounds);
        item.IsOverBlank = target is not null;
        foreach (var box in text.Boxes) box.isStay = box == target;
        if (InputS.GetMouseButton(0)) return;
        // A drop needs a real release over an open blank. A cancelled touch, or a button that is
        // up without a release in this frame, sends the item home.
        if (target is not null && InputS.GetMouseButtonUp(0) && !InputS.WasCancelled) Drop(item, target);
        else
        {
            PutBack();
            soundControl?.PlayNewAudioOnce(soundControl.dragSound);
        }
    }

    void Press()
    {
        if (Touched?.Get<AnswerItem>() is { } item) PickUp(item);
        else if (text.Sheet.Touched(posMouse)?.Get<HideTextScript>() is not { blank.isDone: false } box) return;
        else if (rules.Mode == TaskMode.OnlyRightAnswers) box.ShowScore(1.5f);
        else if (box.blank.iconIdx >= 0)
        {
            // TakeOut runs before PickUp, so the answer is free again when the items are counted.
            // An answer used once goes from 0 left to 1, the held one.
            PickUp(items[TakeOut(box.blank)]);
            text.UpdateText();
        }
    }

    void PickUp(AnswerItem item)
    {
        dragged = item;
        item.PickUp();
        ShowItems();
        soundControl?.PlayNewAudioOnce(soundControl.buttonClickDown);
    }

    void PutBack(bool glides = true)
    {
        if (dragged is null) return;
        dragged.GoHome(glides);
        dragged = null;
        foreach (var box in text.Boxes) box.isStay = false;
        ShowItems();
    }

    void Drop(AnswerItem item, HideTextScript box)
    {
        bool isRight = rules.Drop(item.idx, box.blank), isSentBack = !isRight && rules.Mode == TaskMode.OnlyRightAnswers;
        // This follows rules.Drop so that ShowItems counts the answer as used. Only a rejected
        // answer glides; one that stays in the blank has its item home at once.
        PutBack(glides: isSentBack);
        if (isSentBack)
        {
            // The score is already lowered: a blank worth 3 now shows 2. At 0 the badge shows only
            // briefly.
            box.ShowScore(box.blank.score > 0 ? 2 : 0.65f);
            soundControl?.PlayNewAudioOnce(soundControl.failureClip);
            return;
        }

        // Places the boxes anew, so this comes before Reward reads the box's position.
        text.UpdateText();
        if (isRight) Reward(box, rules.Answers[item.idx].Entry.voiceOverPath);
        else soundControl?.PlayNewAudioOnce(soundControl.smallHit);
        if (isRight || AppConfig.forceFinalizingTask) CheckAllCorrect(isLoad: false);
        if (isRight) SaveProgress();
    }

    void Reward(HideTextScript box, string voicePath)
    {
        int score = box.blank.score;
        // True when no wrong try has cost anything. If the full score is 0, each right answer
        // counts as full but pays nothing.
        bool isFull = score == scoreForRightAnswer;
        box.Close();
        if (score > 0)
        {
            AddTaskAdditionalScore(score);
            DiamondScorePanel.Instance.AddAdditionalScore(score);
            ScoreFly.Show(Object, $"+{score}", box.Object.Position, color: isFull ? new Color(1, 0, 0) : default);
        }
        if (isFull) soundControl?.PlayNewAudioOnce(soundControl.bonusEarned);
        else soundControl?.PlayBell();

        StopHintHelper();
        pEmitter.Object.Position = box.Object.Position + new Vec3(0, 0, SmokeDepth);
        pEmitter.Play();
        After(SmokeSeconds, pEmitter.Stop);
        if (voicePath != "") playVoiceover4Answer(voicePath);
    }

    public override bool AnimHelper()
    {
        if (!base.AnimHelper() || FirstOpenBox is not { } target) return false;
        // Each open blank needs an answer in the rules, as -1 would throw when the number left is
        // looked up.
        int answer = rules.AnswerFor(target.blank.correctText);
        if (rules.HowManyAnswersLeft(answer) == 0 && Array.Find(rules.Blanks, blank => blank.iconIdx == answer && !blank.isDone) is { } wrong)
        {
            // The answer lies in a wrong blank, which may be scrolled out of sight: the hand takes it from its home.
            TakeOut(wrong);
            text.UpdateText();
            ShowItems();
        }
        // The positions are read inside the callback because scrolling moves the target.
        text.Sheet.ScrollTo(target.Object,
            () => HandHelper.Instance.AnimHelper(items[answer].HomePosition, target.Object.Position, Vec3.Zero, HandScript));
        return true;
    }

    protected override void OnInterruptHelper() => PutBack();
}
