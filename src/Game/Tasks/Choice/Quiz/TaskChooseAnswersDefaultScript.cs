namespace Quendrix.TaskScripts;

/// <summary>The plain quiz: each answer is a coloured plate with its text and picture, in a grid or in a list that scrolls.</summary>
public sealed class TaskChooseAnswersDefaultScript : TaskChooseAnswersScript
{
    const string HandScript = "pause(0.2);move1(1.0);clreal(0.9);move2(0.5)";

    static readonly Vec2 plateShape = new(200, 100), usualGap = new(5, 5);

    /// <summary>The largest plate with the space around it: a few answers don't grow to fill a large screen.</summary>
    static readonly Vec2 largestCell = new(680, 180), largestCellWithPicture = new(680, 260);

    AnswerPlate[] plates = [];

    protected override SceneObject GetAreaTemplates() => ItemSize(plateShape);

    protected override void SetAreasGridProperty(out Vec2 areaPadding, out Vec2 areaSpacing, out Color areasColor) =>
        (areaPadding, areaSpacing, areasColor) = (Or(itemsPadding, usualGap), Or(itemsSpacing, usualGap), new(1, 1, 1, 0.8f));

    protected override void CreateAnswersButtons(SceneObject? prefObj, SceneObject parentArea, Picture?[] textures, Picture?[]? bgTextures)
    {
        LimitWorkArea(textures.Any(picture => picture) ? largestCellWithPicture : largestCell);
        base.CreateAnswersButtons(prefObj, parentArea, textures, bgTextures);
    }

    protected override float SetItemsToAreas(SceneObject? prefObj, Picture?[] textures, Color[] areasColors, string[] texts, bool isBgTextures)
    {
        isSelectOnUpButton = true;
        if (!isItemsScrollable)
            TaskUtils.CreateImageTextPlholder(answerObjects, textures, texts, areasColors, Color.White, padding, isBgTextures: isBgTextures);
        plates = [.. answerObjects.Select((cell, i) => AnswerPlate.AddTo(cell, i, itemsColors[i], Ink, selectedItemFontColor))];
        return answerObjects[0].Get<BoxCollider>()!.Bounds.Max.Y - answerObjects[^1].Get<BoxCollider>()!.Bounds.Min.Y;
    }

    protected override void RunAnimOnStart() => ShowScrollHint(then: base.RunAnimOnStart);

    protected override void ShowPick(int idx) => plates[idx].Show(Item(idx).isSelected, IsFoundRight);

    protected override void ClickDownItemEffect(int idx, bool isSelect, bool isLoad)
    {
        Item(idx).DoEffScale(ScaleOf(isSelect), 0.3f);
        if (isLoad) ShowPick(idx);
        else soundControl?.PlayNewAudioOnce(soundControl.buttonClickDown);
    }

    protected override void ClickUpItemEffect(int idx, bool isClickOutsideButton)
    {
        ShowPick(idx);
        base.ClickUpItemEffect(idx, isClickOutsideButton);
        soundControl?.PlayNewAudioOnce(soundControl.buttonClickUp);
    }

    protected override bool AnimHelperT(int targetAnswerIdx) => ShowTapOn(answerObjects[targetAnswerIdx], HandScript);
}
