using System.Text.RegularExpressions;
using Quendrix.Models.Tasks;
using Quendrix.TaskScripts;

namespace Quendrix;

/// <summary>
/// The base of the screens for songs, audio stories and videos: cards, on a wide screen up to four side by side, and a row of buttons
/// below them.
/// </summary>
public abstract partial class MediaBaseScene : TaskScript
{
    const float ScreenDepth = -10, ButtonSide = 68, WidestRow = 560, FadeHeight = 90, FadeDepth = -100;

    /// <summary>The room above a card for its title, and the distances of two cards, in card sides.</summary>
    const float TitleRoom = 0.33f, CardPitch = 1.44f, ColumnPitch = 1.25f;
    const int MostColumns = 4;

    /// <summary>In paddings, below the last card: offers slide over it.</summary>
    const float OfferRoom = 15;

    protected readonly List<MediaIcon> mediaList = [];
    protected TaskChooseAnswers task = null!;
    protected SceneObject naviArea = null!;

    /// <summary>The card that plays, or that was chosen last.</summary>
    protected MediaIcon? played;

    ScrollingHandler? scroller;

    public override bool HasDemonstration => false;

    /// <summary>"music", "story" or "video", as events name it.</summary>
    protected abstract string mediaType { get; }

    protected static Vec2 ButtonSize => new(ButtonSide, ButtonSide);

    /// <summary>Called on the first frame, before anything is built.</summary>
    protected abstract void OnStart();

    /// <summary>Adds the row of buttons. The cards stand, and know whether they are bought.</summary>
    protected abstract void InitScene();

    protected abstract void OnIconBtnsClick(MediaIcon icon);
    protected abstract void OnBeforeLeavingTask();
    protected virtual void OnSceneUpdate() { }

    protected override void OnFirstFrame()
    {
        if (InitCurrentTask() is not TaskChooseAnswers list) return;
        (task, list.forceDisableBiblePanel, isVisibleNavigationBar, updateForceIfDone) = (list, true, false, true);
        OnStart();
        Answer[] answers = UsableAnswers();
        if (answers is [])
        {
            Dbg.LogWarning("There are no textures for icons!");
            StopLoadingProcess(isPause: false);
            GoToHome();
            return;
        }
        LoadTaskAreas(areas => LoadPictures(answers.Select(answer => answer.imagePaths[0]), pictures => Build(areas, answers, pictures)));
    }

    /// <summary>The first answer that stands for the default music leads.</summary>
    Answer[] UsableAnswers()
    {
        var answers = task.answers.Where((answer, i) => answer.imagePaths.Length > 0 && task.IsAnswRelevantByLang(i)).ToList();
        if (answers.RemoveAll(answer => answer.imageTexts.FirstOrDefault("") == "") > 0)
            Dbg.LogDevWarning("Answer not created!  need imageText", "imageText is empty", nameof(MediaBaseScene), forceShowOnScreen: true);
        var leading = answers.Find(answer => answer.isDefaultAudio);
        return [.. answers.OrderBy(answer => answer != leading)];
    }

    void Build(Task.Area[] areas, Answer[] answers, Picture?[] pictures)
    {
        Object.LocalPosition = Object.LocalPosition.WithZ(ScreenDepth);
        if (oWorkArea2)
            UTextCreate.CreateFitted(oWorkArea2, "panelText", task.simpleTextHint, TaskUtils.GetAreaSize(oWorkArea2) - 4 * padding * Vec2.One,
                new(0, 0, -50), 40, Color.White, minSize: 15);
        naviArea = new SceneObject("naviArea", Object) { LocalPosition = new(0, ButtonSide / 2 + 2 * padding - ScreenHeight / 2, naviBarPosZ) };
        CreateIcons(oWorkArea ?? Object, answers, pictures);
        if (oWorkArea && Array.Find(areas, area => area.oArea == oWorkArea) is { fontColor: { A: > 0 } color }) AddLine(color);
        LoadPurchases();
        InitScene();
        SetTask();
        // A list that got new pieces must not be offered for a replay, which would delete what was bought.
        result = null;
    }

