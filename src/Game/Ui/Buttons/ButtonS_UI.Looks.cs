namespace Quendrix;

public partial class ButtonS_UI
{
    const float FadeSeconds = 0.3f, DisabledAlpha = 0.4f;

    static readonly (ButtonColors On, ButtonColors Off)[] pairs =
    [
        (ButtonColors.Red, ButtonColors.RedDisabled), (ButtonColors.Blue, ButtonColors.BlueDisabled),
        (ButtonColors.Green, ButtonColors.GreenDisabled), (ButtonColors.Yellow, ButtonColors.YellowDisabled),
    ];

    ButtonColors buttonColor;
    Tween? colorFade, iconFade, captionFade, iconInkFade, captionInkFade;

    /// <summary>Enables or disables the button and changes its look to match.</summary>
    public void EnableButtonUI(bool enable, Action? callback = null)
    {
        if (!Object) return;
        Enabled = enable;
        if (!enable) StopPingPong();
        EnableButtonEffect(enable, callback);
    }

    /// <summary>Changes only the enabled or disabled look. The callback comes when the colour has changed.</summary>
    public void EnableButtonEffect(bool enable, Action? callback = null)
    {
        Object.Get<ButtonAudioVisual>()?.SetWaveDisable(!enable);
        foreach (var (on, off) in pairs)
            if (buttonColor == (enable ? off : on))
            {
                FadeButtonColor(enable ? on : off, FadeSeconds, callback);
                break;
            }
        var alpha = enable ? 1 : DisabledAlpha;
        if (IconSprite && _currentType != ButtonTypes.NoIcon)
        {
            iconFade?.Complete();
            iconFade = IconSprite.FadeTo(alpha, FadeSeconds);
        }
        if (Object.GetBelow<Label>() is { } caption)
        {
            captionFade?.Complete();
            captionFade = caption.FadeTo(alpha, FadeSeconds);
        }
    }

    public void FadeButtonColor(ButtonColors btnColor, float duration, Action? callback = null)
    {
        colorFade?.Complete();
        var seconds = btnColor == buttonColor ? 0 : duration;
        ChangeInk(InkOn(buttonColor), InkOn(btnColor), seconds);
        buttonColor = btnColor;
        colorFade = ButtonSprite.ColorTo(ColorUtils.buttonColors[btnColor], seconds);
        if (callback is not null) colorFade.Then(callback);
    }

    /// <summary>White can't be read on yellow.</summary>
    static Color InkOn(ButtonColors ground) =>
        ColorUtils.quendrixColors[ground is ButtonColors.Yellow or ButtonColors.YellowDisabled
            ? QuendrixColors.DarkBrown : QuendrixColors.TextInverse];

    /// <summary>Icon and caption follow the ground, unless they were given a colour of their own.</summary>
    void ChangeInk(Color from, Color to, float seconds)
    {
        if (from == to) return;
        // A change that is still under way would look like a colour of their own.
        iconInkFade?.Complete();
        captionInkFade?.Complete();
        (iconInkFade, captionInkFade) = (Fade(IconSprite), Fade(Object.GetBelow<Label>()));

        Tween? Fade(Visual? visual) =>
            visual && visual.Color.WithAlpha(1) == from ? visual.ColorTo(to.WithAlpha(visual.Alpha), seconds) : null;
    }

    /// <summary>Shows that the button's feature, such as the music, is off. The button keeps working.</summary>
    public void SetButtonOff(bool disabled = false) => ShowSwitched(false);

    public void SetButtonOn(bool enabled = true) => ShowSwitched(true);

    void ShowSwitched(bool on)
    {
        EnableButtonEffect(on);
        if (!OfflineTrfm) return;
        OfflineTrfm.Active = !on;
        OfflineTrfm.Get<Sprite>()!.Enabled = ButtonSprite.Enabled;
    }
}
