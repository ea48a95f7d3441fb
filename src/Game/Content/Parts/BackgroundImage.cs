namespace Quendrix;

/// <summary>The picture behind a task.</summary>
public sealed class BackgroundImage
{
    public string bgPath = "", anchor = "", fit = "";
    /// <summary>Set by the screens that show it.</summary>
    public bool scaleHeight;
}