    void CreateIcons(SceneObject area, Answer[] answers, Picture?[] pictures)
    {
        var view = oWorkArea ? TaskUtils.GetAreaSize(oWorkArea) : new Vec2(ScreenWidth, 0.7f * ScreenHeight);
        float side = Math.Min(MediaIcon.Side, view.Y / CardPitch);
        int columns = Math.Clamp((int)(view.X / (side * ColumnPitch)), 1, Math.Min(MostColumns, answers.Length));
        int rows = (answers.Length + columns - 1) / columns;
        float above = Math.Max(0, view.Y - OfferRoom * padding - side * CardPitch * rows) / 2;
        var column = new SceneObject("IconsConteinerObj", area) { LocalPosition = new(0, view.Y / 2, -1) };
        var content = new SceneObject("Icons", column);
        foreach (var (i, answer) in answers.Index())
        {
            var place = new SceneObject("Place", content)
            {
                LocalPosition = new(side * ColumnPitch * (i % columns - (columns - 1) / 2f),
                    -above - side * (TitleRoom + 0.5f + CardPitch * (i / columns)), -0.1f),
                LocalScale = new(side / MediaIcon.Side, side / MediaIcon.Side, 1),
            };
            var icon = MediaIcon.CreateIcon(place, i, answer, pictures[i], answer.price ?? task.points);
            icon.mediaPath = MediaPathOf(answer);
            // Songs that were joined from another task have no ids.
            icon.id = answer.id != 0 ? $"{answer.id}" : icon.FileKey;
            icon.OnClick = () =>
            {
                if (!IsLoaded || icon.mediaPath == "") return;
                if (icon != played) UpdateScrollPosition(icon);
                OnIconBtnsClick(icon);
            };
            icon.OnShareClick = () => Share(icon);
            mediaList.Add(icon);
        }
        scroller = column.Add<ScrollingHelper>().SetScrollController(content, new(view.X, side * CardPitch * rows + FadeHeight / 2),
            DirectionMode.Vertical, view, isSetMasks: true, contentAreaExtension: OfferRoom * padding, isBotProtect: true, isTopProtect: true);
    }

    /// <summary>Below the list, in front of its soft edge.</summary>
    void AddLine(Color color)
    {
        var view = TaskUtils.GetAreaSize(oWorkArea!);
        var line = QenSprite.CreateSpriteFromCollection("BottomLine", Object, new(view.X - 2 * padding, 3), "ButtonIconCollection", "square16x16");
        line.Color = color;
        line.Object.LocalPosition = new(0, oWorkArea!.LocalPosition.Y - view.Y / 2, FadeDepth - 1);
    }

    /// <summary>An answer without a file takes the sound of the task's object in its place, or else the default music.</summary>
    string MediaPathOf(Answer answer)
    {
        if (answer.imageVideoUrl != "") return answer.imageVideoUrl;
        if (answer.imageSoundPath != "") return task.lesson.audiosPath + answer.imageSoundPath;
        if (BackgrdMusicController.DEFAULT_MUSIC_PATH != "") return BackgrdMusicController.DEFAULT_MUSIC_PATH;
        return task.taskObjects.Take(Array.IndexOf(task.answers, answer) + 1).OfType<TEventObjectAudio>().LastOrDefault()?.audioPath ?? "";
    }

    static void Share(MediaIcon icon)
    {
        var dialog = SharingDialog.Show(icon.Thumbnail, shareFromShopMode: true);
        (dialog.ShareFilePath, dialog.titleTextForSend) = (icon.mediaPath, icon.TitleText);
    }

