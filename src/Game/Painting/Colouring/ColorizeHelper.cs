namespace Quendrix.Painting;

/// <summary>Whether a picture is painted, how much of it, and what that earns. It may run beside the frames.</summary>
public static class ColorizeHelper
{
    /// <summary>From this share on, a picture counts as wholly painted.</summary>
    const float FullPercent = 75;

    public static bool CheckPainted(PaintPicture picture)
    {
        var pixels = picture.Pixels;
        for (int at = 0; at < pixels.Length; at += Color32.RunLength(pixels, at))
            if (!pixels[at].IsWhite && !picture.IsOutline(pixels[at])) return true;
        return false;
    }

    /// <summary>Lines count as painted.</summary>
    public static int PercentPainted(PaintPicture picture)
    {
        var pixels = picture.Pixels;
        long count = 0;
        for (int at = 0, length; at < pixels.Length; at += length)
        {
            length = Color32.RunLength(pixels, at);
            if (!pixels[at].IsWhite || picture.IsOutline(pixels[at])) count += length;
        }
        return (int)(100 * count / pixels.Length);
    }

    public static int DiamondsFor(float percent, int allDiamonds) =>
        percent >= FullPercent ? allDiamonds : (int)Math.Ceiling(percent * allDiamonds / 100.0);
}
