namespace Quendrix;

/// <summary>What the hand does where it has arrived. The circles only show it: nothing is pressed.</summary>
public enum PointAction
{
    None, Click, ClickDown, ClickUp, ClickCircle, ClickDownCircle, ClickUpCircle,

    /// <summary>Types a text.</summary>
    InputString,

    /// <summary>Tells the screen that plays the gesture.</summary>
    Callback,

    /// <summary>Ends the gesture.</summary>
    Hide,
}
