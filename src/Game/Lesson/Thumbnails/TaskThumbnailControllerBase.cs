using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>
/// The card of one stop of a lesson: a plate with an icon and a title. Its origin is the middle of its upper edge.
/// The two variants add how it shows its status.
/// </summary>
public abstract class TaskThumbnailControllerBase : QuendrixController
{
    const int LongestLooseWord = 9;

    public bool isResultThumbnail, isFirstScreenThumbnail;
    public Vec2 dimensions;

    /// <summary>Null for the first screen and the result.</summary>
    public Task? task;
    public int taskIdx;
    public string text = "";
    public DoneStatus currentStatus;

    protected MeshVisual? icon;
    protected IQenText? titleTextMesh;
    protected Sprite? backGrdSpr;

    AnswerItems? answerItems;
    Picture? ownPicture;
    float? defPosY;
    int itemSelectedCountPrev = -1;

    public AnswerItems? AnswerItems => answerItems;

    public virtual void SetItem(Vec2 sizeImg, bool isVisible) { }
    public virtual void SetActiveObjs(bool value) { }
    public virtual void SetColorEffect(Color color) { }
    public virtual void SetDarkenedEffect(bool enable) { }
    public virtual void EffectOnCurrentSelect(bool enable) { }
    public abstract void LockEffect();
    public abstract void SetStatus(DoneStatus doneStatus);
    public abstract DoneStatus GetStatus();

    /// <summary>Builds the parts that only this variant has.</summary>
    protected abstract void SetExtenObjs();

    public void InitializeAsFirstScreen(Vec2 size, bool isAnswerItems, int taskIdx)
    {
        isFirstScreenThumbnail = true;
        Initialize(size, null, isAnswerItems, taskIdx);
    }

    public void InitializeAsResult(Vec2 size, bool isAnswerItems, int taskIdx)
    {
        isResultThumbnail = true;
        Initialize(size, null, isAnswerItems, taskIdx);
    }

    public void Initialize(Vec2 size, Task? task, bool isAnswerItems, int taskIdx)
    {
        (dimensions, this.task, this.taskIdx) = (size, task, taskIdx);
        SetExtenObjs();
        backGrdSpr = TaskUtils.CreateSpriteFromCollection("ThumbBackGrd", Object, size - new Vec2(padding, padding),
            spriteName: isFirstScreenThumbnail ? "thumbBackGrd_b2" : "thumbBackGrd2");
        backGrdSpr.Object.LocalPosition = new(0, -size.Y / 2, 2);

        string alias = isFirstScreenThumbnail ? "tn_first_screen" : task?.ThumbnailAlias ?? "tn_result";
        if (Assets.Exists("Thumbnails/" + alias, AssetKind.Picture)) CreateThumbnailIcon(Assets.Picture("Thumbnails/" + alias)!, false);
        bool hasOwnPicture = task is { thumbnailPath: not "" };
        if (hasOwnPicture) Storage.GetTexture(task!.thumbnailPath, ShowOwnPicture, diskAsync: true);
        else if (isFirstScreenThumbnail && _LessonScene?.lesson is { iconPath: not "" } lesson)
            Storage.GetTexture(lesson.LargeIconPath, ShowOwnPicture, diskAsync: true);
        text = task is { thumbnailTitle: not "" } ? Localization.TranslateIfKey(task.thumbnailTitle) : Localization.Translate(alias);
        ShowTitle(withShadeGradient: hasOwnPicture);
        if (isAnswerItems) CreateAnswerItems();
    }

    void ShowOwnPicture(Picture? picture)
    {
        if (this && TextureUtils.IsShowable(picture)) CreateThumbnailIcon(ownPicture = picture, isRounded: !isFirstScreenThumbnail);
    }

    protected override void OnDestroy()
    {
        if (ownPicture is Texture) ownPicture.Free();
    }

