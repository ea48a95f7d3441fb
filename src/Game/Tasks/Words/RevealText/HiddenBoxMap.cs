using static Quendrix.QuendrixController;

namespace Quendrix.TaskScripts;

/// <summary>The whole board in small, with a frame around the part that is seen. A touch on it scrolls there.</summary>
public sealed class HiddenBoxMap
{
    const float Depth = -30, Rim = 8, FrameWidth = 6, HideSeconds = 0.3f;

    readonly HiddenBoxBoard board;
    readonly SceneObject frame;
    readonly Vec2 frameSize;
    readonly float mapScale;

    /// <param name="room">In the area.</param>
    public HiddenBoxMap(SceneObject area, Rect room, HiddenBoxBoard board, BoxColors colors, Color ground, Color frameColor)
    {
        this.board = board;
        mapScale = Math.Min(0.9f, Math.Min((room.Width - 4 * Rim) / board.Size.X, (room.Height - 4 * Rim) / board.Size.Y));
        var size = mapScale * board.Size;
        Object = new SceneObject("map", area) { LocalPosition = ((Vec3)room.Center).WithZ(Depth) };
        Object.Add<BoxCollider>().Size = size + 4 * Rim * Vec2.One;
        UiSprites.CreateRounded("Panel", Object, "circleR40", size + 2 * Rim * Vec2.One, ground, padding).Object.LocalPosition = new(0, 0, 1);

        var boxes = new SceneObject("Boxes", Object) { LocalScale = new(mapScale, mapScale, 1) };
        foreach (var (i, box) in board.Boxes.Index())
            box.ChildBox = HiddenBoxController.Create(box.Object.Name.Replace("grid", "map"), boxes, board.PlaceOf(i), colors);

        frameSize = mapScale * new Vec2(Math.Min(board.Size.X, board.Visible.Width), Math.Min(board.Size.Y, board.Visible.Height));
        frame = CreateFrame(frameSize + Rim * Vec2.One, frameColor);
        Follow();
    }

    public SceneObject Object { get; }

    SceneObject CreateFrame(Vec2 size, Color color)
    {
        var window = UiSprites.CreateRounded("mask", Object, "circleR40", size, Color.White.WithAlpha(0.25f), Rim).Object;
        var inner = size / 2 - Rim * Vec2.One;
        Vec2[] corners = [new(1, 1), new(-1, 1), new(-1, -1), new(1, -1)];
        Vec2[] outline = [.. corners.SelectMany((corner, quarter) => Enumerable.Range(0, 5).Select(step =>
        {
            var (sin, cos) = MathF.SinCos((quarter + step / 4f) * MathF.PI / 2);
            return corner * inner + Rim * new Vec2(cos, sin);
        }))];
        Line.Create("border", window, [.. outline, outline[0]], FrameWidth, color).Object.LocalPosition = new(0, 0, -0.1f);
        return window;
    }

    /// <summary>Moves the frame to the part of the board that is seen.</summary>
    public void Follow()
    {
        Vec2 place = mapScale * board.Visible.Center, most = (mapScale * board.Size - frameSize) / 2;
        frame.LocalPosition = new(Within(place.X, most.X), Within(place.Y, most.Y), -1);

        static float Within(float value, float limit) => Math.Max(-limit, Math.Min(value, limit));
    }

    /// <summary>The point of the board that a point of the world stands for.</summary>
    public Vec2 BoardPointAt(Vec3 world) => (Vec2)Object.ToLocal(world) / mapScale;

    public void Hide(bool isAtOnce) => Object.ScaleTo(nearZeroVector, isAtOnce ? 0 : HideSeconds).Then(() => Object.Active = false);
}
