using System.Text;

namespace Quendrix.Tests;

public class DeepLinkTests
{
    static readonly (string, string)[] languages = [("en", "en-us"), ("gb", "en-gb"), ("ru", "ru-ru"), ("ua", "uk-ua")];
    static readonly int[] levels = [0, 1, 4];

    [Theory]
    [InlineData("#", "")]
    [InlineData("#///", "")]
    [InlineData("#/ru-ru/level1/105/1099", "ru level=0 lessons=105 task=1099")]
    [InlineData("#/ru-ru//414/6029", "ru lessons=414 task=6029")]
    [InlineData("#/gb/level/12/34", "gb lessons=12 task=34")]
    [InlineData("#///12/34", "lessons=12 task=34")]
    [InlineData("#/ru-ru/levelA", "ru level=4")]
    [InlineData("#stage/uk-ua/level2/97/1271?file_ts=3", "Staging ua level=1 lessons=97 task=1271 ts=3")]
    [InlineData("#prod/en-us", "Production en")]
    [InlineData("#lessons.example.org/", "Temp(lessons.example.org)")]
    [InlineData("#///N,12,13,", "new lessons=12,13")]
    [InlineData("#///12,13,12,-4", "lessons=12,13")]
    [InlineData("#//level3/12", "lessons=12 !level")]
    [InlineData("#/xx-yy/level9/1x/?since=3", "lessons=0 !ts !language !level !lessonId !taskId")]
    [InlineData("#//second/12/3/%%%", "lessons=12 task=3 !levelExc !descripText")]
    public void Each_part_is_read_for_itself(string text, string expected) =>
        Assert.Equal(expected, Describe(DeepLink.Parse(text, isFromOutside: false, languages, levels)));

    [Fact]
    public void Nobody_outside_names_a_host()
    {
        var link = DeepLink.Parse("#lessons.example.org/ru-ru//12", isFromOutside: true, languages, levels);
        Assert.Equal("ru lessons=12", Describe(link));
        Assert.Equal("", link.Host);
    }

    [Fact]
    public void A_description_may_be_any_text()
    {
        const string words = "Новый урок??>>: ура!"; // with a "/" in its code
        var code = Convert.ToBase64String(Encoding.UTF8.GetBytes(words));
        Assert.Contains('/', code);
        var link = DeepLink.Parse($"#///12/3/{code}?file_ts=7", isFromOutside: true, languages, levels);
        Assert.Equal((words, 3, 7ul), (link.Description, link.TaskId, link.Timestamp));
    }

    static string Describe(DeepLink link)
    {
        var said = new List<string>();
        if (link.Server is { } server) said.Add(link.Host == "" ? $"{server}" : $"{server}({link.Host})");
        if (link.Language != "") said.Add(link.Language);
        if (link.Level is { } level) said.Add($"level={level}");
        if (link.IsRelease) said.Add("new");
        if (link.Lessons.Count > 0) said.Add("lessons=" + string.Join(",", link.Lessons));
        if (link.TaskId != 0) said.Add($"task={link.TaskId}");
        if (link.Timestamp != 0) said.Add($"ts={link.Timestamp}");
        said.AddRange(link.Problems.Select(problem => "!" + problem.Key));
        return string.Join(" ", said);
    }
}
