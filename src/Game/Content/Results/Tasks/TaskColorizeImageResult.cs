namespace Quendrix.Models.Results;

public sealed class TaskColorizeImageResult(int taskId_ = 0) : TaskResult(taskId_)
{
    public List<ColorizedImageData> colorizedImageData = [];
    /// <summary>The palette, "hex;hex;"; or the joined dots, a line "101;11;" for each picture.</summary>
    public string? paintColors;
    /// <summary>The most of the pictures that was painted since the task was begun anew, in percent. So much is paid for.</summary>
    public float mostPainted;

    public ColorizedImageData? GetImageData(int imageId) => colorizedImageData.Find(image => image.imageId == imageId);

    /// <summary>A format that is null keeps what it held.</summary>
    public void AddImageData(int imageId, string? colors, string? svg, string? png, bool isPainted)
    {
        var image = colorizedImageData.FindLast(known => known.imageId == imageId);
        if (image is null) colorizedImageData.Add(image = new() { imageId = imageId });
        image.colors = colors ?? image.colors;
        image.svg = svg ?? image.svg;
        image.base64EncodedPng = png ?? image.base64EncodedPng;
        image.isPainted = isPainted;
    }

    protected override void WriteResult(Json result)
    {
        result["images"] = Json.Array(colorizedImageData.Select(image => new Json
        {
            ["id"] = image.imageId,
            ["formats"] = new Json
            {
                ["colors"] = UnlessEmpty(image.colors),
                ["svg"] = UnlessEmpty(image.svg),
                ["png"] = UnlessEmpty(image.base64EncodedPng),
            },
        }));
        result["paints"] = UnlessEmpty(paintColors);
        result["most_painted"] = mostPainted > 0 ? mostPainted : Json.Missing;
    }

    protected override void ReadResult(Json result)
    {
        colorizedImageData = [.. result["images"].Each(image => new ColorizedImageData
        {
            imageId = image["id"].AsInt(),
            colors = image["formats"]["colors"].AsTextIfGiven(),
            svg = image["formats"]["svg"].AsTextIfGiven(),
            base64EncodedPng = image["formats"]["png"].AsTextIfGiven(),
        })];
        paintColors = result["paints"].AsTextIfGiven();
        mostPainted = result["most_painted"].AsFloat();
    }
}
