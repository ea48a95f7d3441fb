using Xunit;

namespace Quendrix.Engine.Tests;

public class RayTests : SceneTest
{
    static readonly Vec3 forward = new(0, 0, 1);

    readonly Camera camera;

    public RayTests() => camera = Camera.CreateMain();

    static SceneObject Card(string name, Vec3 at, Vec3 size)
    {
        var o = new SceneObject(name) { LocalPosition = at };
        o.Add<BoxCollider>().Size = size;
        return o;
    }

    static string? HitAt(float x, float y = 0) => Rays.Nearest(new(x, y, -1000), forward)?.Object.Name;

    /// <summary>A card 100 wide and 40 high at the origin: how far from the middle is it still hit?</summary>
    [Theory]
    [InlineData(0, 0, 0, 1, 1, 1, 49, 19)]
    [InlineData(0, 0, 90, 1, 1, 1, 19, 49)]
    [InlineData(0, 60, 0, 1, 1, 1, 24, 19)]
    [InlineData(180, 0, 0, 1, 1, 1, 49, 19)]
    [InlineData(0, 0, 0, -2, 1, 1, 99, 19)]
    [InlineData(0, 0, 0, 1, 1, 0, 49, 19)]
    [InlineData(0, 0, 0, 1, 1, 1e-6f, 49, 19)]
    [InlineData(0, 90, 0, 1, 1, 1, -1, -1)]
    [InlineData(0, 0, 0, 0, 1, 1, -1, -1)]
    [InlineData(0, 0, 0, 1e-6f, 1e-6f, 1e-6f, -1, -1)]
    [InlineData(30, 40, 50, 1e-6f, 1e-6f, 1e-6f, -1, -1)]
    public void Colliders_follow_every_turn_and_scale(float rx, float ry, float rz, float sx, float sy, float sz, float reachX, float reachY)
    {
        var o = new SceneObject("o") { LocalEulerAngles = new(rx, ry, rz), LocalScale = new(sx, sy, sz) };
        var solid = o.Add<BoxCollider>();
        var quad = new SceneObject("quad", o).Add<QuadCollider>();
        var flat = o.Add<BoxCollider2D>();
        solid.Size = new(100, 40, 0);
        quad.Size = flat.Size = new(100, 40);

        foreach (var (x, y) in new[] { (0f, 0f), (reachX, 0), (-reachX, 0), (0, reachY), (reachX + 2, 0), (0, reachY + 2) })
        {
            var isOn = reachX > 0 && x <= reachX && y <= reachY;
            Assert.Equal(isOn, flat.Contains(new(x, y)));
            Assert.Equal(isOn ? 2 : 0, Rays.All(new(x, y, -1000), forward).Count);
        }
        foreach (var bounds in new[] { solid.Bounds, quad.Bounds, flat.Bounds })
            Assert.True(float.IsFinite(bounds.Size.SquaredLength + bounds.Center.SquaredLength));
    }

    [Fact]
    public void A_hit_tells_distance_point_and_the_side_that_was_met()
    {
        Card("box", new(10, 0, 0), new(20, 20, 40));
        var ball = new SceneObject("ball") { LocalPosition = new(100, 0, 0), LocalScale = new(2, 1, 1) };
        ball.Add<SphereCollider>().Radius = 10;
        var front = Rays.Nearest(new(5, 5, -100), new(0, 0, 3))!.Value;
        Assert.Equal((80, new Vec3(5, 5, -20), new Vec3(0, 0, -1)), (front.Distance, front.Point, front.Normal));
        var side = Rays.Nearest(new(50, 0, 0), new(-1, 0, 0))!.Value;
        Assert.Equal((30, new Vec3(1, 0, 0)), (side.Distance, side.Normal));
        var round = Rays.Nearest(new(50, 0, 0), new(1, 0, 0))!.Value;
        Assert.Equal((30, new Vec3(-1, 0, 0)), (round.Distance, round.Normal));
        Assert.Null(Rays.Nearest(new(50, 0, 0), new(1, 0, 0), length: 29));
        Assert.Null(Rays.Nearest(new(50, 0, 0), Vec3.Zero));
    }

    [Theory]
    [InlineData(0, 0, 0.5f, 0.5f)]
    [InlineData(-50, -20, 0, 0)]
    [InlineData(50, 20, 1, 1)]
    [InlineData(25, -10, 0.75f, 0.25f)]
    public void A_quad_tells_where_on_its_texture_it_was_hit(float x, float y, float u, float v)
    {
        var o = new SceneObject("picture") { LocalPosition = new(7, 0, 3), LocalScale = new(2, 2, 1) };
        o.Add<QuadCollider>().Size = new(50, 20);
        var hit = Rays.Seen(camera, camera.ToScreen(new(7 + x, y)))!.Value;
        Assert.True((hit.TextureCoordinate - new Vec2(u, v)).Length < 1e-4f, hit.TextureCoordinate.ToString());
    }

