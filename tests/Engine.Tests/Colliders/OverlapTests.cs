using Xunit;

namespace Quendrix.Engine.Tests;

public class OverlapTests : SceneTest
{
    sealed class Listener : Behaviour
    {
        public readonly List<string> Heard = [];

        protected override void OnOverlapEnter(Collider other) => Heard.Add("enter " + other.Object.Name);
        protected override void OnOverlapStay(Collider other) => Heard.Add("stay " + other.Object.Name);
        protected override void OnOverlapLeave(Collider other) => Heard.Add("leave " + other.Object.Name);
        protected override void OnFrame() => Heard.Add("frame");

        public string Taken()
        {
            var all = string.Join(", ", Heard);
            Heard.Clear();
            return all;
        }
    }

    static T Make<T>(string name, Vec3 at) where T : Collider, new() => new SceneObject(name) { LocalPosition = at }.Add<T>();

    [Theory]
    [InlineData(9, 0, 0, 0, true)]
    [InlineData(10, 0, 0, 0, false)]
    [InlineData(11, 0, 0, 0, false)]
    [InlineData(11, 0, 0, 45, true)]
    [InlineData(11, 11, 0, 45, false)]
    [InlineData(0, 0, 9, 0, true)]
    [InlineData(0, 0, 11, 0, false)]
    public void Turned_boxes_overlap_when_no_gap_is_between_them(float x, float y, float z, float turn, bool overlap)
    {
        BoxCollider a = Make<BoxCollider>("a", Vec3.Zero), b = Make<BoxCollider>("b", new(x, y, z));
        BoxCollider2D c = Make<BoxCollider2D>("c", Vec3.Zero), d = Make<BoxCollider2D>("d", new(x, y, z));
        a.Size = b.Size = new(10, 10, 10);
        c.Size = d.Size = new(10, 10);
        b.Object.LocalEulerAngles = d.Object.LocalEulerAngles = new(0, 0, turn);
        Assert.Equal((overlap, overlap), (a.Overlaps(b), b.Overlaps(a)));
        Assert.Equal(overlap || z > 0, c.Overlaps(d));
        Assert.False(a.Overlaps(c));
    }

    [Fact]
    public void Flat_round_and_hidden_shapes()
    {
        BoxCollider card = Make<BoxCollider>("card", Vec3.Zero), other = Make<BoxCollider>("other", new(5, 0, 0));
        card.Size = other.Size = new(10, 10, 0);
        Assert.True(card.Overlaps(other));
        other.Object.LocalPosition = new(5, 0, 1);
        Assert.False(card.Overlaps(other));

        var ball = Make<SphereCollider>("ball", new(0, 0, 9));
        ball.Radius = 10;
        Assert.True(ball.Overlaps(card) && card.Overlaps(ball));
        ball.Object.LocalPosition = new(13, 13, 0);
        Assert.False(ball.Overlaps(card));
        ball.Object.LocalPosition = new(11, 11, 0);
        Assert.True(ball.Overlaps(card));
        ball.Object.LocalScale = new(1e-6f, 1e-6f, 1e-6f);
        ball.Object.LocalPosition = Vec3.Zero;
        Assert.False(ball.Overlaps(card) || card.Overlaps(ball));

        CircleCollider2D hole = Make<CircleCollider2D>("hole", Vec3.Zero), same = Make<CircleCollider2D>("same", Vec3.Zero);
        hole.Radius = same.Radius = 10;
        var dot = Make<BoxCollider2D>("dot", new(0, 0, 100));
        Assert.True(hole.Overlaps(same) && hole.Overlaps(dot) && dot.Overlaps(hole));
    }

    [Fact]
    public void Each_object_hears_once_what_comes_stays_and_leaves_before_its_frame()
    {
        BoxCollider a = Make<BoxCollider>("a", Vec3.Zero), b = Make<BoxCollider>("b", new(0.5f, 0, 0));
        Make<BoxCollider2D>("flat", Vec3.Zero);
        Listener ofA = a.Object.Add<Listener>(), ofB = b.Object.Add<Listener>();
        a.Object.Add<SphereCollider>();
        a.Object.Get<SphereCollider>()!.Enabled = false;
        Frames(2);
        Assert.Equal("enter b, frame, stay b, frame", ofA.Taken());
        Assert.Equal("enter a, frame, stay a, frame", ofB.Taken());
        b.Object.Position = new(9, 0, 0);
        Frames(2);
        Assert.Equal("leave b, frame, frame", ofA.Taken());
        b.Object.Position = Vec3.Zero;
        Frames(1);
        b.Enabled = false;
        Frames(1);
        Assert.Equal("enter b, frame, leave b, frame", ofA.Taken());
        b.Enabled = true;
        Frames(1);
        ofA.Taken();
        b.Object.Destroy();
        ofB.Taken();
        Frames(2);
        Assert.Equal("leave b, frame, frame", ofA.Taken());
        Assert.DoesNotContain("leave", ofB.Taken(), StringComparison.Ordinal);
    }
}
