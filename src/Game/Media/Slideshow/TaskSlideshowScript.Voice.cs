using Quendrix.Handlers;

namespace Quendrix.TaskScripts;

/// <summary>Keeps slides, voice and timeline together: the slides follow the voice, and the voice follows the child.</summary>
public sealed partial class TaskSlideshowScript
{
    const float EndMargin = 0.05f, SingleSlideShare = 0.7f, Rest = 1, RestWithFigure = 10;

    /// <summary>The seconds for which autoplay still waits, since the child has touched something.</summary>
    float autoPlayWait;
    bool isVoiceOverFinished;

    static StreamingAudioSourceInterop? Voice => voiceOverAudio.audioSource is { duration: > 0 } voice ? voice : null;

    /// <summary>The voice's seconds; 0 without a voice.</summary>
    static float Duration => Voice?.duration ?? 0;

    bool HasTimes => Duration > 0 && task.slides.SkipLast(1).All(slide => slide.timestamp > 0);

    /// <summary>The length of the timeline. Without times each slide counts as one second of it.</summary>
    float Length => HasTimes ? Duration : task.slides.Length;
    float[] SlideEnds => [.. task.slides.Select((_, i) => EndOf(i))];

    float EndOf(int slide) => slide == task.slides.Length - 1 ? Length : HasTimes ? Math.Min(task.slides[slide].timestamp, Duration) : slide + 1;
    float StartOf(int slide) => slide > 0 ? EndOf(slide - 1) : 0;

    void AddTimeline(Picture?[] pictures)
    {
        animStoryProgress = AnimStoryProgress.CreateInstance(Object, disableCCBtn: true);
        (animStoryProgress.isTimeStampPointerIcon, animStoryProgress.isShowScoreOnClick) = (true, false);
        animStoryProgress.SetDiamondCustomTextures(pictures);
        animStoryProgress.DisableClickOnIndicator();
        animStoryProgress.SubscribeOnProgress((_, slide, _, _) =>
        {
            if (IsLoaded && !IsPaused && slide >= 0) TurnByHand(slide, SlideSeconds);
        });
    }

    /// <summary>Shows a slide that the child chose, and says its text from the beginning.</summary>
    void TurnByHand(int slide, float seconds)
    {
        ScrollToIdx(slide, seconds);
        isVoiceOverFinished = false;
        RestartAutoPlay(EndOf(slide) - StartOf(slide));
        if (HasTimes) Voice!.Play(StartOf(slide));
        else animStoryProgress.SetProgress(carousel.IsLast ? 100 : 100 * StartOf(slide) / Length);
    }

    void RestartAutoPlay(float delay) => autoPlayWait = delay + (figures is null ? Rest : RestWithFigure);

    void FollowVoice()
    {
        autoPlayWait -= Clock.Delta;
        if (Voice is not { } voice || voiceoverStartedTime == 0) return;
        float time = voice.HasEnded ? voice.duration : voice.time;
        if (HasTimes) animStoryProgress.SetProgress(100 * time / voice.duration);
        if (task.slides.Length == 1 && time >= SingleSlideShare * voice.duration) SetTaskDone();
        if (time < (HasTimes ? EndOf(CurrentIdx) : voice.duration) - EndMargin || carousel.IsMoving) return;

        bool goesOn = task.isAutoPlayEnabled && autoPlayWait <= 0 && !carousel.IsHeld;
        if (carousel.IsLast) EndNarration(goesOn);
        else if (!HasTimes) return;
        else if (!goesOn) VoiceOverDummy.HoldVoice();
        else
        {
            NeverSleep.SetNeverSleep();
            VoiceOverDummy.ReleaseVoice();
            ScrollToIdx(CurrentIdx + 1, SlideSeconds);
        }
    }

    void EndNarration(bool goesOn)
    {
        SetTaskDone();
        if (!goesOn || isVoiceOverFinished) return;
        isVoiceOverFinished = true;
        if (Features.HasFlag("disableJumpSlideShow")) return;
        // A figure leaves time to touch its parts.
        forwardEffectDelay = figures is null ? 1 : wasDoneAtStart ? 11 : 16;
        OnTaskFinishEffect(true);
    }
}
