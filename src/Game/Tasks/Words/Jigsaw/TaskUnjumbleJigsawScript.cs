using Quendrix.Models.Tasks;

namespace Quendrix.TaskScripts;

/// <summary>A picture with the task's text on it is cut into pieces, which the child takes from a tray and joins on a board.</summary>
public sealed partial class TaskUnjumbleJigsawScript : UnjumbleScript, IHasTaskSettings
{
    const float CutScale = 0.95f, HelperGrey = 0.95f, HelperAlpha = 0.25f, SettleSeconds = 0.12f, HandSeconds = 0.3f;
    const float PictureDepth = -2, PieceDepth = -70, DepthPerPiece = -0.25f, HeldDepth = -140;
    const int CuttingFrames = 6;
    const string HandScript = "move1(0.5);down(0.1);call(touchmove);move2(0.3);up(0.1);call(check);";

    JigsawBoard board = null!;
    JigsawTray? tray;
    JigsawItem[] jigsawItems = [];
    Sprite jigsawImage = null!;
    Texture? jigsawTexture;

    /// <summary>The piece that the hand is carrying home.</summary>
    JigsawPiece? carried;

    /// <summary>Where pieces may lie, in the world.</summary>
    Rect boardArea;

    public override bool IsWellBegun => tray is not null && board.IsWellBegun;

    protected override void SetAreas(Task.Area[] workAreas) => LoadPicture(task.imagePath, loaded =>
    {
        var picture = task.imagePath == "" ? (workAreas[0].areaImage as QenSprite)?.Object.Get<PictureVisual>()?.Picture : loaded;
        if (picture is null)
        {
            Quit("UNJUMBLE JIGSAW: image is null");
            return;
        }
        (oWorkArea!.Name, oWorkArea2!.Name) = ("GameBoard", "ScrollArea");
        StartSequence(CreateJigsawIE(picture, workAreas[0].fontColor));
    });

    /// <summary>Loading, lettering and cutting the picture each take a good part of a frame, and get frames of their own.</summary>
    IEnumerator<Wait> CreateJigsawIE(Picture picture, Color textColor)
    {
        yield return Wait.Frame;
        CreatePicture(picture, textColor);
        ReadSettings();
        if (result?.status == TaskResult.Status.Done) ShowFinished(seconds: 0);
        else
        {
            yield return Wait.For(CutPieces());
            LayPiecesOut();
        }
        if (result is not null) CheckAllCorrect(isLoad: true);
        SetTask();
    }

    /// <summary>Draws the text into the picture, so that it is cut with it.</summary>
    void CreatePicture(Picture picture, Color textColor)
    {
        var room = TaskUtils.GetAreaSize(oWorkArea!) - new Vec2(3.5f, 2) * padding;
        var size = picture.Size * picture.Size.ScaleToFit(room);
        CreateCard("boardCard", oWorkArea!, size + new Vec2(padding, padding), new(0, 0, -1));
        jigsawImage = Sprite.Create("JigsawImage", oWorkArea, picture);
        (jigsawImage.Size, jigsawImage.Object.LocalPosition) = (size, new(0, 0, PictureDepth));
        var text = UTextCreate.CreateFitted(jigsawImage.Object, "Text", task.text, size - new Vec2(4 * padding, 0), new(0, 0, -1),
            maxSize: 80, textColor.Or(Color.White), FontStyle.Bold, minSize: 35);
        if (textColor == Color.Clear) text.SetOutline(ColorUtils.Ink);
        jigsawImage.Picture = jigsawTexture = Capture.Objects(jigsawImage.Bounds, [jigsawImage.Object]);
        text.gameObj.DestroyNow();
    }

    /// <summary>The pieces stay hidden until they have their places.</summary>
    IEnumerator<Wait> CutPieces()
    {
        (jigsawImage.Grey, jigsawImage.Alpha, jigsawImage.Object.LocalScale) = (HelperGrey, HelperAlpha, Vec3.One * CutScale);
        var frame = jigsawImage.Bounds;
        var (columns, rows) = JigsawGrid.Choose(frame.Size, task.geometry, task.forceLevelDifficulty, Settings.LevelOfDifficulty);
        var outlines = task.mode is "sticker" or "stickers" ? new PuzzleOutline[columns * rows] : JigsawGrid.Cut(columns, rows);
        board = new(columns, rows, frame);
        var items = new List<JigsawItem>();
        foreach (var batch in board.Pieces.Chunk(Math.Max(1, board.Pieces.Length / CuttingFrames)))
        {
            yield return Wait.Frame;
            items.AddRange(batch.Select(piece => JigsawItem.Create(Object, piece, outlines[piece.Id], board.Cell, jigsawTexture!, frame)));
            foreach (var item in items) item.Object.Active = false;
        }
        jigsawItems = [.. items];
    }

