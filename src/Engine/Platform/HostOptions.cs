using System.Globalization;

namespace Quendrix.Engine;

/// <summary>How a program of ours was asked to run. The same options serve the game, the scenes and the tests.</summary>
public sealed record HostOptions
{
    public string Title { get; init; } = "Quendrix";

    /// <summary>The window's icon: a picture among the assets.</summary>
    public string? Icon { get; init; }

    /// <summary>Keeps files and preferences in this folder in place of the user's own.</summary>
    public string? Data { get; init; }

    /// <summary>A settings file in place of the installation's "quendrix.json".</summary>
    public string? Config { get; init; }

    /// <summary>Width through height of the picture. Null leaves it to the user's choice.</summary>
    public float? Aspect { get; init; }

    public bool Fullscreen { get; init; }

    /// <summary>A file of commands that play the game.</summary>
    public string? Play { get; init; }

    /// <summary>Stepped frames without a window.</summary>
    public bool Headless { get; init; }

    /// <summary>What is not an option: names of scenes, links.</summary>
    public IReadOnlyList<string> Rest { get; init; } = [];

    /// <summary>Only the list of the options is wanted.</summary>
    public bool IsHelp { get; init; }

    public const string Help = """
          --data DIR        keep files and preferences in DIR
          --config FILE     settings of the installation (hosts, edition)
          --aspect W:H      shape of the picture, for example 9:16 or 4:3, whatever the settings say
          --fullscreen      fill the display (F11 switches, and is remembered)
          --play SCRIPT     play the commands of a text file
          --headless        no window: frames are stepped
          --help            print this list
        """;

    /// <summary>Null with a message when an option is unknown or lacks its value.</summary>
    public static HostOptions? Parse(IEnumerable<string> arguments, out string problem)
    {
        var options = new HostOptions();
        var rest = new List<string>();
        problem = "";
        var left = new Queue<string>(arguments);
        while (left.TryDequeue(out var name))
        {
            if (!name.StartsWith("--", StringComparison.Ordinal))
            {
                rest.Add(name);
                continue;
            }
            switch (name)
            {
                case "--fullscreen": options = options with { Fullscreen = true }; continue;
                case "--headless": options = options with { Headless = true }; continue;
                case "--help": return options with { IsHelp = true };
            }
            if (!left.TryDequeue(out var value))
            {
                problem = $"{name} is unknown or lacks its value";
                return null;
            }
            switch (name)
            {
                case "--data": options = options with { Data = value }; break;
                case "--config": options = options with { Config = value }; break;
                case "--play": options = options with { Play = value }; break;
                case "--aspect" when ParseAspect(value) is { } aspect: options = options with { Aspect = aspect }; break;
                case "--aspect": problem = $"\"{value}\" is no shape like 9:16"; return null;
                default: problem = $"{name} is unknown"; return null;
            }
        }
        return options with { Rest = rest };
    }

    static float? ParseAspect(string text)
    {
        var parts = text.Split(':');
        if (!Number(parts[0], out var width)) return null;
        var height = 1f;
        if (parts.Length > 2 || parts.Length == 2 && !Number(parts[1], out height)) return null;
        return width / height is > 0.2f and < 5 and var aspect ? aspect : null;

        static bool Number(string s, out float n) => float.TryParse(s, NumberStyles.Float, CultureInfo.InvariantCulture, out n) && n > 0;
    }
}
