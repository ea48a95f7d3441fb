namespace Quendrix.Brivo2d;

public class ClimbDetails
{
    public bool allowClimbing = true;
    /// <summary>The speed of climbing and of swimming.</summary>
    public float speed = 2.5f;
}
