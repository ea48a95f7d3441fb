namespace Quendrix;

/// <summary>A row of stars to rate a lesson with. So far it has no stars, only its size.</summary>
public partial class Rating : QuendrixController
{
    public Vec2 size;
}
