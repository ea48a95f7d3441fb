using System.Threading.Tasks;

namespace Quendrix.Engine;

/// <summary>
/// Plays a video from a file or a server into <see cref="Texture"/>. Its sound leads: the pictures follow the position of
/// the sound, or of as much silence. All events come on the main thread.
/// </summary>
public sealed class VideoPlayer : Behaviour
{
    /// <summary>A server's video may be this much shorter than it said. With more missing, it did not arrive whole.</summary>
    const float MissingSeconds = 2;

    readonly Voice voice = new(Sound.Mixer);
    string address = "";
    [NotCloned] VideoSource? source;
    [NotCloned] VideoInfo? info;
    [NotCloned] Texture? texture;
    VideoFrames? frames, nextRound;

    // The frame that has to be seen before the clock goes on, and whom to tell then.
    int? awaited;
    Action? arrived;
    int shown = -1, attempt;
    bool isWanted;
    [NotCloned] bool isBusy;

    /// <summary>Where the program "ffmpeg" is; empty when the system finds it.</summary>
    public static string ProgramFolder { get; set; } = "";

    /// <summary>False where no video can be played, because ffmpeg is not installed. It is started to find out.</summary>
    public static bool HasProgram
    {
        get
        {
            try
            {
                Ffmpeg.End(Ffmpeg.Start("ffprobe", ["-version"]));
                return true;
            }
            catch (MissingProgramException)
            {
                return false;
            }
        }
    }

    /// <summary>The first picture is there, and all measures are known.</summary>
    public event Action? Prepared;

    /// <summary>The picture of the frame that was asked for is there.</summary>
    public event Action? SeekCompleted;

    /// <summary>Every picture that is shown, by its frame.</summary>
    public event Action<int>? FrameShown;

    /// <summary>The film came to its end; never raised while it loops.</summary>
    public event Action? Ended;

    /// <summary>A text for people.</summary>
    public event Action<string>? Failed;

    /// <summary>The last failure was that ffmpeg is not installed.</summary>
    public bool LacksProgram { get; private set; }

    /// <summary>The whole film has arrived from a server. It is in this file until the player is closed.</summary>
    public event Action<string>? Arrived;

    /// <summary>A path, or an address that begins with file, http or https. Another one ends what was playing.</summary>
    public string Address
    {
        get => address;
        set
        {
            if (address == value) return;
            Close();
            address = value;
        }
    }

    public bool IsPrepared => texture != null;

    /// <summary>Also while it still prepares to play.</summary>
    public bool IsPlaying => isWanted;

    public bool IsSeeking => IsPrepared && awaited != null;

    /// <summary>The present picture; the same object until another video is prepared.</summary>
    public Texture? Texture => texture;

    public int Width => info?.Width ?? 0;
    public int Height => info?.Height ?? 0;
    public int FrameCount => info?.FrameCount ?? 0;
    public float FrameRate => (float)(info?.FrameRate ?? 0);

    /// <summary>Seconds; 0 until prepared.</summary>
    public float Duration => (float)(info?.Duration ?? 0);

    public bool Loop { get => voice.Loop; set => voice.Loop = value; }
    public float Volume { get => voice.Volume; set => voice.Volume = value; }
    public bool Mute { get => voice.Mute; set => voice.Mute = value; }
    public MixerGroup? Group { get => voice.Group; set => voice.Group = value; }

    /// <summary>Leaves pictures out when the computer is too slow, instead of falling behind the sound.</summary>
    public bool SkipsLateFrames { get; set; } = true;

    /// <summary>The frame that is seen, or was asked for. Setting it seeks; <see cref="SeekCompleted"/> tells when it is there.</summary>
    public int Frame
    {
        get => awaited ?? Math.Max(0, shown);
        set
        {
            if (IsPrepared) GoTo(Math.Clamp(value, 0, FrameCount - 1), () => SeekCompleted?.Invoke());
        }
    }

    /// <summary>Reads the measures and the first picture in the background.</summary>
    public void Prepare()
    {
        if (info != null || isBusy) return;
        SetBusy(true);
        var mine = ++attempt;
        var opened = source = new(address);
        source.Download?.WhenDone(_ =>
        {
            if (mine == attempt && opened.File is { } file) Arrived?.Invoke(file);
        });
        Task.Run(() =>
        {
            try
            {
                var read = VideoInfo.Read(opened);
                MainThread.Post(() => { if (mine == attempt) Begin(read); });
            }
            catch (Exception e)
            {
                MainThread.Post(() => { if (mine == attempt) Fail(e.Message, e is MissingProgramException); });
            }
        });
    }

