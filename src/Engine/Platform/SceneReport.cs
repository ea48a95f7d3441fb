namespace Quendrix.Engine;

/// <summary>Every living object as JSON: where it is, how large, what it shows and what can be touched.</summary>
static class SceneReport
{
    public static string Write()
    {
        var list = Json.Array();
        foreach (var o in Scene.All) list.Add(Describe(o));
        return list.ToIndentedString();
    }

    /// <summary>What it covers in the world: its collider, else its picture, else those below it. Null when it is hidden by its size.</summary>
    public static Rect? AreaOf(SceneObject o)
    {
        var area = o.Get<Collider>() is { IsOn: true } collider ? collider.Bounds.Rect : (Rect?)null;
        area ??= o.Get<Visual>() is { IsOn: true } visual ? visual.Bounds : null;
        if (area is null)
            foreach (var child in o.Children)
                if (child && child.IsActive && AreaOf(child) is { } below) area = area?.Union(below) ?? below;
        return area is { Width: > 0.01f, Height: > 0.01f } ? area : null;
    }

    static Json Describe(SceneObject o)
    {
        var p = o.Position;
        var report = new Json { ["path"] = o.Path, ["active"] = o.IsActive };
        report["position"] = Numbers(p.X, p.Y, p.Z);
        if (o.IsActive && AreaOf(o) is { } area) report["area"] = Numbers(area.X, area.Y, area.Width, area.Height);
        if (o.Get<IShowsText>() is { } text) report["text"] = text.ShownText;
        if (o.Get<Sprite>() is { } sprite) report["sprite"] = sprite.SpriteName;
        var colliders = o.Behaviours.Where(b => b is Collider && b.IsOn).Select(b => b.GetType().Name).ToArray();
        if (colliders.Length > 0) report["colliders"] = string.Join(' ', colliders);
        return report;
    }

    static Json Numbers(params float[] values)
    {
        var list = Json.Array();
        foreach (var v in values) list.Add(MathF.Round(v, 2));
        return list;
    }
}
