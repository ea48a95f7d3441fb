using Quendrix.Handlers;
using Quendrix.Models.Tasks;
using static Quendrix.Models.Results.TaskResult;

namespace Quendrix.TaskScripts;

/// <summary>After the last frame: the story is done, pays for its first viewing, and leads on.</summary>
public partial class TaskAnimatedStoryScript
{
    const float LastLookSeconds = 1, BadgeSeconds = 2.3f, WizardSeconds = 1.5f;

    Sequence? ending;
    DiamondReward? badge;

    bool ShowsBarAtEnd => task.gotoTaskId < 0 && task.flow != Task.Flow.Preroll;

    void EndStory()
    {
        endPlay = true;
        cast.StopSounds();
        VoiceOverDummy.HoldVoice();
        if (task.isWizard) RainStars();
        int reward = 0;
        if (task.isAnimatedStory && currStatus != Status.Done)
        {
            if (ShowsBarAtEnd && strip) SetDiamondsForSolving(diamondsRewardForAnimStory);
            else task.additionalPoints = 0;
            reward = task.additionalPoints;
            bShowStarScoreOnExit |= task.points > 0;
            currStatus = Status.Done;
        }
        ending = StartSequence(Finish(reward));
    }

    /// <summary>A last look, and the badge with the story's diamonds, come first.</summary>
    public override bool IsPraiseComing => base.IsPraiseComing || ending is { IsRunning: true } && !_PauseMoving;

    /// <summary>The child has gone back into the story.</summary>
    void CancelEnd()
    {
        if (endPlay && task.isAnimatedStory) StopCheckDoneWithDelayCo();
        if (endPlay) header?.Slide(!hideHeaderText);
        endPlay = lastFrameClickable = false;
        ending?.Stop();
        StopForwardNextTask();
        HideBadge();
    }

    void RainStars()
    {
        var stars = CustomParticles.CreateInstance(Object);
        stars.SetProperties(2.5f, 30, 50, new(0, -70));
        stars.Object.LocalPosition = new(0, 0.2813f * ScreenHeight, PauseCrystalZ);
        stars.Play();
    }

    IEnumerator<Wait> Finish(int reward)
    {
        if (!lastFrameClickable) yield return Wait.Seconds(LastLookSeconds);
        yield return Wait.Until(() => !_PauseMoving);
        // The counters come where the subtitles are.
        if (task.isAnimatedStory) header?.Slide(false);
        if (hasCollected && !task.noCongrats) DiamondScorePanel.Instance.UpdateScore();
        if (ShowsBarAtEnd && !IsMovieMode)
        {
            _NavigationBar?.SetVisible(true);
            strip?.Show(AnimStoryProgress.ShowMode.up);
        }
        if (reward > 0)
        {
            badge = DiamondReward.Create(objectsTrf, new(0, 0, scoreFlyPosZ), reward);
            yield return Wait.Seconds(BadgeSeconds);
            HideBadge();
        }
        strip?.SetProgress(100);
        ShowEndCrystals();
        voiceOverAudio.DestroyAllAudioSrsOncePlay();
        yield return Wait.Until(() => !_PauseMoving);
        if (task.isAnimatedStory) yield return Wait.For(LeadOn());
    }

    IEnumerator<Wait> LeadOn()
    {
        frwButtonTScript?.SetCircleTimer(0, isDoBtnPingPong: true);
        if (task.flow == Task.Flow.Preroll && task.autoForwardDelay <= 0) task.autoForwardDelay = 0.01f;
        RunAnimOnStart();
        forceHideDonePanelForOldNav = true;
        NotifyOnNewAnswerGiven(true, isResultLoading: !isShowDonePanelOnDone);
        if (lastFrameClickable) (task.AutoForwardWhenDone, forwardEffectDelay) = (true, 0.1f);

        // A film that replies to an answer leads back to its question, whatever a touch has brought up.
        if (!isAutoTestingByHelper && task.gotoTaskId >= 0) _LessonNavigation?.GoForward(false);
        else if (!isAutoTestingByHelper) AnimHelper();
        if (isAutoTestingByHelper && IsMovieMode) _LessonNavigation?.GoForward(false);
        else if (task.isWizard)
        {
            yield return Wait.Seconds(WizardSeconds);
            _LessonNavigation?.GoHome();
        }
        else if (task is { AutoForwardWhenDone: true, noCongrats: true }) TryForwardNextTask();
    }

    void HideBadge()
    {
        if (badge is { } shown && shown) shown.AddScoreAndHide(shown.Object.Destroy);
        badge = null;
    }
}
