/*
 * Shows how loud the game is as the brightness of a speaker's three waves. The template builds the
 * sprites and OnCreate collects them; OnFrame then turns a loudness into the alpha of each wave.
 * SoundOnVisual chooses where that loudness comes from: the playing sound, or Blink while the
 * sound is off.
 */
using System.Runtime.CompilerServices;

namespace Quendrix;

/// <summary>
/// A speaker whose waves brighten with the loudness of everything that plays. While it is off it blinks if music plays
/// that nobody hears.
/// </summary>
public class ButtonAudioVisual : QuendrixController
{
    const float Amplitude = 0.5f, Quiet = 0.0001f, Faint = 0.3f, Half = 0.5f, BlinkSeconds = 0.4f;

    static readonly float[] sensitivity = [2, 1.5f, 1];

    Sprite? speaker;
    Sprite[] waves = [];
    bool isOn = true, isPaused, isBright;
    float loudness, sinceBlink;

    [ModuleInitializer]
    internal static void RegisterTemplate() => Templates.Register("Templates/Tasks/Common/buttonSpeaker", () =>
    {
        var root = new SceneObject("buttonSpeaker");
        root.Add<BoxCollider>().Size = new(64, 64, 0.1f);
        var speaker = Sprite.Create("speaker", root, UiSprites.Icons, "speaker");
        foreach (var name in (string[])["wave_1", "wave_2", "wave_3"])
            Sprite.Create(name, speaker.Object, UiSprites.Icons, name).Object.LocalPosition = new(0, 0, -0.1f);
        root.Add<ButtonS>();
        root.Add<ButtonAudioVisual>();
        return root;
    });

    /// <summary>Whether the button shows the loudness of the sound.</summary>
    public bool SoundOnVisual
    {
        get => isOn;
        set
        {
            isOn = value;
            InitVisual(true);
            // InitVisual has just set full alpha, so the dimming must follow it.
            if (speaker) speaker.Alpha = value ? 1 : Half;
        }
    }

    /// <summary>Shows or hides the loudness display.</summary>
    public void InitVisual(bool active)
    {
        foreach (var wave in waves) wave.Color = Color.White.WithAlpha(active ? Faint : 0);
        if (speaker) speaker.Alpha = active ? 1 : 0;
        // While enabled, OnFrame would raise the hidden waves to an alpha of 0.3 at least.
        Enabled = active;
    }

    /// <summary>Stops the waves while the button is disabled.</summary>
    public void SetWaveDisable(bool value)
    {
        isPaused = value;
        foreach (var wave in waves) wave.Alpha = Faint;
    }

    protected override void OnCreate()
    {
        // Without a speaker the waves stay empty and the other methods have nothing to paint.
        if (Object.Find("speaker") is not { } found) return;
        speaker = found.Get<Sprite>();
        waves = [.. found.Children.Select(child => child.Get<Sprite>()).OfType<Sprite>()];
    }

    protected override void OnFrame()
    {
        // A sum of 10 gives 0.5, and so alphas of 1, 0.75 and 0.5. At or below Quiet the last
        // loudness stays.
        if (!isOn) Blink();
        else if (AudioVisual.Loudness is > Quiet and var sum) loudness = MathF.Log10(sum) * Amplitude;
        if (isPaused) return;
        for (var i = 0; i < waves.Length; i++) waves[i].Alpha = Math.Clamp(loudness * sensitivity[i], Faint, 1);
    }

    void Blink()
    {
        sinceBlink += Clock.Delta;
        if (sinceBlink <= BlinkSeconds) return;
        sinceBlink = 0;
        // Flips after each wait of 0.4 seconds, but can turn bright only while muted music plays;
        // otherwise it stays dark.
        isBright = !isBright && backgroundAudio && backgroundAudio.isMuteAll && backgroundAudio.IsPlaying();
        loudness = isBright ? 0.95f : 0;
        if (speaker) speaker.Alpha = isBright ? 1 : Half;
    }
}
