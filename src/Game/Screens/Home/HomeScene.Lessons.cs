namespace Quendrix;

public partial class HomeScene
{
    /// <summary>In bytes: what the built-in lessons need.</summary>
    const long LeastSpace = 20 << 20;

    const float ToolHeight = 56;

    /// <summary>The list with its buttons, or why there is none.</summary>
    SceneObject? content;

    /// <summary>The ring that turns in place of the list until the first lessons of a language arrive.</summary>
    SceneObject? waiting;

    Sequence? fetchingAll;

    /// <summary>The list was built in teacher mode, which adds a button above it.</summary>
    bool isListForTeacher;

    /// <summary>Null without lessons.</summary>
    public LessonList? List { get; private set; }

    /// <summary>Gives every icon its present state, for example after the scores changed.</summary>
    public static void RefreshIcons()
    {
        if (!instance) return;
        foreach (var list in instance.Object.GetAllBelow<LessonList>(inactiveToo: true)) list.Refresh();
    }

    public static void RefreshIconsUponLevelChanged()
    {
        if (!instance) return;
        DifficultySelector.Instance?.ShowLevels();
        instance.ShowLessons();
    }

    /// <summary>Brings its icon to the middle, if the child has the lesson.</summary>
    public void ScrollToLessonIconByLessId(int lessonNum, bool isAnimated)
    {
        if (List?.PlaceOf(lessonNum) is { } place) List.ScrollTo(place, isAnimated);
    }

    /// <summary>Takes the place of those that are shown, at the same position.</summary>
    void ShowLessons()
    {
        bool wasActive = Object.Active;
        Object.Active = true;
        RememberPosition();
        content?.Destroy();
        content = new SceneObject("Content", Object);
        isListForTeacher = IsTeacherMode;
        var groups = ListPlan.VisibleGroups();
        List = groups.Length > 0 ? AddList(groups) : null;
        if (List is null) AddWaitingOrRetry();
        else List.Position = Settings.LessonIconScrollPosY;
        NoteLessons(groups);
        Object.Active = wasActive;
    }

    LessonList AddList(ListPlan.Group[] groups)
    {
        var tools = Tools().ToArray();
        bool hasArrows = AppConfig.EnableHomeNaviGroupBtns && !Features.HasFlag("disableHomeNaviGroupBtns") && groups.Length > 1;
        bool hasName = User.DisplayUserName && AppConfig.EnableDifficultySelector;
        float below = BarHeight + (hasArrows || hasName ? GroupArrows.Height : 0);
        float above = TopHeight + (tools.Length > 0 ? ToolHeight + padding : 0) + padding;
        ListPlan plan = AppConfig.isAdventureMode
            ? new PathPlan(groups, ScreenWidth, below)
            : new GridPlan(groups, ScreenWidth, above, below + padding);
        if (tools.Length > 0) plan.Parts.Add(new(0, -above, part => AddTools(part, tools)));
        var list = LessonList.Create(content!, new(0, ScreenHeight / 2, ListPosZ), new(ScreenWidth, ScreenHeight), plan,
            (TopHeight, below));
        if (hasArrows) GroupArrows.Create(content!, list, BarHeight);
        return list;
    }

    /// <summary>The buttons above the icons.</summary>
    IEnumerable<(ButtonTypes Icon, string Key, Action Press)> Tools()
    {
        if (AppConfig.EnableLessonsListBtn) yield return (ButtonTypes.ListSearch, "LessonsListScene", LessonSearch.Open);
        if (IsTeacherMode && Backend.HasServer) yield return (ButtonTypes.Download, "DownloadAllLessons", FetchAll);
    }

    static void AddTools(SceneObject part, (ButtonTypes Icon, string Key, Action Press)[] tools)
    {
        var size = new Vec2(tools.Length > 1 ? 244 : 290, ToolHeight);
        foreach (var (i, (icon, key, press)) in tools.Index())
        {
            var place = new Vec3((i - (tools.Length - 1) / 2f) * (size.X + padding), -TopHeight - padding - ToolHeight / 2, 0);
            ButtonS_UI.CreateButtonS(part, place, icon, size, ButtonColors.Blue, Localization.Translate(key), fontMaxSize: 26)
                .Named($"{icon}", press);
        }
    }

    void FetchAll()
    {
        if (fetchingAll is not { IsRunning: true }) fetchingAll = mainScript.StartSequence(Lesson.PredownloadAllAvailableLessonsIe());
    }

    void RememberPosition()
    {
        if (List) Settings.LessonIconScrollPosY = List.Position;
    }

    /// <summary>Shows the lesson that the child comes from, or the one after it if that is its next.</summary>
    void ReturnToLastLesson()
    {
        if (List?.PlaceOf(lessonNumberLast) is not { } place) return;
        var following = List.Plan.Places.SkipWhile(other => other != place).Skip(1).FirstOrDefault(other => other.IsOnTheWay);
        // A new sticker leads to its album, which may lie far down the path among locked lessons.
        bool isFarAlbum = place.Lesson.isStickersScene && !List.IsPartlyInSight(place);
        if (List.Next is { } next && (next == following || isFarAlbum)) place = next;
        if (!List.IsInSight(place)) List.ScrollTo(place, isAnimated: false);
    }

    void AddWaitingOrRetry()
    {
        if (!AppConfig.isShowHomeBackGrd) CreateLandscape(content!);
        if (mainScript.IsAskingForLessons)
        {
            waiting = SimpleTimer.CreateInstance(content);
            waiting.LocalPosition = new(0, 0.1f * ScreenHeight, ListPosZ);
        }
        else AddRetry();
    }

    void EndWaiting()
    {
        if (waiting && !mainScript.IsAskingForLessons) ShowLessons();
    }

    /// <summary>There are no lessons in this language yet, or no room for them. A grown-up can help.</summary>
    void AddRetry()
    {
        float width = 0.84f * Math.Min(ScreenWidth, ScreenHeight);
        var panel = TaskUtils.CreatePanel(content, new(0, 0.1f * ScreenHeight, ListPosZ), new(width, 270), panelColor: QuendrixColors.White)
            .Object;
        UTextCreate.CreateFitted(panel, "Hint", Reason, new(width - 4 * padding, 130), new(0, 50, -1), 28, minSize: 14);
        bool hasOtherLanguages = Localization.GetAvailableLangShortCodes().Length > 1;
        AddButton("TryAgain", ButtonTypes.Replay, hasOtherLanguages ? 60 : 0, () =>
        {
            Storage.UnpackPreloaded();
            RefreshScene(isHidden: false, force: true);
        });
        if (hasOtherLanguages) AddButton("Languages", ButtonTypes.Flag, -60, () => LoadLangScene());

        void AddButton(string name, ButtonTypes icon, float x, Action press) =>
            ButtonS_UI.CreateButtonS(panel, new(x, -70, -1), icon, new Vec2(80, 80), ButtonColors.Green).Named(name, press);
    }

    internal static bool IsDiskFull => Storage.FreeSpace is >= 0 and < LeastSpace;

    static string Reason => IsDiskFull
        ? $"{Localization.Translate("LowDiskSpace")}\n{Localization.Translate("CleanDiskAndTryAgain")}"
        : Localization.Translate(Storage.UnpackPreloadedJsonAndIcons().Problem switch
        {
            FileProblem.ReadOnly => "FolderIsLocked",
            FileProblem.Damaged => "GameIsDamaged",
            _ => "CheckNetworkHint",
        });
}
