namespace Quendrix.Engine;

/// <summary>Plays clips on the <see cref="Sprite"/> of the same object.</summary>
public sealed class SpriteAnimator : Behaviour
{
    readonly List<SpriteClip> clips = [];
    float time;

    /// <summary>The one that was played last.</summary>
    public SpriteClip? Clip { get; private set; }

    public bool IsPlaying { get; private set; }

    /// <summary>Frames a second: the clip's own when it begins, and changeable while it plays.</summary>
    public float Rate { get; set; }

    /// <summary>A clip that does not loop came to its end.</summary>
    public event Action? Finished;

    public IReadOnlyList<SpriteClip> Clips => clips;

    public void Add(SpriteClip clip) => clips.Add(clip);

    /// <summary>From its beginning; without a name the last one, or the first of all.</summary>
    public void Play(string? name = null)
    {
        var clip = name is null ? Clip ?? clips.FirstOrDefault() : clips.Find(c => c.Name == name);
        if (clip is null || clip.Frames.Count == 0)
        {
            Log.Warning($"{this} has no clip \"{name}\"");
            return;
        }
        Clip = clip;
        Rate = clip.Rate;
        time = 0;
        IsPlaying = true;
        Show(0);
    }

    /// <summary>The picture stays.</summary>
    public void Stop() => IsPlaying = false;

    protected internal override void OnFrame()
    {
        if (!IsPlaying) return;
        time += Clock.Delta * Rate;
        // A hair more, so that sums of frame times do not cost a picture.
        var frame = (int)(time + 1e-3f);
        var count = Clip!.Frames.Count;
        if (frame < count || Clip.Loops)
        {
            Show(frame % count);
            return;
        }
        Show(count - 1);
        IsPlaying = false;
        Finished?.Invoke();
    }

    void Show(int frame)
    {
        if (Object.Get<Sprite>() is { } sprite) sprite.SpriteName = Clip!.Frames[frame];
    }
}
