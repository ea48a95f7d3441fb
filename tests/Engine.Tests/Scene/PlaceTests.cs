using Xunit;

namespace Quendrix.Engine.Tests;

public class PlaceTests : SceneTest
{
    static void Near(Vec3 expected, Vec3 actual) =>
        Assert.True(Vec3.Distance(expected, actual) < 0.01f, $"expected {expected}, is {actual}");

    [Theory]
    [InlineData(0, 0, 30)]
    [InlineData(270, 0, 0)]
    [InlineData(0, 180, 45)]
    [InlineData(20, 300, 100)]
    public void Angles_read_back(float x, float y, float z) =>
        Near(new(x, y, z), new SceneObject("o") { LocalEulerAngles = new(x, y, z) }.LocalEulerAngles);

    [Fact]
    public void A_new_parent_keeps_the_world_or_the_local_values()
    {
        var above = new SceneObject("above") { LocalPosition = new(10, 0, 0), LocalScale = new(2, 2, 2), LocalEulerAngles = new(0, 0, 90) };
        var a = new SceneObject("a") { LocalPosition = new(10, 4, 1) };
        var b = new SceneObject("b") { LocalPosition = new(1, 0, 0) };
        a.SetParent(above);
        b.SetParent(above, keepWorld: false);
        Near(new(10, 4, 1), a.Position);
        Near(new(2, 0, 0.5f), a.LocalPosition);
        Near(Vec3.One, a.WorldScale);
        Near(new(0, 0, 0), a.EulerAngles);
        Near(new(10, 2, 0), b.Position);
        above.LocalPosition = Vec3.Zero;
        Near(new(0, 2, 0), b.Position);
    }

    [Theory]
    [InlineData(-1, 1)]
    [InlineData(1, -2)]
    public void Below_a_mirrored_parent_things_keep_their_place_turn_and_scale(float x, float y)
    {
        var mirror = new SceneObject("mirror", new SceneObject("above") { LocalEulerAngles = new(0, 0, 20) })
            { LocalScale = new(x, y, 1), LocalPosition = new(5, 5, 0) };
        var child = new SceneObject("child") { LocalPosition = new(1, 2, 3), LocalScale = new(3, 3, 3), LocalEulerAngles = new(0, 0, 65) };
        var corner = child.ToWorld(new(10, 5, 0));
        child.SetParent(mirror);
        Near(new(0, 0, 65), child.EulerAngles);
        if (MathF.Abs(x) == MathF.Abs(y)) Near(corner, child.ToWorld(new(10, 5, 0)));
        child.SetParent(null);
        Near(new(1, 2, 3), child.Position);
        Near(new(0, 0, 65), child.EulerAngles);
        Assert.True(child.LocalScale is { X: > 2, Y: > 2 }, child.LocalScale.ToString());
    }

    [Theory]
    [InlineData(1e-6f, 1e-6f)]
    [InlineData(0, 1)]
    [InlineData(-1, 0)]
    public void Hidden_and_flat_objects_never_give_nonsense(float x, float y)
    {
        var hidden = new SceneObject("hidden") { LocalScale = new(x, y, 1e-6f) };
        var child = new SceneObject("child") { LocalPosition = new(5, 5, 5) };
        child.SetParent(hidden);
        foreach (var v in new[] { child.LocalPosition, child.LocalScale, child.Position, child.WorldScale, hidden.ToLocal(new(3, 3, 3)) })
            Assert.True(float.IsFinite(v.X + v.Y + v.Z), v.ToString());
        child.SetParent(null);
        Assert.True(float.IsFinite(child.LocalScale.SquaredLength));
    }

    [Fact]
    public void Objects_are_found_by_name_path_and_part_also_when_inactive()
    {
        var top = new SceneObject("top");
        var letter = new SceneObject("frLetter", top);
        var back = new SceneObject("bgLetter", letter) { Active = false };
        Assert.Same(back, top.Find("frLetter/bgLetter"));
        Assert.Same(letter, top.FindContaining("Letter"));
        Assert.Null(top.Find("bgLetter"));
        back.Add<Recorder>();
        Assert.Null(top.GetBelow<Recorder>());
        Assert.NotNull(top.GetBelow<Behaviour>(inactiveToo: true));
    }
}
