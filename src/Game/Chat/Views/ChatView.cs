/*
 * Builds the chat window and keeps its parts in place. Init creates the view, sets its id and
 * size, and only then calls CreateView, which makes the parts and ends with the first Arrange.
 * Whatever changes the header, the entry field or the panel calls Arrange again, which gives the
 * remaining height to the scrolling area and tells the subclass through OnViewResized. Each frame
 * drives the scrolling and the typing, and Return leads to the subclass's OnConfirmClick.
 */
namespace Quendrix.Handlers;

/// <summary>
/// The window of the room list and of a room. From the top: a header, a scrolling area, the entry field, and a panel for
/// stickers or answers. <see cref="Arrange"/> places all of them.
/// </summary>
public abstract partial class ChatView : QuendrixController
{
    public const float defaultHeaderHeight = 68, defaultBottomHeight = 80;

    /// <summary>Scrolling areas hide what lies up to six units before them, all over the screen, so the layers are far apart.</summary>
    protected const float ViewDepth = -1, PanelDepth = -12, InputDepth = -22, HeaderDepth = -32, ActionDepth = -100;

    const float Corner = 26, ButtonSide = 60, FieldHeight = 56;

    /// <summary>
    /// These are filled by CreateView, so nothing may use them in a constructor or field
    /// initializer.
    /// </summary>
    protected ScrollingHelper chatScroller = null!;
    protected QenInputText qenInputText = null!;
    protected ButtonS_UI confirmBtn = null!;
    protected SceneObject topArea = null!;
    protected IQenText title = null!;

    SceneObject bottomArea = null!, headerLine = null!;
    ButtonS? backBtn;
    QenSprite? icon;
    /// <summary>
    /// Measured from the window's top down to the header line. The title and buttons stay within
    /// the usual height, however far the header reaches.
    /// </summary>
    float headerHeight = defaultHeaderHeight;
    bool isBottomAreaHidden;

    public string ChatId { get; private set; } = "";
    public Vec2 ChatSize { get; private set; }

    public Color BottomAreaColor { set => bottomArea.Get<Sprite>()!.Color = value; }

    protected SceneObject Content => chatScroller.contObj!;
    protected float ViewHeight => chatScroller.ViewSize.Y;
    protected bool IsInputShown => !isBottomAreaHidden;

    /// <param name="background">Clear for the usual paper.</param>
    public static T Init<T>(string chatId, Vec2 size, SceneObject pTrfm, Vec3 lPos, Color background = default) where T : ChatView, new()
    {
        // A zero size stands for the whole screen.
        if (size == Vec2.Zero) size = new(ScreenWidth, ScreenHeight);
        var window = UiSprites.CreateRounded("Chat", pTrfm, "circleR40", size, background.Or(ColorUtils.CreamLight), Corner).Object;
        window.LocalPosition = lPos;
        var view = window.Add<T>();
        (view.ChatId, view.ChatSize) = (chatId, size);
        // Needs ChatSize, so it follows the assignment above. It already calls OnViewResized, so
        // an override runs before Init returns.
        view.CreateView();
        return view;
    }

    public void EnableBackButton(bool enable, Action? callback = null)
    {
        // The old button goes first, so a repeated call replaces it together with its callback.
        // Without a callback the button does nothing.
        backBtn?.Object.Destroy();
        backBtn = !enable ? null : AddHeaderButton(ButtonTypes.Backward, ButtonColors.Red, side: -1).Named("BackButton", () => callback?.Invoke());
    }

    /// <param name="callback">Gets true near the top, and false at the bottom.</param>
    public void SubscribeOnScrollToEdges(Action<bool> callback) => chatScroller.scroller!.SubscribeOnScrollToEdges(callback);

    /// <summary>Lets the header reach further down; never less than its usual height.</summary>
    public void SetHeaderHeight(float h)
    {
        headerHeight = Math.Max(h, defaultHeaderHeight);
        Arrange();
    }

    /// <summary>Takes the entry field and its buttons away.</summary>
    public void HideBottomArea(bool hide)
    {
        // A hidden field must not keep the keyboard, or typing would still go into it.
        if (hide && qenInputText.IsSelected) qenInputText.CloseKeyb();
        // Only a window with a sticker button closes its panel here; elsewhere a panel of answers
        // stays open.
        if (hide && stickerBtn) ShowBottomPanel(false);
        isBottomAreaHidden = hide;
        Arrange();
    }

