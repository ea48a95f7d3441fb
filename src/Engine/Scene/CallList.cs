namespace Quendrix.Engine;

/// <summary>Behaviours that want one kind of call, in the order in which they turned on. Safe to change while it runs.</summary>
sealed class CallList
{
    readonly List<Behaviour?> items = [];
    readonly Dictionary<Behaviour, int> places = [];
    bool running, hasGaps;

    public void Add(Behaviour b)
    {
        places[b] = items.Count;
        items.Add(b);
    }

    public void Remove(Behaviour b)
    {
        if (!places.Remove(b, out var i)) return;
        items[i] = null;
        hasGaps = true;
    }

    public void Run(Action<Behaviour> call)
    {
        if (running) return;
        running = true;
        if (hasGaps) CloseGaps();
        // Behaviours that are added during this loop are called from the next frame on.
        for (int i = 0, n = items.Count; i < n; i++)
        {
            var b = items[i];
            if (b is null || !b.IsAlive || !b.HasStarted) continue;
            try { call(b); }
            catch (Exception e) { Log.Exception(e, b.ToString()); }
        }
        running = false;
    }

    void CloseGaps()
    {
        items.RemoveAll(static b => b is null);
        for (var i = 0; i < items.Count; i++) places[items[i]!] = i;
        hasGaps = false;
    }
}
