using System.Collections.Concurrent;
using System.IO.Enumeration;
using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Threading;
using System.Threading.Tasks;
using Quendrix.Engine;

namespace Quendrix.Testing;

/// <summary>
/// Serves a folder of packed lessons to the game on this machine, and fails on request. A text that is asked for as
/// "name.json.zip" is zipped on the way when only "name.json" is there; a picture or a song that lies in an archive beside
/// it is taken out.
/// </summary>
public sealed class ContentServer : IDisposable
{
    readonly DataFolder content;
    readonly HttpListener listener;
    readonly CancellationTokenSource closing = new();
    readonly ConcurrentQueue<ReceivedRequest> requests = new();
    readonly ConcurrentDictionary<string, Func<ReceivedRequest, string>> replies = new();
    readonly List<(string Pattern, Trouble Trouble, int Times)> troubles = [];
    readonly ConcurrentDictionary<string, byte[]> adapted = new();
    LessonCopies? copies;

    /// <param name="port">0 for any that is free.</param>
    public ContentServer(string folder, int port = 0)
    {
        content = new DataFolder(folder);
        (listener, Port) = Listen(port);
        Task.Run(Accept);
    }

    public int Port { get; }

    /// <summary>As the game's settings want it. Its name tells the game that plain HTTP will do.</summary>
    public string Host => $"localhost:{Port}";

    public string Url(string path) => $"http://127.0.0.1:{Port}{path}";

    /// <summary>All requests so far, in their order.</summary>
    public IReadOnlyList<ReceivedRequest> Requests => [.. requests];

    /// <summary>Answers a path with a text of its own, as the game's services do.</summary>
    public void Reply(string path, Func<ReceivedRequest, string> reply) => replies[path] = reply;

    /// <summary>Fails for all paths that fit a pattern such as "*.zip". The last word on a path counts.</summary>
    public void Fail(string pattern, Trouble trouble, int times = int.MaxValue)
    {
        lock (troubles) troubles.Insert(0, (pattern, trouble, times));
    }

    /// <summary>Offers one lesson under many numbers, from 2001 on, for tests that need a long list of downloads.</summary>
    public void Repeat(int lesson, int times)
    {
        copies = new LessonCopies(lesson, times);
        adapted.Clear();
    }

    public void Dispose()
    {
        closing.Cancel();
        listener.Close();
    }

    static (HttpListener, int) Listen(int port)
    {
        for (var attempt = 1; ; attempt++)
        {
            var chosen = port > 0 ? port : FreePort();
            var listener = new HttpListener();
            listener.Prefixes.Add($"http://127.0.0.1:{chosen}/");
            listener.Prefixes.Add($"http://localhost:{chosen}/");
            try
            {
                listener.Start();
                return (listener, chosen);
            }
            catch (HttpListenerException) when (port == 0 && attempt < 10)
            {
                // Somebody else took the port in between.
            }
        }
    }

    static int FreePort()
    {
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        return ((IPEndPoint)probe.LocalEndpoint).Port;
    }

    async Task Accept()
    {
        while (!closing.IsCancellationRequested)
        {
            try
            {
                var context = await listener.GetContextAsync();
                _ = Task.Run(() => Serve(context));
            }
            catch (Exception e) when (e is HttpListenerException or ObjectDisposedException or InvalidOperationException)
            {
                if (!listener.IsListening) return;
            }
        }
    }

    async Task Serve(HttpListenerContext context)
    {
        try
        {
            var request = await Receive(context.Request);
            requests.Enqueue(request);
            await Answer(request, context.Response, TakeTrouble(request.Path));
        }
        catch (Exception e) when (e is HttpListenerException or IOException or ObjectDisposedException or OperationCanceledException)
        {
            // The client left, or the server closes.
            context.Response.Abort();
        }
    }

    static async Task<ReceivedRequest> Receive(HttpListenerRequest request)
    {
        var body = new MemoryStream();
        await request.InputStream.CopyToAsync(body);
        var headers = request.Headers.AllKeys.ToDictionary(name => name!, name => request.Headers[name]!, StringComparer.OrdinalIgnoreCase);
        // The main edition's paths have an empty part in the middle.
        return new(request.HttpMethod, Uri.UnescapeDataString(request.Url!.AbsolutePath).Replace("//", "/"), request.Url.Query, headers, body.ToArray());
    }

