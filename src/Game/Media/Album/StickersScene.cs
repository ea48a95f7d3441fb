using Quendrix.TaskScripts;
using Quendrix.TaskScripts.Common;
using static Quendrix.Models.Results.TaskResult;

namespace Quendrix;

/// <summary>The album of a group of lessons, with a sticker for each. Earned ones are in colour and can be put anywhere on the page.</summary>
public sealed partial class StickersScene : TaskChooseAnswersImagesScript
{
    const float ButtonSide = 64, TrayDepth = -1, StickerDepth = -12, GreyAlpha = 0.65f;

    AlbumPage page = null!;
    ButtonS wayOut = null!;
    Picture?[] pictures = [];
    bool[] isEarned = [];

    /// <summary>False for a lesson that doesn't exist in the child's language: its place stays empty.</summary>
    bool[] isShown = [];

    public override bool HasDemonstration => false;

    /// <summary>
    /// Whether a lesson has earned its sticker, on any level. Where edition and lesson have bonus tasks, one has to be done as well.
    /// </summary>
    public static bool HasSticker(int lessonNumber) =>
        Lesson.GetLessonByNumber(lessonNumber) is { } lesson && Storage.FileExists(LessonResult.GetStorageResultPath(lessonNumber))
        && LessonResult.ReadStored(lesson) is { } stored
        && (Settings.HasFlag(Settings.DebugStickers) || stored.keepsSticker
            || Scores.currLangScores.GetBestLessonProgress(lessonNumber) >= 100
                && (stored.isBonusTaskDone || !AppConfig.isBonusTasks || IsBonusTaskDone(lesson, stored)));

    /// <summary>The lesson's last page notes it, too, but the game may be closed before that. True where there is none to do.</summary>
    static bool IsBonusTaskDone(Lesson lesson, LessonResult stored)
    {
        if (!Lesson.ParseJsonString(Lesson.GetLocalLessonJson(lesson), out var json)) return false;
        int[] games = [.. from task in json["tasks"].Items where task["tags"].EachText().Any(tag => tag.Contains("bonus")) select task["id"].AsInt()];
        return games is [] || games.Any(id => stored.GetTaskResult_(id)?.IsDone() == true);
    }

    protected override void SetOnStart()
    {
        int[] lessons = [.. task.lesson.GetTagProp().lessonIds.SkipLast(1)];
        // A last sticker without a lesson is a present.
        isShown = [.. answers.Select((_, i) => i >= lessons.Length || Lesson.GetLessonByNumber(lessons[i]) is not null)];
        isEarned = [.. answers.Select((_, i) => i < lessons.Length ? HasSticker(lessons[i]) : i == answers.Count - 1)];
        (isVisibleNavigationBar, task.forceDisableBiblePanel, task.isAnswerItemsHidden) = (false, true, true);
        SetScorePanels(isForceHide: true);
        _NavigationBar?.SetVisible(false);

        float x = (Math.Min(ScreenWidth, ScreenHeight) - ButtonSide) / 2 - 2 * padding, y = (ButtonSide - ScreenHeight) / 2 + 2 * padding;
        var size = new Vec2(ButtonSide, ButtonSide);
        wayOut = ButtonS_UI.CreateButtonS(Object, new(-x, y, naviBarPosZ), ButtonTypes.Backward, size, ButtonColors.Red).Named("Back", GoBack);
        ButtonS_UI.CreateButtonS(Object, new(x, y, naviBarPosZ), ButtonTypes.ShareiOS, size, ButtonColors.Red).Named("Share", () =>
            ShowShareDialogForPicture(Rect.FromCenter(new(0, 0.023f * ScreenHeight), new(ScreenWidth, 0.9f * ScreenHeight)), false));
    }

    void GoBack()
    {
        bool isMember = task.belongsToGroupId >= 0 && task.belongsToGroupId != task.taskId;
        if (!isMember || task.lesson.GetTaskById(_LessonScene!.TasksStackPop()) is not { } previous) _LessonNavigation?.GoHome();
        else _LessonNavigation?.GoToTask(task.lesson.GetIndexByTask(previous), isSaveResult: true, isThmbnailEffect: false,
            TransitionMode.ForceOverlay, isShowDonePanelOnDone: false);
    }

    protected override SceneObject? GetAreaTemplates() => null;

