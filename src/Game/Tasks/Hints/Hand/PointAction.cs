namespace Quendrix;

/// <summary>What the hand does at a point of its path. The circle actions are only visual and press nothing.</summary>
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
