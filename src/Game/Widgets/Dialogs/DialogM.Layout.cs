/*
 * Lays out a default dialog from the panel's upper edge down, where y is 0 and falls from there.
 * The head comes first, through SetIcon or SetObjects, which leave its lower end in headBottom.
 * LayOut then rebuilds the texts, lets SetButtons replace the buttons if their captions differ,
 * and sizes the panel by where y ends. Head, texts and buttons have a container each, so that one
 * can be destroyed without the others.
 */
namespace Quendrix;

// From top to bottom: an icon or things to choose from, the title, the description, the buttons.
public partial class DialogM
{
    const float ButtonHeight = 64, ButtonWidth = 230, IconScale = 1.1f;
    const int LongestInRow = 12;

    SceneObject? head, texts;
    string[] captions = [];
    bool isStacked;

    /// <summary>Where the head ends. The icon sits on the panel's edge.</summary>
    float headBottom;

    /// <summary>Lays the open dialog out again; icon and objects stay.</summary>
    /// <param name="buttonTitles">Without any, the caller gets room for something of its own below the text, like a progress bar.</param>
    /// <param name="updateDialogPosition">Grows or shrinks softly, and stays in the middle.</param>
    /// <returns>The size of the panel.</returns>
    public static Vec2 UpdateContent(string title, string description, string[]? buttonTitles, bool updateDialogPosition = true) =>
        Update(null, title, description, buttonTitles, updateDialogPosition);

    public static Vec2 UpdateContent(List<SceneObject> customObjList, string title, string description,
        string[]? buttonTitles, bool updateDialogPosition = true) =>
        Update(d => d.SetObjects(customObjList), title, description, buttonTitles, updateDialogPosition);

    public static Vec2 UpdateContent(SceneObject customObj, string title, string description, string[]? buttonTitles,
        bool updateDialogPosition = true) =>
        Update(d => d.SetObjects([customObj]), title, description, buttonTitles, updateDialogPosition);

    public static Vec2 UpdateContent(Picture iconTexture, string title, string description, string[]? buttonTitles,
        bool updateDialogPosition = true) =>
        Update(d => d.SetIcon(iconTexture), title, description, buttonTitles, updateDialogPosition);

    static Vec2 Update(Action<DialogM>? setHead, string title, string description, string[]? captions, bool isSoft)
    {
        // Other kinds of dialog place their own content and are left alone; the caller then gets a
        // zero size. Unlike Show, an update keeps the subscriber.
        if (!isShown() || current!.type != Type.Default) return Vec2.Zero;
        setHead?.Invoke(current);
        return current.LayOut(title, description, captions, isSoft);
    }

    /// <summary>
    /// Depends on customObjs and isVerticalScroll, so both must be set before anything is measured
    /// by it.
    /// </summary>
    float Width => (isVerticalScroll && customObjs.Count > 0 ? 0.95f : 0.8f) * DialogParts.ScreenBreadth;

    void SetIcon(string type)
    {
        ClearHead();
        if (type == "") return;
        var icon = Sprite.Create("Icon", head, UiSprites.Icons, "icon-" + type);
        icon.Scale = new(IconScale, IconScale);
        icon.Object.LocalPosition = new(0, padding / 2, -1);
        // The icon's centre is half a padding above the edge, so only the part below counts: with
        // a height of 100 and a padding of 10 this is -45.
        headBottom = padding / 2 - icon.ShownSize.Y / 2;
    }

    void SetIcon(Picture picture)
    {
        const float side = 128;
        ClearHead();
        // The longer side becomes 128 and the proportions stay: 400 x 200 turns into 128 x 64.
        var size = picture.Size * (side / Math.Max(picture.Size.X, picture.Size.Y));
        var icon = QenSprite.CreateSpriteFromTexture("Icon", head, size, picture, isCollider3d: true, roundEdges: 0.3f);
        icon.Object.LocalPosition = new(0, -3 * padding - size.Y / 2, -1);
        headBottom = -3 * padding - size.Y;
    }

    void ClearHead()
    {
        // Objects that are to survive must be taken out of the head before this, as SetObjects
        // does.
        TaskUtils.DestroyTrf(head);
        head = new SceneObject("Head", Object);
        customObjs = [];
        objectsView = null;
        headBottom = -padding;
    }

