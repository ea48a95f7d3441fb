using System.Runtime.InteropServices;

namespace Quendrix.Painting;

/// <summary>What one stroke painted over, as runs of a colour. The memory serves later strokes, too.</summary>
sealed class PaintedOver
{
    readonly record struct Run(int Start, int Length, uint Color);

    readonly List<Run> runs = [];

    /// <summary>Keeps what a stroke changed, and brings the canvas before it up to date.</summary>
    /// <returns>False when it changed nothing.</returns>
    public bool Keep(byte[] before, byte[] canvas)
    {
        runs.Clear();
        Span<uint> old = Pixels(before), now = Pixels(canvas);
        for (int at = 0; (at += old[at..].CommonPrefixLength(now[at..])) < old.Length;)
        {
            // The run may go on where the stroke has ended: putting it back changes nothing there.
            uint color = old[at];
            int length = old[at..].IndexOfAnyExcept(color) is >= 0 and var end ? end : old.Length - at;
            runs.Add(new(at, length, color));
            now.Slice(at, length).CopyTo(old[at..]);
            at += length;
        }
        return runs.Count > 0;
    }

    public void PutBack(byte[] canvas)
    {
        var pixels = Pixels(canvas);
        foreach (var (start, length, color) in runs) pixels.Slice(start, length).Fill(color);
    }

    static Span<uint> Pixels(byte[] canvas) => MemoryMarshal.Cast<byte, uint>(canvas.AsSpan());
}
