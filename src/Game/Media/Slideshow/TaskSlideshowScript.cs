using Quendrix.Handlers;
using Quendrix.Models.Tasks;
using static Quendrix.Models.Results.TaskResult;

namespace Quendrix.TaskScripts;

/// <summary>Pictures with a sentence each. The child swipes through them, or they follow the voice; the last one ends the task.</summary>
public sealed partial class TaskSlideshowScript : TaskScript
{
    const float SlidesDepth = -24, SlideSeconds = 0.5f, TimelineRoom = 78, SwipeReach = 150;
    const int ForwardSeconds = 5;

    TaskSlideshow task = null!;
    SlideCarousel carousel = null!;
    SlideFigures? figures;
    AnimStoryProgress animStoryProgress = null!;
    bool wasDoneAtStart;

    /// <summary>Slides without times to follow wait for the child, once the voice has ended.</summary>
    public override bool isAutoPlayEnabled => task.isAutoPlayEnabled && (HasTimes || IsQuestionSpoken);

    /// <summary>The slide that is shown, counted from 0.</summary>
    public int CurrentIdx => carousel.Index;

    protected override void OnEnable() => Visibility.OnClickVisibility += OnClickVisibility;
    protected override void OnDisable() => Visibility.OnClickVisibility -= OnClickVisibility;

    protected override void OnFirstFrame()
    {
        if (InitCurrentTask() is not TaskSlideshow slideshow) return;
        (task, updateForceIfDone) = (slideshow, true);
        if (task.voiceoverAudioPath != "") task.isAllowBgMusic = false;
        if (task.slides is []) Quit("Task contains no slides, quitting.");
        else LoadTaskAreas(areas => LoadPictures(task.slides.Select(slide => slide.imagePath), pictures => Build(areas, pictures)));
    }

    void Build(Task.Area[] areas, Picture?[] pictures)
    {
        if (Array.Find(areas, area => area.name == "work") is not { } work)
        {
            Quit("No work area.");
            return;
        }
        bool isExtended = task.title == "" && Features.HasFlag("extendSlideShowIfTitleEmpty");
        float top = (isExtended ? ScreenHeight / 2 - answerAreaHeight : work.rect.Y) - padding;
        float bottom = Math.Max(work.rect.Y - work.rect.Height, NaviBarTopYPos) + TimelineRoom;
        foreach (var area in areas.Where(area => area.areaType == Task.AreaType.Work)) area.oArea?.Destroy();
        if (task.title == "") oHeaderArea?.Active = false;

        var row = new SceneObject("Slides", Object) { LocalPosition = new(0, (top + bottom) / 2, SlidesDepth) };
        var room = new Vec2(ScreenWidth - 4 * padding, top - bottom);
        SlideCard[] cards = [.. task.slides.Select((slide, i) => new SlideCard(row, slide, pictures[i], room, work))];
        carousel = new(row, cards);
        AddTimeline(pictures);
        if (task.storySkel is { } record) LoadSkels(record, cards);
        else SetTask();
    }

    void LoadSkels(prSkel record, SlideCard[] cards)
    {
        var finish = WhenLoaded<Action>(place =>
        {
            place();
            SetTask();
        });
        Object.Add<SkelTask>().LoadSkelSkeletons([record], null, null, new(200, 200), (objects, skeletons) => finish(() =>
        {
            if (objects is [{ } figure]) figures = new(figure, skeletons![0], task.slides, cards, task.isAnimPointer);
        }));
    }

    public override void RunTask(bool isNavigationEnable)
    {
        (isShowDonePanelOnDone, forceHideDonePanelForOldNav) = (false, true);
        wasDoneAtStart = currStatus == Status.Done;
        base.RunTask(true);
        bool waitsForVoice = AppConfig.DisableFwdBtnUntilDoneSlideShow && Duration > 0 && currStatus == Status.Opened;
        frwButtonTScript?.SetCircleTimer(wasDoneAtStart ? 0 : waitsForVoice ? (int)Duration : ForwardSeconds);
        animStoryProgress.InitCrystallCountAndPosition(SlideEnds, Length);
        animStoryProgress.Show(AnimStoryProgress.ShowMode.up);
        figures?.Play(0);
        if (task.slides.Length == 1 && Duration == 0) SetTaskDone();
    }

