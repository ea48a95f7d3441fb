using Quendrix.Models.Tasks;
using View = Quendrix.Models.Tasks.TaskChooseAnswers.View;

namespace Quendrix.TaskScripts;

/// <summary>Turns what the pointer does into picks, and finds the item that the hand shows.</summary>
public abstract partial class TaskChooseAnswersScript
{
    /// <summary>How far a dragged item is lifted, and how far it moves before it looks for an item below it.</summary>
    const float DragLift = 10, DragStep = 3, DragReach = 200;

    /// <summary>The item that is held.</summary>
    protected SceneObject? dragObj;
    protected ItemAnim? itemAnimSel;

    /// <summary>An item is picked on release; otherwise on the press.</summary>
    protected bool isSelectOnUpButton;

    /// <summary>A held item follows the pointer.</summary>
    protected bool doDrag;

    /// <summary>While a view has these set, there is no new press, and no new <see cref="DragItemEffect"/>.</summary>
    protected bool dragAnim, isItemAnimated;

    /// <summary>The picks are judged at the end of this frame.</summary>
    protected bool isAnswerGiven;
    protected bool scrolling, isAllButThisLgForTaskByLink;

    bool prevScrolling;
    Vec3 shiftDrag;
    float dragYLast;
    int[] picksBeforePress = [];

    /// <summary>Handles the pointer once a frame. A view with input of its own ends with <see cref="JudgeNewAnswer"/>.</summary>
    protected virtual void UpdateThis()
    {
        UpdateScrolling();
        isCanAnimHelper = !dragObj;
        if (InputS.GetMouseButtonDown(0) && !scrolling && !dragObj && !dragAnim && ItemAtPointer() is { } pressed) Press(pressed);
        if (itemAnimSel is { } held)
        {
            bool isReleased = InputS.GetMouseButtonUp(0);
            if (scrolling || InputS.WasCancelled && !doDrag) CancelPress(held);
            else if (!isReleased && InputS.IsFingerLifted) Release(held, isInside: false);
            else
            {
                if (doDrag) Drag(held);
                if (isReleased) Release(held, isInside: ItemAtPointer() == held);
            }
        }
        JudgeNewAnswer();
    }

    /// <summary>An item is pressed, or its pick changes.</summary>
    /// <param name="isLoad">No finger is on it: it shows its state for good, and without a sound.</param>
    protected virtual void ClickDownItemEffect(int idx, bool isSelect, bool isLoad) { }

    protected virtual void ClickUpItemEffect(int idx, bool isClickOutsideButton)
    {
        var item = Item(idx);
        if (choiceSingle) item.StopTweenEffect();
        item.DoEffScale(choiceSingle ? 1 : ScaleOf(item.isSelected), choiceSingle ? 0.2f : 0.3f);
        if (item.isSelected) PlayImageSound(item);
        else if (item.Object.GetBelow<CircleSprite>() is { } circle) circle.SelectEffect(false);
        else item.Object.GetBelow<AreaHelper>()?.SelectEffect(false);
        isAnswerGiven = true;
    }

    /// <summary>The held item, the second, is dragged over another.</summary>
    protected virtual void DragItemEffect(ItemAnim itemAnimSt, ItemAnim itemAnimSel) { }

    protected float ScaleOf(bool isSelected) => !isSelected ? 1 : task.itemType == TaskChooseAnswers.ItemType.Square ? 0.94f * scaleDef : scaleDef;

    protected void PlayImageSound(ItemAnim itemAnim)
    {
        if (answers.ElementAtOrDefault(itemAnim.itemId) is { imageSoundPath: not "" and var path }) playVoiceover4Answer(path);
    }

    void UpdateScrolling()
    {
        if (!scroller || !isItemsScrollable) return;
        scroller.ScrollController();
        bool isMoving = scroller.didScrolling || scroller.isAnimating;
        (scrolling, prevScrolling) = (isMoving || prevScrolling, isMoving);
    }

    /// <summary>The part of a list that is scrolled out of the work area can't be touched.</summary>
    ItemAnim? ItemAtPointer() => scroller && Math.Abs(posDrag.Y - oWorkArea!.Position.Y) > TaskUtils.GetAreaSize(oWorkArea).Y / 2
        ? null
        : ItemOf(Touched);

