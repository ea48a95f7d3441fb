/*
 * Checks the geometry of laid-out text: widths, character boxes, alignment, fitting, scripts that
 * need reordering or whole syllables, and drawing. Layout builds a TextLayout from a text, a
 * container and a format; tests change the shared format with "with" and leave the original alone.
 * The upper left corner of the container is (0, 0) and y grows upwards, so lines lie at negative
 * y. Boxes are asked for by the position in the raw text, tags included.
 */
using SkiaSharp;
using Xunit;

namespace Quendrix.Engine.Tests;

public class TextLayoutTests
{
    static readonly TextFormat format = new() { Size = 30, Alignment = TextAlignment.UpperLeft };

    static TextLayout Layout(string text, float width = 0, float height = 0, TextFormat? other = null) =>
        new(text, other ?? format, new Vec2(width, height));

    [Theory]
    [InlineData("a <color=#FF0000>red</color> word", "a red word")]
    [InlineData("<color=#00000000>gone</color> but <size=60>wide</size>", "gone but wide")]
    [InlineData("<COLOR=#ff0000ff>a<color=nonsense>b</color>c</color></b>", "abc")]
    [InlineData("be\u200Bgin\u0011ning\u00AD", "beginning")]
    public void TagsAndMarksTakeNoWidth(string text, string seen)
    {
        // Hidden text still takes its width, as "gone" shows, and an unknown colour or a closing
        // tag without a partner takes none. The size tag leaves the width as it is.
        Assert.Equal(TextMeasure.PreferredWidth(seen, format), TextMeasure.PreferredWidth(text, format), 0.01f);
        var layout = Layout(text);
        // Looks only at characters that cannot also be visible text in these rows.
        for (var i = 0; i < text.Length; i++)
            if (text[i] is '<' or '=' or '#' or '>' or '\u200B' or '\u0011' or '\u00AD') Assert.Equal(0, layout.CharacterBox(i).Width);
    }

    [Theory]
    [InlineData("I <3 you")]
    [InlineData("a<br>b")]
    [InlineData("1 < 2 > 1")]
    [InlineData("<>")]
    public void OtherAngleBracketsAreText(string text) =>
        Assert.Equal(TextMeasure.PreferredWidth(text, format with { Tags = false }), TextMeasure.PreferredWidth(text, format));

    [Fact]
    public void BoxesStandSideBySideAndShareTheirLinesCenter()
    {
        const string text = "In the <b>beginning</b>\nGod <size=90>created</size> the heaven";
        var layout = Layout(text, 260);
        Assert.True(layout.LineCount > 2);
        // Runs one past the last character: that position has a box too, at the end of the last
        // line.
        for (var i = 1; i <= text.Length; i++)
        {
            Rect before = layout.CharacterBox(i - 1), box = layout.CharacterBox(i);
            if (layout.LineOf(i) == layout.LineOf(i - 1))
            {
                Assert.Equal(before.Center.Y, box.Center.Y, 0.001f);
                Assert.Equal(before.Right, box.Left, 0.01f);
            }
            else
            {
                // A new line lies lower and starts at the left edge.
                Assert.True(box.Center.Y < before.Center.Y);
                Assert.Equal(0, box.Left, 0.01f);
            }
        }
        Assert.True(layout.CharacterBox(text.IndexOf(' ')).Width > 0);
        Assert.Equal(-layout.Height, layout.CharacterBox(text.Length).Bottom, 0.01f);
    }

    [Fact]
    public void AlignmentMovesTheBlockInItsContainer()
    {
        for (var i = 0; i < 9; i++)
        {
            var layout = Layout("word", 200, 100, format with { Alignment = (TextAlignment)i });
            var first = layout.CharacterBox(0);
            // The nine values count by rows from the upper left, so i % 3 is the column and i / 3
            // the row. For i = 5, third column and second row, the block moves by all of the free
            // width and half of the free height.
            Assert.Equal((200 - layout.Width) * (i % 3) / 2, first.Left, 0.01f);
            Assert.Equal(-(100 - layout.Height) * (i / 3) / 2, first.Top, 0.01f);
        }
    }

    [Fact]
    public void SingleLettersCanStandInTheVeryMiddle()
    {
        foreach (var letter in new[] { "g", "A", "\u0429", "'" })
        {
            // An apostrophe has its ink far above the middle of its line; with AlignByInk the
            // ink's centre must still meet the container's at (40, -40).
            var layout = Layout(letter, 80, 80, format with { Alignment = TextAlignment.MiddleCenter, AlignByInk = true });
            var ink = layout.InkBox(0, 0);
            Assert.Equal(40, ink.Center.X, 0.05f);
            Assert.Equal(-40, ink.Center.Y, 0.05f);
            Assert.InRange(ink.Width, 1, layout.CharacterBox(0).Width + 1);
        }
    }

