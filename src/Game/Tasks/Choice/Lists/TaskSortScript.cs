using Quendrix.Models.Tasks;

namespace Quendrix.TaskScripts;

/// <summary>Plates in a column, which the child drags into the right order. They swap places as they pass each other.</summary>
public sealed class TaskSortScript : TaskChooseAnswersScript
{
    const string HandScript = "move1(1.0);down(0.5);move2(1.0);upreal(0.5);move1(1.0);upfake(0.5);move3(0.2)";
    const float MoveSeconds = 0.2f, HeldScale = 1.05f;

    static readonly Vec2 largestCell = new(680, 170);

    /// <summary>Of a wide screen. Texts use it; pictures are limited by the height of their row.</summary>
    const float WideShare = 0.53f;

    SortOrder order = null!;
    int[] orderBeforeHand = [];
    Vec3[] slots = [];
    AnswerPlate[] plates = [];

    /// <summary>A task of the type "sort" is played as a quiz of this view.</summary>
    protected override TaskChooseAnswers? QuizOf(Task? model) => model is not TaskSort sort ? base.QuizOf(model) : new()
    {
        lesson = sort.lesson, syLesson = sort.syLesson, taskId = sort.taskId,
        view = TaskChooseAnswers.View.Sort, viewStr = "sort", AnswerStarsCount = 1,
        answers = [.. sort.answers.Zip(sort.imagesPath, (text, path) => new Answer { text = text, imagePaths = [path], isCorrect = true })],
    };

    protected override void OnClickCheckMarkBtn()
    {
        if (currentTask is not TaskSort) base.OnClickCheckMarkBtn();
        else if (isCorrectAllAnswers) SetDiamondsForSolving(diamondsRewardForChooseAnswers);
    }

    protected override void SetOnStart() => (doDrag, order) = (true, new(answers.Count, result?.answerIds));

    protected override SceneObject GetAreaTemplates() => ItemSize(TaskUtils.GetAreaSize(oWorkArea!) * new Vec2(0.9f, 0.1f));

    protected override void SetAreasGridProperty(out Vec2 areaPadding, out Vec2 areaSpacing, out Color areasColor) =>
        (areaPadding, areaSpacing, areasColor) = (Vec2.One * padding, Or(itemsSpacing, Vec2.One * padding), new(1, 1, 1, 0.8f));

    protected override void CreateAnswersButtons(SceneObject? prefObj, SceneObject parentArea, Picture?[] textures, Picture?[]? bgTextures)
    {
        (columnCount, rowCount, task.itemType) = (1, answers.Count, TaskChooseAnswers.ItemType.Rect);
        LimitWorkArea(answerTxts.Any(text => text != "") ? largestCell.WithX(Math.Max(largestCell.X, WideShare * ScreenWidth)) : largestCell);
        base.CreateAnswersButtons(prefObj, parentArea, textures, bgTextures);
    }

    protected override float SetItemsToAreas(SceneObject? prefObj, Picture?[] textures, Color[] areasColors, string[] texts, bool isBgTextures)
    {
        TaskUtils.CreateImageTextPlholder(answerObjects, textures, texts, areasColors, Ink, padding, isBgTextures: isBgTextures);
        slots = [.. answerObjects.Select(cell => cell.LocalPosition)];
        // Coloured by their first slots, so that the colours don't tell the right order.
        plates = [.. answerObjects.Select((cell, i) => AnswerPlate.AddTo(cell, order.SlotOf(i), itemsColors[i], Ink, Ink))];
        foreach (var item in Items) item.Object.LocalPosition = HomeOf(item);
        ShowSolved(false);
        return -1;
    }

    Vec3 HomeOf(ItemAnim item) => slots[order.SlotOf(item.itemId)];

    protected override void SelectButton(int idx, bool isLoad)
    {
        if (!dragObj) return;
        dragObj.KillTweens();
        dragObj.ScaleTo(HeldScale, MoveSeconds);
        soundControl?.PlayNewAudioOnce(soundControl.buttonClickDown);
    }

