namespace Quendrix;

/// <summary>
/// A letter on a tile, of a word or of two that cross. When another one of its word is dragged over it, it says so, and the
/// task makes room: each tile has a small collider in it that is named "check" and the word's number.
/// </summary>
public class LetterScript : Behaviour
{
    // Kept by the task.
    public int inxWord, inxWord2, inxWordGroup, inxLetter, inxLetter2;
    public float StartXpos, StartYpos, StartZpos, stepLetter;
    public string correctLetter = "", letterStr = "";
    public bool isSelected, Dragged;

    /// <summary>True while a dragged letter overlaps this one.</summary>
    public bool bCollision;

    /// <summary>Shows its solved face from now on, and can't be dragged any more.</summary>
    public void MarkDone()
    {
        Object.LocalRotation *= Rotation.FromEuler(WordScript.SolvedAngles);
        Object.Name = "lt_";
    }

    protected override void OnOverlapEnter(Collider other) => bCollision |= LetterOf(other) is { Dragged: true };
    protected override void OnOverlapStay(Collider other) => bCollision |= LetterOf(other) is { Dragged: true };

    protected override void OnOverlapLeave(Collider other)
    {
        if (LetterOf(other) is { } letter) letter.bCollision = false;
    }

    /// <summary>Null for what is no other letter of this word.</summary>
    LetterScript? LetterOf(Collider other) =>
        other.Object.Name == "check" + inxWord && other.Object.GetAbove<LetterScript>() is { } letter && letter != this ? letter : null;
}
