namespace Quendrix;

// A message that drops in from above and leaves by itself, or when it is touched.
public partial class DialogM
{
    const float DropSeconds = 0.25f, RiseSeconds = 0.4f, OtherShade = 0.4f, OtherShadeSeconds = 0.5f;

    double popupEnd = double.PositiveInfinity;
    Action<bool>? popupAction;
    bool hasRunOut;

    /// <summary>Shows a short notice, unless another dialog is open.</summary>
    /// <param name="callback">Called once, when it is gone: true if it had all its time.</param>
    public static void CreatePopup(SceneObject? parentTrf, Vec2 size, string msg, float duration, Action<bool>? callback)
    {
        if (isShown()) return;
        var popup = Begin(Type.Popup, "Popup", parentTrf, "panelCircle", size);
        var text = UTextCreate.CreateUiTextGO(popup.Object, "Caption");
        text.Init(new(size.X - 4 * padding, 0.75f * size.Y), 10, 34, ColorUtils.quendrixColors[QuendrixColors.TextDefault],
            msg, pivot: new(0.5f, 0.5f));
        popup.popupAction = callback;
        popup.popupEnd = Clock.Time + DropSeconds + duration;
        popup.Enter(new(0, (ScreenHeight + size.Y) / 2), dialogPosZ, 0.14f * ScreenHeight, DropSeconds, OtherShade, OtherShadeSeconds);
    }

    protected override void OnMouseDownS()
    {
        if (type == Type.Popup && !isLeaving) LeaveAsPopup(false);
    }

    void LeaveAsPopup(bool ranOut)
    {
        hasRunOut = ranOut;
        Leave(new(0, ScreenHeight), RiseSeconds, 0.2f);
    }

    /// <summary>Calls the popup's callback in the next frame, when the screen that follows is there.</summary>
    void TellPopupEnd()
    {
        if (popupAction is not { } action) return;
        popupAction = null;
        MainThread.Post(() => action(hasRunOut));
    }
}
