/*
 * Checks how a text finds its font size, breaks its lines and offers its links. The constructor
 * makes a fresh text for each test, which then sets box, size and words through IQenText. The size
 * shown comes from scaling the object, with 60 as scale 1, so a measure taken from the Label has
 * to be multiplied by LocalScale.X before it is compared with the box.
 */
using Quendrix.Engine;

namespace Quendrix.Tests;

public class TextTests : GameTest
{
    // Made after the scene was emptied.
    readonly IQenText text;

    public TextTests() => text = UTextCreate.CreateUiTextGO();

    [Fact]
    public void AFixedSizeScalesTheWholeObject()
    {
        // At size 30 the scale is 30 / 60 = 0.5, so the label inside must lay out in (12, 4) to
        // fill the (6, 2) that was asked for.
        text.TextContainerSize = new(6, 2);
        text.FontSize(30);
        var label = text.gameObj.Get<Label>()!;
        Assert.Equal((0.5f, new Vec2(12, 4)), (text.gameObj.LocalScale.X, label.Container));
    }

    [Fact]
    public void TheLargestSizeThatFitsIsChosen()
    {
        text.TextContainerSize = new(250, 50);
        text.FontSize(40, 15);
        text.text = "In the beginning God created the heaven and the earth";
        Assert.InRange(text.fontSize, 16, 25);
        Assert.True(text.preferredHeight <= 50);

        // Neither the size range nor the words are set again: a new box alone must make the text
        // look for its size anew.
        text.TextContainerSize = new(400, 100);
        Assert.True(text.fontSize > 25);
    }

    [Fact]
    public void WhereNothingFitsTheLastSizeStands()
    {
        text.TextContainerSize = new(20, 10);
        text.FontSize(40, 15);
        text.text = "Nebuchadnezzar";
        // 15 is the smallest size allowed, and 15 / 60 = 0.25 the scale that goes with it, though
        // the word still doesn't fit.
        Assert.Equal((15, 0.25f), (text.fontSize, text.gameObj.LocalScale.X));
    }

    [Fact]
    public void AMirroredTextStaysMirrored()
    {
        // The minus has to be there before Init, which sets the amount of the scale anew but keeps
        // its sign. The word fits at the largest size, 40, hence -40 / 60.
        text.gameObj.LocalScale = new(-1, 1, 1);
        text.Init(new(200, 50), 15, 40, Color.Black, "Amen");
        Assert.Equal(-40 / 60f, text.gameObj.LocalScale.X, 0.001f);
    }

    /// <summary>
    /// A soft hyphen stays where the line breaks behind it and is taken out where the word stays
    /// whole. At 150 the long word parts, at 400 it doesn't, and a break that is given already
    /// isn't doubled.
    /// </summary>
    [Theory]
    [InlineData("Donaudampf\u00ADschifffahrt", 150, "Donaudampf\u00AD\nschifffahrt")] // too long for its line
    [InlineData("Donaudampf\u00ADschifffahrt", 400, "Donaudampfschifffahrt")]
    [InlineData("die\nDampf\u00ADfahrt ist", 150, "die\nDampffahrt ist")]
    [InlineData("Donaudampf\u00AD\nschifffahrt", 150, "Donaudampf\u00AD\nschifffahrt")] // broken already
    public void LongWordsPartAtTheirSoftHyphen(string given, float width, string shown)
    {
        text.TextContainerSize = new(width, 100);
        text.FontSize(20);
        text.text = given;
        Assert.Equal(shown, text.text);
    }

    [Fact]
    public void EachLineStaysWhole()
    {
        // The mode is set before Init hands over box and words. Two lines mean that the break
        // given is the one break shown: the size gives way, not the line.
        text.FitMode = QenTextBase.TextFitMode.FitEachLine;
        text.Init(new(150, 200), 5, 60, Color.Black, "The Lord is my\nshepherd");
        Assert.Equal(2, text.gameObj.Get<Label>()!.LineCount);
    }

    [Fact]
    public void LineBreaksLoseNoLetter()
    {
        text.TextContainerSize = new(60, 200);
        text.FontSize(20);
        text.text = "起初神创造天地 and so on";
        var lines = text.SetHyphenedText();
        // Spaces are left out on both sides because a line break may take the place of one. The
        // count below makes sure that lines were broken at all.
        Assert.Equal(text.text.Replace(" ", ""), lines.Replace("\n", "").Replace(" ", ""));
        Assert.True(lines.Count(c => c == '\n') > 1);
    }

