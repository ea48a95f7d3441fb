using Quendrix.Models.Tasks;

namespace Quendrix.TaskScripts;

/// <summary>A text hides in a wall of boxes, and the child rubs it free. The rules are in <see cref="HiddenText"/>.</summary>
public sealed partial class TaskRevealTextScript : TaskScript
{
    /// <summary>How much of a work area the minimap takes when the board lies in it too.</summary>
    const float MapShare = 0.22f;
    const float FinishSeconds = 1.5f, MaskDepth = -25, MaskThickness = 10, DonePanelTop = -120;
    const int BoxesForStar = 10;

    TaskFindWords task = null!;
    HiddenText text = null!;
    HiddenBoxBoard board = null!;
    HiddenBoxMap map = null!;

    /// <summary>The room for the whole text in the end, between the title and the done panel; measured in the board's area.</summary>
    Rect finishRoom;
    bool finishedTask;

    protected override void OnFirstFrame()
    {
        if (InitCurrentTask() is not TaskFindWords model) return;
        task = model;
        if (!task.matrix.Contains(true))
        {
            Quit("There is no text to reveal.");
            return;
        }
        text = new(task.matrix, task.fieldColNum, Settings.LevelOfDifficulty);
        LoadTaskAreas(SetAreas);
    }

    void SetAreas(Task.Area[] areasData)
    {
        if (Array.Find(areasData, area => area.name == "work") is not { } mapArea || !oHeaderArea)
        {
            Quit("Missing title/work areas");
            return;
        }
        var boardArea = Array.Find(areasData, area => area.name == "work2") ?? mapArea;
        var room = RoomOf(boardArea);
        var (mapRoom, view) = boardArea == mapArea ? Split(room) : (RoomOf(mapArea), room);
        float middle = boardArea.oArea!.LocalPosition.Y;
        float top = task.verticalScrolling ? boardArea.rect.Y : oHeaderArea.LocalPosition.Y - bubleAreaSize.Y / 2;
        finishRoom = Rect.FromEdges(room.Left, Math.Min(DonePanelTop, top - room.Height / 2) - middle, room.Right, top - middle);
        var colors = BoxColors.Of(boardArea);
        var pattern = DotPattern.ForLevel(task.animation, Settings.LevelOfDifficulty);
        // Dots that don't blink betray all letters anyway.
        if (pattern == HiddenBoxController.AnimationType.Static)
            task.hintsProp.RemoveAll(hint => hint.name == HintsPanel.HintButtonName.FirstLetter);
        board = new(boardArea.oArea, view, task.verticalScrolling, text, colors, pattern);
        map = new(mapArea.oArea!, mapRoom, board, colors, mapArea.bgColor.Or(colors.Backing), mapArea.itemsFontEffectColor.Or(colors.Lit));
        if (mapArea.bgColor != Color.Clear) mapArea.oArea!.Get<Sprite>()?.Enabled = false;
        if (task.verticalScrolling) HideBoardBeyond(boardArea);
        LoadResult();
        SetTask();
    }

    static Rect RoomOf(Task.Area area) => Rect.FromCenter(Vec2.Zero, area.rect.Size);

    /// <summary>The minimap lies above a board that scrolls sideways, and left of one that scrolls up and down.</summary>
    (Rect Map, Rect Board) Split(Rect room)
    {
        if (!task.verticalScrolling)
        {
            float y = room.Top - MapShare * room.Height;
            return (Rect.FromEdges(room.Left, y, room.Right, room.Top), Rect.FromEdges(room.Left, room.Bottom, room.Right, y));
        }
        float width = Math.Min(room.Width, room.Height), x = (MapShare - 0.5f) * width;
        return (Rect.FromEdges(-width / 2, room.Bottom, x, room.Top), Rect.FromEdges(x, room.Bottom, width / 2, room.Top));
    }

    /// <summary>A board that scrolls up and down is neither seen nor touched above and below its area.</summary>
    void HideBoardBeyond(Task.Area area)
    {
        AddMask(area.rect.Y, TaskUtils.Anchor.LowerCenter);
        AddMask(area.rect.Y - area.rect.Height, TaskUtils.Anchor.UpperCenter);

        void AddMask(float y, TaskUtils.Anchor anchor) => TaskUtils.CreateSPR2DMask("textMask", Object, new(ScreenWidth, ScreenHeight),
            new(0, y, MaskDepth), MaskThickness, anchor, is3dProtect: true);
    }

    void CheckAllCorrect(bool loading)
    {
        if (finishedTask) return;
        SelectedAnswCount = Math.Max(text.IsSolved ? 1 : 0, text.LitLetterCount / BoxesForStar);
        if (text.IsSolved) Finish(loading);
        else NotifyOnNewAnswerGiven(false, loading);
    }

    void Finish(bool loading)
    {
        finishedTask = true;
        text.ClearMistakes();
        map.Hide(isAtOnce: loading);
        board.ShowFinished(finishRoom);
        if (!loading) soundControl?.PlayNewAudioOnce(soundControl.successClip);
        // A child who left during the finish has not seen the done panel yet.
        bool wasDone = result?.status == TaskResult.Status.Done;
        StartSequence(Steps());

        IEnumerator<Wait> Steps()
        {
            // A check mark that is pressed meanwhile waits, too.
            isAnswerAnimationPlaying = true;
            yield return Wait.Seconds(FinishSeconds);
            isAnswerAnimationPlaying = false;
            NotifyOnNewAnswerGiven(true, loading && wasDone);
        }
    }

    public override void SaveResult()
    {
        if (IsLoaded) SaveCurrentResult(new TaskFindWordsResult(task.taskId) { selections = text.Save() });
    }

    void LoadResult()
    {
        if (result is not TaskFindWordsResult { selections: { Length: > 0 } selections }) return;
        text.Restore(selections);
        foreach (int box in text.Boxes) board.Boxes[box].On = text.IsLit(box);
        CheckAllCorrect(loading: true);
    }
}
