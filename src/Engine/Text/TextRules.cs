using System.Globalization;

namespace Quendrix.Engine;

/// <summary>What single characters mean for the layout.</summary>
static class TextRules
{
    public const char SoftHyphen = '\u00AD', NoBreakSpace = '\u00A0', HairSpace = '\u200A', LongDash = '\u2014';

    // Chinese punctuation that must not begin a line, and that must not end one.
    const string Closing = "、。，．：；？！）】》」』〉〕〗’”…ー々％";
    const string Opening = "（【《「『〈〔〖‘“";

    /// <summary>Lines may break after it, and it hangs over the end of its line.</summary>
    public static bool IsSpace(char c) => c is ' ' or HairSpace or '\t';

    /// <summary>Keeps its place in the string, but has no width and breaks no word. U+0011 to U+0014 mark words for the game.</summary>
    public static bool HasNoWidth(char c) =>
        c < ' ' ? c is not ('\n' or '\t') : c is SoftHyphen or '\u200B' or '\u2060' or '\uFEFF' or (>= '\u007F' and < '\u00A0');

    /// <summary>Belongs to the letter before it, whose font draws it too.</summary>
    public static bool Follows(char c) => c >= '\u0300' &&
        (c is '\u200C' or '\u200D' || char.GetUnicodeCategory(c) is UnicodeCategory.NonSpacingMark
            or UnicodeCategory.SpacingCombiningMark or UnicodeCategory.EnclosingMark);

    /// <summary>Chinese has no spaces: its lines break between any two characters, but not before a full stop.</summary>
    public static bool BreaksBetween(char a, char b)
    {
        if (a < '\u2018' || b < '\u2018' || !(IsChinese(a) || IsChinese(b))) return false;
        return (IsChinese(a) || Closing.Contains(a)) && (IsChinese(b) || Opening.Contains(b))
            && !Opening.Contains(a) && !Closing.Contains(b) && !char.IsLowSurrogate(b);
    }

    static bool IsChinese(char c) =>
        c is >= '\u2E80' and <= '\u9FFF' and not (>= '\u3130' and <= '\u318F') or >= '\uF900' and <= '\uFAFF' or >= '\uFF00' and <= '\uFFEF'
          or >= '\uD840' and <= '\uD88F'; // first halves of the rare characters beyond U+20000

    /// <summary>Whether a word that is wider than its line may be cut here.</summary>
    public static bool MayCut(char a, char b) =>
        a != NoBreakSpace && b != NoBreakSpace && !(a == LongDash && b == LongDash);

    /// <summary>Which script's rules shape a character; 0 joins any neighbour.</summary>
    public static int Script(char c) => c switch
    {
        < '\u0590' => char.IsLetter(c) ? 1 : 0,
        < '\u0900' => 2,
        < '\u1000' => 3 + (c - 0x900) / 0x80,
        >= '\u2E80' and < '\uA000' => 100,
        >= '\uFB1D' and < '\uFF00' => 2,
        _ => 0,
    };
}