    /// <summary>The confirm button was tapped, or Return was pressed.</summary>
    protected abstract void OnConfirmClick();

    /// <summary>The scrolling area has another height.</summary>
    protected virtual void OnViewResized() { }

    /// <summary>The entry field has taken the keyboard, or has given it up.</summary>
    protected virtual void OnKeyboardStatus(float pos, bool hidden)
    {
        // Stickers give way to the keyboard.
        if (!hidden && stickerBtn) ShowBottomPanel(false);
    }

    protected override void OnFrame()
    {
        chatScroller.UpdateScrolling();
        if (IsBottomPanelShown) bottomPanelScroller!.UpdateScrolling();
        if (IsInputShown) qenInputText.OpenByTyping();
        if (!qenInputText.IsSelected) return;
        // Return is recognised by its effect: exactly one more line break, at the end of the text.
        // "hi" becoming "hi" plus a break is sent; pasting "a", a break and "b" isn't, as the text
        // doesn't end with the break. Holding Shift keeps the break.
        int breaks = qenInputText.Text.Count('\n');
        qenInputText.UpdateInputText();
        bool isShiftHeld = DeviceInput.KeyIsHeld("Left Shift") || DeviceInput.KeyIsHeld("Right Shift");
        if (qenInputText.Text.Count('\n') != breaks + 1 || !qenInputText.Text.EndsWith('\n') || isShiftHeld) return;
        // The break is taken off first, because OnConfirmClick reads the field.
        qenInputText.Text = qenInputText.Text[..^1];
        OnConfirmClick();
    }

    /// <summary>
    /// The waiting sprite is handled by DBChat and not by this window, so it has to be hidden
    /// explicitly.
    /// </summary>
    protected override void OnDestroy() => DBChat.HideWaitingSprite(soft: false);

    protected void SetTitle(string text, Picture? picture)
    {
        const float side = 0.8f * defaultHeaderHeight;
        title.text = text;
        icon?.Object.Destroy();
        if (!picture) return;
        // Scales the longer side to 54.4 and keeps the proportions: 200 by 100 becomes 54.4 by
        // 27.2.
        var size = picture.Size * (side / Math.Max(picture.Size.X, picture.Size.Y));
        icon = QenSprite.CreateSpriteFromTexture("Icon", topArea, size, picture, roundEdges: 0.4f);
        title.TextContainerSize = new(ChatSize.X - 2 * (ButtonSide + padding) - side - padding, side);
        // A title too long for its container counts only with the container's width, or the icon
        // would be pushed too far left.
        float width = Math.Min(title.renderedWidth, title.TextContainerSize.X);
        // Centres icon and title as a pair. With a title 100 wide and a padding of 20, the icon
        // spans -87.2 to -32.8 and the title -12.8 to 87.2.
        title.gameObj.LocalPosition = new((side + padding) / 2, 0, -1);
        icon.Object.LocalPosition = new(-(width + padding) / 2, 0, -1);
    }

    /// <param name="side">-1 for the left end, 1 for the right.</param>
    protected ButtonS_UI AddHeaderButton(ButtonTypes type, ButtonColors color, int side) =>
        ButtonS_UI.CreateButtonS(topArea, new(side * (ChatSize.X / 2 - padding - 26), 0, -1), type, new(52, 52), color);

    protected void SetContentHeight(float height) => chatScroller.UpdateContentSize(new(ChatSize.X, height));

    /// <summary>Rows that are scrolled out of sight still have their colliders.</summary>
    protected static bool IsTapInside(ScrollingHelper scroller) =>
        !scroller.IsScrolling && scroller.Object.ToLocal(mainCamera.ToWorld(InputS.mousePosition)).Y is <= 0 and var y && y >= -scroller.ViewSize.Y;

    void CreateView()
    {
        // Its origin is the centre of the usual header, and what hangs below is placed relative to
        // that.
        topArea = new SceneObject("Header", Object) { LocalPosition = new(0, (ChatSize.Y - defaultHeaderHeight) / 2, HeaderDepth) };
        title = UTextCreate.CreateFitted(topArea, "Title", "", new(ChatSize.X - 2 * (ButtonSide + padding), 0.8f * defaultHeaderHeight),
            new(0, 0, -1), 30, ChatLook.Ink, FontStyle.Bold);
        (title.richText, title.ForceNotCreateTextLink) = (false, true);
        headerLine = CreateLine(topArea);
        // The height is provisional; Arrange sets the real one once the other parts exist.
        chatScroller = CreateScroller("View", ChatSize.Y);
        CreateInputArea();
        Arrange();
    }

