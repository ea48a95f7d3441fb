namespace Quendrix;

/// <summary>A place that takes one <see cref="StickerScript"/>.</summary>
public sealed class StickerPlaceholderScript : Behaviour
{
    /// <summary>The id of the sticker that belongs here.</summary>
    public int stickerId;
    public string stickerName = "";

    /// <summary>The sticker that lies here now.</summary>
    public StickerScript? stickerSticked;
}
