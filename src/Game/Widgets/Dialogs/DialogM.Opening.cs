using System.Runtime.CompilerServices;

namespace Quendrix;

public partial class DialogM
{
    const string TemplatePath = "Templates/Common/DialogM";
    const float SlideSeconds = 0.5f, LeaveSeconds = 0.35f, Shade = 0.52f, ShadeSeconds = 0.3f;

    Sprite panel = null!;
    QenSprite? overlay;
    Vec2 exit;
    bool isLeaving;

    [ModuleInitializer]
    internal static void RegisterTemplate() => Templates.Register(TemplatePath, () =>
    {
        var panel = Sprite.Create("DialogM", null, UiSprites.Icons, "panelBorder");
        panel.Borders = Borders.All(0.5f);
        panel.Anchor = Anchor.UpperCenter;
        panel.Object.Add<DialogM>();
        return panel.Object;
    });

    /// <summary>
    /// Shows a question. Up to two short buttons stand side by side. An open dialog is replaced, and its subscriber is dropped.
    /// </summary>
    /// <param name="type">The icon: "info", "warning", "alert", "google", or none when empty.</param>
    public static bool Show(string type, string title, string description, string[]? buttonTitles, bool fromTop = false,
        bool verticalAlignment = false, bool isVertScroll = false) =>
        Show(d => d.SetIcon(type), title, description, buttonTitles, fromTop, verticalAlignment, isVertScroll);

    /// <summary>Shows objects to choose from in place of the icon; see <see cref="SelectedItemNum"/>.</summary>
    public static bool Show(List<SceneObject> customObjList, string title, string description, string[]? buttonTitles,
        bool fromTop = false, bool verticalAlignment = false, bool isVertScroll = false) =>
        Show(d => d.SetObjects(customObjList), title, description, buttonTitles, fromTop, verticalAlignment, isVertScroll);

    public static bool Show(SceneObject customObj, string title, string description, string[]? buttonTitles,
        bool fromTop = false, bool verticalAlignment = false) =>
        Show(d => d.SetObjects([customObj]), title, description, buttonTitles, fromTop, verticalAlignment, false);

    public static bool Show(Picture iconTexture, string title, string description, string[]? buttonTitles,
        bool fromTop = false, bool verticalAlignment = false) =>
        Show(d => d.SetIcon(iconTexture), title, description, buttonTitles, fromTop, verticalAlignment, false);

    static bool Show(Action<DialogM> setHead, string title, string description, string[]? captions, bool fromTop, bool isStacked, bool isVertical)
    {
        bool isOpen = isShown() && current!.type == Type.Default;
        if (!isOpen)
        {
            DestroyInstance();
            current = Templates.Instantiate(TemplatePath)!.Get<DialogM>()!;
            // Out of sight, but as high as it can come to stand: views are cut for the place where they are made.
            current.Object.Position = new(0, ScreenHeight / 2, 500);
        }
        var dialog = current!;
        (dialog.isStacked, dialog.isVerticalScroll) = (isStacked, isVertical);
        dialog.callback = null;
        dialog.listCallback = null;
        dialog.backAnswer = null;
        setHead(dialog);
        dialog.LayOut(title, description, captions, isOpen);
        if (!isOpen) dialog.SlideIn(fromTop && !isVertical);
        SelectedItemNum = 2;
        acceleratedAnim = woAnim = false;
        HandHelper.AnimHelperStop();
        return true;
    }

    void SlideIn(bool fromTop)
    {
        float height = Size.Y;
        exit = fromTop ? new(0, 1.5f * ScreenHeight + height) : new(2 * ScreenWidth, height / 2);
        float seconds = woAnim ? 0 : acceleratedAnim ? SlideSeconds / 2 : SlideSeconds;
        Enter(fromTop ? exit : new(-exit.X, exit.Y), dialogPosZ, height / 2, seconds,
            acceleratedAnim ? Shade / 2 : Shade, woAnim ? 0.003f : acceleratedAnim ? ShadeSeconds / 2 : ShadeSeconds);
    }

    /// <summary>Comes to the middle of the screen from another place in the world.</summary>
    void Enter(Vec2 from, float z, float y, float seconds, float shade, float shadeSeconds)
    {
        lastAnswer = -1;
        Object.Position = new(from.X, from.Y, z);
        Object.MoveTo(new Vec2(0, y), seconds).Ease(Ease.OutSine);
        overlay = TaskUtils.OverlayFadeIn(Object.Parent, 0, shade, shadeSeconds);
        overlay.Object.Position = overlay.Object.Position.WithZ(z + 1);
        DialogParts.PauseLesson();
    }

    /// <summary>A panel of another kind, which becomes the dialog.</summary>
    static DialogM Begin(Type type, string name, SceneObject? parent, string spriteName, Vec2 size,
        TaskUtils.Anchor anchor = TaskUtils.Anchor.MiddleCenter)
    {
        DestroyInstance();
        var panel = TaskUtils.CreateSpriteFromCollection(name, parent, size, "ButtonIconCollection", spriteName, 0.5f, anchor, isCollider3d: true);
        current = panel.Object.Add<DialogM>();
        current.type = type;
        return current;
    }

    protected override void OnCreate() => panel = Object.Get<Sprite>()!;

    /// <summary>Closes the dialog, whatever its kind. Its subscriber is not told.</summary>
    public static new void Destroy()
    {
        if (isPreventDestroy || !isShown()) return;
        if (current!.type == Type.Popup) current.LeaveAsPopup(false);
        else current.Leave(current.exit, LeaveSeconds, ShadeSeconds);
    }

    void Leave(Vec2 to, float seconds, float shadeSeconds)
    {
        isLeaving = true;
        // A second tap on the way out is no second answer.
        foreach (var button in Object.GetAllBelow<ButtonS>()) button.Enabled = false;
        TaskUtils.OverlayFadeOut(overlay, shadeSeconds);
        Object.MoveTo(to, seconds).Then(DestroyInstance);
        DialogParts.PauseLesson();
    }

    /// <summary>Destroys the dialog without an animation.</summary>
    public static void DestroyInstance()
    {
        if (!current) return;
        var gone = current;
        current = null;
        TaskUtils.DestroyTrf(gone.Object);
        gone.RemoveTraces();
    }

    protected override void OnDestroy() => RemoveTraces();

    void RemoveTraces()
    {
        if (overlay) overlay.Object.Destroy();
        TellPopupEnd();
        DialogParts.PauseLesson();
    }

    /// <summary>Sets the dialog's depth.</summary>
    public static void SetDialogZPos(float customZPos)
    {
        if (!current) return;
        current.Object.Position = current.Object.Position.WithZ(customZPos);
        if (current.overlay) current.overlay.Object.Position = current.overlay.Object.Position.WithZ(customZPos + 1);
    }

    public static void ResetDialogZPos() => SetDialogZPos(dialogPosZ);

    /// <summary>A question with the answers "No" and "Yes".</summary>
    public static void AskYesOrNo(string title, string question, Action yes)
    {
        Show("info", title, question, [Localization.Translate("NO"), Localization.Translate("YES")]);
        SubscribeToButtonClick(answer =>
        {
            Destroy();
            if (answer == 1) yes();
        });
    }
}
