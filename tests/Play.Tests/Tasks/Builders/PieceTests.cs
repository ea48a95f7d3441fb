using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

public class PieceTests : GameTest
{
    public PieceTests()
    {
        Camera.CreateMain();
        InitBaseObjs();
    }

    static Visibility Picture(string parent = "story", bool hasText = false)
    {
        var picture = QenSprite.CreateSpriteFromTexture("sun", new SceneObject(parent, objectsTrf), new(50, 50),
            Texture.Solid(Color.White), isCollider2d: true).Object;
        new SceneObject("stars", picture).Add<Particles>();
        if (hasText) UTextCreate.CreateUiTextGO(picture).text = "Sun";
        return picture.Add<Visibility>();
    }

    static bool[] Seen(Visibility item) => [item.Object.Get<MeshVisual>()!.Enabled, item.Object.GetBelow<Particles>()!.IsPlaying];

    [Fact]
    public void ItBlinksUntilItIsTouched()
    {
        var item = Picture();
        item.storyItemIdx = 3;
        var touched = new List<string>();
        Visibility.ClickVisibility hear = (number, name) => { touched.Add($"{number} {name}"); return true; };
        Visibility.OnClickVisibility += hear;

        item.SetVisible(true);
        item.EffectBlink(delay: 1, frequency: 0.5f);
        Frames(115);
        Assert.Equal([true, true], Seen(item));
        Frames(10);
        Assert.Equal([false, false], Seen(item));
        item.SetPause(true);
        Frames(100);
        Assert.Equal([false, false], Seen(item));
        item.SetPause(false);
        Frames(30);
        Assert.Equal([true, true], Seen(item));
        Frames(30);
        DeviceInput.PointerMoved(new(Screen.Width / 2, Screen.Height / 2));
        DeviceInput.PointerPressed();
        Frames(2);
        Assert.Equal([true, true], Seen(item));
        Frames(100);
        Assert.Equal([true, true], Seen(item));
        Assert.Equal(["3 sun"], touched);
        Visibility.OnClickVisibility -= hear;
    }

    [Theory]
    [InlineData("story", false, true, true)]
    [InlineData("story", true, false, true)]
    [InlineData("touch area", false, true, false)]
    [InlineData("Area", false, true, true)]
    public void WhatIsHiddenCanStillBeFoundUnlessItIsAButton(string parent, bool hasText, bool starsFly, bool isFound)
    {
        var item = Picture(parent, hasText);
        item.SetVisible(true);
        Assert.Equal([true, starsFly], Seen(item));
        item.EffectRotation();
        Frames(10);
        item.DoActionEnd(new(Json.Parse("{}")));
        Frames(10);
        Assert.Equal([false, false], Seen(item));
        Assert.Equal((isFound, 0), (item.Object.Get<BoxCollider2D>()!.Enabled, item.Object.EulerAngles.Z));
        if (hasText) Assert.False(item.Object.GetBelow<IQenText>()!.Visible);
    }

    [Fact]
    public void AWordTurnsOverToTheFaceThatAGivenOneShows()
    {
        WordScript solved = new SceneObject("word_0", objectsTrf).Add<WordScript>(), given = new SceneObject("word_1", objectsTrf).Add<WordScript>();
        solved.TurnOver();
        Frames(20);
        Assert.Equal(315, solved.Object.EulerAngles.X, 5f);
        Frames(30);
        given.MarkDone();
        Assert.Equal(solved.Object.LocalRotation, given.Object.LocalRotation, (a, b) => a == b);
    }

    [Fact]
    public void TheEnvelopeLeavesWithThePicture()
    {
        var area = new SceneObject("area", objectsTrf);
        area.Add<BoxCollider>().Size = new(500, 300);
        var envelope = Envelope.CreateInstance(null, area);
        var picture = QenSprite.CreateSpriteFromTexture("picture", null, new(200, 100), Texture.Solid(Color.White)).Object;
        envelope.SetImage(picture, new(200, 100));
        envelope.StartAnimation();
        Frames(60);
        float above = picture.Position.Y;
        Frames(90);
        Assert.True(picture.Position.Y < above - 30);

        int told = 0;
        envelope.FinishAnimation().OnEnd(() => told++);
        Frames(100);
        Assert.Equal(0, told);
        Assert.InRange(envelope.Transf.Position.X, 240, 250);
        Frames(100);
        envelope.FinishAnimation();
        Frames(200);
        Assert.Equal(1, told);
    }

    [Fact]
    public void TheInkRunsOutAndIsFilledAgain()
    {
        var pot = Templates.Instantiate("Templates/Tasks/Common/prefInkPot")!.Get<animInkpot>()!;
        string Shown() => pot.Object.Get<Sprite>()!.SpriteName[^2..];
        var levels = new List<string> { Shown() };
        for (int i = 0; i < 5; i++)
        {
            pot.animNext();
            levels.Add(Shown());
        }
        Assert.Equal(["05", "04", "03", "02", "01", "05"], levels);
        pot.animFrame(7);
        Assert.Equal("03", Shown());
        pot.animFrame(5);
        Assert.Equal("05", Shown());
        Assert.Empty(Warnings);
    }
}
