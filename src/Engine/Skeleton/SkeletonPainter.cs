using System.Numerics;
using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>
/// Draws a pose. Neighbouring pictures from one page go out as one mesh, so that a figure is mostly a single draw call.
/// The arrays only grow: what a pose leaves over is filled with triangles without size.
/// </summary>
public sealed class SkeletonPainter(IReadOnlyList<SKImage> pages) : IDisposable
{
    sealed class Batch
    {
        public SKPoint[] Places = [], PagePlaces = [];
        public SKColor[] Colors = [];
        public ushort[] Triangles = [];
        public int PointCount, IndexCount;
        public SKPaint? Paint;
        public SKVertices? Mesh;
    }

    readonly List<Batch> batches = [];
    readonly Dictionary<(int Page, SKBlendMode Blend), SKPaint> paints = [];
    Vector2[] placed = [];
    int used;

    /// <summary>What the last pose covers, in the figure's own space with y up. Invisible parts don't count.</summary>
    public Rect Bounds { get; private set; }

    /// <summary>Takes a pose over. The drawing stays valid until the next call.</summary>
    public void Build(SkeletonPose pose, Color tint)
    {
        used = 0;
        Batch? batch = null;
        Vector2 low = new(float.MaxValue), high = new(float.MinValue);
        foreach (var slot in pose.DrawOrder)
        {
            if (pose.AttachmentOf(slot) is not PictureAttachment picture || picture.Page.Index >= pages.Count) continue;
            var color = pose.ColorOf(slot) * picture.Color * tint;
            if (color.A <= 0.002f) continue;

            var paint = PaintFor(picture.Page, pose.Data.Slots[slot].Blend);
            var count = picture.PagePlaces.Length;
            if (batch == null || batch.Paint != paint || batch.PointCount + count > ushort.MaxValue) batch = NextBatch(paint);

            if (placed.Length < count) placed = new Vector2[count];
            picture.Place(pose, slot, placed);
            Append(batch, picture, color.ToSkia());
            for (var i = 0; i < count; i++) (low, high) = (Vector2.Min(low, placed[i]), Vector2.Max(high, placed[i]));
        }
        for (var i = 0; i < used; i++) Close(batches[i]);
        Bounds = used == 0 ? default : Rect.FromEdges(low.X, low.Y, high.X, high.Y);
    }

    /// <summary>The canvas has y up.</summary>
    public void Draw(SKCanvas canvas)
    {
        for (var i = 0; i < used; i++) canvas.DrawVertices(batches[i].Mesh, SKBlendMode.Modulate, batches[i].Paint);
    }

    SKPaint PaintFor(AtlasPage page, SKBlendMode blend)
    {
        if (paints.TryGetValue((page.Index, blend), out var paint)) return paint;
        var sampling = new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear);
        using var shader = pages[page.Index].ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, sampling);
        return paints[(page.Index, blend)] = new SKPaint { Shader = shader, BlendMode = blend };
    }

    Batch NextBatch(SKPaint paint)
    {
        if (used == batches.Count) batches.Add(new());
        var batch = batches[used++];
        (batch.Paint, batch.PointCount, batch.IndexCount) = (paint, 0, 0);
        return batch;
    }

    void Append(Batch batch, PictureAttachment picture, SKColor color)
    {
        var (count, first) = (picture.PagePlaces.Length, batch.PointCount);
        var image = pages[picture.Page.Index];
        Grow(ref batch.Places, first + count);
        Grow(ref batch.PagePlaces, first + count);
        Grow(ref batch.Colors, first + count);
        Grow(ref batch.Triangles, batch.IndexCount + picture.Triangles.Length);
        for (var i = 0; i < count; i++)
        {
            var at = picture.PagePlaces[i];
            batch.Places[first + i] = new(placed[i].X, placed[i].Y);
            batch.PagePlaces[first + i] = new(at.X * image.Width, at.Y * image.Height);
            batch.Colors[first + i] = color;
        }
        foreach (var corner in picture.Triangles) batch.Triangles[batch.IndexCount++] = (ushort)(first + corner);
        batch.PointCount += count;
    }

    static void Close(Batch batch)
    {
        batch.Places.AsSpan(batch.PointCount).Fill(batch.Places[0]);
        batch.Triangles.AsSpan(batch.IndexCount).Clear();
        batch.Mesh?.Dispose();
        batch.Mesh = SKVertices.CreateCopy(SKVertexMode.Triangles, batch.Places, batch.PagePlaces, batch.Colors, batch.Triangles);
    }

    static void Grow<T>(ref T[] array, int length)
    {
        if (array.Length < length) Array.Resize(ref array, (Math.Max(length, array.Length * 3 / 2) + 2) / 3 * 3);
    }

    public void Dispose()
    {
        foreach (var batch in batches) batch.Mesh?.Dispose();
        foreach (var paint in paints.Values) paint.Dispose();
        batches.Clear();
        paints.Clear();
        used = 0;
    }
}
