namespace Quendrix;

/// <summary>How a text treats the links in it.</summary>
public abstract class QenTextBase : Behaviour
{
    public enum TextFitMode
    {
        Default,

        /// <summary>No line that the text has of its own is wrapped.</summary>
        FitEachLine,
    }

    string linkColor = ColorUtils.ColorToHex(ColorUtils.quendrixColors[QuendrixController.QuendrixColors.Yellow]);

    /// <summary>True while no link colour was set.</summary>
    protected bool HasUsualLinkColor { get; private set; } = true;

    public string TextLinkColor
    {
        get => linkColor;
        set
        {
            if (string.IsNullOrEmpty(value)) return;
            linkColor = value;
            HasUsualLinkColor = false;
        }
    }

    public bool ForceNotCreateTextLink { get; set; }
    public bool NotBoxColliderForAllTextOnTextLink { get; set; }
}
