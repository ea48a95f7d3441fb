namespace Quendrix;

/// <summary>The music player of phones, which goes on while the game is put aside. Here the game's own music does so.</summary>
public class AndroidExoPlayer : Behaviour
{
    public void PlayBackgroundMusic(string audioFile, float stime, string artworkPath) { }
    public void StopBackgroundMusic(Action<float>? callback) { }
    public void ReleaseNativePlayer() { }
}
