namespace Quendrix.Engine;

/// <summary>What a play script means by a name: an object, or words on the screen.</summary>
public static class PlayTarget
{
    public static bool IsThere(string what) => Look(what) is not null;

    /// <summary>Where to tap to hit it.</summary>
    public static Vec2 Find(string what) =>
        Look(what) ?? throw new PlayException("there is no such object or text on the screen");

    /// <summary>By exact name, then by exact words, then by a part of the words; of several the nearest to the eye.</summary>
    public static Vec2? Look(string what)
    {
        var seen = Scene.All.Where(o => o.IsActive).ToArray();
        return Nearest(seen.Where(o => o.Name == what))
            ?? Nearest(seen.Where(o => Words(o) == what))
            ?? Nearest(seen.Where(o => Words(o)?.Contains(what, StringComparison.Ordinal) == true));
    }

    static string? Words(SceneObject o) => o.Get<Visual>() is IShowsText text and Visual { IsOn: true, Alpha: > 0 } ? text.ShownText : null;

    static Vec2? Nearest(IEnumerable<SceneObject> objects)
    {
        var camera = Camera.Main;
        Vec2? best = null;
        var depth = float.PositiveInfinity;
        foreach (var o in objects)
        {
            var z = o.Position.Z;
            if (z >= depth || !camera.Reaches(z) || SceneReport.AreaOf(o) is not { } area) continue;
            var at = camera.ToScreen(area.Center);
            if (at.X < 0 || at.X > Screen.Width || at.Y < 0 || at.Y > Screen.Height) continue;
            best = at;
            depth = z;
        }
        return best;
    }
}
