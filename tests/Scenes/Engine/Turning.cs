namespace Quendrix.Scenes;

/// <summary>Turns its object slowly about its own y axis.</summary>
sealed class Turning : Behaviour
{
    float angle = 20;

    protected override void OnFrame() => Object.LocalEulerAngles = new(0, angle += 30 * Clock.Delta, 0);
}
