using SkiaSharp;
using Xunit;

namespace Quendrix.Engine.Tests;

public class TextureTests : DrawnTest
{
    [Fact]
    public void Every_byte_survives_a_file_even_colours_of_transparent_pixels()
    {
        var bytes = new byte[4 * 37 * 5];
        new Random(1).NextBytes(bytes);
        bytes[0] = 0;
        var texture = new Texture(37, 5, (byte[])bytes.Clone());
        var read = Texture.Decode(texture.ToPng(), "web", keepPixels: true);
        Assert.Equal((37, 5), (read.Width, read.Height));
        Assert.True(read.Argb.SequenceEqual(bytes));
    }

    [Fact]
    public void Pixels_are_alpha_red_green_blue_from_the_bottom_row_up()
    {
        var texture = new Texture(4, 2);
        texture.SetPixel(1, 0, Color.FromBytes(1, 2, 3, 4));
        Assert.Equal([4, 1, 2, 3], texture.Argb.Slice(4, 4).ToArray());
        texture.WriteBlock(2, 1, 2, 1, [255, 0, 0, 0, 255, 255, 255, 255]);
        Assert.Equal(Color.White, texture.GetPixel(3, 1));
        Assert.Equal([255, 255, 255, 255], texture.ReadBlock(3, 1, 1, 1));
        Assert.Equal(0.5f, texture.Sample(0.75f, 0.75f).R, 0.01f);
        Assert.Equal(1, texture.Sample(1, 1).R);
        Assert.Throws<ArgumentOutOfRangeException>(() => texture.ReadBlock(3, 1, 2, 1));

        // A file holds the top row first, and so does the display.
        using var file = SKBitmap.Decode(texture.ToPng());
        Assert.Equal(SKColors.White, file.GetPixel(3, 0));
        texture.Smooth = false;
        Sprite.Create("texture", null, texture).Size = new(400, 200);
        Draw();
        Assert.Equal(("000000", "FFFFFF"), (At(50, 50), At(150, 50)));
        texture.SetPixel(0, 0, Color.Parse("FF000080"));
        Draw();
        Assert.Equal(("FF7F7F", "000000"), (At(-150, -50), At(50, 50)));
    }

    [Fact]
    public void What_can_not_be_decoded_is_one_pixel_and_says_so()
    {
        foreach (var nonsense in (byte[][])[[], [1, 2, 3], new Texture(9, 9).ToPng()[..60]])
        {
            Lines.Clear();
            var texture = Texture.Decode(nonsense, "nonsense");
            Assert.Equal((1, 1, true), (texture.Width, texture.Height, texture.HasFailed));
            Assert.Single(Lines);
        }
        Lines.Clear();
        Assert.True(VectorPicture.Parse("<svg><g></svg>") is Texture { HasFailed: true });
        Assert.Single(Lines);
        Assert.False(new Texture(1, 1).HasFailed);
    }

    [Fact]
    public void A_small_file_with_very_many_pixels_is_refused()
    {
        using var large = new SKBitmap(4000, 4001, SKColorType.Gray8, SKAlphaType.Opaque);
        var file = large.Encode(SKEncodedImageFormat.Png, 100).ToArray();
        Assert.True(Texture.Decode(file, "large").HasFailed);
    }

    [Fact]
    public void Many_large_pictures_are_bounded_together_and_keep_their_size()
    {
        using var large = new SKBitmap(4000, 4000, SKColorType.Gray8, SKAlphaType.Opaque);
        var file = large.Encode(SKEncodedImageFormat.Png, 100).ToArray();
        List<Texture> pictures = [.. Enumerable.Range(0, 16).Select(_ => Texture.Decode(file))];
        Assert.InRange(pictures.Sum(picture => 4L * picture.Width * picture.Height), 200 << 20, 384 << 20);
        Assert.All(pictures, picture => Assert.InRange(picture.Size.X, 3999, 4001));
        foreach (var picture in pictures) picture.Free();
    }

    [Fact]
    public void A_copy_of_an_object_owns_what_the_original_frees()
    {
        var texture = new Texture(2, 2) { IsOwned = true };
        var shared = Texture.Solid(Color.Black);
        var painting = new SceneObject("painting").Add<Painting>();
        painting.Canvas = texture;
        var mesh = painting.Object.Add<MeshVisual>();
        mesh.Picture = texture;
        painting.Object.Add<MeshVisual>().Picture = shared;

        var copy = painting.Object.Clone();
        var canvas = copy.Get<Painting>()!.Canvas!;
        Assert.NotSame(texture, canvas);
        Assert.Same(canvas, copy.Get<MeshVisual>()!.Picture);
        Assert.Same(shared, ((MeshVisual)copy.Behaviours[2]).Picture);
        copy.Get<MeshVisual>()!.Alpha = 0.5f;
        Assert.Equal(1, mesh.Alpha);
        texture.Free();
        Assert.True(canvas);
        Assert.False(painting.Object.Clone().Get<Painting>()!.Canvas);
        Draw();
    }

    [Fact]
    public void The_screen_a_part_of_the_world_and_single_objects_can_be_drawn_into_a_texture()
    {
        Screen.Shape(Width / (float)Height, 2);
        try
        {
            var red = Square("FF0000", new(100, 0, 0));
            Square("00FF00", new(100, 0, -1)).Object.LocalScale = new(0.5f, 0.5f, 1);
            var whole = Capture.Screen();
            Assert.Equal((2 * Width, 2 * Height), (whole.Width, whole.Height));
            Assert.Equal(new Vec2(Width, Height), whole.Size);

            var part = Capture.World(new(80, -20, 60, 40), keepPixels: true);
            Assert.Equal((120, 80), (part.Width, part.Height));
            Assert.Equal(("#FF0000FF", "#00FF00FF", "#FFFFFFFF"),
                (part.GetPixel(2, 2).ToString(), part.GetPixel(40, 40).ToString(), part.GetPixel(90, 40).ToString()));

            var alone = Capture.Objects(new(80, -20, 60, 40), [red.Object], keepPixels: true);
            Assert.Equal(("#FF0000FF", "#00000000"), (alone.GetPixel(40, 40).ToString(), alone.GetPixel(90, 40).ToString()));
        }
        finally
        {
            Screen.Shape(Width / (float)Height, 1);
        }
    }

    sealed class Painting : Behaviour
    {
        public Texture? Canvas { get; set; }
    }
}
