namespace Quendrix.Tests;

/// <summary>Notes what would have left the game.</summary>
sealed class RecordedOutside : IOutside
{
    public List<string> Opened { get; } = [];
    public List<string> Shared { get; } = [];

    public bool Open(string address)
    {
        Opened.Add(address);
        return true;
    }

    public void Share(string text, Action<bool, string, string> done)
    {
        Shared.Add(text);
        done(true, "shared", "friends");
    }
}
