using Xunit;

namespace Quendrix.Engine.Tests;

public class SpriteTests : DrawnTest
{
    const string Red = "FF0000", Green = "00FF00", Blue = "0000FF", White = "FFFFFF";

    /// <summary>A blue field with a red border of 10 in a square of 40, and a green lower left corner.</summary>
    static Texture Framed()
    {
        var texture = Texture.Solid(Color.Parse(Red), 40, 40);
        texture.Smooth = false;
        for (var x = 0; x < 30; x++)
            for (var y = 0; y < 30; y++)
                if (x < 10 && y < 10) texture.SetPixel(x, y, Color.Parse(Green));
                else if (x >= 10 && y >= 10) texture.SetPixel(x, y, Color.Parse(Blue));
        return texture;
    }

    [Fact]
    public void Only_the_middle_of_a_sliced_sprite_stretches_and_corners_that_do_not_fit_shrink()
    {
        var sprite = Sprite.Create("frame", null, Framed());
        sprite.Anchor = Anchor.LowerLeft;
        sprite.Borders = Borders.All(0.25f);
        sprite.Size = new(200, 100);
        Assert.Equal(new Rect(0, 0, 200, 100), sprite.LocalBounds);
        Draw();
        Assert.Equal((Green, Red, Red), (At(8, 8), At(12, 8), At(8, 12)));
        Assert.Equal((Blue, Blue, Red), (At(12, 12), At(188, 88), At(192, 92)));
        Assert.Equal((Red, White), (At(199, 99), At(201, 50)));

        sprite.Scale = new(2, 2);
        Assert.Equal(new Rect(0, 0, 400, 200), sprite.Bounds);
        Draw();
        Assert.Equal((Green, Blue), (At(18, 18), At(22, 22)));

        // Half as high as its two corners: they are half as large, in both directions.
        sprite.Scale = Vec2.One;
        sprite.Size = new(200, 10);
        Draw();
        Assert.Equal((Green, Red, Red), (At(4, 4), At(6, 4), At(4, 6)));
        Assert.Equal(White, At(4, 11));
    }

    [Fact]
    public void Forms_of_a_sprite()
    {
        var sprite = Sprite.Create("frame", null, Framed());
        sprite.Anchor = Anchor.LowerLeft;
        Check("native", (5, 5, Green), (15, 15, Blue), (35, 5, Red), (45, 5, White));
        sprite.FlipX = true;
        Check("mirrored", (35, 5, Green), (5, 5, Red));
        sprite.FlipX = false;
        sprite.FlipY = true;
        Check("upside down", (5, 35, Green), (5, 5, Red));
        sprite.FlipY = false;
        sprite.Tiled = true;
        sprite.Size = new(100, 40);
        Check("tiled", (5, 5, Green), (45, 5, Green), (85, 5, Green), (95, 15, Blue), (101, 5, White));
        sprite.Tiled = false;
        Check("stretched", (22, 5, Green), (30, 15, Blue));
        sprite.UseNaturalSize();
        sprite.Clip = new(0, 0, 0.5f, 1);
        Check("clipped", (5, 5, Green), (18, 18, Blue), (25, 18, White));
        sprite.Clip = new(0, 0, 1, 1);
        sprite.Fill = 0.25f;
        Check("a quarter, with the clock from above", (25, 25, Blue), (35, 35, Red), (5, 5, White), (15, 25, White));
        sprite.FillsClockwise = false;
        Check("a quarter, against the clock", (15, 25, Blue), (25, 25, White));
        sprite.Fill = 1;
        sprite.Color = Color.Parse("FF00FF");
        Check("tinted", (5, 5, "000000"), (15, 15, Blue), (35, 5, Red));
        sprite.Color = Color.White;
        sprite.Grey = 1;
        Check("grey", (35, 5, "4C4C4C"));
        sprite.Grey = 0;
        sprite.HueShift = 1 / 3f;
        Check("a third of the rainbow further", (35, 5, Green), (15, 15, Red), (5, 5, Blue));

        void Check(string form, params (float X, float Y, string Color)[] points)
        {
            Draw();
            foreach (var (x, y, color) in points) Assert.True(At(x, y) == color, $"{form}: {At(x, y)} in place of {color} at ({x}, {y})");
        }
    }

    [Fact]
    public void Sprites_of_a_collection_are_changed_by_name_and_know_their_size_at_once()
    {
        var collection = new SpriteCollection("letters");
        collection.Add("a", new Texture(30, 20));
        collection.Add("b",
            VectorPicture.Parse(
                "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 64 32' width='64' height='32'><rect width='64' "
                + "height='32' fill='#F00'/></svg>"));
        var sprite = Sprite.Create("letter", null, collection, "a");
        Assert.Equal(new Rect(-15, -10, 30, 20), sprite.LocalBounds);
        sprite.SpriteName = "B";
        sprite.Anchor = Anchor.UpperRight;
        Assert.Equal(new Rect(-64, -32, 64, 32), sprite.LocalBounds);
        Draw();
        Assert.Equal((Red, White), (At(-2, -2), At(2, -2)));

        Assert.False(sprite.TryShow("c"));
        Assert.Equal("B", sprite.SpriteName);
        Assert.Empty(Lines);
        sprite.SpriteName = "c";
        Draw();
        Assert.Equal(White, At(-2, -2));
        Assert.Single(Lines);
    }

    [Fact]
    public void Clips_play_once_or_again_and_again()
    {
        var collection = new SpriteCollection("splash");
        foreach (var name in (string[])["1", "2", "3"]) collection.Add(name, new Texture(1, 1));
        var sprite = Sprite.Create("splash", null, collection, "1");
        var animator = sprite.Object.Add<SpriteAnimator>();
        animator.Add(new("once", ["1", "2", "3"], Rate: 10, Loops: false));
        animator.Add(new("loop", ["3", "2"], Rate: 10));
        var finished = 0;
        animator.Finished += () => finished++;
        animator.Play("once");
        Frames(1, 0.01f);
        Assert.Equal("1", sprite.SpriteName);
        Frames(1, 0.1f);
        Assert.Equal("2", sprite.SpriteName);
        Frames(3, 0.1f);
        Assert.Equal(("3", false, 1), (sprite.SpriteName, animator.IsPlaying, finished));
        animator.Play("loop");
        animator.Rate = 20;
        Frames(1, 0.05f);
        Assert.Equal("2", sprite.SpriteName);
        Frames(1, 0.05f);
        Assert.Equal("3", sprite.SpriteName);
    }
}
