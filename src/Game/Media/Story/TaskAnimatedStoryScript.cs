using Quendrix.Models.Tasks;
using static Quendrix.Models.Results.TaskResult;

namespace Quendrix.TaskScripts;

/// <summary>
/// An animated story: a camera glides over a large canvas with pictures and figures while a voice tells it. The camera, the
/// figures and the subtitles all follow one clock.
/// </summary>
public partial class TaskAnimatedStoryScript : TaskScript, IHasTaskSettings
{
    const int ForwardSecondsWithTaps = 2;

    protected TaskAnimatedStory task = null!;

    /// <summary>One object for each of the story's pictures.</summary>
    protected SceneObject[] images = [];
    protected StoryCamera camera = null!;
    protected readonly StoryCast cast = new();

    /// <summary>The lesson's background stays behind the canvas.</summary>
    protected bool isBackGrdImg;

    readonly OwnedTextures textures = new();
    SceneObject canvas = null!;
    StoryTimeline timeline = null!;
    StoryHeader? header;
    SkelTask? skelTask;

    /// <summary>The frames that end on a crystal or a tap marker of a figure.</summary>
    int[] clickFrames = [];

    /// <summary>The story has pictures or parts of figures to tap.</summary>
    bool isClickAnimAndFramePaused;
    bool wasDoneAtStart;

    protected override void OnEnable() => Visibility.OnClickVisibility += OnClickVisibility;
    protected override void OnDisable() => Visibility.OnClickVisibility -= OnClickVisibility;

    protected override void OnFirstFrame()
    {
        if (InitCurrentTask() is not TaskAnimatedStory story) return;
        task = story;
        // Music makes room for a voice. Where there is none, or it can't be loaded, it goes on.
        task.isAllowBgMusic |= voiceOverAudio.audioSource is null;
        isTouchScreenLogs = updateForceIfDone = true;
        if (AppConfig.isClickableBgInAnimStory) new SceneObject("img_bg", Object).Add<BoxCollider2D>().Size = new(ScreenWidth, ScreenHeight);
        if (task.FramesData.Length > 0) LoadTaskAreas(SetAreas);
        else
        {
            Dbg.LogWarning("No taskFramesData!, quiting");
            frwButtonTScript?.SetCircleTimer(-1);
            Quit("No taskFramesData!");
        }
    }

    void SetAreas(Task.Area[] areas)
    {
        foreach (var area in areas.Where(area => area.areaType == Task.AreaType.Work)) area.oArea?.Destroy();
        if (oHeaderArea && titleBubbleScript)
        {
            var color = areas.Last(area => area.oArea == oHeaderArea).fontColor;
            header = StoryHeader.AddTo(oHeaderArea, titleBubbleScript, task.isAnimatedStory || color == Color.Clear ? Color.White : color,
                task.isAnimatedStory ? 0 : 1.3f * answerAreaHeight, task.subtitle);
        }
        CreateStrip();
        textures.GetAll([.. task.storyImages.Select(image => image.storySkel == null ? image.imagePath : "")],
            WhenLoaded<Texture?[]>(TexturesLoaded));
    }

    /// <summary>The partner edition's frame makes room for the subtitles.</summary>
    static void LiftBorder(bool value)
    {
        if (!mainScript || mainScript.borderSpr is not { } border || !border) return;
        border.Object.LocalScale = new(1, value ? 1.04f : 1, 1);
        border.Object.LocalPosition = border.Object.LocalPosition.WithY(value ? 0.3f * padding : 0);
    }

    void TexturesLoaded(Texture?[] loaded)
    {
        canvas = new SceneObject("BackGrdObj", Object) { LocalScale = nearZeroVector };
        camera = new(canvas, task.bg_size, task.FramesData);
        images = [.. loaded.Select((texture, index) => StoryPictures.Create(task, index, texture, canvas))];
        var records = StoryCast.RecordsOf(task);
        if (records.Length == 0)
        {
            PreSetTask();
            return;
        }
        skelTask = Object.Add<SkelTask>();
        skelTask.taskStoryImages = task.storyImages;
        var place = WhenLoaded<SceneObject?[]?>(figures => SetSkelGO(records, figures));
        skelTask.LoadSkelSkeletons(records, task.animGroups, task.animBindings, loaded.LastOrDefault()?.Size ?? Vec2.One,
            (figures, _) => place(figures));
    }

