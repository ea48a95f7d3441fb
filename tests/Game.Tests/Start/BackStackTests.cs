using Screen = Quendrix.SceneType;

namespace Quendrix.Tests;

public sealed class BackStackTests : GameTest
{
    const int System = 900, Other = 901;

    public BackStackTests()
    {
        BackController.Clear();
        Lesson.Clear();
        Lesson.AddLesson(new() { number = 5 });
        Lesson.AddLesson(new() { number = System, isSystem = true });
    }

    public static TheoryData<(Screen, int)[], SceneProp[], bool> Roads => new()
    {
        { [(Screen.Home, -1), (Screen.Home, -1)], [new(Screen.Home)], true },
        { [(Screen.Home, -1), (Screen.Settings, -1), (Screen.About, -1), (Screen.Language, -1)],
            [new(Screen.Language), new(Screen.About), new(Screen.Settings)], false },
        // All tasks of a lesson are one screen.
        { [(Screen.Home, -1), (Screen.LessonInfo, 5), (Screen.Lesson, 5), (Screen.Lesson, 5)],
            [new(Screen.Lesson), new(Screen.LessonInfo, 5, -1), new(Screen.Home)], false },
        { [(Screen.Home, -1), (Screen.LessonInfo, 5), (Screen.LessonInfo, 5)], [new(Screen.LessonInfo, 5, -1), new(Screen.Home)], false },
        { [(Screen.Home, -1), (Screen.LessonResult, 5)], [new(Screen.LessonResult, 5, -1), new(Screen.Home)], false },
        // What a system lesson shows is never the same.
        { [(Screen.Lesson, System), (Screen.Lesson, System)], [new(Screen.Dummy, System), new(Screen.Dummy, System)], false },
        { [(Screen.Home, -1), (Screen.Lesson, Other)], [new(Screen.Lesson), new(Screen.Home)], false },
    };

    [Theory]
    [MemberData(nameof(Roads))]
    public void The_last_three_screens_are_known((Screen, int)[] visited, SceneProp[] expected, bool isExitNext)
    {
        foreach (var (screen, lesson) in visited) BackController.Push(screen, lesson, 7);
        Assert.Equal(expected, BackController.scenesList);
        Assert.Equal(isExitNext, BackController.isNextExit);
    }

    [Fact]
    public void Without_a_screen_before_it_nothing_is_popped()
    {
        BackController.Push(Screen.Settings);
        Assert.Equal((default, 1), (BackController.Pop(), BackController.scenesList.Count));
        BackController.Push(Screen.About);
        Assert.Equal(new SceneProp(Screen.Settings), BackController.Pop());
    }
}
