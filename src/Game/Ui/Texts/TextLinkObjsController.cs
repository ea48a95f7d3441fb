using System.Text.RegularExpressions;

namespace Quendrix;

/// <summary>
/// The links of a text: what stands in braces is coloured and underlined, and tells its words when it is touched.
/// </summary>
public sealed partial class TextLinkObjsController : TouchBehaviourS
{
    /// <summary>The length of the tags around a link: characters behind it move by this less its two braces.</summary>
    public static int linkTagLength;

    /// <summary>Opens a Bible reference beside the task. Gets a passage and the reference.</summary>
    public static Action<string, string>? ShowInBible;

    public readonly List<TextLinkObj> textLinks = [];

    UiText text = null!;
    string openTag = "";
    bool isTouchedAnywhere;

    /// <summary>Opens an outside address behind the adult gate. While it is null, no address opens.</summary>
    public static Action<string>? FollowLink;

    /// <summary>Called with the words of a touched link. When null, web addresses are opened.</summary>
    public Action<string>? OnLinkClick { get; set; }

    public static TextLinkObjsController CreateNewTextLink(UiText qenTextMesh, string defaultTextLinkColorStr, bool notBoxColliderForAllText)
    {
        var controller = qenTextMesh.Object.GetOrAdd<TextLinkObjsController>();
        controller.CreateObjs(qenTextMesh, defaultTextLinkColorStr, notBoxColliderForAllText);
        return controller;
    }

    public void SubscribeOnLinkClick(Action<string> callback) => OnLinkClick = callback;

    public void CreateObjs(UiText textMesh, string colorHexStr, bool notBoxColliderForAllText)
    {
        var source = textMesh.Source;
        if (!source.Contains('{')) return;
        text = textMesh;
        openTag = UTextCreate.ColorOpenTag + colorHexStr + ">";
        linkTagLength = openTag.Length + UTextCreate.ColorCloseTag.Length;

        // A link stays on one line.
        source = Span().Replace(source, span => span.Value.Replace(' ', TextUtils.noBreakSpace));
        var words = Span().Matches(source).Select(span => span.Value[1..^1]).ToList();
        textMesh.text = source.Replace("{", openTag).Replace("}", UTextCreate.ColorCloseTag);

        DestoyLinksObjsIfExist();
        foreach (var link in words)
        {
            var o = TextLinkObj.CreateInstance(Object, Vec2.Zero, Vec3.Zero, ColorUtils.HexToColor(colorHexStr));
            o.SearchRef = link;
            textLinks.Add(o);
        }
        isTouchedAnywhere = words.Count == 1 && !notBoxColliderForAllText;
        PlaceLinks();
    }

    /// <summary>Moves the links' touch areas to the current positions of their words.</summary>
    public void PlaceLinks()
    {
        var shown = text.text;
        var at = 0;
        foreach (var link in textLinks)
        {
            at = shown.IndexOf(openTag, at, StringComparison.Ordinal);
            if (at < 0) break;
            var first = at + openTag.Length;
            at = shown.IndexOf(UTextCreate.ColorCloseTag, first, StringComparison.Ordinal);
            var box = text.GetPhraseBounds(first, at - 1);
            var place = new Vec3(box.Center.X, box.Center.Y, Object.LocalPosition.Z - 0.5f);
            link.Place(Object.ToLocal(Object.Parent?.ToWorld(place) ?? place), new(box.Size.X, 1.15f * box.Size.Y));
        }
        if (isTouchedAnywhere && textLinks.Count > 0) text.AddBoxCollider();
    }

    public void DestoyLinksObjsIfExist()
    {
        foreach (var link in textLinks) link.Object.Destroy();
        textLinks.Clear();
    }

    public void LinkClick(string searchText, string searchRef)
    {
        if (!searchRef.Contains("https://", StringComparison.Ordinal) && !searchRef.Contains("http://", StringComparison.Ordinal))
            ShowInBible?.Invoke(searchText, TextUtils.PreprocessText(searchRef));
        if (OnLinkClick is not null) OnLinkClick(searchRef);
        else if (PlatformAPIs.IsWebAddress(searchRef)) FollowLink?.Invoke(searchRef);
    }

    protected override void OnMouseDownS()
    {
        if (textLinks is [var only]) LinkClick(only.SearchText, only.SearchRef);
    }

    [GeneratedRegex(@"\{.*?\}", RegexOptions.Singleline)]
    private static partial Regex Span();
}
