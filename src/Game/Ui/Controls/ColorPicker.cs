namespace Quendrix;

/// <summary>
/// Chooses any colour: the wheel for hue and saturation, the line below it for the brightness, and five neighbours to tap.
/// There is one at a time. It remembers the last colour.
/// </summary>
public partial class ColorPicker : QuendrixController
{
    const string HueKey = "SelectedColorHue", SaturationKey = "SelectedColorSature", ValueKey = "SelectedColorValue";
    const float zPos = dialogPosZ + 100, OpenSeconds = 0.5f, CloseSeconds = 0.4f, ButtonSeconds = 0.3f;

    static ColorPicker? picker;
    static Vec3 initPos;
    static float hue, sature, value;
    static Action? callbackColorSelect;

    bool isReady, isClosing;
    Sprite? dragged;

    /// <summary>True when the picker is open and has finished flying in.</summary>
    public static bool IsShown => picker && picker.isReady;

    public static Color SelectedColor => ColorUtils.FromHsv(hue, sature, value);

    /// <summary>Called whenever a colour was accepted.</summary>
    public static void SubscribeToColorSelect(Action action) => callbackColorSelect = action;

    /// <summary>Flies out of the start, and back there in the end. Without a colour it begins with the last one.</summary>
    public static void Show(SceneObject parent, Vec2 startPos, Color initColor = default)
    {
        initPos = new(startPos.X, startPos.Y, zPos);
        if (picker) return;
        var stored = Installation.Preferences;
        (hue, sature, value) = initColor == default
            ? (stored.GetFloat(HueKey, 0.9540483f), stored.GetFloat(SaturationKey, 0.6715336f), stored.GetFloat(ValueKey, 0.883868f))
            : ColorUtils.ToHsv(initColor);
        picker = new SceneObject("ColorPicker", parent).Add<ColorPicker>();
        picker.Build(parent);
        picker.Open();
    }

    /// <summary>Closes it without a colour. False when there is none.</summary>
    public static bool CloseIfOpen()
    {
        if (!picker) return false;
        // It may still be flying in.
        picker.Object.CompleteTweens();
        picker.DestroyPanel(doInvoke: false);
        return true;
    }

    /// <summary>Closes the picker, and reports the chosen colour only when asked to.</summary>
    public void DestroyPanel(bool doInvoke = true)
    {
        if (isClosing || !isReady) return;
        isClosing = true;
        var stored = Installation.Preferences;
        stored.SetFloat(HueKey, hue);
        stored.SetFloat(SaturationKey, sature);
        stored.SetFloat(ValueKey, value);
        overlay.FadeTo(0, CloseSeconds).Then(overlay.Object.Destroy);
        Object.ScaleTo(0, CloseSeconds);
        Object.MoveTo(initPos, CloseSeconds).Then(() =>
        {
            Object.Destroy();
            if (doInvoke) callbackColorSelect?.Invoke();
        });
    }

    void Open()
    {
        Object.Position = initPos;
        Object.LocalScale = Vec3.Zero;
        Object.MoveTo(new Vec3(0, 45, zPos), OpenSeconds).Ease(Ease.OutSine);
        Object.ScaleTo(1, OpenSeconds).Ease(Ease.OutSine).Then(() =>
        {
            isReady = true;
            okButton.Object.ScaleTo(1, ButtonSeconds).Ease(Ease.OutBack);
            closeButton.Object.ScaleTo(1, ButtonSeconds).Ease(Ease.OutBack);
        });
        overlay.FadeTo(0.5f, CloseSeconds);
    }

    protected override void OnFrame()
    {
        if (!isReady || isClosing) return;
        if (InputS.GetMouseButtonDown(0)) Touch(InputS.ObjectUnderPointer);
        if (InputS.GetMouseButtonUp(0)) dragged = null;
        if (dragged) Drag(dragged.Object.ToLocal(Camera.Main.ToWorld(InputS.mousePosition)));

        if (closeButton.IsUpCheckOnce) DestroyPanel(false);
        else if (okButton.IsUpCheckOnce) DestroyPanel();
        foreach (var (sample, button) in samples)
            if (button && button.IsUpCheckOnce) Choose(ColorUtils.ToHsv(sample.Color));
    }

    void Touch(SceneObject? touched)
    {
        if (touched == overlay.Object) DestroyPanel();
        else dragged = touched == wheel.Object ? wheel : touched == line.Object ? line : null;
    }

    void Drag(Vec2 at)
    {
        if (dragged == line) Choose((hue, sature, 1 - Math.Clamp(at.X / LineWidth + 0.5f, 0, 1)));
        else Choose((MathF.Atan2(-at.X, -at.Y) / MathF.Tau + 0.5f, Math.Min(at.Length / WheelRadius, 1), value));
    }

    void Choose((float Hue, float Saturation, float Value) color)
    {
        (hue, sature, value) = color;
        ShowColor();
    }
}
