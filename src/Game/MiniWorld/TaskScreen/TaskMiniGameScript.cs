using Quendrix.Brivo2d;
using Quendrix.Models.Tasks;
using static Quendrix.Models.Results.TaskResult;

namespace Quendrix.TaskScripts;

/// <summary>The task screen in front of a mini-world: a description, a picture, the start button and the best result.</summary>
public sealed partial class TaskMiniGameScript : TaskScript
{
    /// <summary>A description up to this length is the key of an app text.</summary>
    const int LongestTextKey = 14;

    static readonly Color usualTextColor = Color.Parse("0000A2");

    TaskMiniGame task = null!;
    ButtonS_UI? startBtn;
    BestResultLine? bestResultLine;
    /// <summary>The number that the best-result line showed last.</summary>
    int newBestRes;
    float defYpos;

    public override bool HasDemonstration => false;

    /// <summary>The child has brought toys.</summary>
    public override bool IsWellBegun => newBestRes > 0;

    TaskMiniGameResult? Stored => result as TaskMiniGameResult;

    protected override void OnFirstFrame()
    {
        if (InitCurrentTask() is not TaskMiniGame game) return;
        task = game;
        if (task.miniGameNameStr == "" || !task.dummyBinaries.ContainsKey(LoadGameController.PlatformOSPrefix))
        {
            Quit("The mini-game names no level for this platform.");
            return;
        }
        StarScorePanel.Instance.SetFullHiddenMode(true);
        StarScorePanel.Instance.HidePanel();
        LoadResult();
        LoadTaskAreas(SetAreas);
    }

    void LoadResult()
    {
        MCtrl.ResetMiniGameRes();
        if (Stored is not { } stored) return;
        (currStatus, newBestRes) = (stored.status, stored.currentBestResult);
        MCtrl.wasGoalReached = currStatus == Status.Done;
        (MCtrl.resultFriendsStr, MCtrl.resultPlayerKeyStr) = (stored.resultFriendsStr ?? "", stored.resultPlayerKeyStr ?? "");
        (MCtrl.resultAngelStr, MCtrl.resultMusicStr) = (stored.resultAngelStr ?? "", stored.resultMusicStr ?? "");
        (MCtrl.resultHealthPoints, MCtrl.resultScores) = (Alive(stored.resultHealthPoints), stored.resultScores);
        (MCtrl.resultPlayerXpos, MCtrl.resultPlayerYpos) = (stored.resultPlayerXpos, stored.resultPlayerYpos);
    }

    public override void SaveResult()
    {
        if (!_loaded) return;
        var saved = new TaskMiniGameResult(task.taskId) { currentBestResult = newBestRes };
        if (MCtrl.resultFriendsStr != "" || MCtrl.resultAngelStr != "")
        {
            (saved.resultFriendsStr, saved.resultPlayerKeyStr) = (MCtrl.resultFriendsStr, MCtrl.resultPlayerKeyStr);
            (saved.resultAngelStr, saved.resultMusicStr) = (MCtrl.resultAngelStr, MCtrl.resultMusicStr);
            (saved.resultHealthPoints, saved.resultScores) = (Alive(MCtrl.resultHealthPoints), MCtrl.resultScores);
            (saved.resultPlayerXpos, saved.resultPlayerYpos) = (MCtrl.resultPlayerXpos, MCtrl.resultPlayerYpos);
            SetViewed();
        }
        SaveCurrentResult(saved);
    }

    static int Alive(int health) => health < 1 ? MCtrl.FullHealth : health;

    void SetAreas(Task.Area[] areasData)
    {
        if (Array.Find(areasData, area => area.name == "work") is not { } work || !oWorkArea2)
        {
            Quit("A mini-game needs two work areas.");
            return;
        }
        titleBubbleScript?.TitleTextMesh?.SetShadow(usualTextColor.WithAlpha(0.15f), new(2, 2));
        AddDescription(work);
        AddStartButtonAndPicture(oWorkArea2);
        defYpos = oWorkArea2.LocalPosition.Y;
        ShiftWorkArea(newBestRes == 0);
        SetTask();
    }

