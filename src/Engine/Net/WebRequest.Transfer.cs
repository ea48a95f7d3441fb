using System.Net.Http;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using System.Threading;
using System.Threading.Tasks;

namespace Quendrix.Engine;

public sealed partial class WebRequest
{
    const int BlockSize = 32 * 1024;
    const string FileScheme = "file://";

    // A connection that died without a word, as when the wireless network goes, would otherwise hold a download forever.
    static readonly TimeSpan longestSilence = TimeSpan.FromSeconds(60);

    // A story asks for dozens of large pictures at once; decoding them on all processors would hold up the frames.
    static readonly SemaphoreSlim decoders = new(2);

    static readonly bool canBeSecure = FindOpenSsl();

    static readonly HttpClient client = new(new SocketsHttpHandler
    {
        // A server may lead to its secure address.
        AllowAutoRedirect = canBeSecure,
        ConnectTimeout = TimeSpan.FromSeconds(30),
        PooledConnectionLifetime = TimeSpan.FromMinutes(5),
        UseCookies = false,
    })
    { Timeout = Timeout.InfiniteTimeSpan };

    // On Linux the framework ends the whole program when a secure connection begins without it.
    static bool FindOpenSsl()
    {
        if (!OperatingSystem.IsLinux() || new[] { "libssl.so.3", "libssl.so.1.1" }.Any(name => NativeLibrary.TryLoad(name, out _))) return true;
        Log.Warning("No server can be reached securely, since the library OpenSSL (libssl) is missing");
        return false;
    }

    WebRequest Start(HttpMethod method, HttpContent? content, double timeLimit, IEnumerable<(string Name, string Value)> sent)
    {
        if (!Uri.TryCreate(Url, UriKind.Absolute, out var address) || !IsKnown(address))
        {
            Finish("Malformed URL");
            return this;
        }
        isUnderWay = true;
        BackgroundWork.Begin();
        if (timeLimit > 0) cancel.CancelAfter(TimeSpan.FromSeconds(timeLimit));

        // Not even the first step runs here: setting up the network for the first time takes longer than a frame.
        var message = address.IsFile ? null : MessageOf(method, address, content, sent);
        Task.Run(() => Run(() => message == null ? ReadFile(FileOf(address)) : Exchange(message)));
        return this;
    }

    // A path alone counts as the address of a file, but it is a web address whose host is not set.
    bool IsKnown(Uri address) =>
        address.Scheme is "http" or "https" || address.IsFile && Url.StartsWith(FileScheme, StringComparison.OrdinalIgnoreCase);

    // Most callers put the bare path behind the scheme, where "#" and "%" mean themselves.
    string FileOf(Uri address) => File.Exists(Url[FileScheme.Length..]) ? Url[FileScheme.Length..] : address.LocalPath;

    static HttpRequestMessage MessageOf(HttpMethod method, Uri address, HttpContent? content, IEnumerable<(string Name, string Value)> sent)
    {
        var message = new HttpRequestMessage(method, address) { Content = content };
        foreach (var (name, value) in sent)
        {
            if (message.Headers.TryAddWithoutValidation(name, value)) continue;
            content?.Headers.Remove(name);
            content?.Headers.TryAddWithoutValidation(name, value);
        }
        return message;
    }

    async Task Run(Func<Task> transfer)
    {
        try
        {
            await transfer().ConfigureAwait(false);
            if (wantsPicture && Status < 400) await DecodePicture().ConfigureAwait(false);
            Finish(Status >= 400 ? StatusLine(Status) : null);
        }
        catch (Exception e)
        {
            IsDiskFull = FileResult.From(e).Problem == FileProblem.DiskFull;
            Finish(ErrorOf(e));
        }
    }

    async Task DecodePicture()
    {
        await decoders.WaitAsync().ConfigureAwait(false);
        try
        {
            Picture = Texture.Decode(Bytes, Path.GetFileName(new Uri(Url).AbsolutePath));
        }
        finally
        {
            decoders.Release();
        }
    }

    async Task Exchange(HttpRequestMessage message)
    {
        if (!canBeSecure && message.RequestUri!.Scheme == "https") throw new HttpRequestException(HttpRequestError.SecureConnectionError);
        using var silence = CancellationTokenSource.CreateLinkedTokenSource(cancel.Token);
        // What we send may take its time.
        if (message.Content == null) silence.CancelAfter(longestSilence);
        using (message)
        using (var answer = await client.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, silence.Token).ConfigureAwait(false))
        {
            var received = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
            foreach (var (name, values) in answer.Headers.NonValidated.Concat(answer.Content.Headers.NonValidated))
                received[name] = values.ToString();
            headers = received;
            expected = answer.Content.Headers.ContentLength ?? 0;
            Status = (int)answer.StatusCode;

            using var body = await answer.Content.ReadAsStreamAsync(cancel.Token).ConfigureAwait(false);
            await Receive(body).ConfigureAwait(false);
        }
    }

    async Task ReadFile(string file)
    {
        using var stream = new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
        expected = stream.Length;
        mostBytes = long.MaxValue;
        headers = new(StringComparer.OrdinalIgnoreCase) { ["Last-Modified"] = File.GetLastWriteTimeUtc(file).ToString("R") };
        await Receive(stream).ConfigureAwait(false);
    }

    async Task Receive(Stream body)
    {
        using var silence = CancellationTokenSource.CreateLinkedTokenSource(cancel.Token);
        var block = new byte[BlockSize];
        while (true)
        {
            silence.CancelAfter(longestSilence);
            var length = await body.ReadAsync(block, silence.Token).ConfigureAwait(false);
            if (length == 0 || isDone) return;
            if (Math.Max(expected, Body.Length + length) > mostBytes) throw new InvalidDataException("The answer is too large");
            Body.Append(block.AsSpan(0, length));
        }
    }

    // Callers look for these very words.
    static string ErrorOf(Exception e) => e switch
    {
        OperationCanceledException => "Request timeout",
        FileNotFoundException or DirectoryNotFoundException => StatusLine(404),
        HttpRequestException { HttpRequestError: HttpRequestError.NameResolutionError } => "Cannot resolve destination host",
        HttpRequestException { HttpRequestError: HttpRequestError.ConnectionError } => "Cannot connect to destination host",
        HttpRequestException { HttpRequestError: HttpRequestError.SecureConnectionError } => "Cannot make a secure connection to destination host",
        HttpRequestException or HttpIOException or IOException { InnerException: SocketException } => "The connection was lost",
        _ => e.Message,
    };

    // The words of the standard, whatever the server wrote behind the number.
    static string StatusLine(int status)
    {
        using var answer = new HttpResponseMessage((System.Net.HttpStatusCode)status);
        return $"HTTP/1.1 {status} {answer.ReasonPhrase}".TrimEnd();
    }
}
