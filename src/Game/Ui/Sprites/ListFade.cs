namespace Quendrix;

/// <summary>The lower end of a list that scrolls: it fades into what lies behind it, in place of ending at a hard edge.</summary>
public static class ListFade
{
    /// <summary>How far it reaches below the end of the list, whose last row of pixels would show otherwise.</summary>
    const float Overlap = 3;

    static readonly ushort[] triangles = [0, 2, 3, 0, 3, 1, 2, 4, 5, 2, 5, 3];

    /// <summary>Fades into one colour.</summary>
    public static MeshVisual Create(SceneObject parent, Vec2 size, Color color, Vec3 place)
    {
        var fade = Create(parent, size + new Vec2(0, Overlap), place - new Vec3(0, Overlap / 2), Rect.FromEdges(0, 0, 1, 1));
        fade.Color = color;
        return fade;
    }

    /// <summary>Fades into the picture behind the list, of which it shows the same part.</summary>
    /// <param name="strip">In the world.</param>
    public static MeshVisual Create(SceneObject parent, Rect strip, MeshVisual background, float z)
    {
        strip = strip with { Y = strip.Y - Overlap, Height = strip.Height + Overlap };
        Vec2 size = background.LocalBounds.Size, corner = (Vec2)background.Object.Position - size / 2;
        var shown = Rect.FromEdges((strip.Left - corner.X) / size.X, (strip.Bottom - corner.Y) / size.Y,
            (strip.Right - corner.X) / size.X, (strip.Top - corner.Y) / size.Y);
        var fade = Create(parent, strip.Size, Vec3.Zero, shown);
        (fade.Picture, fade.Object.Position) = (background.Picture, ((Vec3)strip.Center).WithZ(z));
        return fade;
    }

    static MeshVisual Create(SceneObject parent, Vec2 size, Vec3 place, Rect inPicture)
    {
        // From the bottom up: the upper half fades.
        float[] heights = [0, 0.5f, 1];
        Color[] colors = [Color.White, Color.White, Color.White.WithAlpha(0)];
        var corners = heights.SelectMany(_ => (int[])[0, 1], (height, side) => new Vec2(side, height)).ToArray();
        var mesh = new Mesh([.. corners.Select(corner => (Vec3)((corner - Vec2.One / 2) * size))],
            [.. corners.Select(corner => new Vec2(inPicture.Left, inPicture.Bottom) + corner * inPicture.Size)],
            triangles, [.. colors.SelectMany(color => (Color[])[color, color])]);
        var fade = MeshVisual.Create("ListFade", parent, mesh);
        fade.Object.LocalPosition = place;
        return fade;
    }
}
