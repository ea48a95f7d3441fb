/*
 * Copies the built-in pieces into storage, makes a playlist of them and starts the music, then
 * sets out keys for music, voices and chimes. The keys act on the shared audio controllers of
 * QuendrixController, and a Ticker rewrites the name and time of the track on each frame.
 */
using static Quendrix.QuendrixController;

namespace Quendrix.Scenes;

/// <summary>Music that goes on to the next piece, grows soft under a voice and softer under praise; chimes beside it.</summary>
public sealed class ChannelsScene : UiScene
{
    static readonly string[] pieces = ["mainTheme", "lessonSuccessLoop"];

    protected override void Show(SceneObject root)
    {
        // The playlist holds storage paths, not asset names, so the files must be written before
        // the music starts.
        foreach (var piece in pieces) Storage.WriteFetched(PathOf(piece), Assets.Bytes("Sounds/" + piece, AssetKind.Sound)!);
        backgrdMusicController.PlayingListMode = BackgrdMusicController.PlayMode.All;
        backgrdMusicController.SaveToPlayList(pieces.Select(PathOf));
        backgrdMusicController.SetBackgroundMusicForPlay(PathOf(pieces[0]));
        backgrdMusicController.PlayBackgrdMusic();

        var speaker = Templates.Instantiate("Templates/Tasks/Common/buttonSpeaker", root)!;
        speaker.LocalPosition = new(0, 330, 0);
        speaker.LocalScale = new(3, 3, 3);
        speaker.Get<ButtonAudioVisual>()!.SoundOnVisual = true;

        Caption(root, "Music", new(0, 200));
        var playing = Caption(root, "", new(0, 60));
        Key(root, new(-70, 130), ButtonTypes.Music, SwitchMusic);
        Key(root, new(70, 130), ButtonTypes.Next, () =>
        {
            // Jumps to a tenth of a second before the end, so the next piece comes by the same way
            // as after a full play. Without a track nothing happens.
            if (backgroundAudio.audioSource is { } track) track.time = track.duration - 0.1f;
        });
        playing.gameObj.Add<Ticker>().Tick = () => playing.text = backgroundAudio.audioSource is { } track
            ? $"{Storage.GetFileName(track.Url ?? "")}   {track.time:0} of {track.duration:0} s" : "";

        Caption(root, "A voice, and praise", new(0, -20));
        // The sound control is read at each press, not while the scene is built.
        Key(root, new(-70, -90), ButtonTypes.Voiceover, () => Speak(voiceOverAudio, soundControl!.voiceGroup, soundControl.submarineSound));
        Key(root, new(70, -90), ButtonTypes.Star, () => Speak(voiceoOver4Encouragement, soundControl!.voiceGroup2, soundControl.successClip));

        Caption(root, "Never the same twice in a row", new(0, -190));
        Key(root, new(-195, -260), ButtonTypes.Notify, () => soundControl!.PlayNote());
        Key(root, new(-65, -260), ButtonTypes.Gift, () => soundControl!.PlayBell());
        Key(root, new(65, -260), ButtonTypes.Rewind, () => soundControl!.PlaySwipe());
        Key(root, new(195, -260), ButtonTypes.Paper, () => soundControl!.PlayPageFlip());
    }

    static string PathOf(string piece) => $"/lessons/audios/0/{piece}.mp3";

    static void Key(SceneObject root, Vec2 place, ButtonTypes type, Action pressed) =>
        ButtonS_UI.CreateButtonS(root, new(place.X, place.Y, 0), type, new Vec2(100, 100)).SubscribeOnButtonClick((int _) => pressed());

    /// <summary>
    /// Playback is switched while MusicOn is true in both directions: stopped before the flag is
    /// cleared, started after it is set. The second test reads the new value, so one press does
    /// only one of the two.
    /// </summary>
    static void SwitchMusic()
    {
        if (Settings.MusicOn) SwitchMusicPlayback(false, fromLesson: false);
        Settings.MusicOn = !Settings.MusicOn;
        if (Settings.MusicOn) SwitchMusicPlayback(true, fromLesson: false);
    }

    static void Speak(AudioControlBase channel, MixerGroup group, AudioClip? words)
    {
        // The old source must be stopped before it is replaced, for afterwards the channel no
        // longer refers to it.
        channel.StopAudio();
        channel.audioSource = new(null, channel.Object) { clip = words, outputGroup = group };
        channel.PlayAudio(false);
    }

    sealed class Ticker : Behaviour
    {
        public Action? Tick;
        protected override void OnFrame() => Tick?.Invoke();
    }
}
