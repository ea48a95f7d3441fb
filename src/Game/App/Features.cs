namespace Quendrix;

/// <summary>What the makers tune without a new version: switches, numbers and texts of the feature file.</summary>
public static class Features
{
    /// <summary>In diamonds.</summary>
    public const int LargestReward = 10_000;

    public static bool showBonusPanel;
    public static int scoreToShareColoring = 50;
    public static string mustUpdateVersionString = "", mustUpdateVersExactlyString = "";
    public static string currentVersionString = "", currentDevVersionString = "";
    public static int[]? outOfOrderLessons, highlightedLessons;
    public static string highlightedLessonsColor = "#93E88F";

    /// <summary>The highest age of each level.</summary>
    public static int[]? levelMaxAge;
    public static int difficultyLevels = 4;
    public static int difficultyLevelsWithUniversal => difficultyLevels + (Settings.ShowUniversalLevel ? 1 : 0);

    // By level, in diamonds and seconds.
    public static int[]? handHintCost, firstLetterHintCost, firstLetterHintTime;

    /// <summary>How often the hand and the hint come by themselves, by the kind of task.</summary>
    public static Dictionary<string, int> taskTypesForHand = [], taskTypesForHint = [];

    public static Dictionary<string, string>? tABexperiment;
    public static float minGpuSpeedFor1536 = 30, minGpuSpeedFor768 = 61, minGpuSpeedForReadPixels = 150;
    public static int welcomeback_reward = 100;

    public static HashSet<string> flags = [];
    public static Dictionary<string, int> numbers = [];
    public static Dictionary<string, string> strings = [];

    /// <summary>Applies a feature file; a missing or broken one is replaced by the one that ships with the game.</summary>
    public static bool Init(string addJsonStr)
    {
        if (addJsonStr != "" && TryApply(addJsonStr)) return true;
        if (TryApply(Assets.Text("texts/additional_data") ?? "")) return true;
        Dbg.LogWarning("Preloaded Features init JSON Parse crashed!!!");
        return false;
    }

    public static bool HasFlag(string flag) => Variants(flag).Any(flags.Contains);

    public static int GetInt(string key, int defaultValue) =>
        Variants(key).FirstOrDefault(numbers.ContainsKey) is { } found ? numbers[found] : defaultValue;

    /// <summary>Diamonds for a child.</summary>
    public static int GetReward(string key, int defaultValue) => Reward(GetInt(key, defaultValue));

    public static string GetString(string key, string defaultValue) =>
        Variants(key).FirstOrDefault(strings.ContainsKey) is { } found ? strings[found] : defaultValue;

    /// <summary>The names in a text such as "audio, video".</summary>
    public static string[] GetNames(string key) =>
        GetString(key, "").Split([',', ';'], StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);

    /// <summary>A wrong number must neither take diamonds away nor be more than can be counted.</summary>
    static int Reward(int diamonds) => Math.Clamp(diamonds, 0, LargestReward);

    /// <summary>A name may be meant for a platform, a version or a language only. The most particular one counts.</summary>
    static IEnumerable<string> Variants(string name)
    {
        var platform = PlatformAPIs.PlatformName();
        var patch = Settings.AppVersion.patch;
        yield return $"{name}.{platform}.{patch}";
        yield return $"{name}.{platform}";
        yield return $"{name}.{patch}";
        yield return $"{name}.{(Localization.IsLanguagesInit ? Settings.Language : "notavail")}";
        yield return name;
    }

    static bool TryApply(string text)
    {
        if (!Json.TryParse(text, out var json) || !json.IsObject)
        {
            Dbg.LogDevWarning("Features init JSON Parse crashed with exception: no JSON object", "", "Features init JSON Parse crashed");
            return false;
        }
        ApplyData(json["data"]);
        Localization.isEnableDevLang = HasFlag("enableDevLang");
        Localization.ParseAppTextsFileNameFromJson(json);
        ApplySplash(json["splash_timestamps"]);
        Dbg.Log($"Got features: {flags.Count} flags, {numbers.Count} numbers, {strings.Count} texts; current version "
            + $"\"{currentVersionString}\", must update \"{mustUpdateVersionString}\"; ages {string.Join(' ', levelMaxAge ?? [])}");
        return true;
    }

