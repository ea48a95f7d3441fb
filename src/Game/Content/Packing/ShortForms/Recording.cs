using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;

namespace Quendrix.Packing;

/// <summary>
/// A sound that "assets/lessons/speak.py" makes from a text. Its file is named after what is said, so a changed text
/// is a missing file. Where word times are wanted they lie beside it.
/// </summary>
sealed partial class Recording
{
    public const string Narrator = "narrator";
    public static readonly string[] Voices = [Narrator, "girl", "boy"];

    /// <summary>Sentences that are said in one go, and the seconds of silence after them.</summary>
    public sealed record Passage(string Text, float Pause = 0.3f);

    readonly Json order;
    Json? times;

    /// <param name="name">Without one it is made from the text.</param>
    public Recording(LessonSource lesson, IEnumerable<Passage> passages, string voice = Narrator, bool withTimes = false, string? name = null)
    {
        Passage[] plain = [.. passages.Select(passage => passage with { Text = Plain(passage.Text) })];
        order = new Json
        {
            ["voice"] = voice,
            ["times"] = withTimes,
            ["passages"] = Json.Array(plain.Select(passage => new Json { ["text"] = passage.Text, ["pause"] = passage.Pause })),
        };
        string hash = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(order.ToString()))[..3]);
        name ??= string.Join('-', AsciiWord().Matches(plain.FirstOrDefault()?.Text.ToLowerInvariant() ?? "").Take(4).Select(word => word.Value));
        Name = $"{name}-{hash}.mp3";
        File = Path.Join(lesson.Folder, "voice", Name);
    }

    public string Name { get; }
    public string File { get; }
    public bool Exists => System.IO.File.Exists(File) && (!order["times"].AsBool() || Times.Count == order["passages"].Count);

    /// <summary>For each passage its words: [word, start, end].</summary>
    public Json Times => times ??= Path.ChangeExtension(File, ".json") is var path && System.IO.File.Exists(path)
        && Json.TryParse(System.IO.File.ReadAllText(path), out var read) ? read : Json.Missing;

    /// <summary>What the voice tool needs to make it.</summary>
    public Json Order()
    {
        var whole = order.Clone();
        whole["file"] = File;
        return whole;
    }

    /// <summary>Makes it the voice of a task.</summary>
    public void AddTo(Json data)
    {
        if (!Exists) return;
        if (!data["audio"].IsObject) data["audio"] = new Json();
        data["audio"]["voiceover"] = new Json { ["mp3"] = Name };
        if (order["times"].AsBool())
            data["vo_timestamps"] = Json.Array(Times.Items.SelectMany(passage => passage.Items)
                .Select(word => new Json { ["word"] = word[0], ["start_time"] = word[1], ["end_time"] = word[2] }));
    }

    /// <summary>Removes the tags and brackets that only say how a text looks.</summary>
    static string Plain(string text) => string.Join(' ', Markup().Replace(text, "").Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries));

    [GeneratedRegex(@"</?(?:color|size|b|i)(?:=[^>]*)?>|[\[\]{}()<>]")]
    private static partial Regex Markup();

    [GeneratedRegex("[a-z0-9]+")]
    private static partial Regex AsciiWord();
}
