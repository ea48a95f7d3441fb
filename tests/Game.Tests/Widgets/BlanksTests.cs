/*
 * Checks texts whose bracketed words are blanks to be filled. Text builds the widget in an area
 * whose collider gives the size, and the tests find the letter boxes of the blanks by the object
 * name word_dcr. With isLoadingResult false, SetWordDescriptions writes a word over the following
 * frames. Scrolling moves on with UpdateScroll, which the tests call themselves.
 */
using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

public class BlanksTests : WidgetTest
{
    const string Long =
        "one [two] three four five six seven eight nine ten eleven twelve thirteen fourteen [fifteen] sixteen seventeen eighteen nineteen [twenty]";

    static TextWithMissingWords Text(string text, float width = 500, float height = 300)
    {
        var area = new SceneObject("area", objectsTrf);
        area.Add<BoxCollider>().Size = new(width, height);
        return TextWithMissingWords.CreateInstance(area, text, isShowWords: true);
    }

    static SceneObject[] Boxes(TextWithMissingWords text) => [.. text.Object.SelfAndBelow().Where(o => o.Name == "word_dcr")];

    static string Letters(SceneObject word) => string.Concat(word.Children.Select(box => box.GetBelow<IQenText>()!.text));

    /// <summary>
    /// The words are kept in capitals. The straight apostrophe drops out while the curly one stays,
    /// and a stray bracket makes no blank.
    /// </summary>
    [Theory]
    [InlineData("Love your [neighbour]", "NEIGHBOUR")]
    [InlineData("A dash \u2014 and [two words], [it's] [well-known] and [O\u2019Neill]s", "TWO WORDS|ITS|WELL-KNOWN|O\u2019NEILL")]
    [InlineData("] stray [ [one] ]", "ONE")]
    [InlineData("{link} <b>[bold]</b> [प्रेम]", "BOLD|प्रेम")]
    [InlineData("none []", "")]
    public void EachBlankHasItsWord(string source, string words)
    {
        var text = Text(source);
        Assert.Equal(words, string.Join('|', text.words));
        // A space gets no box, so TWO WORDS is compared as TWOWORDS.
        Assert.Equal(words.Replace(" ", ""), string.Join('|', Boxes(text).Select(Letters)));
        // They stand where the text has left room for them.
        var label = text.Object.GetBelow<IQenText>()!;
        int at = 0;
        foreach (var word in Boxes(text))
        {
            // The label marks the room for a word with this tag, whose length is 10, so at becomes
            // the first character of the room. It isn't set back, which makes the next search find
            // the next word's room.
            at = label.text.IndexOf("#00ff0000>", at, StringComparison.Ordinal) + 10;
            var room = label.GetPhraseBounds(at, label.text.IndexOf('<', at) - 1);
            float middle = (word.Children[0].Position.X + word.Children[^1].Position.X) / 2;
            Assert.Equal(room.Center.X, middle, 0.01f);
            Assert.Equal(room.Center.Y, word.LocalPosition.Y);
            // About 30 units for a box: the 9 letters of NEIGHBOUR need a room 263 to 295 wide.
            Assert.InRange(room.Size.X, 30 * word.Children.Count - 7, 30 * word.Children.Count + 25);
        }
    }

    [Fact]
    public void AWordIsWrittenLetterByLetter()
    {
        var text = Text("God is [love]");
        string told = "";
        text.SubscribOnStartTypeEffect(() => told += "start ");
        text.SubscribOnEndTypeEffect(() => told += "end");
        text.SetWordDescriptions(0, isLoadingResult: false);
        // There is no blank 7, so this call must change nothing, and the start is told once.
        text.SetWordDescriptions(7, isLoadingResult: false);
        var boxes = Boxes(text)[0].Children;
        Frames(40);
        Assert.Equal(("start ", 2), (told, boxes.Count(box => box.Tag == "item")));
        Frames(60);
        Assert.Equal(("start end", 4), (told, boxes.Count(box => box.Tag == "item")));
    }

    [Fact]
    public void TheWordThatIsFoundComesIntoSight()
    {
        var text = Text(Long, 300, 150);
        // Taken before anything scrolls, as the fixed edge from which the depth of a word is
        // measured.
        float top = text.Object.Position.Y;
        Look(() => text.SetWordDescriptions(2, isLoadingResult: true), 2);
        // The first two are open and out of sight.
        Look(text.SetWordDescrPositionInVisibleArea, 0);

        void Look(Action action, int word)
        {
            Assert.NotInRange(top - Boxes(text)[word].Position.Y, 0, 140);
            action();
            for (int i = 0; i < 60; i++)
            {
                text.UpdateScroll();
                Frames(1);
            }
            Assert.InRange(top - Boxes(text)[word].Position.Y, 10, 130);
        }
    }

    [Theory]
    [InlineData(0, 0), InlineData(1, 500), InlineData(500, 1)]
    public void EveryTextIsLaidOutInEveryArea(float width, float height)
    {
        foreach (var source in new[] { "", "[", "[a]", Long })
        {
            var text = Text(source, width, height);
            // Blank 0 is asked for even where the source has none. Nothing is asserted: the test
            // fails if a call throws.
            text.SetWordDescriptions(0, isLoadingResult: true);
            text.UpdateScroll();
            Frames(1);
        }
    }
}
