namespace Quendrix;

/// <summary>
/// Stars, splashes and smoke. An emitter stands ready until <see cref="Play"/>, and most go with their last particle.
/// </summary>
public class CustomParticles : Behaviour
{
    Particles particles = null!;

    /// <summary>Creates an emitter of falling stars, or of another picture.</summary>
    public static CustomParticles CreateInstance(SceneObject? parentTrf, string particleTexture = "Textures/star")
    {
        var emitter = new SceneObject("ParticleEmitter", parentTrf).Add<CustomParticles>();
        emitter.particles.Picture = Assets.Picture(particleTexture);
        return emitter;
    }

    protected override void OnCreate()
    {
        particles = Object.GetOrAdd<Particles>();
        particles.Duration = 4;
        particles.DestroyWhenDone = true;
        particles.Velocity = new(0, -70);
        particles.Spin = float.RadiansToDegrees(1.5f);
        particles.OldestInFront = true;
        // Solid for a fifth of its life, then it fades.
        particles.ColorsOverLife = [.. ((float[])[1, 1, 0.75f, 0.5f, 0.25f, 0]).Select(alpha => Color.White.WithAlpha(alpha))];
    }

    /// <param name="radius">Particles begin anywhere in this circle.</param>
    /// <param name="rateOverTime">New particles in a second.</param>
    public void SetProperties(float startLifetime, float startSpeed, float radius, Vec2 velocity, float rateOverTime = 15)
    {
        particles.Lifetime = startLifetime;
        particles.StartSpeed = startSpeed;
        particles.Radius = radius;
        particles.Velocity = velocity;
        particles.Rate = rateOverTime;
    }

    /// <summary>Sets the particles' colours over their lifetime; a transparent end colour keeps the start colour.</summary>
    public void SetColors(Color startColor, Color endColor = default) =>
        particles.ColorsOverLife = endColor == Color.Clear ? [startColor] : [startColor, endColor];

    /// <summary>The tail of a star that crosses the screen.</summary>
    public void PresetFlyingStars() => SetProperties(3, 50, 50, new(-7, 0), 70);

    public void PresetPointer() => Preset((1, 5, 0, 0, 70), 2, (25, 25), staysForLater: true);
    public void PresetSeaBattle() => Preset((1, 5, 0, 0, 60), 3, (35, 155), isGrowing: true);
    public void PresetFlyStars() => Preset((0.8f, 5, 0, 0, 70), 1, (25, 45), isGrowing: true);
    public void PresetSmoke() => Preset((1, 35, 5, 5, 90), 2, (90, 155), isGrowing: true, staysForLater: true);

    public void Play() => particles.Play();
    public void Pause() => particles.Pause();
    public void Stop() => particles.Stop();

    void Preset((float Lifetime, float Speed, float Radius, float Up, float Rate) flow, float duration, (float, float) size,
        bool isGrowing = false, bool staysForLater = false)
    {
        particles.Stop();
        SetProperties(flow.Lifetime, flow.Speed, flow.Radius, new(0, flow.Up), flow.Rate);
        particles.Duration = duration;
        particles.StartSize = size;
        if (isGrowing) particles.SizeOverLife = (0.2f, 1);
        if (staysForLater) particles.DestroyWhenDone = false;
    }
}
