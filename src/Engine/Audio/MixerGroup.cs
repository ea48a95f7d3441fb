namespace Quendrix.Engine;

/// <summary>Sources that are made louder or softer together.</summary>
public sealed class MixerGroup(string name)
{
    const float SecondsDown = 0.15f, SecondsUp = 0.5f;

    /// <summary>Short sounds that begin together with a voice would be over before they are softer.</summary>
    const float SecondsDownForLoud = 0.03f;

    public string Name { get; } = name;

    public float Volume { get; set; } = 1;

    /// <summary>
    /// While a source of this group sounds, the other groups play at this share of their volume, except those that lower
    /// others as much or more.
    /// </summary>
    public float LowersOthersTo { get; set; } = 1;

    /// <summary>
    /// When another group lowers this one, none of its sources is louder than this, and soft ones stay as they are. Without it all
    /// get softer by the same share.
    /// </summary>
    public float? LoudestWhenLowered { get; set; }

    /// <summary>Its sources, like music, go on while the picture stands still.</summary>
    public bool PlaysWithoutPicture { get; set; }

    internal bool IsSounding { get; set; }

    /// <summary>The volume of one of its sources, as it is heard now.</summary>
    internal float Heard(float volume) => Volume * (LoudestWhenLowered is null ? volume * ducking : Math.Min(volume, ducking));

    float ducking = 1;

    internal void Advance(List<MixerGroup> all, float seconds)
    {
        var target = 1f;
        foreach (var other in all)
            if (other.IsSounding && other.LowersOthersTo < LowersOthersTo) target = LoudestWhenLowered ?? Math.Min(target, other.LowersOthersTo);
        float secondsDown = LoudestWhenLowered is null ? SecondsDown : SecondsDownForLoud;
        ducking = target < ducking
            ? Math.Max(target, ducking - seconds / secondsDown)
            : Math.Min(target, ducking + seconds / SecondsUp);
    }
}