    Vec2 LayOut(string title, string description, string[]? newCaptions, bool isSoft)
    {
        TaskUtils.DestroyTrf(texts);
        texts = new SceneObject("Texts", Object);
        float width = Width, y = headBottom - 1.5f * padding;
        var room = new Vec2(width - 4 * padding, 0);
        title = title.TrimEnd('\n', ' ');
        description = description.Replace(TextUtils.spaceHair, ' ').TrimEnd('\n', ' ');

        if (title != "")
            y -= DialogParts.AddText(texts, "Title", title, room.WithY(0.2f * ScreenHeight), 40, TextAlignment.UpperCenter, y)
                .Height() + 1.5f * padding;
        // Comes before the description, because the room left for that depends on ButtonsHeight.
        SetButtons(newCaptions ?? [], width);
        if (description != "")
        {
            // The buttons must stay on the screen, however long the text is.
            float left = 0.88f * ScreenHeight + y - ButtonsHeight - 5 * padding;
            y -= DialogParts.AddProse(texts, "Description", description, room.WithY(left), y, charCountTr).Height();
            // Null captions leave five paddings for the caller's own object; an empty array leaves
            // only two.
            y -= newCaptions is null ? 5 * padding : 2 * padding;
        }
        if (buttons.Length > 0) buttons[0].Object.Parent!.LocalPosition = new(0, y, -1);
        y -= ButtonsHeight + (buttons.Length > 0 ? 2.5f : 1.5f) * padding;

        var size = new Vec2(width, -y);
        if (isSoft)
        {
            Tween.Value(() => panel.Size, s => panel.Size = s, size, 0.2f).For(panel);
            // The panel hangs from its upper edge, so that edge must be half the height above the
            // middle to centre it.
            Object.MoveTo(new Vec2(0, size.Y / 2), 0.2f);
        }
        else panel.Size = size;
        return size;
    }

    /// <summary>
    /// No gap follows the last button: three stacked ones take 3 * 64 and two paddings.
    /// </summary>
    float ButtonsHeight => buttons.Length == 0 ? 0 : IsRow ? ButtonHeight : buttons.Length * (ButtonHeight + padding) - padding;

    bool IsRow => captions.Length <= 2 && !isStacked && captions.All(c => c.Length <= LongestInRow);

    /// <summary>A finger that is on a button while only the text changes still gets its answer.</summary>
    void SetButtons(string[] newCaptions, float width)
    {
        if (captions.SequenceEqual(newCaptions) && buttons.Length > 0) return;
        if (buttons.Length > 0) TaskUtils.DestroyTrf(buttons[0].Object.Parent);
        // IsRow and ButtonsHeight read this field, so it is set before widths and places are
        // worked out.
        captions = newCaptions;
        if (captions.Length == 0)
        {
            buttons = [];
            return;
        }
        var container = new SceneObject("Buttons Container", Object);
        float gap = padding, inner = width - 4 * padding;
        // One long caption gives all buttons the full inner width. Otherwise they are 230 wide, or
        // less if two would not fit in a row: an inner width of 400 and a gap of 10 give 195.
        float buttonWidth = captions.Any(c => c.Length > LongestInRow) ? inner : IsRow ? Math.Min(ButtonWidth, (inner - gap) / 2) : ButtonWidth;
        buttons = [.. captions.Select((caption, i) =>
        {
            // The container's origin is the upper edge of the buttons. In a row, two stand half a
            // step left and right of the middle, and a single one in it.
            var place = IsRow
                ? new Vec3((i - (captions.Length - 1) / 2f) * (buttonWidth + gap), -ButtonHeight / 2, 0)
                : new Vec3(0, -ButtonHeight / 2 - i * (ButtonHeight + gap), 0);
            return AddButton(container, place, ButtonTypes.NoIcon, new(buttonWidth, ButtonHeight), ButtonColors.Blue,
                i, caption == "" ? "Button " + i : caption);
        })];
        DialogParts.EvenCaptions(buttons);
    }

    static ButtonS_UI AddButton(SceneObject parent, Vec3 place, ButtonTypes type, Vec2 size, ButtonColors color, int id, string caption = "")
    {
        var button = ButtonS_UI.CreateButtonS(parent, place, type, size, color, caption, fontMaxSize: 34);
        button.Object.Name = "Button_" + id;
        button.Id = id;
        return button;
    }
}
