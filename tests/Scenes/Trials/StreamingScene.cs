/*
 * Picks an address, starts a request and gives its body to a clip, which is played without a wait
 * for the whole download. The status text reads request, clip and source anew each frame.
 */
namespace Quendrix.Scenes;

/// <summary>A sound plays while it arrives from the staging server ("hosts.staging"); without one a built-in file is read the same way.</summary>
public sealed class StreamingScene : TrialScene
{
    protected override void Show(SceneObject root)
    {
        string host = Installation.Settings["hosts.staging"].AsText();
        string url = host == "" ? "file://" + Assets.FileOf("sounds/mainTheme", AssetKind.Sound)
            : Storage.GetUrlFromPath("/lessons/audios/99/aaa-51.ogg", Storage.ProtoOf(host), host);
        var request = WebRequest.Get(url);
        var clip = AudioClip.FromDownload(url, request.Body);
        var source = root.Add<AudioSource>();
        source.Clip = clip;
        source.Play();

        var status = Status(root, "", 100);
        // The ?? binds more weakly than +, so an error replaces the whole text, not just its first
        // line.
        EachFrame(root, () => status.text = request.Error ?? $"{request.BytesReceived} bytes, {clip.State}\n"
            + $"{clip.Channels} channels at {clip.Frequency} Hz, {clip.Samples} samples\n{source.Time:f1} of {clip.Length:f1} s");
        Button(root, "Play or stop", new(0, -100), () =>
        {
            if (source.IsPlaying) source.Stop();
            else source.Play();
        });
    }
}