    void CreateInputArea()
    {
        bottomArea = UiSprites.CreateRounded("InputArea", Object, "circleR40", new(ChatSize.X, defaultBottomHeight), Color.Clear, Corner).Object;
        CreateLine(bottomArea).LocalPosition = new(0, defaultBottomHeight / 2, -1);
        // The width of 100 is provisional as well, until PlaceField sets it.
        qenInputText = QenInputText.CreateNewObj("QenInputText", bottomArea, new(100, FieldHeight), Vec3.Zero, TextAlignment.MiddleLeft,
            fontSize: 24, flags: QenInputText.Flag.Multiline | QenInputText.Flag.DisableScrolling);
        (qenInputText.CharCountMax, qenInputText.selectEffect) = (DBChat.maxMessageLength, true);
        qenInputText.Flags |= QenInputText.Flag.Insert;
        qenInputText.SetColorScheme(ChatLook.Ink, ColorUtils.Sand, Color.Parse("FFF0B8"));
        qenInputText.SubscribeOnKeybStatusEvent(OnKeyboardStatus);
        PlaceField(left: padding);
        confirmBtn = ButtonS_UI.CreateButtonS(bottomArea, new((ChatSize.X - ButtonSide) / 2 - padding, 0, -1), ButtonTypes.UpArrow,
            new(ButtonSide, ButtonSide), ButtonColors.Blue).Named("ConfirmButton", OnConfirmClick);
    }

    /// <summary>
    /// Fits the field between what takes up the left side and the confirm button with a padding on
    /// both sides. A width of 600, a padding of 20 and a left of 20 give a field 480 wide centred
    /// at -40, so from -280 to 200.
    /// </summary>
    void PlaceField(float left)
    {
        float right = ButtonSide + 2 * padding;
        qenInputText.Object.LocalPosition = new((left - right) / 2, FieldHeight / 2, -3);
        qenInputText.SetSize = new(ChatSize.X - left - right, FieldHeight);
    }

    /// <summary>
    /// The origin of a scroller is the middle of its upper edge: its view runs from 0 down to minus
    /// its height. Arrange and IsTapInside count on this.
    /// </summary>
    ScrollingHelper CreateScroller(string name, float height)
    {
        var scroller = new SceneObject(name, Object).Add<ScrollingHelper>();
        scroller.SetScrollController(DirectionMode.Vertical, new(ChatSize.X, height), isSetMasks: true);
        scroller.ShowSlider = false;
        return scroller;
    }

    SceneObject CreateLine(SceneObject parent) =>
        UiSprites.CreateRounded("Line", parent, "circleR40", new(ChatSize.X - 2 * padding, 3), ColorUtils.CreamShade).Object;

    /// <summary>
    /// Works from the top and the bottom edge towards the middle, with the origin at the window's
    /// centre. A height of 1000 and the usual header give a top of 432; without a panel the floor
    /// rises from -500 to -420 above the entry field, which leaves 852 for the scrolling area. A
    /// panel of 200 leaves 652.
    /// </summary>
    void Arrange()
    {
        float top = ChatSize.Y / 2 - headerHeight, floor = -ChatSize.Y / 2 + (IsBottomPanelShown ? bottomPanelScroller!.ViewSize.Y : 0);
        // Relative to the header's centre: -34 at the usual height, -110 at a height of 144.
        headerLine.LocalPosition = new(0, defaultHeaderHeight / 2 - headerHeight, -1);
        // The floor is by now the panel's upper edge, where its origin belongs.
        if (bottomPanelScroller) bottomPanelScroller.Object.LocalPosition = new(0, floor, PanelDepth);
        bottomArea.Active = !isBottomAreaHidden;
        bottomArea.LocalPosition = new(0, floor + defaultBottomHeight / 2, InputDepth);
        // Without the entry field only half a padding stays free below the messages.
        floor += isBottomAreaHidden ? padding / 2 : defaultBottomHeight;
        chatScroller.Object.LocalPosition = new(0, top, ViewDepth);
        chatScroller.ResizeView(new(ChatSize.X, top - floor));
        // Comes last, so that overrides find the new height. It is called even when the height is
        // the same as before.
        OnViewResized();
    }
}
