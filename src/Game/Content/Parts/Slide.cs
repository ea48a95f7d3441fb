using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>One picture of a slideshow with its sentence.</summary>
public sealed class Slide(Task t, Json o) : TaskPart(t)
{
    public string text = o["text"].AsPrepared();
    public string imagePath = t.PicturePath(o["image"]["raster"].OnlyText());
    /// <summary>Seconds into the voice-over; -1 is nowhere.</summary>
    public float timestamp = o["timestamp"].IsNumber ? o["timestamp"].AsFloat() : -1;
    public QenTextBase.TextFitMode fitMode = storyFrame.FitModeOf(o["fit_mode"]);
    public string skelAnimName = o["animation_name"].AsText();
}
