namespace Quendrix;

/// <summary>The lessons that are grouped under one icon, on a panel over the dimmed home screen.</summary>
public class LessonsGroup : QuendrixController
{
    /// <summary>The panel lies behind the offer to buy a lesson.</summary>
    const float PosZ = -480, TitleHeight = 84, Rim = 16, Seconds = 0.25f;

    static LessonsGroup? instance;

    public static bool IsInstance => instance;
    public static LessonsGroup? Instance => instance ? instance : null;

    public LessonList List { get; private set; } = null!;

    public static void Open(Lesson head)
    {
        var lessons = ListPlan.Visible(head.groupedLessons);
        if (lessons.Length == 0) return;
        Close();
        instance = new SceneObject("LessonsGroup", HomeScene.isSceneObject) { LocalPosition = new(0, 0, PosZ) }.Add<LessonsGroup>();
        instance.Build(head.title, lessons);
    }

    /// <summary>False when none was open.</summary>
    public static bool Close()
    {
        if (!instance) return false;
        instance.Object.Destroy();
        return true;
    }

    public LessonIconController? GetLessonIconController(Lesson lesson) => List.IconOf(lesson);

    void Build(string title, Lesson[] lessons)
    {
        var beside = TaskUtils.OverlayFadeIn(Object, 2 * padding, 0.5f, Seconds).Object.Add<ButtonS>();
        beside.SetNotScaleOnClick = true;
        beside.SubscribeOnButtonClick((int _) => Close());

        float width = Math.Min(ScreenWidth - 3 * padding, 3 * 250);
        var plan = new GridPlan([new("", "", lessons)], width, 0, 0);
        var size = new Vec2(width, Math.Min(plan.Height + TitleHeight + Rim, 0.8f * ScreenHeight));
        var panel = TaskUtils.CreateCustomPanel(Object, Vec3.Zero, size, "panelBorder").Object;
        UTextCreate.CreateFitted(panel, "Title", title, new(width - 150, 60), new(0, (size.Y - TitleHeight) / 2 - 6, -1), 36,
            style: FontStyle.Bold);
        List = LessonList.Create(panel, new(0, size.Y / 2 - TitleHeight, -2), new(width - Rim, size.Y - TitleHeight - Rim), plan, (0, 0),
            isMasked: true);
        List.Position = 0;
        ButtonS_UI.CreateButtonS(panel, new(width / 2 - 40, size.Y / 2 - 40, -4 * padding), ButtonTypes.Close, new Vec2(54, 54),
            ButtonColors.Red)
            .Named("CloseGroup", () => Close());
        panel.Add<ItemAnim>().TweenEffect(Vec3.Zero, 1, Seconds, Apearence: true);
    }
}
