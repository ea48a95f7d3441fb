namespace Quendrix;

/// <summary>Two arrows at the left edge of the home screen that scroll to the group before and after.</summary>
public class GroupArrows : QuendrixController
{
    const float Side = 46, PosZ = -130;

    LessonList list = null!;

    public static void Create(SceneObject parent, LessonList list)
    {
        var arrows = new SceneObject("GroupArrows", parent).Add<GroupArrows>();
        arrows.Object.LocalPosition = new(Side / 2 + 2 - ScreenWidth / 2, 0, PosZ);
        arrows.list = list;
        arrows.AddArrow("GroupBefore", 1);
        arrows.AddArrow("GroupAfter", -1);
    }

    /// <param name="up">1 or -1.</param>
    void AddArrow(string name, int up)
    {
        var button = ButtonS_UI.CreateButtonS(Object, new(0, up * 0.6f * Side, 0), ButtonTypes.Up, new Vec2(Side, Side), ButtonColors.Yellow);
        button.IconSprite!.FlipY = up < 0;
        button.Named(name, () => Scroll(up));
    }

    void Scroll(int up)
    {
        float[] stops = [0, .. list.Plan.GroupTops.Skip(1).Select(top => -top - list.Covered.Top - padding)];
        float here = list.Position;
        list.ScrollTo(up > 0 ? stops.LastOrDefault(stop => stop < here - 1) : stops.FirstOrDefault(stop => stop > here + 1, here),
            isAnimated: true);
    }
}
