using Quendrix.Scenes;
using static Quendrix.QuendrixController;
using View = Quendrix.Models.Tasks.TaskMemorizeKeyVerse.View;

namespace Quendrix.Tests;

public class VerseTests : WidgetTest
{
    readonly List<string> told = [];

    TextByLetters Verse(string text, string stored = "", View view = View.Default, string missing = "", string remaining = "",
        float width = 500, float height = 300, bool isScrollable = false)
    {
        var area = new SceneObject("work", objectsTrf);
        area.Add<BoxCollider2D>().Size = new(width, height);
        var verse = TextByLetters.CreateInstance(area, text, isScrollable, Vec2.Zero, new(10, 10), default, missing, remaining, view);
        verse.InitLettersObjs(null, false, new(2, 4), 0.75f, false);
        verse.resultChars = [.. stored];
        verse.SubscribeOnCheckAllCorrect((isAll, isLoad, open) => told.Add($"{isAll} {isLoad} {open}"));
        verse.PreProcessingLetterObjects();
        verse.StartSequence(verse.AnimLettersToColor());
        Frames(10);
        return verse;
    }

    static void Type(TextByLetters verse, string letters)
    {
        foreach (char c in letters)
        {
            verse.OnMouseDownBtn();
            if (c == '<') verse.OnMouseUpBackSpBtn();
            else verse.OnMouseUpButton($"{c}", 0);
            Frames(1);
        }
    }

    static string Shown(TextByLetters verse) =>
        string.Concat(verse.verseLettersObjs.Select(tile => tile.GetBelow<IQenText>()!).Select(text => text.text == "" ? "." : text.text));

    [Theory]
    [InlineData("Love (one another).", "LOVE (ONE ANOTHER).", "ONEATHR", "ONE ANOTHER 5-15")]
    [InlineData("God\u2019s love\u2019 is\u2019", "GOD\u02BCS LOVE\u2019 IS\u2019", "GOD\u02BCSLVEI", "")]
    [InlineData("a (b c", "A (B C", "BC", "B C 2-4")]
    [InlineData("(, a) (b\u02BCc) (", "(, A) (B\u02BCC) (", "BC", "B\u02BCC 4-6")]
    [InlineData("ever\u00ADlasting <x>", "EVER\u2010\nLASTING \u2039X\u203A", "EVR\u2010LASTINGX", "")]
    [InlineData("[Luke 6:2] Thus (did)", "[LUKE 6:2]\nTHUS (DID)", "DI", "DID 14-16")]
    [InlineData("[Luke 6:2] Thus", "[LUKE 6:2]\nTHUS", "THUS", "")]
    [InlineData("", "", "", "")]
    public void AVerseTellsWhatIsAsked(string text, string verse, string letters, string words)
    {
        Assert.Equal(verse, TextByLetters.PreprossesVerseStr(text, "", "", true, out var missing, out _, out var missingWords));
        Assert.Equal((letters, words), (missing, string.Join(", ", missingWords.Select(word => $"{word.word} {word.beginIdx}-{word.endIdx}"))));
    }

    [Theory]
    [InlineData("God (is) love", "", "", View.Default, "GOD .. LOVE")]
    [InlineData("God is", "so", "", View.Default, "G.D I.")]
    [InlineData("God is", "", "so", View.Default, ".O. .S")]
    [InlineData("God is", "", "", View.Default, "... ..")]
    [InlineData("[Luke 6:2] Use", "", "", View.Default, "LUKE 6:2\n...")]
    [InlineData("God, is", "", "", View.Phrase, ".... ..")]
    public void OnlyWhatIsAskedIsHidden(string text, string missing, string remaining, View view, string shown) =>
        Assert.Equal(shown, Shown(Verse(text, missing: missing, remaining: remaining, view: view)));

    [Fact]
    public void AChildFillsItInAndFindsItAgain()
    {
        var verse = Verse("God is");
        Type(verse, "GOX");
        Assert.Equal(("GOX ..", "GOX__", 4), (Shown(verse), verse.CreateResultStr(), verse.currentLetterIndex));
        // Back to the wrong letter, and no further: what is right stays.
        Type(verse, "<");
        Assert.Equal(("GO. ..", 2), (Shown(verse), verse.currentLetterIndex));
        Type(verse, "<");
        Assert.Equal(("GO. ..", 2), (Shown(verse), verse.currentLetterIndex));
        // Who has just typed the last letter can take it back.
        Type(verse, "XJZ");
        Assert.Equal(("GOX JZ", 2), (Shown(verse), verse.currentLetterIndex));
        Type(verse, "<");
        Assert.Equal(("GOX J.", 5), (Shown(verse), verse.currentLetterIndex));
        Type(verse, "<<<");
        Assert.Equal(("GO. ..", 2), (Shown(verse), verse.currentLetterIndex));
        verse.OnHitLetterCollider(verse.verseLettersObjs[5]);
        Type(verse, "S");

        var again = Verse("God is", stored: verse.CreateResultStr());
        Assert.Equal(("GO. .S", "GO__S", 2), (Shown(again), again.CreateResultStr(), again.currentLetterIndex));
        told.Clear();
        Type(again, "DJI");
        Assert.Equal(["False False 1", "False False 1", "True False 0"], told);
        Assert.Equal((-1, "GODIS"), (again.currentLetterIndex, again.CreateResultStr()));
        Type(again, "A<");
        Assert.Equal("GOD IS", Shown(again));

        // An answer that has more letters than the verse, as of a time when brackets were letters, is read from its end.
        Assert.Equal("LUKE 6:2\nGO. ..", Shown(Verse("[Luke 6:2] God is", stored: "_LUKE6_2_GO___")));

        told.Clear();
        Verse("God is", stored: "GODIS");
        Assert.Equal("True True 0", told[0]);
    }

