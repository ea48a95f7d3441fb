using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

/// <summary>The lesson with screens that have nothing to solve: a speech bubble, and a page of text at its end.</summary>
public class LostSheepLessonTests : PlayedTask
{
    const int Story = 1, Bubble = 2, LastPage = 10;

    [Fact]
    public void A_child_who_cannot_read_hears_the_bubble_and_the_last_page_and_reaches_the_result()
    {
        StartGame();
        Settings.SetFlag("cant_read", true);
        OpenTask(Story, lesson: 9);
        foreach (int task in new[] { Story, Bubble, 3, 4, 5, LastPage })
        {
            bool IsShown() => _LessonScene!.GetCurrentTaskScript()?.CurrentTask?.taskId == task;
            Until(() => IsShown() && voiceOverAudio.IsPlaying(), atMost: 10, $"the voice of task {task}");
            Seconds(1);
            Shot($"lost-sheep-{task}");
            if (task is not (Bubble or LastPage)) PlayToTheEnd();
            for (int tries = 0; tries < 10 && IsShown(); tries++)
            {
                TapForward();
                Seconds(1);
            }
        }
        Until("Bonus Menu");
        Shot("lost-sheep-result");
        Assert.Empty(Exceptions);
    }
}
