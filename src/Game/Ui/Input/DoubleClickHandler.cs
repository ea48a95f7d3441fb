namespace Quendrix;

/// <summary>Notices two quick clicks on its object, whatever lies in front. Nothing in the game makes one.</summary>
public class DoubleClickHandler : Behaviour
{
    const double Seconds = 0.4;

    double? firstClick;
    bool doubleClick;

    /// <summary>True once, during the frame after a double click.</summary>
    public bool DoubleClicked()
    {
        var was = doubleClick;
        doubleClick = false;
        return was;
    }

    protected override void OnFrame()
    {
        if (Clock.RealTime - firstClick > Seconds + 0.0005) (doubleClick, firstClick) = (false, null);
        if (!DeviceInput.WentUp() || !Rays.AllSeen(Camera.Main, InputS.mousePosition, 1000).Exists(hit => hit.Object.Name == Object.Name)) return;
        if (firstClick is null) firstClick = Clock.RealTime;
        else doubleClick = true;
    }
}