    /// <summary>Prepares first where needed. After the end it starts over.</summary>
    public void Play()
    {
        isWanted = true;
        if (!IsPrepared) Prepare();
        else if (awaited != null) return;
        else if (frames == null) GoTo(0, null);
        else if (!voice.IsPlaying) voice.Play();
    }

    public void Pause()
    {
        isWanted = false;
        voice.Pause();
    }

    /// <summary>Stops and goes back to the beginning; the last picture stays.</summary>
    public void Stop()
    {
        isWanted = false;
        voice.Stop();
        EndFrames();
        shown = -1;
    }

    /// <summary>Pauses, and shows the next frame as soon as it is there.</summary>
    public void Step()
    {
        if (!IsPrepared || awaited != null || shown >= FrameCount - 1) return;
        Pause();
        if (frames == null) GoTo(shown + 1, null);
        else Await(shown + 1, null);
    }

    protected internal override void OnCreate() => voice.Ended += Finish;

    protected internal override void OnFrame()
    {
        if (frames == null) return;
        if (awaited is { } target) LookFor(target);
        else if (voice.IsPlaying) Follow(info!.FrameAt(voice.Time));
    }

    protected internal override void OnDisable() => Pause();

    protected internal override void OnDestroy()
    {
        Close();
        voice.Clip = null;
    }

    void Begin(VideoInfo read)
    {
        info = read;
        var length = (long)(read.Duration * Mixer.Rate);
        voice.Clip = read.HasSound ? AudioClip.FromFeed(address, length, () =>
        {
            var sound = new VideoSound(read);
            return new StreamedFeed(() => sound, length, sound, why => Log.Warning($"The video \"{address}\" has no sound: {why}"));
        }) : AudioClip.Silent(read.Duration);
        GoTo(0, () => Prepared?.Invoke());
    }

    void GoTo(int frame, Action? tell)
    {
        EndFrames();
        frames = new VideoFrames(info!, frame);
        Await(frame, tell);
    }

    void Await(int frame, Action? tell)
    {
        voice.Pause();
        voice.Time = frame / info!.FrameRate;
        (awaited, arrived) = (frame, tell);
        SetBusy(true);
    }

    void LookFor(int target)
    {
        if (frames!.Take(target, latest: true) is { } found) Show(found.Index, found.Picture);
        else if (!frames.IsOver) return;
        else if (texture == null)
        {
            Fail(frames.Error is { Length: > 0 } why ? why : "There are no pictures in it");
            return;
        }
        // Else the video is a little shorter than it said, and its last picture stays.
        awaited = null;
        SetBusy(false);
        if (isWanted) voice.Play();
        var tell = arrived;
        arrived = null;
        tell?.Invoke();
    }

    void Follow(int now)
    {
        if (now < shown)
        {
            // The film began again.
            frames!.Dispose();
            frames = nextRound ?? new VideoFrames(info!, now);
            nextRound = null;
            shown = -1;
        }
        // A second before the end, since the program takes its time to start.
        if (Loop && now >= FrameCount - FrameRate) nextRound ??= new VideoFrames(info!, 0);
        if (frames!.Take(now, SkipsLateFrames, wait: Clock.IsStepped) is { } next) Show(next.Index, next.Picture);
        else if (frames.IsOver && info!.IsFromServer && now > shown + MissingSeconds * FrameRate) Fail("The connection broke off");
    }

    void Show(int frame, SkiaSharp.SKImage picture)
    {
        if (texture == null) texture = Texture.FromImage(picture, 1, keepPixels: false);
        else texture.Replace(picture);
        shown = frame;
        FrameShown?.Invoke(frame);
    }

    void Finish()
    {
        if (frames?.Take(FrameCount - 1, latest: true, wait: Clock.IsStepped) is { } last) Show(last.Index, last.Picture);
        EndFrames();
        isWanted = false;
        Ended?.Invoke();
    }

    void Fail(string why, bool lacksProgram = false)
    {
        Close();
        LacksProgram = lacksProgram;
        Log.Warning($"The video \"{address}\" cannot be played: {why}");
        Failed?.Invoke(why);
    }

    void Close()
    {
        Stop();
        attempt++;
        info = null;
        source?.Dispose();
        source = null;
        texture?.Free();
        texture = null;
    }

    void EndFrames()
    {
        frames?.Dispose();
        nextRound?.Dispose();
        frames = nextRound = null;
        awaited = null;
        arrived = null;
        SetBusy(false);
    }

    /// <summary>Frames that are stepped faster than time wait for us meanwhile.</summary>
    void SetBusy(bool busy)
    {
        if (isBusy == busy) return;
        isBusy = busy;
        if (busy) BackgroundWork.Begin();
        else BackgroundWork.End();
    }
}
