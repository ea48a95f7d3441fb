namespace Quendrix.Painting;

/// <summary>The pixels of a straight line, both ends included, for <c>foreach</c>. It allocates nothing.</summary>
struct LineWalk(int x0, int y0, int x1, int y1)
{
    readonly int dx = Math.Abs(x1 - x0), dy = Math.Abs(y1 - y0), stepX = x0 < x1 ? 1 : -1, stepY = y0 < y1 ? 1 : -1;
    int x = x0, y = y0, error = Math.Abs(x1 - x0) - Math.Abs(y1 - y0);
    bool hasBegun;

    public readonly (int X, int Y) Current => (x, y);

    public readonly LineWalk GetEnumerator() => this;

    public bool MoveNext()
    {
        if (!hasBegun) return hasBegun = true;
        if (x == x1 && y == y1) return false;
        int twice = 2 * error;
        if (twice > -dy) (error, x) = (error - dy, x + stepX);
        if (twice < dx) (error, y) = (error + dx, y + stepY);
        return true;
    }
}
