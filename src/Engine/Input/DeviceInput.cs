namespace Quendrix.Engine;

/// <summary>
/// What pointer, fingers and keyboard did, as one picture that holds for a whole frame. The window, a test or a script tells what
/// happens whenever it happens; each frame begins by taking the next part of it. Nothing is lost when events come faster than
/// frames: a press and its release are always seen in two frames, and each where it happened.
/// </summary>
public static partial class DeviceInput
{
    internal static void BeginFrame()
    {
        BeginPointerFrame();
        BeginKeyFrame();
    }

    /// <summary>Forgets all touches, buttons, keys and texts.</summary>
    internal static void Reset()
    {
        ResetPointer();
        ResetKeys();
    }
}