    void LayPiecesOut()
    {
        foreach (var item in jigsawItems) item.Object.Active = true;
        board.Restore(Stored?.words ?? []);
        JigsawItem[] waiting = [.. jigsawItems.Where(item => !board.Placed.Contains(item.Piece))];
        TaskUtils.ShuffleArray(waiting);
        if (enableRotation)
            foreach (var item in waiting) item.Piece.Turns = RandomTurns();
        tray = new(oWorkArea2!, board.Cell, board.Pieces.Length, waiting);
        boardArea = Rect.FromEdges(2 * padding - ScreenWidth / 2, tray.Top, ScreenWidth / 2 - 2 * padding, _workAreaTopYpos);
        foreach (var piece in board.Placed)
        {
            if (!enableRotation) board.Turn(piece, -piece.Turns);
            board.KeepWithin(piece, boardArea);
        }
        ShowBoard(seconds: 0);
    }

    void ShowBoard(float seconds)
    {
        foreach (var (i, piece) in board.Placed.Index()) jigsawItems[piece.Id].Show(PieceDepth + DepthPerPiece * i, seconds);
    }

    /// <summary>Brings a group that was let go back onto the board, and joins it with what it touches.</summary>
    void Settle(JigsawPiece piece)
    {
        board.KeepWithin(piece, boardArea);
        var (isJoined, isTurnedWrongly) = board.CheckConnection(piece);
        board.Raise(piece);
        ShowBoard(SettleSeconds);
        if (isJoined) StopHintHelper();
        if (isJoined || isTurnedWrongly) Play(isJoined ? soundControl?.smallHit : soundControl?.failureClip);
        CheckAllCorrect(isLoad: false);
        if (isJoined) SaveProgress();
    }

    void CheckAllCorrect(bool isLoad)
    {
        bool isComplete = tray is null || board.IsComplete;
        if (isComplete && tray is not null) ShowFinished(isLoad ? 0 : HandSeconds);
        Report(isComplete ? 1 : 0, isComplete, isLoad);
    }

    /// <summary>The pieces glide into the frame, and the whole picture takes their place.</summary>
    void ShowFinished(float seconds)
    {
        if (tray is not null)
        {
            var first = board.Pieces[0];
            board.Turn(first, -first.Turns);
            JigsawBoard.MoveTo(first, first.HomePos);
            ShowBoard(seconds);
        }
        if (seconds > 0) After(seconds, ShowPicture);
        else ShowPicture();

        void ShowPicture()
        {
            foreach (var item in jigsawItems) item.Object.Active = false;
            oWorkArea2!.Active = false;
            (jigsawImage.Enabled, jigsawImage.Grey, jigsawImage.Alpha) = (true, 0, 1);
            jigsawImage.Object.ScaleTo(1, seconds);
        }
    }

    protected override void Fill(TaskUnjumbleResult saved)
    {
        if (tray is null) return;
        saved.words = board.Stored;
        saved.taskProgressPc = 100 * board.Placed.Count(piece => piece.Group[0] != piece) / (board.Pieces.Length - 1);
    }

    protected override void OnDestroyTask() => jigsawTexture?.Free();

    /// <summary>The hand carries the first piece that isn't at home there.</summary>
    public override bool AnimHelper()
    {
        if (!base.AnimHelper() || tray is null) return false;
        var item = jigsawItems.FirstOrDefault(item => tray.Holds(item) || !item.Piece.IsHome, jigsawItems[0]);
        var start = tray.Holds(item) ? tray.Reveal(item) : item.Object.Position;
        HandHelper.Instance.AnimHelper(start, ((Vec3)item.Piece.HomePos).WithZ(PieceDepth), Vec3.Zero, HandScript, cb: call =>
        {
            if (call == "touchmove") CarryHome(item);
            else OnInterruptHelper();
        });
        return true;
    }

    void CarryHome(JigsawItem item)
    {
        carried = item.Piece;
        Lift(item);
        board.Turn(carried, -carried.Turns);
        JigsawBoard.MoveTo(carried, carried.HomePos);
        ShowBoard(HandSeconds);
    }

    protected override void OnInterruptHelper()
    {
        if (carried is not { } piece) return;
        carried = null;
        Settle(piece);
    }
}
