namespace Quendrix.TaskScripts.SnakeGame;

/// <summary>How the snake moves on its grid. Column 0 is at the left, row 0 at the top.</summary>
public sealed class Snake(int columns, int rows)
{
    bool isGrowing;
    Direction prevDirection = Direction.Z;

    public (int X, int Y) Head { get; private set; } = (columns / 5, rows / 2);
    public Direction Heading { get; private set; } = Direction.E;

    /// <summary>The cells behind the head, the tail's end first.</summary>
    public List<(int X, int Y)> Body { get; } = [];

    /// <summary>The newest letter first; the tail's end carries it.</summary>
    public string EatenLetters { get; private set; } = "";
    public int Steps { get; private set; }

    /// <summary>A turn back, into a wall or into the body is refused.</summary>
    public bool Turn(Direction to)
    {
        if (to == Opposite(prevDirection) || !CanEnter(Ahead(to))) return false;
        Heading = to;
        return true;
    }

    /// <summary>One step, to a side when the way is blocked. False when the snake is stuck or has bitten itself.</summary>
    public bool Move()
    {
        var right = RightOf(Heading);
        if (!CanEnter(Ahead(Heading)) && !Turn(right) && !Turn(Opposite(right))) return false;
        Body.Add(Head);
        if (!isGrowing) Body.RemoveAt(0);
        (Head, prevDirection, isGrowing) = (Ahead(Heading), Heading, false);
        Steps++;
        return !Body.Contains(Head);
    }

    /// <summary>The body grows with the next step.</summary>
    public void Eat(char letter) => (EatenLetters, isGrowing) = (letter + EatenLetters, true);

    public void CutInHalf() => Body.RemoveRange(0, Body.Count / 2);

    /// <summary>The tail's end may be entered, since it moves on in the same step.</summary>
    bool CanEnter((int X, int Y) cell) => cell.X >= 0 && cell.X < columns && cell.Y >= 0 && cell.Y < rows && Body.IndexOf(cell) <= 0;

    (int X, int Y) Ahead(Direction way) => way switch
    {
        Direction.N => (Head.X, Head.Y - 1),
        Direction.S => (Head.X, Head.Y + 1),
        Direction.W => (Head.X - 1, Head.Y),
        _ => (Head.X + 1, Head.Y),
    };

    static Direction RightOf(Direction way) => way switch
    {
        Direction.N => Direction.E,
        Direction.E => Direction.S,
        Direction.S => Direction.W,
        Direction.W => Direction.N,
        _ => Direction.Z,
    };

    static Direction Opposite(Direction way) => RightOf(RightOf(way));
}
