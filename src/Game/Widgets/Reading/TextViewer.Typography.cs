/*
 * Prepares strings for setting, in two passes that share no state. TypographTextProc binds
 * numbers, then the short words of the current language, and last changes apostrophes inside
 * words; Search puts each line it looks for through it too. RaiseNumbers treats verse digits and
 * braces, and needs an instance because it depends on the viewer's flags.
 */
using System.Text;
using System.Text.RegularExpressions;

namespace Quendrix;

// Good setting: what belongs together stays on one line.
public partial class TextViewer
{
    /// <summary>
    /// The order of the words is free: the space that must follow makes the pattern go on from "в"
    /// to "во".
    /// </summary>
    const string RussianShortWords =
        "а|без|безо|в|во|вне|да|для|до|ее|её|ещё|еще|и|или|из|изо|их|за|к|как|ко|меж|между|на|над|надо|не|ни|но|о|об|обо|от|ото|" +
        "перед|передо|по|под|подо|пред|предо|при|про|около|с|сквозь|со|то|там|у|уж|что|через|я";

    const string UkrainianShortWords =
        "а|без|в|від|во|вне|да|для|до|ее|и|i|или|из|изо|их|з|за|к|как|ко|коло|край|крім|між|місто|на|не|ни|ніж|но|о|об|обо|от|ото|" +
        "по|під|при|про|с|со|то|та|там|те|ті|у|уж|що|як|ці|це|через";

    // Looks back without taking the space before, which may belong to another short word.
    [GeneratedRegex(@"(?<=\W|^)(" + RussianShortWords + ") ", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex RussianShortWord();

    [GeneratedRegex(@"(?<=\W|^)(" + UkrainianShortWords + ") ", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex UkrainianShortWord();

    [GeneratedRegex(@"(?<=\w)\u2019(?=\w)")]
    private static partial Regex InnerApostrophe();

    /// <summary>Binds numbers and short words to what follows them, and gives Chinese lines places to break.</summary>
    public static string TypographTextProc(string t)
    {
        // Has to come before the short words: it makes a no-break space before a digit plain,
        // which would undo the binding in "в 5".
        t = BindNumbers((t ?? "").Trim());
        t = Settings.Language switch
        {
            "ru" => RussianShortWord().Replace(t, "$1\u00A0"),
            "ua" => UkrainianShortWord().Replace(t, "$1\u00A0"),
            _ => t,
        };
        return InnerApostrophe().Replace(t, "\u02BC");
    }

    static string BindNumbers(string t)
    {
        var result = new StringBuilder(t.Length + 16);
        for (int i = 0; i < t.Length; i++)
        {
            char c = t[i];
            // The ends lack a neighbour that the branches below would read, so they are copied as
            // they are.
            if (i == 0 || i == t.Length - 1) result.Append(c);
            else if (c == TextUtils.noBreakSpace && char.IsAsciiDigit(t[i + 1])) result.Append(' ');
            else if (TextUtils.IsSpaceMark(c) && IsDigit(t[i - 1])) result.Append(TextUtils.noBreakSpace);
            else if (TextUtils.IsChinesePunctuation(c)) result.Append(c).Append(TextUtils.spaceHair);
            else result.Append(c);
        }
        return result.ToString();
    }

    /// <summary>Raises the numbers of verses. What stands in braces stays as it is, on one line; the braces go.</summary>
    string RaiseNumbers(string t)
    {
        bool raises = _flags.HasFlag(Flag.ConvertToSuperscript), isInBraces = false;
        var result = new StringBuilder(t.Length);
        foreach (char c in t)
        {
            // Braces don't nest: the first "}" ends the stretch, and an unclosed "{" reaches to
            // the end.
            if (c is '{' or '}') isInBraces = c == '{';
            else if (isInBraces) result.Append(c == ' ' ? TextUtils.noBreakSpace : c);
            else result.Append(raises ? Raised(c, result.Length > 0 ? result[^1] : ' ') : c);
        }
        return result.ToString();
    }

    /// <summary>
    /// Goes by the character already written, so "3:16-18" rises as a whole, while the dash in
    /// "a-b" stays.
    /// </summary>
    static char Raised(char c, char before) =>
        char.IsAsciiDigit(c) ? TextUtils.ToSuperscriptDigit(c)
        : !TextUtils.IsSuperscriptDigit(before) ? c
        : TextUtils.IsHyphenDashMark(c) ? TextUtils.superscriptMinus
        : c == ':' ? TextUtils.superscriptColon : c;

    /// <summary>
    /// Raised digits count too, so the space after a raised number is bound as well.
    /// </summary>
    static bool IsDigit(char c) => char.IsAsciiDigit(c) || TextUtils.IsSuperscriptDigit(c);
}
