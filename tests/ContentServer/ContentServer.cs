using System.Collections.Concurrent;
using System.IO.Enumeration;
using System.Net;
using System.Security.Cryptography.X509Certificates;
using System.Text;
using System.Threading;
using System.Threading.Tasks;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http.Features;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;

namespace Quendrix.Testing;

/// <summary>
/// The game's server on this machine: packed lessons from a folder, and the services in "Services". It records every request,
/// and fails on demand. docs/server.md lists the calls.
/// </summary>
public sealed class ContentServer : IDisposable
{
    readonly LessonFiles files;
    readonly WebApplication app;
    readonly CancellationTokenSource closing = new();
    readonly ConcurrentQueue<ReceivedRequest> requests = new();
    readonly ConcurrentDictionary<string, Func<ReceivedRequest, string>> replies = new();
    readonly List<(string Pattern, Trouble Trouble, int Times)> troubles = [];

    /// <param name="port">0 for any that is free.</param>
    /// <param name="databaseFile">Null keeps everything in memory.</param>
    /// <param name="school">Classes and rooms, as in "school.json".</param>
    /// <param name="certificate">Given for HTTPS.</param>
    public ContentServer(string folder, int port = 0, string? databaseFile = null, Json? school = null, X509Certificate2? certificate = null)
    {
        files = new(folder);
        Database = new(databaseFile);
        school ??= Json.Missing;
        app = Build(port, certificate);

        // Each service defines its tables and maps its own endpoints.
        Accounts = new(app, Database);
        Reports = new(app, Database, Accounts);
        Classes = new(app, Database, school["codes"]);
        Cloud = new(app, Database, school["rooms"]);

        Task.Run(() => app.StartAsync()).GetAwaiter().GetResult();
        Port = new Uri(app.Urls.First()).Port;
    }

    public Database Database { get; }
    public AccountService Accounts { get; }
    public ReportService Reports { get; }
    public ClassService Classes { get; }
    public CloudService Cloud { get; }

    public int Port { get; }

    /// <summary>As the game's settings want it. Its name tells the game that plain HTTP will do.</summary>
    public string Host => $"localhost:{Port}";

    public string Url(string path) => $"http://127.0.0.1:{Port}{path}";

    /// <summary>All requests so far, in their order.</summary>
    public IReadOnlyList<ReceivedRequest> Requests => [.. requests];

    /// <summary>Off for a server that runs for long: requests hold passwords and pictures.</summary>
    public bool RecordsRequests { get; set; } = true;

    /// <summary>Answers a path with a fixed reply, in place of a file or a service.</summary>
    public void Reply(string path, Func<ReceivedRequest, string> reply) => replies[path] = reply;

    /// <summary>Fails for all paths that fit a pattern such as "*.zip". The last word on a path counts.</summary>
    public void Fail(string pattern, Trouble trouble, int times = int.MaxValue)
    {
        lock (troubles) troubles.Insert(0, (pattern, trouble, times));
    }

    /// <summary>Ends all troubles.</summary>
    public void Recover()
    {
        lock (troubles) troubles.Clear();
    }

    /// <summary>Offers one lesson under many numbers, from 2001 on, for tests that need a long list of downloads.</summary>
    public void Repeat(int lesson, int times) => files.Repeat(lesson, times);

    public void Dispose()
    {
        if (closing.IsCancellationRequested) return;
        closing.Cancel();
        Task.Run(async () =>
        {
            await app.StopAsync(closing.Token);
            await app.DisposeAsync();
        }).GetAwaiter().GetResult();
        Database.Dispose();
    }

    WebApplication Build(int port, X509Certificate2? certificate)
    {
        var builder = WebApplication.CreateEmptyBuilder(new() { ContentRootPath = AppContext.BaseDirectory });
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel => kestrel.Listen(IPAddress.Loopback, port, listener =>
        {
            if (certificate is not null) listener.UseHttps(certificate);
        }));
        builder.Services.AddRoutingCore().AddSingleton<IHostLifetime, NoSignalHandling>();
        var built = builder.Build();
        built.UseRouting().Use(Serve);
        return built;
    }

    async Task Serve(HttpContext context, RequestDelegate service)
    {
        // Endless answers, such as event streams, end with the server.
        using var abortOnClose = closing.Token.Register(context.Abort);
        try
        {
            var request = await Receive(context);
            if (RecordsRequests) requests.Enqueue(request);
            var trouble = TakeTrouble(request.Path);
            if (await TroubledAnswer.Refuse(context, trouble)) return;
            if (replies.TryGetValue(request.Path, out var reply)) await Send(Encoding.UTF8.GetBytes(reply(request)));
            else if (context.GetEndpoint() is null) await Send(files.Find(request.Path));
            else if (trouble == Trouble.None) await service(context);
            else await Send(await Capture(context, service));

            Task Send(byte[]? bytes) => TroubledAnswer.Send(context, bytes, files.DateOf(request), trouble);
        }
        catch (Exception e) when (e is IOException or ObjectDisposedException or OperationCanceledException)
        {
            // The client left, or the server closes.
            context.Abort();
        }
    }

    static async Task<ReceivedRequest> Receive(HttpContext context)
    {
        var request = context.Request;
        var body = new MemoryStream();
        await request.Body.CopyToAsync(body);
        request.Body = new MemoryStream(body.ToArray());
        var headers = request.Headers.ToDictionary(header => header.Key, header => header.Value.ToString(), StringComparer.OrdinalIgnoreCase);
        string path = Uri.UnescapeDataString(context.Features.GetRequiredFeature<IHttpRequestFeature>().RawTarget.Split('?')[0]);
        // The main edition's paths have an empty part in the middle.
        return new(request.Method, path.Replace("//", "/"), request.QueryString.ToString(), headers, body.ToArray());
    }

    /// <summary>Runs a service and returns its answer in place of sending it.</summary>
    static async Task<byte[]> Capture(HttpContext context, RequestDelegate service)
    {
        var (wire, answer) = (context.Response.Body, new MemoryStream());
        context.Response.Body = answer;
        await service(context);
        context.Response.Body = wire;
        return answer.ToArray();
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

    /// <summary>The framework's default would catch Ctrl+C and SIGTERM for the whole process, which may be a test run.</summary>
    sealed class NoSignalHandling : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;
        public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
    }
}
