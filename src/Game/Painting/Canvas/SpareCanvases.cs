namespace Quendrix.Painting;

/// <summary>
/// Memory for copies of a canvas. The first write into fresh memory of that size can take longer than several frames, so
/// some is always kept ready by another thread.
/// </summary>
public sealed class SpareCanvases
{
    readonly List<byte[]> spares = [];

    /// <summary>Makes memory ready for canvases of so many bytes. Call it beside the frames.</summary>
    public void Prepare(int length, int count)
    {
        while (CountOf(length) < count)
        {
            var fresh = GC.AllocateUninitializedArray<byte>(length);
            Array.Fill(fresh, byte.MaxValue);
            GiveBack(fresh);
        }
    }

    public byte[] CopyOf(byte[] canvas)
    {
        var copy = Take(canvas.Length) ?? GC.AllocateUninitializedArray<byte>(canvas.Length);
        canvas.CopyTo(copy, 0);
        if (CountOf(canvas.Length) == 0) Aside.Do(() => Prepare(canvas.Length, 1));
        return copy;
    }

    /// <summary>Works on any thread.</summary>
    public void GiveBack(byte[] copy)
    {
        lock (spares) spares.Add(copy);
    }

    byte[]? Take(int length)
    {
        lock (spares)
        {
            var found = spares.Find(spare => spare.Length == length);
            if (found is not null) spares.Remove(found);
            return found;
        }
    }

    int CountOf(int length)
    {
        lock (spares) return spares.Count(spare => spare.Length == length);
    }
}
