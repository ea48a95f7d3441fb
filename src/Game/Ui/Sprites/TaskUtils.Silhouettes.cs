/*
 * Turns a picture into a see-through placeholder by recolouring a texture copy pixel by pixel.
 * Pixels that are not nearly opaque are left alone, so soft edges keep their own colour.
 */
namespace Quendrix;

/// <summary>The places where pictures belong.</summary>
public static partial class TaskUtils
{
    const float SolidAlpha = 0.9f;

    /// <summary>Units; none is shown wider.</summary>
    const float SilhouetteWidth = 200;

    static readonly Color silhouetteColor = new(0.99f, 0.99f, 0.99f, 0.4f);

    /// <summary>Creates a pale silhouette of the picture's opaque pixels.</summary>
    public static Texture GenerateSilhouette(Picture tex)
    {
        // A picture 400 wide gets half the screen's density, a narrower one than 200 the full
        // density.
        var silhouette = Texture.Of(tex, keepPixels: true, pixelsPerUnit: Screen.Density * Math.Min(1, SilhouetteWidth / tex.Size.X));
        var pixels = silhouette.Argb;
        for (int i = 0; i < pixels.Length; i += 4)
        {
            // Four bytes make a pixel, alpha first: 229 is skipped, 230 is recoloured.
            if (pixels[i] <= SolidAlpha * 255) continue;
            (pixels[i], pixels[i + 1], pixels[i + 2], pixels[i + 3]) =
                ((byte)(silhouetteColor.A * 255), (byte)(silhouetteColor.R * 255), (byte)(silhouetteColor.G * 255), (byte)(silhouetteColor.B * 255));
        }
        silhouette.Apply();
        return silhouette;
    }
}
