namespace Quendrix;

public static class TextureUtils
{
    const float Solid = 0.9f;

    static readonly Color pale = new(0.99f, 0.99f, 0.99f, 0.4f);

    /// <summary>The middle of a picture, in the proportions of another size.</summary>
    public static Texture CropTexture(Picture texture, Vec2 imageSize)
    {
        var whole = texture.Size;
        if (imageSize.X <= 0 || imageSize.Y <= 0) return Texture.Of(texture);
        var part = imageSize * Math.Min(whole.X / imageSize.X, whole.Y / imageSize.Y);
        return Texture.Of(texture, Rect.FromCenter(whole / 2, part));
    }

    /// <summary>Pale wherever the picture is solid: the place where it belongs.</summary>
    public static Texture GenerateSilhouette(Picture tex)
    {
        var silhouette = Texture.Of(tex, keepPixels: true);
        var pixels = silhouette.Argb;
        for (int i = 0; i < pixels.Length; i += 4)
        {
            if (pixels[i] <= Solid * 255) continue;
            (pixels[i], pixels[i + 1], pixels[i + 2], pixels[i + 3]) = ((byte)(pale.A * 255), (byte)(pale.R * 255), (byte)(pale.G * 255), (byte)(pale.B * 255));
        }
        silhouette.Apply();
        return silhouette;
    }
}
