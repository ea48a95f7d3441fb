/*
 * Follows a snake from step to step: ShowStep matches the number of segments to the body and sends
 * head and segments gliding to their cells. TurnHead can also be called alone, to show a turn
 * before the step is made. OnLateFrame ties the links to the moving parts in each frame, which
 * works on local positions because all parts hang on the same object.
 */
namespace Quendrix.TaskScripts.SnakeGame;

/// <summary>Shows the <see cref="Snake"/>: a head and a chain of segments with letters, which glide from cell to cell.</summary>
public sealed class SnakeFigure : Behaviour
{
    const float GlideSeconds = 0.16f, HeadDepth = -5, SegmentDepth = -3, LinkDepth = -2, Tilt = 60;

    static readonly Color bodyColor = Color.Parse("F08DB0"), letterColor = ColorUtils.Ink;

    /// <summary>The segments from the neck to the tail, each with its link to the one before.</summary>
    readonly List<(SceneObject Object, IQenText Letter, Line Link)> segments = [];
    Snake snake = null!;
    SnakeField field = null!;
    Sprite head = null!;

    public SceneObject Head => head.Object;

    public static SnakeFigure Create(SnakeField field, Snake snake)
    {
        var figure = new SceneObject("Snake", field.Object).Add<SnakeFigure>();
        (figure.snake, figure.field) = (snake, field);
        figure.head = TaskUtils.CreateSpriteFromCollection("Head", figure.Object, Vec2.One * (1.35f * field.CellSize), SnakeField.Art, "head");
        figure.Head.LocalPosition = ((Vec3)field.PlaceOf(snake.Head)).WithZ(HeadDepth);
        figure.TurnHead();
        return figure;
    }

    /// <summary>The head is drawn facing left. It is mirrored for the right, and tilted for up and down.</summary>
    public void TurnHead()
    {
        // Up and down leave the last mirroring as it is, and the tilt takes its sign from it: a
        // snake that turns from right to up tilts by +60, one that turns from left to up by -60.
        if (snake.Heading is Direction.W or Direction.E) head.FlipX = snake.Heading == Direction.E;
        float tilt = snake.Heading switch { Direction.N => -Tilt, Direction.S => Tilt, _ => 0 };
        Head.TurnLocallyTo(new(0, 0, head.FlipX ? -tilt : tilt), GlideSeconds);
    }

    public void ShowStep()
    {
        // The turn is repeated here because Move may have chosen a side by itself when the way was
        // blocked.
        TurnHead();
        Head.MoveLocallyTo(field.PlaceOf(snake.Head), GlideSeconds);
        while (segments.Count < snake.Body.Count) AddSegment();
        while (segments.Count > snake.Body.Count) RemoveSegment();
        foreach (var (i, segment) in segments.Index())
        {
            // Segments run from the neck, Body from the tail's end: of 3 segments, segment 0 takes
            // Body[2]. With "CBA" as the eaten letters, the neck shows A and the tail's end C. The
            // index stays in range because the body grows by at most one cell for each eaten
            // letter.
            int fromTail = segments.Count - 1 - i;
            segment.Object.MoveLocallyTo(field.PlaceOf(snake.Body[fromTail]), GlideSeconds);
            segment.Letter.text = $"{snake.EatenLetters[fromTail]}";
        }
    }

    void AddSegment()
    {
        var segment = TaskUtils.CreateSpriteFromCollection("segment", Object, Vec2.One * field.CellSize, SnakeField.Art, "segment").Object;
        // After a growing step, Body[0] is the cell that the tail's end has kept, so the new
        // segment appears in its place.
        segment.LocalPosition = ((Vec3)field.PlaceOf(snake.Body[0])).WithZ(SegmentDepth);
        var link = Line.Create("link", Object, [], 0.55f * field.CellSize, bodyColor);
        link.Object.LocalPosition = new(0, 0, LinkDepth);
        segments.Add((segment, field.AddLetter(segment, "", letterColor), link));
    }

    void RemoveSegment()
    {
        var (segment, _, link) = segments[^1];
        // Leaving the list first keeps ShowStep and OnLateFrame away from a segment that is still
        // shrinking. Its link goes at once, since nothing would move it any more.
        segments.RemoveAt(segments.Count - 1);
        link.Object.Destroy();
        segment.ScaleTo(0, 2 * GlideSeconds).Then(segment.Destroy);
    }

    protected override void OnLateFrame()
    {
        Vec2 before = Head.LocalPosition;
        foreach (var (segment, _, link) in segments)
        {
            Vec2[] ends = [before, segment.LocalPosition];
            if (!link.Points.SequenceEqual(ends)) link.Points = ends;
            before = segment.LocalPosition;
        }
    }
}
