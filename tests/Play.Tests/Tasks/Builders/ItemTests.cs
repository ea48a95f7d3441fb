namespace Quendrix.Tests;

public class ItemTests : GameTest
{
    readonly List<string> heard = [];

    static ItemAnim Item(string name = "item") => new SceneObject(name).Add<ItemAnim>();

    [Fact]
    public void AnItemWalksToItsTargetAndTellsOnce()
    {
        var item = Item();
        item.isSelected = true;
        item.targetPosition = new(300, 0, -5);
        item.animToTargetLine = true;
        item.OnEndAnim(() => heard.Add("there"));
        Item("other").animToTargetLine = true;
        Frames(10);
        Assert.Empty(heard);
        Frames(20);
        Assert.Equal(["there"], heard);
        Assert.True(item.Object.LocalPosition == new Vec3(300, 0, -5));
        Frames(10);
        Assert.False(item.isSelected);
    }

    [Fact]
    public void AFrozenItemWaits()
    {
        var item = Item();
        item.GOTargetLerp(new(100, 0), 7);
        item.freeze = true;
        Frames(5);
        Assert.Equal(0, item.Object.LocalPosition.X);
        item.freeze = false;
        Frames(60);
        Assert.Equal(100, item.Object.LocalPosition.X);
    }

    [Fact]
    public void AnItemTurnsToItsOtherSide()
    {
        var item = Item();
        item.targetRotation = Rotation.FromEuler(new(0, 180, 0));
        item.animToRotation = true;
        Frames(600);
        Assert.False(item.animToRotation);
        Assert.True(item.Object.LocalRotation == item.targetRotation);
    }

    [Theory]
    [InlineData(0), InlineData(1), InlineData(2), InlineData(3), InlineData(4), InlineData(5), InlineData(6)]
    public void EffectsEndWhereTheyShould(int effect)
    {
        var item = Item();
        item.TweenEffect(new(50, 20), effect, 0.5f, Apearence: true).OnEndEffect(() => heard.Add("in"));
        Frames(120);
        Assert.True((item.Object.LocalPosition - new Vec3(50, 20)).Length < 0.01f);
        Assert.True((item.Object.LocalScale - Vec3.One).Length < 0.01f);
        Assert.Equal(["in"], heard);

        item.TweenEffect(new(500, 20), effect, 0.5f, Apearence: false).OnEndEffect(() => heard.Add("out"));
        Frames(120);
        Assert.Equal(["in", "out"], heard);
        Assert.False(item.Object);
    }

    [Fact]
    public void AStripStopsAtItsEnds()
    {
        var slides = Enumerable.Range(0, 3).Select(i =>
        {
            var slide = new SceneObject($"slide{i}") { LocalPosition = new(100 * i, 0) };
            slide.Add<BoxCollider>().Size = new(90, 50);
            return slide;
        }).ToArray();
        var strip = TaskUtils.CreateDragArea(Templates.Load("Tasks/Common/BlankBackground")!, "strip", 10, Color.Clear, slides).Get<ItemAnim>()!;
        Assert.Equal(-1, strip.animToPrevItemDrag());
        Assert.Equal(1, strip.animToNextItemDrag());
        Frames(30);
        // The slide stands where the strip's parent has its middle.
        Assert.Equal(0, slides[1].Position.X, 0.01f);
        Assert.Equal(2, strip.animToNextItemDrag());
        Assert.Equal(-1, strip.animToNextItemDrag());
        strip.CompleteAnimItemDrag();
        Assert.Equal(0, slides[2].Position.X, 0.01f);
        strip.Object.LocalPosition += new Vec3(110, 0);
        Assert.Equal(1, strip.animToNearestItemDrag());
    }

    static CarouselItem Place(int angle, CarouselRing ring)
    {
        var place = new SceneObject("place").Add<CarouselItem>();
        var cloud = new SceneObject("cloud", place.Object);
        cloud.Add<ItemAnim>();
        cloud.Add<MeshVisual>();
        place.ItemInit(cloud.Add<CloudItem>());
        place.setCircleMotion(angle, ring);
        return place;
    }

    [Fact]
    public void APlaceTravelsToTheFrontAndItsItemIsChosen()
    {
        var ring = new CarouselRing(new(10, 20), new(200, 50), Shift: 90, StepAngle: 40, Speed: 100, ScaleLoss: 0.4f,
            IsColorEffect: true, IsSingleChoice: true);
        var place = Place(180, ring);
        Assert.Equal(0.72f, place.Object.LocalScale.X, 0.001f);
        Assert.Equal(0.6f, place.Object.GetBelow<MeshVisual>()!.Color.R, 0.001f);
        place.angleSign = -1;
        place.RunAnimToAngle(0);
        Frames(200);
        Assert.Equal((0, false), (place.Angle, place.animToCircle));
        Assert.True((place.Object.LocalPosition - new Vec3(10, -30, 0)).Length < 0.01f);
        Assert.True(place.qenItem!.IsSelected);
        Assert.Equal(Color.White, place.Object.GetBelow<MeshVisual>()!.Color);
    }

    [Fact]
    public void AFingerTurnsTheCarousel()
    {
        var place = Place(10, new CarouselRing(Vec2.Zero, new(100, 100), 0, 40, 100, 0, IsFadeEffect: true));
        Assert.True(place.DragAnimToAngle(90, 1) == new Vec2(-100 * MathF.Cos(MathF.PI / 18), 100 - 100 * MathF.Sin(MathF.PI / 18)));
        Assert.Equal(Vec2.Zero, place.DragAnimToAngle(90, 1));
        place.DragAnimToAngle(360, 1);
        Assert.Equal(0, place.Angle);
        place.SetByAngle(100);
        Assert.Equal(0, place.Object.GetBelow<MeshVisual>()!.Color.A);
    }
}
