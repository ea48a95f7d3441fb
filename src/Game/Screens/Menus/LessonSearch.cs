/*
 * Filters the published lessons by the typed text and shows them in a virtual list. OnUpdate
 * compares the field with the last search on each update and refills the page when it differs.
 * Fill only finds the lessons and reserves the height; OnUpdate then creates the rows near the
 * view and destroys the others. The dictionary of shown rows ties the two together and must match
 * the rows that exist.
 */
namespace Quendrix;

/// <summary>
/// A text field above the lessons whose title or Bible passages contain what is typed. A tap leads to the lesson's icon at home.
/// </summary>
public class LessonSearch : MenuScreen
{
    public const string SceneName = "LessonsListScene";
    const float FieldHeight = 60, Step = RowHeight + RowGap;

    /// <summary>By their place in the list. Only those in sight exist: there may be thousands.</summary>
    readonly Dictionary<int, SceneObject> shown = [];

    /// <summary>
    /// Gathered once for each screen, so typing only filters this array. Distinct is needed because
    /// a lesson may stand in several groups and would be listed twice.
    /// </summary>
    readonly Lesson[] lessons = [.. ListPlan.VisibleGroups().SelectMany(group => group.Lessons).Where(lesson => lesson.published).Distinct()];
    Lesson[] found = [];
    QenInputText field = null!;
    string wanted = "";

    public static void Open()
    {
        HomeScene.HideScene(true);
        LoadTextScene(SceneName, Localization.Translate(SceneName), [], isSearch: true);
    }

    public static LessonSearch Create(string name, string title)
    {
        var screen = new SceneObject(name, objectsTrf).Add<LessonSearch>();
        screen.Build(title, ButtonTypes.Backward, FieldHeight + RowGap);
        screen.AddField();
        return screen;
    }

    public override void GoBack() => CloseOverlay(SceneName);

    protected override void Fill()
    {
        // Rows from the former search must be forgotten, or OnUpdate would take their indexes for
        // rows of the new result and not create them.
        shown.Clear();
        found = Array.FindAll(lessons, lesson => SearchWords.Finds(wanted, $"{lesson.title} {PassagesOf(lesson)}"));
        // Reserves room for all rows without creating any, so that the scroller has its full
        // length. The last row needs no gap below it.
        if (found.Length == 0) AddParagraph("\n" + Localization.Translate("nothingFound"), 28, TextAlignment.UpperCenter);
        else NextRow(found.Length * Step - RowGap);
    }

    protected override void OnUpdate()
    {
        field.UpdateInputText();
        // Trimmed, so that a space typed at the end does not start the search again and throw the
        // list back to the top.
        if (field.allText1.Trim() != wanted)
        {
            wanted = field.allText1.Trim();
            Refill(fromTop: true);
        }
        // One row is kept above the view and some below. With a step of 80, a scroll of 400 and a
        // view of 600, first is 5 - 1 = 4 and last is 4 + 7 + 2 = 13. With nothing found last is
        // -1, and no row is made.
        int first = Math.Max(0, (int)(scroller!.Position.Y / Step) - 1),
            last = Math.Min(found.Length - 1, first + (int)(scrollViewSize.Y / Step) + 2);
        // The keys are copied first, because the loop removes from the dictionary that it walks
        // through.
        foreach (int i in shown.Keys.Where(i => i < first || i > last).ToArray())
            if (shown.Remove(i, out var row)) row.Destroy();
        // The row's middle follows from its index alone: with a step of 80, row 0 is at -40 and
        // row 3 at -280.
        for (int i = first; i <= last; i++)
            if (!shown.ContainsKey(i)) shown[i] = AddRow(found[i], -(i + 0.5f) * Step);
    }

    static string PassagesOf(Lesson lesson) => string.Join(", ", lesson.bibleRefs);

    void AddField()
    {
        field = QenInputText.CreateNewObj("SearchField", Object, new(RowWidth, FieldHeight),
            new(0, titleBottomYPos + RowGap + FieldHeight, -4 * padding),
            TextAlignment.MiddleLeft);
        field.SetColorScheme(ColorUtils.quendrixColors[QuendrixColors.TextDefault], ColorUtils.Sand, ColorUtils.Sand);
        (field.DummyText, field.CharCountMax) = (Localization.Translate("SearchLessonsDummyText"), 40);
        field.Select();
    }

    SceneObject AddRow(Lesson lesson, float y)
    {
        const float side = RowHeight - 18;
        var row = TaskUtils.CreatePanel(Rows, new(0, y, 0), new(RowWidth, RowHeight), 0.7f, QuendrixColors.White).Object;
        IconPicture.Create(row, lesson, new(side / 2 + 10 - RowWidth / 2, 2, -0.5f), side).Show(0, Color.White);
        // Leaves the texts 14 to the right of the picture and 12 from the row's right edge.
        float width = RowWidth - side - 36, x = side / 2 + 6;
        var name = UTextCreate.CreateFitted(row, "Title", lesson.title, new(width, 32), new(x, 15, -1), 26, style: FontStyle.Bold);
        var passages = UTextCreate.CreateFitted(row, "Passages", PassagesOf(lesson), new(width, 24), new(x, -13, -1), 18);
        name.alignment = passages.alignment = TextAlignment.MiddleLeft;
        var button = row.Add<ButtonS>();
        button.OnClickScaleValue = 1.03f;
        button.Named($"Found {lesson.number}", () =>
        {
            // Home has to be loaded before its instance is used, and scrolled before attention is
            // drawn to the icon.
            LoadHome(forceNotLoadSysScene: true);
            HomeScene.Instance.ScrollToLessonIconByLessId(lesson.number, isAnimated: false);
            HomeScene.Instance.List?.DrawAttentionTo(lesson);
        });
        return row;
    }
}
