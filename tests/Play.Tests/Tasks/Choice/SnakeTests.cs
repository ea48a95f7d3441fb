using Quendrix.Models.Results;
using Quendrix.TaskScripts;
using Quendrix.TaskScripts.SnakeGame;
using static Quendrix.TaskScripts.SnakeGame.Direction;

namespace Quendrix.Tests;

public class SnakeTests : PlayedTask
{
    const int SnakeTask = 13;

    static SnakeBoard Board => ((TaskSnakeScript)TaskScreen).Board;

    static void Swipe(Vec2 way) => Drag(ScreenMiddle, ScreenMiddle + way * 90, frames: 3);

    /// <summary>Lays each letter to the right of the head and swipes there, so that chance plays no part.</summary>
    static void Catch(string letters)
    {
        foreach (char letter in letters)
        {
            Board.Letters[(Board.Snake.Head.X + 1, Board.Snake.Head.Y)] = letter;
            Swipe(new(1, 0));
        }
    }

    static void FillBoard()
    {
        var cells = Enumerable.Range(0, Board.Columns * Board.Rows).Select(i => (i % Board.Columns, i / Board.Columns));
        foreach (var cell in cells.Except(Board.Snake.Body.Append(Board.Snake.Head))) Board.Letters[cell] = 'X';
    }

    [Fact]
    public void A_game_is_played_with_swipes_pays_what_was_collected_and_keeps_its_record()
    {
        OpenTask(SnakeTask);
        Board.Letters.Clear();
        Tap("Play");
        var start = Board.Snake.Head;
        Key("Up");
        Swipe(new(0, -1));
        Assert.Equal((start.X, start.Y - 1), Board.Snake.Head);
        AssertNotSolved();

        Catch("ARKD");
        Assert.Equal((1, 1, 7), (Board.WordsDone, Board.Collected, Board.Diamonds));
        Shot("snake-playing");
        FillBoard();
        Until(() => Board.IsOver);
        int diamonds = Board.Diamonds;
        Seconds(1);
        Shot("snake-over");
        Assert.True(Sees($"New record! {diamonds}"));
        AssertSolvedAndPaid(diamonds);

        Reopen();
        Assert.True(Sees($": {diamonds}"));
        var finished = TaskScreen;
        DonePanel.HideIfOpen();
        Seconds(1);
        Tap("Play");
        Until(() => !finished);
        WaitForTask(SnakeTask);
        AssertNotSolved();
        Assert.True(Sees($": {diamonds}"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void After_the_last_word_the_check_mark_or_the_way_home_ends_the_game_and_it_pays(bool isCheckMark)
    {
        ChangeTask(SnakeTask, task => task["data"]["answers"] = Json.Array([new Json { ["id"] = 1, ["text"] = "ARK" }]));
        OpenTask(SnakeTask);
        Board.Letters.Clear();
        Tap("Play");
        Catch("ARK");
        Board.Letters.Clear();
        AssertNotSolved();
        if (isCheckMark)
        {
            TapForward();
            Seconds(1);
            Shot("snake-checked");
            AssertSolvedAndPaid(diamonds: 6);
        }
        else LeaveLesson();
        Assert.Equal((TaskResult.Status.Done, (1, 6)), (Stored?.status, Earned));
    }

    [Fact]
    public void After_the_last_word_the_check_mark_ends_the_game_also_over_open_hints()
    {
        UseMainEdition();
        ChangeTask(8, task => task["data"]["answers"] = Json.Array([new Json { ["id"] = 1, ["text"] = "ARK" }]));
        OpenTask(8, lesson: 7);
        Tap("Play");
        Board.Letters.Clear();
        Catch("ARK");
        Board.Letters.Clear();
        LookAtBar();
        Tap("btn1");
        Assert.True(HintsPanel.Instance.IsPanelShown);
        TapForward();
        AssertSolvedAndPaid(diamonds: 6);
    }

    [Theory]
    [InlineData("AR", 2, 2, SnakeBoard.Meal.Letter)]
    [InlineData("ARK", 0, 6, SnakeBoard.Meal.Word)]
    [InlineData("X", 0, 1, SnakeBoard.Meal.Letter)]
    [InlineData("AX", 0, 2, SnakeBoard.Meal.WrongLetter)]
    [InlineData("ARA", 1, 3, SnakeBoard.Meal.Letter)]
    public void Letters_count_in_the_order_of_the_word(string eaten, int collected, int diamonds, SnakeBoard.Meal last)
    {
        var board = new SnakeBoard(6, 6, ["ARK", "DOVE"], "XYZ");
        var meals = eaten.Select(letter =>
        {
            board.Letters[(board.Snake.Head.X + 1, board.Snake.Head.Y)] = letter;
            return board.Step();
        }).ToArray();
        Assert.Equal((collected, diamonds, last), (board.Collected, board.Diamonds, meals[^1]));
        Assert.Contains(board.Word[collected], board.Letters.Values);
    }

    [Fact]
    public void At_a_wall_the_snake_turns_to_its_right()
    {
        var snake = new Snake(6, 6);
        for (int i = 0; i < 5; i++) Assert.True(snake.Move());
        Assert.Equal(((5, 4), S), (snake.Head, snake.Heading));
        Assert.False(snake.Turn(E) || snake.Turn(N));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_tail_may_be_entered_unless_the_snake_grows_in_that_step(bool grows)
    {
        var snake = new Snake(6, 6);
        foreach (var way in new[] { E, S, W })
        {
            snake.Eat('A');
            snake.Turn(way);
            snake.Move();
        }
        if (grows) snake.Eat('B');
        Assert.True(snake.Turn(N));
        Assert.Equal(!grows, snake.Move());
    }

    [Fact]
    public void Games_end_and_at_most_three_bombs_each_take_half_of_the_body()
    {
        int allBombs = 0;
        for (int seed = 0; seed < 40; seed++)
        {
            Chance.Seed(seed);
            var board = new SnakeBoard(6, 6, ["ARK"], "ARK");
            int bombs = 0;
            for (int step = 0; step < 20000 && !board.IsOver; step++)
            {
                int length = board.Snake.Body.Count;
                board.Snake.Turn((Direction)Chance.Range(1, 5));
                if (board.Step() != SnakeBoard.Meal.Bomb) continue;
                bombs++;
                Assert.InRange(board.Snake.Body.Count, length / 2, length / 2 + 1);
            }
            Assert.True(board.IsOver && bombs <= 3);
            allBombs += bombs;
        }
        Assert.True(allBombs > 0);
    }
}
