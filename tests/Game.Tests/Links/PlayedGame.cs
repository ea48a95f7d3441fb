namespace Quendrix.Tests;

/// <summary>The whole game, from its first frame on, with a finger that taps what it sees.</summary>
public abstract class PlayedGame : GameTest
{
    protected static Main Game => QuendrixController.mainScript;

    protected static void StartGame()
    {
        Camera.CreateMain();
        Main.Begin();
        DownloadTest.Until(() => Game.didMainStartCompletedWithHome);
        Frames(5);
    }

    protected static void Tap(string words)
    {
        Assert.Equal("", Play($"tap \"{words}\""));
        Frames(40);
    }

    protected static bool Sees(string words) =>
        Scene.All.Any(o => o.IsActive && o.Get<Label>() is { Alpha: > 0 } label && label.Text.Contains(words, StringComparison.Ordinal));

    /// <returns>What went wrong.</returns>
    static string Play(string commands)
    {
        var script = PlayScript.Parse(commands);
        for (; !script.IsOver; Frames(1)) script.Advance();
        return script.Failure;
    }

    /// <summary>What a link may change.</summary>
    protected static (string, int, Settings.ApiServerEnum, string, int, bool) State =>
        (Settings.Language, Settings.LevelOfDifficulty, Settings.ApiServer, Main.lastActiveScene, Lesson.DownloadedCount, HomeScene.IsHidden);

    protected static int? OpenLesson => QuendrixController._LessonScene ? QuendrixController._LessonScene!.lesson?.number : null;

    public override void Dispose()
    {
        base.Dispose();
        QuendrixController._LessonScene = null;
        QuendrixController.soundControl = null;
        Lesson.Clear();
    }
}
