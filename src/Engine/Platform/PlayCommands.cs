namespace Quendrix.Engine;

/// <summary>What every play script can do. Each yielded step is a frame.</summary>
static class PlayCommands
{
    public static readonly Dictionary<string, PlayScript.Command> All = new()
    {
        ["wait"] = w => Wait(PlayScript.Number(w[0])),
        ["until"] = w => Until(w[0], w.Length > 1 ? PlayScript.Number(w[1]) : 10),
        ["tap"] = w => Tap(w.Length > 1 ? new(PlayScript.Number(w[0]), PlayScript.Number(w[1])) : PlayTarget.Find(w[0])),
        ["drag"] = w => Drag(new(PlayScript.Number(w[0]), PlayScript.Number(w[1])),
            new(PlayScript.Number(w[2]), PlayScript.Number(w[3])), PlayScript.Number(w[4])),
        ["wheel"] = w => Once(() => DeviceInput.Wheel(PlayScript.Number(w[0]))),
        ["type"] = w => Type(string.Join(' ', w)),
        ["key"] = w => Key(w[0]),
        ["pref"] = w => Once(() => SetPreference(w[0], w[1])),
        ["shot"] = w => Once(() => Host.Current!.Capture(w[0])),
        ["frames"] = _ => Once(() => FrameTimes.Tell()),
        ["memory"] = _ => Once(TellMemory),
        ["tree"] = w => Once(() => File.WriteAllText(w[0], SceneReport.Write())),
    };

    static IEnumerable<int> Once(Action action)
    {
        action();
        yield return 0;
    }

    static IEnumerable<int> Wait(float seconds)
    {
        for (var end = Clock.RealTime + seconds; Clock.RealTime < end;) yield return 0;
    }

    static IEnumerable<int> Until(string what, float seconds)
    {
        for (var end = Clock.RealTime + seconds; !PlayTarget.IsThere(what);)
        {
            if (Clock.RealTime >= end) throw new PlayException($"it did not appear within {seconds} s");
            yield return 0;
        }
    }

    static IEnumerable<int> Tap(Vec2 at)
    {
        foreach (var frame in Press(at)) yield return frame;
        yield return 0;
        DeviceInput.PointerReleased(0);
        yield return 0;
        yield return 0;
    }

    /// <summary>As calmly as somebody who looks first.</summary>
    static IEnumerable<int> Press(Vec2 at)
    {
        while (TapFilter.WouldRefuse(at)) yield return 0;
        DeviceInput.PointerMoved(at);
        yield return 0;
        DeviceInput.PointerPressed(0);
        yield return 0;
    }

    static IEnumerable<int> Drag(Vec2 from, Vec2 to, float seconds)
    {
        foreach (var frame in Press(from)) yield return frame;
        var frames = Math.Max(1, (int)(seconds * 60));
        for (var i = 1; i <= frames; i++)
        {
            DeviceInput.PointerMoved(Vec2.Lerp(from, to, (float)i / frames));
            yield return 0;
        }
        DeviceInput.PointerReleased(0);
        yield return 0;
    }

    static IEnumerable<int> Type(string text)
    {
        foreach (var letter in text)
        {
            DeviceInput.TextTyped(letter.ToString());
            yield return 0;
        }
    }

    static IEnumerable<int> Key(string name)
    {
        DeviceInput.KeyPressed(name);
        yield return 0;
        DeviceInput.KeyReleased(name);
        yield return 0;
    }

    static void SetPreference(string key, string value)
    {
        if (int.TryParse(value, out var number)) Installation.Preferences.SetInt(key, number);
        else Installation.Preferences.SetText(key, value);
    }

    static void TellMemory() => Log.Info($"Memory: {Environment.WorkingSet >> 20} MB resident, "
        + $"{GC.GetTotalMemory(forceFullCollection: true) >> 10} kB managed, {Scene.All.Count()} objects");
}
