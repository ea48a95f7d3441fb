namespace Quendrix.Brivo2d;

public class SlopeDetails
{
    /// <summary>How far the feet look below themselves.</summary>
    public float slopeLookAhead = 0.5f;
    /// <summary>So far above the ground still counts as standing.</summary>
    public float groundError = 0.05f;
}
