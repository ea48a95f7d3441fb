namespace Quendrix;

/// <summary>A sum for grown-ups.</summary>
/// <param name="Text">Ends with a "?".</param>
public readonly record struct AdultQuestion(string Text, string Answer)
{
    static readonly AdultQuestion builtIn = new("58+63=?", "121");

    /// <summary>Any of those that the texts of the game hold for the difficulty that the remote features ask for.</summary>
    public static AdultQuestion Next()
    {
        string prefix = $"captcha_adult_d{Features.GetInt("CaptchaDifficultLevel", 0)}_";
        int count = Localization.GetKeyCount(prefix);
        if (count == 0) return builtIn;
        string key = prefix + Chance.Below(count);
        return Parse(Localization.Translate(key, Localization.DefaultLanguage));
    }

    /// <summary>The answer stands behind the last "?". Without one everybody would pass, so there is another question then.</summary>
    public static AdultQuestion Parse(string text)
    {
        int end = text.LastIndexOf('?') + 1;
        return end > 0 && text[end..].Trim() is not "" and var answer ? new(text[..end], answer) : builtIn;
    }
}
