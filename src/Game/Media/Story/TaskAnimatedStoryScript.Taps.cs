using Quendrix.Handlers;
using static Quendrix.Models.Results.TaskResult;

namespace Quendrix.TaskScripts;

/// <summary>The crystals of a story, the pictures that answer a tap, and the hand.</summary>
public partial class TaskAnimatedStoryScript
{
    const string PauseCrystalName = "pausealmaz";
    const int CrystalScore = 10;
    const float PauseCrystalZ = -30, PauseCrystalScale = 2;

    /// <summary>A frame ends on a crystal when that is nearer to the middle than this share of the screen's width.</summary>
    const float NearMiddle = 0.8f;

    readonly HashSet<string> tappedAnimations = [];
    CrystalScrt? pauseCrystal;
    StopReminder? reminder;
    double? clickPauseStart;
    bool hasCollected;

    bool IsWaitingForCrystal => isInternalPause && pauseCrystal && !pauseCrystal.isDone;

    /// <summary>The canvas has to stand unscaled in the middle.</summary>
    void PrepareCrystals()
    {
        CrystalScrt[] crystals = [.. cast.Crystals];
        foreach (var crystal in crystals)
        {
            crystal.CrystalScore = CrystalScore;
            crystal.SubscribeOnCristalClick((_, _, _) =>
            {
                // A figure's crystal pays once, and only in a story that is new.
                Collect(crystal, wasDoneAtStart ? 0 : crystal.CrystalScore);
                crystal.CrystalScore = 0;
            });
        }
        clickFrames = [.. Enumerable.Range(0, task.FramesData.Length).Where(frame =>
            crystals.Any(crystal => camera.ViewOf(frame, isStart: false).ToScreen(crystal.Object.Position).Length < NearMiddle * ScreenWidth))];
        (task.clickablePoints, task.clickedPointsCount, task.clicksTotalCount, task.clickAnimTime) =
            (crystals.Count(crystal => crystal.isClickAnim), 0, 0, 0);
    }

    void OfferCrystals(int stop)
    {
        cast.StopSounds();
        if (isClickAnimAndFramePaused)
        {
            cast.ShowCrystals(true);
            clickPauseStart = Clock.RealTime;
        }
        else ShowPauseCrystal(stop);
        if (Settings.isAutoTest) AnimHelper();
        else reminder = CreateReminder();
    }

    StopReminder CreateReminder() => new(timeline.MegaFrames[CurMegaFrameIdx].VoiceStart, PointAtCrystal);

    /// <summary>A story asks for something only while it waits for a crystal.</summary>
    protected override bool IsQuestionOver => task.isAnimatedStory ? !isInternalPause : base.IsQuestionOver;

    /// <summary>Where a story or a map rests, its question is the sentence of that place.</summary>
    protected override void SayQuestionAgain()
    {
        if (!isInternalPause && !endPlay) return;
        reminder ??= CreateReminder();
        reminder.RepeatSentence();
    }

    void PointAtCrystal()
    {
        var crystal = pauseCrystal ? pauseCrystal : cast.Crystals.FirstOrDefault(crystal => crystal is { isVisible: true, isDone: false });
        if (crystal) PointAt(crystal);
    }

    void ShowPauseCrystal(int stop)
    {
        if (pauseCrystal) pauseCrystal.Object.Destroy();
        var crystal = pauseCrystal = TaskUtils.CreateCrystalObj(Object, isRandom: true);
        crystal.Object.Name = PauseCrystalName;
        crystal.Object.LocalPosition = new(0, 0, PauseCrystalZ);
        crystal.Object.LocalScale = nearZeroVector;
        crystal.Object.ScaleTo(PauseCrystalScale, 0.4f).Ease(Ease.OutBack)
            .Then(() => crystal.Object.ScaleTo(1.15f * PauseCrystalScale, 0.6f).Ease(Ease.InOutSine).Repeat(Loop.ThereAndBack));
        (crystal.blinking_delay, crystal.blinking_time) = (10, 120);
        crystal.isVisible = true;
        soundControl?.PlayNewAudioOnce(soundControl.bubbleApear);
        // Going back to a stop, in this visit or a later one, earns nothing more.
        crystal.SubscribeOnCristalClick((_, _, _) =>
            Collect(crystal, !wasDoneAtStart && TaskAdditionalScore < stop * CrystalScore ? CrystalScore : 0));
    }

    void Collect(CrystalScrt crystal, int score)
    {
        crystal.CrystalScore = score;
        crystal.isShowScoreOnClick = score > 0 && !(crystal == pauseCrystal && task.pauseAtFrameEnds);
        hasCollected |= score > 0;
        AddTaskAdditionalScore(score);
        DoPause(false);
    }

    void ShowEndCrystals()
    {
        if (!skelTask) return;
        if (task.crystal_show_onend)
        {
            foreach (var frame in task.animFrames.Where(frame => frame.skeleton_inx >= 0))
                skelTask.ShowCrystal(frame.skeleton_inx, frame.oCrystal?.name, -1, frame.oCrystal?.blinking_time ?? 0);
            foreach (var crystal in cast.Crystals) StoryCast.KeepSize(crystal);
            soundControl?.PlayNewAudioOnce(soundControl.successClip);
        }
        if (task.crystal_blinking_delay > 0) skelTask.CrystalsBlink(task.crystal_blinking_delay);
    }

    void EndClickPause()
    {
        if (clickPauseStart is { } start) task.clickAnimTime += (float)(Clock.RealTime - start);
        clickPauseStart = null;
    }

    protected virtual bool OnClickVisibility(int itemIdx, string itemName)
    {
        if (itemIdx < 0 || itemIdx >= images.Length || _pause) return false;
        var (item, picture) = (task.storyImages[itemIdx], images[itemIdx]);
        picture.LocalScale = Vec3.One;
        StoryCast.Centre(picture);
        picture.ScaleTo(new Vec2(1.25f, 1.25f), 0.15f).Repeat(Loop.ThereAndBack, 2);
        if (cast.PlaySelectAnim(item, isSelected: true) is { } played)
        {
            task.clicksTotalCount++;
            if (tappedAnimations.Add(played)) task.clickedPointsCount++;
        }
        if (item.dataArr.Any(mark => mark.Contains("soundeffect"))) soundControl?.PlayNote();
        return true;
    }

    public override bool AnimHelper()
    {
        if (!task.isAnimatedStory) return base.AnimHelper();
        if (IsWaitingForCrystal) PointAt(pauseCrystal!);
        else if (currStatus != Status.Done && !(Settings.isAutoTest && isInternalPause) || strip is { State: AnimStoryProgress.ShowMode.hidden })
            HandHelper.AnimHelperStop();
        else _LessonNavigation?.AnimHelperToFwd(0, isGoHome: false);
        return true;
    }

    void PointAt(CrystalScrt crystal)
    {
        var at = crystal.Object.Position;
        HandHelper.Instance.Show(hangHelperFinishPosition.WithZ(handPosZ), Rotation.None);
        HandHelper.Instance.AnimHelper(at, at - new Vec3(0, HandHelper.size.Y / 2), Vec3.Zero, "move1(0.5);clreal(0.5);move2(0.5);call(end);",
            returnToStartAndStop: false, _ =>
            {
                HandHelper.AnimHelperStop();
                // The hand's tap raises no pointer message.
                if (crystal && Settings.isAutoTest) crystal.isDone = true;
            });
    }
}
