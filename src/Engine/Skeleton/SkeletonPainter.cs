using System.Numerics;
using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>
/// Draws a pose. Neighbouring pictures from one page go out as one mesh, so that a figure is mostly a single draw call.
/// The arrays only grow: what a pose leaves over is filled with triangles without size.
/// </summary>
sealed class SkeletonPainter(IReadOnlyList<Picture> pages, float scale) : IDisposable
{
    sealed class Batch
    {
        public SKPoint[] Places = [], PagePlaces = [];
        public SKColor[] Colors = [];
        public ushort[] Triangles = [];
        public int PointCount, IndexCount;
        public bool IsTinted;
        public (int Page, SKBlendMode Blend) Look;
        public SKVertices? Mesh;

        /// <summary>Set in place of the mesh when the batch is one undistorted picture.</summary>
        public PageRectangle? Rectangle;
    }

    /// <summary>Paints with a page as it looks at the size of the last drawing.</summary>
    sealed class Brush
    {
        public SKImage? Image;
        public SKSamplingOptions Sampling;
        public readonly SKPaint Paint = new();
    }

    readonly List<Batch> batches = [];
    readonly Dictionary<(int Page, SKBlendMode Blend), Brush> brushes = [];
    readonly SKPaint fading = new();
    Vector2[] placed = [];
    int used;

    /// <summary>What the last pose covers, in the figure's own space with y up. Invisible parts don't count.</summary>
    public Rect Bounds { get; private set; }

    public Color Tint { get; private set; }

    /// <summary>Takes a pose over. The drawing stays valid until the next call.</summary>
    public void Build(SkeletonPose pose, Color tint)
    {
        used = 0;
        Tint = tint;
        Batch? batch = null;
        Vector2 low = new(float.MaxValue), high = new(float.MinValue);
        foreach (var slot in pose.DrawOrder)
        {
            if (pose.AttachmentOf(slot) is not PictureAttachment picture || picture.Page.Index >= pages.Count) continue;
            var color = pose.ColorOf(slot) * picture.Color * tint;
            if (color.A <= 0.002f || picture.Triangles.Length == 0) continue;

            var look = (picture.Page.Index, pose.Data.Slots[slot].Blend);
            var count = picture.PagePlaces.Length;
            if (batch == null || batch.Look != look || batch.PointCount + count > ushort.MaxValue) batch = NextBatch(look);

            if (placed.Length < count) placed = new Vector2[count];
            picture.Place(pose, slot, placed);
            Append(batch, picture, color.ToSkia());
            for (var i = 0; i < count; i++) (low, high) = (Vector2.Min(low, placed[i]), Vector2.Max(high, placed[i]));
        }
        for (var i = 0; i < used; i++) Close(batches[i]);
        Bounds = used == 0 ? default : Rect.FromEdges(low.X, low.Y, high.X, high.Y);
    }

    /// <summary>
    /// The canvas has y up. A figure that fades does so as a whole: its parts must not show through each other.
    /// </summary>
    public void Draw(SKCanvas canvas, float pixelsPerUnit, float alpha, SKColorFilter? filter)
    {
        if (alpha < 1 || filter is not null)
        {
            fading.ColorFilter = filter;
            fading.Color = SKColors.White.WithAlpha((byte)(alpha * 255 + 0.5f));
            canvas.Save();
            // Bounds given to the layer itself lose parts of the figure on OpenGL, where only a corner of it is drawn anew.
            canvas.ClipRect(Bounds.Inflated(1 / pixelsPerUnit).ToSkia());
            canvas.SaveLayer(fading);
            Draw(canvas, pixelsPerUnit);
            canvas.Restore();
            canvas.Restore();
        }
        else Draw(canvas, pixelsPerUnit);
    }

    void Draw(SKCanvas canvas, float pixelsPerUnit)
    {
        for (var i = 0; i < used; i++)
        {
            if (PaintFor(batches[i].Look, pixelsPerUnit) is not { } paint) continue;
            if (batches[i].Rectangle is { } rectangle) rectangle.Draw(canvas, paint);
            else canvas.DrawVertices(batches[i].Mesh, SKBlendMode.Modulate, paint);
        }
    }

    SKPaint? PaintFor((int Page, SKBlendMode Blend) look, float pixelsPerUnit)
    {
        var page = pages[look.Page];
        // A small figure takes a smaller copy of its page: a software driver needs a tenth of a second to make its own.
        if ((page is Texture ? page.WholeImageFor(scale * pixelsPerUnit) : page.ImageFor(pixelsPerUnit)) is not { } image) return null;
        var sampling = page.Sampling(image.Width / (page.Size.X * scale * pixelsPerUnit));
        if (!brushes.TryGetValue(look, out var brush)) brushes[look] = brush = new();
        if (brush.Image == image && brush.Sampling == sampling) return brush.Paint;

        // Places on the page go from 0 to 1 whatever its size in pixels.
        using var shader = image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, sampling, SKMatrix.CreateScale(1f / image.Width, 1f / image.Height));
        (brush.Paint.Shader, brush.Paint.BlendMode) = (shader, look.Blend);
        (brush.Image, brush.Sampling) = (image, sampling);
        return brush.Paint;
    }

    Batch NextBatch((int, SKBlendMode) look)
    {
        if (used == batches.Count) batches.Add(new());
        var batch = batches[used++];
        (batch.Look, batch.PointCount, batch.IndexCount, batch.IsTinted) = (look, 0, 0, false);
        return batch;
    }

    void Append(Batch batch, PictureAttachment picture, SKColor color)
    {
        var (count, first) = (picture.PagePlaces.Length, batch.PointCount);
        Grow(ref batch.Places, first + count);
        Grow(ref batch.PagePlaces, first + count);
        Grow(ref batch.Colors, first + count);
        Grow(ref batch.Triangles, batch.IndexCount + picture.Triangles.Length);
        for (var i = 0; i < count; i++)
        {
            var at = picture.PagePlaces[i];
            batch.Places[first + i] = new(placed[i].X, placed[i].Y);
            batch.PagePlaces[first + i] = new(at.X, at.Y);
            batch.Colors[first + i] = color;
        }
        foreach (var corner in picture.Triangles) batch.Triangles[batch.IndexCount++] = (ushort)(first + corner);
        batch.PointCount += count;
        batch.IsTinted |= color != SKColors.White;
    }

    static void Close(Batch batch)
    {
        batch.Mesh?.Dispose();
        batch.Mesh = null;
        batch.Rectangle = batch is { PointCount: 4, IndexCount: 6 } ? PageRectangle.Of(batch.PagePlaces, batch.Places, batch.Colors[0]) : null;
        if (batch.Rectangle is not null) return;
        batch.Places.AsSpan(batch.PointCount).Fill(batch.Places[0]);
        batch.Triangles.AsSpan(batch.IndexCount).Clear();
        batch.Mesh = SKVertices.CreateCopy(SKVertexMode.Triangles, batch.Places, batch.PagePlaces, batch.IsTinted ? batch.Colors : null, batch.Triangles);
    }

    static void Grow<T>(ref T[] array, int length)
    {
        if (array.Length < length) Array.Resize(ref array, (Math.Max(length, array.Length * 3 / 2) + 2) / 3 * 3);
    }

    public void Dispose()
    {
        foreach (var batch in batches) batch.Mesh?.Dispose();
        foreach (var brush in brushes.Values) brush.Paint.Dispose();
        fading.Dispose();
        batches.Clear();
        brushes.Clear();
        used = 0;
    }
}
