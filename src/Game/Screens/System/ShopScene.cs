using Quendrix.Models.Tasks;
using Quendrix.TaskScripts;

namespace Quendrix;

/// <summary>
/// The way to songs, audio stories and videos: a card with a picture or a figure for each answer of its task, in a column that
/// scrolls when it is long. The quiz frame follows the link of a tapped answer. The shop sells nothing itself.
/// </summary>
public partial class ShopScene : TaskChooseAnswersImagesScript
{
    const float Gap = 24, CardWidth = 440, PictureWidth = 190, LowestCard = 150, HighestCard = 240, CardPosZ = -2;

    public override bool HasDemonstration => false;

    public override void RunTask(bool isNavigationEnable)
    {
        // Autoplay keeps the hand from pointing at a hint button that the shop does not have.
        (isShowDonePanelOnDone, forceHintHide, forceNotToPlayVoiceover, isAutoPlayEnabled) = (false, true, true, true);
        base.RunTask(false);
        backgrdMusicController.PlayBackgrdMusic();
        HomeScene.ShowCounters(true);
    }

    public override void SaveResult() { }

    public override void ShowHelper(bool isHint) { }

    protected override void OnDestroyTask()
    {
        base.OnDestroyTask();
        if (HomeScene.IsHidden && ScorePanel.topbarObj) HomeScene.ShowCounters(false);
    }

    protected override void SetOnStart()
    {
        base.SetOnStart();
        (isVisibleNavigationBar, task.forceDisableBiblePanel, task.isAnswerItemsHidden) = (false, true, true);
        _NavigationBar?.SetVisible(false);
        backgrdMusicController.FixMusicOnState();
        BackgroundImageScript.DestroyGO();
        AddLandscape(Object, "Textures/fon");
        AddButtonRow();
    }

    protected override void SetAreas(Task.Area[] areasData)
    {
        if (!areasData.Any(area => area.name == "bubble"))
            UTextCreate.CreateFitted(Object, "Title", task.title, new(0.84f * ScreenWidth, 80), new(0, ScreenHeight / 2 - 125, -1), 52,
                Color.White, FontStyle.Bold);
        base.SetAreas(areasData);
    }

    protected override SceneObject? GetAreaTemplates() => null;

    protected override void CreateAnswersButtons(SceneObject? prefObj, SceneObject parentArea, Picture?[] textures, Picture?[]? bgTextures)
    {
        parentSize = TaskUtils.GetAreaSize(parentArea);
        float step = Math.Clamp(parentSize.Y / answers.Count, LowestCard + Gap, HighestCard + Gap), spare = parentSize.Y - step * answers.Count;
        var column = new SceneObject("Cards", parentArea) { LocalPosition = new(0, (parentSize.Y - Math.Max(0, spare)) / 2, CardPosZ) };
        answerObjects = [.. textures.Select((picture, i) => AddCard(column, i, picture, -(i + 0.5f) * step, step - Gap))];
        isItemsScrollable = spare < -1;
        if (isItemsScrollable) InitScroll(column, parentSize.Y, Gap);
    }

    /// <summary>A tapped card leads away or does nothing: it never stays picked, and never solves the task.</summary>
    protected override bool CheckAllCorrect(bool isLoad)
    {
        UnselectButtons();
        return false;
    }

    protected override void LoadResult() { }

    SceneObject AddCard(SceneObject column, int idx, Picture? picture, float y, float height)
    {
        var card = TaskUtils.CreateAreaUI($"Offer {answers[idx].id}", column, new(CardWidth, height), new Vec3(0, y, 0), bCentre: true);
        (card.Tag, card.GetOrAdd<ItemAnim>().itemId) = (ItemTag, idx);
        TaskUtils.CreatePanel(card, Vec3.Zero, new(CardWidth, height), panelColor: QuendrixColors.White)
            .Object.Get<BoxCollider>()?.Enabled = false;
        var room = PictureRoom(idx, height);
        if (picture && answers[idx].storySkel is null)
            QenSprite.CreateSpriteFromTexture("Picture", card, picture.Size * ScaleToFit(picture.Size, room), picture)
                .Object.LocalPosition = ((Vec3)room.Center).WithZ(-1);
        float captionWidth = CardWidth / 2 - Gap - room.Right;
        if (answers[idx].text != "")
            UTextCreate.CreateFitted(card, "Caption", answers[idx].text, new(captionWidth, height - 2 * Gap),
                new(room.Right + captionWidth / 2 + Gap / 3, 0, -1), 44, style: FontStyle.Bold);
        return card;
    }

    /// <summary>The part of a card for its picture: the left half, or all of it without a caption.</summary>
    Rect PictureRoom(int idx, float cardHeight) => answers[idx].text == ""
        ? Rect.FromCenter(Vec2.Zero, new(CardWidth - Gap, cardHeight - Gap))
        : Rect.FromCenter(new((Gap + PictureWidth - CardWidth) / 2, 0), new(PictureWidth, cardHeight - Gap));

    static float ScaleToFit(Vec2 size, Rect room) => Math.Min(room.Width / size.X, room.Height / size.Y);

    protected override void OnAfterLoadSkels()
    {
        foreach (var (i, figure) in skeletonObjs.Index())
        {
            if (!figure || skeletonsProp[i]!.CanvasOf(figure) is not { Width: > 0, Height: > 0 } canvas) continue;
            var room = PictureRoom(i, TaskUtils.GetAreaSize(answerObjects[i]).Y);
            float scale = ScaleToFit(canvas.Size, room);
            figure.LocalScale = new(scale, scale, 1);
            figure.LocalPosition = ((Vec3)(room.Center - canvas.Center * scale)).WithZ(-1);
        }
    }

    void AddButtonRow()
    {
        var (size, y) = (new Vec2(80, 80), 72 - ScreenHeight / 2);
        ButtonS_UI.CreateButtonS(Object, new(-60, y, naviBarPosZ), ButtonTypes.Home, size, ButtonColors.Red)
            .Named("GoHome", () => mainScript.RestartLessonOrGoHome(false));
        MusicButtonController.CreateInstance(Object, size, new(60, y, naviBarPosZ))
            .SubscribeOnSwitchState(isOn => SwitchMusicPlayback(isOn, false));
        if (Features.HasFlag("enableBgMusicCheckBox")) CreateBgMusicCheckBox(false);
    }
}
