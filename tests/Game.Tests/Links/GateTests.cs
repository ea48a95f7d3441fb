namespace Quendrix.Tests;

public class GateTests : GameTest
{
    const string Address = "https://example.org/families";

    readonly RecordedOutside outside = new();
    readonly IOutside usual = PlatformAPIs.Outside;

    public GateTests()
    {
        Camera.CreateMain();
        new SceneObject("Input").Add<InputS>();
        ColorUtils.UpdateColorTheme();
        QuendrixController.InitBaseObjs();
        PlatformAPIs.Outside = outside;
        TextLinkObjsController.FollowLink = address => Captcha.AskBeforeLink(address);
    }

    [Fact]
    public void A_link_may_go_on_in_the_next_line()
    {
        string asked = "";
        TextLinkObjsController.ShowInBible = (_, reference) => asked = reference;
        MessageBox.Show("Read {Genesis\n1:3} together.");
        Frames(60);
        Tap("TextLink", then: 2);
        Assert.Equal("Genesis 1:3", BibleText.Normalize(asked));
        Assert.Equal("Genesis 1:3", BibleText.Normalize(BibleText.ReferenceIn("Read {Genesis\n1:3} together.")));
    }

    [Fact]
    public void A_link_opens_for_who_can_do_the_sum()
    {
        MessageBox.Show($"Read more on {{{Address}}} together.");
        Frames(60);
        Tap("TextLink", then: 2);
        Frames(60);

        // A child presses this and that, and gets another sum each time.
        foreach (string keys in (string[])["", "7", ".1.1"])
        {
            foreach (char key in keys) Tap("Key_" + key, then: 2);
            Tap("ButtonOk", then: 2);
            Frames(30);
            Assert.EndsWith("?", Sum);
        }
        Assert.Empty(outside.Opened);

        // Who types on while the wrong answer is still red answers the next sum.
        Tap("ButtonOk", then: 2);
        Tap("Key_8", then: 2);
        Frames(30);
        Assert.EndsWith(" 8", Sum);
        Tap("Key_<", then: 2);

        // A slip is mended, and the rest typed on the keyboard.
        string answer = AnswerToSum;
        Tap("Key_" + answer[0], then: 2);
        Tap("Key_5", then: 2);
        Tap("Key_<", then: 2);
        DeviceInput.TextTyped(answer[1..]);
        Frames(1);
        Assert.EndsWith(" " + answer, Sum);
        Tap("ButtonOk", then: 2);
        Assert.Equal([Address], outside.Opened);
        Frames(60);
        Assert.Null(Scene.Find("Captcha"));
        Assert.DoesNotContain(Scene.All, o => o.Name == "Overlay");
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Closing_it_opens_nothing(bool byKey)
    {
        bool isBack = false;
        Captcha.AskBeforeLink(Address).callbackBack = () => isBack = true;
        Frames(60);
        if (byKey) BackController.DoBack();
        else Tap("buttonBack", then: 2);
        Frames(60);
        Assert.True(isBack);
        Assert.Empty(outside.Opened);
        Assert.Null(Scene.Find("Captcha"));
    }

    [Theory]
    [InlineData("27 + 36 = ?63", "27 + 36 = ?", "63")]
    [InlineData("Why? 5 × 5 = ?25", "Why? 5 × 5 = ?", "25")]
    [InlineData("27 + 36 = ?", "58+63=?", "121")]
    [InlineData("27 + 36", "58+63=?", "121")]
    public void There_is_no_sum_without_an_answer(string text, string question, string answer) =>
        Assert.Equal(new AdultQuestion(question, answer), AdultQuestion.Parse(text));

    [Theory]
    [InlineData("https://example.org/a?b=c", true)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("javascript:alert('https://example.org')", false)]
    [InlineData("https://example.org --profile x", false)]
    public void Only_the_web_opens(string address, bool opens)
    {
        PlatformAPIs.OpenAddress(address);
        Assert.Equal(opens ? 1 : 0, outside.Opened.Count);
    }
}
