namespace Quendrix.TaskScripts;

/// <summary>Turns the pointer into slides and ticks of the answer buttons below its object.</summary>
public sealed class AnswerButtonsInput : QuendrixController
{
    /// <summary>The button that is held, and how it stood when it was pressed.</summary>
    AwButtonAnim? held;
    bool wasOpen, isDragging, isTap;
    float pressX, buttonX;

    /// <summary>Called after a tap on the mark of an open button.</summary>
    public Action<AwButtonAnim>? OnTick { get; set; }

    static float DragDistance => 0.1f * AwButtonAnim.ButtonWidth;

    /// <returns>True while no button is held.</returns>
    public bool UpdateAnswers(Vec3 posMouse, Vec3 posDrag)
    {
        if (InputS.GetMouseButtonDown(0))
        {
            foreach (var each in Object.GetAllBelow<AwButtonAnim>()) each.StopBeckoning();
            Press(InputS.ObjectAt(posMouse), posDrag.X);
        }
        if (held is not { } button) return true;

        float shift = posDrag.X - pressX;
        isDragging |= Math.Abs(shift) > DragDistance;
        isTap &= Math.Abs(shift) < TapFilter.TapWay;
        if (isDragging)
            button.X = Math.Clamp(buttonX + shift, Math.Min(button.startPosition.X, button.targetPosition.X),
                Math.Max(button.startPosition.X, button.targetPosition.X));
        if (InputS.GetMouseButtonUp(0) || InputS.IsFingerLifted) Release(button, shift, InputS.ObjectAt(posMouse));
        return held is null;
    }

    /// <summary>Lets the held button slide back to where it was.</summary>
    public void Cancel()
    {
        held?.Slide(wasOpen);
        held = null;
    }

    void Press(SceneObject? hit, float x)
    {
        bool isOnRadio = hit?.Name == AwButtonAnim.RadioName;
        if ((isOnRadio ? hit!.Parent : hit)?.Get<AwButtonAnim>() is not { } button) return;
        foreach (var other in Object.GetAllBelow<AwButtonAnim>()) other.isShown = other == button;
        button.DoKillAnimEffect();
        (held, wasOpen, isDragging, isTap, pressX, buttonX) = (button, button.IsOpen, !isOnRadio, isOnRadio, x, button.X);
        soundControl?.PlayNewAudioOnce(soundControl.buttonClickDown);
    }

    void Release(AwButtonAnim button, float shift, SceneObject? hit)
    {
        isTap &= hit?.Name == AwButtonAnim.RadioName;
        if (!isTap && Math.Abs(shift) <= DragDistance)
        {
            Cancel();
            return;
        }
        bool isOpening = isTap || shift * button.Way > 0;
        held = null;
        button.IsEnabled = true;
        button.Slide(isOpening);
        if (isOpening && !wasOpen && !button.IsChecked) button.Beckon();
        soundControl?.PlayNewAudioOnce(isTap ? soundControl.buttonClickUp : soundControl.dragSound);
        if (isTap && wasOpen) OnTick?.Invoke(button);
    }
}
