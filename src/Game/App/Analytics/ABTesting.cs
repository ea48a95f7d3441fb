using System.Globalization;

namespace Quendrix;

/// <summary>
/// Puts the user into one group of each experiment that the feature file lists as "control.1,variant.3": the numbers are
/// shares. The key of the user's session decides, so the group stays the same. Nothing in the game depends on it.
/// </summary>
public static class ABTesting
{
    const int FramesToWait = 299;

    /// <summary>Its members are not reported.</summary>
    const string FreeGroup = "free";

    static Sequence? assignment;

    /// <summary>For analytics: "1/2, 3/4" and "colours_control, sounds_variant".</summary>
    public static string abExpBucket { get; private set; } = "";
    public static string abExpExposure { get; private set; } = "";

    /// <summary>As soon as there is a session.</summary>
    public static void SetABtestingExperiments()
    {
        if (!AppConfig.disableABtest && assignment is not { IsRunning: true }) assignment = QuendrixController.mainScript.StartSequence(Assign());
    }

    static IEnumerator<Wait> Assign()
    {
        yield return Wait.UntilFrames(() => !string.IsNullOrEmpty(Settings.SessionKey) && Features.tABexperiment != null, FramesToWait);
        SetABExperiments(Settings.SessionKey ?? "");
    }

    /// <param name="uId">Hexadecimal digits.</param>
    public static void SetABExperiments(string uId)
    {
        if (uId == "" || !uId.All(char.IsAsciiHexDigit) || Features.tABexperiment is not { } experiments) return;
        int sum = uId.Sum(digit => Convert.ToInt32(digit.ToString(), 16));
        var buckets = new List<string>();
        var exposures = new List<string>();
        foreach (var (name, text) in experiments)
        {
            var groups = text.Split(',').Select(ReadGroup).ToList();
            int total = groups.Sum(group => group.Share);
            // As the makers' own statistics do it: even for powers of two only.
            int bucket = sum & (total - 1), end = 0;
            string group = groups.Find(group => bucket < (end += group.Share)).Name ?? "";
            if (group == FreeGroup) continue;
            if (!buckets.Exists(entry => entry.EndsWith($"/{total}", StringComparison.Ordinal))) buckets.Add($"{bucket}/{total}");
            exposures.Add($"{name}_{group}");
        }
        abExpBucket = string.Join(", ", buckets);
        abExpExposure = string.Join(", ", exposures);
    }

    static (string? Name, int Share) ReadGroup(string text)
    {
        var parts = text.Split('.');
        return (parts[0], parts.Length > 1 && int.TryParse(parts[1], CultureInfo.InvariantCulture, out int share) ? share : 0);
    }
}