    public static TheoryData<string> Languages => new(
        "In the beginning God created the heaven and the earth.",
        "Blessed are the {peacemakers}: for they shall be called <b>the children of God</b>.",
        "Und Gott sah an alles, was er ge\u00ADmacht hatte: Barm\u00ADherzig\u00ADkeit und Recht\u00ADschaffen\u00ADheit!",
        "В начале сотворил Бог небо и землю. Земля же была безвидна и пуста.",
        "आदि में परमेश्वर ने आकाश और पृथ्वी की सृष्टि की।",
        "في البدء خلق الله السماوات والأرض. وكانت الأرض خربة وخالية.",
        "起\u200A初，\u200A神\u200A创\u200A造\u200A天\u200A地。 地\u200A是\u200A空\u200A虚\u200A混\u200A沌。");

    [Theory]
    [MemberData(nameof(Languages))]
    public void WhatFitsStaysInsideItsBox(string verse)
    {
        var label = text.gameObj.Get<Label>()!;
        var fitted = 0;
        foreach (var box in (Vec2[])[new(500, 30), new(300, 60), new(200, 100), new(120, 150), new(90, 90), new(60, 400)])
        {
            text.Init(box, 8, 60, Color.Black, "");
            // The words come after the box and the range, so it is the text setter that has to fit
            // them here.
            text.text = verse;
            // At 8, the lower limit, the size tells nothing about fitting, since it stands even
            // where the words run over.
            if (text.fontSize == 8) continue;
            fitted++;
            var scale = text.gameObj.LocalScale.X;
            Assert.True(label.RenderedWidth * scale <= box.X * 1.001f && label.RenderedHeight * scale <= box.Y * 1.001f,
                $"{label.RenderedWidth * scale} x {label.RenderedHeight * scale} in {box} at {text.fontSize}");

            // What is seen, too, but for the end of a stroke.
            var ink = label.InkBox(0, label.Text.Length - 1);
            // A tenth of the size, 2 units at size 20, may reach over the upper and lower edge.
            var stroke = 0.1f * text.fontSize;
            Assert.True(ink.Bottom * scale > -stroke && ink.Top * scale < box.Y + stroke,
                $"{ink.Bottom * scale} to {ink.Top * scale} in {box} at {text.fontSize}");
        }
        // Three of the six boxes must have been measured, or a text that falls to the lower limit
        // everywhere would pass unseen.
        Assert.True(fitted >= 3);
    }

    [Fact]
    public void OnlyATextWithOneLinkIsTouchedAnywhere()
    {
        var heard = new List<string>();
        text.Init(new(200, 200), 30, Color.Black, "Read {Genesis} today");
        text.LinkCtrl!.SubscribeOnLinkClick(heard.Add);
        // A press on the control itself, aimed at no link, counts for a single link. With two
        // links it can't be told which one is meant, so the second press adds nothing.
        text.LinkCtrl.SetMouseDown();
        text.text = "Read {Exodus} or {Job}";
        text.LinkCtrl.SetMouseDown();
        Assert.Equal(["Genesis"], heard);
    }

    [Fact]
    public void LinksTellTheirWordsWhereverTheyStand()
    {
        Camera.CreateMain();
        var heard = new List<string>();
        text.Init(new(200, 200), 30, Color.Black, "Noah's great ship: {Genesis 6} and {the ark}", TextAlignment.MiddleCenter, new(0.5f, 0.5f));
        text.LinkCtrl!.SubscribeOnLinkClick(heard.Add);
        TapLinks();
        text.TextContainerSize = new(300, 300);
        TapLinks();
        // A link tells its words with no-break spaces between them. The second round shows that
        // the links work in the new box too, once per tap.
        Assert.Equal(["Genesis\u00A06", "the\u00A0ark", "Genesis\u00A06", "the\u00A0ark"], heard);

        text.text = "No link";
        Frames(1);
        // A ray through the origin must hit nothing, so the touch areas of the old links have to
        // be gone after one frame.
        Assert.Empty(Rays.All(new(0, 0, -100), new(0, 0, 1)));

        void TapLinks()
        {
            foreach (var link in text.LinkCtrl!.textLinks) Tap(link.Object, then: 0);
        }
    }
}
