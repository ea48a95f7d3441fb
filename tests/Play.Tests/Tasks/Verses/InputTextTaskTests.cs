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

    [Fact]
    public void Who_wrote_too_little_is_asked_for_more_and_goes_on_writing()
    {
        OpenTask(InputText);
        Tap("QenInputText");
        Type("Help me");
        TapForward();
        Until("write a little more");
        Seconds(3);
        Assert.False(HandHelper.isAnimation, "The hand leads away from the task");
        Shot("input-little");
        Type(" now");
        Seconds(2);
        Shot("input-more");
        Type(", God");
        Seconds(1);
        TapForward();
        AssertSolvedAndPaid(TaskModel.additionalPoints);
        Assert.Equal("Help me now, God", ((TaskInputTextResult)Stored!).text);
    }
}
