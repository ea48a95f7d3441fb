/*
 * Adds the ParticlesHandler to the object that already bears the emitter, since it looks for one
 * on creation; "Again" restarts it at a random height.
 */
namespace Quendrix.Scenes;

/// <summary>Stars sweep from the middle to the right edge.</summary>
public sealed class SweepScene : TrialScene
{
    protected override void Show(SceneObject root)
    {
        var emitter = CustomParticles.CreateInstance(root);
        emitter.PresetFlyingStars();
        var sweep = emitter.Object.Add<ParticlesHandler>();
        sweep.StartHorizontalEmission();
        Button(root, "Again", new(0, -380), () => sweep.StartHorizontalEmission(Chance.Below(400) - 100));
    }
}
