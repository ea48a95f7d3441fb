using Quendrix.Models.Results;

namespace Quendrix.Tests;

public class LetterPictureTests : PlayedTask
{
    const int FirstLetter = 39, MatchLetters = 24;

    static SceneObject[] Named(string name) => [.. TaskScreen.Object.SelfAndBelow().Where(o => o.Name == name)];

    static void Drag(SceneObject from, SceneObject to) => Drag(At(from), At(to), then: 40);

    void Spell(string text) => ChangeTask(FirstLetter, task => task["data"]["chars"] = Json.Array(text.Select(c => new Json
    {
        ["letter"] = $"{c}",
        ["kind"] = c switch { '\n' => "newline", ' ' => "space", '-' => "hyphen", _ => "letter" },
    })));

    [Fact]
    public void Letters_go_to_their_pictures_and_pictures_to_their_letters()
    {
        Spell("G-O\nA D");
        OpenTask(FirstLetter);
        Drag(Named("letter_G")[0], Named("pic_D")[0]);
        Assert.Equal(0, TaskScreen.SelectedAnswCount);
        Drag(Named("letter_G")[0], Named("pic_G")[0]);
        Press(At("pic_O"));
        MoveTo(At("letter_O"), frames: 20);
        Shot("first-letter-zoom");
        Release();
        Reopen();
        Assert.Equal(["G_O", "__"], ((TaskFirstLetterResult)Stored!).words!);
        Assert.Equal(At("pic_O"), At("letter_O"));

        var cube = At("letter_A");
        Tap(cube);
        Tap(cube, then: 28);
        Assert.Equal(At("pic_A").X, At("letter_A").X, tolerance: 2);
        Seconds(1);
        AssertNotSolved();
        foreach (char letter in "AD") Drag(Named($"letter_{letter}")[0], Named($"pic_{letter}")[0]);
        AssertSolvedAndPaid(diamonds: 5);
        Assert.Equal(TaskModel.AnswerStarsCount, TaskScreen.SelectedAnswCount);
    }

    [Fact]
    public void A_letter_dropped_on_a_filled_picture_goes_on_to_the_open_one()
    {
        Spell("AA");
        OpenTask(FirstLetter);
        foreach (var cube in Named("letter_A")) Drag(cube, Named("pic_A")[0]);
        AssertSolvedAndPaid(diamonds: 5);
        Assert.Equivalent(Named("pic_A").Select(card => MathF.Round(At(card).X)), Named("letter_A").Select(cube => MathF.Round(At(cube).X)));
        Reopen();
        Assert.Equal((TaskResult.Status.Done, 2), (TaskScreen.CurrStatus, TaskScreen.SelectedAnswCount));
    }

    [Fact]
    public void A_sticker_pushes_a_wrong_one_home_and_is_found_in_its_place_after_a_restart()
    {
        const int dove = 0, lion = 1, camel = 2;
        static void Stick(int sticker, int row) => Drag(Named("Sticker")[sticker], Named("Placeholder")[row]);
        OpenTask(MatchLetters);
        var home = At(Named("Sticker")[dove]);
        Stick(dove, 0);
        Stick(lion, 0);
        Assert.Equal(home, At(Named("Sticker")[dove]));
        Stick(camel, 2);
        Stick(dove, 1);
        AssertNotSolved();

        Reopen();
        Assert.Equal(At(Named("Placeholder")[2]), At(Named("Sticker")[camel]));
        Shot("match-letters");
        Stick(camel, 1);
        Stick(dove, 2);
        AssertSolvedAndPaid(diamonds: 0);
    }
}
