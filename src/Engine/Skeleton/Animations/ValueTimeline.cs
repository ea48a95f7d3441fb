namespace Quendrix.Engine;

/// <summary>Moves one number of a pose: a part of a bone's place or of a slot's colour.</summary>
public sealed class ValueTimeline(int index, KeyCurve curve, bool isAngle = false) : SkeletonTimeline
{
    public override (Type, int) Target => (typeof(ValueTimeline), index);
    public override float End => curve.End;

    public override void Apply(SkeletonPose pose, float time, float weight)
    {
        if (time < curve.Start) return;
        var value = curve.At(time);
        if (weight < 1)
        {
            var change = value - pose.Values[index];
            if (isAngle) change -= MathF.Round(change / 360) * 360;
            value = pose.Values[index] + change * weight;
        }
        pose.Values[index] = value;
    }

    public override void Copy(SkeletonPose from, SkeletonPose to) => to.Values[index] = from.Values[index];
}
