using Quendrix.Models.Tasks;
using Quendrix.TaskScripts;
using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

/// <summary>What stories in the long form can do with the boxes of their figures.</summary>
public class StoryFigureTests : PlayedTask
{
    const int Sun = 54;

    static TaskAnimatedStoryScript Story => (TaskAnimatedStoryScript)TaskScreen;

    /// <summary>Gives the sampler's sun a box of its own size.</summary>
    /// <param name="events">Those of its animation "turn".</param>
    /// <param name="mouth">The animation with which it speaks.</param>
    static void AddBox(string name, string events = "", string mouth = "speakA")
    {
        StartGame();
        foreach (string file in Installation.Data.List("/lessons").Where(file => file.EndsWith("turning-sun.json")).ToArray())
            Storage.WriteString(file, $$"""
                { "bones": [{ "name": "root" }],
                  "slots": [{ "name": "sun", "bone": "root", "attachment": "sun" }, { "name": "{{name}}", "bone": "root", "attachment": "box" }],
                  "skins": [{ "name": "default", "attachments": { "sun": { "sun": { "width": 128, "height": 128 } },
                    "{{name}}": { "box": { "type": "boundingbox", "vertexCount": 4, "vertices": [-64, -64, 64, -64, 64, 64, -64, 64] } } } }],
                  "events": { "ring": { "audio": "sounds/chime.wav" }, "write_text_box": { "int": 1, "string": "Subtitles" } },
                  "animations": {
                    "{{mouth}}": { "bones": { "root": { "rotate": [{}, { "time": 0.2 }] } } },
                    "turn": { "bones": { "root": { "rotate": [{}, { "time": 6, "value": -360 }] } }, "events": [{{events}}] },
                    "beat": { "bones": { "root": { "scale": [{}, { "time": 0.3, "x": 1.2, "y": 1.2 }, { "time": 0.6 }] } } } } }
                """);
    }

    [Fact]
    public void A_crystal_of_a_figure_stops_the_story_and_can_be_taken_at_its_end()
    {
        AddBox("almaz");
        ChangeTask(Sun, task => task["additional_data"]["skel"]["frames"].Items.First()["crystal"] =
            Json.Parse("""{ "name": "almaz", "blinking_time": 20 }"""));
        OpenTask(Sun);
        Until(() => Story._PauseMoving);
        Seconds(1);
        Tap("pausealmaz");
        var crystal = Story.Object.Find("BackGrdObj")!.GetBelow<CrystalScrt>()!;
        Until(() => crystal.isVisible);
        Shot("story-figure-crystal");
        Tap(crystal.Object);
        Assert.True(crystal.isDone);
        AssertSolvedAndPaid(diamonds: 10 + 10 + 10);
    }

    [Fact]
    public void A_box_takes_the_tap_for_its_picture_and_forward_ends_the_story()
    {
        AddBox("face");
        ChangeTask(Sun, task => task["data"]["images"].Add(Json.Parse("""
            { "id": "3", "size": { "width": 9, "height": 9 }, "position": { "x": 0, "y": 0, "z": 0 }, "image": { "raster": "" },
              "bb": { "name": "face", "skel_id": 1 }, "anim_name": "beat", "anim_skel_id": 1 }
            """)));
        OpenTask(Sun);
        Until(() => Story._PauseMoving);
        Seconds(1);
        Shot("story-figure-box");
        Tap(Story.Object.GetBelow<SkelAnimControl>()!.Object.Find("face")!, then: 30);
        Assert.Equal(1, ((TaskAnimatedStory)TaskModel).clickedPointsCount);
        TapForward();
        Until(() => Stored?.status == TaskResult.Status.Done);
        Assert.Empty(Exceptions);
    }

    [Fact]
    public void A_figure_that_can_be_tapped_answers_on_its_boxes_too()
    {
        AddBox("face");
        ChangeTask(Sun, task =>
        {
            var image = task["data"]["images"].Items[^1];
            (image["clickable"], image["anim_name"], image["anim_skel_id"]) = (true, "beat", 1);
        });
        OpenTask(Sun);
        Tap(Story.Object.GetBelow<SkelAnimControl>()!.Object.Find("face")!);
        Assert.Equal(1, ((TaskAnimatedStory)TaskModel).clickedPointsCount);
    }

    [Theory, InlineData("speakA"), InlineData("speak")]
    public void Events_of_a_figure_sound_and_write_and_its_mouth_follows_the_words(string mouth)
    {
        AddBox("text_box", """{ "time": 2, "name": "ring" }, { "time": 2, "name": "write_text_box" }""", mouth);
        ChangeTask(Sun, task =>
        {
            task["data"]["vo_timestamps"] = Json.Parse("""[{ "word": "Aaa", "start_time": 3, "end_time": 4 }]""");
            task["data"]["images"].Items.Last()["image"]["skel_timestamps"]
                .Add(Json.Parse("""{ "anim_name": "speak", "ts_start": 3, "ts_end": 4, "track_idx": 1 }"""));
        });
        OpenTask(Sun);
        var figure = Story.Object.GetBelow<SkelAnimControl>()!;
        var sound = StreamingAudioSourceInterop.GetById(figure.audios!["sounds/chime.wav"])!;
        Assert.False(sound.isPlaying || Sees(Localization.Translate("Subtitles")));
        Until(() => Story.Time > 2.1f);
        Assert.Equal((true, true), (sound.isPlaying, Sees(Localization.Translate("Subtitles"))));
        Until(() => figure.skeletonAnimation.Tracks.Current(1)?.Animation.Name == mouth, atMost: 3);
        Assert.Empty(Exceptions);
    }

    [Fact]
    public void A_wizard_story_leads_home()
    {
        ChangeTask(Sun, task => task["additional_data"]["type"] = "wizard");
        OpenTask(Sun);
        Until(() => !_LessonScene, atMost: 30);
        Assert.Equal(TaskResult.Status.Done, Stored?.status);
        Assert.Empty(Exceptions);
    }
}
