namespace Quendrix;

/// <summary>Turns a touch on the top bar into a request: to show it when it is half hidden, to hide it when it is shown.</summary>
public class TopBarHelper : Behaviour
{
    Action<bool>? action;

    /// <summary>One listener, told true to show the bar.</summary>
    public void SubscribeOnEvent(Action<bool>? listener) => action = listener;

    protected override void OnPointerDown()
    {
        if (IsAt(ScorePanel.yHalfHiddenPosition)) action?.Invoke(true);
        else if (IsAt(ScorePanel.yShownPosition)) action?.Invoke(false);
    }

    bool IsAt(float y) => Math.Abs(Object.LocalPosition.Y - y) < 0.01f * QuendrixController.padding;
}
