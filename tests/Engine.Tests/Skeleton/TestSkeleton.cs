/*
 * Builds the atlas and the two-bone arm that the skeleton tests share, and turns poses into plain
 * points to compare. Arm pastes a test's JSON into a fixed frame, so the pieces need the right
 * commas: "lower" starts with one and "more" ends with one. At leads through Now to a pose, which
 * Origin and XAxis read.
 */
using System.Numerics;

namespace Quendrix.Engine.Tests;

/// <summary>A small skeleton for the tests: an arm of two bones, with whatever a test adds to it.</summary>
static class TestSkeleton
{
    const string AtlasText = """
        page.png
        size: 100, 50
        filter: Linear, Linear
        card
          bounds: 10, 10, 20, 10
        """;

    /// <summary>
    /// Parses the text anew at each access, so no two tests share an atlas.
    /// </summary>
    public static SkeletonAtlas Atlas => SkeletonAtlas.Parse(AtlasText);

    /// <summary>"upper" at (10, 0), "lower" 10 further out on it; both slots show the card.</summary>
    public static SkeletonData Arm(string animations = "{}", string more = "", string lower = "", float scale = 1) => SkeletonData.Parse($$"""
        {
          "bones": [
            { "name": "root" },
            { "name": "upper", "parent": "root", "x": 10 },
            { "name": "lower", "parent": "upper", "x": 10 {{lower}} }
          ],
          "slots": [
            { "name": "a", "bone": "upper", "attachment": "card" },
            { "name": "b", "bone": "lower", "attachment": "card" },
            { "name": "c", "bone": "root" }
          ],
          "skins": [{ "name": "default", "attachments": {
            "a": { "card": { "width": 20, "height": 10 } },
            "b": { "card": { "width": 20, "height": 10 }, "other": { "path": "card" } }
          } }],
          "events": { "step": { "int": 1, "string": "tap", "audio": "step.ogg", "volume": 0.5 }, "end": {} },
          {{more}}
          "animations": {{animations}}
        }
        """, Atlas, scale);

    /// <summary>The pose of one animation at a time.</summary>
    public static SkeletonPose At(this SkeletonData data, string animation, float time)
    {
        var tracks = new SkeletonTracks(data);
        // The time is set by hand and Update is never called.
        tracks.Set(0, animation).Time = time;
        return tracks.Now();
    }

    public static SkeletonPose Now(this SkeletonTracks tracks)
    {
        tracks.Apply();
        return tracks.Pose;
    }

    public static Vec2 Origin(this SkeletonPose pose, string bone)
    {
        // An unknown bone name fails here with a null reference. The third row of the matrix holds
        // the shift.
        var world = pose.Bone(pose.Data.FindBone(bone)!.Index);
        return new(world.M31, world.M32);
    }

    /// <summary>Where the point (1, 0) of a bone lies, seen from its origin.</summary>
    public static Vec2 XAxis(this SkeletonPose pose, string bone)
    {
        // The first row is the image of (1, 0) without the shift, so its length shows the scale
        // and its direction the rotation.
        var world = pose.Bone(pose.Data.FindBone(bone)!.Index);
        return new(world.M11, world.M12);
    }

    public static void Near(Vec2 expected, Vec2 actual) =>
        Xunit.Assert.True(Vec2.Distance(expected, actual) < 0.01f, $"expected {expected}, not {actual}");

    public static void Near(Vector2[] expected, Vector2[] actual)
    {
        // Compared first, since the loop runs over the expected points and would miss extra ones.
        Xunit.Assert.Equal(expected.Length, actual.Length);
        for (var i = 0; i < expected.Length; i++) Near(new Vec2(expected[i].X, expected[i].Y), new(actual[i].X, actual[i].Y));
    }
}
