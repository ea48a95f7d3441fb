using System.Text;

namespace Quendrix.Testing;

/// <summary>What a client asked for; the path without the host and the query.</summary>
public sealed record ReceivedRequest(string Method, string Path, string Query, IReadOnlyDictionary<string, string> Headers, byte[] Body)
{
    public string Text => Encoding.UTF8.GetString(Body);
}
