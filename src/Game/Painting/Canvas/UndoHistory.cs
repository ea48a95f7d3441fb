namespace Quendrix.Painting;

/// <summary>What the last few strokes painted over, and the canvas as the last one left it.</summary>
public sealed class UndoHistory(int steps, SpareCanvases spares)
{
    /// <summary>A desktop does not tell how much its graphics card has.</summary>
    const int AssumedGraphicsMegabytes = 1024;

    /// <summary>A ring with one place more than steps, which the next stroke takes.</summary>
    readonly PaintedOver[] strokes = [.. Enumerable.Range(0, steps + 1).Select(_ => new PaintedOver())];
    int oldest, count;
    byte[] kept = [];

    public static UndoHistory ForThisDevice(SpareCanvases spares) =>
        new(StepsFor(Settings.MemoryMegabytes, AssumedGraphicsMegabytes), spares);

    public static int StepsFor(int megabytes, int graphicsMegabytes)
    {
        bool Has(int steps, int memory, int graphics) =>
            megabytes >= Features.GetInt($"minRamFor{steps}undo", memory)
                && graphicsMegabytes >= Features.GetInt($"minGpuRamFor{steps}undo", graphics);
        return Has(7, 2000, 512) ? 7 : Has(3, 1000, 348) ? 3 : 1;
    }

    /// <summary>Forgets the steps of the picture before.</summary>
    public void Begin(byte[] canvas)
    {
        count = 0;
        if (kept.Length == canvas.Length) canvas.CopyTo(kept, 0);
        else kept = spares.CopyOf(canvas);
    }

    public void Keep(byte[] canvas)
    {
        if (!Stroke(count).Keep(kept, canvas)) return;
        if (count < steps) count++;
        else oldest = (oldest + 1) % strokes.Length;
    }

    /// <summary>Takes back what was painted since the last stroke that was kept.</summary>
    public void Restore(byte[] canvas) => kept.CopyTo(canvas, 0);

    public void StepBack(byte[] canvas)
    {
        if (count > 0) Stroke(--count).PutBack(kept);
        Restore(canvas);
    }

    public void DropOldest()
    {
        if (count == 0) return;
        strokes[oldest] = new();
        oldest = (oldest + 1) % strokes.Length;
        count--;
    }

    PaintedOver Stroke(int index) => strokes[(oldest + index) % strokes.Length];
}
