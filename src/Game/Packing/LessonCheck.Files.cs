using System.Text.RegularExpressions;

namespace Quendrix.Packing;

/// <summary>Names of pictures and sounds that the packer can't take for files, so that the child would get an empty card.</summary>
sealed partial class LessonCheck
{
    static readonly string[] pictures = [".png", ".jpg", ".jpeg"];

    /// <summary>The endings that the file of each key may have, the usual one first.</summary>
    static string[] EndingsOf(string key) => key switch
    {
        "raster" or "bg_raster" or "image" or "talker" or "bg_image" or "items_bg_image" or "jigsaw_image" => pictures,
        "mp3" or "sound_mp3" or "voiceover_mp3" or "vo_mp3" => [".mp3"],
        "vector" => [".svg"],
        "video_url" => [".mp4"],
        _ => [],
    };

    void CheckFileNames()
    {
        foreach (var ((group, key), line) in lines.Members)
            if (EndingsOf(key) is { Length: > 0 } endings && group[key] is { IsText: true } value && MistakeIn(value.AsText(), endings) is { } mistake)
                mistakes.Add(file, line, mistake);
    }

    static string? MistakeIn(string name, string[] endings)
    {
        // The packer has added the folder of films that travel with the lesson.
        if (endings is [".mp4"] && name.StartsWith("/lessons/images/", StringComparison.Ordinal)) name = name.Split('/')[^1];
        // Such a file lies on a server.
        if (name == "" || name.StartsWith('/') || name.StartsWith("http", StringComparison.Ordinal)) return null;
        string last = name.Split('/', '\\')[^1], ending = Path.GetExtension(name).ToLowerInvariant();
        if (last != name) return $"Write \"{last}\" in place of \"{name}\": files are named without their folder";
        if (endings.Contains(ending)) return null;
        if (endings is [".mp3"] && AlmostSay().Match(name) is { Success: true } say)
            return $"Write \"say{say.Groups["voice"].Value.ToLowerInvariant()}: {say.Groups["text"].Value}\" in place of \"{name}\", with a small \"say\" and a colon";
        if (ending == "") return $"\"{name}\" lacks its ending. Write \"{name}{endings[0]}\"";
        return endings == pictures && ending == ".svg" ? $"Write \"{Path.ChangeExtension(name, ".png")}\" for the drawing \"{name}\""
            : $"The game can't use \"{name}\": save it as {endings[0][1..].ToUpperInvariant()}, and write its new name here";
    }

    /// <summary>Matches "Say: A fish" and "say A fish", which speak nothing.</summary>
    [GeneratedRegex(@"^\s*say(?<voice>\s+(narrator|girl|boy))?(\s*[:;,]\s*|\s+)(?<text>.*\S)", RegexOptions.IgnoreCase | RegexOptions.Singleline)]
    private static partial Regex AlmostSay();
}
