using Quendrix.Models.Results;
using Quendrix.TaskScripts;

namespace Quendrix.Tests;

public class SeaBattleTests : PlayedTask
{
    const int SeaBattle = 42, Letters = 30;

    static WheelAiming Wheel(string name) => TaskScreen.Object.GetAllBelow<WheelAiming>().Single(wheel => wheel.Object.Find("WheelAdj/" + name));
    static string Reading(string wheel) => TextUtils.RemoveTags(Wheel(wheel).strSelected);
    static SceneObject Aim => TaskScreen.Object.Find("aim")!;

    static SceneObject Cell(string column, string row) =>
        TaskScreen.Object.GetAllBelow<ItemAnim>().Single(cell => (cell.tag2, cell.tag1) == (column, row)).Object;

    static SceneObject HelpedCell => Reading("HelpAdj").Split('(', ',', ')') is var parts ? Cell(parts[1], parts[2]) : null!;

    static void Fire(int then = 110) => Tap("FireButton", then);

    [Fact]
    public void A_finger_misses_then_follows_the_help_wheel_and_the_opponents_letter_earns_nothing()
    {
        OpenTask(SeaBattle);
        Fire(then: 45);
        Until("WaterSplash");
        Frames(15);
        Shot("sea-miss");
        Seconds(25);
        Assert.Equal(0, TaskScreen.SelectedAnswCount);

        Drag(At(Aim), At(HelpedCell), then: 30);
        Fire(then: 20);
        Shot("sea-shot");
        Seconds(12);
        Shot("sea-countdown");
        Assert.Equal(1, TaskScreen.SelectedAnswCount);
        Until(() => TaskScreen.SelectedAnswCount == 2, atMost: 12);
        AssertNotSolved();

        // The help wheel may name the opponent's letter: then a shot at it splashes, and the wheel is turned on by hand.
        for (int shots = 0; TaskScreen.CurrStatus != TaskResult.Status.Done && shots < 2 * Letters; shots++)
        {
            if (HelpedCell.LocalEulerAngles.X != 0) Tap(At(Wheel("HelpAdj").Object) + new Vec2(170, 0), then: 40);
            Tap(HelpedCell);
            Fire();
        }
        Shot("sea-solved");
        AssertSolvedAndPaid(5 * (Letters - 1) + TaskModel.additionalPoints);
        Assert.Equal(TaskModel.AnswerStarsCount, Stored!.selectedAnswCount);
    }

    [Fact]
    public void The_aim_and_the_wheels_of_rows_and_columns_follow_each_other()
    {
        OpenTask(SeaBattle);
        Tap(Cell("2", "3"), then: 40);
        Assert.Equal(("2", "3"), (Reading("CoorGAdj"), Reading("CoorVAdj")));
        Tap(At(Wheel("CoorGAdj").Object) + new Vec2(35, 0), then: 60);
        Assert.Equal(At(Cell("3", "3")), At(Aim));
        Drag(At(Aim), At("FireButton"), then: 60);
        Assert.Equal(At(Cell("3", "3")), At(Aim));
    }

    [Fact]
    public void The_help_wheel_can_be_read_after_it_turned()
    {
        OpenTask(SeaBattle);
        for (int turns = 0; turns < 6; turns++) Tap(At(Wheel("HelpAdj").Object) + new Vec2(170, 0), then: 40);
        var texts = Wheel("HelpAdj").Object.GetAllBelow<UiText>().Where(text => text.Object.Name is "letter" or "number").ToList();
        Assert.NotEmpty(texts);
        Assert.All(texts, text => Assert.Equal(Vec3.Zero, text.Object.LocalEulerAngles));
    }

    [Theory]
    [InlineData("_E___E", "_E___E")]
    [InlineData("WE______S_E_", "WE_SE_")]
    [InlineData("99;x", "______")]
    public void A_stored_board_of_another_shape_keeps_its_letters(string stored, string restored)
    {
        const string verse = "WE SEE";
        var board = new SeaBoard(verse, verse.Select(c => c == ' ' ? SeaBoard.Kind.NoLetter : SeaBoard.Kind.Hidden), columns: 3);
        board.Read(stored);
        Assert.Equal(restored, board.Write());
    }
}
