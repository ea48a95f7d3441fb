namespace Quendrix.TaskScripts;

/// <summary>Shows a piece of a jigsaw: its part of the picture, cut to its outline.</summary>
public sealed class JigsawItem : Behaviour
{
    const float ContourWidth = 2.5f;

    [NotCloned] Texture? cutOut;

    public JigsawPiece Piece { get; private set; } = null!;

    /// <param name="pictureFrame">Where the finished picture lies in the world.</param>
    public static JigsawItem Create(SceneObject parent, JigsawPiece piece, PuzzleOutline outline, Vec2 cell, Picture picture, Rect pictureFrame)
    {
        var cutOut = Cut(outline, cell, picture, Rect.FromCenter(pictureFrame.Center - piece.HomePos, pictureFrame.Size), out var area);
        var sprite = Sprite.Create($"jigSprite_{piece.Id}", parent, cutOut);
        sprite.Size = area;
        var item = sprite.Object.Add<JigsawItem>();
        (item.Piece, item.cutOut) = (piece, cutOut);
        item.Object.Add<BoxCollider>().Size = new(cell.X, cell.Y, 0.1f);
        return item;
    }

    /// <summary>Draws the piece once into a texture: filling and stroking dozens of curved outlines in each frame is too slow.</summary>
    static Texture Cut(PuzzleOutline outline, Vec2 cell, Picture picture, Rect pictureFrame, out Vec2 size)
    {
        var shape = MeshVisual.Create("shape", null, outline.ToMesh(cell, pictureFrame), picture).Object;
        outline.AddContour(shape, cell, ContourWidth, ColorUtils.Ink);
        var area = Rect.FromCenter(Vec2.Zero, cell).Inflated(PuzzleOutline.TabHeight(cell) + ContourWidth);
        var texture = Capture.Objects(area, [shape]);
        shape.DestroyNow();
        size = area.Size;
        return texture;
    }

    protected override void OnDestroy() => cutOut?.Free();

    /// <summary>Moves to where the piece lies on the board.</summary>
    public void Show(float depth, float seconds)
    {
        Object.Position = Object.Position.WithZ(depth);
        Object.MoveTo(Piece.Position, seconds);
        ShowTurns(seconds);
    }

    public void ShowTurns(float seconds) => Object.TurnLocallyTo(new(0, 0, 90 * Piece.Turns), seconds);
}
