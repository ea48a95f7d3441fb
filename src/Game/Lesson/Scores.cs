namespace Quendrix;

/// <summary>What the child has earned.</summary>
public static partial class Scores
{
    /// <summary>Diamonds, of all languages together.</summary>
    public static int TotalAdditionalScores { get; set; }
}
