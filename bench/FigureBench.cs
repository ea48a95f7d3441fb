/*
 * Times twelve animated figures, stepped and drawn by the engine, against plain Skia calls that
 * draw the same figure's parts at rest. Parts works out once where each part lies on the page
 * image and where it shows, and Bare then copies those rectangles for every place. Both sides
 * share the caller's canvas and take turns on it, so each sets the matrix it needs.
 */
using System.Numerics;
using Quendrix.Engine;
using SkiaSharp;

namespace Quendrix.Bench;

/// <summary>Walking puppies against a bare loop that draws as many parts, standing still and without bones.</summary>
static class FigureBench
{
    const int Count = 12, FramesARound = 3;
    const float Scale = 0.35f;

    public static Comparison Run(SKSurface surface, GRContext skia, int width, int height)
    {
        Scene.Reset();
        Assets.AddFolder(Path.Combine(AppContext.BaseDirectory, "assets"));
        var asset = SkeletonAsset.Load("figures/dog")!;
        // Three columns and four rows, measured from the middle with y up: x is -170, 0 or 170,
        // and y goes from -450 to 240.
        Vec2[] places = [.. Enumerable.Range(0, Count).Select(i => new Vec2(i % 3 * 170 - 170, i / 3 * 230 - 450))];
        return Comparison.Of($"{Count} walking puppies", Engine(surface, skia, asset, places, width, height),
            "their parts in a bare Skia loop", Bare(surface, skia, asset, places, width, height), 1.25);
    }

    static Action<int> Engine(SKSurface surface, GRContext skia, SkeletonAsset asset, Vec2[] places, int width, int height)
    {
        Camera.CreateMain().Clear = Color.White;
        foreach (var place in places)
        {
            var puppy = SkeletonFigure.Create(asset);
            puppy.Object.LocalPosition = place;
            puppy.Object.LocalScale = new(Scale, Scale, 1);
            puppy.Tracks.Set(0, "walk", loop: true);
        }
        var renderer = new Renderer();
        Action draw = () =>
        {
            renderer.Draw(surface.Canvas, width, height);
            skia.Flush(submit: true, synchronous: true);
        };
        return _ =>
        {
            // Bare leaves its last matrix on the shared canvas, and the rounds alternate.
            surface.Canvas.ResetMatrix();
            // A fixed step of a sixtieth of a second, so the walk advances by 0.05 s a round
            // however fast the machine is.
            for (var i = 0; i < FramesARound; i++) GameLoop.Step(1 / 60f, draw);
        };
    }

    static Action<int> Bare(SKSurface surface, GRContext skia, SkeletonAsset asset, Vec2[] places, int width, int height)
    {
        var page = asset.Pages[0].ImageFor(Scale)!;
        var sampling = new SKSamplingOptions(SKFilterMode.Linear);
        // Made into an array up front; left lazy, the pose would be worked out anew inside the
        // timed loop.
        var parts = Parts(asset, page).ToArray();
        return _ =>
        {
            for (var i = 0; i < FramesARound; i++)
            {
                surface.Canvas.Clear(SKColors.White);
                foreach (var place in places)
                {
                    // Scales, then moves from the middle origin to pixels. On a 540 by 960 surface
                    // the place (-170, -450) lands at (100, 930).
                    surface.Canvas.SetMatrix(new SKMatrix(Scale, 0, width / 2f + place.X, 0, Scale, height / 2f - place.Y, 0, 0, 1));
                    foreach (var (from, to) in parts) surface.Canvas.DrawImage(page, from, to, sampling);
                }
                skia.Flush(submit: true, synchronous: true);
            }
        };
    }

    /// <summary>Where each part of the resting figure lies on the page, and where it shows with y down.</summary>
    static IEnumerable<(SKRect From, SKRect To)> Parts(SkeletonAsset asset, SKImage page)
    {
        var pose = new SkeletonPose(asset.Data);
        for (var slot = 0; slot < asset.Data.Slots.Count; slot++)
        {
            // Slots without a picture have nothing to copy and are left out.
            if (pose.AttachmentOf(slot) is not PictureAttachment picture) continue;
            var points = new Vector2[picture.Points.Count];
            picture.Place(pose, slot, points);
            yield return (Around(picture.PagePlaces, page.Width, page.Height), Around(points, 1, -1));
        }
    }

    /// <summary>
    /// The factors are applied before the smallest and largest are taken, so top stays above bottom
    /// when y is turned: 10 and 30 become -30 and -10.
    /// </summary>
    static SKRect Around(Vector2[] points, float x, float y) =>
        new(points.Min(p => p.X * x), points.Min(p => p.Y * y), points.Max(p => p.X * x), points.Max(p => p.Y * y));
}
