using Quendrix.Models.Tasks;
using Quendrix.TaskScripts;

namespace Quendrix.Tests;

public class StoryMapTests : PlayedTask
{
    const int AfterTheFlood = 63, WhoIsThis = 64;

    static TaskMapScript Map => (TaskMapScript)TaskScreen;

    static bool IsCheckMarkShown => ((ButtonS_UI)QuendrixController._NavigationBar!.FwdButtonScrt).ButtonType == QuendrixController.ButtonTypes.CheckMark;

    static void TapPicture(string id)
    {
        var picture = Map.Object.Find($"BackGrdObj/img_{Array.FindIndex(((TaskAnimatedStory)TaskModel).storyImages, image => image.id == id)}")!;
        Tap(At(picture.GetBelow<SkelAnimControl>()!.Object.Find("actor")!.Get<BoxCollider2D>()!.Bounds.Center), then: 30);
    }

    /// <summary>It goes to where the keys have been.</summary>
    static void LowerMoon()
    {
        StartGame();
        string file = Installation.Data.List("/lessons").Single(file => file.EndsWith("story63-actor-3.json"));
        var moon = Json.Parse(Storage.ReadString(file)!);
        moon["animations"]["story"]["bones"]["story_path"]["translate"] = Json.Parse("""[{}, { "time": 5 }, { "time": 6, "y": -500 }]""");
        Storage.WriteString(file, moon.ToString());
    }

    static void TapKeys(string letters)
    {
        foreach (char letter in letters)
            Tap(Map.Object.GetBelow<CustomKeyboard>()!.GetButtonsObjs().First(key => key.Get<ItemAnim>()!.text == $"{letter}"), then: 30);
    }

    [Fact]
    public void Five_stones_are_found_among_the_animals_of_the_brook()
    {
        OpenTask(2, lesson: 5);
        Until(() => Map._PauseMoving);
        foreach (string picture in new[] { "stone1", "frog", "stone2", "stone3", "stone4" }) TapPicture(picture);
        Shot("brook");
        AssertNotSolved();
        TapForward();
        Until("Good start! Can you find another one?");
        Until(() => !DonePanel.IsOpen);
        // Who finds no more can leave.
        Until(() => QuendrixController._NavigationBar!.IsFwdButtonEnabled());
        TapPicture("stone5");
        AssertSolvedAndPaid(diamonds: 10);
    }

    [Fact]
    public void A_decoy_wobbles_and_does_not_stand_in_the_way_of_the_right_answer()
    {
        // Its mark may stand behind others.
        ChangeTask(3, task => task["data"]["images"].Items.Single(image => image["id"].AsText() == "pillow")["data"] = "soundeffect;answ_c");
        OpenTask(3, lesson: 8);
        Until(() => Map._PauseMoving);
        TapPicture("anchor");
        Assert.Equal(1, ((TaskAnimatedStory)TaskModel).clicksTotalCount);
        AssertNotSolved();
        TapPicture("pillow");
        AssertSolvedAndPaid(diamonds: 10);
    }

    [Fact]
    public void One_tap_on_forward_leaves_a_question_that_was_not_answered()
    {
        OpenTask(3, lesson: 8);
        Until(() => Map._PauseMoving && QuendrixController._NavigationBar!.IsFwdButtonEnabled(), atMost: 30);
        TapForward();
        Until(() => TaskScreen is not TaskMapScript);
    }

    [Fact]
    public void A_word_is_typed_and_an_answer_selected_with_a_restart_in_between()
    {
        LowerMoon();
        OpenTask(AfterTheFlood);
        Until(() => Map._PauseMoving);
        TapKeys("LEAF");
        Assert.False(Map._PauseMoving);
        // The answers of the next question can't be tapped yet.
        Assert.False(IsCheckMarkShown);
        Until(() => Map._PauseMoving);
        TapPicture("moon");
        Assert.True(IsCheckMarkShown);
        AssertNotSolved();

        // Neither a kill nor leaving before the answers are in sight may lose them.
        Game.ResetLastLessonId();
        Kill();
        OpenTask(AfterTheFlood);
        Reopen();
        Assert.True(Map.Time > 4);
        Until(() => Map._PauseMoving);
        TapPicture("rainbow");
        AssertNotSolved();
        TapPicture("moon");
        AssertSolvedAndPaid(diamonds: 10);

        Reopen();
        TapPicture("moon");
        LeaveLesson();
        Assert.Equal("rainbow,", ((TaskAnimatedStoryResult)Stored!).selections);
        Assert.Equal((0, 0), Earned);
    }

    [Fact]
    public void No_timeline_lies_on_the_keys_of_a_map_without_a_view()
    {
        ChangeTask(WhoIsThis, task => task["data"].Remove("view"));
        OpenTask(WhoIsThis);
        Seconds(5);
        TapKeys("NOAH");
        AssertSolvedAndPaid(diamonds: 10);
    }

    [Fact]
    public void The_puppy_repeats_the_question_and_the_story_goes_on_from_its_place()
    {
        void AskPuppy() => Tap(QuendrixController._NavigationBar!.HintButtonScrt.Object, then: 10);
        OpenTask(AfterTheFlood);
        var voice = QuendrixController.voiceOverAudio;
        Until(() => Map._PauseMoving && !voice.IsPlaying());
        float stop = Map.Time;
        AskPuppy();
        Assert.True(voice.IsPlaying() && voice.audioSource!.time < 1);
        TapKeys("LEAF");
        Assert.True(Map.Time > stop);

        // A reading from the Bible silences the story, which goes on.
        voice.PauseAudio();
        Until(() => Map._PauseMoving);
        AskPuppy();
        Assert.True(voice.IsPlaying());
        Assert.InRange(voice.audioSource!.time, stop, Map.Time - 2);
    }

    [Fact]
    public void A_stop_that_is_solved_before_it_is_reached_does_not_wait()
    {
        OpenTask(AfterTheFlood);
        Type("LEAF");
        Until(() => Map._PauseMoving);
        Assert.True(Map.Time > 8);
    }
}
