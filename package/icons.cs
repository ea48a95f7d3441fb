// Draws the program's icon for Windows and macOS:   dotnet run package/icons.cs -- FOLDER
//
// Writes Quendrix.ico and Quendrix.icns. Both formats hold the picture as PNG in several sizes.

#:package SkiaSharp
#:package SkiaSharp.NativeAssets.Linux.NoDependencies
#:package Svg.Skia

using System.Buffers.Binary;
using System.Runtime.CompilerServices;
using System.Text;
using SkiaSharp;
using Svg.Skia;

using var svg = new SKSvg();
var picture = svg.Load(Path.Join(Path.GetDirectoryName(ThisFile()), "../assets/art/Textures/AppIcon_64.svg"))!;
Directory.CreateDirectory(args[0]);
File.WriteAllBytes(Path.Join(args[0], "Quendrix.ico"), WindowsIcon());
File.WriteAllBytes(Path.Join(args[0], "Quendrix.icns"), MacIcon());

byte[] WindowsIcon()
{
    int[] sides = [16, 24, 32, 48, 64, 128, 256];
    var images = sides.Select(side => Draw(side, 1)).ToArray();
    using var file = new MemoryStream();
    using var writer = new BinaryWriter(file);
    // The header is three 16-bit numbers: a reserved 0, 1 for an icon, and the count of images.
    foreach (int value in new[] { 0, 1, sides.Length }) writer.Write((short)value);
    // The first image follows the 6 bytes of the header and 16 for each entry: with seven sizes,
    // at 6 + 112 = 118.
    int start = 6 + 16 * sides.Length;
    foreach (var (side, image) in sides.Zip(images))
    {
        // 0 stands for 256.
        writer.Write((byte[])[(byte)side, (byte)side, 0, 0]);
        // The first number packs two 16-bit fields, 1 colour plane and 32 bits per pixel. The
        // length and the position of the image in the file follow.
        foreach (int value in new[] { 1 | 32 << 16, image.Length, start }) writer.Write(value);
        start += image.Length;
    }
    // The order has to be that of the entries, whose positions were summed up in it.
    foreach (var image in images) writer.Write(image);
    return file.ToArray();
}

byte[] MacIcon()
{
    // Icons of macOS leave a margin around the shape.
    const float Share = 0.82f;
    (string Kind, int Side)[] kinds =
        [("icp4", 16), ("ic11", 32), ("icp5", 32), ("ic12", 64), ("ic07", 128), ("ic13", 256), ("ic08", 256), ("ic14", 512), ("ic09", 512), ("ic10", 1024)];
    var images = kinds.SelectMany(kind => Block(kind.Kind, Draw(kind.Side, Share))).ToArray();
    // The file is itself a block that holds the others.
    return Block("icns", images);
}

static byte[] Block(string kind, byte[] content)
{
    var length = new byte[4];
    // The length is big-endian and includes the 8 bytes of kind and length: 100 bytes of content
    // give 108.
    BinaryPrimitives.WriteInt32BigEndian(length, 8 + content.Length);
    return [.. Encoding.ASCII.GetBytes(kind), .. length, .. content];
}

byte[] Draw(int side, float share)
{
    using var surface = SKSurface.Create(new SKImageInfo(side, side));
    // Centres the drawing. At side 1024 and share 0.82 the margin is 1024 * 0.18 / 2, about 92
    // pixels; at share 1 there is none. Moving comes before scaling, so the margin is in pixels of
    // the image.
    surface.Canvas.Translate(side * (1 - share) / 2, side * (1 - share) / 2);
    // Only the width sets the scale, so the picture has to be square to fill its share.
    surface.Canvas.Scale(side * share / picture.CullRect.Width);
    surface.Canvas.DrawPicture(picture);
    using var image = surface.Snapshot();
    return image.Encode(SKEncodedImageFormat.Png, 100).ToArray();
}

// The compiler puts in the path of the calling source file, so the drawing is found from any
// working directory.
static string ThisFile([CallerFilePath] string path = "") => path;
