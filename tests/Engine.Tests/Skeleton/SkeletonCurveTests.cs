using Xunit;
using static Quendrix.Engine.Tests.TestSkeleton;

namespace Quendrix.Engine.Tests;

public class SkeletonCurveTests
{
    /// <summary>
    /// From 0 at 0 s to 8 at 2 s. The curve with the handles (0.5, 0) and (0.5, 1) has travelled half of the time and of
    /// the way at its middle; a quarter of its parameter lies at 5/16 + 1/32 of the time and 5/32 of the way.
    /// </summary>
    [Theory]
    [InlineData("", 0.5, 2)]
    [InlineData(", \"curve\": \"stepped\"", 1.99, 0)]
    [InlineData(", \"curve\": [1, 0, 1, 8, 1, 0, 1, 0]", 1, 4)]
    [InlineData(", \"curve\": [1, 0, 1, 8, 1, 0, 1, 0]", 0.59375, 1.25)]
    [InlineData(", \"curve\": [0.5, 0, 0.5, 1]", 0.59375, 1.25)]
    [InlineData(", \"curve\": 0.5, \"c3\": 0.5", 0.59375, 1.25)]
    [InlineData(", \"curve\": 0.5, \"c3\": 0.5", 3, 8)]
    public void Both_generations_of_curves_give_the_same_way(string curve, float time, float expected)
    {
        var data = Arm($$"""{ "m": { "bones": { "root": { "translate": [{ "x": 0 {{curve}} }, { "time": 2, "x": 8 }] } } } }""");
        Assert.Equal(expected, data.At("m", time).Origin("root").X, 0.001f);
    }

    [Fact]
    public void A_turn_in_an_older_file_takes_the_shorter_way()
    {
        var older = Arm("""{ "t": { "bones": { "root": { "rotate": [{ "angle": 170 }, { "time": 1, "angle": -170 }] } } } }""");
        var newer = Arm("""{ "t": { "bones": { "root": { "rotate": [{ "value": 170 }, { "time": 1, "value": -170 }] } } } }""");
        Near(new(-1, 0), older.At("t", 0.5f).XAxis("root"));
        Near(new(1, 0), newer.At("t", 0.5f).XAxis("root"));
    }

    [Fact]
    public void The_scale_of_loading_reaches_places_keys_and_handles()
    {
        var data = Arm("""{ "m": { "bones": { "upper": { "translatex": [{ "value": 0, "curve": [1, 0, 1, 8] }, { "time": 2, "value": 8 }] } } } }""",
            scale: 0.5f);
        Assert.Equal(5 + 2, data.At("m", 1).Origin("upper").X, 0.001f);
    }

    [Fact]
    public void Colours_are_replaced_and_scales_multiplied()
    {
        var data = Arm("""
            { "c": { "slots": { "a": { "rgba": [{ "color": "ff000080" }] }, "b": { "alpha": [{ "value": 0 }, { "time": 1, "value": 1 }] } },
                     "bones": { "lower": { "scale": [{ "x": 2, "y": 3 }] } } } }
            """, lower: """, "scaleX": 2""");
        var pose = data.At("c", 0.25f);
        Assert.Equal(new Color(1, 0, 0, 128 / 255f), pose.ColorOf(0));
        Assert.Equal(0.25f, pose.ColorOf(1).A, 0.001f);
        Near(new(4, 0), pose.XAxis("lower"));
    }
}