    // What is missing or of another type leaves its value alone.
    static void ApplyData(Json data)
    {
        if (data["show_bonus_panel"] is { IsBool: true } bonus) showBonusPanel = bonus.AsBool();
        TakeReward(data["score_to_share_coloring"], ref scoreToShareColoring);
        TakeVersion(data, "must_update_app_ver", ref mustUpdateVersionString);
        TakeVersion(data, "must_update_app_ver_exactly", ref mustUpdateVersExactlyString);
        TakeVersion(data, "current_app_ver", ref currentVersionString);
        TakeVersion(data, "current_dev_ver", ref currentDevVersionString);
        Take(data["out_of_order_lessons"], ref outOfOrderLessons);
        Take(data["highlighted_lessons"], ref highlightedLessons);
        Take(data["highlighted_lessons_color"], ref highlightedLessonsColor);

        var ages = data["level_max_age"];
        if (ages.IsArray && ages.Count > 1) difficultyLevels = ages.Count;
        Take(ages, ref levelMaxAge, difficultyLevels);
        // The universal level has a price too.
        var costs = data["hints_cost"];
        Take(costs["hand"], ref handHintCost, difficultyLevels + 1);
        Take(costs["first_letter"], ref firstLetterHintCost, difficultyLevels + 1);
        Take(costs["first_letter_time"], ref firstLetterHintTime, difficultyLevels + 1);

        Take(data["hand_show_count"], ref taskTypesForHand);
        Take(data["hint_show_count"], ref taskTypesForHint);
        if (data["ab_experiments"] is { IsObject: true } experiments) tABexperiment = Texts(experiments);
        Take(data["min_gpu_speed_1536"], ref minGpuSpeedFor1536);
        Take(data["min_gpu_speed_768"], ref minGpuSpeedFor768);
        TakeReward(data["welcomeback_reward"], ref welcomeback_reward);
        if (data["min_gpu_speed_readpixels"] is { IsNumber: true } speed) minGpuSpeedForReadPixels = speed.AsInt();
        if (data["flags"] is { IsArray: true } names) flags = [.. names.Items.Select(name => name.AsText())];
        Take(data["numbers"], ref numbers);
        if (data["strings"] is { IsObject: true } texts) strings = Texts(texts);
    }

    static void TakeReward(Json json, ref int value)
    {
        if (json.IsNumber) value = Reward(json.AsInt());
    }

    static void Take(Json json, ref float value)
    {
        if (json.IsNumber) value = json.AsFloat();
    }

    static void Take(Json json, ref string value)
    {
        if (json.IsText) value = json.AsText();
    }

    // The platform's own version wins.
    static void TakeVersion(Json data, string key, ref string value)
    {
        Take(data[key], ref value);
        Take(data[$"{key}.{PlatformAPIs.PlatformName()}"], ref value);
    }

    /// <summary>Where a count is asked for, the last number fills what is missing.</summary>
    static void Take(Json json, ref int[]? value, int count = -1)
    {
        if (!json.IsArray) return;
        value = new int[count < 0 ? json.Count : count];
        for (int i = 0; i < value.Length; i++) value[i] = json[Math.Min(i, json.Count - 1)].AsInt();
    }

    static void Take(Json json, ref Dictionary<string, int> value)
    {
        if (json.IsObject) value = json.Members.Where(m => m.Value.IsNumber).ToDictionary(m => m.Key, m => m.Value.AsInt());
    }

    static Dictionary<string, string> Texts(Json json) =>
        json.Members.Where(m => m.Value.IsText).ToDictionary(m => m.Key, m => m.Value.AsText());

    /// <summary>Notes when the partner's picture changed, so that it is fetched again.</summary>
    static void ApplySplash(Json timestamps)
    {
        var newest = timestamps[Settings.PartnerSplash].AsText();
        var stored = Settings.PartnerSplashTs;
        if (newest == "" || newest == stored) return;
        Settings.PartnerSplashTs = newest;
        if (stored == "") return;
        Settings.IsSplashTsNew = true;
        LoadingProgress.DwnlSplashNewTs();
    }
}
