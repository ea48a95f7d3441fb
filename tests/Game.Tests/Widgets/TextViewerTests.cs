using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

/// <summary>A view of 500 by 600 units in the middle of the screen.</summary>
public class TextViewerTests : WidgetTest
{
    const string Verses =
        "1 In the beginning God created the heaven and the earth. 2 And the earth was without form, and void; and darkness "
        + "was upon the face of the deep.";

    TextViewer viewer = null!;

    TextViewer Show(string text, TextViewer.Flag flags = TextViewer.Flag.DefaultBible, SceneObject[]? items = null, string additionalData = "")
    {
        viewer = TextViewer.Create(objectsTrf, Vec3.Zero, new(500, 600), text, flags: flags, items: items, additionalData: additionalData);
        EachFrame = () => viewer.UpdateTextViewer();
        Frames(1);
        return viewer;
    }

    static void SpeakRussian()
    {
        Localization.UpdateLangugesJson(Assets.Text("texts/languages")!.Replace("\"gb\"", "\"ru\""), false);
        Settings.Language = "ru";
    }

    [Theory]
    [InlineData("##Noah", "Noah", 30, TextAlignment.UpperLeft)]
    [InlineData("###Noah", "Noah", 32, TextAlignment.UpperCenter)]
    [InlineData("<###Noah", "Noah", 32, TextAlignment.UpperLeft)]
    [InlineData("#######Noah", "Noah", 36, TextAlignment.UpperCenter)]
    [InlineData(">##Genesis 6:9", "Genesis 6:9", 30, TextAlignment.UpperCenter)]
    [InlineData("**Noah#1>", "Noah#1", 24, TextAlignment.UpperRight)]
    [InlineData("###", "", 32, TextAlignment.UpperCenter)]
    public void SignsMakeHeadings(string line, string text, float size, TextAlignment alignment)
    {
        var heading = Assert.Single(Show(line).HeadersList);
        Assert.Equal((text, size, alignment), (heading.text, heading.fontSize, heading.alignment));
        Assert.Empty(viewer.ParagraphsList);
    }

    [Theory]
    [InlineData("John 3:16-17 says", "John ³˸¹⁶⁻¹⁷\u00A0says")]
    [InlineData("rain for {40 days and} 2 And", "rain for 40\u00A0days\u00A0and ²\u00A0And")]
    [InlineData("~FF0000~2 And", "²\u00A0And")]
    [InlineData("~2 And", "~²\u00A0And")]
    [InlineData("God\u2019s \u2019tis", "God\u02BCs \u2019tis")]
    [InlineData(">", "")]
    public void PlainTextIsSetWell(string line, string text)
    {
        var paragraph = Assert.Single(Show(line).ParagraphsList);
        Assert.Equal(text, paragraph.text);
        Assert.Equal(line.StartsWith("~F", StringComparison.Ordinal) ? new Color(1, 0, 0) : ColorUtils.quendrixColors[QuendrixColors.TextDefault],
            paragraph.label!.color);
    }

    [Fact]
    public void ShortRussianWordsStayWithTheNextOne()
    {
        SpeakRussian();
        Assert.Equal("И\u00A0в\u00A0ковчег вошёл Ной, а\u00A0с\u00A0ним его сыновья",
            TextViewer.TypographTextProc("И в ковчег вошёл Ной, а с ним его сыновья "));
    }

    [Fact]
    public void EveryWordAndVerseIsKnown()
    {
        var paragraph = Show("1 Here am I 2 So it was\u00ADn\u2019t 3 a").ParagraphsList[0];
        Assert.Equal(["¹", "Here", "am", "I", "²", "So", "it", "wasn\u02BCt", "³", "a"],
            paragraph.words.Select(w => paragraph.text[w.startIdx..(w.endIdx + 1)]));
        Assert.Equal([(0, 3), (4, 7), (8, 9)], paragraph.verses.Select(v => (v.startIdx, v.endIdx)));
        Assert.Equal([2, 1], new[] { TextViewer.Flag.None,
            TextViewer.Flag.DefaultBible }.Select(f => Show("1 It rained {40 days}", f).ParagraphsList[0].verses.Count));

        // A word as wide as three lines.
        paragraph = Show("So " + new string('a', 78) + " it").ParagraphsList[0];
        Assert.Equal([1, 3, 1], paragraph.words.Select(w => w.boundsList.Count));
    }

