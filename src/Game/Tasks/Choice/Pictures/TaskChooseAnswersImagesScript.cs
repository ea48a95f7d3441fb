using ItemType = Quendrix.Models.Tasks.TaskChooseAnswers.ItemType;
using View = Quendrix.Models.Tasks.TaskChooseAnswers.View;

namespace Quendrix.TaskScripts;

/// <summary>A quiz whose answers are pictures: round, rectangular or square ones, or figures. The shop and the album derive from it.</summary>
public partial class TaskChooseAnswersImagesScript : TaskChooseAnswersScript
{
    const string HandScript = "pause(0.2);move1(1.0);clreal(0.5);move2(0.5)";
    const float PressedScale = 1.1f, ListDepthScale = 0.25f;

    static readonly Vec2 noAnchor = new(-1, -1);

    /// <summary>The largest cell with the space around it: a few answers don't grow to fill a large screen.</summary>
    static readonly Vec2 largestCell = new(380, 400), largestRow = new(680, 230);

    bool IsFilledSquare => task.itemType == ItemType.Square && task.isFillShape;

    protected override void SetOnStart() => isSelectOnUpButton = true;

    protected override SceneObject? GetAreaTemplates()
    {
        var area = TaskUtils.GetAreaSize(oWorkArea!);
        return task.itemType switch
        {
            ItemType.Circle => Templates.Instantiate(RoundCardTemplates.OneSided, Object),
            ItemType.Rect => ItemSize(area * new Vec2(0.9f, 0.1f)),
            _ => ItemSize(new Vec2(0.08f, 0.1f) * area.Y),
        };
    }

    protected override void SetAreasGridProperty(out Vec2 areaPadding, out Vec2 areaSpacing, out Color areasColor)
    {
        var usual = task.itemType switch { ItemType.Square => new Vec2(1.5f, 1.5f), ItemType.Rect => new(3, 1.5f), _ => Vec2.Zero };
        (areaPadding, areaSpacing) = (Or(itemsPadding, usual * padding), Or(itemsSpacing, new Vec2(0, padding)));
        areasColor = Color.White.WithAlpha(task.itemType == ItemType.Circle ? 0 : 0.5f);
        if (task.isSkelMode) areaPadding = areaSpacing = Vec2.One * padding / 2;
    }

    protected override void CreateAnswersButtons(SceneObject? prefObj, SceneObject parentArea, Picture?[] textures, Picture?[]? bgTextures)
    {
        if (task is { view: View.Images, itemType: ItemType.Circle } && !isItemsScrollable) PlanSquareGrid(largestCell.X);
        else if (task.view == View.Images) LimitWorkArea(task.itemType == ItemType.Rect ? largestRow : largestCell);
        base.CreateAnswersButtons(prefObj, parentArea, textures, bgTextures);
    }

    protected override float SetItemsToAreas(SceneObject? prefObj, Picture?[] textures, Color[] areasColors, string[] texts, bool isBgTextures)
    {
        if (task.itemType == ItemType.Circle) CreateRoundItems(prefObj!, textures);
        else FillCells(textures, areasColors, texts, isBgTextures);
        SceneObject first = answerObjects[0], last = answerObjects[^1];
        // A picked item stays clear of its neighbours and of the screen's edges.
        if (task.itemType == ItemType.Rect) scaleDef = Math.Min(scaleDef, 1 + padding / TaskUtils.GetAreaSize(first).X);
        // The masks of a list are thin: pictures and texts have to lie close to their cells.
        if (isItemsScrollable || task.view == View.Shop) first.Parent!.LocalScale = new(1, 1, ListDepthScale);
        return first.LocalPosition.Y - last.LocalPosition.Y + (TaskUtils.GetAreaSize(first).Y + TaskUtils.GetAreaSize(last).Y) / 2 + padding;
    }

