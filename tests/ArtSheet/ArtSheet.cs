/*
 * Lays out named pictures in a grid of eight columns and saves the rendered scene as a PNG. Draw
 * empties the scene, sets the camera to the size of the grid, lets AddCell place the sprites and
 * labels, and only then renders, so everything must be in the scene by that point. Layout
 * positions are centred on zero, with y falling from row to row.
 */
using SkiaSharp;
using static Quendrix.QuendrixController;

namespace Quendrix.Testing;

/// <summary>One sheet: cells in rows, each with a picture in two sizes and its name, drawn by the engine as in the game.</summary>
static class ArtSheet
{
    /// <summary>
    /// Sizes are in layout units, and Density turns them into pixels: 8 columns of 156 make 1248
    /// units, so 2496 pixels.
    /// </summary>
    const int Columns = 8, CellWidth = 156, CellHeight = 204, Large = 112, Density = 2;

    static readonly Color ink = Color.Parse("5A3422");

    static readonly ButtonColors[] buttonColors = [ButtonColors.Blue, ButtonColors.Red, ButtonColors.Yellow, ButtonColors.Green, ButtonColors.Brown];

    /// <summary>Icons that their buttons show larger or smaller than the grid says.</summary>
    static readonly Dictionary<string, float> iconScales = new()
    {
        ["closeIcon"] = 1.2f, ["googleIcon"] = 1.2f, ["fontSizeIcon"] = 1.1f, ["flagIcon"] = 0.9f, ["flagSolidIcon"] = 0.9f,
        ["rewindIcon"] = 0.9f, ["nextIcon"] = 0.9f, ["zoomIcon"] = 0.8f, ["starIcon"] = 0.5f,
    };

    public static void Draw(string folder, string[] names, string file)
    {
        Scene.Reset();
        // Rows are rounded up: 9 names give (9 + 7) / 8 = 2 rows. The list must not be empty, or
        // the height that divides below is zero.
        int width = Columns * CellWidth, height = (names.Length + Columns - 1) / Columns * CellHeight;
        var camera = Camera.CreateMain();
        camera.Clear = ColorUtils.quendrixColors[folder.StartsWith("Lessons", StringComparison.Ordinal)
            ? QuendrixColors.DefaultBackground : QuendrixColors.PanelGradientEnd];
        camera.HalfHeight = height / 2f;
        Screen.Shape((float)width / height, height * Density / Screen.Height);
        for (var i = 0; i < names.Length; i++)
            AddCell(folder, names[i], i, new((i % Columns + 0.5f) * CellWidth - width / 2f, height / 2f - i / Columns * CellHeight));

        using var bitmap = new SKBitmap(width * Density, height * Density);
        using (var canvas = new SKCanvas(bitmap)) new Renderer().Draw(canvas, bitmap.Width, bitmap.Height);
        using var png = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(file, png.ToArray());
    }

    /// <param name="top">The middle of the cell's upper side.</param>
    static void AddCell(string folder, string name, int index, Vec2 top)
    {
        var isIcon = name.Contains("Icon", StringComparison.Ordinal) && folder.EndsWith("ButtonIconCollection", StringComparison.Ordinal);
        // Each y is the distance of a picture's middle from the cell's top: the large one covers 8
        // to 120, the small one 126 to 182, and the name follows at 192.
        foreach (var (size, y) in new[] { (Large, 64f), (56, 154f) })
        {
            var at = new Vec3(top.X, top.Y - y, 0);
            if (isIcon) AddButton(name, size, at, ColorUtils.buttonColors[buttonColors[index % buttonColors.Length]]);
            else AddPicture($"{folder}/{name}", size, at);
        }

        var label = new SceneObject(name) { LocalPosition = new(top.X, top.Y - 192, 0) }.Add<Label>();
        label.Text = name;
        label.Color = ink;
        label.FontSize = 12;
    }

    static void AddPicture(string path, float size, Vec3 at)
    {
        var sprite = Sprite.Create(path, null, Assets.Picture(path));
        sprite.Object.LocalPosition = at;
        // A wide picture may exceed the size by a fifth: 200 by 100 at size 112 is scaled by 0.672
        // to a width of 134.4, still within the cell's 156.
        sprite.Scale = Vec2.One * Math.Min(size * 1.2f / sprite.Size.X, size / sprite.Size.Y);
    }

    static void AddButton(string icon, float size, Vec3 at, Color color)
    {
        var collection = SpriteCollection.Load("Collections/ButtonIconCollection")!;
        var button = Sprite.Create("button", null, collection, "button2");
        button.Object.LocalPosition = at;
        button.Scale = Vec2.One * (size / button.Size.Y);
        button.Color = color;

        var sprite = Sprite.Create(icon, null, collection, icon);
        sprite.Object.LocalPosition = at + new Vec3(0, 0.04f * size, -1);
        // The icon is first brought to the button's height, then corrected: starIcon on a button
        // of 112 becomes 56 high, an unlisted icon stays at 112.
        sprite.Scale = Vec2.One * (size / sprite.Size.Y * iconScales.GetValueOrDefault(icon, 1));
    }
}
