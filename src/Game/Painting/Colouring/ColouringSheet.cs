using Quendrix.Models.Tasks;

namespace Quendrix.Painting;

/// <summary>One picture of a colouring task, with the child's paint on it and the file in which that is kept.</summary>
public sealed class ColouringSheet
{
    /// <summary>Of all pictures of a task together, each of which may take an equal share. Thirty of ours have as many.</summary>
    const long MostPixels = 100_000_000;

    readonly string path;

    // The version that was last handed to the writer; -1 after it failed.
    volatile int savedVersion;
    volatile bool isStored;

    ColouringSheet(ColorableImage image, string path, PaintPicture picture) => (Image, this.path, Picture) = (image, path, picture);

    public ColorableImage Image { get; }
    public PaintPicture Picture { get; }
    public bool HasTooManyColors { get; private init; }
    public bool isWasPaint;

    /// <summary>A painting of this play is stored, so the result may name it.</summary>
    public bool IsStored => isStored;

    /// <summary>Counts the changes of this visit.</summary>
    public int Version { get; private set; }
    public bool WasChanged => Version > 0;

    /// <summary>Pictures of more pixels take a wider brush.</summary>
    public int BrushScale => Math.Max(1, Picture.Height / 1024);

    /// <summary>The region colours as the result keeps them.</summary>
    public string ColorsText => string.Join(',', Picture.Colors.Select(color => Convert.ToBase64String([color.R, color.G, color.B, color.A])));

    /// <summary>Works on any thread. Null when the picture can't be read, or the painting not just now.</summary>
    /// <param name="file">The lesson's picture; null for a blank sheet.</param>
    /// <param name="path">Where the painting is kept.</param>
    /// <param name="restores">The painting there belongs to the stored result.</param>
    /// <param name="isFromFile">A map beside the picture is read, if it fits. Otherwise it is made from the picture's colours.</param>
    public static ColouringSheet? Load(TaskColorizeImage task, ColorableImage image, byte[]? file, string path, bool restores, bool isFromFile)
    {
        bool isHeld = false;
        var painting = restores ? PaintingFiles.Read(path, out isHeld) : null;
        // On a blank sheet the next stroke would take the painting's place.
        if (isHeld) return null;
        long mostPixels = Math.Min(Texture.MostPixels, MostPixels / task.images.Length);
        var source = file is null ? Blank(painting, mostPixels) : Texture.Decode(file, image.rasterImagePath, keepPixels: true, mostPixels);
        if (source.HasFailed) return null;
        var (width, height, bytes) = (source.Width, source.Height, source.TakePixels());
        var outlines = Array.ConvertAll(task.nonColorableColors, Color32.Of);
        ColorMap? map = null;
        if (task.newMaskMode || file is null)
            map = (isFromFile && file is not null ? ColorMap.Read(image.rasterImagePath, width * height) : null)
                ?? ColorMap.Build(Color32.Pixels(bytes), outlines);
        var picture = new PaintPicture(width, height, bytes, map?.Regions,
            map?.Colors ?? ColorMap.ColorsByAlpha(Color32.Pixels(bytes)), outlines);

        // One of another shape would not fit the map.
        bool isRestored = painting is not null && picture.HasShapeOf(painting.Width, painting.Height);
        if (isRestored && painting!.Width == width && painting.Height == height) picture = picture with { Bytes = painting.TakePixels() };
        else
        {
            picture.Bleach();
            if (isRestored) picture.TakePaint(painting!.Width, painting.Height, painting.TakePixels());
        }
        return new(image, path, picture)
        {
            isStored = isRestored,
            isWasPaint = isRestored && ColorizeHelper.CheckPainted(picture),
            HasTooManyColors = map is { HasOverflow: true },
        };
    }

    /// <summary>As large as the painting that is on it already.</summary>
    static Texture Blank(Texture? painting, long mostPixels)
    {
        int side = painting is { Width: 1024 or 2048 } ? painting.Width
            : int.TryParse(Settings.BestResolution, out int best) && best < 769 ? 1024 : 2048;
        while ((long)side * side > mostPixels) side /= 2;
        return Texture.Solid(Color.White, side, side);
    }

    public void NoteChange() => Version++;

    /// <summary>Begins to write the painting, if it changed.</summary>
    /// <param name="onFirstStored">Called on the main thread when there is a file for the first time.</param>
    public void Save(SpareCanvases spares, Action onFirstStored)
    {
        if (savedVersion == Version) return;
        savedVersion = Version;
        var copy = spares.CopyOf(Picture.Bytes);
        PaintingFiles.Write(path, new(Picture.Width, Picture.Height, copy), isWritten =>
        {
            spares.GiveBack(copy);
            if (!isWritten) savedVersion = -1;
            else if (!isStored)
            {
                isStored = true;
                MainThread.Post(onFirstStored);
            }
        });
    }
}
