using System.Threading;

namespace Quendrix.Tests;

/// <summary>
/// A fresh installation in a folder of its own for each test: the partner edition, English, the texts that ship with the
/// game. Notes the log and the analytics events. An exception that the game logs fails the test, unless the test names it with
/// <see cref="Expect"/>.
/// </summary>
public abstract partial class GameTest : IDisposable
{
    readonly string folder = CreateFolder();
    readonly List<string> thrown = [], expected = [];

    protected List<(LogKind Kind, string Text)> Lines { get; } = [];
    protected List<(string Name, Dictionary<string, object> Properties)> Events { get; } = [];

    /// <param name="settings">The text of "quendrix.json".</param>
    protected GameTest(string settings = "{}")
    {
        Log.ToConsole = false;
        Log.Written += NoteLine;
        Screen.Shape(540 / 960f, 1);
        NewProcess();
        Open(settings);
    }

    /// <summary>Called after every frame, for tests that check something all the time.</summary>
    protected static Action? EachFrame { get; set; }

    /// <summary>Empties the scene and restores all statics of the game.</summary>
    protected void NewProcess()
    {
        Clock.FollowSteps();
        Painting.PaintingFiles.Flush();
        Scene.Reset();
        Statics.Restore();
        GameLoop.Begin();
        Main.Analytics = new Notes(Events);
        PlatformAPIs.Outside = new DesktopOutside(Directory.CreateDirectory(SharedFolder).FullName);
    }

    /// <summary>Sends all writes to a scratch folder until the next <see cref="Open"/>. A killed program runs no OnDestroy.</summary>
    protected void DiscardLaterWrites()
    {
        Painting.PaintingFiles.Flush();
        Installation.Open(Path.Combine(folder, "discarded"), SettingsFile);
    }

    /// <summary>Takes the place of the user's pictures and music folders.</summary>
    protected string SharedFolder => Path.Combine(folder, "shared");

    protected string SettingsFile => Path.Combine(folder, "quendrix.json");

    /// <summary>Starts again with other settings; everything stored stays.</summary>
    protected void Open(string settings)
    {
        File.WriteAllText(SettingsFile, settings);
        Begin(folder, SettingsFile);
        Lines.Clear();
        Events.Clear();
    }

    internal static void Begin(string folder, string settingsFile)
    {
        Installation.Open(folder, settingsFile);
        Settings.Forget();
        AppConfig.Init();
        Features.Init("");
        Localization.UpdateLangugesJson(Assets.Text("texts/languages")!, false);
        Localization.SafeInit("", "", 0);
        Settings.Language = "gb";
    }

    protected static void Frames(int count, float seconds = 1 / 60f)
    {
        for (var i = 0; i < count; i++)
        {
            GameLoop.Step(seconds);
            EachFrame?.Invoke();
        }
    }

    protected static void NeedsFfmpeg()
    {
        string name = OperatingSystem.IsWindows() ? "ffmpeg.exe" : "ffmpeg";
        var folders = Environment.GetEnvironmentVariable("PATH")!.Split(Path.PathSeparator);
        Assert.SkipUnless(folders.Any(place => File.Exists(Path.Combine(place, name))), "ffmpeg is not installed");
    }

    protected static void Seconds(double seconds) => Frames((int)Math.Round(seconds * 60));

    protected IEnumerable<string> Warnings => from line in Lines where line.Kind != LogKind.Log select line.Text;

    /// <summary>The test provokes an exception whose line in the log has this text.</summary>
    protected void Expect(string exception) => expected.Add(exception);

    /// <summary>Called by the test runner: last of all comes the check of the log, so that it skips nobody's clearing up.</summary>
    void IDisposable.Dispose()
    {
        Dispose();
        var unexpected = thrown.Where(text => !expected.Any(text.Contains)).ToList();
        Assert.True(unexpected.Count == 0, $"The game logged {unexpected.Count} exceptions that the test doesn't Expect:\n"
            + string.Join('\n', unexpected.Distinct().Take(5)));
    }

    public virtual void Dispose()
    {
        Painting.PaintingFiles.Flush();
        Scene.Reset();
        // Work on other threads would fail without an installation, and the next test would get its exception.
        SpinWait.SpinUntil(() => !BackgroundWork.IsPending, TimeSpan.FromSeconds(2));
        Installation.Close();
        Log.Written -= NoteLine;
        EachFrame = null;
        Statics.Restore();
        Log.ToConsole = true;
        Directory.Delete(folder, recursive: true);
        GC.SuppressFinalize(this);
    }

    /// <summary>In memory where the system offers that: on a disk, unpacking and deleting the lessons is most of a test's time.</summary>
    internal static string CreateFolder()
    {
        const string memory = "/dev/shm";
        bool hasRoom = Directory.Exists(memory) && new DriveInfo(memory).AvailableFreeSpace > 1L << 30;
        return Directory.CreateDirectory(Path.Combine(hasRoom ? memory : Path.GetTempPath(), $"quendrix-test-{Guid.NewGuid():N}")).FullName;
    }

    void NoteLine(LogKind kind, string text, string stack)
    {
        Lines.Add((kind, text));
        if (kind == LogKind.Exception) thrown.Add($"{text}\n{stack}");
    }

    sealed class Notes(List<(string, Dictionary<string, object>)> events) : IAnalyticsClient
    {
        public void LogEvent(string name, Dictionary<string, object> properties) => events.Add((name, properties));
        public void SetUserProperties(Dictionary<string, object> properties) { }
    }
}
