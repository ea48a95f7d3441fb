namespace Quendrix.Engine;

/// <summary>All running sequences, in the order in which they were started.</summary>
static class SequenceRunner
{
    static readonly List<Sequence> running = [];

    public static Sequence Start(Behaviour owner, IEnumerator<Wait> steps)
    {
        var sequence = new Sequence(owner, steps);
        if (!owner || !owner.Object.IsActive)
        {
            Log.Warning($"No sequence starts on {owner}: it is not active");
            sequence.Stop();
            return sequence;
        }
        // Listed first, so that "stop all" in its first step finds it.
        running.Add(sequence);
        sequence.Run();
        return sequence;
    }

    public static void Advance(Wait.Moment moment)
    {
        for (int i = 0, n = running.Count; i < n && i < running.Count; i++) running[i].RunIfDue(moment);
        running.RemoveAll(static s => !s.IsRunning);
    }

    public static void StopAll(Behaviour owner)
    {
        // By index: a stopped sequence may end others in its clean-up.
        for (var i = 0; i < running.Count; i++)
            if (running[i].Owner == owner) running[i].Stop();
    }

    public static void Clear()
    {
        foreach (var sequence in running.ToArray()) sequence.Stop();
        running.Clear();
    }
}
