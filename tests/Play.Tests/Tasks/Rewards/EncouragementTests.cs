using Quendrix.Models.Tasks;
using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

public class EncouragementTests : PlayedTask
{
    const int Quiz = 1, TwoToFind = 2, Feelings = 22, Jigsaw = 38, Writing = 51, Colouring = 69;

    static (string Text, string Key, bool IsGirl) Next(bool isSad, bool isGirl) =>
        (EncourageData.GetNextEncouragementN(isSad, ref isGirl, TaskScreen, out string key), key, isGirl);

    static string Spoken() => voiceOver4Answers.IsPlaying() ? Path.GetFileName(voiceOver4Answers.audioSource!.Url!) : "";

    [Fact]
    public void Each_occasion_takes_its_sentences_in_turn_and_the_other_child_speaks_a_missing_one()
    {
        UseMainEdition();
        OpenTask(Quiz);
        Assert.Equal(("Well done!", "{g}[done]1", true), Next(isSad: false, isGirl: true));
        Assert.Equal("[n_done]1", Next(isSad: true, isGirl: false).Key);
        EncourageData.taskD!.dummyAudios.Remove("{g}[done]2");
        Assert.True(Next(isSad: false, isGirl: true) is (_, "[done]2", false));

        TaskScreen.StartSequence(EncourageData.PlayNextEncourageIe("[done]2"));
        Until(voiceOver4Answers.IsPlaying);
    }

    [Fact]
    public void In_a_finished_lesson_only_right_answers_are_praised()
    {
        UseMainEdition();
        ChangeLesson(lesson =>
        {
            foreach (var task in lesson["tasks"].Items) task["points"] = task["id"].AsInt() == Quiz ? 1 : 0;
        });
        OpenTask(Quiz);
        PlayToTheEnd();
        Assert.Equal("[done-lesson]1", Next(isSad: false, isGirl: false).Key);
        Assert.Equal("[n_done]1", Next(isSad: true, isGirl: false).Key);
    }

    [Theory]
    [InlineData(Feelings, "[need_answer]1")]
    [InlineData(Writing, "[n_done-text]1")]
    public void What_has_no_right_answer_is_not_called_wrong(int task, string expected)
    {
        OpenTask(task);
        Assert.Equal(expected, Next(isSad: true, isGirl: false).Key);
    }

    /// <summary>It may be sad or unkind, and "Well done!" is no reply to that.</summary>
    [Fact]
    public void What_was_written_is_thanked_for_also_near_the_end_of_a_lesson()
    {
        int[] counted = [Quiz, TwoToFind, Jigsaw, Writing];
        ChangeLesson(lesson =>
        {
            foreach (var task in lesson["tasks"].Items) task["points"] = counted.Contains(task["id"].AsInt()) ? 1 : 0;
        });
        foreach (int task in counted[..^1])
        {
            OpenTask(task);
            PlayToTheEnd();
        }
        Assert.StartsWith("[near_end]", Next(isSad: false, isGirl: false).Key);
        OpenTask(Writing);
        Assert.Equal(("Thank you!", "[any_answer]1", false), Next(isSad: false, isGirl: false));
    }

    [Fact]
    public void A_page_that_is_half_coloured_is_praised_in_turn_whatever_is_praised_between()
    {
        OpenTask(Colouring);
        TaskScreen.completionInPercent = 50;
        foreach (string key in (string[])["[praise]1", "[praise]2", "[praise]1"])
        {
            Assert.Equal(key, Next(isSad: false, isGirl: false).Key);
            TaskScreen.StartSequence(EncourageData.Praise());
        }
    }

    [Theory]
    [InlineData(1, 2, 0, "[need_answer]")]     // a word search
    [InlineData(2, 8, 0, "[need_answer]")]     // memory cards
    [InlineData(5, 8, 0, "[need_answer]")]     // code wheels
    [InlineData(4, 9, 0, "[need_answer]")]     // gaps that send wrong words back
    [InlineData(4, 9, 3, "[n_done]")]          // gaps that keep them
    [InlineData(3, 11, 0, "[n_done]")]         // stickers, which stay on wrong names
    public void Who_has_found_something_is_called_wrong_only_where_mistakes_count(int lesson, int task, int level, string expected)
    {
        StartGame();
        Settings.LevelOfDifficulty = level;
        OpenTask(task, lesson);
        Assert.Equal("[n_done]1", Next(isSad: true, isGirl: false).Key);
        LetHandPlay(() => TaskScreen.SelectedAnswCount > 0);
        Assert.StartsWith(expected, Next(isSad: true, isGirl: false).Key);
    }

    [Fact]
    public void The_first_piece_that_lies_right_in_a_jigsaw_is_a_good_start()
    {
        OpenTask(Jigsaw);
        Assert.Equal("[n_done]1", Next(isSad: true, isGirl: false).Key);
        LetHandPlay(() => TaskScreen.IsWellBegun);
        Assert.Equal("[need_answer]1", Next(isSad: true, isGirl: false).Key);
    }

