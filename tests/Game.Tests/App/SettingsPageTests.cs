using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace Quendrix.Tests;

/// <summary>The page about "quendrix.json" names each key that the log knows to mend.</summary>
public sealed partial class SettingsPageTests : PlayedGame
{
    const string Right = """
        { "edition": "main", "pictureWidth": 640,
          "hosts": { "production": ["localhost:8080"], "results": "localhost:8080", "pings": ["", "localhost"] },
          "analytics": { "address": "https://example.org/", "key": "k" }, "website": "", "donatePage": "https://example.org",
          "socialPages": { "forum": "https://example.org/forum" } }
        """;

    [GeneratedRegex("`([\\w.]+)(?:<name>)?`")]
    private static partial Regex Name { get; }

    IEnumerable<string> Told => Warnings.Where(line => line.Contains("quendrix.json")).Select(line => line.Split('"')[1]);

    [Fact]
    public void The_log_names_each_value_of_the_wrong_kind_at_the_start()
    {
        var rows = File.ReadLines(Path.Join(Path.GetDirectoryName(ThisFile()), "../../../docs/settings.md")).Where(line => line.StartsWith("| `"));
        string[] keys = [.. rows.SelectMany(row => Name.Matches(row.Split('|')[1])).Select(match => match.Groups[1].Value)];
        var wrong = new Json();
        foreach (string[] names in keys.Select(key => key.Split('.')))
            if (names is [var group, var name]) (wrong[group].Exists ? wrong[group] : wrong[group] = new())[name] = new Json();
            else wrong[names[0]] = new Json();
        Open(wrong.ToString());
        StartGame();
        Assert.Equal(keys.Order(), Told.Order());

        Open(Right);
        InstallationCheck.Run();
        Assert.Empty(Told);
        Open("""{ "hosts": "example.org", "edition": "Main" }""");
        InstallationCheck.Run();
        Assert.Equal(["hosts", "edition"], Told);
        Open("""{ "hosts": { "production": ["example.org", "https://example.org"], "results": "https://example.org" } }""");
        InstallationCheck.Run();
        Assert.Equal(["hosts.production", "hosts.results"], Told);
    }

    static string ThisFile([CallerFilePath] string file = "") => file;
}