    /// <param name="isRounded">The picture fills the card and is cut to its shape. Otherwise it stands on the plate.</param>
    public void CreateThumbnailIcon(Picture texture, bool isRounded)
    {
        if (!this) return;
        float side = Math.Min(0.5f * dimensions.Y, 0.76f * dimensions.X);
        var size = isRounded ? dimensions - new Vec2(padding, padding) : texture.Size * (side / Math.Max(texture.Size.X, texture.Size.Y));
        float rounding = isRounded ? 0.2f : texture == ownPicture ? 0.4f : 0;
        icon = TaskUtils.CreateSpriteQuad(texture, size, icon ? icon.Object : new SceneObject("Icon", Object), rounding);
        icon.CropToFill();
        icon.Object.LocalPosition = new(0, -(isRounded ? 0.5f : 0.58f) * dimensions.Y, 1);
        SetGrayScale(GetStatus() == DoneStatus.Locked && task is not null);
    }

    public void SetGrayScale(bool value)
    {
        if (!icon) return;
        icon.Grey = value ? 0.95f : 0;
        icon.Color = value ? Color.Parse("FFF4E6") : Color.White;
    }

    void ShowTitle(bool withShadeGradient)
    {
        var box = new Vec2(0.81f * dimensions.X, 0.25f * dimensions.Y);
        titleTextMesh = UTextCreate.CreateFitted(Object, "Text", text, box, new(0, -box.Y / 2 - 1.25f * padding, -1),
            30, Color.White, FontStyle.Bold);
        titleTextMesh.lineSpacing *= 0.9f;
        if (text.Split(' ').Any(word => word.Length > LongestLooseWord)) titleTextMesh.characterSpacing = 0;
        if (!withShadeGradient) return;
        var shade = TaskUtils.CreateSpriteFromCollection("TitleSpr", Object, new(dimensions.X - padding, 1.6f * box.Y), spriteName: "titleSpr",
            anchor: TaskUtils.Anchor.UpperCenter);
        shade.Borders = new(0.5f, 0, 0.5f, 0);
        shade.Object.LocalPosition = new(0, -padding / 2, 0.5f);
    }

    void CreateAnswerItems()
    {
        var place = new Vec3(0, -dimensions.Y - 1.75f * padding, -padding / 5);
        answerItems = AnswerItems.Init(Object, new(0.95f * dimensions.X, 3.5f * padding), place, true);
        if (task is not null) answerItems.SetAnswerCount(task.AnswerStarsCount);
    }

    public void RefreshAnwrItemsSelected(bool isDone)
    {
        if (!answerItems || task is null) return;
        int count = task.AnswerStarsCount > 0 ? LessonResult.GetTaskResult(task)?.selectedThumbStarsCount ?? 0 : 0;
        if (count == itemSelectedCountPrev && !isDone) return;
        itemSelectedCountPrev = count;
        answerItems.SetAnswerSelected(count, task.minAnswerCount, isDone);
    }

    public void SetAnswerCorrect(int correctAnswerCount)
    {
        if (answerItems) answerItems.SetAnswerSelected(correctAnswerCount, -1, true);
    }

    /// <summary>0 is its own size and 1 twice that. The lower edge stays where it is.</summary>
    public void ZoomOnSelect(float value)
    {
        defPosY ??= Object.LocalPosition.Y;
        value = Math.Clamp(value, 0, 1);
        Object.LocalScale = new(1 + value, 1 + value, 1);
        Object.LocalPosition = Object.LocalPosition.WithY(defPosY.Value + value * dimensions.Y);
    }

    /// <param name="thumbnails">In the order of the row: the first screen, the tasks, the result.</param>
    public static void RefreshAllThumbnailsStatus(TaskThumbnailControllerBase[] thumbnails)
    {
        if (thumbnails.Length < 2 || !_LessonScene || _LessonScene.lesson is not { } lesson) return;
        var ofTasks = thumbnails[1..^1];
        foreach (var (thumbnail, status) in ofTasks.Zip(TaskStatuses.Of(lesson, [.. ofTasks.Select(t => t.taskIdx)])))
        {
            thumbnail.AnswerItems?.DoFade(status == DoneStatus.Locked ? 1 : 0, 0.2f);
            thumbnail.SetActiveObjs(true);
            thumbnail.SetStatus(status);
            thumbnail.RefreshAnwrItemsSelected(status == DoneStatus.Done || thumbnail.task!.isAnswersItemAlwaysCorrect);
        }
        thumbnails[0].SetStatus(DoneStatus.Done);
        thumbnails[^1].SetStatus(LessonResult.currentLessonResult is { isDone: true } ? DoneStatus.Done : DoneStatus.Viewed);
    }
}
