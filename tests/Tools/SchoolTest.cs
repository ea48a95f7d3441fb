using Quendrix.Scenes;
using Quendrix.Testing;
using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

/// <summary>The whole game with a server for accounts and classes. The class code "DEMO" is that of the example "school.json".</summary>
public abstract class SchoolTest : PlayedLesson
{
    protected const string Password = "green pastures";

    readonly string scratch = CreateFolder();

    protected SchoolTest()
    {
        var school = Json.Parse(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "school.json")));
        Server = new(Path.Combine(AppContext.BaseDirectory, "assets", "Preloaded"), school: school);
    }

    protected ContentServer Server { get; }

    protected string SettingsOf(string edition) => $$"""
        { "edition": "{{edition}}", "volunteersEmail": "help@example.org",
          "hosts": { "production": ["{{Server.Host}}"], "results": "{{Server.Host}}" } }
        """;

    /// <summary>What its first three lessons consist of.</summary>
    protected virtual string[] Tasks => [Quiz(1), Quiz(2), Quiz(3)];

    /// <summary>The data folder of one of several computers.</summary>
    protected string FolderOf(string computer) => Path.Combine(scratch, computer);

    /// <summary>Starts the game on one of several computers.</summary>
    /// <param name="kills">The running game saves nothing more.</param>
    /// <param name="prepare">Changes the stored preferences before the start.</param>
    protected void StartOn(string computer, string edition = "partner", bool kills = false, Action? prepare = null)
    {
        if (kills) DiscardLaterWrites();
        else if (Game) GameLoop.TellQuit();
        NewProcess();
        File.WriteAllText(SettingsFile, SettingsOf(edition));
        Begin(FolderOf(computer), SettingsFile);
        Main.SkipWizard(age: 7);
        Settings.SetFlag(Settings.UnlockAllLessons, true);
        prepare?.Invoke();
        StartGame(skipWizard: false);
        Seconds(1);
        foreach (int number in (int[])[1, 2, 3]) Rewrite(Lesson.GetLessonByNumber(number)!, Tasks);
    }

    /// <summary>Enters class mode without the code and password dialogs, unless the game began with the class screen.</summary>
    protected static void OpenClass()
    {
        if (!UsersScreen.IsInstance)
        {
            User.SetUserActivCode("DEMO");
            User.IsPasswordConfirmed = true;
            User.SetClassName("Lambs", 1);
            UsersScreen.Open("DEMO");
        }
        Until("Ann");
        Until(() => !Sees("WaitingIndicator"));
        MessageBox.DestroyAll(true);
        Frames(2);
    }

    protected static void SitDown(string pupil)
    {
        OpenClass();
        Tap(pupil);
        Tap("ButtonOk", then: 1);
        Until(() => !UsersScreen.IsInstance, atMost: 60);
        UntilSynced();
        MessageBox.DestroyAll(true);
    }

    protected void StartAsAnn(string computer)
    {
        StartOn(computer);
        SitDown("Ann");
    }

    protected static void UntilSynced() => Until(() => !LessonResult.isDnldProcessing, atMost: 60);

    /// <summary>Solves quizzes of a lesson, goes home and waits for the upload to end.</summary>
    protected static void Play(int lesson, params int[] tasks)
    {
        PlayAndLeave(lesson, tasks);
        UntilSynced();
    }

    protected static void PlayAndLeave(int lesson, params int[] tasks)
    {
        foreach (int task in tasks)
        {
            GoTo(lesson, task);
            Solve();
        }
        LoadHome(forceNotLoadSysScene: true);
    }

    protected static void GoTo(int lesson, int task)
    {
        foreach (int _ in Main.FollowLink([$"#///{lesson}/{task}"])) Frames(1);
        WaitForTask(task);
    }

    public override void Dispose()
    {
        base.Dispose();
        Server.Dispose();
        Directory.Delete(scratch, recursive: true);
    }
}
