namespace Quendrix;

/// <summary>Lessons in rows, each group on a panel of its own colour.</summary>
public class GridPlan : ListPlan
{
    const float Gap = 14, HeadingHeight = 92, PanelPosZ = 1, PatternPosZ = 0.9f, PlatePosZ = 0.8f;

    readonly float width, scale;
    readonly int columns;

    /// <param name="above">Free room before the first group.</param>
    /// <param name="below">Free room after the last one.</param>
    public GridPlan(Group[] groups, float room, float above, float below)
    {
        const float usualStep = 236, sides = 64;
        int most = groups.Max(group => group.Lessons.Length);
        columns = Math.Clamp((int)((room - sides + Gap) / (LessonIconController.Width + Gap)), 1, Math.Clamp(most, 2, 6));
        // Four lessons lie two by two rather than three above one.
        if (most > columns && most <= 2 * columns) columns = Math.Max(2, (most + 1) / 2);
        scale = Math.Min((room - sides) / columns, usualStep + (room > 700 ? 50 : 0)) / usualStep;
        width = Math.Min(room - 2 * Gap, columns * usualStep * scale + sides);
        float y = -above;
        foreach (var group in groups) y = AddGroup(group, y, new Vec2(usualStep, 246) * scale) - Gap;
        Height = below - y;
    }

    /// <returns>Its lower edge.</returns>
    float AddGroup(Group group, float top, Vec2 step)
    {
        GroupTops.Add(top);
        float y = top - (group.Tag is null ? Gap : HeadingHeight);
        foreach (var row in group.Lessons.Chunk(columns))
        {
            Places.AddRange(row.Select((lesson, i) =>
                new Place(lesson, new((i - (row.Length - 1) / 2f) * step.X, y - (LessonIconController.Above + Gap) * scale), scale)));
            y -= step.Y;
        }
        float bottom = y - Gap;
        if (group.Tag is { } tag) Parts.Add(new(top, bottom, part => AddPanel(part, group, tag, top, bottom)));
        return bottom;
    }

    void AddPanel(SceneObject part, Group group, Lesson.TagProp tag, float top, float bottom)
    {
        var size = new Vec2(width, top - bottom);
        var color = tag.bgColorHex == "" ? new(1, 1, 1, 0.5f) : ColorUtils.HexToColor(tag.bgColorHex);
        var panel = UiSprites.CreateRounded("Group " + tag.name, part, "panelCircle", size, color, corner: 40).Object;
        panel.LocalPosition = new(0, (top + bottom) / 2, PanelPosZ);
        var heading = new SceneObject("Heading", part) { LocalPosition = new(0, top - HeadingHeight / 2 - 6, 0) };
        AddHeading(heading, group, width - 80);
        if (tag.bgTexUrl == "") return;
        Storage.GetStampedTexture(tag.bgTexUrl, picture =>
        {
            if (!part || picture is not { Size.X: > 1 }) return;
            part.Find("Pattern")?.Destroy();
            heading.Find("Plate")?.Destroy();
            var pattern = MeshVisual.Create("Pattern", part, Mesh.Quad(size - new Vec2(24, 24)), picture);
            pattern.Object.LocalPosition = panel.LocalPosition.WithZ(PatternPosZ);
            pattern.Repeats = true;
            pattern.PictureScale = new Vec2(1, size.Y / size.X * picture.Size.X / picture.Size.Y) * tag.bgTexTiling;
            UiSprites.CreateRounded("Plate", heading, "panelCircle", new(width - 48, HeadingHeight - 18), Color.White, corner: 24)
                .Object.LocalPosition = new(0, -2, PlatePosZ);
        });
    }
}
