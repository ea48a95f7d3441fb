using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace Quendrix.Tests;

/// <summary>The page about the feature file names each key that the game reads, and no other.</summary>
public sealed partial class FeaturePageTests : GameTest
{
    [GeneratedRegex("""(?:Features\.(?:HasFlag|Get\w+)|LessonsByNumbers|CanOpen)\((?:[\w.]+, )?\$?"([^"]+)"|HasFlag\("(enableDevLang)"\)""")]
    private static partial Regex Reading { get; }

    [GeneratedRegex("`([\\w.]+)`")]
    private static partial Regex Name { get; }

    [Fact]
    public void The_page_names_the_keys_that_are_read()
    {
        string root = Path.Join(Path.GetDirectoryName(ThisFile()), "../../..");
        var code = Directory.EnumerateFiles(Path.Join(root, "src/Game"), "*.cs", SearchOption.AllDirectories).Select(File.ReadAllText);
        var read = code.SelectMany(text => Reading.Matches(text)).Select(match => match.Groups[1].Value + match.Groups[2].Value)
            .SelectMany(name => name.Contains("{steps}") ? new[] { 3, 7 }.Select(steps => name.Replace("{steps}", $"{steps}")) : [name]);

        var asked = new List<(Json Group, string Key)>();
        void Note(Json group, string key) => asked.Add((group, key));
        Json.Asked += Note;
        Features.Init("");
        Json.Asked -= Note;
        var data = asked.First(ask => ask.Key == "data").Group["data"];
        string[] groups = ["flags", "numbers", "strings", "hints_cost"];
        read = read.Concat(from ask in asked
            where ask.Group == data && !groups.Contains(ask.Key) && !ask.Key.EndsWith($".{PlatformAPIs.PlatformName()}")
            select ask.Key).Concat(from ask in asked where ask.Group == data["hints_cost"] select $"hints_cost.{ask.Key}");

        var rows = File.ReadLines(Path.Join(root, "docs/features.md")).Where(line => line.StartsWith("| `"));
        var named = rows.SelectMany(row => Name.Matches(row.Split('|')[1])).Select(match => match.Groups[1].Value);
        // The name that is added is read by the search for a server, as a mark of its answer.
        Assert.Equal(read.Append("taps_to_share_coloring").Distinct().Order(), named.Order());
        // The file that ships with the game sets nothing else.
        var set = data["flags"].EachText().Concat(from list in new[] { data["numbers"], data["strings"] } from member in list.Members select member.Key);
        Assert.Empty(set.Select(name => name.Split('.')[0]).Except(named));
    }

    static string ThisFile([CallerFilePath] string file = "") => file;
}