    [Fact]
    public void ContainerAsWideAsItsTextHoldsIt()
    {
        foreach (var size in new[] { 0.7f, 3, 17.3f, 60, 211 })
        {
            var sized = format with { Size = size };
            var width = TextMeasure.PreferredWidth("For God so loved the world", sized);
            // The measured width is handed back as the limit, so a rounding difference at any of
            // these sizes would push the last word to a second line.
            Assert.Equal(1, TextMeasure.LineCount("For God so loved the world", sized, width));
            Assert.Equal(2, TextMeasure.LineCount("For God so loved the world", sized, width * 0.99f));
        }
    }

    [Fact]
    public void LargestSizeIsTheFirstThatFits()
    {
        const string text = "Blessed are the peacemakers: for they shall be called";
        var container = new Vec2(300, 90);
        var size = TextMeasure.LargestSize(text, format, container, 50, 10);
        Assert.InRange(size, 11, 49);
        Assert.True(TextMeasure.Fits(text, format with { Size = size }, container));
        // One unit more must not fit, or the result would not be the largest size.
        Assert.False(TextMeasure.Fits(text, format with { Size = size + 1 }, container));
        // If even the smallest size does not fit, that smallest size is returned.
        Assert.Equal(10, TextMeasure.LargestSize(text, format, new Vec2(20, 20), 50, 10));

        // A word is never cut to make the rest larger.
        var word = TextMeasure.LargestSize("peacemakers", format, new Vec2(100, 1000), 50, 10);
        Assert.Equal(1, TextMeasure.LineCount("peacemakers", format with { Size = word }, 100));
    }

    [Fact]
    public void ArabicIsPutIntoOrderLineByLine()
    {
        Assert.SkipWhen(Font.Find("Noto Sans Arabic") is null, "Noto Sans Arabic is not installed");
        const string text = "سلام عليكم 12 abc";
        var layout = Layout(text);
        // Finds the first place of a character in the raw text, so the letters below are picked
        // from the word meant.
        float X(char c) => layout.CharacterBox(text.IndexOf(c)).Left;
        // From right to left stand the first word, the second, the number and "abc", while the
        // digits and the Latin letters run left to right within themselves.
        Assert.True(X('س') > X('ع') && X('ع') > X('1') && X('1') < X('2') && X('1') > X('a') && X('a') < X('c'));

        // Wrapped, the first word stays on the first line.
        var narrow = Layout(text, TextMeasure.PreferredWidth("سلام ع", format));
        Assert.Equal(text.IndexOf('ع'), narrow.LineStart(1));
        // The last letter of the first word is its leftmost, and so touches the left edge.
        Assert.Equal(0, narrow.CharacterBox(text.IndexOf('م')).Left, 0.01f);
    }

    [Fact]
    public void SyllablesOfDevanagariStayWhole()
    {
        Assert.SkipWhen(Font.Find("Noto Sans Devanagari") is null, "Noto Sans Devanagari is not installed");
        const string text = "क्षत्रिय";
        // At a width of 1 a break falls wherever one is allowed: after the first, second and third
        // syllable, which have 3, 4 and 1 characters.
        var layout = Layout(text, 1);
        // A line may start with a consonant only, not with a vowel sign or the mark that joins two
        // consonants.
        for (var i = 1; i < layout.LineCount; i++) Assert.Contains(text[layout.LineStart(i)], "कषतरय");
        Assert.Equal(3, layout.LineCount);
    }

    [Fact]
    public void LettersAreDrawnInTheirBoxesAndHiddenOnesAreNot()
    {
        using var bitmap = new SKBitmap(1000, 180);
        using var canvas = new SKCanvas(bitmap);
        // The layout's y grows upwards and the bitmap's downwards; without the flip the text would
        // lie outside the bitmap.
        canvas.Scale(1, -1);
        const string text = "HH<color=#00000000>HH</color><color=#FF0000>HH</color>";
        var layout = new TextLayout(text, format with { Size = 150 }, new Vec2(1000, 180));
        // Shadow and outline are on so that the hidden letters are seen to lose these as well.
        layout.Draw(canvas, new TextLook(Color.Black) { Shadow = Color.Black, ShadowOffset = new(0.02f, -0.02f),
            Outline = Color.Black, OutlineWidth = 0.01f });

        SKColor Middle(int letter)
        {
            // "H" does not occur in the tags, so counting it in the raw text finds the visible
            // letters. Its middle lies on the crossbar and thus on ink.
            var place = text.IndexOf('H');
            for (var i = 0; i < letter; i++) place = text.IndexOf('H', place + 1);
            var center = layout.CharacterBox(place).Center;
            return bitmap.GetPixel((int)center.X, (int)-center.Y);
        }
        Assert.Equal(SKColors.Black, Middle(1));
        // Letters 0 and 1 take the colour of the look, 2 and 3 are hidden, 4 and 5 are red from
        // their tag.
        Assert.Equal(0, Middle(2).Alpha);
        Assert.Equal(SKColors.Red, Middle(5));
    }
}
