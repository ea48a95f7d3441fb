namespace Quendrix.TaskScripts;

/// <summary>
/// When a child who makes no progress is nudged: first the hint button pulses, then the hand points at it. Each round of
/// the hand makes the next wait longer. Where the edition rations the hand, it comes early only twice on an installation.
/// </summary>
public sealed class HintTimers
{
    const int RationedRounds = 2;

    readonly float[] logTimeouts = AppConfig.IsPartner ? [2, 15, 30] : [7, 14, 28, 60, 120];
    int round;
    float handInterval, pulseInterval, untilHand, untilPulse;

    static bool IsRationed => AppConfig.hintHelperBtnAnimOnly;

    public bool IsAtFirstInterval => handInterval == logTimeouts[0];

    bool MayNudge => !IsRationed || Settings.HintHelperShownCount < RationedRounds || round > 0 && handInterval == logTimeouts[round];

    /// <summary>Starts both timers with the interval of the round that was reached.</summary>
    /// <param name="isBibleFirst">The hand points at the Bible before the button pulses.</param>
    public void Reset(bool isBibleFirst)
    {
        untilHand = handInterval = logTimeouts[round];
        untilPulse = pulseInterval = handInterval + (isBibleFirst ? 2 : -1);
    }

    public void RestartPulse() => untilPulse = pulseInterval;
    public void RestartHand() => untilHand = handInterval;

    /// <summary>True in every frame from the end of the wait until the next restart.</summary>
    public bool IsPulseDue(float seconds) => (untilPulse -= seconds) <= 0 && MayNudge;

    /// <summary>True once at the end of each wait.</summary>
    public bool IsHandDue(float seconds)
    {
        if ((untilHand -= seconds) > 0) return false;
        bool comes = MayNudge;
        if (comes && IsRationed) Settings.HintHelperShownCount++;
        if (round < logTimeouts.Length - 1)
        {
            round++;
            if (IsRationed) handInterval = untilPulse = logTimeouts[round];
        }
        RestartHand();
        return comes;
    }
}
