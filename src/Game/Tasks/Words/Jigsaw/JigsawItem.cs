namespace Quendrix.TaskScripts;

/// <summary>Shows a piece of a jigsaw: its part of the picture, cut to its outline.</summary>
public sealed class JigsawItem : Behaviour
{
    const float ContourWidth = 2.5f;

    public JigsawPiece Piece { get; private set; } = null!;

    /// <param name="pictureFrame">Where the finished picture lies in the world.</param>
    public static JigsawItem Create(SceneObject parent, JigsawPiece piece, PuzzleOutline outline, Vec2 cell, Picture picture, Rect pictureFrame)
    {
        var mesh = outline.ToMesh(cell, Rect.FromCenter(pictureFrame.Center - piece.HomePos, pictureFrame.Size));
        var item = MeshVisual.Create($"jigSprite_{piece.Id}", parent, mesh, picture).Object.Add<JigsawItem>();
        item.Piece = piece;
        item.Object.Add<BoxCollider>().Size = new(cell.X, cell.Y, 0.1f);
        outline.AddContour(item.Object, cell, ContourWidth, ColorUtils.Ink);
        return item;
    }

    /// <summary>Moves to where the piece lies on the board.</summary>
    public void Show(float depth, float seconds)
    {
        Object.Position = Object.Position.WithZ(depth);
        Object.MoveTo(Piece.Position, seconds);
        ShowTurns(seconds);
    }

    public void ShowTurns(float seconds) => Object.TurnLocallyTo(new(0, 0, 90 * Piece.Turns), seconds);
}
