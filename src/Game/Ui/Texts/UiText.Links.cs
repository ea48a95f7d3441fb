namespace Quendrix;

public sealed partial class UiText
{
    public TextLinkObjsController? LinkCtrl { get; private set; }

    /// <summary>Makes links of what stands in braces. Those of the text before go.</summary>
    void MakeLinks()
    {
        if (HasBraces)
            LinkCtrl = TextLinkObjsController.CreateNewTextLink(this, LinkColor, NotBoxColliderForAllTextOnTextLink);
        else if (LinkCtrl)
            LinkCtrl.DestoyLinksObjsIfExist();
    }

    /// <summary>The text has braces that become links. Braces that people typed stay as they are.</summary>
    bool HasBraces => !ForceNotCreateTextLink && richText && label.Text.Contains('{');

    /// <summary>The usual yellow is for white texts on dark ground; beside dark letters nobody could read it.</summary>
    string LinkColor => HasUsualLinkColor && 0.3f * color.R + 0.6f * color.G + 0.1f * color.B < 0.6f
        ? ColorUtils.ColorToHex(ColorUtils.quendrixColors[QuendrixController.QuendrixColors.Blue]) : TextLinkColor;

    /// <summary>After the same text was laid out anew.</summary>
    void KeepLinks()
    {
        if (HasBraces) MakeLinks();
        else if (LinkCtrl) LinkCtrl.PlaceLinks();
    }
}
