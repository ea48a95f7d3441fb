namespace Quendrix.Tests;

/// <summary>The game's screen with nothing on it, for widgets and for what tasks are built from.</summary>
public abstract class WidgetTest : GameTest
{
    protected WidgetTest()
    {
        Camera.CreateMain();
        QuendrixController.InitBaseObjs();
        QuendrixController.InitSafeArea();
    }
}
