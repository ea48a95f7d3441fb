namespace Quendrix;

// The forward button: an arrow, a wide blue arrow over two slots, a check mark, or the way to the next lesson.
public sealed partial class NaviBar
{
    const float WidenSeconds = 0.4f, ColorSeconds = 0.3f, AttentionScale = 4;

    bool isWide;
    Tween? bigBluWidthTw, bigBluMoveTw;

    public void StopFwdButtonTimer() => b4timer.SetCircleTimer(-1);
    public void DisableFwdButtonTimer() => b4timer.timDisable();
    public void HighlightDoneQ() => Forward.Highlight(true);
    public void SetFwdButtonPingPong() => Forward.DoPingPong(1, -1, doIcon: true);

    public void SetCheckMarkMode()
    {
        StopFwdButtonTimer();
        ShowForwardAs(ButtonTypes.CheckMark);
    }

    public void SetScaleOnDone(bool value)
    {
        foreach (int slot in (int[])[BackSlot, PauseSlot, ForwardSlot])
        {
            buttonScripts[slot].ScaleDef = 1;
            buttonScripts[slot].ScaleReset();
        }
        if (value) SetFwdButtonPingPong();
    }

    /// <summary>The check mark appears large in the middle of the screen and flies to its place.</summary>
    public void ExtraAnimDoneQ()
    {
        if (Forward.ButtonType == ButtonTypes.CheckMark) return;
        bigBluMoveTw?.Complete();
        Forward.Object.Position = new(0, 0, naviBarPosZ - 10);
        Forward.Object.LocalScale *= AttentionScale;
        bigBluMoveTw = Forward.Object.MoveLocallyTo(SlotPos(ForwardSlot), 0.3f).Delay(0.3f);
        Forward.Object.ScaleTo(1, 0.3f).Delay(0.2f);
        soundControl?.PlayNewAudioOnce(soundControl.taskReady, 1);
    }

    void SetButtonForwardDefault() => ShowForwardAs(ButtonTypes.Forward, Forward.Enabled);

    void ShowForwardAs(ButtonTypes icon, bool isEnabled = true)
    {
        bool wide = icon == ButtonTypes.ForwardBigBlu;
        if (wide != isWide) ShapeForward(wide, WidenSeconds);
        if (icon != ButtonTypes.CheckMark) Forward.Highlight(false);
        var color = wide ? ButtonColors.Blue : icon == ButtonTypes.CheckMark ? ButtonColors.Yellow : ButtonColors.Red;
        Forward.FadeButtonColor(color, ColorSeconds);
        Forward.ButtonType = icon;
        if (!isEnabled || !Forward.Enabled || Forward.IconSprite!.Alpha < 1) Forward.EnableButtonUI(isEnabled);
    }

    /// <summary>The wide button takes the place of the music button as well.</summary>
    void ShapeForward(bool wide, float seconds)
    {
        isWide = wide;
        bigBluWidthTw?.Kill();
        bigBluMoveTw?.Kill();
        var place = wide ? SlotPos(MusicSlot) + new Vec3(BtnStep / 2, 0, -2) : SlotPos(ForwardSlot);
        float width = wide ? BtnStep + ButtonSide : ButtonSide;
        bigBluWidthTw = Tween.Value(() => Forward.ButtonWidth, value => Forward.ButtonWidth = value, width, seconds).For(this);
        bigBluMoveTw = Forward.Object.MoveLocallyTo(place, seconds);
        var music = buttonScripts[MusicSlot];
        music.ScaleDef = wide ? nearZeroVector.X : 1;
        music.Object.ScaleTo(music.ScaleDef, seconds / 2);
    }
}
