using System.Diagnostics.CodeAnalysis;

namespace Quendrix;

public static class TextureUtils
{
    /// <summary>False for a missing picture, and for the tiny one that stands for a file which could not be read.</summary>
    public static bool IsShowable([NotNullWhen(true)] Picture? picture) => picture is { Size.X: > 4 };

    /// <summary>The middle of a picture, in the proportions of another size.</summary>
    public static Texture CropTexture(Picture texture, Vec2 imageSize)
    {
        var whole = texture.Size;
        if (imageSize.X <= 0 || imageSize.Y <= 0) return Texture.Of(texture);
        var part = imageSize * imageSize.ScaleToFit(whole);
        return Texture.Of(texture, Rect.FromCenter(whole / 2, part));
    }
}
