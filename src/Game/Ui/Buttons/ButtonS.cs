namespace Quendrix;

/// <summary>A button on any object with a collider. It tells clicks to its listeners, and keeps flags for code that asks in each frame.</summary>
public partial class ButtonS : QuendrixController
{
    const float UnknownScale = -1000, ScaleBackSeconds = 0.05f;

    /// <summary>While set, buttons show presses but raise no clicks.</summary>
    public static bool allButtonsDisabled;

    protected ButtonTypes _currentType = ButtonTypes.NoIcon;
    protected SceneObject? _trIcon;
    protected bool _enabled = true;

    bool isPaused;
    float clickScale = 1.2f;

    /// <summary>The number that is passed to the button's listeners.</summary>
    public new int Id { get; set; } = -1;
    public string CustomTag { get; set; } = "";

    /// <summary>The scale when not pressed. By default the object's scale when it is first needed.</summary>
    public float ScaleDef { get; set; } = UnknownScale;

    /// <summary>True once after a click: reading resets it, as with the next two properties.</summary>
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

    /// <summary>Shows and enables the button, or hides and disables it.</summary>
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

    /// <summary>When true, a press doesn't enlarge the button.</summary>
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
