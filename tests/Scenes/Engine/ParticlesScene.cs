/*
 * Runs three particle emitters side by side, each with its own picture, rate and colours over
 * life. Build gets each one from Emitter, already playing, and then sets what makes it different.
 * The trail needs movement to be seen, which Flying gives it on each frame.
 */
namespace Quendrix.Scenes;

/// <summary>Falling stars, smoke, and a trail that stays behind its emitter.</summary>
public sealed class ParticlesScene : DemoScene
{
    readonly Picture star = Assets.Picture("Textures/star")!, smoke = Assets.Picture("Textures/Particle_smoke")!,
        spot = Assets.Picture("Textures/Particle_spot")!;

    public override void Build()
    {
        Camera.Main.Clear = Color.Parse("2b2d5b");

        var stars = Emitter("stars", star, new(0, 330));
        (stars.Radius, stars.Velocity, stars.Spin) = (200, new(0, -70), 86);
        stars.Color = Color.Parse("ffd23f");
        // White twice before the fade, so the stars keep their colour for a while and vanish late.
        stars.ColorsOverLife = [Color.White, Color.White, Color.White.WithAlpha(0)];

        var puff = Emitter("smoke", smoke, new(0, -330));
        (puff.Lifetime, puff.StartSpeed, puff.Radius, puff.Velocity, puff.Rate, puff.StartSize) = (1.6f, 35, 5, new(0, 60), 30, (60, 110));
        puff.ColorsOverLife = [Color.Parse("f5ca6b60"), Color.Parse("f4ab3700")];
        puff.SizeOverLife = (0.5f, 1.4f);

        // Its Rate is 0 and RateByDistance 0.25, so particles come from the way travelled;
        // standing still, it would give none.
        var trail = Emitter("trail", spot, default);
        (trail.Lifetime, trail.StartSpeed, trail.Radius, trail.Rate, trail.RateByDistance, trail.StartSize) = (1.2f, 5, 0, 0, 0.25f, (34, 34));
        trail.SizeOverLife = (1, 0);
        trail.ColorsOverLife = [Color.Parse("ffd23f"), Color.Parse("ff6f91"), Color.Parse("7b5fff")];
        trail.Object.Add<Flying>();
    }

    static Particles Emitter(string name, Picture picture, Vec2 at)
    {
        var emitter = new SceneObject(name) { LocalPosition = at }.Add<Particles>();
        emitter.Picture = picture;
        // Starts before the caller has set speed, rate or colours, so those settings must also
        // work on a running emitter.
        emitter.Play();
        return emitter;
    }

    sealed class Flying : Behaviour
    {
        protected override void OnFrame()
        {
            // A figure of eight: y swings twice while x swings once. At t = π / 4 it is at about
            // (134, 110), and after π seconds it is back at the start.
            var t = (float)Clock.Time * 2;
            Object.LocalPosition = new(190 * MathF.Sin(t), 110 * MathF.Sin(2 * t), -10);
        }
    }
}