    void FillCells(Picture?[] textures, Color[] colors, string[] texts, bool isBgTextures)
    {
        bool isSquare = task.itemType == ItemType.Square;
        bool hasPlates = !task.isSkelMode && !task.isFillShape && !isBgTextures && task.view != View.Stickers;
        var ink = hasPlates || IsFilledSquare && !task.checkMarkDisable ? Ink : itemFontColorDef.Or(Color.White);
        Vec2[]? textPlaces = isSquare || answers[0].textAnchor == noAnchor ? null : [.. answers.Select(answer => answer.textAnchor)];
        TaskUtils.CreateImageTextPlholder(answerObjects, !isSquare && task.isSkelMode ? [] : textures, texts, colors, ink, padding,
            isBgTextures: isBgTextures, isCheckMark: isSquare && !task.checkMarkDisable, textPos: textPlaces, isRounded: true,
            itemType: task.itemType, isSharedBackground: task.sharedAnswersBackground, isFillShape: task.isFillShape);
        if (!hasPlates) return;
        foreach (var (i, cell) in answerObjects.Index())
        {
            AnswerPlate.AddTo(cell, i, itemsColors[i], ink, ink);
            // The plate has moved the check box inwards, and its label follows.
            if (cell.Find("Text")?.Get<IQenText>() is not { } label) continue;
            label.TextContainerSize -= new Vec2(padding, 0);
            label.gameObj.LocalPosition += new Vec3(padding / 2, padding / 3);
        }
    }

    void CreateRoundItems(SceneObject template, Picture?[] textures)
    {
        var cards = TaskUtils.CreateCircleSprites(answerObjects, template, [.. textures.Select(picture => picture ?? new Texture(1, 1))], []);
        foreach (var (i, card) in cards.Index())
        {
            card.LocalScale *= 0.92f;
            RoundCardTemplates.Finish(card, imageMode == 1 ? Color.FromBytes(0, 0, 0, 125) : ItemCard.Tint(i));
            RoundCardTemplates.Label(card, RoundCardTemplates.FrontRibbon, texShortNames[i], Ink);
        }
    }

    protected override void ClickDownItemEffect(int idx, bool isSelect, bool isLoad)
    {
        if (isLoad) ShowCheckBox(idx, isSelect);
        else ShowTextPanel(idx, isSelect);
        Item(idx).DoEffScale(ScaleOf(isSelect) * (isSelect && !isLoad ? PressedScale : 1), 0.3f);
        ShowFrame(idx, isSelect);
    }

    protected override void ClickUpItemEffect(int idx, bool isClickOutsideButton)
    {
        bool isSelected = Item(idx).isSelected;
        ShowCheckBox(idx, isSelected);
        ShowFrame(idx, isSelected);
        HideTextPanel(idx, isAfterReading: isSelected);
        base.ClickUpItemEffect(idx, isClickOutsideButton);
    }

    protected override void ShowPick(int idx) => ShowFrame(idx, Item(idx).isSelected);

    void ShowFrame(int idx, bool isSelected)
    {
        var cell = answerObjects[idx];
        if (task.itemType == ItemType.Circle) cell.GetBelow<CircleSprite>()?.SelectEffect(isSelected, IsFoundRight);
        else if (cell.Get<AnswerPlate>() is { } plate) plate.Show(isSelected, IsFoundRight);
        else cell.GetBelow<AreaHelper>()?.SelectEffect(isSelected, IsFoundRight);
    }

    void ShowCheckBox(int idx, bool isSelected)
    {
        if (answerObjects[idx].Find("Checkbox")?.Get<Sprite>() is not { } box) return;
        // A dot, since a tick would say that the choice is right.
        if (IsFilledSquare) box.Color = isSelected ? Color.White : Color.Clear;
        else box.SpriteName = isSelected ? "choice-on" : "choice-off";
    }

    protected override bool AnimHelperT(int targetAnswerIdx) => ShowTapOn(answerObjects[targetAnswerIdx], HandScript);
}
