using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>What one camera sees, from back to front, and the masks that cut it.</summary>
sealed class DrawList
{
    /// <summary>Depths closer together than this count as equal: sums of depths are rounded.</summary>
    const float DepthStep = 1 / 8192f;

    const float SmallestArea = 1e-9f;

    // A key holds, from the highest bit: depth, own canvas, place in the hierarchy. Sorted keys are the drawing order.
    readonly List<ulong> keys = [];
    /// <summary>By place in the hierarchy: where in the world each listed visual may draw.</summary>
    readonly List<Rect> covers = [];
    readonly List<Mask> masks = [];
    readonly DrawContext context = new();
    List<Visual> visuals = [];

    /// <summary>Lists what shows, and adds it to what makes up the picture.</summary>
    public void Collect(List<Visual> from, Camera camera, float aspect, Contents contents)
    {
        var at = camera.Object.Position;
        var seen = Rect.FromCenter(at, new Vec2(aspect, 1) * (2 * camera.HalfHeight));
        Collect(from, seen, camera);
        foreach (var key in CollectionsMarshal.AsSpan(keys))
        {
            var (visual, covered) = (from[Index(key)], covers[Index(key)]);
            // A blur spreads each change.
            var area = camera.Blur > 0 ? Contents.Whole : new((covered.X - seen.X) / seen.Width, (covered.Y - seen.Y) / seen.Height,
                covered.Width / seen.Width, covered.Height / seen.Height);
            contents.Entries.Add(new(visual.Id, visual.Object.PlaceVersion, visual.LookVersion, area, visual.IsIndivisible));
        }
        var setting = contents.Setting.With(camera.Id).With(at.X, at.Y).With(camera.HalfHeight, camera.Blur)
            .With((uint)(camera.Clear is { } clear ? clear.ToSkia() : default));
        foreach (var mask in masks)
        {
            _ = mask.Object.WorldMatrix;
            setting = setting.With(mask.Id).With(mask.Object.PlaceVersion, mask.Version);
        }
        contents.Setting = setting;
    }

    public void Collect(List<Visual> from, Rect seen, Camera camera)
    {
        visuals = from;
        keys.Clear();
        CollectionsMarshal.SetCount(covers, from.Count);
        for (var i = 0; i < from.Count; i++)
        {
            var visual = from[i];
            if (!visual.IsOn || !visual.IsAlive || visual.Alpha <= 0 || !camera.Sees(visual.Object)) continue;
            var place = visual.Object.WorldMatrix;
            if (!camera.Reaches(place.M43) || (visual.IsUnbounded ? seen : Covered(visual, place)) is not { } covered) continue;
            covers[i] = covered;
            if (covered.Overlaps(seen)) keys.Add(Key(place.M43, visual.OwnCanvas, i));
        }
        keys.Sort();
        masks.Clear();
        foreach (var mask in Mask.All)
            if (mask.IsAlive && camera.Sees(mask.Object)) masks.Add(mask);
    }

    /// <summary>Draws with a matrix from x and y of the world to the canvas' own space.</summary>
    public void Draw(SKCanvas canvas, SKMatrix view)
    {
        view = SKMatrix.Concat(canvas.TotalMatrix, view);
        var scale = MathF.Sqrt(view.ScaleX * view.ScaleX + view.SkewY * view.SkewY);
        context.Canvas = canvas;
        context.ViewToPixels = view;
        canvas.Save();
        canvas.SetMatrix(view);
        var clip = canvas.LocalClipBounds;
        var open = Rect.FromEdges(clip.Left, clip.Top, clip.Right, clip.Bottom).Inflated(1 / scale);
        var count = canvas.SaveCount;
        var cutBy = 0L;
        canvas.Save();
        foreach (var key in CollectionsMarshal.AsSpan(keys))
        {
            if (!covers[Index(key)].Overlaps(open)) continue;
            var visual = visuals[Index(key)];
            var place = visual.Object.WorldMatrix;
            if (masks.Count > 0) CutMasks(canvas, place.M43, view, count, ref cutBy);
            context.World = place;
            context.PixelsPerUnit = scale * MathF.Sqrt(Math.Max(
                place.M11 * place.M11 + place.M12 * place.M12 + place.M13 * place.M13,
                place.M21 * place.M21 + place.M22 * place.M22 + place.M23 * place.M23));
            canvas.SetMatrix(ToCanvas(place, view));
            try
            {
                visual.Draw(context);
            }
            catch (Exception e)
            {
                Log.Exception(e, visual.ToString());
                canvas.RestoreToCount(count);
                canvas.Save();
                cutBy = 0;
            }
        }
        canvas.RestoreToCount(count - 1);
    }

    /// <summary>Neighbours in depth are mostly cut by the same masks: the canvas is cut anew only when these change.</summary>
    void CutMasks(SKCanvas canvas, float z, in SKMatrix view, int count, ref long cutBy)
    {
        var wanted = 0L;
        for (var i = 0; i < masks.Count; i++)
            if (masks[i].Hides(z)) wanted = wanted * 1_000_003 + i + 1;
        if (wanted == cutBy) return;
        cutBy = wanted;
        canvas.RestoreToCount(count);
        canvas.Save();
        foreach (var mask in masks)
        {
            if (!mask.Hides(z)) continue;
            canvas.SetMatrix(ToCanvas(mask.Object.WorldMatrix, view));
            mask.CutOut(canvas);
        }
    }

    static ulong Key(float z, bool ownCanvas, int index) =>
        (ulong)(0x8000_0000L - (long)MathF.Round(Math.Clamp(z, -200_000, 200_000) / DepthStep)) << 32 | (ownCanvas ? 1UL << 31 : 0) | (uint)index;

    static int Index(ulong key) => (int)(key & 0x7FFF_FFFF);

    /// <summary>The upright rectangle of the world that it may draw in; null when it is too small to be seen.</summary>
    static Rect? Covered(Visual visual, in Matrix4x4 place)
    {
        if (Math.Abs(place.M11 * place.M22 - place.M12 * place.M21) < SmallestArea) return null;
        var b = visual.LocalBounds.Inflated(visual.Overhang);
        var middle = b.Center;
        float x = place.M11 * middle.X + place.M21 * middle.Y + place.M41, y = place.M12 * middle.X + place.M22 * middle.Y + place.M42;
        return Rect.FromCenter(new(x, y), new(
            Math.Abs(place.M11 * b.Width) + Math.Abs(place.M21 * b.Height), Math.Abs(place.M12 * b.Width) + Math.Abs(place.M22 * b.Height)));
    }

    /// <summary>A flat thing in space, seen straight from the front.</summary>
    static SKMatrix ToCanvas(in Matrix4x4 p, in SKMatrix v) => new(
        v.ScaleX * p.M11 + v.SkewX * p.M12, v.ScaleX * p.M21 + v.SkewX * p.M22, v.ScaleX * p.M41 + v.SkewX * p.M42 + v.TransX,
        v.SkewY * p.M11 + v.ScaleY * p.M12, v.SkewY * p.M21 + v.ScaleY * p.M22, v.SkewY * p.M41 + v.ScaleY * p.M42 + v.TransY,
        0, 0, 1);
}
