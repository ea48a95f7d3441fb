namespace Quendrix;

/// <summary>Two arrows below the lessons of the home screen, which scroll to the group before and after. The list fades out behind them.</summary>
public class GroupArrows : QuendrixController
{
    /// <summary>The room below the list that is theirs.</summary>
    public const float Height = 70;

    const float Side = 60, PosZ = -130, FadeHeight = 1.6f * Height;

    LessonList list = null!;

    /// <param name="bottom">The height of the bar below them.</param>
    public static void Create(SceneObject parent, LessonList list, float bottom)
    {
        var arrows = new SceneObject("GroupArrows", parent).Add<GroupArrows>();
        arrows.Object.LocalPosition = new(0, bottom + Height / 2 - ScreenHeight / 2, PosZ);
        ListFade.Create(arrows.Object, new(ScreenWidth, FadeHeight), ColorUtils.CreamLight, new(0, (FadeHeight - Height) / 2, 1));
        arrows.list = list;
        arrows.AddArrow("GroupBefore", 1);
        arrows.AddArrow("GroupAfter", -1);
    }

    /// <param name="up">1 or -1.</param>
    void AddArrow(string name, int up)
    {
        var button = ButtonS_UI.CreateButtonS(Object, new(-up * 0.6f * Side, 0, 0), ButtonTypes.Up, new Vec2(Side, Side), ButtonColors.Yellow);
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
