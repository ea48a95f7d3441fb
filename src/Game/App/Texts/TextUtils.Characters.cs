/*
 * Names the special characters that text handling needs and groups them into sets, each tested by
 * a search through its array. The sets overlap: the plain hyphen counts as punctuation, apostrophe
 * and hyphen-dash, and the middle dot as Chinese punctuation, punctuation and dash, so a test that
 * succeeds does not rule out the others. Splitting words, collecting keyboard letters and turning
 * touching dashes into hyphens all use these tests, so a change to a set changes their results
 * too.
 */
using System.Globalization;

namespace Quendrix;

/// <summary>The characters that texts and word tasks look for, and the sets they belong to.</summary>
public static partial class TextUtils
{
    /// <summary>
    /// Some names share one code, such as spaceNoBreake and noBreakSpace, so the two can't be
    /// separate cases of one switch.
    /// </summary>
    public const char
        spaceChar = '\u0020', spaceNoBreake = '\u00A0', noBreakSpace = '\u00A0', spaceThin = '\u2009',
        spaceHair = '\u200A', hairSpaceChar = '\u200A', spaceZeroWidth = '\u200B', nullWidthChar = '\u200C',
        spaceNewLine = '\n', newLineNS = '\u0085',

        minusSign = '\u2212', hyphenMinus = '-', hyphenAmerican = '\u058A', hyphen = '\u2010',
        hyphenNonBreaking = '\u2011', hyphenSoft = '\u00AD', charSoftHyphen = '\u00AD',
        dashFigure = '\u2012', dashEn = '\u2013', dashEm = '\u2014', dotMiddle = '\u00B7',

        acuteAccent = '\u00B4', modifierLetterAcuteAccent = '\u02CA', combiningAcuteAccent = '\u0301',
        combiningAcuteAccentBelow = '\u0317', combiningDoubleAcuteAccent = '\u030B',
        modifierLetterMiddleDoubleAcuteAccent = '\u02F6',

        apostrophe = '\'', apostropheModLetter = '\u02BC', apostropheFullwidth = '\uFF07',
        quotation = '"', quotationLeftDoubleAngle = '\u00AB', quotationRightDoubleAngle = '\u00BB',
        quotationDoubleLowPaws = '\u201E', quotationDoubleLowReversedPaws = '\u2E42',
        quotationLeftPaws = '\u201C', quotationRightPaws = '\u201D',
        quotationLeftSinglePaw = '\u2018', quotationRightSinglePaw = '\u2019',
        quotationLeftAngle = '\u2039', quotationRightAngle = '\u203A',

        ellipsisHorizontal = '\u2026', ellipsisVertical = '\u22EE',
        fullStopIdeographic = '\u3002', commaFullwidth = '\uFF0C', commaIdeographic = '\u3001',
        parenthesisLeft = '(', parenthesisRight = ')',
        parenthesisLeftFullwidth = '\uFF08', parenthesisRightFullwidth = '\uFF09',

        superscriptZero = '\u2070', superscriptOne = '\u00B9', superscriptTwo = '\u00B2', superscriptThree = '\u00B3',
        superscriptFour = '\u2074', superscriptFive = '\u2075', superscriptSix = '\u2076', superscriptSeven = '\u2077',
        superscriptEight = '\u2078', superscriptNine = '\u2079', superscriptMinus = '\u207B', superscriptColon = '\u02F8';

    /// <summary>Private characters that start a span of 1.2, 1.3, 1.4 or 0.7 times the normal size, and end it.</summary>
    public const char size_1_2 = '\uE001', size_1_3 = '\uE002', size_1_4 = '\uE003', size_0_7 = '\uE004', size_close = '\uE000';

    /// <summary>
    /// Initialisers run from top to bottom: chinesePunctuation must stand before punctuationMarks,
    /// and dashesChars before hypensDashesChars, or the spread would meet a null array and the
    /// class would fail to initialise. The order inside superscriptDigits matters as well, since
    /// ToSuperscriptDigit uses the digit as an index.
    /// </summary>
    public static readonly char[]
        superscriptDigits = [.. "\u2070\u00B9\u00B2\u00B3\u2074\u2075\u2076\u2077\u2078\u2079"],
        chinesePunctuation = [.. "\u3002\uFF0C\u3001\u00B7\uFF1A\uFF1B\uFF1F\uFF01"],
        punctuationMarks =
        [
            .. " .,:;!\u00A1?\u00BF/", .. chinesePunctuation, .. "\u2026\u200A\"\u2018\u2019\u201C\u201D-\u00AD",
            .. "\u00AB\u00BB\u201E\u2E42()\uFF08\uFF09\u2039\u203A",
        ],
        spaceChars = [spaceChar, spaceNoBreake, spaceThin, spaceHair, spaceZeroWidth, spaceNewLine],
        accentChars =
        [
            acuteAccent, modifierLetterAcuteAccent, combiningAcuteAccent, combiningAcuteAccentBelow,
            combiningDoubleAcuteAccent, modifierLetterMiddleDoubleAcuteAccent,
        ],
        apostrophesChars = [apostrophe, apostropheModLetter, hyphen, hyphenMinus, hyphenAmerican, hyphenNonBreaking],
        quotationChars = [.. "\"\u00AB\u00BB\u201E\u2E42\u201C\u201D\u2018\u2019\u2039\u203A"],
        dashesChars = [dashFigure, dashEn, dashEm, dotMiddle],
        hypensDashesChars = [.. dashesChars, minusSign, hyphenMinus, hyphenAmerican, hyphen, hyphenNonBreaking, hyphenSoft];

    public static bool IsSuperscriptDigit(char c) => superscriptDigits.AsSpan().Contains(c);
    public static bool IsChinesePunctuation(char c) => chinesePunctuation.AsSpan().Contains(c);
    /// <summary>
    /// Also true for the free-standing acute accents, which IsSign does not count because they are
    /// not combining marks. SplitWordByLangSymbols uses it to keep an accent with the letter before
    /// it.
    /// </summary>
    public static bool IsAccent(char c) => accentChars.AsSpan().Contains(c);
    public static bool IsApostropheMark(char c) => apostrophesChars.AsSpan().Contains(c);
    public static bool IsDashMark(char c) => dashesChars.AsSpan().Contains(c);
    /// <summary>
    /// Covers what IsDashMark accepts, and adds the minus sign and the hyphens, the soft one
    /// included.
    /// </summary>
    public static bool IsHyphenDashMark(char c) => hypensDashesChars.AsSpan().Contains(c);
    /// <summary>
    /// JoinTouchingDashes leaves a dash alone when its neighbours pass this test, so a space
    /// missing from the set would turn the dash beside it into a hyphen.
    /// </summary>
    public static bool IsSpaceMark(char c) => spaceChars.AsSpan().Contains(c);
    /// <summary>
    /// The ordinary space and the hair space are in this set too, so RemovePunctuationMark also
    /// joins words: "a, b" becomes "ab".
    /// </summary>
    public static bool IsPunctuationMark(char c) => punctuationMarks.AsSpan().Contains(c);

    /// <summary>An accent, a vowel sign or a joiner: part of the letter before it.</summary>
    public static bool IsSign(char c) => c is nullWidthChar or '\u200D' || char.GetUnicodeCategory(c)
        is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark or UnicodeCategory.EnclosingMark;

    /// <summary>
    /// '7' - '0' is 7, the index of the raised seven. Digits of other scripts and other characters
    /// come back unchanged.
    /// </summary>
    public static char ToSuperscriptDigit(char d) => d is >= '0' and <= '9' ? superscriptDigits[d - '0'] : d;
}
