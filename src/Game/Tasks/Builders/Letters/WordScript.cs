namespace Quendrix;

/// <summary>A word on a tile that is put in its place among others. It knows which other tiles it touches.</summary>
public class WordScript : Behaviour
{
    const float TurnSeconds = 2 / 3f;

    /// <summary>The rotation that shows the solved face: a quarter turn about x.</summary>
    public static readonly Vec3 SolvedAngles = new(270, 0, 0);

    // Kept by the task.
    public int inxWord, iMarkGroup = -1;
    public bool Dragged;

    /// <summary>True when the word was given or is solved.</summary>
    public bool isMarkDef { get; private set; }

    public List<SceneObject> listCollisionObjs { get; } = [];

    public void ClearListColl() => listCollisionObjs.Clear();

    /// <summary>Turns the tile to its solved face with an animation.</summary>
    public void TurnOver() => Object.TurnLocallyTo(SolvedAngles, TurnSeconds).Ease(Ease.Linear);

    /// <summary>Shows its solved face from now on, and can't be dragged any more.</summary>
    public void MarkDone()
    {
        Object.LocalRotation *= Rotation.FromEuler(SolvedAngles);
        Object.Name = "lt_";
        isMarkDef = true;
    }

    protected override void OnOverlapEnter(Collider other)
    {
        if (other.Object.Name != Object.Name && !listCollisionObjs.Contains(other.Object)) listCollisionObjs.Add(other.Object);
    }

    protected override void OnOverlapLeave(Collider other) => listCollisionObjs.Remove(other.Object);
}
