namespace Quendrix;

/// <summary>The list on the home screen: groups below each other, their lessons beside each other.</summary>
public partial class HomeScene
{
    const float HeadingHeight = 84, LargestCard = 400, SmallestCard = 200;

    /// <summary>The list goes on behind the hill, so that its end isn't seen.</summary>
    const float BehindHill = 80;

    static float Gap => 1.5f * padding;

    /// <summary>Of the lessons that were in sight last, by path: nothing blinks when the list is made anew.</summary>
    static Dictionary<string, Picture> icons = [];

    /// <summary>The list, or why there is none.</summary>
    SceneObject? content;

    /// <summary>Takes the place of those that are shown.</summary>
    void ShowLessons()
    {
        bool wasHidden = !Object.IsActive;
        Object.Active = true;
        Remember();
        if (content) content!.Destroy();
        content = CreateList() ?? AddRetry();
        foreach (var card in content.GetAllBelow<LessonCard>()) card.Icon = icons.GetValueOrDefault(card.IconPath);
        Object.Active = !wasHidden;
    }

    /// <summary>The next list begins where the child left this one.</summary>
    void Remember()
    {
        if (!scroller) return;
        Settings.LessonIconScrollPosY = scroller!.Position.Y;
        icons = content!.GetAllBelow<LessonCard>(inactiveToo: true).Where(card => card is { Icon: not null, IsNearScreen: true })
            .DistinctBy(card => card.IconPath).ToDictionary(card => card.IconPath, card => card.Icon!);
    }

    /// <summary>Null without lessons.</summary>
    SceneObject? CreateList()
    {
        var groups = Lesson.GetSortedTagsProp()
            .Select(group => (Heading: group, Lessons: group.lessonIds.Select(Lesson.GetLessonByNumber).OfType<Lesson>().Where(lesson => lesson.IsVisible).ToArray()))
            .Where(group => group.Lessons.Length > 0).ToArray();
        if (groups.Length == 0) return null;
        float top = Size.Y / 2 - 2 * padding, room = top - HillHeight + ScreenHeight / 2;
        var list = new SceneObject("Lessons", Object) { LocalPosition = new(0, top, -2) };
        var (columns, width) = Arrange([.. groups.Select(group => group.Lessons.Length)], new(0.92f * Size.X, room));
        var step = new Vec2(width + Gap, width + LessonCard.TitleHeight + Gap);
        float y = 0;
        foreach (var (heading, lessons) in groups)
        {
            AddHeading(list, heading, y);
            y -= HeadingHeight;
            foreach (var row in lessons.Chunk(columns))
            {
                for (int i = 0; i < row.Length; i++)
                    LessonCard.Create(list, row[i], new((i - (row.Length - 1) / 2f) * step.X, y - (step.Y - Gap) / 2, 0), width);
                y -= step.Y;
            }
        }
        AddScroller(list, new(Size.X, room + BehindHill), isBotProtect: true, contentExt: -y > room ? BehindHill : 0);
        ScroolToPos(-Settings.LessonIconScrollPosY - viewHeight / 2);
        return list;
    }

    /// <summary>As large as they can be while all are seen at once. When there are too many for that, as large as on a phone or a little larger.</summary>
    /// <param name="counts">Of the lessons in each group.</param>
    internal static (int Columns, float Width) Arrange(int[] counts, Vec2 room)
    {
        var (columns, width) = Enumerable.Range(1, counts.Max()).Select(columns => (columns, Largest(columns))).MaxBy(choice => choice.Item2);
        if (width >= SmallestCard) return (columns, Math.Min(width, LargestCard));
        float wanted = 226 * Math.Clamp(ScreenWidth / 750, 1, 1.45f);
        columns = Math.Max(1, (int)MathF.Round(room.X / (wanted + Gap)));
        return (columns, room.X / columns - Gap);

        float Largest(int columns)
        {
            int rows = counts.Sum(count => (count + columns - 1) / columns);
            return Math.Min(room.X / columns, (room.Y - counts.Length * HeadingHeight) / rows - LessonCard.TitleHeight) - Gap;
        }
    }

    static void AddHeading(SceneObject list, Lesson.TagProp group, float y)
    {
        AddLine("Title", group.title != "" ? group.title : Localization.Translate(group.titleKey), 40, y - 20, FontStyle.Bold);
        AddLine("Subtitle", group.subtitle != "" ? group.subtitle : Localization.Translate(group.subtitleKey), 23, y - 54, FontStyle.Normal);

        void AddLine(string name, string words, int size, float at, FontStyle style)
        {
            var text = UTextCreate.CreateUiTextGO(list, name);
            text.Init(new(0.86f * ScreenWidth, 1.2f * size), 10, size, ColorUtils.quendrixColors[QuendrixColors.TextDefault], words, pivot: new(0.5f, 0.5f));
            text.fontStyle = style;
            text.gameObj.LocalPosition = new(0, at, -1);
        }
    }

    /// <summary>Brings its picture to the middle, if the child has the lesson.</summary>
    public void ScrollToLesson(int number)
    {
        if (content!.GetAllBelow<LessonCard>().FirstOrDefault(card => card.Object.Name == $"Lesson {number}") is { } card) ScroolToPos(card.Object.LocalPosition.Y);
    }
}
