/*
 * Checks bubbles that hold a title, a subtitle and answers: how a text is divided, and whether its
 * parts stay inside the bubble and clear of each other. The tests of BubbleUI_Script make it
 * through Create, with a padding of 10 on each side, and then update it. The other kind,
 * Bubble_Script, is put together by hand from named objects. Heights count from the middle of the
 * bubble, so its upper edge lies at half its height.
 */
using System.Numerics;

namespace Quendrix.Tests;

public class BubbleTests : WidgetTest
{
    static readonly Vector4 room = new(10, 10, 10, 10);

    static BubbleUI_Script Create(string text, Vec2 size) =>
        BubbleUI_Script.Create(text, size, "bubble", QuendrixController.objectsTrf, padding: room);

    /// <summary>
    /// The subtitle runs from the first bracket to the last and loses the brackets on the way, so
    /// the second case gives "b and c". A text that begins with a bracket stays whole as the title.
    /// </summary>
    [Theory]
    [InlineData("Who is he? [Noah]", "Who is he? ", "Noah")]
    [InlineData("A [b] and [c]", "A ", "b and c")]
    [InlineData("[Noah] built it", "[Noah] built it", "")]
    [InlineData("Noah", "Noah", "")]
    public void WhatStandsInBracketsIsTheSubtitle(string text, string title, string subtitle)
    {
        var bubble = Create(text, new(400, 200));
        Assert.Equal((title, subtitle), (bubble.GetTitleText, bubble.SubTitleText));
    }

    [Theory]
    [InlineData("In the beginning God created the heaven and the earth. [Genesis 1:1]", 300, 120)]
    [InlineData("Donaudampfschifffahrtsgesellschaft [Lukas 2]", 240, 100)]
    [InlineData("В начале сотворил Бог небо и землю. [Бытие 1:1]", 160, 200)]
    [InlineData("起初 神创造天地。地是空虚混沌，渊面黑暗。[创世记]", 200, 90)]
    [InlineData("Noah", 500, 60)]
    [InlineData("Much too much for so little room, whatever one does [all of it]", 40, 20)]
    [InlineData("Nowhere", 0, 0)]
    public void ItsTextsStayInsideAndApart(string text, float width, float height)
    {
        var bubble = Create(text, new(width, height));
        bubble.BubbleAllUpdate(text, "\nAmen");
        var texts = bubble.Object.GetAllBelow<IQenText>().Where(t => t.Visible).ToArray();
        // Title and answer, and the subtitle where there is one.
        Assert.Equal(text.Contains('[') ? 3 : 2, texts.Length);
        // For the lowest bubbles it is enough that the texts are there and nothing fails.
        if (height < 50) return;
        // The texts are walked down from the upper edge in the order they are found: the top of a
        // text may not lie above the bottom of the one before.
        float bottom = height / 2;
        foreach (var shown in texts)
        {
            float middle = shown.gameObj.LocalPosition.Y, half = shown.renderedHeight / 2;
            Assert.True(middle + half <= bottom + 0.1f);
            // Label widths are those of size 60. In a bubble 300 wide, 280 is left between the
            // paddings, with 0.1 for rounding.
            Assert.True(shown.gameObj.Get<Label>()!.RenderedWidth * shown.fontSize / 60 <= width - 19.9f);
            bottom = middle - half;
        }
        Assert.True(bottom >= -height / 2);
    }

    [Fact]
    public void NoWordOfATitleStandsAloneOnTheLastLine()
    {
        for (int width = 300; width < 700; width += 20)
        {
            var bubble = Create("Find baby Moses and his sister!", new(width, 120));
            bubble.BreakEvenly();
            // A space within the last line means at least two words in it. A title that needs one
            // line passes as well.
            Assert.Contains(' ', bubble.TitleTextMesh!.SetHyphenedText().Split('\n')[^1].Trim());
        }
    }

    [Fact]
    public void AnswersGetBubblesThatFitBelowEachOther()
    {
        var bubble = Create("Animals", new(300, 100));
        // Of two empty answers one bubble is left. The three calls share one bubble object, so the
        // last shows that answer bubbles no longer needed drop out.
        Assert.Equal(["Dove", ""], Shown("Dove", "", ""));
        Assert.Equal(["Dove", "Raven", "Lion", "Hippopotamus"], Shown("Dove", "Raven", "Lion", "Hippopotamus"));
        Assert.Equal(["Dove"], Shown("Dove"));

        string[] Shown(params string[] answers)
        {
            bubble.BubbleAnswersUpdate(answers, new(300, 250));
            var bodies = bubble.Object.Children.Where(c => c.Active && c.Name.StartsWith("bubbleSprite"))
                .Select(c => c.Get<Sprite>()!).OrderByDescending(s => s.Bounds.Top).ToArray();
            Assert.Equal(125, bodies[0].Bounds.Top, 0.01f);
            Assert.True(bodies[^1].Bounds.Bottom >= -125);
            // Ordered from the top down, a bubble must begin below the end of the one before,
            // without touching it.
            Assert.All(bodies.Zip(bodies.Skip(1)), b => Assert.True(b.Second.Bounds.Top < b.First.Bounds.Bottom));
            return [.. bodies.Select(b => b.Object.GetBelow<IQenText>()!.text)];
        }
    }

    [Theory]
    [InlineData("Noah built an ark of gopher wood", "\nGenesis 6", 200)]
    [InlineData("Noah", "", 0)]
    [InlineData("", "", 300)]
    public void PictureBubblesShrinkTheirTexts(string title, string answer, float most)
    {
        var o = new SceneObject("bubble");
        foreach (var name in (string[])["bubbleSprite", "tailT", "tailB"]) Sprite.Create(name, o, new Texture(64, 64));
        foreach (var name in (string[])["titleText", "answerText"]) UTextCreate.CreateUiTextGO(o, name).Pivot = new(0.5f, 1);
        var bubble = o.Add<Bubble_Script>();
        bubble.bubbleCreate("", new(0, 0, 300, most), "small", null, -5, Bubble_Script.Tail.Top, 20);
        bubble.bubbleUpdate(title, answer, new(0, 0, 300, most));
        float height = o.Find("bubbleSprite")!.Get<Sprite>()!.ShownSize.Y;
        // 90 is the least height, whatever the room: where most is 0 the range shrinks to exactly
        // 90.
        Assert.InRange(height, 90, Math.Max(90, most));
    }
}
