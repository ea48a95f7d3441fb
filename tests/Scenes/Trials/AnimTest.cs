/*
 * Sends an effect number to one of three ways of moving the object: a plain move for 0, ItemAnim
 * on the same object up to 5, and above that a sequence built by Round and repeated there and
 * back.
 */
namespace Quendrix.Scenes;

/// <summary>Nine ways to come and go. Effects 1 to 5 are those of <see cref="ItemAnim"/>; 6 to 8 repeat for ever.</summary>
public sealed class AnimTest : Behaviour
{
    public void TweenEffect(Vec3 endPos, int effectNum, float duration, bool isAppearing)
    {
        // A duration of zero or less puts the object at its end at once, whatever the effect.
        if (duration <= 0) Object.LocalPosition = endPos;
        else if (effectNum == 0) Object.MoveLocallyTo(endPos, duration / 1.9f).Ease(isAppearing ? Ease.InOutQuad : Ease.OutQuad);
        else if (effectNum <= 5) Object.GetOrAdd<ItemAnim>().TweenEffect(endPos, effectNum, duration, isAppearing);
        else Round(endPos, effectNum, duration).Repeat(Loop.ThereAndBack);
    }

    TweenSequence Round(Vec3 endPos, int effectNum, float duration)
    {
        var round = new TweenSequence();
        if (effectNum == 7) return round.Append(Object.SpinTo(new(344, 360, 0), duration).Ease(Ease.Linear));
        if (effectNum == 8)
            return round.Append(Object.MoveLocallyTo(Axis.Y, endPos.Y, duration).Ease(Ease.Linear))
                .Join(Object.SpinTo(new(0, 0, 300), duration).Ease(Ease.Linear));
        round.Append(Object.MoveLocallyTo(Axis.X, endPos.X, duration));
        // Four turns run beside the move: with a duration of 2 they start at 0, 0.5, 1 and 1.5.
        for (int i = 0; i < 4; i++) round.Insert(i * duration / 4, Object.TurnLocallyTo(new(0, 0, i % 2 == 0 ? 10 : -10), duration / 4));
        return round;
    }
}
