namespace Quendrix.Engine;

/// <summary>All tweens that run on their own, in the order in which they were made: of two, the newer has the last word.</summary>
static class TweenRunner
{
    /// <summary>Tweens that callbacks start without end, each over at once, go on in the next frame.</summary>
    const int MostNewcomers = 1000;

    static readonly List<Tween> running = [];

    /// <summary>The index of the first tween that has not run in this frame.</summary>
    static int firstNew;

    public static void Add(Tween tween) => running.Add(tween);

    public static void Remove(Tween tween)
    {
        var i = running.LastIndexOf(tween);
        if (i < 0) return;
        running.RemoveAt(i);
        if (i < firstNew) firstNew--;
    }

    public static void Advance()
    {
        firstNew = 0;
        Run(Clock.Delta);
    }

    /// <summary>Starts the tweens that were made since <see cref="firstNew"/>, so that one without duration ends in the same frame.</summary>
    public static void BeginNew()
    {
        if (firstNew < running.Count) Run(0);
    }

    static void Run(float seconds)
    {
        ShakeLayer.Lift();
        var count = running.Count;
        // The replaced neither move nor call back any more.
        for (var i = firstNew; i < count && i < running.Count; i++)
            if (running[i].IsDue(seconds)) running[i].TakeOver();
        var end = count + MostNewcomers;
        for (; firstNew < running.Count && firstNew < end; firstNew++)
            running[firstNew].Advance(firstNew < count ? seconds : 0);
        running.RemoveAll(static t => !t.IsInPlay);
        firstNew = running.Count;
        ShakeLayer.Put();
    }

    public static void EndOlder(Tween newer)
    {
        for (var i = 0; i < running.Count; i++) running[i].GiveWay(newer);
    }

    public static bool Any(EngineObject target)
    {
        foreach (var tween in running)
            if (tween.IsRunning && tween.Concerns(target)) return true;
        return false;
    }

    public static void ForEach(EngineObject target, Action<Tween, EngineObject> action)
    {
        // Callbacks may start others, which are not meant.
        for (int i = 0, n = running.Count; i < n && i < running.Count; i++)
            if (running[i].IsInPlay && running[i].Concerns(target)) action(running[i], target);
    }

    public static void Clear()
    {
        running.Clear();
        firstNew = 0;
        ShakeLayer.Clear();
    }
}
