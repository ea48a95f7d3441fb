namespace Quendrix.Tests;

public class SpriteTests : WidgetTest
{
    [Theory]
    [InlineData(100, 0, 100, 50)]
    [InlineData(0, 50, 100, 50)]
    [InlineData(30, 40, 30, 40)]
    [InlineData(0, 0, 0, 0)]
    public void AMissingSideFollowsFromThePicture(float width, float height, float shownWidth, float shownHeight)
    {
        var sprite = QenSprite.CreateSpriteFromTexture("picture", null, new(width, height), new Texture(200, 100));
        Assert.Equal(new Vec2(shownWidth, shownHeight), sprite.SprRenderer.LocalBounds.Size);
    }

    [Fact]
    public void BothKindsOfCollidersFollowItsSize()
    {
        var sprite = QenSprite.CreateSpriteFromCollection("card", null, new(80, 80), "ButtonIconCollection", "panelCircle",
            isCollider3d: true, isCollider2d: true, border: 0.5f, sprScale: 0.5f);
        sprite.Size = new(200, 60);
        Assert.Equal(new Vec2(200, 60), sprite.slicedSprite!.ShownSize);
        Assert.True(sprite.Collider3d!.Size == new Vec3(200, 60, 0.1f));
        Assert.Equal(new Vec2(200, 60), sprite.Collider2d!.Size);
        Assert.Equal("cardProt2d", sprite.Collider2d.Object.Name);
    }

    /// <summary>However small its corners are drawn.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(0.1f)]
    [InlineData(0.01f)]
    public void APanelIsSolid(float corners)
    {
        TaskUtils.CreatePanel(QuendrixController.objectsTrf, Vec3.Zero, new(400, 300), corners, QuendrixController.QuendrixColors.Red);
        var drawn = Capture.World(new(-50, -50, 100, 100), keepPixels: true);
        Assert.Equal(ColorUtils.quendrixColors[QuendrixController.QuendrixColors.Red].ToString(), drawn.GetPixel(50, 50).ToString());
    }

    [Fact]
    public void ANewFadeEndsTheOldOneWithItsCallback()
    {
        var heard = new List<string>();
        var sprite = QenSprite.CreateSpriteFromTexture("picture", null, new(10, 10), texture: null);
        sprite.DoFade(-1, 1, () => heard.Add("out"));
        Frames(2);
        sprite.DoFade(1.5f, 0.1f, () => heard.Add("in"));
        Assert.Equal(["out"], heard);
        Frames(10);
        Assert.Equal(["out", "in"], heard);
        Assert.Equal(1, sprite.Color.A);
        Assert.Null(sprite.DoFade(0.5f, 0, () => heard.Add("now")));
        Assert.Equal("now", heard[^1]);
    }

    [Fact]
    public void AnOverlayTakesTouchesUntilItIsGone()
    {
        int ends = 0;
        var overlay = TaskUtils.OverlayFadeIn(QuendrixController.objectsTrf, -100, 0.5f, 0.1f);
        Frames(10);
        Assert.Equal(0.5f, overlay.Color.A, 0.01f);
        var corner = new Vec2(1, 1);
        Assert.Same(overlay.Collider3d, Rays.Seen(Camera.Main, corner)!.Value.Collider);
        Assert.Same(overlay.Collider2d, Rays.Seen2D(Camera.Main, corner));
        TaskUtils.OverlayFadeOut(overlay, 0.1f, () => ends++);
        TaskUtils.OverlayFadeOut(null, 0.1f, () => ends++);
        Frames(10);
        Assert.Equal(1, ends);
        Assert.False(overlay);
        Assert.Null(Rays.Seen(Camera.Main, corner));
    }

    [Theory]
    [InlineData(40, 200, 1)]
    [InlineData(300, 200, 5)]
    [InlineData(300, 200, 0)]
    [InlineData(0, 0, 1)]
    public void APanelHasTheSizeItWasAskedFor(float width, float height, float radiusScale)
    {
        var panel = TaskUtils.CreatePanel(null, Vec3.Zero, new(width, height), radiusScale, borderWidth: 4);
        Assert.Equal(width, panel.ShownSize.X, 0.01f);
        Assert.Equal(height, panel.ShownSize.Y, 0.01f);
        Assert.Equal(width + 4, panel.Object.Find("border")!.Get<Sprite>()!.ShownSize.X, 0.01f);
    }

    [Fact]
    public void AnUnknownCollectionIsReportedAndShowsNothing()
    {
        var sprite = TaskUtils.CreateSpriteFromCollection("x", null, new(10, 10), "NoSuchCollection", "y");
        Assert.Null(sprite.Picture);
        Assert.Contains(Warnings, w => w.Contains("NoSuchCollection"));
    }

    [Fact]
    public void WhatScrolledOutCanNotBeTouched()
    {
        var view = new SceneObject("view");
        TaskUtils.AddVerticalMaskForView(view, new(200, 100), 6, isBotProtect: true, isTopProtect: true);
        var item = new SceneObject("item", view) { LocalPosition = new(0, 0, -2) };
        item.Add<BoxCollider>().Size = new(100, 20, 1);
        Assert.Same(item, Seen(0));
        foreach (var y in (float[])[-80, 80])
        {
            item.LocalPosition = new(0, y, -2);
            Assert.NotSame(item, Seen(y));
        }

        static SceneObject Seen(float y) => Rays.Seen(Camera.Main, new(Screen.Width / 2, Screen.Height / 2 + y))!.Value.Object;
    }
}
