using System.Text.RegularExpressions;
using Quendrix.Engine;

namespace Quendrix.Tests;

/// <summary>A slip in the tables of texts, or a key that nobody wrote a text for, would be seen by the child.</summary>
public sealed partial class AppTextsTests : GameTest
{
    static readonly string root = FindRoot();

    const string English = "app_texts.en-gb";

    static readonly string[] translations = [.. Directory.GetFiles(Path.Combine(root, "assets", "texts"), "app_texts.*.tsv")
        .Select(file => Path.GetFileNameWithoutExtension(file)).Where(table => table is not ("app_texts.any" or English)).Order()];

    static readonly Dictionary<string, string> texts = TextsOf(English);

    /// <summary>Each text of each language, with its table and key.</summary>
    static IEnumerable<(string Place, string Key, string Text)> AllTexts =>
        from table in translations.Prepend(English)
        from text in TextsOf(table)
        select ($"{table}, {text.Key}", text.Key, text.Value);

    static Dictionary<string, string> TextsOf(string table) => Rows("app_texts.any").Concat(Rows(table))
        .DistinctBy(row => row[0]).ToDictionary(row => row[0].Split('%')[0], row => row[1]);

    static string FindRoot()
    {
        var folder = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(folder, "Quendrix.slnx"))) folder = Path.GetDirectoryName(folder)!;
        return folder;
    }

    /// <summary>Without notes and empty lines.</summary>
    static IEnumerable<string[]> Rows(string table) =>
        from line in File.ReadLines(Path.Combine(root, "assets", "texts", table + ".tsv"))
        let row = line.Split('\t')
        where row[0] is not ("" or "-")
        select row;

    /// <summary>Names all that is wrong; an assertion on the collection would cut them off.</summary>
    static void AssertNone(List<string> wrong) => Assert.True(wrong.Count == 0, string.Join('\n', wrong));

    [Fact]
    public void Each_key_has_one_text()
    {
        string[] paragraphs = ["InfoLessonsText", "AboutLessonsText"];
        foreach (var tables in (string[][])[.. translations.Prepend(English).Select(table => new[] { "app_texts.any", table }), ["meadow_texts"]])
        {
            var rows = tables.SelectMany(table => Rows(table).Skip(1)).ToArray();
            Assert.DoesNotContain(rows, row => row.Length != 2 || row.Any(cell => cell == "" || cell != cell.Trim() || cell.Contains("  ")));
            Assert.Empty(rows.GroupBy(row => row[0].Split('%')[0]).Where(g => g.Count() > 1 && !paragraphs.Contains(g.Key)).Select(g => g.Key));
        }
    }

    /// <summary>A list key has a row for each paragraph.</summary>
    [Fact]
    public void Each_translation_has_every_row_with_the_same_placeholders()
    {
        var english = Rows(English).Skip(1).GroupBy(row => row[0]).ToArray();
        var wrong = new List<string>();
        foreach (var table in translations)
        {
            var rows = Rows(table).Skip(1).ToLookup(row => row[0], row => row[1]);
            wrong.AddRange(rows.Select(row => row.Key).Except(english.Select(row => row.Key)).Select(key => $"{table}: {key} isn't in {English}"));
            foreach (var row in english)
            {
                var translated = rows[row.Key].ToArray();
                if (translated.Length != row.Count()) wrong.Add($"{table}: {row.Key} has {translated.Length} rows of {row.Count()}");
                else wrong.AddRange(row.Zip(translated).Where(pair => Marks(pair.First[1]) != Marks(pair.Second))
                    .Select(pair => $"{table}: {row.Key} has other placeholders: \"{pair.Second}\""));
            }
        }
        AssertNone(wrong);

        static string Marks(string text) => string.Join(' ', Placeholder().Matches(text).Select(m => m.Value).Order());
    }

    [GeneratedRegex(@"<.*?>|:\w+:|\\n|[~|]")]
    private static partial Regex Placeholder();

    [Fact]
    public void Each_key_that_the_game_asks_for_has_a_text()
    {
        var sources = Directory.GetFiles(Path.Combine(root, "src", "Game"), "*.cs", SearchOption.AllDirectories).Select(File.ReadAllText)
            // A mini-world's texts come with its level.
            .Select(source => source.Replace("LocalizationM.Translate", "")).ToArray();
        var asked = from source in sources
                    from call in TranslateCall().Matches(source).Select(m => m.Value).Append(string.Join(' ', FamilyKey().Matches(source)))
                    from literal in Literal().Matches(call)
                    select literal.Groups[1].Value;
        var pictured = Directory.GetFiles(Path.Combine(root, "assets", "art", "Thumbnails")).Select(Path.GetFileNameWithoutExtension);
        var grouped = Json.Parse(File.ReadAllText(Path.Combine(root, "assets", "lessons", "catalogue.json")))["groups"].Items
            .SelectMany(group => new[] { group["title_key"].AsText(), group["subtitle_key"].AsText() });

        // Keys may be put together from parts: the first ends in "_", the others begin with it.
        var missing = asked.Concat(pictured!).Concat(grouped).Distinct().Where(key => !key!.StartsWith('_')
            && !(key.EndsWith('_') ? texts.Keys.Any(k => k.StartsWith(key)) : texts.ContainsKey(key)));
        Assert.Empty(missing);
    }

    [GeneratedRegex(@"Translate\((?:[^()]|\([^()]*\))*\)")]
    private static partial Regex TranslateCall();

    [GeneratedRegex("\"(?:tn|pn|bug(?!_screenshot)|achevements)_[A-Za-z0-9_]*\"")]
    private static partial Regex FamilyKey();

    [GeneratedRegex("\"([^\"]+)\"")]
    private static partial Regex Literal();

    [Theory]
    [InlineData("DownloadedMoreThan", "10 ~")]
    [InlineData("achevements_counter", "99 5")]
    [InlineData("tasksInRow", "5")]
    [InlineData("questionsInRow", "5")]
    [InlineData("tasksInRow3", "3")]
    [InlineData("questionsInRow3", "3")]
    public void Texts_hold_what_the_game_replaces_in_them_once(string key, string marks)
    {
        Assert.Contains(key, texts.Keys);
        foreach (var (place, _, text) in AllTexts.Where(t => t.Key == key))
            foreach (var mark in marks.Split(' '))
                Assert.True(text.Split(mark).Length == 2, $"{place}: \"{mark}\" isn't there once");
    }

    [Fact]
    public void Reminders_hold_only_placeholders_that_are_filled()
    {
        string[] titles = ["<title_description>", "<title_description_next>", "<title_description_another>"],
            tasks = ["<task_type>", "<task_type_next>"];
        foreach (var (key, text) in texts.Where(t => t.Key.StartsWith("pn_")))
        {
            var used = Regex.Matches(text, "<.*?>").Select(m => m.Value).ToArray();
            Assert.True(used.Count(titles.Contains) <= 1 && used.Count(tasks.Contains) <= 1
                && used.All(u => titles.Contains(u) || tasks.Contains(u) || u == "<welcomeback_reward>"), key);
        }
    }

    [Fact]
    public void Sums_for_grown_ups_are_right()
    {
        foreach (var (key, text) in texts.Where(t => t.Key.StartsWith("captcha_adult_")))
        {
            Assert.True(text.Split(' ', '?') is [var a, var sign, var b, "=", "", var answer]
                && (sign == "+" ? int.Parse(a) + int.Parse(b) : int.Parse(a) * int.Parse(b)).ToString() == answer, key);
        }
    }

    [Fact]
    public void Numbered_texts_have_no_gaps()
    {
        foreach (var family in texts.Keys.Where(k => Regex.IsMatch(k, @"^(pn|captcha_adult)_.*_\d+$")).GroupBy(k => k[..(k.LastIndexOf('_') + 1)]))
            Assert.Equal(family.Count(), Localization.GetKeyCount(family.Key));
    }

    /// <summary>The room that each text has, the size it is meant for, and the smallest that a child reads with ease.</summary>
    [Theory]
    [InlineData("tn_", 130, 57, 30, 18)]
    [InlineData("bug_", 390, 45, 45, 25)]
    [InlineData("ShowHelpText ShowOneAnswer ShowOneHint ShowBibleHint", 81, 45, 20, 16)]
    [InlineData("CanReadNote CantReadNote", 152, 40, 22, 18)]
    [InlineData("PreviousVersion", 168, 104, 30, 22)]
    [InlineData("Accept Reject", 180, 58, 45, 30)]
    [InlineData("AboutLessonsButton", 238, 54, 45, 30)]
    [InlineData("ShowHiddenTasks", 243, 36, 45, 25)]
    [InlineData("need_volunteers_text need_volunteers_voice", 160, 63, 45, 22)]
    [InlineData("SendToUs SaveToDisk", 172, 67, 40, 28)]
    [InlineData("Subtitles Timeline JigsawHelperImage JigsawSnap JigsawTileRotation", 264, 48, 45, 28)]
    [InlineData("PlaySelectedMusic", 450, 45, 45, 25)]
    [InlineData("joinGroup leaveGroup", 290, 36, 45, 25)]
    [InlineData("Graphics Voiceover Interesting Difficulty", 270, 36, 25, 25)]
    [InlineData("SomeTasksHidden NoTasks", 432, 60, 28, 24)]
    [InlineData("AgeQuestionText AvatarQuestionText", 492, 100, 45, 40)]
    [InlineData("Cancel OK YES NO GoTo Replay Continue Open Read SignIn SignOut Im_volunteer_subject ExitFromApp", 207, 54, 45, 25)]
    public void Texts_are_easy_to_read_where_room_is_short(string keys, float width, float height, float largest, float smallest)
    {
        var label = UTextCreate.CreateUiTextGO();
        var tooLong = new List<string>();
        Assert.All(keys.Split(' '), key => Assert.Contains(texts.Keys, k => k.StartsWith(key)));
        foreach (var (place, _, text) in AllTexts.Where(t => keys.EndsWith('_') ? t.Key.StartsWith(keys) : keys.Split(' ').Contains(t.Key)))
        {
            label.Init(new(width, height), smallest - 1, largest, Color.Black, TextUtils.PreprocessText(text));
            if (label.fontSize < smallest) tooLong.Add($"{place}: {text}");
        }
        AssertNone(tooLong);
    }

    [Fact]
    public void Badges_are_not_cut()
    {
        var label = UTextCreate.CreateUiTextGO();
        var tooLong = new List<string>();
        foreach (var (place, _, text) in AllTexts.Where(t => t.Text.Contains('|')))
            foreach (var (part, size, width) in (ReadOnlySpan<(string, float, float)>)[(text.Split('|')[0], 30, 204), (text.Split('|')[1], 20, 324)])
            {
                label.FontSize(size);
                if (label.GetPreferredValues(part).X > width) tooLong.Add($"{place}: {part}");
            }
        AssertNone(tooLong);
    }

    [Theory]
    [InlineData("", "app_texts.any")]
    [InlineData("gb", "app_texts.en-gb")]
    public void A_server_may_send_the_tables(string language, string table)
    {
        var sent = File.ReadAllText(Path.Combine(root, "assets", "texts", table + ".tsv")) + "-\tsent\n";
        Localization.TakeFetchedTexts(language, sent, "url");
        Assert.Empty(Events);
        Assert.Equal(sent, Storage.ReadString("/media/app_files/" + table + ".tsv"));
    }
}
