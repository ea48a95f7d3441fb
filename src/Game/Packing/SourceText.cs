using System.Text;
using System.Text.RegularExpressions;

namespace Quendrix.Packing;

/// <summary>A text file as its author saved it.</summary>
static partial class SourceText
{
    static readonly UTF8Encoding strict = new(false, throwOnInvalidBytes: true);

    /// <summary>Null, and reported, when its letters can't be read.</summary>
    public static string? Read(string file, Mistakes mistakes)
    {
        var bytes = File.ReadAllBytes(file);
        try
        {
            strict.GetCharCount(bytes);
            return File.ReadAllText(file);
        }
        catch (DecoderFallbackException e)
        {
            int line = 1 + bytes.AsSpan(0, Math.Clamp(e.Index, 0, bytes.Length)).Count((byte)'\n');
            mistakes.Add(file, line, "This line has letters that can't be read: save the file with the encoding UTF-8");
            return null;
        }
    }

    /// <summary>Null, and reported, when it can't be read. All files of authors hold one group.</summary>
    public static Json? ReadJson(string file, Mistakes mistakes)
    {
        string? text = null;
        try
        {
            text = Read(file, mistakes);
            if (text == null) return null;
            var json = Json.Parse(text);
            if (json.IsObject) return json;
            mistakes.Add(file, 1, "The whole file has to stand in braces: { … }");
        }
        catch (JsonParseException e)
        {
            mistakes.Add(file, e.Line, Explain(text!, e));
        }
        catch (IOException e)
        {
            mistakes.Add(file, 1, e.Message);
        }
        return null;
    }

    /// <summary>Tells what an author has to mend where a JSON file can't be read.</summary>
    public static string Explain(string text, JsonParseException mistake)
    {
        if (text.Trim() == "") return "The file is empty";
        int at = 0;
        for (int line = 1; line < mistake.Line; line++) at = text.IndexOf('\n', at) + 1;
        at = Math.Min(at + mistake.Column - 1, text.Length);
        string before = text[..at], ahead = text[at..], written = before.TrimEnd();
        if (ahead == "") return "The end is missing: each { needs a }, and each [ needs a ]";
        char last = written == "" ? ' ' : written[^1];
        return ahead[0] switch
        {
            '“' or '”' or '„' or '‘' or '’' or '\'' => $"Write straight quotes (\") around names and texts, in place of {ahead[0]}",
            '/' or '#' => "Notes can't stand in this file: take them out",
            ',' when last is ',' or '{' or '[' => "There is a comma too much here",
            '{' when last == ',' => "A } is missing before this {: each { needs one",
            '}' or ']' when last == ',' => $"There is a comma too much before this {ahead[0]}",
            'T' or 'F' when FirstWord(ahead).ToLowerInvariant() is "true" or "false" => "Write true and false in small letters",
            >= '0' and <= '9' when WholeNumber().Match(written) is { Success: true } whole && before == written =>
                $"Write {whole.Groups["number"].Value}.{FirstWord(ahead)}, with a point in place of the comma",
            _ when last == '"' && char.IsLetterOrDigit(ahead[0]) =>
                "A quote (\") is missing before this place, or there is one inside a text: write “ and ” there",
            '"' or '{' or '[' or (>= '0' and <= '9') when last is '"' or '}' or ']' || char.IsLetterOrDigit(last) =>
                before.Length == written.Length || !before[written.Length..].Contains('\n') ? $"There has to be a comma or a colon before {FirstWord(ahead)}"
                : $"There has to be a comma at the end of line {1 + written.Count(letter => letter == '\n')}",
            _ when last == ':' && char.IsLetter(ahead[0]) => $"A text needs quotes: \"{FirstWord(ahead)}\"",
            _ => mistake.Message,
        };
    }

    /// <summary>Matches the value before a comma that ends a text.</summary>
    [GeneratedRegex(@":\s*(?<number>-?\d+),$")]
    private static partial Regex WholeNumber();

    static string FirstWord(string text) => text.Split([' ', ',', '\r', '\n', ':', '}', ']'], 2)[0];
}