    [Fact]
    public void PicturesStandBetweenTheLines()
    {
        var items = new[] { "ARK", "WIDE" }.Select((name, i) =>
            QenSprite.CreateSpriteFromTexture(name, objectsTrf, new(200 + i * 1000, 200), "", isCollider2d: true).Object).ToArray();
        Show("Before\n[ark]\nAfter\n[wide]\n[Dove] [flies]", items: items);
        var paragraphs = viewer.ParagraphsList;
        Assert.Equal(["Text", "Image", "Text", "Image", "Text"], paragraphs.Select(p => p.type.ToString()));
        Assert.Equal("Dove flies", paragraphs[4].text);
        var edges = paragraphs.Select(p => p.obj.Get<BoxCollider2D>()!.Bounds).SelectMany(b => new[] { b.Max.Y, b.Min.Y }).ToList();
        Assert.Equal(edges.OrderDescending(), edges);
        Assert.InRange(items[1].Get<BoxCollider2D>()!.Bounds.Size.X, 350, 500);
        Assert.Equal("[ark]", Show("[ark]").ParagraphsList[0].text);
    }

    [Theory, InlineData("idle"), InlineData("")]
    public void AFigureAnswersATapAndWaitsAgain(string waiting)
    {
        var lamb = SkeletonFigure.Create(SkeletonAsset.Load("figures/lamb")!, objectsTrf, withBoxes: false);
        // As a task loads it.
        (lamb.Object.Name, lamb.Speed) = ("LAMB", 0);
        lamb.Tracks.Set(0, "idle");
        Show("[Lamb]\nBaa", items: [lamb.Object], additionalData: $"skel\nLAMB;{waiting};happy\nDOVE");
        Assert.Equal("idle", lamb.Tracks.Current(0)!.Animation.Name);
        Press(At(lamb.Object.Get<BoxCollider2D>()!.Bounds.Center));
        Release();
        Assert.Equal("happy", lamb.Tracks.Current(0)!.Animation.Name);
        Frames(60 * 6);
        Assert.Equal("idle", lamb.Tracks.Current(0)!.Animation.Name);
    }

    [Fact]
    public void HoldAndDragMarksWordsAndTakesThemBack()
    {
        Show(Verses);
        Press(At(Word(3)));
        Frames(20);
        Release();
        Assert.Equal("", Marked());

        Hold(Word(3), Word(7));
        Assert.Equal("beginning God created the heaven", Marked(isForNow: true));
        Assert.Equal("", Marked());
        MoveTo(At(Word(5)));
        Release();
        Assert.Equal("beginning God created", Marked());

        Hold(Word(5), Word(4));
        Release();
        Assert.Equal("beginning", Marked());
        Assert.Single(viewer.ParagraphsList[0].markSelections);
        Hold(Word(4), Word(16));
        // One for each line.
        Assert.Equal(LineCount(viewer.ParagraphsList[0], 3, 16), viewer.ParagraphsList[0].markSelections.Count);
    }

    [Fact]
    public void AFingerAtTheEdgePullsTheTextOn()
    {
        Show(string.Join(' ', Enumerable.Repeat(Verses, 20)));
        Hold(Word(3), new(0, -295));
        float seen = viewer.ScrollPosition;
        Frames(60);
        Assert.InRange(viewer.ScrollPosition - seen, 150, 300);
        int marked = Marked(isForNow: true).Length;
        MoveTo(At(Vec2.Zero));
        Release();
        Assert.InRange(Marked().Length, 300, marked - 100);
        seen = viewer.ScrollPosition;
        Frames(30);
        Assert.Equal(seen, viewer.ScrollPosition);
    }

