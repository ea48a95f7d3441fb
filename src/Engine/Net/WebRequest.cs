using System.Net.Http;
using System.Text;
using System.Threading;

namespace Quendrix.Engine;

/// <summary>
/// A request that is on its way from the moment it is made, on threads of its own. A sequence can yield it. Addresses
/// may be "file://" ones too.
/// </summary>
public sealed partial class WebRequest : Wait, IDisposable
{
    /// <summary>The most bytes that an answer may have unless the caller allows more. Answers are kept in memory.</summary>
    public const long LargestAnswer = 16 << 20;

    readonly Lock access = new();
    readonly CancellationTokenSource cancel = new();
    readonly List<Action<WebRequest>> calls = [];
    Dictionary<string, string> headers = [];
    long expected, mostBytes = LargestAnswer;
    volatile bool isDone;
    bool isUnderWay, isEnding, wantsPicture;

    WebRequest(string url) => Url = url;

    /// <param name="timeLimit">In seconds, for everything from the first step to the last byte; 0 for none.</param>
    /// <param name="sent">Headers by name.</param>
    public static WebRequest Get(string url, double timeLimit = 0, params IEnumerable<(string Name, string Value)> sent) =>
        new WebRequest(url).Start(HttpMethod.Get, null, timeLimit, sent);

    /// <summary>A GET request with a limit of its own for the size of the answer.</summary>
    public static WebRequest GetUpTo(string url, long mostBytes) =>
        new WebRequest(url) { mostBytes = mostBytes }.Start(HttpMethod.Get, null, 0, []);

    /// <summary>A GET request whose answer goes into a file, since it is too large for the memory. The file goes with the request.</summary>
    public static WebRequest GetToFile(string url, GrowingFile file, long mostBytes) =>
        new WebRequest(url) { Body = file, mostBytes = mostBytes }.Start(HttpMethod.Get, null, 0, []);

    /// <summary>A GET request for a picture, which is decoded on another thread: see <see cref="Picture"/>.</summary>
    public static WebRequest GetPicture(string url) => new WebRequest(url) { wantsPicture = true }.Start(HttpMethod.Get, null, 0, []);

    public static WebRequest Post(string url, WebForm form, double timeLimit = 0, params IEnumerable<(string Name, string Value)> sent) =>
        new WebRequest(url).Start(HttpMethod.Post, form.ToContent(), timeLimit, sent);

    /// <summary>Posts a text as it is. A "Content-Type" among the headers replaces the usual one.</summary>
    public static WebRequest PostJson(string url, string json, double timeLimit = 0, params IEnumerable<(string Name, string Value)> sent) =>
        new WebRequest(url).Start(HttpMethod.Post, new StringContent(json, Encoding.UTF8, "application/json"), timeLimit, sent);

    public string Url { get; }

    /// <summary>Over, well or badly. The results count only once this is true; then the calls back are on their way.</summary>
    public bool IsDone { get { lock (access) return isDone; } }

    /// <summary>Why it failed, such as "HTTP/1.1 404 Not Found" or "Request timeout"; null when it went well.</summary>
    public string? Error { get; private set; }

    /// <summary>It failed since there was no room for the file of the answer.</summary>
    public bool IsDiskFull { get; private set; }

    /// <summary>0 until a server has answered.</summary>
    public int Status { get; private set; }

    /// <summary>What has arrived of the answer: it can be read while the rest is under way.</summary>
    public GrowingBuffer Body { get; private init; } = new();

    public long BytesReceived => Body.Length;

    /// <summary>From 0 to 1; stays 0 where the server doesn't say how much will come.</summary>
    public float Progress => isDone && Error == null ? 1 : expected > 0 ? Math.Min(1, BytesReceived / (float)expected) : 0;

    public byte[] Bytes => Body.ToArray();

    /// <summary>The answer as UTF-8, or as its byte order mark says.</summary>
    public string Text
    {
        get
        {
            using var reader = new StreamReader(Body.OpenRead(waits: false));
            return reader.ReadToEnd();
        }
    }

    /// <summary>What <see cref="GetPicture"/> brought, the failed texture when it was none; null when the request failed.</summary>
    public Texture? Picture { get; private set; }

    /// <summary>A header of the answer, whatever the case of its name; null when it has none such.</summary>
    public string? Header(string name) => headers.GetValueOrDefault(name);

    /// <summary>Calls back on the main thread, always in a later frame.</summary>
    public WebRequest WhenDone(Action<WebRequest> call)
    {
        lock (access)
        {
            if (isDone) MainThread.Post(() => call(this));
            else calls.Add(call);
        }
        return this;
    }

    /// <summary>Ends it at once, with an error. Nothing happens to one that is over.</summary>
    public void Abort()
    {
        Finish("Request aborted");
        cancel.Cancel();
    }

    /// <summary>Aborts the request without calling its callbacks.</summary>
    public void Dispose()
    {
        lock (access) calls.Clear();
        Abort();
        (Body as GrowingFile)?.Dispose();
    }

    // Never in the frame in which the waiting began, however quick it was: callers can rely on the order.
    protected internal override bool Begin() => false;
    protected internal override bool IsOver => isDone;

    void Finish(string? error)
    {
        lock (access)
        {
            if (isEnding) return;
            isEnding = true;
        }
        Error = error;
        // Readers of the body are called from here, so no lock may be held.
        if (error == null) Body.Complete();
        else Body.Fail();
        lock (access)
        {
            isDone = true;
            foreach (var call in calls) MainThread.Post(() => call(this));
            calls.Clear();
        }
        if (isUnderWay) BackgroundWork.End();
    }
}
