namespace Quendrix;

/// <summary>Grows with the loudness of everything that plays.</summary>
public class AudioVisual : Behaviour
{
    public float amplitude = 0.05f;

    Vec3 startScale;

    /// <summary>The sum of the absolute values of the latest samples.</summary>
    public static float Loudness
    {
        get
        {
            Span<float> samples = stackalloc float[Mixer.LatestLength];
            Sound.Mixer.CopyLatest(samples);
            var sum = 0f;
            foreach (var sample in samples) sum += Math.Abs(sample);
            return sum;
        }
    }

    protected override void OnFirstFrame() => startScale = Object.LocalScale;

    protected override void OnFrame()
    {
        var more = Loudness * amplitude;
        Object.LocalScale = new(startScale.Y + more, startScale.Y + more, startScale.Z + more);
    }
}
