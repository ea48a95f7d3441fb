namespace Quendrix;

/// <summary>The thumbnails of the running lesson, as a row or a wheel. One is selected, and a tap on one goes to its task.</summary>
public abstract class ThumbnailsWidgetBase : QuendrixController
{
    protected const string ItemName = "widgetThumb";

    protected ThumbnailItem[] thumbItems = [];
    protected Lesson _lesson = null!;
    protected int selectedIdx = -1;

    /// <summary>A tapped task is entered with the thumbnail effect.</summary>
    protected bool isThumbEffect;

    Action<int, int>? OnSelectedItem;
    TaskThumbnailControllerBase? pressed, marked;
    Vec2 pressedAt;

    public virtual bool IsEnabledInput { get; set; }
    public int ThumbnailsCount => thumbItems.Length;
    public int CurrentSelectedIdx => selectedIdx;
    public TaskThumbnailControllerBase? Selected => thumbItems.ElementAtOrDefault(selectedIdx)?.tmbCtrl;
    public float ThumbnailHeight { get; private set; }

    /// <summary>True while a release is the end of a drag.</summary>
    protected abstract bool IsScrolling { get; }

    /// <summary>Brings a thumbnail to the front, at once or with a slide.</summary>
    protected abstract void MoveTo(int itemIdx, bool isAnimated);

    /// <summary>Ends a running slide at once.</summary>
    public virtual void CompleteAnimToTask() { }

    protected void CreateItems(float heightP, float widthP, float top, float gap, bool isAnswerItem)
    {
        _lesson = _LessonScene!.lesson!;
        ThumbnailHeight = ScreenHeight * heightP / 100;
        thumbItems = TaskUtils.CreateThumbnailsObjs(null, ItemName, Object, heightP, widthP, top, gap, isAnswerItem, isNewStyle: true);
    }

    /// <summary>One subscriber hears the task's index and the thumbnail's.</summary>
    public void SubscribeOnSelectItem(Action<int, int>? callback) => OnSelectedItem = callback;

    protected void Select(int itemIdx)
    {
        selectedIdx = itemIdx;
        for (int i = 0; i < thumbItems.Length; i++) thumbItems[i].EffectOnSelect(i == itemIdx);
        OnSelectedItem?.Invoke(thumbItems[itemIdx].taskIdx, itemIdx);
    }

    public int GoToNextItem() => StepTo(selectedIdx + 1);
    public int GoToPrevItem() => StepTo(selectedIdx - 1);

    int StepTo(int itemIdx)
    {
        if (itemIdx < 0 || itemIdx >= ThumbnailsCount) return selectedIdx;
        MoveTo(itemIdx, isAnimated: true);
        Select(itemIdx);
        return itemIdx;
    }

    public int SetToTaskIdx(int taskIdx)
    {
        int itemIdx = SetEffectForThumbBorded(taskIdx);
        MoveTo(itemIdx, isAnimated: false);
        Select(itemIdx);
        RefreshAllStatus();
        return itemIdx;
    }

    /// <summary>However far it is, only the last step is shown as a slide.</summary>
    public void AnimToTaskIdx(int endTaskIdx)
    {
        int target = GetRelevantThumbIdx(endTaskIdx);
        if (target == selectedIdx) return;
        MoveTo(target - Math.Sign(target - selectedIdx), isAnimated: false);
        StepTo(target);
    }

    /// <summary>-1 when the task has no thumbnail.</summary>
    public int GetItemIdxFromTaskIdx(int taskIdx) => Array.FindIndex(thumbItems, item => item.taskIdx == taskIdx);

    /// <summary>The thumbnail of the task, or else the nearest one before it.</summary>
    public int GetRelevantThumbIdx(int taskIdx) =>
        taskIdx >= _lesson.TaskCount ? ThumbnailsCount - 1 : Math.Max(0, Array.FindLastIndex(thumbItems, item => item.taskIdx <= taskIdx));

    /// <summary>Marks the thumbnail of the task that is being played.</summary>
    public int SetEffectForThumbBorded(int taskIdx)
    {
        int itemIdx = GetRelevantThumbIdx(taskIdx);
        if (marked) marked.EffectOnCurrentSelect(false);
        marked = thumbItems[itemIdx].tmbCtrl;
        marked.EffectOnCurrentSelect(true);
        return itemIdx;
    }

    public void RefreshAllStatus() => TaskThumbnailControllerBase.RefreshAllThumbnailsStatus([.. thumbItems.Select(item => item.tmbCtrl)]);

    protected override void OnFrame()
    {
        if (!IsEnabledInput) return;
        if (InputS.GetMouseButtonDown(0)) (pressed, pressedAt) = (ThumbnailUnderPointer(), InputS.mousePosition);
        if (!InputS.GetMouseButtonUp(0) || pressed is not { } tapped) return;
        pressed = null;
        if (IsScrolling || ((Vec2)InputS.mousePosition - pressedAt).Length >= TapFilter.TapWay || ThumbnailUnderPointer() != tapped) return;
        if (tapped.GetStatus() == DoneStatus.Locked && !TaskStatuses.MayOpenLocked) tapped.LockEffect();
        else GoToTaskOnThumbnailClick(tapped.taskIdx);
    }

    static TaskThumbnailControllerBase? ThumbnailUnderPointer() =>
        InputS.ObjectUnderPointer?.Get<TaskThumbnailControllerBase>();

    void GoToTaskOnThumbnailClick(int taskIdx)
    {
        ButtonSounds.PlayRelease();
        if (_lesson.CurrentTaskScript?.currentTask is { } left && taskIdx != _lesson.currentTaskIdx)
            left.historyStr += _lesson.GetTaskByIndex(taskIdx) is { } task ? $"ThumbClick_id_{task.taskId};" : $"ThumbClick_idx_{taskIdx};";
        SetEffectForThumbBorded(taskIdx);
        TransitionScreen.Markers?.SetOutlineOfStarByTaskIdx(taskIdx);
        _LessonNavigation!.GoToTask(taskIdx, true, isThumbEffect, TransitionMode.Norm, true);
    }
}
