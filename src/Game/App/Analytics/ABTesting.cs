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

    /// <summary>A group and its share of the users.</summary>
    public record struct ExpGroup(string name, int bucketsCount);

    /// <param name="userBucketNum">The user's number among as many as the groups have shares.</param>
    /// <param name="exposure">The user's group; empty when the number belongs to none.</param>
    public record ABexperiment(string name, ExpGroup[] groups, int userBucketNum, int bucketsTotal, string exposure);

    public static ABexperiment[] expirements { get; private set; } = [];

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
        expirements = [.. experiments.Select(experiment => PutUser(sum, experiment.Key, experiment.Value))];
        var reported = expirements.Where(experiment => experiment.exposure != FreeGroup).ToList();
        abExpBucket = string.Join(", ", reported.Select(experiment => $"{experiment.userBucketNum}/{experiment.bucketsTotal}").Distinct());
        abExpExposure = string.Join(", ", reported.Select(experiment => $"{experiment.name}_{experiment.exposure}"));
    }

    static ABexperiment PutUser(int sum, string name, string text)
    {
        ExpGroup[] groups = [.. text.Split(',').Select(ReadGroup)];
        int total = groups.Sum(group => group.bucketsCount);
        // As the makers' own statistics do it: even for powers of two only.
        int bucket = sum & (total - 1), end = 0;
        return new(name, groups, bucket, total, Array.Find(groups, group => bucket < (end += group.bucketsCount)).name ?? "");
    }

    static ExpGroup ReadGroup(string text)
    {
        var parts = text.Split('.');
        return new(parts[0], parts.Length > 1 && int.TryParse(parts[1], CultureInfo.InvariantCulture, out int share) ? share : 0);
    }
}
