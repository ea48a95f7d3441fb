namespace Quendrix.Brivo2d;

public class ClimbDetails
{
    public bool allowClimbing = true;
    /// <summary>Swimming goes by it too.</summary>
    public float speed = 2.5f;
}