    /// <summary>Back and Home begin the row, and Info ends it where there is a text.</summary>
    /// <param name="between">Each creates a button of the screen's own at a place in <see cref="naviArea"/>.</param>
    protected void AddButtonRow(params Action<Vec3>[] between)
    {
        List<Action<Vec3>> row =
        [
            at => AddButton(at, ButtonTypes.Backward, "Back", GoBack),
            at => AddButton(at, ButtonTypes.Home, "GoHome", GoToHome),
            .. between,
        ];
        if (task.simpleTextHint != "") row.Add(at => AddButton(at, ButtonTypes.Info, "Info", ShowInfo));
        float step = (Math.Min(ScreenWidth, WidestRow) - ButtonSide - 4 * padding) / 4;
        foreach (var (i, add) in row.Index()) add(new((i - (row.Count - 1) / 2f) * step, 0, -1));
    }

    protected ButtonS_UI AddButton(Vec3 place, ButtonTypes type, string name, Action press) =>
        ButtonS_UI.CreateButtonS(naviArea, place, type, ButtonSize, ButtonColors.Red).Named(name, press);

    protected void UpdateScrollPosition(MediaIcon icon)
    {
        if (!scroller) return;
        float farthest = Math.Max(0, scroller.ContentSize.Y - scroller.View!.Get<ScrollingHelper>()!.ViewSize.Y);
        float y = mediaList[0].Object.Parent!.LocalPosition.Y - icon.Object.Parent!.LocalPosition.Y;
        scroller.AnimToPos(new Vec2(0, Math.Min(y, farthest)), 0.5f, isScrollPrevent: true, Ease.OutQuad);
    }

    public override void RunTask(bool isNavigationEnable)
    {
        forceHintHide = forceNotToPlayVoiceover = true;
        base.RunTask(false);
        _NavigationBar?.SetVisible(false);
        if (oWorkArea && !Object.Find("ListFade"))
            BackgroundImageScript.FadeOver(Object, Rect.FromCenter(
                new(0, oWorkArea.Position.Y + (FadeHeight - TaskUtils.GetAreaSize(oWorkArea).Y) / 2), new(ScreenWidth, FadeHeight)), FadeDepth);
        HomeScene.ShowCounters(true);
    }

    protected override void OnFrame()
    {
        if (!InitBaseTaskUpdate(isUpdateHelper: false)) return;
        if (naviArea.Active) scroller?.ScrollController();
        OnSceneUpdate();
    }

    public override void OnExitTask() => GoToHome();

    public override void BeforeLeavingTask()
    {
        base.BeforeLeavingTask();
        MessageBox.HideAllPanel();
        SharingDialog.Hide();
        OnBeforeLeavingTask();
        if (ScorePanel.topbarObj) HomeScene.ShowCounters(false);
    }

    protected static void GoToHome() => _LessonNavigation?.GoHome();

    /// <summary>Returns to the shop, or home when the screen was opened directly.</summary>
    void GoBack()
    {
        if (task.lesson.GetTaskById(_LessonScene!.TasksStackPop()) is not { } previous) GoToHome();
        else _LessonNavigation?.GoToTask(task.lesson.GetIndexByTask(previous), isSaveResult: true, isThmbnailEffect: false,
            TransitionMode.None, isShowDonePanelOnDone: true);
    }

    protected void ShowInfo() => ShowPanel(WithLinkMarked(task.simpleTextHint));

    /// <summary>Shows a text above the row of buttons, in place of any other panel.</summary>
    protected static void ShowPanel(string text)
    {
        MessageBox.HideAllPanel();
        MessageBox.ShowAsPanel(text, new(0, -ScreenHeight / 2 - padding), new(0, NaviBarTopYPos + 2 * padding));
    }

    /// <summary>Puts the first web address of a text in braces, unless the text has links already.</summary>
    public static string WithLinkMarked(string text)
    {
        if (text.Contains('}')) return text;
        if (!WebAddress().IsMatch(text)) text = text.Replace("www.", "https://", StringComparison.OrdinalIgnoreCase);
        return WebAddress().Replace(text, "{$0}", 1);
    }

    [GeneratedRegex(@"https?://\S+")]
    private static partial Regex WebAddress();
}
