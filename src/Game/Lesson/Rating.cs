namespace Quendrix;

/// <summary>A row of stars to rate a lesson with.</summary>
public partial class Rating : QuendrixController
{
    public Vec2 size;
}