    protected override void CreateAnswersButtons(SceneObject? prefObj, SceneObject parentArea, Picture?[] textures, Picture?[]? bgTextures)
    {
        (pictures, parentSize) = (textures, TaskUtils.GetAreaSize(parentArea));
        answerObjects = [.. answers.Select((_, i) => TaskUtils.CreateAreaUI($"item_{i}", parentArea, Vec2.One, Vec3.Zero))];
        foreach (var holder in answerObjects) holder.GetOrAdd<ItemAnim>();
    }

    protected override void ClickDownItemEffect(int idx, bool isSelect, bool isLoad) { }

    /// <summary>The stickers begin in a tray at the foot of the page.</summary>
    protected override void OnAfterLoadSkels()
    {
        var slots = new AlbumTray(answers.Count, parentSize);
        tray = slots.Box;
        UiSprites.CreateRounded("Tray", oWorkArea, "circleR40", tray.Inflated(padding).Size, ColorUtils.CreamLight.WithAlpha(0.85f), corner: 36)
            .Object.LocalPosition = ((Vec3)tray.Center).WithZ(TrayDepth);
        page = new(slots, [.. answers.Select((_, i) => FitSticker(i, 0.96f * slots.Side))], isShown);
    }

    /// <summary>Centres the figure on its holder, or the answer's picture where the figure is missing.</summary>
    /// <returns>Its size.</returns>
    Vec2 FitSticker(int idx, float side)
    {
        if (skeletonObjs[idx] is not { } figure || skeletonsProp[idx]!.CanvasOf(figure) is not { Width: > 0, Height: > 0 } canvas)
        {
            if (pictures[idx] is { } picture) TaskUtils.CreateSpriteQuad(picture, new(side, side), new("Picture", answerObjects[idx]));
            return new(side, side);
        }
        float scale = answers[idx].skelScale * side / Math.Max(canvas.Width, canvas.Height);
        figure.LocalScale = new(scale, scale, 1);
        figure.LocalPosition = -scale * canvas.Center;
        return scale * canvas.Size;
    }

    /// <summary>Older results are from the upright picture, unless somebody chose the wide one.</summary>
    protected override void LoadResult() =>
        page.Read(result?.answersStr, usual: parentSize.WithX(parentSize.X * DisplayChoice.Upright * ScreenHeight / ScreenWidth));

    protected override void OnAfterLoadResult()
    {
        foreach (var (i, holder) in answerObjects.Index())
        {
            holder.LocalPosition = RestOf(i);
            holder.Active = isShown[i];
            if (isEarned[i]) continue;
            foreach (var figure in holder.GetAllBelow<SkeletonFigure>()) (figure.Grey, figure.Alpha) = (1, GreyAlpha);
            if (holder.Find("Picture")?.Get<MeshVisual>() is { } picture) (picture.Grey, picture.Alpha) = (1, GreyAlpha);
        }
        ShowInvitation();
    }

    Vec3 RestOf(int idx) => ((Vec3)page.Places[idx]).WithZ(StickerDepth);

    public override void RunTask(bool isNavigationEnable)
    {
        // Autoplay keeps the hand from pointing at a hint button that the album does not have.
        (isShowDonePanelOnDone, forceHintHide, isAutoPlayEnabled) = (false, true, true);
        forceNotToPlayVoiceover = Invitation != "";
        base.RunTask(false);
        if (forceNotToPlayVoiceover && !Settings.isAutoTest) StartSequence(Invite(Invitation));
        currStatus = currStatusFromResult = Status.FullyViewed;
    }

    protected override void RunAnimOnStart()
    {
        for (int i = 0; i < answers.Count; i++)
            if (isEarned[i]) Animate(i);
    }

    /// <summary>The name of a sticker's touch box tells its animation.</summary>
    void Animate(int idx)
    {
        var box = skeletonObjs[idx]?.Children.FirstOrDefault(part => part.Name.StartsWith(FigureBoxes.TouchPrefix, StringComparison.Ordinal));
        if (box) skeletonObjs[idx]!.Get<SkelAnimControl>()!.PlayAnim(0, box.Name[FigureBoxes.TouchPrefix.Length..]);
    }

    protected override bool CheckAllCorrect(bool isLoad) => false;

    /// <summary>The hand has nothing to show here.</summary>
    public override void ShowHelper(bool isHint) { }

    public override void SaveResult()
    {
        if (!IsLoaded) return;
        // The hand only shows the way, and the game may be closed meanwhile.
        if (held is { } carried && InputS.IsSimulationMode) page.Places[carried.Index] = heldFrom;
        SaveCurrentResult(new TaskChooseAnswersResult(task.taskId) { answersStr = page.Write() });
    }
}
