namespace Quendrix;

/// <summary>
/// Shows a <see cref="ListPlan"/> in a scrolling view. Only what is near the view exists, so that thousands of lessons cost no more
/// than ten.
/// </summary>
public class LessonList : Behaviour
{
    /// <summary>How far beyond the view things are built, and how much further they go again.</summary>
    const float Ahead = 260, Behind = 200;

    const float ScrollSeconds = 0.45f;

    readonly Dictionary<int, SceneObject> built = [];
    List<ListPlan.Part> parts = [];
    ScrollingHelper view = null!;
    SceneObject content = null!;
    PathAvatar? avatar;
    float builtAt = float.NaN;

    public ListPlan Plan { get; private set; } = null!;

    /// <summary>The first lesson that is open and not done.</summary>
    public ListPlan.Place? Next { get; private set; }

    /// <summary>Lessons that came since the first visit, were not opened yet, and don't wait for other lessons.</summary>
    public List<ListPlan.Place> New { get; private set; } = [];

    /// <summary>How much of the view's upper and lower end is covered by bars.</summary>
    public (float Top, float Bottom) Covered { get; private set; }

    public bool IsScrolling => view.IsScrolling || view.Handler!.isAnimating;

    public List<LessonIconController> Icons => content.GetAllBelow<LessonIconController>(inactiveToo: true);

    /// <summary>How far it is scrolled from its beginning.</summary>
    public float Position
    {
        get => view.Position.Y;
        set
        {
            view.Position = new(0, Limited(value));
            BuildWhatIsNear();
        }
    }

    /// <param name="top">The middle of the view's upper edge.</param>
    public static LessonList Create(SceneObject parent, Vec3 top, Vec2 size, ListPlan plan, (float Top, float Bottom) covered,
        bool isMasked = false)
    {
        var list = new SceneObject("Lessons", parent) { LocalPosition = top }.Add<LessonList>();
        (list.Plan, list.Covered, list.content) = (plan, covered, new SceneObject("content"));
        list.parts = [.. plan.Parts, .. plan.Places.Select(list.PartOf)];
        list.view = list.Object.Add<ScrollingHelper>();
        list.view.SetScrollController(list.content, new(size.X, plan.Height), QuendrixController.DirectionMode.Vertical, size, isMasked,
            isBotProtect: isMasked, isTopProtect: isMasked);
        list.view.SliderConstraints = new(covered.Bottom - size.Y, -covered.Top);
        if (plan.Goal is not null && AppConfig.isAvatarsScene) list.avatar = PathAvatar.Create(list.content);
        list.Refresh();
        return list;
    }

    /// <summary>Gives every icon its present state, and moves the avatar to the next lesson.</summary>
    public void Refresh()
    {
        // What was finished at another level comes after all that is new.
        Next = Plan.Places.Where(place => place.IsOnTheWay && !LessonLocks.IsDone(place.Lesson) && LessonLocks.IsOpen(place.Lesson))
            .MinBy(place => LessonLocks.WasDone(place.Lesson));
        New = Plan.Places.FindAll(place => place.Lesson is { HasArrived: true, isStickersScene: false }
            && (!QuendrixController.IsLessonLockedMode || LessonLocks.IsOpen(place.Lesson)));
        foreach (var icon in Icons)
        {
            icon.IsNext = IsNext(icon.lesson);
            icon.Refresh();
        }
        avatar?.StandAt(Next?.Stand ?? Plan.Goal!.Value);
    }

    public ListPlan.Place? PlaceOf(int lessonNumber) => Plan.Places.Find(place => place.Lesson.number == lessonNumber);

    /// <summary>Null while it is far from the view.</summary>
    public LessonIconController? IconOf(Lesson lesson) => Icons.Find(icon => icon.lesson.number == lesson.number);

    public bool IsInSight(ListPlan.Place place) => -place.Middle.Y - Position is var depth
        && depth - LessonIconController.Above * place.Scale >= Covered.Top
        && depth + LessonIconController.Below * place.Scale <= view.ViewSize.Y - Covered.Bottom;

    /// <summary>Also true while only its rim is within the view.</summary>
    public bool IsPartlyInSight(ListPlan.Place place) => -place.Middle.Y - Position is var depth
        && depth + LessonIconController.Below * place.Scale > 0 && depth - LessonIconController.Above * place.Scale < view.ViewSize.Y;

    /// <summary>Brings it to the middle of the view.</summary>
    public void ScrollTo(ListPlan.Place place, bool isAnimated, Action? then = null) =>
        ScrollTo(-place.Middle.Y - view.ViewSize.Y / 2, isAnimated, then);

    public void ScrollTo(float position, bool isAnimated, Action? then = null)
    {
        if (isAnimated && Object.IsActive)
        {
            // A long way begins shortly before its end, or everything along it would be built.
            float longest = 3 * view.ViewSize.Y;
            Position = Math.Clamp(Position, position - longest, position + longest);
            view.Handler!.AnimToPos(Limited(position), ScrollSeconds, ease: Ease.InOutSine, callback: then);
            return;
        }
        Position = position;
        then?.Invoke();
    }

    /// <summary>Brings the lesson into sight and lets its icon bounce.</summary>
    public void DrawAttentionTo(Lesson lesson)
    {
        if (PlaceOf(lesson.number) is not { } place) return;
        if (IsInSight(place)) Bounce();
        else ScrollTo(place, isAnimated: true, Bounce);

        void Bounce() => IconOf(lesson)?.Bounce();
    }

    protected override void OnFrame() => view.UpdateScrolling();

    protected override void OnLateFrame() => BuildWhatIsNear();

    float Limited(float position) => Math.Clamp(position, 0, Math.Max(0, Plan.Height - view.ViewSize.Y));

    bool IsNext(Lesson lesson) => avatar && lesson == Next?.Lesson;

    ListPlan.Part PartOf(ListPlan.Place place) =>
        new(place.Middle.Y + LessonIconController.Above, place.Middle.Y - LessonIconController.Below, part => AddIcon(part, place));

    void AddIcon(SceneObject part, ListPlan.Place place)
    {
        var icon = LessonIconController.CreateInstance(part, place.Lesson, place.Middle,
            longLabel: Features.HasFlag("longPartnerLabelOnIcons"));
        icon.Object.LocalScale = new(place.Scale, place.Scale, place.Scale);
        icon.IsNext = IsNext(place.Lesson);
        if (!view.IsScrolling) return;
        icon.buttonScrt!.IsPaused = true;
        IconStatistics.scroll_in_icons++;
    }

    void BuildWhatIsNear()
    {
        if (builtAt == Position) return;
        builtAt = Position;
        float top = -builtAt, bottom = top - view.ViewSize.Y, reach = QuendrixController.disableIconLazyLoad ? float.MaxValue : Ahead;
        for (int i = 0; i < parts.Count; i++)
        {
            float away = Math.Max(parts[i].Bottom - top, bottom - parts[i].Top);
            if (away < reach && !built.ContainsKey(i)) parts[i].Build(built[i] = new SceneObject("Part", content));
            else if (away - Behind > reach && built.Remove(i, out var gone)) gone.Destroy();
        }
    }
}