    [Fact]
    public void TheHandCanShowHowToMark()
    {
        Show(Verses);
        InputS.IsSimulationMode = true;
        MoveHand(Word(3));
        InputS.SetMouseButtonDown(0, true);
        InputS.SetMouseButton(0, true);
        Frames(1);
        InputS.SetMouseButtonDown(0, false);
        Frames(40);
        MoveHand(Word(5));
        Frames(1);
        InputS.SetMouseButton(0, false);
        InputS.SetMouseButtonUp(0, true);
        Frames(1);
        InputS.InterruptSim();
        Assert.Equal("beginning God created", Marked());

        static void MoveHand(Vec2 at) => InputS.SetMousePosition(at.X, at.Y);
    }

    [Fact]
    public void TwoTapsMarkTheVerse()
    {
        Show(Verses);
        Tap(At(Word(16)), then: 3);
        Tap(At(Word(17)), then: 3);
        Assert.StartsWith("² And the earth was", Marked());
        Assert.EndsWith("of the deep.", Marked());
        Frames(60);
        Tap(At(Word(17)), then: 3);
        Tap(At(Word(17)), then: 3);
        Assert.Equal("", Marked());

        viewer.Flags |= TextViewer.Flag.DisableSelection;
        Tap(At(Word(3)), then: 3);
        Tap(At(Word(3)), then: 3);
        Hold(Word(3), Word(5));
        Release();
        Assert.Equal("", Marked());
    }

    [Fact]
    public void WhoThrowsTheTextMarksNothing()
    {
        Show(string.Join('\n', Enumerable.Repeat(Verses, 20)));
        for (int i = 0; i < 2; i++)
        {
            Press(At(new Vec2(0, -50)));
            for (int step = 1; step < 6; step++) MoveTo(At(new Vec2(0, -50 + step * 30)));
            Release();
        }
        Frames(60);
        Assert.InRange(viewer.ScrollPosition, 250, 5000);
        Assert.All(viewer.ParagraphsList, p => Assert.Empty(p.markSelections));
    }

    [Fact]
    public void WhoPullsTheTextSlowlyMarksNothing()
    {
        Show(string.Join('\n', Enumerable.Repeat(Verses, 20)));
        Press(At(new Vec2(0, -50)));
        for (int step = 1; step <= 120; step++) MoveTo(At(new Vec2(0, -50 + step / 3f)));
        Release();
        Assert.InRange(viewer.ScrollPosition, 35, 45);
        Assert.All(viewer.ParagraphsList, p => Assert.Empty(p.markSelections));
    }

    [Fact]
    public void WhatIsHiddenOrCoveredIsNotTouched()
    {
        Show(string.Join('\n', Enumerable.Repeat(Verses, 20)));
        viewer.SetScrollPos = 400;
        Frames(1);
        Hold(new(0, 320), new(100, 320));
        Release();
        var button = new SceneObject("button", objectsTrf) { LocalPosition = new(0, 0, -200) };
        button.Add<BoxCollider>().Size = new(100, 100, 0);
        Hold(new(0, 0), new(100, 0));
        Release();
        Assert.All(viewer.ParagraphsList, p => Assert.Empty(p.markSelections));
    }

    [Theory]
    [InlineData("the DARKNESS, was upon", true, "darkness was upon", "")]
    [InlineData("2 And the earth was without form", true, "And the earth was without form,", "")]
    [InlineData("… God made the heaven and the earth", true, "God created the heaven and the earth.", "")]
    [InlineData("heaven", true, "heaven", "")]
    [InlineData("In the beginning was the unicorn", true,
        "In the beginning God created the heaven and the earth. ² And the earth was without form, and void; and darkness was upon the", "unicorn;")]
    [InlineData("Unicorns everywhere", false, "", "Unicorns;everywhere;")]
    [InlineData("earth", true, "earth.", "")]
    [InlineData("form", false, "", "")]
    public void APassageIsFound(string passage, bool isFound, string marked, string missing)
    {
        Show("Before all that\n" + Verses);
        Assert.Equal(isFound, viewer.Search(passage));
        Assert.Equal(missing, viewer.MissingWords);
        Assert.Contains(marked, Marked(isForNow: true, paragraph: 1));
    }

