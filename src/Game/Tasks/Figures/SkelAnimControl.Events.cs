/*
 * Ties the events of the figure's tracks to sounds and to texts in its boxes. LoadSounds fills
 * audios ahead of time; PlayEventSound then plays from there, or fetches what is missing, and
 * notes each sound with its animation so that StopSounds can find it again. A start only sets a
 * flag, and the late frame step answers it with WriteTextFields. InitEvents has to run again after
 * the figure is restarted, as InitAnimation does.
 */
namespace Quendrix;

/// <summary>The sounds that animations name, and the texts in the figure's boxes.</summary>
public partial class SkelAnimControl
{
    /// <summary>Maps an event's audio path to the number of its sound.</summary>
    [NotCloned] public Dictionary<string, int>? audios;

    /// <summary>This text is written into the text box after the next start.</summary>
    public string folderText = "";

    public Action<string>? OnCompleteAnim;
    public bool MuteSkelAudio { get; set; }
    public bool IsLoadingSounds => soundsToCome > 0;

    /// <summary>The sounds that play, each with the animation that started it.</summary>
    [NotCloned] Dictionary<int, string>? skelAudiosForStopIdxs;
    [NotCloned] SkeletonTracks? subscribedTo;
    /// <summary>
    /// The mute flag is set anew by each SetAnimation. Event texts are dropped until
    /// isAnimationLoadFinished, which the first text pass sets.
    /// </summary>
    bool internalMuteSkelAudio, isTextPassDue, isAnimationLoadFinished;
    int soundsToCome;

    public void SubscribOnComplete(Action<string>? callback) => OnCompleteAnim = callback;

    /// <summary>Subscribes once to each set of tracks, however often it is called.</summary>
    public void InitEvents()
    {
        // Tracks is read through this field, so it has to be set before the comparison below.
        skeletonAnimation = Object.Get<SkeletonFigure>()!;
        if (subscribedTo == Tracks) return;
        subscribedTo = Tracks;
        Tracks.Started += _ => isTextPassDue = true;
        Tracks.Completed += entry =>
        {
            OnCompleteAnim?.Invoke(entry.Animation.Name);
            StopSkelAudio(entry.Animation.Name);
        };
        Tracks.EventRaised += (entry, raised) =>
        {
            if (raised.AudioPath != "") PlayEventSound(raised, entry.Animation.Name);
            else WriteEventText(raised);
        };
    }

    /// <summary>Loads sounds from the folder of the running lesson, so that they are ready when their events come.</summary>
    public void LoadSounds(IEnumerable<string> eventPaths)
    {
        // A second load of the same path would replace the first number in audios, and OnDestroy
        // would then miss the first sound.
        foreach (string path in eventPaths.Distinct())
        {
            string file = SoundFile(path), name = Object.Name;
            if (!Settings.LoadAllFromWeb && !Storage.FileExists(file))
            {
                Dbg.LogDevWarning($"Skel '{name}' audio '{Storage.GetFileName(file)}' exist in events but not exist by path:{file}",
                    "Skel audio not exist!", name);
                continue;
            }
            // Counted before the request, in case the callback comes within the call.
            soundsToCome++;
            Storage.GetAudioSource(file, sound =>
            {
                // Failed sounds count down too, so they don't hold up whoever waits for
                // IsLoadingSounds. A sound that arrives after the control is gone is destroyed
                // below, because OnDestroy can no longer do it.
                soundsToCome--;
                if (sound == null)
                    Dbg.LogDevWarning($"Skel '{name}' audio source not created:{file}", "Skel audio source not created!", name, true);
                else if (this) (audios ??= [])[path] = sound.Id;
                else sound.Destroy();
            });
        }
    }

