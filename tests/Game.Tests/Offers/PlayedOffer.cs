namespace Quendrix.Tests;

/// <summary>The main edition with all that the offers need. ASPECT in the environment changes the screen's shape, for pictures.</summary>
public abstract class PlayedOffer : PlayedGame
{
    protected const string StorePage = "https://store.example/game", Contact = "post@lessons.example";
    protected const string Address = "Ruth Miller, 3 Ark Lane, York";
    protected const int OffersLesson = 903;

    private protected readonly RecordedOutside outside = new();

    /// <summary>Request, response and parameter of each answer that was reported.</summary>
    protected string[] Answers => [.. Events.Where(e => e.Name == "engagementResponse")
        .Select(e => $"{e.Properties["request"]} {e.Properties["response"]} {e.Properties["param"]}".TrimEnd())];

    protected void Start(string more = "")
    {
        if (float.TryParse(Environment.GetEnvironmentVariable("ASPECT"), out float aspect)) Screen.Shape(aspect, 1);
        Open($$"""{"edition":"main","storePage":"{{StorePage}}","paperLessonsEmail":"{{Contact}}","website":"https://game.example"{{more}}}""");
        PlatformAPIs.Outside = outside;
        StartGame();
    }

    protected static void OpenMenu(string button)
    {
        Seconds(1.5);
        Tap(button, then: 60);
    }

    protected static void Show(Action load)
    {
        load();
        Until(() => QuendrixController._LessonScene && QuendrixController._LessonScene!.GetCurrentTaskScript() is OfferScene { IsLoaded: true });
    }

    /// <summary>Waits until a button has popped up, and taps it.</summary>
    protected static void TapWhenShown(string name)
    {
        Until(() => Scene.Find(name) is { Active: true, LocalScale.X: > 0.75f } && Sees(name), 20, name);
        Tap(name);
    }

    protected static void PullIcon(float up) => Drag(At("Phone_App_Icon"), At("Phone_App_Icon") + new Vec2(0, up), frames: 20, rest: 2);

    /// <summary>The sum stands on the screen then.</summary>
    protected static void InviteFriends()
    {
        PullIcon(260);
        Until(() => Captcha.IsInstance);
        Seconds(0.5);
    }

    protected static void GoToPaperQuestion()
    {
        OpenMenu("Settings");
        Show(() => Tap("PaperLessons"));
        Until("Post for you!");
        TapWhenShown("buttonForward");
        TapWhenShown("buttonForward");
    }

    protected static void AcceptPaperLessons()
    {
        Tap("YesButton");
        PassGate();
        Type(Address);
        Tap("AddressSend");
    }

    protected static void SwitchWindows(double secondsAway)
    {
        GameLoop.TellFocus(false);
        Seconds(secondsAway);
        GameLoop.TellFocus(true);
    }

    protected void AssertHomeAfter(params string[] answers)
    {
        Until(() => OpenLesson is null && !HomeScene.IsHidden, 10);
        Seconds(0.5);
        Assert.Equal(answers, Answers);
        Assert.False(Captcha.IsInstance || WebViewScreen.IsInstance || CustomDialog.isInstance || Sees("oHelper"));
        Assert.Empty(Warnings);
    }
}
