using Quendrix.Brivo2d;
using Xunit;

namespace Quendrix.Tests;

/// <summary>The character controller with its usual values, stepped over boxes. The floor is at y = 0.</summary>
public class CharacterTests : GameTest
{
    const float HalfHeight = 1.3f, HalfWidth = 0.7f;
    const int Water = 4, Ladder = 8, Plank = 11;

    sealed class Pad : RaycastCharacterInput
    {
        public void Set(float x = 0, float y = 0, bool jump = false) => (this.x, this.y, jumpButtonDown) = (x, y, jump);
    }

    readonly SceneObject player;
    readonly Pad pad;

    public CharacterTests()
    {
        AddBox(-50, -2, 50, 0);
        player = new("Player") { LocalPosition = new(0, 3), Layer = 10 };
        pad = player.Add<Pad>();
        player.Add<BoxCollider>().Size = new(2 * HalfWidth, 2 * HalfHeight, 4);
        player.Add(new RaycastCharacterController
        {
            feetColliders = [Probe(-0.5f, 0, RC_Direction.DOWN), Probe(0.5f, 0, RC_Direction.DOWN)],
            headColliders = [Probe(-0.5f, 0, RC_Direction.UP), Probe(0.5f, 0, RC_Direction.UP)],
            sideColliders = [.. from y in new[] { -0.9f, 0.9f } from way in new[] { RC_Direction.LEFT, RC_Direction.RIGHT } select Probe(0, y, way)],
        });
        Seconds(1);

        static RaycastCollider Probe(float x, float y, RC_Direction way) =>
            new() { offset = new(x, y), direction = way, distance = x == 0 ? HalfWidth : HalfHeight };
    }

    float Feet => player.Position.Y - HalfHeight;

    static SceneObject AddBox(float left, float bottom, float right, float top, int layer = 0)
    {
        var box = new SceneObject("Box") { LocalPosition = new((left + right) / 2, (bottom + top) / 2), Layer = layer };
        box.Add<BoxCollider>().Size = new(right - left, top - bottom, 4);
        return box;
    }

    /// <summary>The highest that the feet get.</summary>
    float Jump()
    {
        float highest = 0;
        EachFrame = () => highest = Math.Max(highest, Feet);
        pad.Set(jump: true);
        Frames(3);
        pad.Set();
        Seconds(2);
        return highest;
    }

    [Theory]
    [InlineData(0.7f, 3)]
    [InlineData(-0.7f, -3)]
    [InlineData(3, 8)]
    public void It_lands_and_walks_or_runs(float input, float speed)
    {
        pad.Set(x: input);
        Seconds(0.5);
        float start = player.Position.X;
        Seconds(1);
        Assert.Equal(speed, player.Position.X - start, 0.05f);
        Assert.Equal(0, Feet, 0.01f);
    }

    [Fact]
    public void A_step_stops_it_even_in_very_long_frames()
    {
        AddBox(3, 0, 5, 1);
        pad.Set(x: 3);
        Frames(30, seconds: 1);
        Assert.Equal(3 - HalfWidth, player.Position.X, 0.2f);
        Assert.Equal(0, Feet, 0.01f);
    }

    [Theory]
    [InlineData(-1, 2.9f, 0)]
    [InlineData(0, 3.5f - 2 * HalfHeight, 0)]
    [InlineData(Plank, 2.9f, 3.7f)]
    public void A_jump_is_stopped_by_a_ceiling_and_passes_a_plank(int layerAbove, float height, float landsAt)
    {
        if (layerAbove >= 0) AddBox(-2, 3.5f, 2, 3.7f, layerAbove);
        Assert.Equal(Math.Max(height, landsAt), Jump(), 0.1f);
        Assert.Equal(landsAt, Feet, 0.02f);
    }

    [Fact]
    public void It_climbs_a_ladder_and_slides_down_without_a_key()
    {
        AddBox(-1, 0, 1, 20, Ladder);
        Frames(2);
        pad.Set(y: 0.7f);
        Seconds(2);
        Assert.Equal(5, Feet, 0.1f);
        pad.Set();
        Seconds(2);
        Assert.Equal(0, Feet, 0.01f);
    }

    [Fact]
    public void In_water_it_sinks_slowly_swims_up_and_loses_health()
    {
        AddBox(-9, 0, 9, 20, Water);
        player.Position = new(0, 15);
        Seconds(1);
        float start = Feet;
        Seconds(1);
        Assert.Equal(-2, Feet - start, 0.05f);
        pad.Set(y: 0.7f);
        Seconds(1);
        Assert.InRange(Feet - start, -0.2f, 0.2f);
        Assert.Equal(96, HealthHandler.points);
    }

    [Theory]
    [InlineData(true, 6)]
    [InlineData(false, 0)]
    public void A_friend_carries_it_only_when_it_may_be_stood_on(bool isTopFeet, float carried)
    {
        var friend = AddBox(-2, 3, 2, 4);
        friend.Tag = MCtrl.FriendTag;
        friend.Add(new CharacterSettings { isTopFeet = isTopFeet });
        friend.Add(new FriendsCharacterController { ignoreLayer = Plank, isGravity = false });
        player.Position = new(0.5f, 5.6f);
        Seconds(1.5);
        float start = player.Position.X;
        Seconds(2);
        Assert.Equal(carried, player.Position.X - start, 0.1f);
        Assert.Equal(isTopFeet ? 4 : 0, Feet, 0.02f);
    }

    [Fact]
    public void A_rider_settles_on_its_friends_back_and_stays_there_when_that_turns_at_a_wall()
    {
        AddBox(6, 0, 7, 9);
        var friend = AddBox(-2, 3, 2, 4);
        friend.Tag = MCtrl.FriendTag;
        friend.Add<Sprite>();
        friend.Add<SpriteAnimator>();
        friend.Add(new CharacterSettings { isTopFeet = true });
        var walk = new FriendsCharacterController { ignoreLayer = Plank, isGravity = false };
        walk.sideColliders = [new() { transform = friend, direction = RC_Direction.RIGHT, distance = 2.5f }];
        friend.Add(walk);
        player.Position = new(1, 5.6f);
        Until(() => walk.Velocity.X < 0);
        Frames(5);
        Assert.Equal(0, player.Position.X - friend.Position.X, 0.2f);
    }
}
