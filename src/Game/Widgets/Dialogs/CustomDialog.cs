namespace Quendrix;

/// <summary>
/// A dialog whose middle is up to a subclass, between a title and two buttons that pop up when it has come to rest. There is
/// one at a time, before a darkened screen. A button closes it unless it has a subscriber, who then decides. The other
/// file: where everything stands (Layout).
/// </summary>
public partial class CustomDialog : QuendrixController
{
    const float SlideSeconds = 0.5f, PopSeconds = 0.3f, Shade = 0.45f, ShadeSeconds = 0.4f;

    static CustomDialog? instance;

    QenSprite? overlay;
    bool isLeaving;

    protected QenSprite? dialogPanel;
    protected IQenText title = null!;
    protected ButtonS_UI buttonOk = null!, buttonCancel = null!;
    protected Vec3 shownPos, hiddenPos;

    public Action? callbackOk, callbackCancel;

    /// <summary>When set, the dialog is destroyed together with the screen that it was opened on.</summary>
    public bool isDestroyOnClean;

    /// <summary>The open dialog, or a new empty one.</summary>
    public static CustomDialog Instance => isInstance ? instance! : new SceneObject("CustomDialog").Add<CustomDialog>();

    public static bool isInstance => instance;
    public bool IsLeaving => isLeaving;
    public static bool IsDestroyOnClean => isInstance && instance!.isDestroyOnClean;

    protected override void OnCreate()
    {
        if (instance && instance.isLeaving) DestroyInstance();
        if (isInstance) Object.Destroy();
        else instance = this;
    }

    /// <param name="parentTrf">Below the objects of the screen when null.</param>
    /// <param name="lpos">Where it comes to rest, in the parent.</param>
    /// <param name="buttonCancelText">Empty: a small cross in the corner.</param>
    public CustomDialog CreateObj(SceneObject? parentTrf, Vec2 size, Vec3 lpos, string titleString, string buttonOkText, string buttonCancelText)
    {
        // Another dialog has replaced this one, which is being destroyed.
        if (this != instance) return this;
        Object.SetParent(parentTrf ?? objectsTrf, keepWorld: false);
        shownPos = lpos;
        hiddenPos = new(-ScreenWidth / 2 - size.X / 2 - padding, lpos.Y, lpos.Z);
        Object.LocalPosition = hiddenPos;
        restingY = lpos.Y;

        dialogPanel = QenSprite.CreateSpriteFromCollection("CustomDialog", Object, size, "ButtonIconCollection", "panelBorder", border: 0.5f);
        createdSize = size;
        title = UTextCreate.CreateUiTextGO(dialogPanel.Object, "Title");
        title.Init(new(size.X - 4 * padding, 80), 15, 40, ColorUtils.quendrixColors[QuendrixColors.TextDefault], titleString, pivot: new(0.5f, 0.5f));
        SetCustomObjects(size);
        AddButtons(size, buttonOkText, buttonCancelText);
        ArrangeDialogObjs();

        Object.MoveLocallyTo(shownPos, SlideSeconds).Then(() => PopUp(buttonOk, () => PopUp(buttonCancel)));
        overlay = TaskUtils.OverlayFadeIn(Object.Parent, lpos.Z + 1, Shade, ShadeSeconds);
        DialogParts.PauseLesson();
        return this;
    }

    void AddButtons(Vec2 size, string okText, string cancelText)
    {
        var parent = dialogPanel!.Object;
        bool isPair = cancelText != "";
        float width = isPair ? 0.42f * size.X : Math.Min(0.7f * size.X, 250);
        buttonOk = ButtonS_UI.CreateButtonS(parent, Vec3.Zero, ButtonTypes.NoIcon, new(width, ButtonHeight),
            ButtonColors.Blue, okText, fontMaxSize: 34);
        buttonCancel = isPair
            ? ButtonS_UI.CreateButtonS(parent, Vec3.Zero, ButtonTypes.NoIcon, new(width, ButtonHeight), ButtonColors.Red, cancelText, fontMaxSize: 34)
            : ButtonS_UI.CreateButtonS(parent, Vec3.Zero, ButtonTypes.Close, new Vec2(4 * padding, 4 * padding));
        if (isPair) DialogParts.EvenCaptions(buttonOk, buttonCancel);
        (buttonOk.Object.Name, buttonCancel.Object.Name) = ("ButtonOk", "ButtonCancel");
        buttonOk.SubscribeOnButtonClick((int _) => React(callbackOk));
        buttonCancel.SubscribeOnButtonClick((int _) => React(callbackCancel));
        buttonOk.Object.Active = false;
        buttonCancel.Object.Active = !isPair;
    }

    void React(Action? callback)
    {
        if (callback is not null) callback();
        else HideAndDestroy();
    }

    static void PopUp(ButtonS_UI button, Action? then = null)
    {
        if (button.Object.Active) return;
        button.Object.LocalScale = nearZeroVector;
        button.Object.Active = true;
        soundControl?.PlayNewAudioOnce(soundControl.dragSound);
        button.Object.ScaleTo(1, PopSeconds).Ease(Ease.OutBack).Then(() => then?.Invoke());
    }

    public virtual void SubscribeToOkButtonClick(Action action) => callbackOk = action;
    public virtual void SubscribeToCancelButtonClick(Action action) => callbackCancel = action;
    public void UnSubscribeToButtonClick() => callbackOk = callbackCancel = null;

    public virtual void HideAndDestroy(float dur = 0.3f)
    {
        if (isLeaving || this != instance) return;
        isLeaving = true;
        // A second tap on the way out is no second answer.
        foreach (var button in Object.GetAllBelow<ButtonS>()) button.Enabled = false;
        TaskUtils.OverlayFadeOut(overlay, 0.9f * dur);
        Object.MoveLocallyTo(hiddenPos, dur).Then(DestroyInstance);
    }

    /// <summary>Destroys the dialog without an animation.</summary>
    public static void DestroyInstance()
    {
        if (!isInstance) return;
        var gone = instance!;
        instance = null;
        TaskUtils.DestroyTrf(gone.Object);
        gone.RemoveTraces();
    }

    protected override void OnDestroy() => RemoveTraces();

    void RemoveTraces()
    {
        if (overlay) overlay.Object.Destroy();
        DialogParts.PauseLesson();
    }

    protected override void OnFrame()
    {
        if (this == instance && !isLeaving) OnUpdate();
    }

    protected virtual void OnUpdate() { }
}
