/*
 * Tells whether sound is muted and whether the object's source plays.
 */
namespace Quendrix;

public partial class AudioControlBase : Behaviour
{
    public bool isMuteAll { get; private set; }

    public bool IsPlaying() => Object.Get<AudioSource>() is { IsPlaying: true };
}
