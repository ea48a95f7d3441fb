/*
 * Checks the label component in a scene: measuring, fitting, pivot, sharpness and the handling of
 * a broken font. Make gives a test a fresh label on its own object; the test sets properties and
 * reads sizes or boxes right away, without running a frame in between. Only the test of sharpness
 * draws and looks at pixels.
 */
using Xunit;

namespace Quendrix.Engine.Tests;

public class LabelTests : DrawnTest
{
    static Label Make() => new SceneObject("label").Add<Label>();

    [Fact]
    public void IsMeasuredInTheCallThatAsks()
    {
        var label = Make();
        label.Container = new(300, 90);
        label.FitBetween(50, 10);
        label.Text = "Blessed are the peacemakers: for they shall be called";
        // Reading the size must do the fitting by itself, since no frame has passed since the text
        // was set.
        var size = label.FontSize;
        Assert.InRange(size, 11, 49);
        Assert.True(label.RenderedHeight <= 90 && label.RenderedWidth <= 300);
        Assert.True(label.PreferredWidth > 300);

        label.Text = "Short";
        Assert.Equal(50, label.FontSize);

        // A size set by hand ends the fitting.
        label.FontSize = 20;
        Assert.False(label.IsFitted);
        Assert.Equal(label.PreferredWidth, label.RenderedWidth, 0.01f);
    }

    [Fact]
    public void StandsWithItsPivotOnTheObject()
    {
        var label = Make();
        label.Container = new(200, 100);
        label.Alignment = TextAlignment.LowerLeft;
        label.Text = "word";
        label.FontSize = 30;
        // The default pivot is the middle, so the lower left corner of the 200 x 100 container is
        // at (-100, -50). With the pivot at (0, 0) that corner lies on the object.
        Assert.Equal((-100, -50), (label.CharacterBox(0).Left, label.CharacterBox(0).Bottom));
        label.Pivot = new(0, 0);
        Assert.Equal((0, 0), (label.CharacterBox(0).Left, label.CharacterBox(0).Bottom));
    }

    [Fact]
    public void EqualValuesChangeNothingAndRestingCostsNothing()
    {
        var label = Make();
        label.Container = new(200, 100);
        label.Text = "word";
        // Makes the label lay itself out before the counting starts, as that first layout
        // allocates.
        _ = label.RenderedHeight;

        var picture = Scene.PictureVersion;
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++)
        {
            label.Text = "word";
            label.Container = new(200, 100);
            label.Alignment = TextAlignment.MiddleCenter;
            label.Color = Color.White;
            label.FontSize = 60;
            _ = label.RenderedHeight + label.PreferredWidth + label.CharacterBox(2).X;
        }
        // 200 bytes over 100 rounds leave no room for even one object per round.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 200);
        Assert.Equal(picture, Scene.PictureVersion);
    }

    [Fact]
    public void StandsUprightAndIsSharpWhenTinyTextsAreScaledUp()
    {
        var label = Make();
        label.Text = "L";
        label.FontSize = 2;
        label.AlignByInk = true;
        label.Color = Color.Black;
        label.Object.LocalScale = new(100, 100, 1);
        Draw();
        var ink = label.InkBox(0, 0);
        // The ink is centred on the object, and scaled by 100, so half its width in the world is
        // 50 times the width.
        Vec2 corner = new(ink.Width * 50, ink.Height * 50);
        Assert.Equal("000000", At(-corner.X + 4, corner.Y - 4));
        Assert.Equal("000000", At(corner.X - 4, -corner.Y + 4));
        // Upper right is empty in an upright "L". Turned upside down or mirrored, it would have
        // ink there.
        Assert.Equal("FFFFFF", At(corner.X - 4, corner.Y - 4));
        Assert.Equal("FFFFFF", At(-corner.X - 2, 0));
    }

    [Fact]
    public void SpritesAndTextsCountTheirCornersDifferently()
    {
        Assert.Equal(TextAlignment.UpperLeft, Anchor.UpperLeft.ToTextAlignment());
        Assert.Equal(Anchor.LowerRight, TextAlignment.LowerRight.ToAnchor());
    }

    [Fact]
    public void BrokenFontIsReportedOnceAndReplaced()
    {
        var file = Path.GetTempFileName();
        try
        {
            File.WriteAllText(file, "no font");
            Assert.Same(Font.Default, Font.Load(file));
            Assert.Same(Font.Default, Font.Load(file));
            Assert.Null(Font.Find("No Such Family"));
            // Two failed loads give one warning in total, and the search for an unknown family
            // adds none.
            Assert.Equal(LogKind.Warning, Assert.Single(Lines).Kind);
        }
        finally { File.Delete(file); }
    }
}
