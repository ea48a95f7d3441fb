using System.Runtime.InteropServices;
using System.Threading;

namespace Quendrix.Engine;

/// <summary>Runs a program of ours from its first frame to its last, in a window or without one.</summary>
public abstract class Host : IDisposable
{
    /// <summary>The one that runs now.</summary>
    public static Host? Current { get; private set; }

    /// <summary>Milliseconds that the program may go on when its window is gone.</summary>
    protected const int LongestEnd = 2000;

    bool isToldToEnd;

    /// <summary>Builds the first objects with <paramref name="begin"/>, runs, and gives the exit code.</summary>
    /// <param name="sendLast">
    /// Begins what is left to do when everything is saved and the window is gone, and tells whether it is done. Null when nothing is left.
    /// </param>
    public static int Run(HostOptions options, Action begin, Func<Func<bool>?>? sendLast = null)
    {
        try
        {
            using var claim = Installation.Claim(options.Data);
            if (claim is null)
            {
                if (options.Play is not null) throw new HostException("Another game is just starting in the same folder.");
                // Somebody clicked the icon once more, since nothing was to be seen yet.
                return 0;
            }
            // The preferences tell how the window opens.
            Installation.Open(options.Data, options.Config, claim);
            using var host = options.Headless ? (Host)new HeadlessHost(options) : new WindowHost(options);
            return host.Play(options, begin, claim, sendLast);
        }
        catch (HostException e)
        {
            Installation.Close();
            Console.Error.WriteLine(e.Message);
            // A game that was started from the desktop has no console.
            if (!options.Headless && options.Play is null) WindowHost.ShowProblem(options.Title, e.Message);
            return 1;
        }
    }

    int Play(HostOptions options, Action begin, FolderClaim claim, Func<Func<bool>?>? sendLast)
    {
        Current = this;
        // Told to end by the system (a logout): leave as if the window was closed, with everything saved.
        using var end = PosixSignalRegistration.Create(PosixSignal.SIGTERM, EndSoon);
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, EndSoon);
        GameLoop.Begin();
        Camera.CreateMain();
        var script = options.Play is null ? null : PlayScript.Load(options.Play);
        begin();
        while (!GameLoop.IsQuitting)
        {
            script?.Advance();
            if (script is { IsOver: true }) break;
            Frame();
            // The first frame shows the window.
            if (Clock.Frame == 1) claim.TellOfWindow();
        }
        script?.Dispose();
        claim.TellOfClosing();
        // A disk that fails may take long to refuse the last save, so the window goes first. But at a logout the display may end at any
        // moment, and this program with it.
        if (!isToldToEnd) Hide();
        GameLoop.TellQuit();
        Installation.Save();
        if (isToldToEnd) Hide();
        if (sendLast?.Invoke() is { } isDone) Finish(isDone);
        Scene.Reset();
        Installation.Close();
        Current = null;
        return script is { Failure.Length: > 0 } ? 1 : 0;
    }

    static void Finish(Func<bool> isDone)
    {
        for (long end = Environment.TickCount64 + LongestEnd; !isDone() && Environment.TickCount64 < end; Thread.Sleep(16))
            GameLoop.Step(1 / 60f);
    }

    void EndSoon(PosixSignalContext signal)
    {
        signal.Cancel = isToldToEnd = true;
        GameLoop.Quit();
    }

    /// <summary>Reads the input, steps the game once, draws, and rests until the next frame is due.</summary>
    protected abstract void Frame();

    /// <summary>Takes the window from the screen, and ends all sound.</summary>
    protected virtual void Hide() { }

    /// <summary>The picture as it was drawn last, at its real size, as a PNG file.</summary>
    public abstract void Capture(string file);

    public virtual GraphicsCard GraphicsCard => GraphicsCard.None;

    /// <summary>In real pixels, of the display that has the window. 0 without a display.</summary>
    public virtual int DisplayWidth => 0;

    /// <summary>How many milliseconds it takes to fill a square texture and bring it to the graphics card. Null without a card.</summary>
    public virtual float? TimeUpload(int side) => null;

    /// <summary>How many milliseconds it takes to make a texture of a part of the last picture. Null without a graphics card.</summary>
    public virtual float? TimeCopy(int pictureWidth, int pictureHeight) => null;

    /// <summary>The window fills the display. The user's wish is told to <see cref="DisplayChoice"/>, which remembers it.</summary>
    public virtual bool IsFullscreen { get; set; }

    /// <summary>The ground beside a picture that has another shape than the window.</summary>
    public Color BarColor { get; set; } = Color.Black;

    public virtual string Clipboard { get; set; } = "";

    /// <summary>In the program that the system has for it, such as the browser.</summary>
    /// <param name="done">Hears false when there is none, or no window to come back to.</param>
    public virtual void OpenAddress(string address, Action<bool> done) => done(false);

    /// <summary>What is typed now arrives here.</summary>
    public virtual bool HasFocus => false;

    /// <summary>
    /// False when the desktop shows no notifications of this program. Some systems ask the user first. A host without a window
    /// has no desktop to ask, and refuses nothing.
    /// </summary>
    public virtual bool RequestNotifications() => true;

    /// <summary>Shows a notification of the desktop.</summary>
    /// <param name="clicked">Called when somebody clicks it. The window comes to the front then.</param>
    /// <returns>Its number, or 0 when the desktop shows none.</returns>
    public virtual uint ShowNotification(string title, string text, Action clicked) => 0;

    public virtual void RemoveNotification(uint number) { }

    /// <summary>Keeps the display from going dark.</summary>
    public virtual bool StaysAwake { get; set; }

    /// <summary>Another part of the program opens: what the last one needed goes back to the system.</summary>
    public abstract void ReturnMemory();

    protected virtual void Dispose(bool disposing) { }

    public void Dispose()
    {
        Dispose(true);
        GC.SuppressFinalize(this);
    }
}
