using Quendrix.Models.Results;
using Quendrix.TaskScripts;

namespace Quendrix.Tests;

/// <summary>A verse that is too long for one grid is played on several.</summary>
public class LongVerseTests : PlayedTask
{
    const int SeaBattle = 42, Arrows = 43;
    const string Verse = "[John 3:16] For God so loved the world, that he gave his only begotten Son, that whosoever believeth in him "
        + "should not perish, but have everlasting life.";

    static SceneObject[] Cells(string name) =>
        [.. TaskScreen.Object.GetAllBelow<ItemAnim>().Select(item => item.Object).Where(cell => cell.Name.StartsWith(name))];

    static string Letters(string name) => string.Concat(Cells(name).Select(cell => cell.Get<ItemAnim>()!.text));

    [Theory, InlineData(SeaBattle, "gridLetter", 0.6f), InlineData(Arrows, "coloredLetters", 0.44f)]
    public void Cells_stay_large_and_the_second_grid_is_found_again_after_a_crash(int taskId, string cell, float smallestScale)
    {
        ChangeTask(taskId, task => task["data"]["verse"] = Verse);
        OpenTask(taskId);
        Shot($"long-{taskId}-1");
        string first = Letters(cell);
        Assert.True(Cells(cell)[0].LocalScale.X >= smallestScale);
        LetHandPlay(() => Letters(cell) != first);
        Seconds(2);
        Shot($"long-{taskId}-2");
        var half = (Letters(cell), TaskScreen.SelectedAnswCount);
        AssertNotSolved();

        Game.ResetLastLessonId();
        Kill();
        OpenTask(taskId);
        Assert.Equal(half, (Letters(cell), TaskScreen.SelectedAnswCount));
        PlayToTheEnd();
        Reopen();
        Assert.Equal((TaskResult.Status.Done, TaskModel.AnswerStarsCount), (TaskScreen.CurrStatus, TaskScreen.SelectedAnswCount));
        Assert.Empty(Exceptions);
    }

    [Fact]
    public void A_board_of_a_sea_battle_never_holds_only_given_letters()
    {
        var rounds = new SeaRounds($"[{string.Join(' ', Enumerable.Repeat("given", 50))}] asked [and given again]");
        Assert.True(rounds.IsLast);
    }
}
