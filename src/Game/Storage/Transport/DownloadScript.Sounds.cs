namespace Quendrix;

/// <summary>Sounds. A file can be played at once, and what comes from the server while it arrives.</summary>
public sealed partial class DownloadScript
{
    /// <summary>So many seconds a child waits for a sound to begin.</summary>
    const double LongestWaitForSound = 77;

    /// <summary>Answers null when it can't be played.</summary>
    /// <param name="url">Of a server, or of a file.</param>
    public void StartDownloadAudio(string url, Storage.AudioCallback callback)
    {
        if (url.StartsWith("file:", StringComparison.Ordinal))
        {
            var clip = AudioClip.FromFile(new Uri(url).LocalPath);
            Answer(() => callback(Playable(clip, url)));
        }
        else if (Storage.LeadsNowhere(url)) Answer(() => callback(null));
        else StartSequence(Stream(url, callback));
    }

    /// <summary>Stops the download without calling its callback.</summary>
    public void StopDownloadingAudio() => FinalizeDownload();

    IEnumerator<Wait> Stream(string url, Storage.AudioCallback callback)
    {
        yield return Wait.For(WaitForTurn());
        Dbg.Log($"Downloading {url} as a stream.");
        request = WebRequest.GetUpTo(url, LargestSound);
        var clip = AudioClip.FromDownload(Storage.GetFileName(url), request.Body);
        yield return Wait.Until(() => clip.State != AudioClipState.Loading || request.Error != null, LongestWaitForSound);
        if (clip.State == AudioClipState.Loaded && request.Error == null)
        {
            callback(Playable(clip, url));
            // The rest comes while it plays.
            yield return request;
            FinalizeDownload();
            yield break;
        }
        ReportWebErrorIfNeeded(url, request.Error, "audio");
        // A file that came whole and is no sound isn't the network's fault.
        if (request.Error != null || clip.State == AudioClipState.Loading) DownloadFailedCheckNetworkMessage("Audio download error", false);
        Answer(() => callback(null));
    }

    static StreamingAudioSourceInterop? Playable(AudioClip clip, string url) => clip.State != AudioClipState.Loaded ? null
        : new(url, QuendrixController.soundControl ? QuendrixController.soundControl.Object : Place) { clip = clip };
}
