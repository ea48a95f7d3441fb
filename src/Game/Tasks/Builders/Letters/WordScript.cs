namespace Quendrix;

/// <summary>A word on a tile that is put in its place among others.</summary>
public class WordScript : Behaviour
{
    const float TurnSeconds = 2 / 3f;

    /// <summary>The rotation that shows the solved face: a quarter turn about x.</summary>
    public static readonly Vec3 SolvedAngles = new(270, 0, 0);

    /// <summary>Turns the tile to its solved face with an animation.</summary>
    public void TurnOver() => Object.TurnLocallyTo(SolvedAngles, TurnSeconds).Ease(Ease.Linear);

    /// <summary>Shows its solved face from now on, and can't be dragged any more.</summary>
    public void MarkDone()
    {
        Object.LocalRotation *= Rotation.FromEuler(SolvedAngles);
        Object.Name = "lt_";
    }
}
