using Quendrix.Models.Tasks;

namespace Quendrix.TaskScripts;

/// <summary>Stickers are dragged to their names or to the pictures that they belong to; puzzle pieces to their outlines.</summary>
public sealed partial class TaskMatchStickersScript : TaskScript
{
    const float StarsSeconds = 0.15f, StarsDepth = -50;

    TaskMatch task = null!;
    StickerBoard board = null!;
    StickerPhScript[] phScripts = [];

    /// <summary>The stickers in the order of the task's items.</summary>
    StickerPiece[] stickers = [];
    int held = StickerBoard.None;

    bool IsPuzzleView => task.view == "puzzle";
    bool IsImagesView => task.view == "images";

    protected override void OnFirstFrame()
    {
        if (InitCurrentTask() is not TaskMatch model) return;
        (task, board) = (model, new(model));
        if (board.Owners is []) Quit("Match items for this task not found.");
        else LoadTaskAreas(SetAreas);
    }

    void SetAreas(Task.Area[] areas)
    {
        if (!oWorkArea || !oWorkArea2)
        {
            Quit("Matching needs two work areas.");
            return;
        }
        var items = task.matchItems;
        var paths = items.Select(item => item.part2ImagePath).Concat(items.Select(item => IsImagesView ? item.part1ImagePath : ""));
        LoadPictures(paths, pictures =>
        {
            var work = areas.First(area => area.oArea == oWorkArea);
            if (IsPuzzleView) CreatePuzzle(work, pictures);
            else
            {
                CreatePlaceholders(work, pictures[items.Length..]);
                CreateStickers(pictures);
            }
            LoadResult();
            SetTask();
        });
    }

    protected override void OnFrame()
    {
        if (!InitBaseTaskUpdate()) return;
        isCanAnimHelper = held == StickerBoard.None;
        if (held == StickerBoard.None && InputS.GetMouseButtonDown(0)) PickUp();
        if (held == StickerBoard.None) return;

        InputS.HoldPointer();
        if (InputS.GetMouseButtonUp(0)) Drop();
        else if (InputS.GetMouseButton(0)) stickers[held].Follow(posDrag);
        else PutBack();
    }

    void PickUp()
    {
        if (Touched?.Get<StickerPiece>() is not { } sticker) return;
        held = Array.IndexOf(stickers, sticker);
        sticker.PickUp(phScripts[0].height);
        soundControl?.PlayNewAudioOnce(soundControl.buttonClickDown);
    }

    void Drop()
    {
        int sticker = held, place = Array.FindIndex(phScripts, placeholder => placeholder.target.Contains(posDrag));
        int occupant = place == StickerBoard.None ? StickerBoard.None : board.StickerOn(place);
        bool wasFull = board.IsFull, isAccepted = board.Drop(sticker, place);
        PutBack();
        if (isAccepted && occupant != StickerBoard.None) Show(occupant);
        soundControl?.PlayNewAudioOnce(isAccepted ? soundControl.buttonClickUp : soundControl.dragSound);
        if (isAccepted && board.Fits(sticker, place))
        {
            StopHintHelper();
            if (IsPuzzleView) ShowStars(phScripts[place].middle + new Vec3(0, 0, StarsDepth), StarsSeconds);
        }
        SelectedAnswCount = board.Filled;
        if (wasFull || isAccepted && (board.IsFull || AppConfig.forceFinalizingTask)) CheckAllCorrect(isLoad: false);
        if (isAccepted) SaveProgress();
    }

    /// <summary>Lets go of the sticker in hand; it goes where the board has it.</summary>
    void PutBack()
    {
        if (held != StickerBoard.None) Show(held);
        held = StickerBoard.None;
    }

    void Show(int sticker)
    {
        int place = board.PlaceOf(sticker);
        if (place == StickerBoard.None)
        {
            stickers[sticker].GoHome();
            return;
        }
        stickers[sticker].PlaceOn(phScripts[place]);
        if (IsPuzzleView) stickers[sticker].Object.Get<BoxCollider>()!.Enabled = false;
    }

    void CheckAllCorrect(bool isLoad)
    {
        SelectedAnswCount = board.Filled;
        NotifyOnNewAnswerGiven(board.IsSolved, isLoad);
    }

    void LoadResult()
    {
        if (result is not TaskMatchResult stored) return;
        board.Load(stored);
        for (int i = 0; i < stickers.Length; i++) Show(i);
        foreach (var moved in Object.SelfAndBelow()) moved.CompleteTweens();
        CheckAllCorrect(isLoad: true);
    }

    public override void SaveResult()
    {
        if (!IsLoaded) return;
        var matches = new TaskMatchResult(task.taskId);
        board.Save(matches);
        SaveCurrentResult(matches);
    }

    protected override void OnClickCheckMarkBtn() => SetDiamondsForSolving(diamondsRewardForMatch);

    public override bool AnimHelper()
    {
        if (!base.AnimHelper()) return false;
        if (board.NextMove() is var (sticker, place)) HandHelper.Instance.ShowDrag(stickers[sticker].Object.Position, phScripts[place].middle);
        else HandHelper.AnimHelperStop();
        return true;
    }

    protected override void OnInterruptHelper() => PutBack();
}
