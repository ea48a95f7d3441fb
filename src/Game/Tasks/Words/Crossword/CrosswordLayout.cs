using static Quendrix.QuendrixController;

namespace Quendrix.TaskScripts;

/// <summary>
/// The two layouts of the crossword's screen. At rest the board lies below the title. Raised, the title has left, and the board
/// stands on the clue and the keyboard, which have come in from below.
/// </summary>
public sealed class CrosswordLayout
{
    const float MoveSeconds = 0.3f, ResetSeconds = 0.4f, LargestZoom = 2.5f, LargestZoomedCell = 150, ZoomedShare = 0.9f, DockDepth = -288;

    /// <summary>The Bible icon at the right edge of the screen would cover a tile of the raised board.</summary>
    const float BibleIconWidth = 36;

    readonly SceneObject workArea, dock;
    readonly SceneObject? titleArea;
    readonly Rect atRest, raised;
    readonly float titleY, dockHeight;

    /// <param name="dock">Carries the clue and the keyboard, and stands on its own origin.</param>
    public CrosswordLayout(SceneObject? titleArea, SceneObject workArea, SceneObject dock, float dockHeight)
    {
        (this.titleArea, this.workArea, this.dock, this.dockHeight) = (titleArea, workArea, dock, dockHeight);
        titleY = titleArea?.LocalPosition.Y ?? 0;
        atRest = Rect.FromCenter(workArea.LocalPosition, TaskUtils.GetAreaSize(workArea));
        raised = Rect.FromEdges(atRest.Left, NaviBarTopYPos + dockHeight, atRest.Right, ScreenHeight / 2 - 0.35f * ScorePanel.topbarHeight);
        dock.LocalPosition = new(0, HiddenDockY, DockDepth);
        dock.Active = false;
    }

    public bool IsRaised { get; private set; }

    /// <summary>What the board may take, so that it fits in both layouts.</summary>
    public Vec2 BoardRoom =>
        new Vec2(atRest.Width - BibleIconWidth, Math.Min(atRest.Height, raised.Height)) - new Vec2(2 * padding, 2 * padding);

    static Vec2 RaisedMiddle => new(-BibleIconWidth / 2, 0);

    float HiddenDockY => -ScreenHeight / 2 - dockHeight - padding;

    /// <summary>Where a cell lies in the world once the layout is at rest.</summary>
    public Vec3 RestingPlaceOf(CrosswordBoard board, int cell) => workArea.Parent!.ToWorld(board.LocalPlaceOf(cell) + (Vec3)atRest.Center);

    public void Raise(CrosswordBoard board)
    {
        if (IsRaised) return;
        IsRaised = dock.Active = true;
        titleArea?.MoveLocallyTo(Axis.Y, (ScreenHeightUnSafe + TaskUtils.GetAreaSize(titleArea).Y) / 2 + padding, MoveSeconds);
        dock.KillTweens();
        dock.MoveLocallyTo(Axis.Y, NaviBarTopYPos, MoveSeconds);
        MoveWorkArea(raised);
        board.Object.MoveLocallyTo(RaisedMiddle, MoveSeconds);
    }

    /// <summary>Brings a word to the middle, as large as it fits.</summary>
    public void ZoomTo(CrosswordBoard board, int word)
    {
        var span = board.BoundsOf(word);
        float scale = ZoomedShare * Math.Min(raised.Width / span.Width, raised.Height / span.Height);
        scale = Math.Min(scale, Math.Min(LargestZoom, LargestZoomedCell / board.CellSide));
        board.Object.MoveLocallyTo(-scale * span.Center, MoveSeconds);
        board.Object.ScaleTo(new Vec2(scale, scale), MoveSeconds);
    }

    public void Lower(CrosswordBoard board)
    {
        if (!IsRaised) return;
        IsRaised = false;
        titleArea?.MoveLocallyTo(Axis.Y, titleY, MoveSeconds);
        dock.MoveLocallyTo(Axis.Y, HiddenDockY, MoveSeconds).Then(() => dock.Active = false);
        MoveWorkArea(atRest);
        board.Object.MoveLocallyTo(Vec2.Zero, ResetSeconds);
        board.Object.ScaleTo(Vec2.One, ResetSeconds);
    }

    void MoveWorkArea(Rect to)
    {
        if (workArea.Get<QenSprite>() is { } ground) ground.Size = to.Size;
        else workArea.Get<BoxCollider>()!.Size = to.Size;
        workArea.MoveLocallyTo(Axis.Y, to.Center.Y, MoveSeconds);
    }
}
