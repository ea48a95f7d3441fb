using System.Collections.Concurrent;
using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>A skeleton with the pictures of its atlas: what any number of figures are made from.</summary>
public sealed class SkeletonAsset
{
    static readonly ConcurrentDictionary<string, Lazy<SkeletonAsset?>> builtIn = new(StringComparer.OrdinalIgnoreCase);

    public string Name { get; }
    public SkeletonData Data { get; }

    /// <summary>One for each page of the atlas.</summary>
    public IReadOnlyList<Picture> Pages { get; }

    SkeletonAsset(string name, SkeletonData data, IReadOnlyList<Picture> pages) => (Name, Data, Pages) = (name, data, pages);

    /// <summary>From exported files. What is wrong with them gives null and one line in the log.</summary>
    public static SkeletonAsset? Read(string name, string json, string atlasText, IReadOnlyList<Texture> pages, float scale = 1) => Try(name, () =>
    {
        var atlas = SkeletonAtlas.Parse(atlasText);
        if (atlas.Pages.Count > pages.Count)
            throw new SkeletonFormatException($"The atlas has {atlas.Pages.Count} pages, but there are {pages.Count} pictures");
        var pictures = atlas.Pages.Select(page => page.Premultiplied ? WithoutSecondAlpha(pages[page.Index]) : pages[page.Index]);
        return new(name, SkeletonData.Parse(json, atlas, scale), [.. pictures]);
    });

    /// <summary>
    /// A figure that ships with the program, like "figures/dog": a folder with a skeleton of the same name and its parts as
    /// vector pictures. Null and one line in the log when it is missing or wrong. It takes a tenth of a second: do it aside.
    /// </summary>
    /// <param name="name">Of the skeleton, where several in the folder wear the same parts.</param>
    /// <param name="size">In which it will be shown first.</param>
    public static SkeletonAsset? Load(string path, string? name = null, float size = 1)
    {
        name ??= path[(path.LastIndexOf('/') + 1)..];
        return builtIn.GetOrAdd($"{path}/{name}", skeleton => new(() =>
            Assets.FileOf(skeleton, AssetKind.Text) is not { } file ? null : Try(name, () => LoadFrom(name, file, size)))).Value;
    }

    static SkeletonAsset LoadFrom(string name, string file, float size)
    {
        var drawn = new DrawnAtlas(Directory.GetFiles(Path.GetDirectoryName(file)!, "*.svg"));
        drawn.Page.Prepare(size);
        return new(name, SkeletonData.Parse(File.ReadAllText(file), drawn.Atlas), [drawn.Page]);
    }

    static SkeletonAsset? Try(string name, Func<SkeletonAsset> read)
    {
        try
        {
            return read();
        }
        catch (Exception e) when (e is SkeletonFormatException || FileResult.IsExpected(e))
        {
            Log.Error($"The figure \"{name}\" can't be read. {e.Message}");
            return null;
        }
    }

    /// <summary>The file's colours hold their alpha already, and reading the picture multiplied them with it once more.</summary>
    static Texture WithoutSecondAlpha(Texture page)
    {
        if (page.Image is not { } image) return page;
        using var bitmap = new SKBitmap(new SKImageInfo(image.Width, image.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        if (!image.ReadPixels(bitmap.Info, bitmap.GetPixels(), bitmap.RowBytes, 0, 0)) return page;
        var pixels = bitmap.GetPixelSpan();
        using var data = SKData.CreateCopy(pixels);
        return Texture.FromImage(SKImage.FromPixels(bitmap.Info.WithAlphaType(SKAlphaType.Premul), data, bitmap.RowBytes), 1, keepPixels: false);
    }
}
