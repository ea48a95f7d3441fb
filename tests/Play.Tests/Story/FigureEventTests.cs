using Quendrix.TaskScripts.Common;

namespace Quendrix.Tests;

/// <summary>The sounds and texts that a figure's animations name, and playing backwards.</summary>
public class FigureEventTests : PlayedTask
{
    const string Skeleton = """
        { "bones": [{ "name": "root" }],
          "slots": [{ "name": "text_box", "bone": "root", "attachment": "box" }],
          "skins": [{ "name": "default", "attachments": {
            "text_box": { "box": { "type": "boundingbox", "vertexCount": 4, "vertices": [0, 0, 400, 0, 400, 400, 0, 400] } } } }],
          "events": { "ring": { "audio": "sounds/chime.wav" }, "text_box_say": {} },
          "animations": {
            "call": { "events": [{ "time": 0.1, "name": "ring" }, { "time": 0.1, "name": "text_box_say", "int": 1, "string": "Cancel" },
                                 { "time": 0.4, "name": "text_box_say", "int": 0, "string": "Cancel" }] },
            "nod": { "bones": { "root": { "rotate": [{}, { "time": 1, "value": 10 }] } } },
            "bow": { "bones": { "root": { "rotate": [{ "value": 20 }, { "time": 1, "value": 40 }] } } } } }
        """;

    SkelAnimControl Load()
    {
        OpenTask(1);
        SceneObject?[] figures = [];
        SkelLoader.cSkeleton skeleton = new() { jsonSkel = Skeleton, AtlasMap = "page\nsize: 2, 2", atlasTextures = [new(2, 2)] };
        new SceneObject("loader").Add<SkelLoader>().LoadAnimatedSkeletons([skeleton], (made, _) => figures = made, [new()]);
        Until(() => figures is not []);
        return figures[0]!.Get<SkelAnimControl>()!;
    }

    [Fact]
    public void Events_play_their_sound_and_write_their_text_until_the_animation_ends()
    {
        var control = Load();
        int soundId = Assert.Single(control.audios!).Value;
        var (sound, text) = (StreamingAudioSourceInterop.GetById(soundId)!, control.Object.GetBelow<IQenText>()!);
        foreach (bool isMuted in new[] { false, true })
        {
            control.MuteSkelAudio = isMuted;
            control.PlayAnim(0, "call");
            Seconds(0.2);
            Assert.Equal((!isMuted, Localization.Translate("Cancel")), (sound.isPlaying, text.text));
            Seconds(0.3);
            Assert.Equal((false, ""), (sound.isPlaying, text.text));
        }
        control.Object.Destroy();
        Frames(2);
        Assert.Null(StreamingAudioSourceInterop.GetById(soundId));
    }

    [Fact]
    public void A_reverse_sequence_plays_the_last_animation_first_and_each_from_its_end()
    {
        var control = Load();
        control.PlayReverseSequence(0, ["nod", "bow"]);
        foreach (var (seconds, name) in new[] { (0.25, "bow"), (1, "nod") })
        {
            Seconds(seconds);
            var entry = control.skeletonAnimation.Tracks.Current(0)!;
            Assert.Equal(name, entry.Animation.Name);
            Assert.Equal(0.75, entry.Time, tolerance: 0.06);
        }
    }
}
