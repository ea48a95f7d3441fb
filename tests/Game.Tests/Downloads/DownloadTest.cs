using System.Threading;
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
        var file = folder + path;
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, content);
    }

    protected void Offer(string path, string text) => Offer(path, System.Text.Encoding.UTF8.GetBytes(text));

    /// <summary>Runs frames in real time; with longer steps, where nothing but silence is expected, in less.</summary>
    internal static void UntilReally(Func<bool> condition, double atMost = 20, float step = 1 / 60f)
    {
        for (double start = Clock.RealTime; !condition(); Frames(1, step))
        {
            if (Clock.RealTime - start > atMost) Assert.Fail($"Waited {atMost} s in vain");
            Thread.Sleep(16);
        }
    }

    internal static void RealSeconds(double seconds)
    {
        double end = Clock.RealTime + seconds;
        UntilReally(() => Clock.RealTime >= end, seconds + 1);
    }

    public override void Dispose()
    {
        base.Dispose();
        Server.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
