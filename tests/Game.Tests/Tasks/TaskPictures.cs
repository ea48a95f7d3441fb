namespace Quendrix.Tests;

/// <summary>Takes the pictures for tests/shots.sh. It runs only when it is asked for.</summary>
public class TaskPictures : PlayedTask
{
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
}
