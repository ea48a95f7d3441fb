/*
 * Checks where bones, mesh points and pictures end up for a given animation time, and which slot
 * order and skin apply. Most tests build data with Arm or Parse, get a pose through At, and
 * compare it using Near, Origin and XAxis. No time passes here: At sets the time directly and
 * applies it once. The expected numbers can be worked out by hand from the JSON in each test.
 */
using System.Numerics;
using Xunit;
using static Quendrix.Engine.Tests.TestSkeleton;

namespace Quendrix.Engine.Tests;

public class SkeletonPoseTests
{
    [Fact]
    public void Children_follow_a_turned_parent()
    {
        var pose = Arm("""{ "bend": { "bones": { "upper": { "rotate": [{ "value": 90 }] } } } }""").At("bend", 0);
        Near(new(10, 0), pose.Origin("upper"));
        // "lower" lies 10 along the x axis of "upper", which now points up, so it moves from (20,
        // 0) to (10, 10).
        Near(new(10, 10), pose.Origin("lower"));
        Near(new(0, 1), pose.XAxis("lower"));
    }

    /// <summary>The parent is turned by 90 degrees and twice as long along its own x axis; the child itself is turned by 30.</summary>
    [Theory]
    [InlineData("normal", -0.5, 1.7321)]
    [InlineData("onlyTranslation", 0.866, 0.5)]
    [InlineData("noRotationOrReflection", 0.866, 1)]
    [InlineData("noScale", -0.2774, 0.9608)]
    [InlineData("noScaleOrReflection", -0.2774, 0.9608)]
    public void A_bone_inherits_what_it_says(string mode, float x, float y)
    {
        const string stretch = """{ "s": { "bones": { "upper": { "rotate": [{ "value": 90 }], "scale": [{ "x": 2 }] } } } }""";
        // The inserted text starts with a comma because Arm puts it right behind "x": 10.
        var pose = Arm(stretch, lower: $$""", "rotation": 30, "inherit": "{{mode}}" """).At("s", 0);
        // The parent maps x to (0, 2) and y to (-1, 0), and the child's own axis is (0.866, 0.5).
        // Normal gives 0.866 x (0, 2) + 0.5 x (-1, 0) = (-0.5, 1.732). The noScale modes bring
        // that to length 1, and agree because nothing is mirrored. Without rotation the doubling
        // still acts along the world's y: 0.5 x 2 = 1.
        Near(new(x, y), pose.XAxis("lower"));
        // The mode does not touch the position: the offset of 10 is doubled and turned in all five
        // cases.
        Near(new(10, 20), pose.Origin("lower"));
    }

    [Fact]
    public void The_older_flags_for_inheritance_hold_too()
    {
        var data = Arm(lower: """, "inheritScale": false """);
        Assert.Equal(BoneInheritance.NoScale, data.FindBone("lower")!.Inheritance);
    }

    [Fact]
    public void Weighted_points_lie_between_their_bones_and_bend_with_their_deform_keys()
    {
        // Vertices are weighted: a count of bones, then bone index, x, y and weight for each. The
        // second point hangs half on bone 1 at (10, 0) and half on bone 2 at (0, 0).
        const string mesh = """
            "skins": { "default": { "c": { "net": { "type": "mesh", "path": "card",
              "uvs": [0, 0, 1, 0, 1, 1], "triangles": [0, 1, 2],
              "vertices": [1, 1, 0, 0, 1,  2, 1, 10, 0, 0.5, 2, 0, 0, 0.5,  1, 0, 0, 0, 1] } } } },
            """;
        // Deform offsets count two numbers per bone entry, not per point. The points have 1, 2 and
        // 1 entries, so offset 6 is the x of the third point.
        const string bend = """
            { "b": { "slots": { "c": { "attachment": [{ "name": "net" }] } },
                     "bones": { "lower": { "translate": [{ "y": 4 }] } },
                     "deform": { "default": { "c": { "net": [{}, { "time": 1, "offset": 6, "vertices": [0, 8] }] } } } } }
            """;
        var data = SkeletonData.Parse($$"""
            { "bones": [{ "name": "root" }, { "name": "upper", "parent": "root", "x": 10 }, { "name": "lower", "parent": "upper", "x": 10 }],
              "slots": [{ "name": "c", "bone": "root" }], {{mesh}} "animations": {{bend}} }
            """, Atlas);

        var points = new Vector2[3];
        var pose = data.At("b", 0.5f);
        pose.AttachmentOf(0)!.Place(pose, 0, points);
        // At half time the second point is the mean of (20, 0) and (20, 4), and the third has half
        // of its shift of 8.
        Near([new(10, 0), new(20, 2), new(0, 4)], points);
    }

