namespace Quendrix;

/// <summary>A finger can pull it by the buttons that lie on it, as a list.</summary>
interface IPulled
{
    /// <summary>A finger that has gone so far since its press pulls, and taps no button.</summary>
    bool IsPull(Vec2 way);
}
