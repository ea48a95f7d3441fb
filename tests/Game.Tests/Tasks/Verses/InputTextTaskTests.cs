using Quendrix.Models.Results;

namespace Quendrix.Tests;

public class InputTextTaskTests : PlayedTask
{
    const int InputText = 50;

    [Fact]
    public void Ten_characters_are_kept_and_more_solve_it_and_none_reach_the_log()
    {
        OpenTask(InputText);
        Shot("input-empty");
        // The first letter opens the page.
        Type("For Zebedy");
        LeaveLesson();
        Assert.Equal("For Zebedy", ((TaskInputTextResult)Stored!).text);
        Reopen();
        AssertNotSolved();

        Tap("QenInputText");
        Type(", my cat, and for the sunshine");
        Seconds(3);
        Shot("input-written");
        Game.ResetLastLessonId();
        Kill();
        OpenTask(InputText);
        AssertNotSolved();
        TapForward();
        AssertSolvedAndPaid(TaskModel.additionalPoints);
        Assert.Equal("For Zebedy, my cat, and for the sunshine", ((TaskInputTextResult)Stored!).text);
        Assert.DoesNotContain(Lines, line => line.Text.Contains("Zebedy"));
    }
}
