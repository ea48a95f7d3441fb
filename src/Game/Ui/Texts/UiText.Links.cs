namespace Quendrix;

public sealed partial class UiText
{
    public TextLinkObjsController? LinkCtrl { get; private set; }

    /// <summary>Makes links of what stands in braces. Those of the text before go.</summary>
    void MakeLinks()
    {
        if (!ForceNotCreateTextLink && label.Text.Contains('{'))
            LinkCtrl = TextLinkObjsController.CreateNewTextLink(this, TextLinkColor, NotBoxColliderForAllTextOnTextLink);
        else if (LinkCtrl)
            LinkCtrl.DestoyLinksObjsIfExist();
    }

    /// <summary>After the same text was laid out anew.</summary>
    void KeepLinks()
    {
        if (label.Text.Contains('{')) MakeLinks();
        else if (LinkCtrl) LinkCtrl.PlaceLinks();
    }
}
