using System.Numerics;

namespace Quendrix.Engine;

/// <summary>One number over time: keys, and between two keys a straight line, a step or a bezier curve.</summary>
public sealed class KeyCurve(float[] times, float[] values)
{
    enum Shape : byte { Line, Step, Bezier }

    readonly Shape[] shapes = new Shape[times.Length];
    readonly Vector4[] handles = new Vector4[times.Length];

    public float Start => times[0];
    public float End => times[^1];

    public void SetStep(int key) => shapes[key] = Shape.Step;

    /// <summary>Bends the way from a key to the next one. The two handles are (time, value) points.</summary>
    public void SetBezier(int key, float time1, float value1, float time2, float value2)
    {
        if (key + 1 >= times.Length) return;
        shapes[key] = Shape.Bezier;
        handles[key] = new(Math.Clamp(time1, times[key], times[key + 1]), value1, Math.Clamp(time2, times[key], times[key + 1]), value2);
    }

    /// <summary>The last key at or before a time.</summary>
    public int KeyAt(float time)
    {
        int low = 0, high = times.Length - 1;
        while (low < high)
        {
            var middle = (low + high + 1) / 2;
            if (times[middle] <= time) low = middle;
            else high = middle - 1;
        }
        return low;
    }

    public float At(float time)
    {
        var key = KeyAt(time);
        if (key == times.Length - 1 || shapes[key] == Shape.Step || time <= times[key]) return values[key];
        float from = values[key], to = values[key + 1];
        var part = (time - times[key]) / (times[key + 1] - times[key]);
        if (shapes[key] == Shape.Line) return from + (to - from) * part;

        var h = handles[key];
        var s = Solve(times[key], h.X, h.Z, times[key + 1], time, part);
        return Cubic(from, h.Y, h.W, to, s);
    }

    /// <summary>Newton's steps, halving instead wherever one would leave the range that is still open.</summary>
    static float Solve(float a, float b, float c, float d, float time, float guess)
    {
        float low = 0, high = 1, close = (d - a) * 1e-5f;
        for (var i = 0; i < 20; i++)
        {
            var off = Cubic(a, b, c, d, guess) - time;
            if (MathF.Abs(off) <= close) break;
            if (off < 0) low = guess;
            else high = guess;
            var rest = 1 - guess;
            var slope = 3 * (rest * rest * (b - a) + 2 * rest * guess * (c - b) + guess * guess * (d - c));
            var next = guess - off / slope;
            guess = next > low && next < high ? next : (low + high) / 2;
        }
        return guess;
    }

    static float Cubic(float a, float b, float c, float d, float s)
    {
        var rest = 1 - s;
        return rest * rest * rest * a + 3 * rest * rest * s * b + 3 * rest * s * s * c + s * s * s * d;
    }
}
