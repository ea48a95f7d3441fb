using System.Collections.Concurrent;
using System.Diagnostics.Tracing;
using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

/// <summary>As it ships, the game sends nothing anywhere.</summary>
public sealed class OfflineTests : PlayedOffer
{
    /// <summary>Notes every request, name look-up and connection that the runtime begins, whichever code asked for it.</summary>
    sealed class NetworkWatch : EventListener
    {
        public ConcurrentQueue<string> Attempts { get; } = [];

        protected override void OnEventSourceCreated(EventSource source)
        {
            if (source.Name is "System.Net.Http" or "System.Net.NameResolution" or "System.Net.Sockets")
                EnableEvents(source, EventLevel.Informational);
        }

        protected override void OnEventWritten(EventWrittenEventArgs e)
        {
            if (e.EventName is "RequestStart" or "ResolutionStart" or "ConnectStart")
                Attempts.Enqueue($"{e.EventName} {string.Join(' ', e.Payload!)}");
        }
    }

    [Theory]
    [InlineData("""{ "website": "https://lessons.example" }""")]
    [InlineData("""
        { "edition": "main", "website": "https://lessons.example", "storePage": "https://store.example", "paperLessonsEmail": "post@lessons.example" }
        """)]
    public void A_played_lesson_with_offers_and_an_error_opens_no_connection(string settings)
    {
        Open(settings);
        Main.Analytics = null;
        using var watch = new NetworkWatch();
        PlayFirstLesson();
        PlatformAPIs.Outside = outside;
        foreach (var open in (Action[])[LoadWelcomeScene, LoadStore])
        {
            GoHome();
            open();
            Seconds(3);
        }
        Walk(LoadShareScene, SendInvitation);
        Walk(LoadNotifyScene, () =>
        {
            TapWhenShown("Confirm");
            PassGate();
        });
        if (PaperScene.ContactEmail != "")
        {
            Walk(LoadRateScene, WriteReview);
            Walk(LoadPaperScene, AskForPaperLessons);
        }
        Expect("provoked");
        Game.After(0, () => throw new InvalidOperationException("provoked"));
        GameLoop.TellFocus(false);
        Seconds(5);
        GameLoop.TellFocus(true);
        Seconds(30);
        Until(() => !BackgroundWork.IsPending);
        Assert.Contains(Warnings, line => line.Contains("provoked"));
        Assert.Equal(PaperScene.ContactEmail == "" ? (1, 0) : (2, 1), (outside.Requests.Count, outside.Opened.Count));
        Assert.Empty(watch.Attempts);

        // The watch does notice a connection.
        var request = WebRequest.Get("http://127.0.0.1:1/");
        Until(() => request.IsDone);
        Assert.Contains(watch.Attempts, attempt => attempt.StartsWith("ConnectStart"));
    }

    static void GoHome()
    {
        LoadHome(forceNotLoadSysScene: true);
        Seconds(1);
    }

    /// <summary>Plays an offer to its end.</summary>
    static void Walk(Action open, Action play)
    {
        GoHome();
        Show(open);
        Seconds(2);
        play();
        Until(() => OpenLesson != OffersLesson);
    }

    static void SendInvitation()
    {
        InviteFriends();
        PassGate();
    }

    static void WriteReview()
    {
        TapWhenShown("Skip");
        TapWhenShown("Yes");
        PassGate();
    }

    static void AskForPaperLessons()
    {
        for (int slide = 0; slide < 4; slide++) TapWhenShown("buttonForward");
        AcceptPaperLessons();
        // Coming back from the mail program starts the check whether the e-mail has arrived.
        SwitchWindows(secondsAway: 3);
        Seconds(10);
        Tap("AcceptButton");
    }

    static void PlayFirstLesson()
    {
        Camera.CreateMain();
        Main.Begin();
        using var steps = new AutoTestRun(AutoTestOptions.Parse(["--lesson", "1"]), TextWriter.Null).Play().GetEnumerator();
        Until(() => !steps.MoveNext(), 2000);
        Settings.AutoTest = false;
    }
}
