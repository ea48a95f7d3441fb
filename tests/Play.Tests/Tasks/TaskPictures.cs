namespace Quendrix.Tests;

/// <summary>Takes the pictures for tests/shots.sh. It runs only when it is asked for.</summary>
public class TaskPictures : PlayedTask
{
    static readonly string[] german =
    [
        "Welche Tiere hat Noah paarweise in die Arche gebracht, bevor der große Regen begann? [1. Mose 7,8–9]",
        "Alle Landtiere und Vögel, von jeder Art ein Männchen und ein Weibchen", "Schmetterlingsraupen", "Nur Schafe",
    ];

    static readonly string[] russian =
    [
        "Каких животных Ной привёл в ковчег парами, прежде чем начался великий потоп? [Бытие 7:8–9]",
        "Всех зверей и птиц, каждого рода по паре, самца и самку", "Пресмыкающихся", "Только овец",
    ];

    public static MatrixTheoryData<bool, string> Looks => new([false, true], ["9x16", "3x4", "16x9"]);

    [Theory(Explicit = true), MemberData(nameof(Looks))]
    public void At_the_start_half_way_and_solved(bool isMainEdition, string shape)
    {
        int[] sides = [.. shape.Split('x').Select(int.Parse)];
        Screen.Shape((float)sides[0] / sides[1], 1);
        if (isMainEdition) UseMainEdition();
        foreach (int taskId in Environment.GetEnvironmentVariable("TASKS")!.Split(',').Select(int.Parse))
        {
            string name = $"{taskId}-{(isMainEdition ? "main" : "partner")}-{shape}";
            if (Environment.GetEnvironmentVariable("TEXTS") == "long")
                ChangeTask(taskId, task => Lengthen(task["data"], isMainEdition ? russian : german));
            OpenTask(taskId);
            Shot(name + "-1");
            PlayHalfWay();
            Seconds(0.3);
            Shot(name + "-2");
            if (TaskScreen.HasDemonstration) PlayToTheEnd();
            Seconds(4);
            Shot(name + "-3");
        }
        Assert.Empty(Exceptions);
    }

    /// <summary>The first text becomes the title, and the others those of the answers, items and groups.</summary>
    static void Lengthen(Json data, string[] texts)
    {
        data["title"] = texts[0];
        data["subtitle"] = "";
        var groups = data["groups"].Items;
        var labelled = data["answers"].Items.Concat(groups.SelectMany(group => group["items"].Items))
            .Concat(data["items"].Items.Select(item => item["part1"]));
        foreach (var (i, answer) in labelled.Where(answer => answer["text"].IsText).Index()) answer["text"] = texts[1 + i % (texts.Length - 1)];
        foreach (var group in groups.Where(group => group["title"].IsText)) group["title"] = texts[2];
    }
}
