namespace Quendrix;

/// <summary>A music player of phones, for one file at a time. On a desktop it does nothing, and nothing makes one.</summary>
public class NativeMusicPlayer : Behaviour
{
    public void SetMusicForPlay(string path, bool isLoop) { }
    public void SubscribeOnStopEvent(Action callback) { }
    public void PlayBackgroundMusic(float time) { }
    public void StopBackgroundMusic(Action<float>? callback) { }
    public float GetCurrentTimePosAndRelease() => 0;
    public void Release() { }
    public void Stop() { }
    public void VolumeMute() { }
}
