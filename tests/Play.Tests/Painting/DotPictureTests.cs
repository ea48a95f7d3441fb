using Quendrix.Painting;

namespace Quendrix.Tests;

public sealed class DotPictureTests
{
    static DotPicture Parse(string shapes, string viewBox = """viewBox="-50 -50 100 100" """) =>
        DotPicture.Parse($"""<svg xmlns="http://www.w3.org/2000/svg" {viewBox}><g id="p">{shapes}</g></svg>""");

    [Theory]
    [InlineData("""<path d="M0 0 L10 0 L5 8 Z" stroke="#00F"/>""", "0,0 10,0 5,-8 Z")]
    [InlineData("""<path d="M0 0 L10 0 L5 8 L0 0 Z" style="stroke:blue"/>""", "0,0 10,0 5,-8 Z")]
    [InlineData("""<path d="m1 1 h4 v-3 c1 1 2 2 3 0 A9 9 0 1 1 20 20 M0 0 L9 9" stroke="#00F"/>""", "1,-1 5,-1 5,2 8,2 20,-20")]
    [InlineData("""<circle r="5" fill="red"/><path d="M0 0 H9" stroke="none"/><polyline points="0,0 4,4" stroke="#00F"/>""", "0,0 4,-4")]
    public void Each_anchor_point_of_a_stroked_shape_is_a_dot(string shapes, string expected)
    {
        var path = Assert.Single(Parse(shapes).Paths);
        Assert.Equal(expected, string.Join(' ', path.Points.Select(p => $"{(int)p.X},{(int)p.Y}")) + (path.IsClosed ? " Z" : ""));
        Assert.Equal(new Color(0, 0, 1), path.Color);
    }

    [Fact]
    public void Without_a_view_box_the_dots_are_centred_wherever_they_lie() =>
        Assert.Equal([new(-15, 5), new(15, -5)], Parse("""<path d="M-30 0 L0 10" stroke="#000"/>""", "").Paths[0].Points);

    [Theory]
    [InlineData("no drawing")]
    [InlineData("""<svg xmlns="http://www.w3.org/2000/svg"><path d="M0 0 H9" stroke="#000"/></svg>""")]
    [InlineData("""<svg xmlns="http://www.w3.org/2000/svg"><g id="p"/></svg>""")]
    [InlineData("""<svg xmlns="http://www.w3.org/2000/svg"><g id="p"><path d="M0 0 H9" stroke="#000"/><use href="#p"/></g></svg>""")]
    [InlineData("""<!DOCTYPE svg [<!ENTITY x SYSTEM "file:///etc/passwd">]><svg xmlns="http://www.w3.org/2000/svg"><g id="p">&x;</g></svg>""")]
    public void What_gives_no_dots_is_refused(string svg) => Assert.Throws<InvalidDataException>(() => DotPicture.Parse(svg));

    [Fact]
    public void Progress_goes_path_by_path_and_is_restored_from_its_text()
    {
        var paths = Parse("""<path d="M0 0 H9 V9 Z" stroke="#000"/><path d="M0 0 H9" stroke="#000"/>""").Paths;
        var progress = new DotProgress(paths);
        Assert.Equal([0, 1, 2, 0], progress.NextRun().Select(dot => dot.Index));
        for (Dot? dot = new(0, 0); dot is { } from;) dot = progress.Join(from);
        Assert.Equal(("111;00;", new Dot(1, 0)), (progress.Text, progress.NextStart));

        var restored = new DotProgress(paths);
        Assert.False(restored.Restore("111;000;"));
        Assert.True(restored.Restore(progress.Text));
        Assert.Null(restored.Join(new(1, 0)));
        Assert.True(restored.IsComplete);
    }
}
