namespace Quendrix.Brivo2d;

/// <summary>The sounds that a level shares. Any may be missing.</summary>
public class AudioClips : Behaviour
{
    public AudioClip? clip_Ouch, clip_Select, clip_Nyam, clip_Bonus, clip_Jump, clip_Water;

    /// <summary>Asks whether to leave.</summary>
    public AudioClip? clip_Question;

    protected override void OnCreate() => MCtrl.audioClips = this;
}
