namespace Quendrix;

// Without a finger: the list glides until it is slow, or swings to a place where it may rest.
public partial class ScrollingHandler
{
    /// <summary>In units a second: slower than this it stops, and slower than that it can be tapped.</summary>
    const float StandsStill = 30, CanBeTapped = 120;

    /// <summary>The part of the speed that is left after a sixtieth of a second. The list still glides its speed times GlideSeconds.</summary>
    const float SpeedKept = 0.955f, GlideSeconds = 1 / (60 * (1 - SpeedKept));

    /// <summary>How eagerly it swings back from beyond its end, to an item, and to where the wheel sends it.</summary>
    const float EndPull = 15, ItemPull = 10, WheelPull = 25;

    const float Settled = 0.25f;

    float velocity, pull;
    float? aim;
    bool isSpringing;

    float StepByItself()
    {
        isSpringing = false;
        // The wheel's own frame counts as well, so that the slider comes.
        if (Math.Abs(velocity) <= CanBeTapped && DeviceInput.WheelTurn == 0) didScrolling = false;
        if (IsOnItsWay) return 0;

        var (low, high) = Range;
        float ahead = Ahead;
        if (aim is null && stepOffset > 0) (aim, pull) = (NearestItem(ahead + velocity * GlideSeconds), ItemPull);
        if (aim is { } place) return SwingTo(place, pull);
        float end = Math.Clamp(ahead, low, high);
        if (ahead == end) return Glide();
        if ((ahead - end) * velocity < 0) didScrolling = false;
        return SwingTo(end, EndPull);
    }

    float Glide()
    {
        if (velocity == 0) return 0;
        float step = velocity * Clock.SmoothDelta;
        velocity = Math.Abs(velocity) > StandsStill ? velocity * MathF.Pow(SpeedKept, 60 * Clock.SmoothDelta) : 0;
        return step;
    }

    /// <summary>A spring that is damped so that it just doesn't swing to the other side.</summary>
    float SwingTo(float place, float pull)
    {
        float seconds = Clock.SmoothDelta, away = Ahead - place;
        float push = velocity + pull * away, left = MathF.Exp(-pull * seconds);
        float next = (away + push * seconds) * left;
        velocity = (velocity - pull * push * seconds) * left;
        if (Math.Abs(next) < Settled && Math.Abs(velocity) < StandsStill)
        {
            next = velocity = 0;
            aim = null;
            // Sums of steps are a hair off.
            if (Math.Abs(away) < 0.001f) return 0;
        }
        isSpringing = true;
        return next - away;
    }

    float NearestItem(float place)
    {
        var (low, high) = Range;
        return Math.Clamp(high + MathF.Round((place - high) / stepOffset) * stepOffset, low, high);
    }
}
