namespace Quendrix;

/// <summary>For small targets: grows while it is pressed, and says once that it was let go, wherever that was.</summary>
public class PointButton : QuendrixController
{
    const float Seconds = 0.1f, Grown = 1.2f;

    Vec2? rest;
    bool wasDown;

    public new int Id { get; set; } = -1;
    public bool IsEnabled { get; set; } = true;
    public bool isPaused;
    public bool IsUp { get; set; }

    public bool IsUpCheckOnce
    {
        get
        {
            var was = IsUp;
            IsUp = false;
            return was;
        }
    }

    /// <summary>Releases the button without a click.</summary>
    public void ResetDown()
    {
        if (!wasDown) return;
        wasDown = false;
        ScaleTo(1);
    }

    protected override void OnMouseDownS()
    {
        if (!IsEnabled || isPaused || mainScript && isLoadingProcess) return;
        ScaleTo(Grown);
        wasDown = true;
        ButtonSounds.PlayPress();
    }

    protected override void OnMouseUpS()
    {
        if (InputS.WasCancelled) ResetDown();
        if (!IsEnabled || !wasDown) return;
        // What lies under it may notice only now that it was pulled, and reset it.
        ScaleTo(1).Then(() => (IsUp, wasDown) = (wasDown, false));
        if (!isPaused) ButtonSounds.PlayRelease();
    }

    Tween ScaleTo(float factor)
    {
        Object.CompleteTweens();
        rest ??= Object.LocalScale;
        return Object.ScaleTo(rest.Value * factor, Seconds);
    }
}
