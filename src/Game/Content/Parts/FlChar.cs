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
    public FlChar(int letterId_, Alphabet? pictures)
    {
        letterId = letterId_;
        if (Find(pictures) is { } found) letter = found.letter;
    }

    public FlChar(Json o, Alphabet? pictures)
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
        if (Find(pictures) is { } found) letter = found.letter.Replace(TextUtils.minusSign, TextUtils.hyphen);
    }

    /// <summary>Takes the pictures of the letter, when there are any.</summary>
    Alphabet.Letter? Find(Alphabet? pictures)
    {
        var found = pictures?.letters?.LastOrDefault(candidate => candidate.letterId == letterId);
        if (found != null) imagePaths = [.. found.images.Select(image => image.imagePath)];
        return found;
    }
}
