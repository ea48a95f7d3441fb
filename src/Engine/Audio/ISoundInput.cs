namespace Quendrix.Engine;

/// <summary>Where a decoder's bytes come from when they may take their time.</summary>
interface ISoundInput
{
    /// <summary>A read stands still until more arrives.</summary>
    bool IsWaiting { get; }

    /// <summary>From any thread; a read that stands still ends at once.</summary>
    void Close();
}
