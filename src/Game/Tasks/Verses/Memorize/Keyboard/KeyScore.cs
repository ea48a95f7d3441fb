namespace Quendrix.TaskScripts;

/// <summary>The running reward of the keyboard view. Two top keys in a row triple the next right letter; a wrong one costs a point.</summary>
public sealed class KeyScore
{
    const int Triple = 3, TopPoints = 11, MostPoints = 12;

    int multiplier = 1;

    public int Diamonds { get; private set; }

    /// <summary>True when the last letter was worth enough to build a run.</summary>
    public bool IsRunning => multiplier > 1;

    /// <summary>Goes on from a stored reward, which can't be more than its letters could earn. A run is not carried over.</summary>
    public void Restore(int diamonds, int letters) =>
        (Diamonds, multiplier) = (Math.Clamp(diamonds, 0, Math.Max(0, letters) * Triple * MostPoints), 1);

    /// <returns>The text that rises from the key.</returns>
    public string Right(int points)
    {
        string text = $"{points}";
        if (multiplier == Triple) (points, multiplier, text) = (Triple * points, 1, $"{Triple}X{text}");
        Diamonds += points;
        multiplier = points >= TopPoints ? multiplier + 1 : 1;
        return text;
    }

    /// <returns>The text that rises from the key; empty when there was nothing to lose.</returns>
    public string Wrong()
    {
        if (Diamonds == 0) return "";
        (Diamonds, multiplier) = (Diamonds - 1, 1);
        return "-1";
    }
}
