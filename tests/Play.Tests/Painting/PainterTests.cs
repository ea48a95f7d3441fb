using Quendrix.Painting;
using static Quendrix.ColorUtils;

namespace Quendrix.Tests;

/// <summary>Pictures are rows of letters, the bottom row first: "#" a line, "." paper, "r" the paint, a digit a region's own colour.</summary>
public sealed class PainterTests : GameTest
{
    static readonly Color32 red = new(255, 255, 0, 0);

    readonly mobilePainter painter = new() { paintColor = red, startBrushSize = 1 };
    PaintPicture picture = null!;

    static Color32 Own(int region) => new(255, 0, 100, (byte)region);

    /// <param name="regions">Rows of region numbers, with "/" between them.</param>
    void Bind(string regions, bool hasMap = true)
    {
        string[] rows = regions.Split('/');
        byte[] map = [.. string.Concat(rows).Select(digit => (byte)(digit - '0'))];
        picture = new(rows[0].Length, rows.Length, new byte[4 * map.Length], hasMap ? map : null,
            [.. Enumerable.Range(0, 10).Select(Own)], [Color32.Black]);
        for (int i = 0; i < map.Length; i++) picture.Pixels[i] = map[i] == 0 ? Color32.Black : Color32.White with { A = hasMap ? (byte)255 : map[i] };
        painter.InitializePixels(picture);
    }

    void BindBlank(int side) => Bind(string.Join('/', Enumerable.Repeat(new string('1', side), side)));

    string Shown => string.Join('/', picture.Pixels.ToArray().Select(Letter).Chunk(picture.Width).Select(row => new string(row)));

    static char Letter(Color32 pixel) => pixel.IsWhite ? '.' : pixel == Color32.Black ? '#' : pixel.G == 100 ? (char)('0' + pixel.B) : 'r';

    Vec2 Point(int x, int y) => new((x + 0.5f) / picture.Width, (y + 0.5f) / picture.Height);

    void Stroke(int x0, int y0, int x1, int y1)
    {
        painter.DrawBegan(Point(x0, y0));
        painter.DrawContinue(Point(x0, y0));
        painter.DrawSmoothlyTo(Point(x1, y1));
        painter.DrawEnd();
    }

    [Theory]
    [InlineData(DrawMode.Fill, false, true, 0, 0, "rr#..#rr")]
    [InlineData(DrawMode.Fill, true, true, 3, 3, "..#22#..")]
    [InlineData(DrawMode.Wizard, false, true, 0, 0, "11#..#11")]
    [InlineData(DrawMode.Fill, false, true, 2, 2, "..#..#..")]
    [InlineData(DrawMode.Fill, true, false, 0, 0, "rr#..#rr")]
    [InlineData(DrawMode.Wizard, false, false, 3, 3, "..#22#..")]
    [InlineData(DrawMode.Fill, false, false, 2, 2, "..#..#..")]
    [InlineData(DrawMode.FloodFill, false, false, 0, 0, "rr#..#..")]
    [InlineData(DrawMode.Paint, false, true, 0, 4, "rr#..#..")]
    [InlineData(DrawMode.Paint, false, true, 0, 20, "rr#..#rr")]
    [InlineData(DrawMode.Paint, true, true, 0, 6, "11#22#1.")]
    [InlineData(DrawMode.PaintC, true, true, 0, 6, "11#..#1.")]
    [InlineData(DrawMode.Paint, true, true, 2, 7, "..#..#..")]
    [InlineData(DrawMode.Paint, false, false, 3, 7, "..#rr#..")]
    [InlineData(DrawMode.None, false, true, 0, 7, "..#..#..")]
    public void Paint_goes_where_the_tool_and_the_regions_let_it(DrawMode mode, bool magic, bool hasMap, int from, int to, string expected)
    {
        Bind("11022011", hasMap);
        (painter.drawMode, painter.paintColorMagic) = (mode, magic);
        Stroke(from, 0, to, 0);
        Assert.Equal(expected, Shown);
        Assert.Equal(expected != "..#..#..", ColorizeHelper.CheckPainted(picture));
        var changed = painter.TakeChanged();
        Assert.All(expected.Index().Where(pixel => pixel.Item is not ('.' or '#')),
            pixel => Assert.InRange(pixel.Index, changed.Left, changed.Right - 1));
    }

    [Fact]
    public void A_region_that_was_painted_black_counts_as_painted_and_can_be_painted_again()
    {
        Bind("1102");
        (painter.drawMode, painter.paintColor) = (DrawMode.Fill, Color32.Black);
        Stroke(0, 0, 0, 0);
        Assert.Equal(75, ColorizeHelper.PercentPainted(picture));
        Assert.True(ColorizeHelper.CheckPainted(picture));
        painter.drawMode = DrawMode.Erase;
        Stroke(0, 0, 0, 0);
        Assert.Equal("..#.", Shown);
    }

    [Fact]
    public void A_tap_on_a_pixel_without_a_region_leaves_the_lines_alone()
    {
        Bind("1002");
        picture.Pixels[1] = Color32.White;
        painter.drawMode = DrawMode.Fill;
        Assert.False(painter.DrawBegan(Point(1, 0)));
        Assert.Equal("..#.", Shown);
    }

    [Theory]
    [InlineData(90, 50)]
    [InlineData(90, 85)]
    [InlineData(30, 92)]
    [InlineData(8, 20)]
    public void A_stroke_of_one_frame_is_an_unbroken_band_as_wide_as_the_brush(int x1, int y1)
    {
        BindBlank(100);
        (painter.drawMode, painter.startBrushSize) = (DrawMode.Paint, 8);
        Stroke(50, 50, x1, y1);
        Vec2 from = new(50, 50), way = new Vec2(x1, y1) - from;
        for (int i = 0; i < picture.Pixels.Length; i++)
        {
            var at = new Vec2(i % 100, i / 100) - from;
            float distance = Vec2.Distance(at, way * Math.Clamp(Vec2.Dot(at, way) / way.SquaredLength, 0, 1));
            if (distance is < 7 or > 9.5f) Assert.True(distance < 7 == (picture.Pixels[i] == red), $"{at} is {distance} away");
        }
    }