    static ItemAnim? ItemOf(SceneObject? hit) => hit is { Tag: ItemTag } ? hit.Get<ItemAnim>() : null;

    void Press(ItemAnim item)
    {
        if (HintsPanel.IsInstance && HintsPanel.Instance.IsPanelShown) HintsPanel.Instance.HidePanel(0.5f);
        (dragObj, itemAnimSel, picksBeforePress) = (item.Object, item, [.. picks]);
        if (isSelectOnUpButton) ClickDownItemEffect(item.itemId, isSelect: true, isLoad: false);
        else SelectButton(item.itemId, isLoad: false);
        shiftDrag = (item.Object.Position - posDrag).WithZ(item.Object.Position.Z - DragLift);
        answerGotoTaskId = -1;
    }

    void Release(ItemAnim item, bool isInside)
    {
        if (isInside)
        {
            if (isSelectOnUpButton) SelectButton(item.itemId, isLoad: false);
            answerGotoTaskId = answers[item.itemId].gotoTaskId;
            isAllButThisLgForTaskByLink = task.view == View.Shop && answers[item.itemId].isCorrect;
        }
        else if (!isSelectOnUpButton) UnSelectButton(item.itemId, isLoad: false);
        ClickUpItemEffect(item.itemId, isClickOutsideButton: !isInside);
        (dragObj, itemAnimSel) = (null, null);
    }

    /// <summary>The finger meant to scroll, or only rested there, so the picks are those from before it came down.</summary>
    void CancelPress(ItemAnim item)
    {
        foreach (int idx in picks.Union(picksBeforePress).Append(item.itemId).Distinct().ToArray())
            SetPicked(idx, picksBeforePress.Contains(idx), isLoad: true);
        ShowPicksInTitle();
        (dragObj, itemAnimSel) = (null, null);
    }

    void Drag(ItemAnim item)
    {
        InputS.HoldPointer();
        item.Object.Position = posDrag.WithZ(0) + shiftDrag;
        if (Math.Abs(item.Object.Position.Y - dragYLast) <= DragStep) return;
        dragYLast = item.Object.Position.Y;
        if (isItemAnimated || ItemOf(Rays.Nearest(posDrag.WithZ(shiftDrag.Z + 2), new(0, 0, 1), DragReach)?.Object) is not { } below || below == item)
            return;
        isItemAnimated = true;
        DragItemEffect(below, item);
    }

    public override bool AnimHelper()
    {
        if (!base.AnimHelper()) return false;
        int target = PreferredTarget();
        if (target < 0 && task.viewStr is not ("positioned_buttons" or "sort"))
        {
            target = Enumerable.Range(0, answerObjects.Length).FirstOrDefault(IsNextForHand, -1);
            if (target < 0 && task.view != View.Toggle)
            {
                HandHelper.AnimHelperStop();
                return false;
            }
        }
        AnimHelperT(target);
        return true;
    }

    /// <summary>Lets the hand play this item.</summary>
    protected virtual bool AnimHelperT(int targetAnswerIdx) => false;

    /// <summary>Brings the item into view and plays a script whose first place is the item, and whose second is its lower edge.</summary>
    protected bool ShowTapOn(SceneObject item, string script)
    {
        ScrollIntoView(item, () =>
            HandHelper.Instance.AnimHelper(item.Position, item.Position - new Vec3(0, TaskUtils.GetAreaSize(item).Y / 2), Vec3.Zero, script));
        return true;
    }

    /// <summary>The answer with which the author wants the task shown. A hint and the automatic test need a correct one instead.</summary>
    int PreferredTarget()
    {
        if (isHandHint || Settings.isAutoTest && (!task.allAnswersCorrect || picks.Count > 0)) return -1;
        int target = answers.FindIndex(answer => answer.isPreferred) is >= 0 and var preferred ? preferred : task.handAnswerTarget;
        return target < answerObjects.Length ? target : -1;
    }

    protected bool IsNextForHand(int idx)
    {
        var item = Item(idx);
        if (task.view == View.ImagePairs) return !item.isMarked;
        return (task.view == View.Drop ? item.isMarked : answers[idx].isCorrect) && !item.isSelected && item.Object.IsActive;
    }
}
