namespace Quendrix.TaskScripts.SnakeGame;

/// <summary>Turns the snake by swipes and arrow keys.</summary>
public sealed class SnakeSteering(Snake snake)
{
    /// <summary>The squared length from which a move of the pointer is a swipe.</summary>
    const float MoveThreshold = 4000;

    static readonly (string Key, Direction Way)[] arrows =
        [("Up", Direction.N), ("Down", Direction.S), ("Left", Direction.W), ("Right", Direction.E)];

    Vec2? firstPos;
    bool canSpeedUp, hasSwiped;

    /// <summary>Reads this frame's input. True when the snake is to step at once: at a key, and at the end of a quick swipe.</summary>
    public bool Steer(Vec2 pointer)
    {
        if (InputS.GetMouseButtonDown(0)) (firstPos, canSpeedUp, hasSwiped) = (pointer, true, false);
        if (firstPos is not { } start) return arrows.Any(arrow => DeviceInput.KeyWentDown(arrow.Key) && snake.Turn(arrow.Way));

        var swipe = pointer - start;
        if (swipe.SquaredLength > MoveThreshold) hasSwiped = snake.Turn(DirectionOf(swipe));
        if (InputS.GetMouseButton(0)) return false;
        firstPos = null;
        return hasSwiped && canSpeedUp;
    }

    /// <summary>A swipe is measured anew after each step.</summary>
    public void OnStep(Vec2 pointer)
    {
        if (firstPos is not null) firstPos = pointer;
        canSpeedUp = false;
    }

    static Direction DirectionOf(Vec2 swipe) =>
        Math.Abs(swipe.X) > Math.Abs(swipe.Y) ? swipe.X > 0 ? Direction.E : Direction.W : swipe.Y > 0 ? Direction.N : Direction.S;
}
