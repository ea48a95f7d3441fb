namespace Quendrix.Engine;

/// <summary>
/// Little pictures that an emitter sends out: stars, smoke, a glowing trail. They live in the world, so what was sent out
/// stays where it is while the emitter moves. The object's scale makes all of it larger.
/// </summary>
public sealed partial class Particles : Visual
{
    readonly List<Particle> living = [];
    Vec2 lastPosition;
    float due, playedFor;
    bool isPlaying, isPaused, wasMoved;

    public Picture? Picture { get; set; }

    /// <summary>New ones in a second.</summary>
    public float Rate { get; set; } = 15;

    /// <summary>New ones for each unit that the emitter moves.</summary>
    public float RateByDistance { get; set; }

    /// <summary>Seconds that each one lives.</summary>
    public float Lifetime { get; set; } = 2.5f;

    /// <summary>Away from the middle of the emitter, in units a second.</summary>
    public float StartSpeed { get; set; } = 30;

    /// <summary>Width in units, anything between the two.</summary>
    public (float Least, float Most) StartSize { get; set; } = (4, 25);

    /// <summary>The particles begin anywhere in this circle; with 0 all in its middle.</summary>
    public float Radius { get; set; } = 50;

    /// <summary>Moves all of them the same way, in units a second.</summary>
    public Vec2 Velocity { get; set; }

    /// <summary>Degrees a second.</summary>
    public float Spin { get; set; }

    /// <summary>Over its life, evenly spaced; multiplied with <see cref="Visual.Color"/>.</summary>
    public IReadOnlyList<Color> ColorsOverLife { get; set; } = [Color.White];

    /// <summary>Parts of the start size, at the beginning and at the end.</summary>
    public (float Start, float End) SizeOverLife { get; set; } = (1, 1);

    /// <summary>The emitter sends out particles for so many seconds and then stops by itself.</summary>
    public float Duration { get; set; } = float.PositiveInfinity;

    /// <summary>Destroys the object when it has stopped and the last particle is gone.</summary>
    public bool DestroyWhenDone { get; set; }

    public bool OldestInFront { get; set; }

    /// <summary>Sending out, and neither stopped nor paused.</summary>
    public bool IsPlaying => isPlaying && !isPaused;

    public int Count => living.Count;

    /// <summary>Also goes on after a pause.</summary>
    public void Play()
    {
        if (!isPlaying)
        {
            playedFor = due = 0;
            wasMoved = false;
        }
        isPlaying = true;
        isPaused = false;
    }

    /// <summary>All of it stands still.</summary>
    public void Pause() => isPaused = true;

    /// <summary>No new ones; those that live go on.</summary>
    public void Stop() => isPlaying = isPaused = false;

    /// <summary>Takes away those that live.</summary>
    public void Clear()
    {
        living.Clear();
        Changed();
    }

    protected internal override void OnFrame()
    {
        if (isPaused || !isPlaying && living.Count == 0) return;
        var seconds = Clock.Delta;
        Age(seconds);
        if (isPlaying) SendOut(seconds);
        Changed();
        if (!isPlaying && living.Count == 0 && DestroyWhenDone) Object.Destroy();
    }

    void Age(float seconds)
    {
        var kept = 0;
        for (var i = 0; i < living.Count; i++)
        {
            var p = living[i];
            p.Age += seconds;
            if (p.Age >= p.Lifetime) continue;
            p.Place += (p.Speed + Velocity * p.Scale) * seconds;
            p.Angle += Spin * seconds;
            living[kept++] = p;
        }
        living.RemoveRange(kept, living.Count - kept);
    }

    void SendOut(float seconds)
    {
        Vec2 position = Object.Position;
        if (!wasMoved) lastPosition = position;
        wasMoved = true;
        due += Rate * seconds + RateByDistance * (position - lastPosition).Length;
        // Along the way, so that a quick emitter leaves no heaps.
        for (int i = 0, count = (int)due; i < count; i++) living.Add(Born(Vec2.Lerp(lastPosition, position, (i + 1f) / count)));
        due -= (int)due;
        lastPosition = position;
        playedFor += seconds;
        if (playedFor >= Duration) Stop();
    }

    Particle Born(Vec2 center)
    {
        var (sin, cos) = MathF.SinCos(Chance.Range(0, 2 * MathF.PI));
        var outward = new Vec2(cos, sin);
        var scale = Math.Abs(Object.WorldScale.X);
        return new()
        {
            Place = center + outward * (Radius * scale * MathF.Sqrt(Chance.Value)),
            Speed = outward * (StartSpeed * scale),
            Size = Chance.Range(StartSize.Least, StartSize.Most) * scale,
            Scale = scale,
            Lifetime = Lifetime,
        };
    }

    struct Particle
    {
        public Vec2 Place, Speed;
        public float Size, Scale, Angle, Age, Lifetime;
    }
}
