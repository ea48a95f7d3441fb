using Quendrix.Models.Tasks;
using static Quendrix.QuendrixController;
using Area = Quendrix.Models.Tasks.Task.Area;
using AreaType = Quendrix.Models.Tasks.Task.AreaType;

namespace Quendrix.TaskScripts;

/// <summary>Works out where the areas of a task lie. The task names them in percent of the screen.</summary>
public static class AreaPlan
{
    static readonly Color unseen = new(1, 1, 1, 0);

    /// <summary>Copies of the task's areas, or of the usual ones, with their sizes in units.</summary>
    public static Area[] InUnits(Task task) => [.. WithDefaults(task).Select(InUnits)];

    /// <summary>Stacks them below the free strip at the top. Afterwards the Y of an area's rectangle is its upper edge.</summary>
    public static void Place(Area[] areas, float strip)
    {
        MakeRoom(areas, strip);
        float top = ScreenHeight / 2 - strip;
        foreach (var area in areas.Where(area => area.areaType is AreaType.Title or AreaType.Work or AreaType.Blank))
        {
            area.rect = area.rect with { Y = top };
            top -= area.rect.Height;
        }
    }

    /// <summary>Cuts the top off a placed title, so that the answer stars and the counters don't lie over its text.</summary>
    /// <param name="hasTwoRows">When a score changes, the bar shows the counters and, below them, the answer stars.</param>
    public static void KeepClearOfTopBar(Area title, bool hasTwoRows)
    {
        float barBottom = ScreenHeight / 2 - (hasTwoRows ? 5.2f : 2.6f) * padding;
        float covered = Math.Clamp(title.rect.Y - barBottom, 0, title.rect.Height / (hasTwoRows ? 3 : 4));
        title.rect = title.rect with { Y = title.rect.Y - covered, Height = title.rect.Height - covered };
    }

    /// <summary>The best fit makes a picture smaller where it must, and never larger.</summary>
    public static Vec2 PictureSize(Vec2 picture, Vec2 room, Fit fit) => fit switch
    {
        Fit.Stretch => room,
        Fit.Height => picture * (room.Y / picture.Y),
        Fit.Width => picture * (room.X / picture.X),
        _ => picture * Math.Min(1, picture.ScaleToFit(room)),
    };

    static Area[] WithDefaults(Task task) => task.areas switch
    {
        [] when task.isAnimatedStory => [Title(1 / safeAspect > 1.5f ? 16 : 8, new(0.2f, 0.2f, 0.2f, 0.3f)), Work(30, unseen)],
        [] when task is TaskImage or TaskBubble => [Title(14, new(1, 1, 1, 0.85f)), Work(76, unseen)],
        [] => [Title(14, new(1, 1, 1, 0.85f)), Work(30, unseen), Work(30, new(1, 1, 1, 0.1f))],
        [{ name: "bubble" } title] => [title, Work(90 - title.rect.Height, unseen)],
        var own => own,
    };

    static Area Title(float height, Color color) =>
        new() { name = "bubble", areaType = AreaType.Title, rect = new(0, 0, 0, height), bgColor = color };

    static Area Work(float height, Color color) =>
        new() { name = "work", areaType = AreaType.Work, rect = new(0, 0, 0, height), bgColor = color };

    static Area InUnits(Area inPercent)
    {
        var area = inPercent.Copy();
        var size = TaskUtils.PercentOfScreen(area.areaWidth > 0 ? area.areaWidth : 100, area.rect.Height);
        area.rect = new(0, 0, size.X, size.Y);
        if (area.itemsFontEffectType != "normal" && area.itemsFontEffectColor == Color.Clear && area.fontColor != Color.Clear)
            area.itemsFontEffectColor = new(1 - area.fontColor.R, 1 - area.fontColor.G, 1 - area.fontColor.B);
        return area;
    }

    /// <summary>Areas that would reach under the bar give up the height of the strip; a blank one at the top does so first.</summary>
    static void MakeRoom(Area[] areas, float strip)
    {
        if (strip <= 0 || areas.Length < 2 || areas.Sum(area => area.rect.Height) + strip + NaviBarHeight + padding / 4 <= ScreenHeight) return;
        if (areas[0].areaType == AreaType.Blank)
        {
            float given = Math.Min(strip, areas[0].rect.Height);
            Shrink(areas[0], given);
            (areas, strip) = (areas[1..], strip - given);
        }
        foreach (var area in areas) Shrink(area, strip / areas.Length);

        static void Shrink(Area area, float by) => area.rect = area.rect with { Height = Math.Max(0, area.rect.Height - by) };
    }
}