    [Theory]
    [InlineData(35, false)]
    [InlineData(40, true)]
    public void A_long_step_is_bridged(int step, bool isBridged)
    {
        BindBlank(100);
        (painter.drawMode, painter.startBrushSize) = (DrawMode.Paint, 32);
        painter.DrawBegan(Point(10, 50));
        painter.DrawContinue(Point(10 + step, 50));
        Assert.Equal(isBridged, picture.Pixels[11 + 80 * 100] == red);
    }

    [Fact]
    public void Undo_goes_back_as_far_as_its_steps_reach_and_survives_low_memory()
    {
        (painter.undo, painter.drawMode) = (new(3, new()), DrawMode.Fill);
        Bind("123450");
        for (int x = 0; x < 6; x++) Stroke(x, 0, x, 0);
        string[] seen = [.. Enumerable.Range(0, 4).Select(_ => Undone())];
        Assert.Equal(["rrrr.#", "rrr..#", "rr...#", "rr...#"], seen);

        painter.OnLowMemory();
        painter.DrawBegan(Point(4, 0));
        painter.CancelStroke();
        Assert.Equal("rr...#", Shown);
        Stroke(3, 0, 3, 0);
        Assert.Equal("rr...#", Undone());

        string Undone()
        {
            painter.DoUndo();
            return Shown;
        }
    }

    [Fact]
    public void Undo_brings_back_what_crossing_strokes_covered()
    {
        (painter.undo, painter.drawMode, painter.startBrushSize) = (new(3, new()), DrawMode.Paint, 3);
        BindBlank(40);
        Stack<byte[]> before = [];
        for (int i = 0; i < 4; i++)
        {
            before.Push([.. picture.Bytes]);
            painter.paintColor = new(255, (byte)(50 * i), 200, 0);
            Stroke(5 + 8 * i, 0, 35 - 8 * i, 39);
            // The same again changes nothing, and is no step.
            Stroke(5 + 8 * i, 0, 35 - 8 * i, 39);
        }
        for (int i = 0; i < 3; i++)
        {
            painter.DoUndo();
            Assert.Equal(before.Pop(), picture.Bytes);
        }
    }

    [Theory]
    [InlineData(2000, 512, 7)]
    [InlineData(2000, 511, 3)]
    [InlineData(999, 1024, 1)]
    public void Memory_decides_the_steps_of_undo(int memory, int graphics, int steps) => Assert.Equal(steps, UndoHistory.StepsFor(memory, graphics));

    [Theory]
    [InlineData(0, "rr..")]
    [InlineData(128, "rrr.")]
    public void A_flood_takes_colours_within_its_threshold(byte threshold, string expected)
    {
        Bind("1111");
        picture.Pixels[2] = new(255, 254, 254, 254);
        picture.Pixels[3] = Color32.White with { A = 100 };
        (painter.drawMode, painter.useThreshold, painter.paintThreshold) = (DrawMode.FloodFill, true, threshold);
        Stroke(0, 0, 0, 0);
        Assert.Equal(expected, Shown);
    }

    [Fact]
    public void A_pattern_is_fixed_to_the_canvas_and_stays_in_the_locked_area()
    {
        Bind("111111102222/111111102222");
        painter.customPatterns = [new(2, 2, [255, 255, 0, 0, 255, 0, 100, 7, 255, 0, 100, 7, 255, 255, 0, 0])];
        painter.ReadCurrentCustomPattern();
        (painter.drawMode, painter.useLockArea, painter.startBrushSize) = (DrawMode.Pattern, true, 3);
        Stroke(0, 0, 11, 0);
        Assert.Equal("r7r7r7r#..../7r7r7r7#....", Shown);
    }

    [Fact]
    public void A_map_numbers_colours_as_they_come_and_survives_its_files()
    {
        Color32[] pixels = [Color32.White, Color32.Black, red, .. Enumerable.Range(1, 48).Select(Own), Color32.White];
        var map = ColorMap.Build(pixels, [red]);
        Assert.Equal([1, 0, 0, 2, 49, 1], map.Regions[..4].Concat(map.Regions[^2..]).Select(region => (int)region));
        Assert.False(map.HasOverflow);
        Assert.True(ColorMap.Build(pixels, []) is { HasOverflow: true, Regions: [.., 0, 1] });

        Storage.WriteBytes("/lessons/ark.png", new Texture(pixels.Length, 1, [.. pixels.SelectMany(p => new[] { p.A, p.R, p.G, p.B })]).ToFlatPng());
        Assert.True(ColorizeMapHelper.CreateColorMask(["/lessons/ark.png"], [red]));
        Assert.Equal([0, 0, 0, 0, 255, 255, 255, 255, 255, 0, 100, 1], Storage.ReadBytes("/lessons/ark.png.col")![..12]);
        Assert.Equal(map.Regions, ColorMap.Read("/lessons/ark.png", pixels.Length)!.Regions);
        Assert.Null(ColorMap.Read("/lessons/ark.png", 3));
    }

    [Theory]
    [InlineData(70, 7)]
    [InlineData(72, 8)]
    [InlineData(75, 10)]
    public void Diamonds_follow_the_painted_share(float percent, int diamonds) => Assert.Equal(diamonds, ColorizeHelper.DiamondsFor(percent, 10));
}
