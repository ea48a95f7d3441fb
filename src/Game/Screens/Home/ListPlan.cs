namespace Quendrix;

/// <summary>
/// Where everything of a list of lessons lies, before any of it is built. Heights are in the list: 0 at its beginning, and
/// less below it.
/// </summary>
public class ListPlan
{
    public record Group(string Title, string Subtitle, Lesson[] Lessons, Lesson.TagProp? Tag = null);

    /// <param name="Stand">Where the avatar waits for this lesson.</param>
    public record Place(Lesson Lesson, Vec2 Middle, float Scale = 1, Vec2 Stand = default)
    {
        /// <summary>The avatar stops here; it passes albums and lessons that are not out yet.</summary>
        public bool IsOnTheWay => !Lesson.isSynthetic && LessonLocks.IsOnTheWay(Lesson);
    }

    /// <summary>A strip of the list that exists only while it is near the screen.</summary>
    public record Part(float Top, float Bottom, Action<SceneObject> Build);

    public List<Place> Places { get; } = [];

    /// <summary>All but the icons.</summary>
    public List<Part> Parts { get; } = [];

    public List<float> GroupTops { get; } = [];

    public float Height { get; protected set; }

    /// <summary>Where the avatar stands when every lesson is done; null in a list without an avatar.</summary>
    public Vec2? Goal { get; protected set; }

    /// <summary>The groups of the catalogue that have something to show.</summary>
    public static Group[] VisibleGroups() =>
    [
        .. from tag in Lesson.GetSortedTagsProp()
           let lessons = Visible(tag.lessonIds)
           where lessons.Length > 0
           select new Group(Words(tag.title, tag.titleKey), Words(tag.subtitle, tag.subtitleKey), lessons, tag),
    ];

    public static Lesson[] Visible(IEnumerable<int> numbers) =>
        [.. numbers.Select(Lesson.GetLessonByNumber).OfType<Lesson>().Where(lesson => lesson.IsVisible)];

    static string Words(string text, string key) => text != "" || key == "" ? text : Localization.Translate(key);

    /// <summary>The title above the subtitle, around the origin of the parent.</summary>
    protected static void AddHeading(SceneObject parent, Group group, float width)
    {
        UTextCreate.CreateFitted(parent, "Title", group.Title, new(width, 42), new(0, group.Subtitle == "" ? 0 : 13, -0.1f), 34,
            style: FontStyle.Bold);
        UTextCreate.CreateFitted(parent, "Subtitle", group.Subtitle, new(width, 26), new(0, -18, -0.1f), 19);
    }
}
