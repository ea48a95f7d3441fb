namespace Quendrix.Tests;

/// <summary>Whatever a server or a torn disk hands over, the game starts and shows its texts.</summary>
public sealed class BrokenFilesTests : GameTest
{
    static readonly string[] pieces = ["", "{", "]", ",", "\"", "\t", "\n", "%", "../..", "\0"];
    static readonly Json[] values = [Json.Missing, Json.Null, Json.True, -1, 1e99, ulong.MaxValue, "", "../..",
        new Json(), Json.Array(), Json.Array(Json.Null, "a", 7)];

    [Fact]
    public void No_damage_to_a_file_stops_the_start()
    {
        var random = new Random(7);
        string features = Assets.Text("texts/additional_data")!, languages = Assets.Text("texts/languages")!,
            texts = Assets.Text("texts/app_texts.en-gb")!;
        for (int i = 0; i < 600; i++)
        {
            Features.Init(i % 4 == 0 ? Damaged(features, random) : Wrong(Json.Parse(features), random).ToString());
            if (!Localization.UpdateLangugesJson(Wrong(Json.Parse(languages), random).ToString(), true))
                Localization.UpdateLangugesJson(languages, false);
            Storage.WriteString($"/media/app_files/{Localization.AppTextsFileNameByLang("")}", Damaged(texts, random));
            Localization.SafeInit("", "", 0);
            Assert.NotEqual("", Localization.Translate("soon"));
            Assert.InRange(Settings.LevelOfDifficulty, 0, Math.Max(1, Features.difficultyLevels));
        }
    }

    /// <summary>Somewhere in the tree stands something else.</summary>
    static Json Wrong(Json json, Random random)
    {
        if (json.Count == 0 || random.Next(5) == 0) return values[random.Next(values.Length)];
        int at = random.Next(json.Count);
        if (json.IsArray) json[at] = Wrong(json[at], random) is { Exists: true } item ? item : Json.Null;
        else json[json.Members[at].Key] = Wrong(json.Members[at].Value, random);
        return json;
    }

    static string Damaged(string text, Random random)
    {
        for (int hits = random.Next(1, 4); hits > 0; hits--)
        {
            int at = random.Next(text.Length), length = Math.Min(random.Next(12), text.Length - at);
            text = text.Remove(at, length).Insert(at, pieces[random.Next(pieces.Length)]) + " ";
        }
        return text;
    }
}
