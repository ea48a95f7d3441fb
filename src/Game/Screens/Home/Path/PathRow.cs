namespace Quendrix;

/// <summary>One sweep of the path: down from the row above in two bends, then across the screen with the lessons on it.</summary>
/// <param name="Y">Of the way across.</param>
/// <param name="Top">Of the way across in the row above.</param>
/// <param name="Heading">1 when it leads to the right, else -1.</param>
/// <param name="Half">Half the length of the way across.</param>
/// <param name="Begins">The group that begins here, behind a river or below the horizon.</param>
sealed record PathRow(int Index, float Y, float Top, int Heading, float Half, Land Land, ListPlan.Place[] Places, ListPlan.Group? Begins)
{
    public const float Radius = 140, Breadth = 72;
    public static readonly Vec2 BannerSize = new(340, 92);

    /// <summary>Of the way down.</summary>
    public float SideX => -Heading * (Half + Radius);

    public float RiverY => Top - 206;

    public Vec2 Banner => new(Half < Radius ? Heading * 42 : 0, Y + 168);

    /// <summary>Where the path begins, in the first row.</summary>
    public Vec2 House => new(SideX + Heading * 8, Y + Radius + 44);

    /// <summary>Where the path ends, in the last row, which has no lessons.</summary>
    public Vec2 Village => new(Heading * (Half - 10), Y + 22);

    /// <summary>Where no scenery may stand.</summary>
    public IEnumerable<Rect> Taken(float screenWidth)
    {
        const int steps = 7;
        yield return Rect.FromCenter(new(0, Y), new(2 * Half, Breadth));
        yield return Rect.FromCenter(new(SideX, (Top + Y) / 2), new(Breadth, Top - Y - 2 * Radius));
        for (int i = 0; i <= steps; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 2 / steps);
            float x = -Heading * (Half + Radius * sin), down = Radius * (1 - cos);
            yield return Rect.FromCenter(new(x, Top - down), new Vec2(Breadth, Breadth) * 0.85f);
            yield return Rect.FromCenter(new(x, Y + down), new Vec2(Breadth, Breadth) * 0.85f);
        }
        foreach (var place in Places)
        {
            yield return Rect.FromCenter(place.Middle + new Vec2(0, -12),
                new(LessonIconController.Width, LessonIconController.Above + LessonIconController.Below + 10));
            yield return Rect.FromCenter(place.Stand + new Vec2(0, 60), new(70, 120));
        }
        if (Places.Length == 0) yield return Rect.FromCenter(Village, new(190, 150));
        if (Begins is null) yield break;
        yield return Rect.FromCenter(Banner, BannerSize);
        yield return Index == 0 ? Rect.FromCenter(House, new(130, 130)) : Rect.FromCenter(new(0, RiverY), new(screenWidth, 130));
    }
}
