namespace Quendrix;

// Pictures and figures between the lines.
public partial class TextViewer
{
    /// <summary>How a figure waits, and what it does when it is tapped. Without a name it goes on with what it does.</summary>
    readonly record struct animNames(string skelName, string onIdle, string onTap);

    const float ParkedPosZ = 1000;

    readonly List<animNames> _skelAnimationNames = [];
    readonly Dictionary<Paragraph, animNames> figures = [];
    SceneObject[]? items;

    void ReadFigures(string additionalData)
    {
        var lines = additionalData.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        if (lines is not ["skel", .. var rows]) return;
        foreach (var row in rows)
        {
            var parts = row.Split(';');
            _skelAnimationNames.Add(new(parts[0], parts.ElementAtOrDefault(1) ?? "", parts.ElementAtOrDefault(2) ?? ""));
        }
    }

    /// <summary>"[TREE]" names one; null for all other lines.</summary>
    SceneObject? ItemNamedBy(string line)
    {
        if (items is null || !line.Contains('[')) return null;
        var name = line.Replace("[", "").Replace("]", "").Trim();
        return items.FirstOrDefault(i => i && i.Name.Equals(name, StringComparison.OrdinalIgnoreCase));
    }

    /// <summary>Out of sight until its line is set.</summary>
    void Park(SceneObject item)
    {
        item.SetParent(content);
        item.LocalPosition = new(0, 0, ParkedPosZ);
    }

    void PlaceItem(SceneObject item)
    {
        var figure = item.GetBelow<SkeletonFigure>();
        var animation = _skelAnimationNames.Find(a => item.Name.Equals(a.skelName, StringComparison.OrdinalIgnoreCase));
        if (figure)
        {
            // A task's figures have been loaded standing still.
            figure.Speed = 1;
            animation = animation with { onIdle = Play(figure, animation.onIdle, isLooped: true)?.Animation.Name ?? "" };
        }
        var collider = item.GetBelow<BoxCollider2D>() ?? AddCollider(item);
        if (item.LocalScale.X == 0) item.LocalScale = Vec3.One;
        item.LocalPosition = new(0, 0, -0.5f);
        if (Place().Width is var width && width > itemWidth) item.LocalScale *= itemWidth / width;

        y -= 2 * padding;
        var place = Place();
        item.LocalPosition = new(-place.Center.X, y - place.Height / 2 - place.Center.Y, -0.5f);
        y -= place.Height + padding;

        var paragraph = AddParagraph(figure ? ParagraphType.Skel : ParagraphType.Image, item);
        if (figure) figures[paragraph] = animation;

        Rect Place()
        {
            Vec2 low = content.ToLocal(collider.Bounds.Min), high = content.ToLocal(collider.Bounds.Max);
            return Rect.FromEdges(low.X, low.Y, high.X, high.Y);
        }
    }

    static BoxCollider2D AddCollider(SceneObject item)
    {
        var collider = item.Add<BoxCollider2D>();
        var seen = item.GetBelow<Visual>()?.LocalBounds ?? default;
        collider.Size = seen.Size;
        collider.Offset = seen.Center;
        return collider;
    }

    /// <summary>Plays an animation. A figure that has none of this name goes on with its current one.</summary>
    static TrackEntry? Play(SkeletonFigure figure, string name, bool isLooped)
    {
        if (figure.Data?.FindAnimation(name) is null) name = figure.Tracks.Current(0)?.Animation.Name ?? "";
        return name == "" ? null : figure.Tracks.Set(0, name, isLooped);
    }
}
