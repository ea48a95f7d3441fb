using System.Globalization;
using static Quendrix.TaskScripts.MemoryGame;

namespace Quendrix.TaskScripts;

/// <summary>Memory cards: they are shown for five seconds and turned over, and the child finds the pairs against the clock.</summary>
public sealed partial class TaskChooseAnswersImagePairsScript : TaskChooseAnswersScript
{
    const string HandScript = "pause(0.2);move1(0.7);clreal(0.4);move2(0.4);clreal(0.4)";

    const float MissSeconds = 1, LongestVoiceWait = 10;

    readonly ArrowReminder arrow = new();
    MemoryGame game = null!;
    MemoryBadge badge = null!;
    Sequence? timeUpVoice, resolving;

    /// <summary>How long the countdown has waited for the voice that explains the game; it doesn't stop for one that comes later.</summary>
    float voiceWait;

    static bool AreCardsCovered => BibleHintPanel.IsOpen || DonePanel.IsOpen;

    protected override void SetOnStart()
    {
        task.AnswerStarsCount = answers.Count / 2;
        isCanAnimHelper = false;
        string scaleText = Features.GetString("imagePairsPlayTimeScale", "1.0");
        float scale = float.TryParse(scaleText, NumberStyles.Float, CultureInfo.InvariantCulture, out float number) && number > 0 ? number : 1;
        game = new([.. answers.Select(answer => answers.IndexOf(answer))], Settings.LevelOfDifficulty, answerTxts.All(text => text != ""), scale);
    }

    protected override void UpdateThis()
    {
        var before = game.Phase;
        if (before == Phases.TimedOut && !IsAnyPanelOpen) arrow.Update(isEnd: timeUpVoice is not { IsRunning: true });
        if (before is Phases.Won or Phases.TimedOut) return;
        if (voiceWait < LongestVoiceWait && IsQuestionSpoken) voiceWait += Clock.Delta;
        else
        {
            voiceWait = LongestVoiceWait;
            if (!AreCardsCovered && !HandHelper.IsOwed) game.Pass(Clock.Delta);
        }
        badge.ShowClock();
        if (game.Phase != before) FlipAll(faceup: game.Phase == Phases.TimedOut);
        if (game.Phase == Phases.Playing) base.UpdateThis();
        if (game.Phase != Phases.TimedOut) return;
        (currStatus, task.additionalPoints) = (TaskResult.Status.Done, 0);
        frwButtonTScript?.SetCircleTimer(0, isDoBtnPingPong: true);
        StopHintHelper();
        badge.ShowTimeUp();
        timeUpVoice = StartSequence(EncourageData.PlayNextEncourageIe("[quiz]time-up"));
    }

    /// <summary>Cards are turned, not picked.</summary>
    protected override void SelectButton(int idx, bool isLoad) { }

    protected override void ClickUpItemEffect(int idx, bool isClickOutsideButton)
    {
        if (isClickOutsideButton) return;
        BibleHintPanel.CloseIfOpen();
        // A quick child turns the next card while the second of a pair is still turning.
        if (!game.IsMiss) ResolveMove();
        if (!game.Turn(idx)) return;
        FlipCard(idx, faceup: true);
        if (game.Second is not null) resolving = After(FlipSeconds + (game.IsMiss ? MissSeconds : 0), ResolveMove);
    }

    void ResolveMove()
    {
        if ((game.First, game.Second) is not (int first, int second)) return;
        resolving?.Stop();
        if (!game.Resolve())
        {
            FlipCard(first, faceup: false);
            FlipCard(second, faceup: false);
            return;
        }
        foreach (var item in new[] { Item(first), Item(second) })
        {
            item.isMarked = true;
            item.Object.PunchScale(new(0.15f, 0.15f, 0), 0.4f);
        }
        if (answers[second].imageSoundPath != "") PlayImageSound(Item(second));
        else soundControl?.PlayBell();
        CheckAllCorrect(isLoad: false);
    }

    protected override bool CheckAllCorrect(bool isLoad)
    {
        SelectedAnswCount = game.PairsFound;
        forceHideDonePanelForOldNav = !choiceSingle && task.allAnswersCorrect;
        if (game.Phase == Phases.Won) StartSequence(ShowScore());
        else NotifyOnNewAnswerGiven(false, isLoad);
        return game.Phase == Phases.Won;

        IEnumerator<Wait> ShowScore()
        {
            yield return Wait.For(badge.FinalScoreCount());
            NotifyOnNewAnswerGiven(true, isLoad);
        }
    }

    protected override void OnClickCheckMarkBtn()
    {
        if (IsLoaded) task.additionalPoints = game.Reward;
    }

    public override void SaveResult()
    {
        if (!IsLoaded) return;
        // A child who leaves while the score is counted has won all the same.
        if (game.Phase == Phases.Won) (currStatus, task.additionalPoints) = (TaskResult.Status.Done, game.Reward);
        SaveCurrentResult(new TaskChooseAnswersResult(task.taskId) { currentBestResult = game.Reward });
    }

    /// <summary>A game that is over stays so; any other begins anew, without answer stars.</summary>
    protected override void LoadResult()
    {
        if (result is null) return;
        currStatus = result.status;
        if (currStatus == TaskResult.Status.Done) selectedAnswCount = result.selectedAnswCount;
    }

    protected override bool AnimHelperT(int targetAnswerIdx)
    {
        int card = game.First ?? targetAnswerIdx;
        HandHelper.Instance.AnimHelper(answerObjects[card].Position, answerObjects[game.PartnerOf(card)].Position, Vec3.Zero, HandScript);
        return true;
    }
}
