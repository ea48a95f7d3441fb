/*
 * Turns a mouse drag into strokes. A press looks for the picture under the pointer, holding paints
 * from the last point to the present one, and release lets the picture go. PaintTo turns world
 * points into pixels for PaintLine, then applies the texture.
 */
namespace Quendrix.Scenes;

/// <summary>Paints thick strokes straight into the texture of a picture named "goPic". Opaque pixels are outlines and stay.</summary>
public sealed class testPaintBrash : Behaviour
{
    /// <summary>
    /// The larger of the two axis distances must exceed LeastStep: a move by (8, 9) waits, one by
    /// (3, 11) paints.
    /// </summary>
    const float Radius = 60, LeastStep = 10;

    static readonly Color green = new(0, 1, 0);

    Sprite? picture;
    Vec2 lastPoint;

    protected override void OnFrame()
    {
        Vec2 pointer = Camera.Main.ToWorld(InputS.mousePosition);
        if (InputS.GetMouseButtonDown(0))
        {
            picture = Rays.AllSeen(Camera.Main, InputS.mousePosition).Select(hit => hit.Object)
                .FirstOrDefault(o => o.Name.Contains("goPic"))?.Get<Sprite>();
            PaintTo(pointer, from: pointer + Vec2.One);
        }
        else if (!InputS.GetMouseButton(0)) picture = null;
        else if (Math.Max(Math.Abs(pointer.X - lastPoint.X), Math.Abs(pointer.Y - lastPoint.Y)) > LeastStep) PaintTo(pointer, lastPoint);
    }

    void PaintTo(Vec2 point, Vec2 from)
    {
        lastPoint = point;
        if (picture?.Picture is not Texture texture) return;
        PaintLine(texture, PixelAt(from), PixelAt(point), Radius, green);
        texture.Apply();

        // Local points count from the middle and pixels from a corner: (0, 0) in a texture of 400
        // by 300 becomes (200, 150).
        Vec2 PixelAt(Vec2 world) => (Vec2)picture.Object.ToLocal(world) + texture.Size / 2;
    }

    static void PaintLine(Texture texture, Vec2 from, Vec2 to, float radius, Color color)
    {
        // Cut to the texture's bounds; a stroke wholly outside leaves an empty range.
        int left = (int)Math.Max(0, Math.Min(from.X, to.X) - radius), right = (int)Math.Min(texture.Width, Math.Max(from.X, to.X) + radius);
        int bottom = (int)Math.Max(0, Math.Min(from.Y, to.Y) - radius), top = (int)Math.Min(texture.Height, Math.Max(from.Y, to.Y) + radius);
        for (int y = bottom; y < top; y++)
            for (int x = left; x < right; x++)
            {
                var center = new Vec2(x + 0.5f, y + 0.5f);
                bool isInside = (center - NearestPointStrict(from, to, center)).Length <= radius + 1;
                if (isInside && texture.GetPixel(x, y).A < 1) texture.SetPixel(x, y, color);
            }
    }

    static Vec2 NearestPointStrict(Vec2 start, Vec2 end, Vec2 point)
    {
        Vec2 line = end - start, offset = point - start;
        float squared = line.X * line.X + line.Y * line.Y;
        // The clamp rounds the stroke's ends: from (0, 0) to (10, 0), the point (15, 3) gives 1.5,
        // cut to 1, hence (10, 0).
        return squared < 1e-10f ? start : start + line * Math.Clamp((offset.X * line.X + offset.Y * line.Y) / squared, 0, 1);
    }
}
