namespace Quendrix.Tests;

public class MessageTests : GameTest
{
    readonly List<string> heard = [];

    public MessageTests()
    {
        Camera.CreateMain();
        ColorUtils.UpdateColorTheme();
        QuendrixController.InitBaseObjs();
        TextLinkObjsController.FollowLink = heard.Add;
    }

    MessageBox Offer(string word, string button = "Buy")
    {
        var panel = MessageBox.ShowAsPanel("A hint?\n50#d#", new(0, -480), new(0, -400), modeStr: word, buttonName: button);
        panel.SubscribeOnClickOkEvent(mode => heard.Add("took " + mode));
        panel.SubscribeOnCloseEvent(mode => heard.Add("closed " + mode));
        Frames(60);
        return panel;
    }

    static Vec3 ButtonOf(MessageBox box) => box.Object.Find("ButtonHintOk")!.Position;

    [Fact]
    public void WhatCostsDiamondsIsTakenOnce()
    {
        var panel = Offer("FirstHelp");
        Assert.Contains(panel.Object.GetAllBelow<Label>(), label => label.Text == "50");
        Assert.DoesNotContain(panel.Object.GetAllBelow<Label>(), label => label.Text.Contains('#'));
        var ok = ButtonOf(panel);
        for (int i = 0; i < 6; i++) Tap(At(ok), then: 0);
        Frames(60);
        Assert.Equal(["took FirstHelp", "closed FirstHelp"], heard);
        Assert.Equal((0, false), (MessageBox.isInstances(), (bool)panel));
    }

    [Fact]
    public void TheBackKeyTakesItAwayBeforeItLeavesTheGame()
    {
        BackController.Push(SceneType.Home);
        MessageBox.Show("The internet isn’t answering.");
        Frames(60);
        BackController.DoBack();
        Frames(60);
        Assert.Equal((0, false), (MessageBox.isInstances(), DialogM.isShown()));
        BackController.Clear();
    }

    [Fact]
    public void ItGoesWhenSomethingElseIsTouched()
    {
        var behind = QenSprite.CreateSpriteFromTexture("picture", QuendrixController.objectsTrf, new(500, 300), (Picture?)null, isCollider3d: true);
        var other = behind.Object.Add<ButtonS>();
        var box = MessageBox.Show("The picture is saved");
        Frames(60);
        // On the message itself: neither it nor what lies behind it feels that.
        Tap(At(ButtonOf(box) + new Vec3(0, 70, 0)), then: 0);
        Assert.Equal((true, false), (box.IsShown, other.IsUpCheckOnce));
        Tap(At(new Vec3(0, 400, 0)), then: 0);
        Assert.True(box.IsShown);
        Tap(At(new Vec3(0, 130, 0)), then: 0);
        Assert.Equal((false, true), (box.IsShown, other.IsUpCheckOnce));
    }

    [Fact]
    public void ProtectedOnesOutliveATask()
    {
        var boxes = new[] { false, true, false }.Select(isProtected => MessageBox.Show("Hello", isProtected: isProtected)).ToArray();
        Frames(60);
        Assert.Equal([1, 1], boxes.Skip(1).Zip(boxes, (later, before) => later.Object.Position.Z < before.Object.Position.Z - 2.5f ? 1 : 0));
        MessageBox.DestroyAll();
        Assert.Equal([boxes[1]], MessageBox.GetInstances());
        // The next one still stands before it.
        Assert.True(MessageBox.Show("Hello").Object.Position.Z < boxes[1].Object.Position.Z);
        MessageBox.DestroyAll(forceDestroyProtected: true);
        Assert.Equal(0, MessageBox.isInstances());
    }

    [Theory]
    [InlineData("https://example.org/lessons?id=1", true)]
    [InlineData("http://example.org", true)]
    [InlineData("file:///etc/passwd#https://", false)]
    [InlineData("open https://example.org", false)]
    [InlineData("Genesis 1:1", false)]
    public void OnlyWholeWebAddressesAreFollowed(string link, bool isFollowed)
    {
        var box = MessageBox.Show("See {" + link + "}");
        Frames(60);
        Tap(At(box.Object.GetBelow<TextLinkObj>()!.Object.Position), then: 0);
        Assert.Equal(isFollowed ? [link] : [], heard);
    }

    [Fact]
    public void APanelBuiltInAdvanceWaits()
    {
        var panel = MessageBox.ShowAsPanel("Look at the picture", new(0, -480), new(0, -400), iEffectMode: -1);
        Frames(30);
        Assert.Equal((false, true), (panel.IsShown, panel.Object.Position.Y < -480));
        panel.ShowInstance(0);
        Frames(60);
        Assert.True(panel.Object.Position.Y > -400);
        // Without a button it goes when it is touched.
        Tap(At(panel.Object.Position - new Vec3(0, 20, 0)), then: 0);
        Frames(60);
        Assert.Equal(0, MessageBox.isInstances());
    }
}
