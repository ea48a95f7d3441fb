namespace Quendrix;

public sealed partial class LessonScoreStars
{
    const float LargestMarker = 66;

    /// <summary>Another line is begun only when it makes the markers this much larger.</summary>
    const float GainOfLine = 1.25f;

    SceneObject? optionalTasksPanel;

    /// <summary>How far the optional tasks reach above the row; 0 without them.</summary>
    public float OptionalPanelHeight => optionalTasksPanel ? optionalTasksPanel.Get<BoxCollider>()!.Size.Y : 0;

    /// <summary>The thumbnail panel has no room for the optional tasks.</summary>
    public void ShowOptionalTasks(bool value)
    {
        if (optionalTasksPanel) optionalTasksPanel.Active = value;
    }

    public void CreateObj(bool pause, bool isOptPanel, Vec2 starsAreaSize)
    {
        var holder = new SceneObject("oScoreStars", Object);
        size = starsAreaSize;
        tasksHasStars = _LessonNavigation ? _LessonNavigation.GetTasksListForThumnails() : [];
        scoreStars = CreateMarkers(holder, tasksHasStars, starsAreaSize, OnScoreStarClick, out float side);
        if (scoreStars.Length > 0) AddPlate(holder, scoreStars, side);
        selector = UiSprites.CreateRounded("selector", holder, "circleR40", new Vec2(side, side) * 1.12f,
            ColorUtils.quendrixColors[QuendrixColors.Blue]);
        selector.Object.LocalPosition = new(0, 0, -0.5f);
        selector.Enabled = false;
        if (isOptPanel) CreateOptionalPanel(holder, starsAreaSize.WithY(LargestMarker + padding));
        SetScoreStar(tasksHasStars);
        SetPauseStar(pause || _pause);
        isLoaded = true;
    }

    void CreateOptionalPanel(SceneObject holder, Vec2 area)
    {
        var tasks = RunningLesson?.tasks ?? [];
        int[] optional = [.. Enumerable.Range(0, tasks.Length).Where(i => tasks[i] is { isOptional: true, isVisible: true })];
        if (optional.Length == 0) return;
        optionalTasksPanel = new SceneObject("optionalTasksPanel", holder) { LocalPosition = new(0, (size.Y + area.Y) / 2, 0) };
        optStars = CreateMarkers(optionalTasksPanel, optional, area.WithY(LargestMarker), OnOptionalScoreStarClick, out float side);
        optionalTasksPanel.Add<BoxCollider>().Size = AddPlate(optionalTasksPanel, optStars, side).WithY(area.Y);
    }

    /// <summary>Sets the markers off from the lesson's picture. Returns the size of the plate.</summary>
    static Vec2 AddPlate(SceneObject parent, ScoreMarker[] markers, float side)
    {
        var first = markers[0].Object.LocalPosition;
        var size = new Vec2(side - 2 * first.X + padding, side + 2 * first.Y + padding);
        UiSprites.CreateRounded("plate", parent, "circleR40", size, ColorUtils.Cream.WithAlpha(0.85f), (side + padding) / 2);
        return size;
    }

    static ScoreMarker[] CreateMarkers(SceneObject parent, int[] taskIdxs, Vec2 area, Action<int> onClick, out float side)
    {
        (int columns, side) = Grid(taskIdxs.Length, area);
        int lines = (taskIdxs.Length + columns - 1) / columns;
        var outline = RunningLesson?.starStyle == Lesson.InfoStyle.Dark ? ColorUtils.Ink : Color.White;
        var markers = new ScoreMarker[taskIdxs.Length];
        for (int i = 0; i < markers.Length; i++)
        {
            int line = i / columns, inLine = Math.Min(columns, markers.Length - line * columns);
            var place = new Vec2(i % columns - (inLine - 1) / 2f, (lines - 1) / 2f - line) * side;
            markers[i] = ScoreMarker.Create(parent, taskIdxs[i], place, side, outline);
            markers[i].Button.SubscribeOnButtonClick(onClick);
        }
        return markers;
    }

    static (int Columns, float Side) Grid(int count, Vec2 area)
    {
        (int Columns, float Side) best = (1, count == 0 ? LargestMarker : 0);
        for (int lines = 1; lines <= count; lines++)
        {
            int columns = (count + lines - 1) / lines;
            float side = Math.Min(LargestMarker, Math.Min(area.X / columns, area.Y / lines));
            if (side > best.Side * GainOfLine) best = (columns, side);
        }
        return best;
    }
}
