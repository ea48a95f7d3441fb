/*
 * Renders a figure's animations as a grid, one row each, and saves it as a PNG. Each cell gets its
 * own figure, posed at its moment, because the whole grid is drawn in a single pass at the end.
 */
using SkiaSharp;

namespace Quendrix.Testing;

/// <summary>One sheet for a figure: a row for each animation, with moments of it from left to right.</summary>
static class FigureSheet
{
    const int Moments = 8, Cell = 240;

    public static int Draw(string name, string file)
    {
        Scene.Reset();
        // A figure that can't be loaded counts as 0 animations, and no image is written.
        if (SkeletonAsset.Load($"figures/{name}") is not { } asset) return 0;
        var animations = asset.Data.Animations;
        int width = Moments * Cell, height = animations.Count * Cell;
        var camera = Camera.CreateMain();
        camera.Clear = Color.Parse("BFE6F5");
        camera.HalfHeight = height / 2f;
        Screen.Shape((float)width / height, height / Screen.Height);

        // Room above for jumps.
        var scale = Cell * 0.74f / asset.Data.Size.Y;
        for (var row = 0; row < animations.Count; row++)
        for (var column = 0; column < Moments; column++)
        {
            var figure = SkeletonFigure.Create(asset, withBoxes: false);
            figure.Object.LocalPosition = new((column + 0.5f) * Cell - width / 2f, height / 2f - (row + 0.95f) * Cell, -column);
            figure.Object.LocalScale = new(scale, scale, 1);
            // Moments are eighths of the length, without the end: 2 seconds give 0, 0.25 and so on
            // up to 1.75.
            figure.Tracks.Set(0, animations[row].Name).Time = animations[row].Length * column / Moments;
            figure.Show();
        }

        using var bitmap = new SKBitmap(width, height);
        using (var canvas = new SKCanvas(bitmap)) new Renderer().Draw(canvas, width, height);
        using var png = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(file, png.ToArray());
        return animations.Count;
    }
}
