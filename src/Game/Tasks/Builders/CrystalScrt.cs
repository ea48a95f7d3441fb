namespace Quendrix;

/// <summary>
/// A diamond to collect: touched, it flies to the diamonds that the child has. It may blink for a while and then vanish,
/// and it can be shown as not to be had yet.
/// </summary>
public class CrystalScrt : QuendrixController
{
    /// <summary>Only crystals with this in their name are collected by a touch; others belong to a larger scene that decides.</summary>
    const string TouchableName = "almaz";

    /// <summary>Adds to the child's diamonds, with an effect. Set by the class that counts them.</summary>
    public static Action<int>? AddDiamonds;

    public int idx;
    public int CrystalScore { get; set; }

    /// <summary>Seconds before the crystal starts to blink; negative for never. The delay is applied twice.</summary>
    public float blinking_delay = -1;
    public float blinking_time;

    /// <summary>When set, the crystal blinks twice a second; otherwise it stays visible for the blinking time.</summary>
    public bool isBlinkingStep = true;

    public bool isShowScoreOnClick = true;

    /// <summary>When set, a collected crystal flies off. Otherwise only the listener is called, possibly more than once.</summary>
    public bool isDefEffectOnClick = true;

    /// <summary>True when the crystal belongs to an animation that pauses the story.</summary>
    public bool isClickAnim;

    /// <summary>The crystal's brightness while it can't be collected.</summary>
    public float darkenedValue = 0.6f;

    Action<int, float, int>? onClick;
    Sprite? picture;
    /// <summary>A tap marker is a quad with a colour of its own.</summary>
    MeshVisual? marker;
    Particles? sparkles;
    Sequence? blinking;
    bool isVisibleNow, isDoneNow, isPaused, isWithoutParticles;

    public bool isDarkened { get; private set; }

    protected override void OnCreate()
    {
        picture = Object.Get<Sprite>();
        marker = Object.Get<MeshVisual>();
        sparkles = Object.GetBelow<Particles>(inactiveToo: true);
    }

    /// <summary>Sets the only listener, which gets the score, the horizontal position and the index.</summary>
    public void SubscribeOnCristalClick(Action<int, float, int> onClick) => this.onClick = onClick;

    /// <summary>Setting it collects the crystal.</summary>
    public bool isDone
    {
        get => isDoneNow;
        set
        {
            if (value && !isDoneNow) SetDone();
            isDoneNow = value;
        }
    }

    /// <summary>Showing the crystal also starts its blinking, if it has any.</summary>
    public bool isVisible
    {
        get => isVisibleNow;
        set
        {
            SetVisible(value);
            if (value && blinking_delay >= 0) EffectBlink(blinking_delay, blinking_time, isBlinkingStep ? (int)(2 * blinking_time) : -1);
        }
    }

    /// <summary>Switches off sparkles and blinking.</summary>
    public bool DisableParticleEffect
    {
        set
        {
            isWithoutParticles = value;
            sparkles?.Stop();
        }
    }

    public void SetVisible(bool value)
    {
        Show(value);
        Sparkle(value);
        isVisibleNow = value;
    }

    public void SetVisibleDarkened(bool value)
    {
        if (picture) picture.Color = value ? new(darkenedValue, darkenedValue, darkenedValue, 0.95f) : Color.White;
        Sparkle(!value);
        isDarkened = value;
        isVisibleNow = !value;
    }

    public void SetSprite(string spriteName)
    {
        if (picture) picture.SpriteName = spriteName;
    }

    /// <summary>Pauses or resumes the crystal's animations.</summary>
    public void SetPause(bool value)
    {
        isPaused = value;
        if (value) Object.PauseTweens();
        else Object.ResumeTweens();
    }

    /// <param name="itemScore">What the child gets; its own score when negative.</param>
    public void SetDone(int itemScore = -1)
    {
        if (isDoneNow) return;
        onClick?.Invoke(CrystalScore, Object.LocalPosition.X, idx);
        if (!isDefEffectOnClick) return;
        isDoneNow = true;
        // Blinking may have hidden it.
        blinking?.Stop();
        Show(true);
        StartSequence(FlyOff(itemScore < 0 ? CrystalScore : itemScore));
    }

    /// <param name="countStep">How often it changes between hidden and shown; not at all when negative.</param>
    public void EffectBlink(float delay, float timeBlink, int countStep)
    {
        if (isWithoutParticles) return;
        Object.PunchRotation(new(0, 0, 90), 3);
        blinking?.Stop();
        blinking = StartSequence(Blink(delay, timeBlink, countStep));
    }

    protected override void OnMouseDownS()
    {
        if (Object.Name.Contains(TouchableName) && isVisibleNow && !isDarkened && !isDoneNow) SetDone();
    }

    IEnumerator<Wait> FlyOff(int score)
    {
        yield return Wait.Seconds(0.05f);
        soundControl?.PlayNote();
        Object.MoveTo(new Vec3(ScreenWidth / 2, ScreenHeight / 2 + 100, -400), 1.5f).Ease(Ease.Linear).Then(() => SetVisible(false));
        Object.TurnBy(new(0, 0, 179), 2);
        yield return Wait.Seconds(0.5f);
        if (isShowScoreOnClick) AddDiamonds?.Invoke(score);
    }

    IEnumerator<Wait> Blink(float delay, float time, int steps)
    {
        yield return Wait.For(Rest(2 * delay));
        if (!isVisibleNow) yield break;
        if (steps < 1) yield return Wait.For(Rest(time));
        for (int step = 0; step < steps; step++)
        {
            bool isShown = step % 2 == 1;
            Show(isShown);
            Sparkle(isShown);
            yield return Wait.For(Rest(time / steps));
        }
        SetVisible(false);
    }

    /// <summary>Waits so many seconds, not counting pauses.</summary>
    IEnumerator<Wait> Rest(float seconds)
    {
        while (seconds > 0)
        {
            yield return Wait.Frame;
            if (!isPaused) seconds -= Clock.Delta;
        }
    }

    void Show(bool value)
    {
        if (picture) picture.Color = Color.White.WithAlpha(value ? 1 : 0);
        if (marker) marker.Enabled = value;
    }

    void Sparkle(bool value)
    {
        if (isWithoutParticles || !sparkles) return;
        if (value) sparkles.Play();
        else sparkles.Stop();
    }
}
