using Quendrix.Models.Tasks;

namespace Quendrix.TaskScripts;

/// <summary>Round cards with a picture and a word on the front, and their opposites on the back. A tap turns a card over and picks it.</summary>
public sealed class TaskChooseAnswersOppositScript : TaskChooseAnswersScript
{
    const string HandScript = "pause(0.2);move1(1.0);clreal(0.9);move2(0.5)";
    const float CardDepth = -65, TurnSpeed = 7, LargestCell = 380;

    static readonly Vec2 cardSpace = new(24, 30);

    protected override void SetOnStart() => (tailRightOrient, isSelectOnUpButton) = (task.tailOrient is not ("" or "left"), true);

    protected override void SetAreas(Task.Area[] areasData)
    {
        foreach (var area in areasData.Where(area => area.name == "bubble")) (oBubbleUI, bubbleAreaSize) = (area.oArea, area.rect.Size);
        base.SetAreas(areasData);
    }

    protected override SceneObject? GetAreaTemplates() => Templates.Load(RoundCardTemplates.TwoSided);

    protected override void CreateAnswersButtons(SceneObject? prefObj, SceneObject parentArea, Picture?[] textures, Picture?[]? texturesOpp)
    {
        PlanSquareGrid(LargestCell);
        answerObjects = TaskUtils.CreateCircleSpriteInArea(prefObj!, prefSize, Faces(textures), Faces(texturesOpp), parentArea,
            columnCount, rowCount, cardSpace);
        foreach (var (i, card) in answerObjects.Index())
        {
            card.LocalPosition = card.LocalPosition.WithZ(CardDepth);
            RoundCardTemplates.Finish(card, ItemCard.Tint(i));
            RoundCardTemplates.Label(card, RoundCardTemplates.FrontRibbon, texShortNames[i], Ink);
            string opposite = texShortNames[i] == "" ? "" : answers[i].imageTexts.ElementAtOrDefault(1) ?? $"opposit{i}";
            RoundCardTemplates.Label(card, RoundCardTemplates.BackRibbon, opposite, Ink);
            var item = Item(i);
            (item.text, item.idMark, item.anim_speedRot) = (answerTxts[i], answers[i].id, TurnSpeed);
        }

        Picture[] Faces(Picture?[]? pictures) => [.. answers.Select((_, i) => pictures?[i] ?? new Texture(1, 1))];
    }

    void Flip(int idx)
    {
        var item = Item(idx);
        item.isMarked = !item.isMarked;
        item.targetRotation = Rotation.FromEuler(new(0, item.isMarked ? 180 : 0, 0));
        item.animToRotation = true;
    }

    void ShowGlow(int idx, bool isShown) => answerObjects[idx].Get<CircleSprite>()!.SelectEffect(isShown, IsFoundRight);
    protected override void ShowPick(int idx) => ShowGlow(idx, Item(idx).isSelected);

    protected override void ClickDownItemEffect(int idx, bool isSelect, bool isLoad)
    {
        ShowGlow(idx, isSelect);
        if (isSelect && isLoad) Flip(idx);
    }

    protected override void ClickUpItemEffect(int idx, bool isClickOutsideButton)
    {
        var item = Item(idx);
        ShowGlow(idx, item.isSelected);
        if (isClickOutsideButton) return;
        Flip(idx);
        isAnswerGiven = true;
        if (!item.isSelected) return;
        if (answers[idx].imageSoundPath != "") PlayImageSound(item);
        else soundControl?.PlayBell();
    }

    /// <summary>The right answers end on their opposites, however often they were turned before, as they are found later.</summary>
    protected override bool CheckAllCorrect(bool isLoad)
    {
        bool isSolved = base.CheckAllCorrect(isLoad);
        if (isSolved && !isLoad)
            foreach (var item in Items.Where(item => item.isSelected && !item.isMarked)) Flip(item.itemId);
        return isSolved;
    }

    protected override bool AnimHelperT(int targetAnswerIdx) => ShowTapOn(answerObjects[targetAnswerIdx], HandScript);

    public override void SaveResult() => SavePickedIds();

    protected override void LoadResult()
    {
        if (LoadStatusAndIds() is not { Length: > 0 } ids) return;
        foreach (var item in Items.Where(item => ids.Contains(item.idMark))) SelectButton(item.itemId, isLoad: true);
        CheckAllCorrect(isLoad: true);
    }
}
