using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;

namespace Quendrix.Packing;

/// <summary>
/// A sound that "assets/lessons/speak.py" makes from a text. Its file is named after what is said, so a changed text
/// is a missing file. Where word times are wanted they lie beside it. The tool speaks English only: in other languages
/// people record the files themselves, or the text stays silent. They may also replace an English one. Then its word times are reckoned.
/// </summary>
sealed partial class Recording
{
    public const string Narrator = "narrator";
    public static readonly string[] Voices = [Narrator, "girl", "boy"];

    /// <summary>Sentences that are said in one go, and the seconds of silence after them.</summary>
    public sealed record Passage(string Text, float Pause = 0.3f);

    readonly SpokenFiles spoken;
    readonly Json order;
    readonly Passage[] passages;
    Json? times;

    /// <param name="name">Without one it is made from the text.</param>
    public Recording(LessonSource lesson, IEnumerable<Passage> passages, string voice = Narrator, bool withTimes = false, string? name = null)
    {
        spoken = lesson.Spoken;
        Passage[] plain = this.passages = [.. passages.Select(passage => passage with { Text = Plain(passage.Text) })];
        order = new Json
        {
            ["voice"] = voice,
            ["times"] = withTimes,
            ["passages"] = Json.Array(plain.Select(passage => new Json { ["text"] = passage.Text, ["pause"] = passage.Pause })),
        };
        // A word is spoken differently in each language. English recordings keep the names that they had before there were others.
        if (!lesson.IsEnglish) order["language"] = lesson.Language;
        string hash = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(order.ToString()))[..3]);
        name ??= string.Join('-', AsciiWord().Matches(WithoutAccents(plain.FirstOrDefault()?.Text.ToLowerInvariant() ?? "")).Take(4).Select(word => word.Value));
        Name = $"{name}-{hash}.mp3";
        File = Path.Join(lesson.Folder, "voice", Name);
    }

    public string Name { get; }
    public string File { get; }
    public bool Exists => System.IO.File.Exists(File) && (!order["times"].AsBool() || SpokenTimes.Exists || !spoken.Has(File));

    public string Text => string.Join(' ', passages.Select(passage => passage.Text));

    /// <summary>For each passage its words: [word, start, end]. As spoken, or reckoned.</summary>
    public Json Times => times ??= SpokenTimes is { Exists: true } spoken ? spoken
        : ReckonedTimes.Of(passages, System.IO.File.Exists(File) ? AudioClip.FromFile(File).Length : 0);

    Json SpokenTimes => Path.ChangeExtension(File, ".json") is var path && System.IO.File.Exists(path) && !AreOfAnotherVoice(path)
        && Json.TryParse(System.IO.File.ReadAllText(path), out var read) && read.Count == passages.Length ? read : Json.Missing;

    /// <summary>The tool's times stay behind when somebody replaces its sound.</summary>
    bool AreOfAnotherVoice(string times) => System.IO.File.Exists(File) && spoken.Has(times) && !spoken.Has(File);

    /// <summary>What the voice tool needs to make it.</summary>
    public Json Order()
    {
        var whole = order.Clone();
        whole["file"] = File;
        return whole;
    }

    /// <summary>Makes it the voice of a task. Without a recording the task only gets the times.</summary>
    public void AddTo(Json data)
    {
        // An "audio" that is no group is told by the check, and not replaced: its author wants another sound.
        if (Exists && (data["audio"].IsObject || !data.Has("audio")))
        {
            if (!data.Has("audio")) data["audio"] = new Json();
            data["audio"]["voiceover"] = new Json { ["mp3"] = Name };
        }
        if (order["times"].AsBool())
            data["vo_timestamps"] = Json.Array(Times.Items.SelectMany(passage => passage.Items)
                .Select(word => new Json { ["word"] = word[0], ["start_time"] = word[1], ["end_time"] = word[2] }));
    }

    static string WithoutAccents(string text) =>
        string.Concat(text.Normalize(NormalizationForm.FormD).Where(letter => char.GetUnicodeCategory(letter) != UnicodeCategory.NonSpacingMark));

    /// <summary>Removes the tags and brackets that only say how a text looks.</summary>
    static string Plain(string text) => string.Join(' ', Markup().Replace(text, "").Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries));

    [GeneratedRegex(@"</?(?:color|size|b|i)(?:=[^>]*)?>|[\[\]{}()<>]")]
    private static partial Regex Markup();

    [GeneratedRegex("[a-z0-9]+")]
    private static partial Regex AsciiWord();
}
