/*
 * A unit square that draws nothing, for tests that tween colour or alpha.
 */
namespace Quendrix.Engine.Tests;

/// <summary>Something with a colour.</summary>
sealed class Spot : Visual
{
    public override Rect LocalBounds => new(0, 0, 1, 1);
    protected override void Draw(DrawContext to) { }
}
