/*
 * Plays one part's recording at a time through the channel voiceOverAudio4BibleHint. After Create,
 * Prepare loads a part, and Take claims the channel when its sound arrives. Play and Pause reach
 * the sound through Source, which is null while the channel isn't owned. Every load starts with
 * Stop, which gives the channel up and makes loads under way worthless. OnFrame counts the time
 * listened and pauses at the end of an excerpt or when another voice speaks.
 */
using Quendrix.TaskScripts;

namespace Quendrix;

/// <summary>Plays the recorded readings of a <see cref="BibleText"/>, with its play, previous and next buttons.</summary>
public sealed class BibleReading : QuendrixController
{
    /// <summary>A reading fades out this long, and goes on from before the fade.</summary>
    const float FadeSeconds = 0.3f;

    ButtonS_UI playBtn = null!, prevBtn = null!, nextBtn = null!;
    Action<int> showPart = null!;
    BibleText text = null!;
    string audioFolder = "";
    bool playsAllParts, isPanelShown, ownsChannel;
    int partIdx = -1;

    /// <summary>Counts the loads, so that a sound that arrives late is not taken for the present one.</summary>
    int request;

    /// <summary>The excerpt that a hint names, in seconds; 0 for none.</summary>
    float voStart, voEnd;

    public bool IsPlaying { get; private set; }
    /// <summary>
    /// Stop resets neither this nor ListenedSeconds, so both cover all the parts loaded since
    /// Create.
    /// </summary>
    public bool WasLoaded { get; private set; }
    public double ListenedSeconds { get; private set; }

    static AudioControlBase Channel => voiceOverAudio4BibleHint;
    static bool IsAnotherSpeaking => voiceOverAudio.IsPlaying() || TaskScript.isAnswerPlaying || TaskScript.isEncouragePlaying;
    StreamingAudioSourceInterop? Source => ownsChannel ? Channel.audioSource : null;

    /// <param name="owner">Stays active while the buttons are hidden: a reading goes on then.</param>
    /// <param name="showPart">Hears the part that the child or the end of a reading moves to.</param>
    public static BibleReading Create(SceneObject owner, SceneObject bar, Vec3 place, bool playsAllParts, Action<int> showPart)
    {
        var reading = owner.Add<BibleReading>();
        (reading.playsAllParts, reading.showPart) = (playsAllParts, showPart);
        var row = new SceneObject("ButtonsPanel", bar) { LocalPosition = place };
        reading.playBtn = Button("BiblePlay", new(0, 0, -1), ButtonTypes.Play, reading.Toggle);
        reading.prevBtn = Button("BiblePrevious", new(-2 * BibleButtons.Pitch, 0, 0), ButtonTypes.RewindBack,
            () => reading.GoTo(reading.text.GetPrevVoiceoverIdx(reading.partIdx), play: true));
        reading.nextBtn = Button("BibleNext", Vec3.Zero, ButtonTypes.Rewind,
            () => reading.GoTo(reading.text.GetNextVoiceoverIdx(reading.partIdx), play: true));
        return reading;

        ButtonS_UI Button(string name, Vec3 at, ButtonTypes type, Action onClick)
        {
            var button = BibleButtons.Create(row, name, at, type, ButtonColors.Yellow, onClick);
            BibleButtons.Hide(button);
            return button;
        }
    }

    /// <summary>Loads a part's reading without playing it.</summary>
    public void Prepare(BibleText text, string audioFolder, int part, float excerptStart, float excerptEnd)
    {
        (this.text, this.audioFolder) = (text, audioFolder);
        if (playsAllParts && text.Parts is [{ voiceoverPath: "" }, ..]) part = text.GetNextVoiceoverIdx(0);
        // Load calls Stop, which clears the excerpt, so the excerpt is set after it. A part
        // reached through GoTo therefore has none.
        Load(part, play: false);
        (voStart, voEnd) = (excerptStart, excerptEnd);
    }

    /// <summary>Silences and frees the reading.</summary>
    public void Stop()
    {
        request++;
        // A channel that isn't owned is left alone, as it may hold another sound.
        if (ownsChannel && Channel)
        {
            // Unsubscribed before the stop, so that the stop can't set off PlayNextVoiceover.
            Channel.UnsubscribeOnEndPlay();
            Channel.StopAudio();
        }
        // Given up before SetPlaying, which may redraw the buttons: without a Source they hide.
        ownsChannel = false;
        voStart = voEnd = 0;
        SetPlaying(false);
    }

