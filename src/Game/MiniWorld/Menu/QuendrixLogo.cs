namespace Quendrix.Brivo2d;

/// <summary>Grows while it is pressed, and opens the makers' site.</summary>
public class QuendrixLogo : Behaviour
{
    Vec3 usualScale;

    protected override void OnCreate() => usualScale = Object.LocalScale;
    protected override void OnPointerDown() => Object.LocalScale = usualScale * 1.2f;
    protected override void OnPointerUp() => Object.LocalScale = usualScale;

    protected override void OnPointerClick()
    {
        if (Installation.Settings["website"].AsText() is not "" and var address) PlatformAPIs.OpenAddress(address);
    }
}
