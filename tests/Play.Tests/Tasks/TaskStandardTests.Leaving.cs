using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

// A task can be touched anywhere and left at any frame, and nothing of it stays.
public partial class TaskStandardTests
{
    [Theory, MemberData(nameof(Views))]
    public void It_takes_random_touches_is_left_at_any_frame_and_leaves_nothing_behind(int taskId, string view)
    {
        // What all lessons share is made in the first one.
        OpenTask(views[0].TaskId == taskId ? views[1].TaskId : views[0].TaskId);
        LeaveLesson();
        var leftovers = new Leftovers();

        foreach (int frames in (int[])[0, 1, 2, 4, 8]) LeaveWhileItOpens(taskId, frames);

        Chance.Seed(taskId);
        OpenTask(taskId);
        var screen = TaskScreen;
        TouchAnywhere(times: 60, seed: taskId);
        Assert.False(screen.isSomethingWrong, $"{view} took the error exit");

        // It is left with a finger on it.
        Press(ScreenMiddle);
        leftovers.NoteWhatWasMade();
        if (_LessonScene) LeaveLesson();
        Release(Vec2.Zero);
        Painting.PaintingFiles.Flush();
        Seconds(3);
        if (leftovers.Find() is [_, ..] found) Assert.Fail($"{view} left behind:\n{string.Join('\n', found)}");
        Assert.False(voiceOverAudio.IsPlaying() || voiceOver4Answers.IsPlaying() || InputS.IsSimulationMode);
        Assert.Empty(Exceptions);
    }

    /// <param name="frames">Counted from the frame in which the screen's object is made.</param>
    static void LeaveWhileItOpens(int taskId, int frames)
    {
        Game.deepLinkCtrl.Goto($"#///{Sampler}/{taskId}", withoutDialogs: true);
        Until(() => _LessonScene && _LessonScene.ShowingTask() && _LessonScene.GetCurrentTaskScript());
        Frames(frames);
        LeaveLesson();
        Until(() => !Game.deepLinkCtrl.IsBusy);
    }

    /// <summary>Taps and drags above the bar, for as long as the screen lives.</summary>
    static void TouchAnywhere(int times, int seed)
    {
        var (screen, random) = (TaskScreen, new Random(seed));
        for (int i = 0; i < times && screen; i++)
            if (random.Next(2) == 0) Tap(Anywhere(), then: random.Next(12));
            else Drag(Anywhere(), Anywhere(), frames: random.Next(1, 8), then: random.Next(12));

        Vec2 Anywhere() => new(random.NextSingle() * Screen.Width, float.Lerp(1.5f * NaviBarHeight, Screen.Height, random.NextSingle()));
    }
}
