namespace Quendrix;

/// <summary>
/// A button on any object with a collider. It tells clicks to its listeners, and keeps flags for who asks each frame.
/// Other files: pointer messages (Pointer), listeners (Listeners), movements that draw attention (Effects).
/// </summary>
public partial class ButtonS : QuendrixController
{
    const float UnknownScale = -1000, ScaleBackSeconds = 0.05f;

    /// <summary>While a screen settles: presses show, but no button clicks.</summary>
    public static bool allButtonsDisabled;

    protected ButtonTypes _currentType = ButtonTypes.NoIcon;
    protected SceneObject? _trIcon;
    protected bool _enabled = true;

    bool isPaused;
    float clickScale = 1.2f;

    /// <summary>The number that its listeners get.</summary>
    public new int Id { get; set; } = -1;
    public string CustomTag { get; set; } = "";

    /// <summary>The scale at rest. While unknown it is the one the object has when it is first needed.</summary>
    public float ScaleDef { get; set; } = UnknownScale;

    /// <summary>A click. Reading forgets it, like the next two.</summary>
    public bool IsUpCheckOnce => Take(ref isUp);
    public bool IsDownCheckOnce => Take(ref isDown);
    public bool IsDoubleClick => Take(ref isDoubleClick);

    /// <summary>How long the last click was held: more than 1.3, 3 and 9 seconds.</summary>
    public bool isLongPress, isVeryLongPress, isSuperLongPress;

    public bool muteClickSound;

    /// <summary>Works in developer mode, whatever <see cref="Enabled"/> was set to.</summary>
    public bool enabledInDeveloperMode { get; set; }

    /// <summary>Whether it can be pressed.</summary>
    public new bool Enabled
    {
        get => _enabled || enabledInDeveloperMode && Settings.isDeveloperMode;
        set
        {
            if (_enabled && !value) ResetScale();
            _enabled = value;
        }
    }

    /// <summary>Hides everything of it. A hidden button can't be pressed, a shown one can.</summary>
    public bool isVisible
    {
        get => _enabled;
        set
        {
            _enabled = value;
            if (Object.Get<BoxCollider>() is { } collider) collider.Enabled = value;
            foreach (var visual in Object.GetAllBelow<Visual>()) visual.Enabled = value;
        }
    }

    public bool IsPaused
    {
        get => isPaused;
        set
        {
            isPaused = value;
            if (!Object) return;
            if (value)
            {
                scaleTween?.Complete();
                wasDown = false;
                scaleTween = Object.ScaleTo(RestScale(Object), ScaleBackSeconds);
            }
            else if (ScaleDef != UnknownScale)
            {
                scaleTween = Object.ScaleTo(ScaleDef, ScaleBackSeconds);
            }
        }
    }

    /// <summary>True: a press doesn't enlarge it.</summary>
    public bool SetNotScaleOnClick { get; set; }

    /// <summary>How much a press enlarges it, 1 to 1.2.</summary>
    public float OnClickScaleValue { get => clickScale; set => clickScale = Math.Clamp(value, 1, 1.2f); }

    float RestScale(SceneObject of)
    {
        if (ScaleDef != UnknownScale) return ScaleDef;
        // Touched while it still pops up, it would stay small for ever.
        of.FinishTweens();
        return ScaleDef = of.LocalScale.Y;
    }

    static bool Take(ref bool flag)
    {
        var was = flag;
        flag = false;
        return was;
    }
}
