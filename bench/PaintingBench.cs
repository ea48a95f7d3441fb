/*
 * Measures what painting costs against a plain copy of the canvas's bytes, and what memory a
 * stroke takes. Run is an iterator, so a comparison is made when the caller asks for the next one.
 * All of them share one painter, and the order counts: the fills come first, then ten strokes to
 * warm up, then the stroke whose allocations are counted.
 */
using Quendrix.Engine;
using Quendrix.Painting;

namespace Quendrix.Bench;

static class PaintingBench
{
    const int Side = 2048;

    public static IEnumerable<Comparison> Run()
    {
        // The background of a page: one region, with a line across it every 200 pixels.
        byte[] map = [.. Enumerable.Range(0, Side * Side).Select(i => (byte)((i % Side + i / Side) % 200 < 12 ? 0 : 1))];
        var picture = new PaintPicture(Side, Side, Texture.Solid(Color.White, Side, Side).TakePixels(), map, [], [Color32.Black]);
        var copy = new byte[picture.Bytes.Length];
        var painter = new mobilePainter { undo = new(7, new()), drawMode = ColorUtils.DrawMode.Paint, startBrushSize = 64 };
        painter.InitializePixels(picture);

        // The colour changes with the round, so a fill does not repeat the colour of the one
        // before it.
        yield return Comparison.Of("Painting: filling the largest region", round => painter.FillByA(1, new(255, (byte)round, 0, 0)),
            "copying the canvas", _ => picture.Bytes.CopyTo(copy, 0), limit: 3);

        yield return Comparison.Of("Painting: the same as a step for undo", round =>
            {
                painter.FillByA(1, new(255, (byte)round, 0, 0));
                painter.DrawEnd();
            },
            "copying the canvas", _ => picture.Bytes.CopyTo(copy, 0), limit: 6);

        // The first strokes make the memory for undo.
        for (int i = 0; i < 10; i++) Stroke(painter, i);
        // This counter covers the current thread alone.
        long before = GC.GetAllocatedBytesForCurrentThread();
        Stroke(painter, 10);
        long allocated = GC.GetAllocatedBytesForCurrentThread() - before;
        yield return new("Painting: what a stroke across the canvas allocates", "one byte", allocated, Limit: 0);
    }

    static void Stroke(mobilePainter painter, int round)
    {
        painter.paintColor = new(255, 200, (byte)round, 0);
        painter.DrawBegan(new(0.02f, 0.02f));
        // The ten points run from x = 0.09 to 0.9, and y stays between 0.1 and 0.9, so the stroke
        // keeps within the canvas.
        for (int i = 1; i <= 10; i++) painter.DrawSmoothlyTo(new(0.09f * i, 0.5f + 0.4f * MathF.Sin(i)));
        painter.DrawEnd();
    }
}