    [Fact]
    public void AFoundPassageComesIntoTheMiddle()
    {
        Show(string.Join('\n', Enumerable.Repeat(Verses, 20)) + "\n##The end\nNoah opened the window\nand waited\n"
            + Verses + "\n" + Verses + "\n" + Verses);
        Assert.True(viewer.Search("window and waited"));
        Frames(60);
        Assert.Equal("window", Marked(isForNow: true, paragraph: 20));
        Assert.Equal("and waited", Marked(isForNow: true, paragraph: 21));
        Assert.InRange(viewer.ParagraphsList[20].markSelections[0].markSprite.Object.Position.Y, -25, 25);

        // At the beginning there is nothing to push down.
        Assert.True(viewer.Search("In the beginning"));
        Frames(60);
        Assert.Equal(0, viewer.ScrollPosition);
    }

    [Theory]
    [InlineData("In the beginning")]
    [InlineData("Noah waited")]
    [InlineData("face of the deep.")]
    public void ASearchCutsNoLineAtTheUpperEdge(string passage)
    {
        Show("##Genesis 1\n" + Verses + "\n##Genesis 8:10\nNoah waited yet other seven days.\n##Genesis 1:2\n" + Verses[58..]);
        for (float height = 130; height < 170; height += 7)
        {
            viewer.Resize(new(500, height));
            Assert.True(viewer.Search(passage));
            Frames(60);
            var headings = viewer.HeadersList.Select(h => (h.gameObj.LocalPosition.Y, h.gameObj.LocalPosition.Y - h.preferredHeight));
            var words = viewer.ParagraphsList.SelectMany(p => p.words).Select(w => (w.boundsList[0].Max.Y, w.boundsList[0].Min.Y));
            Assert.DoesNotContain(headings.Concat(words), line => line.Item1 > 0.1f - viewer.ScrollPosition && line.Item2 < -0.1f - viewer.ScrollPosition);
        }
    }

    [Fact]
    public void AnyTextFitsIntoAnyView()
    {
        string[] texts = ["", "\n\n", " ", "\r\n", "[", "{", "~", "~~", "<", ">#", "*", "</color>", "1", "\u00AD",
            "\u0085", Verses, "###" + Verses, new('a', 5000)];
        foreach (var size in new Vec2[] { new(0, 0), new(1, 0), new(0, 500), new(20, 20), new(-5, -5) })
            foreach (var text in texts)
            {
                viewer = TextViewer.Create(objectsTrf, Vec3.Zero, size, text, items: [], fontSizeMultiplyer: 100);
                _ = viewer.ContenSize;
                foreach (var paragraph in viewer.ParagraphsList) viewer.SelectWords(paragraph, 0, paragraph.words.Count - 1, false);
                viewer.Search("In the beginning");
                Frames(1);
                viewer.Resize(new(0, 0));
                Frames(1);
                viewer.Object.DestroyNow();
            }
        Assert.DoesNotContain(Lines, l => l.Kind is LogKind.Error or LogKind.Exception);
    }

    /// <summary>Where a word of the first paragraph stands in the world.</summary>
    Vec2 Word(int index) => viewer.ParagraphsList[0].obj.Parent!.ToWorld(viewer.ParagraphsList[0].words[index].boundsList[0].Center);

    string Marked(bool isForNow = false, int paragraph = 0)
    {
        var p = viewer.ParagraphsList[paragraph];
        return string.Join(' ', p.words.Where(w => isForNow ? w.tmpSel : w.selected).Select(w => p.text[w.startIdx..(w.endIdx + 1)]));
    }

    static int LineCount(TextViewer.Paragraph p, int from, int to) =>
        p.words[from..(to + 1)].Select(w => w.boundsList[0].Center.Y).Distinct().Count();

    void Hold(Vec2 from, Vec2 to)
    {
        Press(At(from));
        Frames(40);
        MoveTo(At((from + to) / 2));
        MoveTo(At(to));
    }
}