    [Fact]
    public void SignsAndDashesComeWithTheirLetters()
    {
        var verse = Verse("प्रेम – है");
        Type(verse, "पम–ह");
        Assert.Equal("True False 0", told[^1]);
        Assert.Equal("पम–ह", verse.CreateResultStr());
        Assert.Equal("प्रेम – है", Shown(Verse("प्रेम – है", stored: "पम–ह")).Replace(".", ""));
        // Where letters are linked by arrows, a lone dash belongs to no word.
        Assert.Equal("GOD – IS", Shown(Verse("God – is", stored: "GOD–IS", view: View.FollowArrows)));
    }

    [Fact]
    public void TheRestOfAQuotationWritesItself()
    {
        var written = new List<char>();
        var verse = Verse("In the beginning, God made it");
        verse.SubscribeOnSetLetterEffect(written.Add);
        Type(verse, "INTHEBEGINNINGG");
        Frames(300);
        Assert.Empty(written);

        verse = Verse("In the beginning “God made”, all");
        verse.SubscribeOnSetLetterEffect(written.Add);
        Type(verse, "INTHEBEGINNINGG");
        Frames(110);
        Assert.Empty(written);
        Frames(60);
        Assert.Equal(['O'], written);
        verse.OnMouseDownBtn();
        Frames(300);
        Assert.Equal(['O'], written);
    }

    [Fact]
    public void OtherGamesMarkLettersThemselves()
    {
        var verse = Verse("God is", view: View.Phrase);
        // Nobody listens: nothing happens.
        Type(verse, "G");
        var marked = new List<string>();
        verse.SubscribeOnMarkLetterAsCorrect((tile, _, isSetViewed) => marked.Add(tile.Name + isSetViewed));
        verse.OnHitLetterCollider(verse.verseLettersObjs[0]);
        Type(verse, "G");
        Assert.Equal(["letterObj_0True"], marked);
    }

    [Theory]
    [InlineData(0, 0), InlineData(1, 1), InlineData(5, 900), InlineData(900, 5), InlineData(500, 300)]
    public void EveryVerseIsLaidOutInEveryArea(float width, float height)
    {
        foreach (var text in new[] { "", " ", "(", "a", ")\n\n(", "Donaudampfschifffahrtsgesellschaft",
            VerseSamples.All[0].Long, VerseSamples.All[2].Long })
            foreach (bool isScrollable in new[] { false, true })
            {
                var verse = Verse(text, width: width, height: height, isScrollable: isScrollable);
                Type(verse, "A<");
                var size = new Vec2(width, height);
                TextByLetters.GetAreaSizeByMaxFontSize(objectsTrf, text, Vec2.Zero, ref size, 5, new(2, 4), 1, out _, out _, out _, out _);
                if (width < 500 || height < 300 || isScrollable) continue;
                Assert.All(verse.verseLettersObjs, tile => Assert.InRange(tile.LocalPosition.Y, -height, 0));
                Assert.All(verse.verseLettersObjs, tile => Assert.InRange(tile.LocalPosition.X, -width / 2, width / 2));
            }
    }

    [Fact]
    public void ABubbleIsAsHighAsItsVerse()
    {
        var size = new Vec2(400, 300);
        var tiles = TextByLetters.GetAreaSizeByMaxFontSize(objectsTrf, "Let there be (light)", Vec2.Zero,
            ref size, 4, new(2, 4), 1, out _, out _, out _, out _);
        var bounds = tiles.Select(tile => tile.Get<Sprite>()!).Where(sprite => sprite.Enabled)
            .Select(sprite => sprite.Bounds).Aggregate((a, b) => a.Union(b));
        Assert.InRange(tiles[0].Get<Sprite>()!.Bounds.Height, 37, 38.5f);
        Assert.InRange(size.Y - bounds.Height, 0, 20);
        Assert.Equal(-size.Y / 2, bounds.Center.Y, 1f);
    }

    [Fact]
    public void ALongVerseScrollsWithTheLetterThatIsTyped()
    {
        var verse = Verse(VerseSamples.All[0].Long, height: 150, isScrollable: true);
        Frames(120);
        for (int i = 0; i < 60; i++) Type(verse, verse.selLtrObj!.Get<ItemAnim>()!.text);
        for (int i = 0; i < 60; i++)
        {
            verse.UpdateThis();
            Frames(1);
        }
        float down = verse.Object.Position.Y - verse.selLtrObj!.Position.Y;
        Assert.InRange(down, 40, 110);
    }
}
