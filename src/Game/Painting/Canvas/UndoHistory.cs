namespace Quendrix.Painting;

/// <summary>Copies of a canvas after the last few strokes. Their memory is used again and again.</summary>
public sealed class UndoHistory(int steps, SpareCanvases spares)
{
    /// <summary>A desktop does not tell how much its graphics card has.</summary>
    const int AssumedGraphicsMegabytes = 1024;

    readonly List<byte[]> copies = [];

    /// <summary>The copy that equals the canvas. Those after it are spare memory.</summary>
    int current = -1;

    public static UndoHistory ForThisDevice(SpareCanvases spares) =>
        new(StepsFor((int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20), AssumedGraphicsMegabytes), spares);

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
        copies.RemoveAll(copy => copy.Length != canvas.Length);
        current = -1;
        Keep(canvas);
    }

    public void Keep(byte[] canvas)
    {
        if (current == steps)
        {
            var oldest = copies[0];
            copies.RemoveAt(0);
            copies.Add(oldest);
        }
        else current++;
        if (current == copies.Count) copies.Add(spares.CopyOf(canvas));
        else canvas.CopyTo(copies[current], 0);
    }

    /// <summary>Takes back what was painted since the last copy.</summary>
    public void Restore(byte[] canvas) => copies[current].CopyTo(canvas, 0);

    public void StepBack(byte[] canvas)
    {
        current = Math.Max(current - 1, 0);
        Restore(canvas);
    }

    /// <summary>Frees the oldest copy, or the spare ones when the oldest is the current one.</summary>
    public void DropOldest()
    {
        if (current > 0)
        {
            copies.RemoveAt(0);
            current--;
        }
        else if (current == 0) copies.RemoveRange(1, copies.Count - 1);
    }
}
