using System.Text;
using SkiaSharp;

namespace Quendrix.Packing;

/// <summary>A picture, sound or film that an author brings.</summary>
static class MediumFile
{
    const int JpegQuality = 88;

    /// <summary>Throws an <see cref="InvalidDataException"/> when it isn't what its name says.</summary>
    /// <param name="sideFor">How long a picture's longest side is to be, from what it is.</param>
    public static byte[] Read(string file, Func<int, int> sideFor, DrawnPictures drawn)
    {
        var content = File.ReadAllBytes(file);
        switch (Path.GetExtension(file))
        {
            case ".png" or ".jpg" or ".jpeg":
                using (var codec = SKCodec.Create(new MemoryStream(content)))
                {
                    if (codec == null) throw new InvalidDataException("This is no picture: save it again as PNG or JPG");
                    int side = Math.Max(codec.Info.Width, codec.Info.Height), wanted = sideFor(side);
                    bool isUpright = codec.EncodedOrigin == SKEncodedOrigin.TopLeft;
                    return wanted == side && isUpright ? content : drawn.Get([file], $"scaled {wanted}", () => Scale(file, wanted, isUpright));
                }
            case ".svg":
                drawn.TellLeftOut([file]);
                break;
            case ".mp3" when AudioClip.FromBytes(file, content).Length == 0:
                throw new InvalidDataException("This is no sound: save it again as MP3");
            case ".mp4" when content.Length < 12 || Encoding.ASCII.GetString(content, 4, 4) != "ftyp":
                throw new InvalidDataException("This is no film: save it again as MP4");
        }
        return content;
    }

    /// <param name="isUpright">False when the file only notes how the phone was held. The game doesn't read that.</param>
    static byte[] Scale(string file, int side, bool isUpright)
    {
        // An image, unlike a bitmap, is turned as the note says.
        using var turned = isUpright ? null : SKImage.FromEncodedData(file);
        using var whole = (turned == null ? SKBitmap.Decode(file) : SKBitmap.FromImage(turned))
            ?? throw new InvalidDataException("This picture is damaged: save it again");
        float scale = (float)side / Math.Max(whole.Width, whole.Height);
        var size = new SKSizeI(Math.Max(1, (int)MathF.Round(scale * whole.Width)), Math.Max(1, (int)MathF.Round(scale * whole.Height)));
        // With mipmaps, so that a photo of many times the size keeps its lines.
        using var scaled = whole.Resize(size, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        using var data = scaled.Encode(Path.GetExtension(file) == ".png" ? SKEncodedImageFormat.Png : SKEncodedImageFormat.Jpeg, JpegQuality);
        return data.ToArray();
    }
}
