namespace Quendrix.TaskScripts;

/// <summary>The arithmetic of a ring of slots. Angles are whole degrees from 0 to 359, and 0 is the front.</summary>
public sealed record CarouselSlots(int Count)
{
    public int Step => 360 / Count;

    /// <summary>The shorter way from one angle to another, from -180 to 179.</summary>
    public static int Turn(int from, int to) => CarouselRing.ClampAngle(to - from + 180) - 180;

    /// <summary>Where a slot rests while another is in front. Each is rounded by itself, so that seven slots close the ring too.</summary>
    public int AngleOf(int slot, int front) => Wrap(slot - front) * 360 / Count;

    /// <summary>The slot in front after a held one was let go at an angle, and has gone on to the next resting place.</summary>
    /// <param name="direction">1 when its angle was growing, else -1.</param>
    public int FrontAfterSwipe(int held, int angle, int direction)
    {
        int passed = Enumerable.Range(0, Count).Last(place => AngleOf(place, 0) <= angle);
        return Wrap(held - (direction > 0 && AngleOf(passed, 0) < angle ? passed + 1 : passed));
    }

    /// <summary>The neighbour of the front slot on the shorter way to the target.</summary>
    public int NextTowards(int front, int target) => Wrap(front + (Wrap(front - target) < Wrap(target - front) ? -1 : 1));

    int Wrap(int slot) => (slot % Count + Count) % Count;
}