    [Fact]
    public void The_first_painted_letter_of_a_word_is_a_good_start()
    {
        OpenTask(10, lesson: 3);
        Tap(TaskScreen.Object.SelfAndBelow().First(o => o.Name.StartsWith("ink_Letter")), then: 10);
        Assert.Equal(0, TaskScreen.SelectedAnswCount);
        Assert.StartsWith("[need_answer]", Next(isSad: true, isGirl: false).Key);
    }

    [Fact]
    public void A_start_is_good_only_while_all_that_is_chosen_is_right()
    {
        OpenTask(TwoToFind);
        foreach (var (choice, reply) in new[] { ("Camel", "Not quite. Try again!"), ("Dove", "Good start! Can you find another one?") })
        {
            Tap(choice);
            TapForward();
            Until(reply);
            Until(() => !_LessonNavigation!.IsShowingReward);
            DonePanel.HideIfOpen();
            Seconds(2);
        }
    }

    [Fact]
    public void The_own_recording_of_a_task_praises_only_its_solution()
    {
        OpenTask(Quiz);
        Tap("Jonah");
        TapForward();
        Until(() => Spoken() != "");
        Assert.NotEqual(TaskModel.encourageVoiceOverPath, Spoken());

        DonePanel.HideIfOpen();
        Seconds(1);
        Tap("Noah");
        Until(() => Spoken() == TaskModel.encourageVoiceOverPath);

        Until(() => Spoken() == "");
        _LessonNavigation!.ShowReplayDialog(_LessonScene!.lesson!.currentTaskIdx);
        Until(() => Spoken() != "");
        Assert.NotEqual(TaskModel.encourageVoiceOverPath, Spoken());
    }

    [Fact]
    public void Escape_ends_the_spoken_question_whether_to_play_again()
    {
        OpenTask(Quiz);
        _LessonNavigation!.ShowReplayDialog(_LessonScene!.lesson!.currentTaskIdx);
        Until(() => Spoken() != "");
        Key("Escape");
        Assert.True(!DialogM.isShown() && Spoken() == "");
    }

    [Fact]
    public void The_question_goes_on_when_the_reply_to_a_wrong_answer_has_been_said()
    {
        const int davidAndGoliath = 5, trueOrNot = 7;
        UseMainEdition();
        OpenTask(trueOrNot, davidAndGoliath);
        Tap(TaskScreen.Object.GetBelow<ToggleS>()!.Object);
        TapForward();
        Until(() => DonePanel.IsAskingAgain && Spoken() != "");
        Tap(new Vec2(270, 900));
        Assert.True(Spoken() != "" && !voiceOverAudio.IsPlaying());
        Until(() => Spoken() == "");
        Frames(2);
        Assert.True(voiceOverAudio.IsPlaying());
    }

    [Fact]
    public void The_rest_of_an_answered_question_is_not_spoken_after_the_praise()
    {
        const int davidAndGoliath = 5, whyWasHeBrave = 4;
        OpenTask(whyWasHeBrave, davidAndGoliath);
        Until(voiceOverAudio.IsPlaying);
        Tap("God was with him.");
        Until(() => DonePanel.IsOpen);
        Seconds(3);
        Assert.False(voiceOverAudio.IsPlaying());
    }

    [Fact]
    public void The_old_form_plays_a_frame_of_one_recording_that_outlives_the_lesson()
    {
        UseMainEdition();
        OpenTask(Quiz);
        TaskModel.encourageVoiceOverPath = "";
        var files = EncourageData.taskD!;
        static storyImage Sentence(string key, string text, float z) => new() { key = key, textContent = text, position = new(0, 0, z) };
        files.lesson.tasks = [new TaskAnimatedStory
        {
            taskId = 1,
            voiceoverAudioPath = files.lesson.audiosPath + files.dummyAudios["[done]1"],
            storyImages = [Sentence("[scs]b", "Second", 1), Sentence("[scs]a", "First", 2), Sentence("[sad]a", "Again", 0)],
            FramesData = [new() { phraseText = "[scs]a", start_timestamp = 0.2f, end_timestamp = 0.5f }],
        }];
        EncourageData.ResetEncourageData();
        EncourageData.SetAudioData(files.lesson, 1);
        Until(() => voiceoOver4Encouragement.audioSource != null);

        bool isGirl = true;
        Assert.Equal("First", EncourageData.GetNextEncouragement(false, ref isGirl, TaskScreen, out var keys));
        Assert.Equal(("[scs]a", false), (Assert.Single(keys), isGirl));
        TaskScreen.StartSequence(EncourageData.PlayNextEncouragementIe(keys));
        Until(voiceoOver4Encouragement.IsPlaying);
        Assert.InRange(voiceoOver4Encouragement.audioSource!.time, 0.19f, 0.3f);
        Seconds(0.4);
        Assert.False(voiceoOver4Encouragement.IsPlaying());

        Assert.Equal("Again", EncourageData.GetNextEncouragement(true, ref isGirl, TaskScreen, out keys));
        Assert.Equal(["[g][sad]a", "[g][sad][mc]a"], keys);
        LeaveLesson();
        Assert.NotNull(voiceoOver4Encouragement.audioSource?.clip);
        EncourageData.ResetEncourageData();
        Assert.Null(voiceoOver4Encouragement.audioSource);
    }
}
