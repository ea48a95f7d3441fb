namespace Quendrix.Engine;

/// <summary>
/// Shakes lie on top of what everybody else sets: they are taken off while tweens read and write, and put on again.
/// </summary>
static class ShakeLayer
{
    static readonly List<ShakeTween> shakes = [];
    static int lifted;

    /// <summary>A copy made in the middle of a shake stands where the original will.</summary>
    static ShakeLayer()
    {
        SceneObject.Copying += Lift;
        SceneObject.Copied += Put;
    }

    public static void Add(ShakeTween shake) => shakes.Add(shake);

    public static void Lift()
    {
        if (lifted++ > 0) return;
        for (var i = shakes.Count - 1; i >= 0; i--)
            if (shakes[i].IsInPlay) shakes[i].Lift();
            else shakes.RemoveAt(i);
    }

    public static void Put()
    {
        if (--lifted > 0) return;
        foreach (var shake in shakes) shake.Put();
        shakes.RemoveAll(static s => !s.IsOn);
    }

    public static void Clear()
    {
        shakes.Clear();
        lifted = 0;
    }
}
