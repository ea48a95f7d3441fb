using Xunit;

namespace Quendrix.Engine.Tests;

public class FormTests : DrawnTest
{
    const string Black = "000000", White = "FFFFFF";

    [Fact]
    public void What_is_as_wide_as_the_screen_covers_pixels_that_only_round_its_shape()
    {
        float usual = Screen.Aspect;
        Screen.Shape(539.4f / Screen.Height, 1);
        Square("FF0000").Size = new(Screen.Width, 40);
        Draw();
        Screen.Shape(usual, 1);
        Assert.Equal(("FF0000", "FF0000"), (At(-270, 0), At(269, 0)));
    }

    [Fact]
    public void A_large_picture_looks_the_same_from_its_smaller_copy_and_is_sharp_again_when_it_grows()
    {
        var drawn = Texture.Solid(Color.Black, 512, 512);
        for (int y = 0; y < 512; y++)
            for (int x = 0; x < 257; x++) drawn.SetPixel(x, y, Color.Parse("FF0000"));
        var sprite = Sprite.Create("picture", null, Texture.Decode(drawn.ToPng()));
        sprite.Object.LocalScale = new(0.2f, 0.2f, 1);
        Draw();
        Assert.Equal(("FF0000", Black, White), (At(-48, 48), At(48, -48), At(55, 0)));
        sprite.Object.LocalScale = Vec3.One;
        Draw();
        Assert.Equal(("FF0000", Black), (At(0, 0), At(1, 0)));
    }

    [Fact]
    public void A_line_without_length_draws_nothing_and_does_not_fail()
    {
        Line.Create("line", null, [Vec2.Zero, Vec2.Zero], 20, Color.Black);
        Draw();
        Assert.Equal(White, At(0, 0));
        Assert.Empty(Lines);
    }

    [Fact]
    public void Lines_rings_rounded_quads_and_drums()
    {
        var line = Line.Create("line", null, [new(0, 0), new(100, 0)], 20, Color.Black);
        line.RoundCaps = false;
        Draw();
        Assert.Equal((Black, Black, White, White), (At(2, 8), At(98, -8), At(50, 12), At(-5, 0)));
        line.RoundCaps = true;
        line.SetColors([Color.Parse("FF0000"), Color.Parse("00FF00"), Color.Parse("0000FF")]);
        line.Color = Color.White;
        Draw();
        Assert.Equal(("FF0000", "0000FF", White), (At(-5, 0), At(105, 0), At(-9, 9)));
        Assert.StartsWith("0", At(50, 0));

        line.Object.Active = false;
        var form = MeshVisual.Create("form", null, Mesh.Ring(50, 20));
        form.Color = Color.Black;
        Draw();
        Assert.Equal((White, Black, White), (At(0, 0), At(35, 0), At(45, 45)));
        form.Mesh = Mesh.Quad(new(100, 100), 0.5f);
        form.Object.LocalEulerAngles = new(0, 180, 0);
        Draw();
        Assert.Equal((Black, White), (At(0, 48), At(48, 48)));
        form.Size = new(40, 10);
        Assert.Equal(new Vec2(40, 10), form.Bounds.Size);

        // A drum seen from the front shows the middle of its picture's first or last part, never the far side.
        var sides = new Texture(2, 1);
        sides.SetPixel(0, 0, Color.Parse("FF0000"));
        sides.SetPixel(1, 0, Color.Parse("0000FF"));
        sides.Smooth = false;
        form.Picture = sides;
        form.Color = Color.White;
        form.Mesh = Mesh.Cylinder(50, 40);
        form.Object.LocalEulerAngles = Vec3.Zero;
        Draw();
        Assert.Equal(("0000FF", "FF0000"), (At(-20, 0), At(20, 0)));
    }
}
