namespace Quendrix;

/// <summary>A letter on a tile that turns over when its word is right.</summary>
public sealed class LetterScript : Behaviour
{
    /// <summary>Turns to its solved face, at once unless a time is given.</summary>
    public void MarkDone(float seconds = 0, float delay = 0)
    {
        Object.Name = "lt_";
        if (seconds > 0) Object.TurnLocallyTo(WordScript.SolvedAngles, seconds).Delay(delay);
        else Object.LocalEulerAngles = WordScript.SolvedAngles;
    }
}