    void AddDescription(Task.Area work)
    {
        var text = task.dummyTexts.GetValueOrDefault("game_text", "");
        if (text == "")
        {
            oWorkArea!.Get<Visual>()?.Enabled = false;
            return;
        }
        if (text.Length <= LongestTextKey) text = Localization.Translate(text);
        var box = TaskUtils.GetAreaSize(oWorkArea!) - new Vec2(4, 1) * padding;
        var color = work.itemsFontColor.Or(usualTextColor);
        var description = UTextCreate.CreateFitted(oWorkArea!, "descripText", text, box, new(0, 0, -1), 3 * padding, color, minSize: padding);
        if (work.itemsFontEffectType != "normal") description.SetShadow(work.itemsFontEffectColor, new(2, 2));
    }

    void AddStartButtonAndPicture(SceneObject area)
    {
        var room = TaskUtils.GetAreaSize(area);
        float height = 0.07f * ScreenHeight, y = height / 2 + 2 * padding - room.Y / 2;
        startBtn = ButtonS_UI.CreateButtonS(area, new(0, y, -1), ButtonTypes.NoIcon, new(0.4f * ScreenHeight, height), ButtonColors.Blue,
            Localization.Translate("Start"), borderWidth: 4, fontMaxSize: 45, "button2");
        startBtn.DoPingPong(0.3f, 10, doIcon: false);
        startBtn.SubscribeOnButtonClick((string _) => LoadGame());

        if (!task.dummyImages.TryGetValue("game_image", out var image)) return;
        LoadPicture(task.lesson.rasterImagesPath + image, picture =>
        {
            if (!picture) return;
            float free = room.Y / 2 - (y + height / 2) - 3 * padding;
            var size = picture.Size * Math.Min(free / picture.Size.Y, (room.X - 2 * padding) / picture.Size.X);
            QenSprite.CreateSpriteFromTexture("gameSpr", area, size, picture).Object.LocalPosition = new(0, (room.Y - free) / 2 - padding, -1);
        });
    }

    /// <summary>Without a best-result line the picture and the button move up into its room.</summary>
    void ShiftWorkArea(bool value) => oWorkArea2!.LocalPosition = oWorkArea2.LocalPosition.WithY(defYpos + (value ? 2 * padding : 0));

    /// <param name="showCurrResult">Shows this run's number even where an earlier one was better.</param>
    void CreateBestResultObj(int resCount, bool showCurrResult)
    {
        int best = LessonResult.currentLessonResult?.GetTaskBestResult(task.taskId) ?? 0;
        newBestRes = showCurrResult ? resCount : Math.Max(resCount, best);
        if (newBestRes < 1) return;
        ShiftWorkArea(false);
        if (bestResultLine) bestResultLine.Object.Destroy();
        var place = oWorkArea!.LocalPosition - new Vec3(0, TaskUtils.GetAreaSize(oWorkArea).Y / 2 + 2.5f * padding, 2);
        bestResultLine = BestResultLine.Create(Object, place, showCurrResult ? "YouResult" : "BestResult", newBestRes);
    }

    public override void RunTask(bool isNavigationEnable)
    {
        bool wasRunning = _loaded;
        base.RunTask(isNavigationEnable);
        if (wasRunning || !_loaded) return;

        MainController.isGameFinished = currStatus == Status.Done && !IsMovieMode;
        if (currStatus != Status.Opened) frwButtonTScript?.SetCircleTimer(0);
        if (MainController.isGameFinished)
        {
            CheckAllCorrect(isSuccess: true, isLoad: true);
            if (isShowDonePanelOnDone) startBtn!.EnableButtonUI(false);
        }
        CreateBestResultObj(MCtrl.resultScores, currStatus != Status.Done);
        if (task.belongsToGroupId >= 0) _NavigationBar?.SetVisible(false);
        if (!Settings.isAutoTest) return;
        currStatus = Status.Done;
        frwButtonTScript?.SetCircleTimer(0, isDoBtnPingPong: true);
        _LessonNavigation?.AnimHelperToFwd(1, isGoHome: false);
    }

    void CheckAllCorrect(bool isSuccess, bool isLoad)
    {
        SelectedAnswCount = 1;
        NotifyOnNewAnswerGiven(isSuccess || currStatus == Status.Done, isLoad);
    }
}
