using System.Numerics;

namespace Quendrix.Engine;

/// <summary>
/// The points of an attachment. Plain points lie in the space of the slot's bone. Weighted points have one entry for
/// each bone that pulls at them: <see cref="PullsPerPoint"/> says how many, <see cref="Bones"/> and
/// <see cref="Weights"/> which and how strongly, and <see cref="Places"/> holds the point as that bone sees it.
/// </summary>
public sealed class AttachmentPoints(Vector2[] places)
{
    public Vector2[] Places => places;
    public int[]? PullsPerPoint { get; init; }
    public int[] Bones { get; init; } = [];
    public float[] Weights { get; init; } = [];

    public int Count => PullsPerPoint?.Length ?? places.Length;

    /// <summary><paramref name="bend"/> moves each entry of <see cref="Places"/>; empty where nothing is bent.</summary>
    internal void Place(SkeletonPose pose, int bone, ReadOnlySpan<Vector2> bend, Span<Vector2> target)
    {
        if (PullsPerPoint == null)
        {
            ref readonly var world = ref pose.Bone(bone);
            for (var i = 0; i < places.Length; i++)
                target[i] = Vector2.Transform(bend.IsEmpty ? places[i] : places[i] + bend[i], world);
            return;
        }
        var pull = 0;
        for (var i = 0; i < PullsPerPoint.Length; i++)
        {
            var sum = Vector2.Zero;
            for (var end = pull + PullsPerPoint[i]; pull < end; pull++)
            {
                var place = bend.IsEmpty ? places[pull] : places[pull] + bend[pull];
                sum += Vector2.Transform(place, pose.Bone(Bones[pull])) * Weights[pull];
            }
            target[i] = sum;
        }
    }
}