    /// <summary>
    /// Folder and extension of the event's path are dropped: "fx/bark.wav" becomes the lesson's
    /// audio folder, "bark." and the extension in use. Outside a lesson scene there is no folder in
    /// front.
    /// </summary>
    static string SoundFile(string eventPath) =>
        (QuendrixController._LessonScene ? Lesson.GetCurrent()?.audiosPath : "")
        + $"{Path.GetFileNameWithoutExtension(eventPath)}.{CommonUtils.GetAudioFormatExtension()}";

    void PlayEventSound(SkeletonEvent raised, string animation)
    {
        // A sound fetched here is not entered in audios, so it is destroyed when it has finished.
        // Preloaded ones stay for the next event.
        if (audios == null || !audios.TryGetValue(raised.AudioPath, out int id))
            Storage.GetAudioSource(SoundFile(raised.AudioPath), sound =>
            {
                if (sound == null) return;
                Play(sound);
                sound.DestroyAudioWhenFinished(QuendrixController.voiceOverAudio);
            });
        else if (!MuteSkelAudio && !internalMuteSkelAudio && StreamingAudioSourceInterop.GetById(id) is { } known) Play(known);

        void Play(StreamingAudioSourceInterop sound)
        {
            if (this) (skelAudiosForStopIdxs ??= [])
                .TryAdd(QuendrixController.voiceOverAudio.PlayNewAudioSourceOnce(sound, raised.Volume), animation);
        }
    }

    public void StopSkelAudio(string animName) => StopSounds(animation => animation == animName);
    public void StopAllSkelAudio() => StopSounds(_ => true);

    /// <summary>
    /// Sounds are picked by the animation noted at their start. ToArray fixes the choice before
    /// entries are removed.
    /// </summary>
    void StopSounds(Func<string, bool> ofAnimation)
    {
        if (skelAudiosForStopIdxs == null) return;
        foreach (var (id, _) in skelAudiosForStopIdxs.Where(playing => ofAnimation(playing.Value)).ToArray())
        {
            StreamingAudioSourceInterop.GetById(id)?.Stop();
            skelAudiosForStopIdxs.Remove(id);
        }
    }

    public void SetTextToFolder(string? text)
    {
        if (!string.IsNullOrEmpty(text) && Object.Find("folder")?.GetBelow<IQenText>() is { } field) field.text = text;
    }

    /// <summary>
    /// "folder_box" is searched only when there is no "text_box", not when that box lacks a text.
    /// </summary>
    IQenText? TextBox => (Object.Find("text_box") ?? Object.Find("folder_box"))?.GetBelow<IQenText>();

    /// <summary>
    /// The first box whose slot name occurs in the event's name gets the text: "text_box_on" would
    /// reach the slot "text_box". Int 1 writes the translation, other numbers empty the field.
    /// </summary>
    void WriteEventText(SkeletonEvent raised)
    {
        if (!isAnimationLoadFinished || raised.Text == "") return;
        if (followers.Find(box => raised.Name.Contains(box.Slot))?.Object.GetBelow<IQenText>() is { } field)
            field.text = raised.Int == 1 ? Localization.Translate(raised.Text) : "";
    }

    void WriteTextFields()
    {
        var first = followers.Find(box => FigureBoxes.HoldsText(box.Slot))?.Object.Find(FigureBoxes.TextName);
        if (first) first.Active = true;
        // The first pass uses the text of the first box that holds one and sets its font size;
        // later passes look the box up by name. The flag must therefore change only after these
        // lines.
        var field = isAnimationLoadFinished ? TextBox : first?.Get<IQenText>();
        if (!isAnimationLoadFinished) field?.FontSize(50, 15);
        (isTextPassDue, isAnimationLoadFinished) = (false, true);
        if (folderText == "") return;
        // The text is cleared once written, so later starts don't repeat it. Without a field it
        // stays for the next pass.
        if (field == null) Dbg.LogWarning("folder_box is null!!!");
        else (field.text, folderText) = (folderText, "");
    }

    protected override void OnDestroy()
    {
        StopAllSkelAudio();
        foreach (var (_, id) in audios ?? []) StreamingAudioSourceInterop.DestroyById(id);
    }
}
