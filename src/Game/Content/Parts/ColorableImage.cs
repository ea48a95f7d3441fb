using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>A picture to colour.</summary>
public sealed class ColorableImage(Task t, Json o) : TaskPart(t)
{
    public int imageId = o["id"].AsInt();
    public string title = o["title"].AsText();
    public string text = o["text"].AsPrepared();
    public string vectorImagePath = t.VectorPath(o["image"]["vector"]);
    public string rasterImagePath = t.PicturePath(o["image"]["raster"]);
    public string voiceoverAudioPath = t.AudioPath(o["voiceover"][CommonUtils.GetAudioFormatExtension()]);
}
