namespace Quendrix;

/// <summary>
/// Lets a child pass on a picture from a task, or in shop mode a song, story or film. The panel slides in from the left with the
/// picture in an envelope, while the task waits. There is one at a time.
/// </summary>
public sealed partial class SharingDialog : DraggingHandler
{
    const string DragName = "prot2dObj";
    const float SlideSeconds = 0.5f, ButtonSide = 84, Shade = 0.45f;

    /// <summary>Also in front of the tab of the Bible panel, which stands out from its panel.</summary>
    public const float PosZ = SharingDialogPosZ - 30;

    static SharingDialog? instance;

    Picture picture = null!;
    Envelope envelope = null!;
    QenSprite? overlay;
    bool isShareFromShop, isShareCancel;

    /// <summary>Names the shared item in the text and in the file's name.</summary>
    public string titleTextForSend = "";

    /// <summary>The close button moves the lesson on.</summary>
    public bool isAfterShareGoForward;

    /// <summary>In shop mode, the storage path of the file.</summary>
    public string ShareFilePath { get; set; } = "";

    public static bool IsOpen => instance && instance.State is (StateOfShow.Showing or StateOfShow.Shown);

    /// <summary>A dialog that exists already slides in again with the picture that it has.</summary>
    /// <param name="texture">The dialog frees the texture of a picture; in shop mode it only shows the file's cover.</param>
    public static SharingDialog Show(Picture? texture, bool shareFromShopMode)
    {
        if (!instance) Create(texture ?? Assets.Picture("Textures/AppIcon_64")!, shareFromShopMode);
        else if (!shareFromShopMode) (texture as Texture)?.Free();
        instance!.ShowPanel(true, false);
        HandHelper.AnimHelperStop();
        DialogParts.Sharing = instance;
        DialogParts.PauseLesson();
        return instance;
    }

    /// <param name="scrShotBounds">In the world; empty bounds mean the whole screen.</param>
    public static SharingDialog ShareScreenShot(Rect scrShotBounds) => Show(TransitionScreen.CaptureTask(scrShotBounds), false);

    public static void Hide()
    {
        if (instance) instance.ShowPanel(false, false);
    }

    /// <summary>Does what the close button does.</summary>
    public static void Cancel()
    {
        if (instance) instance.ShowPanel(false, !instance.isShared);
    }

    void ShowPanel(bool value, bool isCancel)
    {
        isShareCancel = isCancel;
        if (value) AnimToShowPanel(SlideSeconds);
        else
        {
            envelope.StopAnimation();
            AnimToHidePanel(SlideSeconds);
        }
    }

    static void Create(Picture picture, bool isShop)
    {
        var size = new Vec2(Math.Min(0.45f * ScreenHeight, 0.85f * ScreenWidth), 0.7f * ScreenHeight);
        Vec3 shown = new(0, 0, PosZ), hidden = shown.WithX(-ScreenWidth / 2 - size.X - padding);
        var panel = TaskUtils.CreatePanel(objectsTrf, hidden, size, 1, QuendrixColors.Yellow, 15, QuendrixColors.White).Object;
        panel.Name = "SharingDialog";
        instance = panel.Add<SharingDialog>();
        (instance.picture, instance.isShareFromShop) = (picture, isShop);
        instance.SetDragProperties(shown, hidden, DirectionMode.Horizontal, 4 * padding, padding / 3);
        instance.SubscribeOnChangeStatePanelEvent(instance.OnStateChange);
        instance.overlay = TaskUtils.OverlayFadeIn(objectsTrf, PosZ + 1, Shade, 0.4f);
        instance.Build(size);
    }

    void Build(Vec2 size)
    {
        new SceneObject(DragName, Object).Add<ClickProtection2d>().SetSize(size);
        UTextCreate.CreateFitted(Object, "titleText", Localization.Translate(isShareFromShop ? "ShareOrSaveToDisk" : "ShareOrSendToContest"),
            new(0.8f * size.X, 0.12f * size.Y), new(0, 0.44f * size.Y - padding, -padding / 2), maxSize: 40,
            ColorUtils.Ink, FontStyle.Bold, minSize: 15);
        AddEnvelope(size);
        ButtonS_UI.CreateButtonS(Object, new(size.X / 2 - 6, size.Y / 2 - 6, -padding / 5), ButtonTypes.Close, ButtonColors.Blue)
            .Named("CloseSharing", Cancel);

        // Without a server there is nobody to send a picture to.
        bool hasSecond = !isShareFromShop && Backend.HasServer;
        AddButton(size, hasSecond ? -size.X / 4 : 0, ButtonTypes.Download, "SaveToDisk", isShareFromShop ? SendOrSave : ShareWithFriends);
        if (hasSecond) AddButton(size, size.X / 4, ButtonTypes.Send, "SendToUs", SendOrSave);
    }

    void AddEnvelope(Vec2 size)
    {
        envelope = Envelope.CreateInstance("Envelope", Object);
        envelope.Size = Vec2.One * size.Y / 2.5f;
        envelope.Object.LocalPosition = new(0, -0.04f * size.Y, -padding / 10);
        // The envelope scales this box to its own width; a tall picture is narrower, so that it stays below the title.
        var box = new Vec2(Math.Max(picture.Size.X, picture.Size.Y), picture.Size.Y);
        envelope.SetImage(TaskUtils.CreateSpriteQuad(picture, picture.Size).Object, box);
    }

    void AddButton(Vec2 size, float x, ButtonTypes type, string key, Action press)
    {
        float y = 2 * padding - size.Y / 2 + ButtonSide / 2;
        ButtonS_UI.CreateButtonS(Object, new(x, y, -padding / 5), type, new(ButtonSide, ButtonSide), ButtonColors.Red).Named(key, () =>
        {
            if (IsOpen && !isBusy) press();
        });
        UTextCreate.CreateFitted(Object, key + "Text", Localization.Translate(key), new(0.44f * size.X, 0.08f * size.Y),
            new(x, y + ButtonSide / 2 + 0.04f * size.Y, -padding / 2), maxSize: 30, ColorUtils.Ink, minSize: 15);
    }

    protected override void OnFrame() => DragController(Camera.Main.ToWorld(InputS.mousePosition), DragName);

    void OnStateChange(StateOfShow state)
    {
        if (state == StateOfShow.Shown && !envelope.IsAnim) envelope.StartAnimation();
        if (state != StateOfShow.Hidden) return;
        Object.Destroy();
        DialogParts.PauseLesson();
        if (!isShareCancel) return;
        if (!didRejectPrivacy) SendEvent("cancel");
        if (isAfterShareGoForward) _LessonNavigation?.GoForward(false);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        TaskUtils.OverlayFadeOut(overlay, 0.2f);
        if (!isShareFromShop) (picture as Texture)?.Free();
    }
}
