using Xunit;

namespace Quendrix.Engine.Tests;

public class OrderTests : DrawnTest
{
    const string Red = "FF0000", Green = "00FF00", White = "FFFFFF";

    [Fact]
    public void Nearer_is_drawn_over_further_and_equal_depth_follows_the_hierarchy()
    {
        var red = Square(Red, new(0, 0, -1));
        var green = Square(Green, new(0, 0, 0));
        Draw();
        Assert.Equal(Red, At(0, 0));

        // The same depth, reached on two ways.
        var parent = new SceneObject("parent") { LocalPosition = new(0, 0, -1.3f) };
        green.Object.SetParent(parent, keepWorld: false);
        green.Object.LocalPosition = new(0, 0, 0.3f);
        Draw();
        Assert.Equal(Green, At(0, 0));
        parent.SetAsFirstSibling();
        Draw();
        Assert.Equal(Red, At(0, 0));
        green.OwnCanvas = true;
        Draw();
        Assert.Equal(Green, At(0, 0));
        red.Object.Move(new(0, 0, -0.001f));
        Draw();
        Assert.Equal(Red, At(0, 0));
    }

    [Fact]
    public void What_is_hidden_parked_or_gone_is_not_drawn()
    {
        var square = Square(Red);
        var o = square.Object;
        Check(Red);
        o.LocalScale = new(1e-6f, 1e-6f, 1e-6f);
        Check(White);
        o.LocalScale = new(0, 1, 1);
        Check(White);
        o.LocalScale = new(-1, 1, 1);
        Check(Red);
        o.LocalPosition = new(0, 0, 41);
        Check(White);
        o.LocalPosition = new(0, 0, 40);
        Check(Red);
        square.Alpha = 0;
        Check(White);
        square.Alpha = 1;
        square.Enabled = false;
        Check(White);
        square.Enabled = true;
        o.LocalEulerAngles = new(0, 180, 0);
        Check(Red);
        o.Destroy();
        Check(White);

        void Check(string color)
        {
            Draw();
            Assert.Equal(color, At(5, 5));
        }
    }

    [Fact]
    public void An_equal_picture_is_not_drawn_again()
    {
        var square = Square(Red);
        var texture = (Texture)square.Picture!;
        Assert.True(Draw());
        Assert.False(Draw());
        square.Object.LocalPosition = new(10, 0, 0);
        Assert.True(Draw());

        // Something moves where nobody sees it.
        var parked = Square(Green, new(0, 0, 500));
        Assert.False(Draw());
        parked.Object.Move(new(5, 0, 0));
        Assert.False(Draw());

        texture.SetPixel(20, 20, Color.Black);
        Assert.True(Draw());
        square.Color = Color.Parse("808080");
        Assert.True(Draw());
        square.Object.Add<Mask>();
        Assert.True(Draw());
        Camera.Clear = Color.Black;
        Assert.True(Draw());
        Renderer.Forget();
        Assert.True(Draw());
        Assert.False(Draw());
    }

    [Fact]
    public void A_mask_hides_what_lies_in_its_depth_both_ends_counted()
    {
        var mask = new SceneObject("mask") { LocalPosition = new(0, 0, -0.2f) }.Add<Mask>();
        mask.Size = new(20, 20);
        mask.Thickness = 0.2f;
        var square = Square(Red);
        foreach (var (z, shown) in new[] { (-0.1f, true), (-0.2f, false), (-0.3f, false), (-0.4f, false), (-0.41f, true) })
        {
            square.Object.LocalPosition = new(0, 0, z);
            Draw();
            Assert.True(At(0, 0) == (shown ? Red : White), $"at depth {z}");
            Assert.Equal(Red, At(15, 0));
        }
        // It cuts the near one and leaves the one behind.
        square.Object.LocalPosition = new(0, 0, -0.3f);
        Square(Green);
        Draw();
        Assert.Equal(Green, At(0, 0));
        mask.Object.Active = false;
        Draw();
        Assert.Equal(Red, At(0, 0));
    }

    [Fact]
    public void Cameras_draw_over_one_another_each_with_its_own_size_and_layers()
    {
        Square(Red).Object.LocalScale = new(10, 10, 1);
        var green = Square(Green, new(1000, 0, 0));
        green.Object.Layer = 3;
        Camera.Layers = ~(1u << 3);
        var second = new SceneObject("second") { LocalPosition = new(1000, 0, -10) }.Add<Camera>();
        second.Order = 1;
        second.HalfHeight = 240;
        second.Layers = 1u << 3;
        Draw();
        Assert.Equal(Green, At(38, 0));
        Assert.Equal(Red, At(42, 0));
        second.Clear = Color.Black;
        Draw();
        Assert.Equal("000000", At(42, 0));
    }

    [Fact]
    public void A_visual_that_throws_does_not_harm_the_others()
    {
        new SceneObject("broken") { LocalPosition = new(0, 0, 1) }.Add<Broken>();
        Square(Red);
        Draw();
        Assert.Equal(Red, At(0, 0));
        Assert.Contains(Lines, l => l.Kind == LogKind.Exception);
    }

    sealed class Broken : Visual
    {
        public override Rect LocalBounds => new(0, 0, 1, 1);

        protected override void Draw(DrawContext to)
        {
            to.Canvas.Save();
            to.Canvas.ClipRect(new(0, 0, 0, 0));
            throw new InvalidOperationException("broken");
        }
    }
}
