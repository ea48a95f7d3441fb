using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

public sealed class PageTests : PlayedGame
{
    static readonly WebViewScreen.Margins margins = new(0.03f, 0.025f, 0.03f, 0.1f);

    readonly List<string> heard = [];

    sealed class SlowPage : IWebPage
    {
        public Action? Finish { get; private set; }
        public List<(string, string)> Calls { get; } = [];
        public void Load(SceneObject holder, Vec2 size, Action onLoaded, Action<string> onMessage) => Finish = onLoaded;
        public void Evaluate(string script) => Calls.Add(PageScript.Read(script));
    }

    WebViewScreen OpenPage(string id)
    {
        var screen = WebViewScreen.CreateInstance(id, new SceneObject("Front", objectsTrf) { LocalPosition = new(0, 0, -600) }, margins);
        screen.SubscribeOnLoaded(isLoaded => heard.Add($"loaded {isLoaded}"));
        screen.SubscribeOnResponse(heard.Add);
        return screen;
    }

    [Fact]
    public void Scripts_wait_for_the_page_and_a_page_that_never_loads_closes()
    {
        StartGame();
        var page = new SlowPage();
        WebViewScreen.Pages["slow"] = _ => page;
        const string code = "it's'); evil('\\u0041\n";
        var screen = OpenPage("slow");
        foreach (string script in (string[])[PageScript.Call("setActCode", code), PageScript.Call("setActCode", code), PageScript.Call("setUnfocus")])
            screen.SendJScommand(script);
        Seconds(1);
        Assert.Empty(page.Calls);
        page.Finish!();
        Frames(3);
        Assert.Equal([("setActCode", code), ("setUnfocus", "")], page.Calls);
        WebViewScreen.DestroyInstance();

        OpenPage("slow");
        Seconds(15.5);
        Assert.Equal(["loaded True", "loaded False", ""], heard);
        Assert.False(WebViewScreen.IsInstance);
    }

    [Fact]
    public void The_address_form_hands_over_a_whole_address_and_keeps_it_out_of_the_log()
    {
        StartGame();
        OpenPage("AdressCheck");
        Seconds(0.5);
        Shot("address-empty");
        Type("Ann Lee");
        Tap("AddressSend");
        Assert.True(Sees("whole address"));
        Type("\n7 Mill Lane\nYork");
        Shot("address");
        Tap("AddressSend");
        Assert.Equal(["loaded True", "Ann Lee\n7 Mill Lane\nYork"], heard);
        Assert.DoesNotContain(Lines, line => line.Text.Contains("Mill Lane"));
    }

    [Fact]
    public void The_privacy_page_names_only_the_services_of_this_installation()
    {
        Assert.DoesNotContain("statistics", PrivacyScene.Text());
        Assert.Contains("sends nothing", PrivacyScene.Text(withPicture: false));
        Open("""{ "analytics": { "address": "http://localhost:1" } }""");
        StartGame();
        PrivacyScene.Show(isAccepted => heard.Add($"{isAccepted}"));
        Seconds(0.5);
        Shot("privacy");
        Drag(ScreenMiddle, ScreenMiddle + new Vec2(0, 400), then: 60);
        Shot("privacy-scrolled");
        Assert.True(Sees("statistics service"));
        Tap("Accept");
        Assert.Equal(["True"], heard);
        Assert.False(PrivacyScene.IsInstance);

        QuendrixController.LoadAbout();
        Seconds(1);
        Tap("PrivacyTitle", then: 30);
        Assert.True(Sees("statistics service"));
        Assert.False(Sees("This picture") || Sees("sends nothing"));
        Tap("Ok");
        Assert.False(PrivacyScene.IsInstance || Settings.isPictureSendUsAllowed);
    }
}
