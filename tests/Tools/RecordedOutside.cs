/*
 * Collects addresses and share requests in lists, which a test can read afterwards.
 */
namespace Quendrix.Tests;

/// <summary>Notes what would have left the game.</summary>
sealed class RecordedOutside : IOutside
{
    public List<string> Opened { get; } = [];
    public List<ShareRequest> Requests { get; } = [];
    public List<string> Shared => [.. Requests.Select(request => request.Text)];

    public void Open(string address) => Opened.Add(address);

    public void Share(ShareRequest request, Action<ShareOutcome> done)
    {
        Requests.Add(request);
        // Reports success before Share returns, so the caller's callback runs inside its own call.
        done(new(true, "shared", "friends"));
    }

    public void Save(ShareRequest request, Action<ShareOutcome> done) => Share(request, done);
}