    async Task Answer(ReceivedRequest request, HttpListenerResponse response, Trouble trouble)
    {
        if (trouble == Trouble.Silence) await Task.Delay(Timeout.Infinite, closing.Token);
        while (trouble == Trouble.Endless) await response.OutputStream.WriteAsync(new byte[1 << 16], closing.Token);
        var bytes = trouble is Trouble.NotFound or Trouble.GatewayTimeout ? null : Find(request);
        if (bytes == null)
        {
            response.StatusCode = trouble == Trouble.GatewayTimeout ? 504 : 404;
            response.Close();
            return;
        }

        response.ContentLength64 = bytes.Length;
        response.Headers["Last-Modified"] = (DateOf(request) - TimeSpan.FromDays(trouble == Trouble.WrongDate ? 1 : 0)).ToString("R");
        if (trouble == Trouble.Damage) Damage(bytes = [.. bytes]);
        await Send(bytes, response, trouble);
    }

    async Task Send(byte[] bytes, HttpListenerResponse response, Trouble trouble)
    {
        const int steps = 20;
        var half = bytes.Length / 2;
        switch (trouble)
        {
            case Trouble.Stall:
                await response.OutputStream.WriteAsync(bytes.AsMemory(0, half));
                await Task.Delay(Timeout.Infinite, closing.Token);
                break;
            case Trouble.CutOff:
                await response.OutputStream.WriteAsync(bytes.AsMemory(0, half));
                response.Abort();
                return;
            case Trouble.Slow:
                for (var step = 0; step < steps; step++)
                {
                    int from = (int)((long)bytes.Length * step / steps), to = (int)((long)bytes.Length * (step + 1) / steps);
                    await response.OutputStream.WriteAsync(bytes.AsMemory(from, to - from));
                    await Task.Delay(100, closing.Token);
                }
                break;
            default:
                await response.OutputStream.WriteAsync(bytes);
                break;
        }
        response.Close();
    }

    byte[]? Find(ReceivedRequest request)
    {
        if (replies.TryGetValue(request.Path, out var reply)) return Encoding.UTF8.GetBytes(reply(request));
        if (Read(request.Path) is { } bytes) return bytes;
        if (request.Path.EndsWith(".json.zip") && Read(request.Path[..^4]) is { } text) return Zip.Pack((Path.GetFileName(request.Path)[..^4], text));
        return request.Path.StartsWith("/lessons/") ? FromArchive(request.Path) : null;
    }

    byte[]? FromArchive(string path) =>
        content.List(path[..path.LastIndexOf('/')], "*.zip", deep: false).SelectMany(archive => Zip.Read(Read(archive)!))
            .FirstOrDefault(item => "/" + item.Path == path)?.Read();

    byte[]? Read(string path)
    {
        if (copies == null) return content.ReadBytes(path);
        if (adapted.TryGetValue(path, out var known)) return known;
        return content.ReadBytes(copies.OriginalOf(path)) is { } bytes ? adapted[path] = copies.Adapt(path, bytes) : null;
    }

    // Content has the date by which the game asks for it: what the files here bear is only when they were copied.
    DateTime DateOf(ReceivedRequest request)
    {
        foreach (var part in request.Query.TrimStart('?').Split('&'))
            if (part.StartsWith("file_ts=") && long.TryParse(part["file_ts=".Length..], out var seconds) && seconds is > 0 and < 1L << 33)
                return DateTime.UnixEpoch.AddSeconds(seconds);
        return content.LastWrite(request.Path) ?? DateTime.UtcNow;
    }

    Trouble TakeTrouble(string path)
    {
        lock (troubles)
        {
            var i = troubles.FindIndex(t => t.Times > 0 && FileSystemName.MatchesSimpleExpression(t.Pattern, path));
            if (i < 0) return Trouble.None;
            troubles[i] = troubles[i] with { Times = troubles[i].Times - 1 };
            return troubles[i].Trouble;
        }
    }

    static void Damage(byte[] bytes)
    {
        for (var i = bytes.Length / 2; i < Math.Min(bytes.Length, bytes.Length / 2 + 8); i++) bytes[i] ^= 0x55;
    }
}
