/*
 * Makes a touchable, underlined area over some words of a text. TextLinkObjsController creates one
 * for each link with zero size, sets SearchRef, and calls Place whenever the words have moved. A
 * touch hands SearchText and SearchRef to the link's own callback or, without one, to the
 * controller above it in the scene.
 */
namespace Quendrix;

/// <summary>One link in a text: a line under its words, and a place to touch.</summary>
public sealed class TextLinkObj : TouchBehaviourS
{
    Action<string, string>? textCallback;
    Sprite underline = null!;
    BoxCollider collider = null!;

    public Vec2 Size { get; private set; }
    public int Index { get; set; }
    public string SearchText { get; set; } = "";

    /// <summary>The words of the link.</summary>
    public string SearchRef { get; set; } = "";

    public static TextLinkObj CreateInstance(SceneObject? parentTrf, Vec2 size, Vec3 lpos, Color color, string bibleText = "")
    {
        var o = new SceneObject("TextLink");
        if (parentTrf) o.SetParent(parentTrf);
        var link = o.Add<TextLinkObj>();
        link.SearchText = bibleText;
        // Must come before Place, which resizes the collider and underline that are made here.
        link.CreateObj(color);
        link.Place(lpos, size);
        return link;
    }

    /// <summary>Handles the link's clicks in place of the text's controller.</summary>
    public void SubscrOnClick(Action<string, string> textCallback) => this.textCallback = textCallback;

    public void Place(Vec3 localPosition, Vec2 size)
    {
        Size = size;
        Object.LocalPosition = localPosition;
        collider.Size = new(size.X, size.Y, 1);
        // The line is a twelfth of the height and centred on the lower edge: a height of 60 gives
        // a thickness of 5 at y = -30.
        underline.Size = new(size.X, size.Y / 12);
        underline.Object.LocalPosition = new(0, -size.Y / 2, 0);
    }

    void CreateObj(Color color)
    {
        collider = Object.Add<BoxCollider>();
        underline = Sprite.Create("underline", Object, Assets.Picture("Textures/primitiv_9s"));
        underline.Color = color;
    }

    protected override void OnMouseDownS()
    {
        if (textCallback is not null) textCallback(SearchText, SearchRef);
        else Object.GetAbove<TextLinkObjsController>()?.LinkClick(SearchText, SearchRef);
    }
}
