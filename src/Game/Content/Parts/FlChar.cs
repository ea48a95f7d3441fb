namespace Quendrix;

/// <summary>A character of a text whose letters are shown as pictures.</summary>
public sealed class FlChar : TaskPart
{
    public enum Kind { Letter, Newline, Space, Hyphen }

    public Kind kind;
    public int id, letterId;
    public string letter = "";
    public string[] imagePaths = [];

    public FlChar() { }

    /// <summary>A letter of the alphabet.</summary>
    public FlChar(int letterId_)
    {
        letterId = letterId_;
        if (FindInAlphabet() is { } found) letter = found.letter;
    }

    public FlChar(Json o)
    {
        id = o["id"].AsInt();
        letterId = o["letter_id"].AsInt();
        letter = o["letter"].AsPrepared();
        kind = o["kind"].OnlyText() switch
        {
            "space" => Kind.Space,
            "newline" => Kind.Newline,
            "hyphen" => Kind.Hyphen,
            _ => Kind.Letter,
        };
        if (kind == Kind.Hyphen) letter = TextUtils.hyphen.ToString();
        if (FindInAlphabet() is { } found) letter = found.letter.Replace(TextUtils.minusSign, TextUtils.hyphen);
    }

    /// <summary>Takes the pictures of the letter, when the alphabet and its pictures are there.</summary>
    Alphabet.Letter? FindInAlphabet()
    {
        var alphabet = Alphabet.GetByLanguage(Settings.Language);
        if (!alphabet.ImagesDownloaded) return null;
        var found = alphabet.letters?.LastOrDefault(l => l.letterId == letterId);
        if (found != null) imagePaths = [.. found.images.Select(image => image.imagePath)];
        return found;
    }
}
