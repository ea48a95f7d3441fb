/*
 * Checks Easing.At against known points of single curves, and then walks along every Ease to check
 * its ends and its smoothness.
 */
using Xunit;

namespace Quendrix.Engine.Tests;

public class EasingTests
{
    /// <summary>
    /// Expected values follow from the usual formulas: OutQuad at 0.5 is 1 - 0.5² = 0.75, and
    /// OutBack passes 1 before it settles.
    /// </summary>
    [Theory]
    [InlineData(Ease.Linear, 0.25, 0.25)]
    [InlineData(Ease.InSine, 0.5, 0.2929)]
    [InlineData(Ease.OutQuad, 0.5, 0.75)]
    [InlineData(Ease.InOutQuad, 0.25, 0.125)]
    [InlineData(Ease.OutCubic, 0.5, 0.875)]
    [InlineData(Ease.InQuart, 0.5, 0.0625)]
    [InlineData(Ease.InOutQuint, 0.75, 0.984375)]
    [InlineData(Ease.OutExpo, 0.1, 0.5)]
    [InlineData(Ease.InCirc, 0.6, 0.2)]
    [InlineData(Ease.OutBack, 0.7, 1.0802)]
    [InlineData(Ease.OutElastic, 0.15, 1.3536)]
    [InlineData(Ease.OutBounce, 0.5, 0.765625)]
    public void Curves_go_where_their_names_say(Ease ease, float time, float way) => Assert.Equal(way, Easing.At(ease, time), 1e-3f);

    [Fact]
    public void All_begin_at_0_end_at_1_and_never_jump()
    {
        foreach (var ease in Enum.GetValues<Ease>())
        {
            var last = Easing.At(ease, 0);
            Assert.Equal((0, 1), (last, Easing.At(ease, 1)));
            // About 200 steps; a change below 0.12 per step leaves room for steep curves but not
            // for a gap between two branches.
            for (var t = 0f; t <= 1; t += 0.005f)
            {
                var now = Easing.At(ease, t);
                Assert.True(MathF.Abs(now - last) < 0.12f, $"{ease} jumps at {t} from {last} to {now}");
                last = now;
            }
        }
    }
}
