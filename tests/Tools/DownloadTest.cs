/*
 * Gives a test its own ContentServer on a temporary folder, which Offer fills, and opens the game
 * again with that server as its production host.
 */
using Quendrix.Testing;

namespace Quendrix.Tests;

/// <summary>A fresh installation whose server runs within the test.</summary>
public abstract class DownloadTest : GameTest
{
    readonly string folder = Directory.CreateTempSubdirectory("quendrix-server-").FullName;

    protected DownloadTest()
    {
        Server = new ContentServer(folder);
        Open($$"""{ "hosts": { "production": ["{{Server.Host}}"] } }""");
    }

    protected ContentServer Server { get; }

    protected void Offer(string path, byte[] content)
    {
        // Joined as plain text, so the path has to start with a slash.
        var file = folder + path;
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, content);
    }

    protected void Offer(string path, string text) => Offer(path, System.Text.Encoding.UTF8.GetBytes(text));

    public override void Dispose()
    {
        // The game ends first, while its server still runs; the folder goes last.
        base.Dispose();
        Server.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
