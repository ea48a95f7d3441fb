namespace Quendrix.Brivo2d;

/// <summary>
/// The mouse can't hold the knob and the jump button at once. A jump soon after it let go of the knob goes on in the knob's
/// sideways direction, until the player lands.
/// </summary>
sealed class MouseJump
{
    const double LongestPause = 2, SecondsToTakeOff = 0.2;

    float way;
    double releasedAt = double.NegativeInfinity, pressedAt;
    bool isOn, hasTakenOff;

    /// <param name="way">How far the knob was pushed sideways.</param>
    public void ReleaseKnob(float way) => (this.way, releasedAt) = (way, Clock.Time);

    public void PressJump() => (isOn, hasTakenOff, pressedAt) = (Clock.Time - releasedAt <= LongestPause, false, Clock.Time);

    /// <summary>Who climbs goes straight up, and not past the ladder.</summary>
    public void End() => isOn = false;

    /// <summary>The direction that the jump keeps in this frame, or 0.</summary>
    /// <param name="isFlying">The player is in the air. For a jump out of water, <paramref name="isJumping"/> ends below the bank.</param>
    /// <param name="isHeld">The jump button is still pressed: a jump that had to wait for its moment may yet begin.</param>
    public float Direction(bool isJumping, bool isFlying, bool isHeld)
    {
        hasTakenOff |= isJumping;
        isOn &= isJumping || (hasTakenOff ? isFlying : isHeld || Clock.Time - pressedAt < SecondsToTakeOff);
        return isOn ? way : 0;
    }
}
