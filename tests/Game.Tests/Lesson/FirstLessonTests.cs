using Quendrix.Models.Results;
using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

/// <summary>The lesson that every child plays first, as the family's edition ships it.</summary>
public class FirstLessonTests : PlayedTask
{
    const int Story = 20, Puzzle = 10;

    [Fact]
    public void A_child_who_cannot_read_hears_every_task_and_reaches_the_result()
    {
        StartGame();
        Settings.SetFlag("cant_read", true);
        OpenTask(Story, lesson: 1);
        foreach (int task in new[] { Story, 1, 7, 8, 9, 6 })
        {
            WaitForTask(task);
            Until(() => voiceOverAudio.IsPlaying(), atMost: 5, $"the voice of task {task}");
            PlayToTheEnd();
            Shot($"first-lesson-{task}");
            for (int tries = 0; tries < 10 && _LessonScene!.GetCurrentTaskScript()?.CurrentTask?.taskId == task; tries++)
            {
                TapForward();
                Seconds(1);
            }
        }
        Until("Bonus Menu");
        Shot("first-lesson-result");
        Assert.Equal(6, Earned.Stars);

        OpenTask(Puzzle, lesson: 1);
        Until(() => voiceOverAudio.IsPlaying(), atMost: 5, "the voice of the bonus task");
        PlayToTheEnd();
        TapForward();
        Until(() => LessonResult.currentLessonResult!.isBonusTaskDone);
        Assert.Empty(Exceptions);
    }
}
