namespace Quendrix;

/// <summary>The pictures of the languages' flags.</summary>
public static partial class Localization
{
    const string FlagsKey = "flags_file_names";

    /// <summary>The flag of each language by its short code.</summary>
    public static Dictionary<string, string> htFlagsFileNames { get; private set; } = [];

    /// <summary>Flags that are missing here or changed on the server, as "name?stamp".</summary>
    public static string[] flagsToFetch { get; private set; } = [];

    // Of the languages installed last in this run, as "name?stamp".
    static string[]? langugesFlagsFileNames;

    static void InstallFlags(bool isNeedCheckToDwnlFlags)
    {
        string[] flags = [.. all.Select(l => l.flagFileName)];
        var known = langugesFlagsFileNames ?? KnownFlags();
        var present = Storage.GetFlagFileNamesList();

        bool isComplete = present.Count >= known.Length && !isNeedCheckToDwnlFlags && !Settings.LoadAllFromWeb;
        flagsToFetch = isComplete ? [] : [.. flags.Where(flag => !flag.EndsWith("?0", StringComparison.Ordinal)
            && (Settings.LoadAllFromWeb || !known.Contains(flag) || !present.Contains(WithoutStamp(flag))))];

        langugesFlagsFileNames = flags;
        htFlagsFileNames = [];
        for (int i = 0; i < all.Length; i++)
            if (!htFlagsFileNames.TryAdd(all[i].shortCode, WithoutStamp(flags[i])))
                htFlagsFileNames[$"{all[i].shortCode}{i}"] = WithoutStamp(flags[i]);
        FetchFlags(flags);
    }

    /// <summary>What an earlier run had, or else what ships with the game.</summary>
    static string[] KnownFlags()
    {
        var stored = Installation.Preferences.GetText(FlagsKey).Split(';', StringSplitOptions.RemoveEmptyEntries);
        if (stored.Length > 0) return stored;
        Json.TryParse(Assets.Text("texts/languages"), out var builtIn);
        return [.. ReadLanguages(builtIn).Select(l => l.flagFileName)];
    }

    static string WithoutStamp(string flag) => flag.Split('?')[0];
}
