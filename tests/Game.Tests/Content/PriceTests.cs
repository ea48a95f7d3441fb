using System.Runtime.CompilerServices;

namespace Quendrix.Tests;

/// <summary>
/// Lessons and songs are bought with the diamonds that lessons pay. What the automatic test earned in each one stands beside the
/// prices in the catalogue.
/// </summary>
public class PriceTests : GameTest
{
    const int Albums = 800;

    static readonly string folder = Path.Join(Path.GetDirectoryName(ThisFile()), "../../../assets/lessons");
    static readonly Json catalogue = Json.Parse(File.ReadAllText(Path.Join(folder, "catalogue.json")));

    /// <summary>The lessons in the order of the home screen.</summary>
    static readonly Json[] path = [.. catalogue["groups"].Items.SelectMany(group => group["lesson_ids"].EachInt()).Where(number => number < Albums)
        .Select(number => catalogue["lessons"].Items.Single(lesson => lesson["number"].AsInt() == number))];

    static string ThisFile([CallerFilePath] string file = "") => file;

    static string Name(Json lesson) => lesson["folder"].AsText();

    static int PaidBy(Json lesson, int level) => lesson["earns"][level].AsInt() + QuendrixController.additionalScoreOnOpenLesson;

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Who_has_finished_the_open_lessons_can_buy_the_next_one_at_once_or_after_a_present(int level)
    {
        int diamonds = 0, last = 0;
        foreach (var lesson in path)
        {
            int price = lesson["price"].AsInt();
            Assert.True(price >= last, $"{Name(lesson)} costs less than the lesson before it");
            Assert.True(price <= diamonds, $"{Name(lesson)} costs {price}, and the lessons before it leave {diamonds}");
            Assert.True(price <= Features.welcomeback_reward, $"{Name(lesson)} costs more than a daily present brings to a child that spent all");
            (diamonds, last) = (diamonds + PaidBy(lesson, level) - price, price);
        }
    }

    /// <summary>In the edition without prices for lessons.</summary>
    [Fact]
    public void After_each_of_the_first_five_lessons_a_song_a_story_or_a_film_can_be_bought()
    {
        var music = Json.Parse(File.ReadAllText(Path.Join(folder, "music", "en-gb.json")));
        int[] prices = [.. from task in music["tasks"].Items
                           where task["points"].AsInt() > 0
                           from card in task["data"]["answers"].Items
                           where card["sound_mp3"].AsText() != music["bg_audio"]["mp3"].AsText()
                           select card["price"].AsInt(task["points"].AsInt())];
        Assert.Equal(prices.Order().Distinct(), prices);
        int diamonds = 0;
        foreach (var (lesson, price) in path.Zip(prices))
            Assert.True((diamonds += PaidBy(lesson, level: 0) - price) >= 0, $"After {Name(lesson)} a child can't pay {price}");
    }

    /// <summary>
    /// After a change, "earns" gets what "tests/autotest.sh --lesson N --level L" counts at the levels 0 to 3, and "earns_for" the
    /// mark that this test expects.
    /// </summary>
    [Fact]
    public void The_diamonds_of_each_lesson_were_counted_with_its_present_tasks() =>
        Assert.Equal(path.Select(lesson => $"{Name(lesson)} {MarkOf(lesson)}"), path.Select(lesson => $"{Name(lesson)} {lesson["earns_for"].AsText()}"));

    /// <summary>Another one for other tasks, points or levels.</summary>
    static string MarkOf(Json lesson)
    {
        string[] keys = ["id", "type", "points", "additional_points", "tags", "group_task_id"];
        var tasks = Json.Parse(File.ReadAllText(Path.Join(folder, Name(lesson), "en-gb.json")))["tasks"].Items.Select(task =>
            string.Join(' ', keys.Select(key => task[key]).Append(task["data"]["view"]).Append(task["data"]["unjumble"])));
        return TextUtils.CreateHashMD5(string.Join('\n', tasks))[..8];
    }
}