    [Fact]
    public void Draw_order_moves_some_slots_and_keeps_the_others_in_order()
    {
        var data = Arm("""{ "o": { "drawOrder": [{ "offsets": [{ "slot": "a", "offset": 2 }] }, { "time": 1 }] } }""");
        // "a" goes from place 0 to 2, and "b" and "c" fill the free places in their old order. The
        // order holds until the next key; the one at 1 has no offsets and restores the original.
        Assert.Equal([1, 2, 0], data.At("o", 0.9f).DrawOrder);
        Assert.Equal([0, 1, 2], data.At("o", 1).DrawOrder);
    }

    [Fact]
    public void A_skin_answers_first_and_the_default_one_for_the_rest()
    {
        var data = SkeletonData.Parse("""
            { "bones": [{ "name": "root" }],
              "slots": [{ "name": "hat", "bone": "root", "attachment": "hat" }, { "name": "coat", "bone": "root", "attachment": "coat" }],
              "skins": { "default": { "hat": { "hat": { "path": "card" } }, "coat": { "coat": { "path": "card" } } },
                         "red": { "hat": { "hat": { "name": "red hat", "path": "card" } } } } }
            """, Atlas);
        var pose = new SkeletonPose(data) { Skin = data.FindSkin("red") };
        Assert.Equal("red hat", pose.AttachmentOf(0)!.Name);
        Assert.Equal("coat", pose.AttachmentOf(1)!.Name);
        pose.Skin = null;
        // The pose looks the attachment up again after a change of skin; without a skin the
        // default one answers.
        Assert.Equal("hat", pose.AttachmentOf(0)!.Name);
    }

    [Theory]
    [InlineData("")]
    [InlineData("rotate: 90")]
    [InlineData("rotate: 180")]
    [InlineData("rotate: 270")]
    public void A_trimmed_and_turned_picture_keeps_its_place(string turn)
    {
        // 40 x 20 before trimming; 5 went at the left, 2 below. The picture's inner 10 x 8 are on the page at (30, 20).
        var atlas = SkeletonAtlas.Parse($"\npage.png\nsize:100,100\npart\nbounds:30,20,10,8\noffsets:5,2,40,20\n{turn}\n");
        // An empty turn leaves a blank line in the atlas and must count as no turn.
        var region = atlas.Find("part")!;
        var data = SkeletonData.Parse("""
            { "bones": [{ "name": "root" }], "slots": [{ "name": "s", "bone": "root", "attachment": "part" }],
              "skins": { "default": { "s": { "part": { "width": 80, "height": 40 } } } } }
            """, atlas);
        var pose = new SkeletonPose(data);
        var picture = (PictureAttachment)pose.AttachmentOf(0)!;
        var points = new Vector2[4];
        picture.Place(pose, 0, points);

        // The picture is shown at 80 x 40, twice its untrimmed size. Its left edge is -40 + 5 x 2
        // = -30 and its bottom -20 + 2 x 2 = -16; the inner part is 20 x 16. The turn on the page
        // must not change this.
        Near([new(-30, 0), new(-10, 0), new(-10, -16), new(-30, -16)], points);
        // The corners go from upper left clockwise, as in points. At 90 and 270 the part covers 8
        // x 10 on the page although bounds says 10 x 8.
        Vector2[] page = region.Turn switch
        {
            90 => [new(30, 30), new(30, 20), new(38, 20), new(38, 30)],
            180 => [new(40, 28), new(30, 28), new(30, 20), new(40, 20)],
            270 => [new(38, 20), new(38, 30), new(30, 30), new(30, 20)],
            _ => [new(30, 20), new(40, 20), new(40, 28), new(30, 28)],
        };
        // PagePlaces are fractions of the page, which is 100 x 100 here.
        Near(page, [.. picture.PagePlaces.Select(p => p * 100)]);
    }
}
