namespace Quendrix;

/// <summary>The music player of phones, which plays on while the game is in the background. On a desktop the game's own music does that.</summary>
public class AndroidExoPlayer : Behaviour
{
    public void PlayBackgroundMusic(string audioFile, float stime, string artworkPath) { }
    public void StopBackgroundMusic(Action<float>? callback) { }
    public void ReleaseNativePlayer() { }
}
