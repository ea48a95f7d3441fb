namespace Quendrix.Tests;

/// <summary>A file that ships with the game was cut in half: by a bad disk, or a package that didn't arrive whole.</summary>
public sealed class DamagedGameTests : GameTest
{
    readonly string folder = CreateFolder();

    public override void Dispose()
    {
        base.Dispose();
        Assets.RemoveFolder(folder);
        Directory.Delete(folder, recursive: true);
    }

    void Start(string edition, string damaged)
    {
        var text = Assets.Text("Preloaded" + damaged)!;
        var file = Path.Join(folder, "Preloaded" + damaged);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text[..(text.Length / 2)]);
        Assets.AddFolder(folder);
        Open($$"""{ "edition": "{{edition}}" }""");
        Camera.CreateMain();
        Main.Begin();
        Until(() => QuendrixController.mainScript.didMainStartCompletedWithHome);
        QuendrixController.mainScript.EndWizard();
        Seconds(1);
    }

    [Theory]
    [InlineData("partner", 5), InlineData("main", 5), InlineData("partner", 901), InlineData("main", 901)]
    public void A_damaged_lesson_costs_only_itself(string edition, int number)
    {
        Start(edition, $"/lessons/json/en-gb/lesson-{number}.json");
        Assert.Equal([number], from lesson in Lesson.lessons where !lesson.IsDownloaded select lesson.number);
        Assert.True(Sees("In the beginning"));
    }

    [Theory]
    [InlineData("partner", "/api/vornelia/v6/lessons/en-gb/level1.json"), InlineData("main", "/api/v6/lessons/en-gb/level1.json")]
    public void Without_the_list_of_lessons_the_game_asks_to_be_installed_again(string edition, string list)
    {
        Start(edition, list);
        Assert.True(Sees("Please install it again"));
    }
}
