namespace Quendrix;

/// <summary>A picture of a story that comes and goes, draws attention to itself, and tells when it is touched.</summary>
public class Visibility : QuendrixController
{
    const float SwingDegrees = 45, HalfSwingSeconds = 0.3f;

    static readonly string[] touchAreas = ["button", "area", "box_"];

    /// <summary>Handles a touch on a story's picture; returns true when it was handled.</summary>
    public delegate bool ClickVisibility(int itemIdx, string name);

    public static event ClickVisibility? OnClickVisibility;

    /// <summary>The picture's index in its story.</summary>
    public int storyItemIdx = -1;

    Sequence? blinking;
    Tween? swing;
    Rotation upright = Rotation.None;
    bool isPaused;
    int moves;

    public bool isVisible { get; private set; }

    /// <summary>True when the first of the figure's two animations was started last.</summary>
    public bool isSelect { get; private set; }

    /// <summary>True once the child has touched the picture. Setting it notifies the story as a touch does.</summary>
    public bool IsDone
    {
        get;
        set
        {
            field = value;
            if (value) OnClickVisibility?.Invoke(storyItemIdx, Object.Name);
        }
    }

    protected override void OnCreate() => upright = Object.LocalRotation;

    protected override void OnMouseDownS() => IsDone = true;

    public void DoActionStart(objVisibility visibility)
    {
        SetVisible(true);
        foreach (var effect in visibility.sActionOnStart.effects)
            switch (effect.type)
            {
                case "rotate":
                    EffectRotation();
                    break;
                case "blink":
                    EffectBlink(effect.delay, effect.speed);
                    break;
                case "anim_skel" when Object.GetAbove<SkeletonFigure>() is { } figure:
                    EffectAnimSkel(effect.animNames, figure, effect.trackIdx);
                    break;
            }
    }

    public void DoActionEnd(objVisibility visibility)
    {
        blinking?.Stop();
        swing?.Kill();
        Object.LocalRotation = upright;
        SetVisible(false);
    }

    /// <summary>Shows or hides the picture with its children. Only pictures without text get flying stars.</summary>
    public void SetVisible(bool value)
    {
        isVisible = value;
        foreach (var visual in Object.GetAllBelow<Visual>())
            if (visual is not Particles) visual.Enabled = value;
        if (Object.Get<Sprite>() is { } sprite) sprite.Color = Color.White.WithAlpha(value ? 1 : 0);
        SetStars(value);
        // Other hidden pictures can still be found by touching them.
        if (Object.Parent is { } parent && touchAreas.Any(parent.Name.Contains) && Object.Get<BoxCollider2D>() is { } collider)
            collider.Enabled = value;
    }

    /// <summary>Pauses or resumes the effects.</summary>
    public void SetPause(bool value)
    {
        isPaused = value;
        if (value) Object.PauseTweens();
        else Object.ResumeTweens();
    }

    /// <summary>Rocks the picture back and forth.</summary>
    public void EffectRotation()
    {
        swing?.Kill();
        swing = Object.TurnTo(new(0, 0, -SwingDegrees), HalfSwingSeconds).Then(() =>
            swing = Object.TurnTo(new(0, 0, SwingDegrees), 2 * HalfSwingSeconds).Ease(Ease.InOutQuad).Repeat(Loop.ThereAndBack));
    }

    /// <summary>Blinks until the picture is touched or hidden.</summary>
    /// <param name="delay">Half of the seconds before it begins.</param>
    /// <param name="frequency">Seconds from one change to the next.</param>
    public void EffectBlink(float delay, float frequency)
    {
        blinking?.Stop();
        blinking = StartSequence(Blink(2 * delay, frequency));
    }

    /// <summary>Plays a figure's two animations alternately.</summary>
    public void EffectAnimSkel(string[] animNames, SkeletonFigure figure, int trackIdx)
    {
        if (animNames.Length == 0) return;
        string name = animNames[moves++ % Math.Min(animNames.Length, 2)];
        isSelect = name == animNames[0];
        if (figure.Data?.FindAnimation(name) is null) Dbg.LogWarning($"{figure.Object.Name} has no animation \"{name}\"");
        else figure.Tracks.Set(trackIdx, name);
    }

    IEnumerator<Wait> Blink(float delay, float seconds)
    {
        bool isShown = true;
        for (float left = delay; isVisible && !IsDone; left += seconds)
        {
            while (left > 0 && isVisible && !IsDone)
            {
                yield return Wait.Frame;
                if (!isPaused) left -= Clock.Delta;
            }
            Show(isShown = !isShown);
            if (seconds <= 0) yield return Wait.Frame;
        }
        Show(isVisible);
    }

    void Show(bool value)
    {
        if (Object.Get<PictureVisual>() is { } picture) picture.Enabled = value;
        SetStars(value);
    }

    void SetStars(bool value)
    {
        if (Object.GetBelow<Particles>() is not { } stars) return;
        if (value && Object.GetBelow<IQenText>() is null) stars.Play();
        else stars.Stop();
    }
}
