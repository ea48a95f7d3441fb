namespace Quendrix.Tests;

/// <summary>The whole game, from its first frame on.</summary>
public abstract class PlayedGame : GameTest
{
    protected static Main Game => QuendrixController.mainScript;

    protected PlayedGame()
    {
        if (UnpackedLessons.AreThere) return;
        UnpackedLessons.Unpack(SettingsFile);
        NewProcess();
        Open("{}");
    }

    /// <summary>Ends on the home screen.</summary>
    /// <param name="skipWizard">False stays at the questions of a first start.</param>
    protected static void StartGame(bool skipWizard = true)
    {
        UnpackedLessons.Install();
        GameLoop.Begin();
        Camera.CreateMain();
        Main.Begin();
        Until(() => Game.didMainStartCompletedWithHome);
        if (skipWizard && Game.isShowingWizard) Game.EndWizard();
        Frames(5);
    }

    /// <summary>Closes the window and starts the game again on the same folder: only what was stored is left.</summary>
    protected void Restart()
    {
        GameLoop.TellQuit();
        StartAnew();
    }

    /// <summary>Goes on as the program does when its window is gone, but doesn't end.</summary>
    protected static void CloseWindow()
    {
        GameLoop.TellQuit();
        if (Main.SendLast() is { } isDone) UntilReally(isDone, atMost: 2);
    }

    /// <summary>Starts the game again without letting the running one save anything more.</summary>
    protected void Kill()
    {
        DiscardLaterWrites();
        StartAnew();
    }

    void StartAnew()
    {
        NewProcess();
        Open(File.ReadAllText(SettingsFile));
        StartGame();
    }

    /// <summary>What a link may change.</summary>
    protected static (string, int, Settings.ApiServerEnum, string, int, bool) State =>
        (Settings.Language, Settings.LevelOfDifficulty, Settings.ApiServer, Main.lastActiveScene, Lesson.DownloadedCount, HomeScene.IsHidden);

    protected static int? OpenLesson => QuendrixController._LessonScene ? QuendrixController._LessonScene!.lesson?.number : null;
}
