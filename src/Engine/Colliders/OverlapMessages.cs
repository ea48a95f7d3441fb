/*
 * Compares the overlaps of this pass with the remembered ones and turns the difference into
 * messages. Send gathers the listeners, lets FindPairs stamp each overlapping pair with the pass
 * number, and takes pairs with an older stamp as parted. Messages go out only after this
 * bookkeeping, leaves before enters and stays. The collections are static and reused, so passes
 * must not run inside each other.
 */
namespace Quendrix.Engine;

/// <summary>
/// Tells objects which colliders began, went on or ceased to overlap theirs. Only pairs with a listener
/// are looked for.
/// </summary>
static class OverlapMessages
{
    readonly record struct Candidate(Collider Collider, Rect Rect, bool HasListener)
    {
        public bool MayTouch(Candidate o) => Rect.Y <= o.Rect.Top && o.Rect.Y <= Rect.Top;
    }

    readonly record struct Pair(Collider A, Collider B);

    static readonly HashSet<SceneObject> listeners = [];
    static readonly List<Candidate> candidates = [];
    static readonly List<(Pair Pair, bool IsNew)> found = [];
    static readonly List<Pair> parted = [];

    /// <summary>The pairs that overlap, each with the number of the pass that found it last.</summary>
    static readonly Dictionary<Pair, long> pairs = [];

    static long pass;

    public static void Send()
    {
        listeners.Clear();
        Scene.OverlapListeners.Run(static b => listeners.Add(b.Object));
        // Without listeners, remembered pairs still need one more pass: nothing is searched, so
        // all of them count as parted and are dropped.
        if (listeners.Count == 0 && pairs.Count == 0) return;

        pass++;
        found.Clear();
        parted.Clear();
        if (listeners.Count > 0)
        {
            FindPairs(Collider3D.AllOn);
            FindPairs(Collider2D.AllOn);
        }
        foreach (var (pair, seen) in pairs)
            if (seen != pass) parted.Add(pair);
        foreach (var pair in parted) pairs.Remove(pair);

        foreach (var pair in parted) TellBoth(pair, static (b, other) => b.OnOverlapLeave(other));
        foreach (var (pair, isNew) in found)
            if (isNew) TellBoth(pair, static (b, other) => b.OnOverlapEnter(other));
            else TellBoth(pair, static (b, other) => b.OnOverlapStay(other));
    }

    /// <summary>From left to right: only those that share a part of the width are compared.</summary>
    static void FindPairs<T>(List<T> colliders) where T : Collider
    {
        candidates.Clear();
        foreach (var collider in colliders)
        {
            if (!collider.IsAlive) continue;
            candidates.Add(new(collider, collider.Bounds.Rect, listeners.Contains(collider.Object)));
        }
        candidates.Sort(static (a, b) => a.Rect.Left.CompareTo(b.Rect.Left));
        for (var i = 0; i < candidates.Count; i++)
        {
            var a = candidates[i];
            // The order by left edge allows stopping early: if a spans 0 to 2, a neighbour
            // starting at 2 is still compared, and one at 3 ends the search.
            for (var j = i + 1; j < candidates.Count && candidates[j].Rect.Left <= a.Rect.Right; j++)
            {
                var b = candidates[j];
                if ((a.HasListener || b.HasListener) && a.Collider.Object != b.Collider.Object && a.MayTouch(b) && a.Collider.Overlaps(b.Collider))
                    Note(a.Collider, b.Collider);
            }
        }
    }

    static void Note(Collider a, Collider b)
    {
        // The lower Id goes first, so two colliders make the same key whichever is further left;
        // otherwise swapping sides would look like a leave and an enter.
        var pair = a.Id < b.Id ? new Pair(a, b) : new Pair(b, a);
        // Must be asked before the next line stores the pair, or none would be new.
        found.Add((pair, !pairs.ContainsKey(pair)));
        pairs[pair] = pass;
    }

    static void TellBoth(Pair pair, Action<Behaviour, Collider> message)
    {
        Tell(pair.A, pair.B, message);
        Tell(pair.B, pair.A, message);
    }

    static void Tell(Collider own, Collider other, Action<Behaviour, Collider> message)
    {
        var behaviours = own.Object.Behaviours;
        // Handlers may change the list: behaviours added meanwhile wait for a later message, and
        // the second test keeps the index valid when it shrinks.
        for (int i = 0, n = behaviours.Count; i < n && i < behaviours.Count; i++)
        {
            var b = behaviours[i];
            if (!b.IsOn || !b.IsAlive || !b.HasStarted) continue;
            // Caught per call, so one failing handler does not keep the message from the others.
            try { message(b, other); }
            catch (Exception e) { Log.Exception(e, b.ToString()); }
        }
    }

    /// <summary>
    /// Forgets the pairs without sending leaves; those that still overlap in the next pass count as
    /// new.
    /// </summary>
    public static void Clear()
    {
        pairs.Clear();
        found.Clear();
        parted.Clear();
        candidates.Clear();
        listeners.Clear();
    }
}
