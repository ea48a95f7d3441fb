namespace Quendrix;

/// <summary>What the child has earned.</summary>
public static partial class Scores
{
    /// <summary>Diamonds, of all languages together.</summary>
    public static int TotalAdditionalScores { get; set; }

    /// <summary>Stars, of all languages together.</summary>
    public static int TotalScores { get; set; }

    /// <summary>Brings scores over from the results of older versions. So far there are none.</summary>
    /// <param name="isScoresMigrate">Else only what a mistake in the levels spoiled.</param>
    public static IEnumerator<Wait> MigrateAllFromLessons(bool isScoresMigrate)
    {
        yield break;
    }
}