    public void ShowButtons(bool isPanelShown)
    {
        this.isPanelShown = isPanelShown;
        // Play needs a loaded sound. Previous and next come only while all parts are being played,
        // so a pause folds them away.
        bool hasPlay = isPanelShown && Source is not null, hasAll = hasPlay && playsAllParts && IsPlaying;
        BibleButtons.Show(playBtn, hasPlay);
        BibleButtons.Show(prevBtn, hasAll);
        BibleButtons.Show(nextBtn, hasAll);
        // All three stand at -112, -56 and 0. Alone, play moves to 0, where the hidden next button
        // lies behind it.
        playBtn.Object.MoveLocallyTo(Axis.X, hasAll ? -BibleButtons.Pitch : 0, BibleButtons.MoveSeconds);
    }

    void GoTo(int part, bool play)
    {
        if (part < 0) return;
        Load(part, play);
        showPart(part);
    }

    void Load(int part, bool play)
    {
        // Comes before the check, so moving to a part without a recording still silences the old
        // one.
        Stop();
        partIdx = part;
        if (part < 0 || part >= text.Parts.Count || text.Parts[part].voiceoverPath == "") return;
        prevBtn.EnableButtonUI(text.GetPrevVoiceoverIdx(part) >= 0);
        // For the next part 0 means that none follows, whereas for the previous one 0 is a real
        // part.
        nextBtn.EnableButtonUI(text.GetNextVoiceoverIdx(part) > 0);
        // If this load is number 3 and another raises the count to 4, the sound of 3 is destroyed
        // when it arrives.
        int own = request;
        Storage.GetAudioSource(audioFolder + text.Parts[part].voiceoverPath, source =>
        {
            if (!this || own != request) source?.Destroy();
            else if (source is not null) Take(source, play);
        });
    }

    void Take(StreamingAudioSourceInterop source, bool play)
    {
        Channel.StopAudio();
        Channel.audioSource = source;
        source.outputGroup = soundControl?.voiceGroup2;
        ownsChannel = WasLoaded = true;
        if (play) Play();
        else ShowButtons(isPanelShown);
    }

    void Toggle()
    {
        if (IsPlaying) Pause();
        else Play();
    }

    void Play()
    {
        if (Source is not { } source) return;
        if (source.isPausing || source.IsFadingOut) Channel.UnPauseAudio();
        else Channel.PlayAudio(null, loop: false, AudioControlBase.AudioKind.Voiceover);
        if (playsAllParts) Channel.SubscribeOnEndPlay(_ => PlayNextVoiceover());
        // An excerpt from second 12 makes a sound at 0 jump to 12, but a recording of only 10
        // seconds starts at 0. A place already past 12 is kept.
        if (source.time < voStart && voStart < source.duration) source.time = voStart;
        // The other voices are silenced first, because OnFrame pauses the reading as soon as it
        // finds another speaking.
        voiceOverAudio.PauseAudio();
        voiceOver4Answers.StopAudio();
        EncourageData.StopSpeaking();
        SetPlaying(true);
    }

    /// <summary>Only the button lets it go on.</summary>
    public void Pause()
    {
        if (!IsPlaying) return;
        // Set before the fade, so the time listened stops counting and a second Pause returns at
        // once.
        SetPlaying(false);
        Channel.PauseAudio(FadeSeconds, () =>
        {
            // Asked for anew, as the reading may have been stopped during the fade.
            if (Source is not { } source) return;
            // Paused at 15.0, the fade ends near 15.3 and the reading goes on from 15.0. Past the
            // excerpt it goes back to voStart instead.
            source.time = IsPastExcerpt(source) && voStart < source.duration ? voStart : Math.Max(0, source.time - FadeSeconds);
        });
    }

    /// <summary>After the last part it returns to the first reading and stops.</summary>
    void PlayNextVoiceover()
    {
        // With recordings in parts 1 and 2 only, the end of 1 leads to 2, and the end of 2 loads 1
        // without playing it.
        int next = text.GetNextVoiceoverIdx(partIdx);
        bool isLast = next == 0;
        GoTo(isLast ? text.GetNextVoiceoverIdx(-1) : next, play: !isLast);
    }

    /// <summary>
    /// The limit lies one fade early, so an excerpt to second 20 begins to fade after 19.7 and is
    /// silent at about 20.
    /// </summary>
    bool IsPastExcerpt(StreamingAudioSourceInterop source) => voEnd > 0 && source.time > voEnd - FadeSeconds;

    void SetPlaying(bool isPlaying)
    {
        bool changes = isPlaying != IsPlaying;
        IsPlaying = isPlaying;
        // Stop also runs while the panel is being destroyed, when the button may be gone already.
        if (!playBtn) return;
        if (changes) playBtn.ButtonType = isPlaying ? ButtonTypes.Pause : ButtonTypes.Play;
        if (isPanelShown) ShowButtons(true);
    }

    protected override void OnFrame()
    {
        if (!IsPlaying) return;
        ListenedSeconds += Clock.Delta;
        // A sound that has ended leaves nothing to fade, so only the flag and the button change.
        if (Source is not { isPlaying: true } source) SetPlaying(false);
        else if (IsPastExcerpt(source) || IsAnotherSpeaking) Pause();
    }
}