    protected override void DragItemEffect(ItemAnim itemAnimSt, ItemAnim itemAnimSel)
    {
        order.Swap(itemAnimSt.itemId, itemAnimSel.itemId);
        var passed = itemAnimSt.Object;
        passed.MoveLocallyTo(HomeOf(itemAnimSt), MoveSeconds);
        passed.LocalScale = Vec3.One;
        passed.ScaleTo(0.9f, MoveSeconds / 2).Ease(Ease.InOutQuad).Repeat(Loop.ThereAndBack, 2);
        After(MoveSeconds, () => isItemAnimated = false);
        soundControl?.PlayNewAudioOnce(soundControl.dragSound);
    }

    protected override void ClickUpItemEffect(int idx, bool isClickOutsideButton)
    {
        var held = Item(idx);
        // A quick finger arrives while the last swap is still running.
        int nearest = Enumerable.Range(0, slots.Length).MinBy(slot => Math.Abs(slots[slot].Y - held.Object.LocalPosition.Y));
        if (order.Answers[nearest] != idx) DragItemEffect(Item(order.Answers[nearest]), held);

        dragAnim = true;
        SendHome(held);
        soundControl?.PlayNewAudioOnce(soundControl.buttonClickUp);
        After(MoveSeconds, () =>
        {
            PlayImageSound(held);
            CheckAllCorrect(isLoad: false);
        });
    }

    void SendHome(ItemAnim item)
    {
        item.Object.MoveLocallyTo(HomeOf(item), MoveSeconds);
        item.Object.ScaleTo(1, MoveSeconds);
    }

    /// <summary>The plates stand again as the child left them: what the hand only showed is no answer.</summary>
    protected override void OnInterruptHelper()
    {
        if (itemAnimSel is null) return;
        (dragObj, itemAnimSel) = (null, null);
        order = new(slots.Length, orderBeforeHand);
        foreach (var item in Items) SendHome(item);
    }

    /// <summary>Plates in the right order rest: nobody is praised for one that was changed since.</summary>
    protected override bool CheckAllCorrect(bool isLoad)
    {
        dragAnim = order.IsSolved;
        if (order.IsSolved) SelectedAnswCount = Math.Max(1, task.AnswerStarsCount);
        ShowSolved(order.IsSolved);
        NotifyOnNewAnswerGiven(order.IsSolved, isLoad);
        return order.IsSolved;
    }

    /// <summary>In the right order the plates lose their colours and get golden frames.</summary>
    void ShowSolved(bool isSolved)
    {
        foreach (var plate in plates)
        {
            var face = plate.Object.Get<Sprite>()!;
            var color = face.Color;
            face.KillTweens();
            plate.Show(isSolved, isRight: true);
            if (!isSolved) continue;
            face.Color = color;
            TaskUtils.DoFade(face, 0, 1);
        }
    }

    protected override bool AnimHelperT(int targetAnswerIdx)
    {
        int slot = targetAnswerIdx >= 0 ? targetAnswerIdx : order.FirstWrongSlot;
        if (slot < 0 || order.SlotOf(slot) <= slot)
        {
            HandHelper.AnimHelperStop();
            return slot >= 0;
        }
        orderBeforeHand = [.. order.Answers];
        var list = answerObjects[0].Parent!;
        Vec3 from = list.ToWorld(slots[order.SlotOf(slot)]), to = list.ToWorld(slots[slot]);
        HandHelper.Instance.AnimHelper(from, to, from - new Vec3(0, HandHelper.size.Y / 2), HandScript);
        return true;
    }

    public override void SaveResult()
    {
        if (!IsLoaded) return;
        var saved = currentTask is TaskSort ? new TaskSortResult(task.taskId) : new TaskChooseAnswersResult(task.taskId);
        saved.answerIds = [.. order.Answers];
        SaveCurrentResult(saved);
    }

    protected override void LoadResult()
    {
        if (result is null) return;
        currStatus = result.status;
        if (order.IsSolved || currStatus != TaskResult.Status.Done) CheckAllCorrect(isLoad: true);
    }
}
