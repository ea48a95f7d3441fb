/*
 * Paints a mesh with its picture, or with the paint alone where no picture gives an image.
 * DrawPicture picks the route: the image itself for a plain rectangle, a path for an outline,
 * vertices for flat triangles and DrawInSpace for depth. ShaderFor keeps one shader between draws,
 * replaced when image, placement, tiling or smoothing change.
 */
using System.Numerics;
using SkiaSharp;

namespace Quendrix.Engine;

public sealed partial class MeshVisual
{
    /// <summary>Kept while picture and place stay.</summary>
    [NotCloned]
    SKShader? shader;

    (SKImage? Image, SKMatrix Place, SKShaderTileMode Tiles, bool Smooth) shaderOf;

    private protected override void DrawPicture(DrawContext to, SKPaint paint)
    {
        if (Picture is { IsAlive: false }) return;
        var canvas = to.Canvas;
        var frame = mesh.Outline is null ? new Rect(0, 0, 1, 1) : mesh.PictureFrame;
        if (Picture is not null && ImageOf(Picture, PixelsPerUnit(to, Picture)) is { } image)
        {
            if (mesh.IsPlain && pictureOffset == Vec2.Zero && pictureScale == Vec2.One)
            {
                // Image rows run down while the form's y axis runs up, so the canvas is mirrored
                // and both edges negated.
                canvas.Scale(1, -1);
                canvas.DrawImage(image, new SKRect(frame.Left, -frame.Top, frame.Right, -frame.Bottom),
                    Picture.Sampling(image.Width / (frame.Width * to.PixelsPerUnit)), paint);
                return;
            }
            paint.Shader = ShaderFor(image, frame, to);
        }
        if (mesh.HasDepth) DrawInSpace(to, paint);
        else if (mesh.Outline is { } outline) canvas.DrawPath(outline, paint);
        else canvas.DrawVertices(mesh.Vertices, SKBlendMode.Modulate, paint);
        // ShaderFor keeps the shader and disposes of it later, so the caller's paint must not hold
        // on to it.
        paint.Shader = null;
    }

    private protected override bool DrawArc(SKCanvas canvas, SKPaint paint, float start, float sweep)
    {
        if (Picture is not null || mesh.Radii is not (var radius, > 0 and var inner)) return false;
        // Radius 50 and inner radius 30 give a stroke 20 wide along radius 40, which covers just
        // 30 to 50.
        var middle = (radius + inner) / 2;
        (paint.Style, paint.StrokeWidth) = (SKPaintStyle.Stroke, radius - inner);
        canvas.DrawArc(new(-middle, -middle, middle, middle), start, sweep, useCenter: false, paint);
        paint.Style = SKPaintStyle.Fill;
        return true;
    }

    /// <summary>A mesh of triangles may show any part of its picture, at any size.</summary>
    SKImage? ImageOf(Picture picture, float pixelsPerUnit) =>
        mesh.Outline is null ? picture.ImageFor(pixelsPerUnit) : picture.WholeImageFor(pixelsPerUnit);

    /// <summary>Real pixels of a unit of the picture.</summary>
    float PixelsPerUnit(DrawContext to, Picture picture)
    {
        var size = mesh.Outline is null ? mesh.Bounds.Size : mesh.PictureFrame.Size;
        // The more stretched axis decides: a picture of 100 by 100 on 200 by 100 units needs twice
        // the pixels.
        return to.PixelsPerUnit * Math.Max(size.X / pictureScale.X / picture.Size.X, size.Y / pictureScale.Y / picture.Size.Y);
    }

    SKShader ShaderFor(SKImage image, Rect frame, DrawContext to)
    {
        float w = frame.Width / pictureScale.X, h = frame.Height / pictureScale.Y;
        // From image pixels to the form, with row 0 at the upper edge. On a frame 100 wide, scale
        // 2 makes each copy 50 wide, and offset 0.25 moves it 12.5 to the left.
        var place = new SKMatrix(
            w / image.Width, 0, frame.X - w * pictureOffset.X,
            0, -h / image.Height, frame.Y + h * (1 - pictureOffset.Y), 0, 0, 1);
        var tiles = repeats ? SKShaderTileMode.Repeat : SKShaderTileMode.Clamp;
        var wanted = (image, place, tiles, Picture!.Smooth);
        if (shader is not null && shaderOf == wanted) return shader;
        shaderOf = wanted;
        // For triangles the frame is only the unit square of picture coordinates, so the bounds
        // give the width.
        var shown = (mesh.Outline is null ? mesh.Bounds.Width : frame.Width) / pictureScale.X * to.PixelsPerUnit;
        // At once: it holds the pixels of a picture that may change in every frame.
        shader?.Dispose();
        return shader = image.ToShader(tiles, tiles, Picture.Sampling(image.Width / shown), place);
    }

    /// <summary>Triangles in space, the furthest first.</summary>
    void DrawInSpace(DrawContext to, SKPaint paint)
    {
        var count = mesh.Points.Count;
        var seen = new SKPoint[count];
        var depths = new float[count];
        var colors = new SKColor[count];
        var looksAway = new bool[count];
        for (var i = 0; i < count; i++)
        {
            seen[i] = to.Project(mesh.Points[i]);
            depths[i] = Vector3.Transform(mesh.Points[i], to.World).Z;
            var normal = ((Vec3)Vector3.TransformNormal(mesh.Normals[i], to.World)).Normalized;
            // With light 0.5, a normal whose Z is 0.2 keeps 0.6 of its colour.
            var brightness = 1 - light * (1 - Math.Abs(normal.Z));
            var color = mesh.Colors?[i] ?? Color.White;
            looksAway[i] = mesh.IsOneSided && normal.Z > 0;
            colors[i] = new Color(color.R * brightness, color.G * brightness, color.B * brightness, color.A).ToSkia();
        }
        // Later triangles cover earlier ones, so the largest sum of depths comes first. A triangle
        // is left out only if all three corners look away, which keeps those at the rim.
        var triangles = mesh.Triangles.Chunk(3)
            .Where(t => !(looksAway[t[0]] && looksAway[t[1]] && looksAway[t[2]]))
            .OrderByDescending(t => depths[t[0]] + depths[t[1]] + depths[t[2]]).SelectMany(t => t).ToArray();
        // The points are projected already; the canvas' own matrix would move them again.
        to.Canvas.SetMatrix(SKMatrix.Identity);
        using var vertices = SKVertices.CreateCopy(
            SKVertexMode.Triangles, seen, [.. mesh.InPicture.Select(p => new SKPoint(p.X, p.Y))], colors, triangles);
        to.Canvas.DrawVertices(vertices, SKBlendMode.Modulate, paint);
    }
}
