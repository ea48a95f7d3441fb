namespace Quendrix.Scenes;

/// <summary>Moves the emitter on or below its object from the middle of the screen to the right edge, where it stops.</summary>
public sealed class ParticlesHandler : Behaviour
{
    const float Speed = 400;

    CustomParticles? emitter;

    protected override void OnCreate() => emitter = Object.GetBelow<CustomParticles>();

    public void StartHorizontalEmission(float posY = 0)
    {
        Object.Position = new(0, posY, Object.Position.Z);
        emitter?.Play();
    }

    protected override void OnFrame()
    {
        float x = Object.Position.X + Speed * Clock.Delta;
        if (x > QuendrixController.ScreenWidth / 2) emitter?.Stop();
        else Object.Position = Object.Position.WithX(x);
    }
}
