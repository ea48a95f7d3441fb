using Quendrix.Engine;

namespace Quendrix.Tests;

public class TextTests : GameTest
{
    readonly IQenText text = UTextCreate.CreateUiTextGO();

    [Fact]
    public void AFixedSizeScalesTheWholeObject()
    {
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

        text.TextContainerSize = new(400, 100);
        Assert.True(text.fontSize > 25);
    }

    [Fact]
    public void WhereNothingFitsTheLastSizeStands()
    {
        text.TextContainerSize = new(20, 10);
        text.FontSize(40, 15);
        text.text = "Nebuchadnezzar";
        Assert.Equal((15, 0.25f), (text.fontSize, text.gameObj.LocalScale.X));
    }

    [Fact]
    public void AMirroredTextStaysMirrored()
    {
        text.gameObj.LocalScale = new(-1, 1, 1);
        text.Init(new(200, 50), 15, 40, Color.Black, "Amen");
        Assert.Equal(-40 / 60f, text.gameObj.LocalScale.X, 0.001f);
    }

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
        Assert.Equal(text.text.Replace(" ", ""), lines.Replace("\n", "").Replace(" ", ""));
        Assert.True(lines.Count(c => c == '\n') > 1);
    }
}