    void SetSkelGO(prSkel[] records, SceneObject?[]? figures)
    {
        if (figures == null)
        {
            Log.Error("A skeleton of the story is missing");
            Quit("A skeleton of the story is missing");
            return;
        }
        foreach (var (record, figure) in records.Zip(figures))
            if (figure) cast.Add(record, figure, images, canvas);
        cast.ConnectBoxes(task.storyImages, images);
        PreSetTask();
    }

    void PreSetTask()
    {
        camera.Show(new StoryCamera.View(1, Vec2.Zero));
        PrepareCrystals();
        timeline = new(task.FramesData, clickFrames);
        isClickAnimAndFramePaused = task.clickablePoints > 0 || task.storyImages.Any(StoryPictures.IsTappable);
        task.isShowNaviPanelAlways |= isClickAnimAndFramePaused;
        if (task.voiceoverTsDatas.Length > 0) subtitles = new(task.voiceoverTsDatas);
        CreateExObjs();

        camera.Show(camera.ViewOf(0, isStart: true));
        cast.Start(0);
        cast.SetPause(true);
        SetTask();
    }

    /// <summary>A subclass adds its own objects. The canvas stands unscaled in the middle meanwhile.</summary>
    protected virtual void CreateExObjs() { }

    /// <summary>Called just before the camera starts.</summary>
    protected virtual void OnRunTask() { }

    public override void RunTask(bool isNavigationEnable)
    {
        if (isTaskRun()) return;
        _loaded = true;
        if (AskIfTaskHasChanged(task)) return;
        wasDoneAtStart = currStatus == Status.Done;
        LiftBorder(task.isAnimatedStory);
        _NavigationBar?.SetTaskMode();
        if (wasDoneAtStart && !IsMovieMode) OpenAsDone();
        else if (currStatus == Status.Opened) StartForwardTimer();
        else if (!AppConfig.DisableFwdBtnUntilDoneSlideShow) frwButtonTScript?.SetCircleTimer(0);
        else if (isClickAnimAndFramePaused) frwButtonTScript?.SetCircleTimer(ForwardSecondsWithTaps);
        _NavigationBar?.SetVisible(task.isShowNaviPanelAlways || wasDoneAtStart && !IsMovieMode && task.belongsToGroupId < 0);

        WatchHintsPanel();
        OnRunTask();
        StartSequence(StartStory());
        SaveLastTaskId();
        BackController.isBackPrevent = false;
    }

    void OpenAsDone()
    {
        RunAnimOnStart();
        frwButtonTScript?.SetCircleTimer(0);
        if (task.isAnimatedStory)
        {
            isShowDonePanelOnDone = false;
            NotifyOnNewAnswerGiven(true, isResultLoading: true);
        }
        else if (isShowDonePanelOnDone) ShowDonePanel(isShowStarAnim: false, isFail: false, isShowReward: false);
    }

    void StartForwardTimer()
    {
        bool waitsForEnd = AppConfig.DisableFwdBtnUntilDoneSlideShow;
        float seconds = isClickAnimAndFramePaused ? ForwardSecondsWithTaps : task.FramesData[^1].end_timestamp / (waitsForEnd ? 1 : 1.5f);
        var timer = frwButtonTScript?.SetCircleTimer((int)seconds);
        if (!waitsForEnd && task.flow is Task.Flow.Preroll or Task.Flow.Postroll) timer?.OnEndTimer(SetViewed);
    }

    public override void SaveResult()
    {
        if (!IsLoaded) return;
        bShowCrystallScoreOnExit |= TaskAdditionalScore > 0 && task.gotoTaskId == -1 && task is not { flow: Task.Flow.Preroll, points: 0 };
        SaveCurrentResult(new TaskAnimatedStoryResult(task.taskId));
    }

    public override void BeforeLeavingTask()
    {
        base.BeforeLeavingTask();
        LiftBorder(false);
    }

    public override void StopTask(bool isStopHelperAutoTest)
    {
        isRunning = false;
        base.StopTask(isStopHelperAutoTest: true);
    }

    protected override void OnDestroyTask()
    {
        HideBadge();
        camera?.EndFade();
        textures.Free();
        if (voiceOverAudio) voiceOverAudio.DestroyAllAudioSrsOncePlay();
    }
}
