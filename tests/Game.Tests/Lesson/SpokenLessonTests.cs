using Quendrix.Models.Results;
using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

/// <summary>Whole lessons, as the family's edition ships them, with a child who can't read.</summary>
public class SpokenLessonTests : PlayedTask
{
    [Fact]
    public void The_first_lesson_is_heard_up_to_its_result_and_so_is_its_bonus_task()
    {
        const int Puzzle = 10;
        ListenAndPlay(lesson: 1, [20, 1, 7, 8, 9, 6]);
        Assert.Equal(6, Earned.Stars);

        OpenTask(Puzzle, lesson: 1);
        UntilHeard(Puzzle);
        PlayToTheEnd();
        TapForward();
        Until(() => LessonResult.currentLessonResult!.isBonusTaskDone);
        Assert.Empty(Exceptions);
    }

    /// <summary>The second task is a speech bubble and the last one a page of text.</summary>
    [Fact]
    public void A_lesson_with_screens_that_have_nothing_to_solve_is_heard_up_to_its_result() => ListenAndPlay(lesson: 9, [1, 2, 3, 4, 5, 10]);

    [Theory, InlineData(2), InlineData(10)]
    public void On_a_page_without_answers_the_hand_shows_the_arrow_when_all_was_said(int page)
    {
        OpenTask(page, lesson: 9);
        UntilHeard(page);
        Until(() => HandHelper.isAnimation);
        Assert.False(voiceOverAudio.IsPlaying());
    }

    [Fact]
    public void The_hint_button_says_the_question_again()
    {
        const int Drop = 7;
        OpenTask(Drop, lesson: 2);
        UntilHeard(Drop);
        Until(() => !voiceOverAudio.IsPlaying(), atMost: 15);
        Tap(_NavigationBar!.HintButtonScrt!.Object);
        Until(() => voiceOverAudio.IsPlaying(), atMost: 1);
        Assert.InRange(voiceOverAudio.audioSource!.time, 0, 1);
    }

    void ListenAndPlay(int lesson, int[] tasks)
    {
        StartGame();
        Settings.SetFlag("cant_read", true);
        OpenTask(tasks[0], lesson);
        foreach (int task in tasks)
        {
            WaitForTask(task);
            UntilHeard(task);
            if (TaskModel.points > 0) PlayToTheEnd();
            Shot($"lesson-{lesson}-{task}");
            for (int tries = 0; tries < 10 && _LessonScene!.GetCurrentTaskScript()?.CurrentTask?.taskId == task; tries++)
            {
                TapForward();
                Seconds(1);
            }
        }
        Until("Bonus Menu");
        Shot($"lesson-{lesson}-result");
        Assert.Empty(Exceptions);
    }

    static void UntilHeard(int task) => Until(() => voiceOverAudio.IsPlaying(), atMost: 5, $"the voice of task {task}");
}
