using SkiaSharp;

namespace Quendrix.Painting;

/// <summary>
/// Shows a large texture that is painted on, one unit a pixel. It is cut into tiles, and only those that changed and are in
/// sight go to the graphics card again. The pixels are averaged on the way, which makes hard outlines look smooth.
/// </summary>
public sealed class CanvasView : Visual
{
    const int TileSide = 256, MostShrink = 4;
    const float SpreadSeconds = 0.3f;

    readonly List<CanvasTile> tiles = [];
    Vec2 spreadFrom;
    float spreadReach, spread = 1;

    public Texture Texture { get; private set; } = null!;

    public override Rect LocalBounds => Rect.FromCenter(Vec2.Zero, Texture.Size);

    /// <summary>A new object with a collider. It frees the texture when it goes.</summary>
    public static CanvasView Create(string name, SceneObject? parent, Texture texture)
    {
        var view = new SceneObject(name, parent).Add<CanvasView>();
        view.Texture = texture;
        view.Object.Add<QuadCollider>().Size = texture.Size;
        for (int y = 0; y < texture.Height; y += TileSide)
            for (int x = 0; x < texture.Width; x += TileSide)
                view.tiles.Add(new(new(x, y, Math.Min(x + TileSide, texture.Width), Math.Min(y + TileSide, texture.Height))));
        return view;
    }

    /// <summary>The texture coordinate under a point of the screen; outside 0 to 1 beside the picture.</summary>
    public Vec2 CoordinateAt(Vec2 screen)
    {
        var local = Object.ToLocal(Camera.Main.ToWorld(screen));
        return new(local.X / Texture.Width + 0.5f, local.Y / Texture.Height + 0.5f);
    }

    /// <summary>The picture as it is seen: the texture's alpha may hold region numbers.</summary>
    public Texture OpaqueCopy()
    {
        byte[] argb = Texture.Argb.ToArray();
        for (int i = 0; i < argb.Length; i += 4) argb[i] = byte.MaxValue;
        return new(Texture.Width, Texture.Height, argb);
    }

    /// <summary>Shows what was written into a part of the texture.</summary>
    /// <param name="from">A pixel from which the change spreads like poured paint; without one it shows at once.</param>
    public void Refresh(PixelRect changed, Vec2? from = null)
    {
        if (changed.IsEmpty) return;
        Texture.Apply(changed.Bottom, changed.Top - changed.Bottom);
        EndSpread();
        var touched = new PixelRect(changed.Left - MostShrink, changed.Bottom - MostShrink, changed.Right + MostShrink,
            changed.Top + MostShrink);
        foreach (var tile in tiles)
        {
            if (!tile.Area.Overlaps(touched)) continue;
            tile.IsStale = true;
            if (from is not null) tile.KeepAsBefore();
        }
        if (from is { } start)
        {
            (spreadFrom, spread) = (start, 0.1f);
            spreadReach = new Vec2(
                Math.Max(start.X - changed.Left, changed.Right - start.X),
                Math.Max(start.Y - changed.Bottom, changed.Top - start.Y)).Length;
        }
        Changed();
    }

    void EndSpread()
    {
        spread = 1;
        foreach (var tile in tiles) tile.ForgetBefore();
    }

    protected override void OnFrame()
    {
        if (spread >= 1) return;
        if ((spread += Clock.Delta / SpreadSeconds) >= 1) EndSpread();
        Changed();
    }

    protected override void Draw(DrawContext to)
    {
        if (!Texture) return;
        var canvas = to.Canvas;
        canvas.Translate(-Texture.Width / 2f, -Texture.Height / 2f);
        int shrink = MostShrink;
        while (shrink > 1 && (shrink * to.PixelsPerUnit > 1.1f || shrink > Math.Min(Texture.Width, Texture.Height))) shrink /= 2;
        foreach (var tile in tiles)
            if (!canvas.QuickReject(new SKRect(tile.Area.Left, tile.Area.Bottom, tile.Area.Right, tile.Area.Top)))
                tile.Draw(canvas, Texture, shrink);
        foreach (var tile in tiles) tile.DrawSpread(canvas, spreadFrom, spread * spreadReach);
    }

    protected override void OnDestroy()
    {
        foreach (var tile in tiles) tile.Dispose();
        Texture.Free();
    }
}
