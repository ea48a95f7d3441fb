/*
 * Checks where text breaks into lines and that TextLayout and TextMeasure agree on it. Each row
 * gives a text, words whose measured width becomes the container's width, and the same text with a
 * bar wherever a new line starts. Split makes that form from the layout, so tags and invisible
 * marks stay visible in the comparison.
 */
using Xunit;

namespace Quendrix.Engine.Tests;

public class LineBreakingTests
{
    static readonly TextFormat format = new() { Size = 20, Alignment = TextAlignment.UpperLeft };

    /// <summary>Lines as a child sees them, in a container that is as wide as the given words.</summary>
    [Theory]
    [InlineData("one two three", "one two", "one two |three")]
    [InlineData("one two  three", "one two", "one two  |three")]
    [InlineData("  one two", "  one", "  one |two")]
    [InlineData("one\ntwo\n", "one two", "one\n|two\n|")]
    [InlineData("one\u200Atwo three", "one two", "one\u200Atwo |three")]
    [InlineData("one\u200Btwo three", "onet", "one\u200Bt|wo |thre|e")]
    [InlineData("in John\u00A03:16 he", "in John\u00A0", "in |John\u00A03:|16 he")]
    [InlineData("a ———— b", "a ——", "a |———— |b")]
    [InlineData("well-known", "well-kn", "well-kn|own")]
    [InlineData("go wonderfully on", "wonderf", "go |wonderf|ully on")]
    [InlineData("won\u00ADder\u00ADful news", "wonderf", "won\u00ADder\u00AD|ful |news")]
    [InlineData("won\u00ADder\u00ADful news", "wonderful ne", "won\u00ADder\u00ADful |news")]
    [InlineData("won\u00AD\nderful", "wonderful", "won\u00AD\n|derful")]
    [InlineData("on \u0011the\u0012 way", "on the", "on \u0011the\u0012 |way")]
    [InlineData("起初神创造天地。", "起初神创", "起初神创|造天地。")]
    [InlineData("起初神创造。天地", "起初神创造", "起初神创|造。天地")]
    [InlineData("他说：“你好。”吗", "他说：你", "他说：|“你好。”|吗")]
    [InlineData("a <b>bold</b> word", "a bold", "a |<b>bold</b> |word")]
    [InlineData("one <color=#ff0000>two</color> three", "one two", "one <color=#ff0000>two</color> |three")]
    [InlineData("", "x", "")]
    public void BreaksWhereItMay(string text, string asWideAs, string expected)
    {
        // Only rows with characters from 0x2E80 on need the CJK font; the others run without it.
        Assert.SkipWhen(text.Any(c => c >= 0x2E80) && Font.Find("Noto Sans CJK SC") is null, "Noto Sans CJK is not installed");
        // Measuring sample words keeps the rows independent of the font's exact widths. "one two"
        // holds "one two " because spaces at the end of a line do not count, while "wonderf" is
        // too narrow for "wonderfully", which first moves to its own line and is cut only there.
        var width = TextMeasure.PreferredWidth(asWideAs, format);
        var layout = new TextLayout(text, format, new Vec2(width, 0));
        Assert.Equal(expected, Split(layout));
        Assert.Equal(layout.LineCount, TextMeasure.LineCount(text, format, width));
        Assert.Equal(layout.Height, TextMeasure.PreferredHeight(text, format, width));
    }

    static string Split(TextLayout layout)
    {
        var text = layout.Text;
        // Goes from the last line to the first, because a bar put in shifts the positions behind
        // it. The first line gets none.
        for (var i = layout.LineCount - 1; i > 0; i--) text = text.Insert(layout.LineStart(i), "|");
        return text;
    }
}