    [Fact]
    public void A_collider_around_the_start_is_left_out()
    {
        Card("dragged", new(0, 0, -50), new(50, 50, 10));
        Card("flat", new(0, 0, -40), new(50, 50, 0));
        Card("below", new(0, 0, 5), new(50, 50, 1));
        Assert.Equal("flat", Rays.Nearest(new(0, 0, -50), forward)?.Object.Name);
        Assert.Equal("below", Rays.Nearest(new(0, 0, -40), forward)?.Object.Name);
        Assert.Equal(["dragged", "flat", "below"], Rays.All(new(0, 0, -1000), forward).Select(h => h.Object.Name));
    }

    [Fact]
    public void The_nearer_is_in_front_and_at_equal_depth_the_one_drawn_later()
    {
        var first = Card("first", new(0, 0, 0), new(50, 50, 0));
        var child = new SceneObject("child", first);
        child.Add<BoxCollider>().Size = new(10, 10, 0);
        Card("second", new(25, 0, 0), new(50, 50, 0));
        Assert.Equal("child", HitAt(-4));
        Assert.Equal("second", HitAt(4));
        first.SetAsLastSibling();
        Assert.Equal("child", HitAt(4));
        Assert.Equal("first", HitAt(20));
        Card("near", new(0, 0, -1), new(50, 50, 0)).SetAsFirstSibling();
        Assert.Equal("near", HitAt(4));

        foreach (var (name, z) in new[] { ("a", 0f), ("b", 0f), ("c", 5f) })
            new SceneObject(name) { LocalPosition = new(0, 0, z) }.Add<BoxCollider2D>().Size = new(10, 10);
        Assert.Equal(["b", "a", "c"], Rays.All2D(Vec2.Zero).Select(c => c.Object.Name));
        Assert.Equal("b", Rays.Nearest2D(Vec2.Zero)?.Object.Name);
    }

    [Fact]
    public void Whatever_changed_earlier_in_the_frame_counts()
    {
        var above = new SceneObject("above");
        var o = Card("o", Vec3.Zero, new(10, 10, 0));
        o.SetParent(above);
        var box = o.Get<BoxCollider>()!;
        Assert.Equal("o", HitAt(0));
        above.LocalPosition = new(100, 0, 0);
        Assert.Null(HitAt(0));
        Assert.Equal("o", HitAt(100));
        box.Center = new(30, 0, 0);
        Assert.Equal("o", HitAt(130));
        var copy = o.Clone(name: "copy");
        copy.LocalPosition = new(-100, 0, 0);
        Assert.Equal("copy", HitAt(-70));
        box.Enabled = false;
        Assert.Null(HitAt(130));
        box.Enabled = true;
        above.Active = false;
        Assert.Null(HitAt(130));
        above.Active = true;
        Assert.Equal("o", HitAt(130));
        above.Destroy();
        Assert.Null(HitAt(130));
    }

    [Fact]
    public void Layers_and_the_reach_of_the_camera_leave_things_out()
    {
        var card = Card("card", Vec3.Zero, new(10, 10, 0));
        card.Layer = 8;
        var middle = new Vec2(Screen.Width / 2, Screen.Height / 2);
        Assert.NotNull(Rays.Seen(camera, middle));
        Assert.NotNull(Rays.Seen(camera, middle, layers: 1 << 8));
        Assert.Null(Rays.Seen(camera, middle, layers: 1 << 7));
        card.Layer = Rays.IgnoredLayer;
        Assert.Null(Rays.Seen(camera, middle));
        Assert.NotNull(Rays.Seen(camera, middle, layers: 1u << Rays.IgnoredLayer));
        card.Layer = 0;
        card.LocalPosition = new(0, 0, 41);
        Assert.Null(Rays.Seen(camera, middle));
        Assert.NotNull(Rays.Seen(camera, middle, length: 2000));
    }

    [Fact]
    public void A_polygon_may_have_dents()
    {
        var shape = new SceneObject("u").Add<PolygonCollider2D>();
        Assert.False(shape.Contains(Vec2.Zero));
        shape.Points = [new(0, 0), new(30, 0), new(30, 30), new(20, 30), new(20, 10), new(10, 10), new(10, 30), new(0, 30)];
        Assert.True(shape.Contains(new(5, 20)));
        Assert.False(shape.Contains(new(15, 20)));
        shape.Offset = new(10, 0);
        Assert.True(shape.Contains(new(15, 20)));
        Assert.Equal(new Vec2(30, 30), shape.Bounds.Rect.Size);
    }
}
