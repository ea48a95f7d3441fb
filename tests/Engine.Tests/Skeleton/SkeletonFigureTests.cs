/*
 * Plays a figure with one white square in a scene and checks the pixels, the box for rays,
 * followers, copies and the log. The constructor reads the figure; a test then sets an animation
 * on a track, lets time pass with Frames, and looks at pixels after Draw or at object positions.
 * In "go" the bone "hand" stands at x = 10 + 100 x t, turned by 90 degrees and doubled in size,
 * which gives the expected numbers.
 */
using Xunit;
using static Quendrix.Engine.Tests.TestSkeleton;

namespace Quendrix.Engine.Tests;

public class SkeletonFigureTests : DrawnTest
{
    const string Atlas = "page.png\nsize: 8, 8\ncard\nbounds: 0, 0, 8, 8\n";

    /// <summary>A white square of 40 units that moves by 100 in 1 s, with a box of its own size in the slot "touch".</summary>
    const string Json = """
        { "bones": [{ "name": "root" }, { "name": "hand", "parent": "root", "x": 10 }],
          "slots": [{ "name": "card", "bone": "hand", "attachment": "card" }, { "name": "touch", "bone": "hand", "attachment": "touch" }],
          "skins": [{ "name": "default", "attachments": {
            "card": { "card": { "width": 40, "height": 40 } },
            "touch": { "touch": { "type": "boundingbox", "vertexCount": 4, "vertices": [-20, -20, 20, -20, 20, 20, -20, 20] } } } },
            { "name": "plain" }],
          "animations": {
            "go": { "bones": { "hand": { "translatex": [{}, { "time": 1, "value": 100 }], "rotate": [{ "value": 90 }],
            "scale": [{ "x": 2, "y": 2 }] } } },
            "hide": { "slots": { "touch": { "attachment": [{ "name": null }] } } } } }
        """;

    /// <summary>
    /// xUnit builds a new instance for each test, so a speed, skin or track set in one does not
    /// reach the next.
    /// </summary>
    readonly SkeletonFigure figure;

    public SkeletonFigureTests() => figure = SkeletonFigure.Create(SkeletonAsset.Read("card", Json, Atlas, [Texture.Solid(Color.White, 8, 8)])!);

    [Fact]
    public void It_draws_in_its_colour_where_its_bones_are()
    {
        Camera.Clear = Color.Black;
        figure.Color = new(1, 0, 0, 0.5f);
        Frames(1);
        Draw();
        // The square is 40 wide around (10, 0) and ends at x = 30, so (35, 0) is outside. Red at
        // half opacity over black gives 800000.
        Assert.Equal(("800000", "000000"), (At(25, 15), At(35, 0)));
        Near(new(10, 0), figure.Bounds.Center);
        Near(new(40, 40), figure.Bounds.Size);

        figure.Tracks.Set(0, "go");
        Frames(1, 0.5f);
        Draw();
        // After half a second the centre is at x = 60 and the square is 80 wide, from 20 to 100,
        // so (0, 0) is black again.
        Assert.Equal(("000000", "800000"), (At(0, 0), At(95, 35)));
    }

    [Fact]
    public void A_picture_larger_than_the_screen_is_cropped_without_a_gap()
    {
        Camera.Clear = Color.Black;
        figure.Object.LocalScale = new(-100, 100, 1);
        Frames(1);
        Draw();
        float x = Width / 2f - 0.5f, y = Height / 2f - 0.5f;
        Assert.All([At(-x, -y), At(x, y), At(x, -y), At(-x, y)], color => Assert.Equal("FFFFFF", color));
    }

    [Fact]
    public void At_rest_nothing_is_drawn_again()
    {
        figure.Tracks.Set(0, "go");
        // Two seconds carry "go" past its length of 1, after which the pose stands still and
        // further frames change no picture.
        Frames(1, 2);
        Assert.True(Draw());
        Frames(5);
        Assert.False(Draw());
    }

    [Fact]
    public void The_box_follows_its_bone_and_vanishes_with_its_attachment()
    {
        var box = figure.Object.Find("touch")!.Get<BoxFollower>()!;
        // The follower must leave z alone, so this -3 has to survive the frame.
        box.Object.LocalPosition = box.Object.LocalPosition.WithZ(-3);
        figure.Object.LocalPosition = new(5, 5);
        figure.Tracks.Set(0, "go");
        Frames(1, 0.5f);
        Assert.Equal(new Vec3(65, 5, -3), box.Object.Position);
        Assert.Equal(new Vec3(2, 2, 1), box.Object.LocalScale);
        Assert.Equal(90, box.Object.EulerAngles.Z, 0.01f);
        Near(new(-20, -20), box.Corners[0]);
        Assert.Equal("touch", Rays.Nearest2D(new(65, 5))?.Object.Name);

        figure.Tracks.Set(1, "hide");
        Frames(1);
        Assert.Null(box.Box);
        Assert.Empty(box.Corners);
        Assert.Null(Rays.Nearest2D(new(65, 5)));
    }

    [Fact]
    public void A_follower_may_live_elsewhere()
    {
        var hat = new SceneObject("hat", new SceneObject("shelf") { LocalPosition = new(100, 0) }).Add<BoneFollower>();
        hat.Bone = "hand";
        hat.Figure = figure;
        figure.Object.LocalScale = new(2, 2, 1);
        figure.Tracks.Set(0, "go");
        Frames(1, 0.5f);
        // The hand is at (10 + 50) x 2 = 120 in the world. The shelf's 100 must not be added to
        // it.
        Assert.Equal(new Vec3(120, 0), hat.Object.Position);
    }

    [Fact]
    public void A_copy_plays_on_by_itself()
    {
        var heard = 0;
        figure.Skin = "plain";
        figure.Tracks.Completed += _ => heard++;
        figure.Tracks.Set(0, "go");
        Frames(1, 0.25f);
        var copy = figure.Object.Clone().Get<SkeletonFigure>()!;
        Assert.Equal("plain", copy.Skin);
        figure.Speed = 0;
        Frames(1, 0.5f);
        Assert.Equal((0.25f, 0.75f), (figure.Tracks.Current(0)!.Time, copy.Tracks.Current(0)!.Time));
        Assert.Equal((35, 85), (figure.Object.Find("touch")!.Position.X, copy.Object.Find("touch")!.Position.X));
        Frames(1, 0.5f);
        // The copy has passed its end at 1.25 by now, but the handler hangs on the first figure's
        // tracks only.
        Assert.Equal(0, heard);
    }

    [Fact]
    public void A_restart_forgets_who_listened()
    {
        var heard = 0;
        figure.Tracks.Started += _ => heard++;
        figure.Tracks.Set(0, "go");
        Frames(1, 0.5f);
        figure.Restart();
        // No frame runs in between: Restart itself puts the bones back.
        Assert.Equal(10, figure.Object.Find("touch")!.Position.X);
        figure.Tracks.Set(0, "go");
        Assert.Equal(1, heard);
    }

    [Fact]
    public void What_cannot_be_read_gives_nothing_and_one_line()
    {
        // The lone line "card" counts as a page without a size. Read logs that and returns null
        // instead of throwing.
        Assert.Null(SkeletonAsset.Read("card", Json, "card", []));
        Assert.Equal([(LogKind.Error, "The figure \"card\" can't be read. Atlas: \"card\" has no \"size\"")], Lines);
    }
}
