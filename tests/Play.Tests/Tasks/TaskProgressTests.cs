using Quendrix.Models.Results;

namespace Quendrix.Tests;

public class TaskProgressTests : PlayedTask
{
    [Theory]
    [InlineData(12, "drop")]
    [InlineData(28, "crossword")]
    [InlineData(29, "word search")]
    [InlineData(31, "hidden text")]
    [InlineData(33, "letters")]
    [InlineData(34, "verse")]
    [InlineData(37, "lock")]
    [InlineData(38, "jigsaw")]
    public void The_first_answer_is_on_the_disk_long_before_the_task_is_solved(int taskId, string view)
    {
        OpenTask(taskId);
        LetHandPlay(() => TaskScreen.isCorrectAllAnswers
            || Stored is { selectedAnswCount: > 0 } or TaskUnjumbleResult { words: [_, _, ..] } or TaskUnjumbleResult { verse: not (null or "") });
        Assert.False(TaskScreen.isCorrectAllAnswers, $"{view} saved nothing on the way");
    }
}