    protected override void OnFrame()
    {
        if (!InitBaseTaskUpdate()) return;
        carousel.FollowPointer(posDrag.X, TurnByHand);
        FollowVoice();
    }

    public override bool NextSlide() => TurnBy(1);
    public override bool PrevSlide() => TurnBy(-1);

    bool TurnBy(int step)
    {
        if (!IsLoaded) return false;
        if (carousel.IsMoving) return true;
        int wanted = CurrentIdx + step;
        if (wanted < 0 || wanted >= task.slides.Length) return false;
        TurnByHand(wanted, SlideSeconds);
        return true;
    }

    void ScrollToIdx(int newIdx, float seconds)
    {
        if (newIdx == CurrentIdx) return;
        StopForwardNextTask();
        figures?.StopAllSkelAudio();
        figures?.Rewind(newIdx);
        carousel.MoveTo(newIdx, seconds, OnSlideArrived);
    }

    void OnSlideArrived()
    {
        soundControl?.PlayPageFlip();
        figures?.Play(CurrentIdx);
        if (Settings.isAutoTest && AutoTest.IsInstance)
        {
            AutoTest.Instance.timeSinceTaskStarted = Main.AppTimeActive();
            AutoTest.Instance.ResetTimeFromStart();
        }
        if (carousel.IsLast && !(AppConfig.DisableFwdBtnUntilDoneSlideShow && Duration > 0)) SetTaskDone();
    }

    bool OnClickVisibility(int itemIdx, string bbName)
    {
        if (itemIdx < 0 || figures is null || !IsLoaded || IsPaused) return false;
        RestartAutoPlay(figures.PlayPart(CurrentIdx, itemIdx, bbName));
        StopForwardNextTask();
        return true;
    }

    void SetTaskDone()
    {
        if (isCorrectAllAnswers) return;
        isCorrectAllAnswers = task.isAllCorrect = true;
        bShowStarScoreOnExit = currStatus != Status.Done && task.points > 0;
        currStatus = Status.Done;
        frwButtonTScript?.SetCircleTimer(0, isDoBtnPingPong: true);
        if (Settings.isAutoTest && AutoTest.IsInstance) AutoTest.Instance.ResetTimeFromStart();
        if (isAutoTestingByHelper) StartSequence(OnAutoTestFinish());
    }

    /// <summary>The hand turns the pages of a slideshow that doesn't do so itself.</summary>
    public override bool AnimHelper()
    {
        bool isQuick = Settings.isAutoTest && Settings.AccelerateTest, playsItself = isAutoPlayEnabled && HasTimes;
        if (IsMovieMode || playsItself && currStatus != Status.Done) HandHelper.AnimHelperStop();
        else if (carousel.IsLast || !base.AnimHelper()) _LessonNavigation?.AnimHelperToFwd(isQuick ? 0.2f : 2);
        else HandHelper.Instance.ShowDrag(carousel.CurrentCard.Position + new Vec3(SwipeReach, 0), carousel.CurrentCard.Position - new Vec3(SwipeReach, 0));
        return true;
    }

    public override void SetPause(bool value)
    {
        base.SetPause(value);
        figures?.SetPause(value);
    }

    public override void StopTask(bool isStopHelperAutoTest)
    {
        figures?.StopAllSkelAudio();
        base.StopTask(isStopHelperAutoTest);
    }

    public override void SaveResult()
    {
        if (IsLoaded) SaveCurrentResult(new TaskSlideshowResult(task.taskId));
    }
}
