namespace Quendrix.TaskScripts;

/// <summary>Sparks that come in from the left and run along the word to find.</summary>
public sealed class StarTrail : Behaviour
{
    const float Depth = -450, PauseSeconds = 0.1f, FirstSeconds = 0.3f, SecondsPerUnit = 0.005f;

    CustomParticles particles = null!;
    Sequence? flight;

    public static StarTrail Create(SceneObject parent)
    {
        var particles = CustomParticles.CreateInstance(parent, "Textures/Particle_spot");
        particles.PresetPointer();
        var trail = particles.Object.Add<StarTrail>();
        trail.particles = particles;
        return trail;
    }

    /// <param name="points">In the world; a single one shows nothing.</param>
    public void Fly(Vec3[] points)
    {
        Stop();
        if (points.Length >= 2) flight = StartSequence(Steps(points));
    }

    public void Stop()
    {
        flight?.Stop();
        Object.KillTweens();
        particles.Stop();
    }

    IEnumerator<Wait> Steps(Vec3[] points)
    {
        yield return Wait.Seconds(PauseSeconds);
        Object.Position = new(-QuendrixController.ScreenWidth / 2 - 50, 0, Depth);
        for (int i = 0; i < points.Length; i++)
        {
            float seconds = i == 0 ? FirstSeconds : SecondsPerUnit * Vec2.Distance(points[i - 1], points[i]);
            Object.MoveTo((Vec2)points[i], seconds).Ease(Ease.InOutQuad);
            yield return Wait.Seconds(seconds);
            particles.Play();
        }
        yield return Wait.Seconds(PauseSeconds);
        particles.Stop();
    }
}
