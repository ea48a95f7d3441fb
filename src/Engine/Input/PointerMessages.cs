namespace Quendrix.Engine;

/// <summary>
/// Tells objects what the pointer does to them: each frame the front-most solid collider and the front-most flat one, so
/// that a list scrolls under a button. An object that is both hears everything once.
/// </summary>
public static class PointerMessages
{
    static readonly List<SceneObject> under = [], over = [], pressed = [], elsewhere = [];

    /// <summary>What has the front-most flat collider under the pointer in this frame, or the solid one where there is none.</summary>
    public static SceneObject? Ground => under.Count > 0 && under[^1] ? under[^1] : null;

    internal static void Send()
    {
        Find(DeviceInput.Position, under);
        TapFilter.Follow(under.FirstOrDefault());
        foreach (var o in over)
            if (!under.Contains(o) && o.IsAlive && o.IsActive) o.Tell(static b => b.OnPointerLeave());
        over.Clear();
        over.AddRange(under);
        foreach (var o in over) o.Tell(static b => b.OnPointerOver());

        if (DeviceInput.WentDown())
        {
            pressed.Clear();
            TapFilter.Press(under.FirstOrDefault());
            if (!TapFilter.HasRefused) pressed.AddRange(under);
            foreach (var o in pressed) o.Tell(static b => b.OnPointerDown());
        }
        else if (DeviceInput.WentUp())
        {
            TapFilter.Release();
            pressed.RemoveAll(static o => !o.IsAlive || !o.IsActive);
            foreach (var o in pressed)
            {
                if (under.Contains(o) && !DeviceInput.WasCancelled) o.Tell(static b => b.OnPointerClick());
                // An object that its own click destroyed is told, too.
                o.Tell(static b => b.OnPointerUp());
            }
            pressed.Clear();
        }
    }

    /// <summary>What a finger touches at a point of the screen: the front-most solid object, then the flat one.</summary>
    public static List<SceneObject> At(Vec2 screen)
    {
        var found = new List<SceneObject>();
        Find(screen, found);
        return found;
    }

    internal static SceneObject? FrontMost(Vec2 screen)
    {
        Find(screen, elsewhere);
        return elsewhere.FirstOrDefault();
    }

    /// <summary>The next solid object behind another one.</summary>
    internal static SceneObject? Behind(SceneObject front, Vec2 screen) =>
        Rays.AllSeen(Camera.Main, screen).Select(hit => hit.Object).SkipWhile(o => o != front).Skip(1).FirstOrDefault();

    /// <summary>In each of the two worlds through the topmost camera that shows something there.</summary>
    static void Find(Vec2 screen, List<SceneObject> into)
    {
        into.Clear();
        SceneObject? solid = null, flat = null;
        for (var i = Camera.All.Count - 1; i >= 0; i--)
        {
            var camera = Camera.All[i];
            var layers = camera.Layers & Rays.UsualLayers;
            solid ??= Rays.Seen(camera, screen, layers: layers)?.Object;
            flat ??= Rays.Seen2D(camera, screen, layers)?.Object;
            // This camera covers what those below it show.
            if (camera.Clear is not null) break;
        }
        if (solid is not null) into.Add(solid);
        if (flat is not null && flat != solid) into.Add(flat);
    }

    internal static void Clear()
    {
        under.Clear();
        over.Clear();
        pressed.Clear();
        TapFilter.Clear();
    }
}
