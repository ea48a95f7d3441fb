using System.Net.Http;
using System.Net.ServerSentEvents;
using System.Text;
using System.Threading;
using System.Threading.Tasks;

namespace Quendrix.Cloud;

/// <summary>Receives server-sent events with JSON data. After a break it connects again and asks for what it has missed.</summary>
/// <param name="onEvent">Called on the main thread with the event's name and data; never after disposal.</param>
sealed class EventStream(Action<string, Json> onEvent) : IDisposable
{
    /// <summary>The name of the event that reports a broken connection.</summary>
    public const string Lost = "lost";

    /// <summary>Added to all data: the time of arrival in Unix milliseconds.</summary>
    public const string ReceivedAt = "receivedAt";

    const int FirstRetryMs = 250, LongestRetryMs = 4000;

    /// <summary>The server sends a ping every 15 seconds.</summary>
    static readonly TimeSpan longestSilence = TimeSpan.FromSeconds(40);

    static readonly HttpClient client = new(new SocketsHttpHandler { UseCookies = false }) { Timeout = Timeout.InfiniteTimeSpan };

    readonly CancellationTokenSource closing = new();
    string lastId = "";
    int retryMs = FirstRetryMs;

    public bool IsDisposed => closing.IsCancellationRequested;

    public void Start(string url, string body, string token) => Task.Run(async () =>
    {
        while (!IsDisposed)
        {
            try
            {
                await Receive(url, body, token);
            }
            catch (Exception e) when (e is HttpRequestException or IOException or OperationCanceledException)
            {
                // Reported as lost below, like a stream that the server has ended.
            }
            Report(Lost, Json.Missing);
            await Task.Delay(retryMs);
            retryMs = Math.Min(2 * retryMs, LongestRetryMs);
        }
    });

    public void Dispose() => closing.Cancel();

    async Task Receive(string url, string body, string token)
    {
        using var silence = CancellationTokenSource.CreateLinkedTokenSource(closing.Token);
        silence.CancelAfter(longestSilence);
        using var request = new HttpRequestMessage(HttpMethod.Post, url) { Content = new StringContent(body, Encoding.UTF8, "application/json") };
        request.Headers.TryAddWithoutValidation("Authorization", "Bearer " + token);
        request.Headers.TryAddWithoutValidation("Last-Event-ID", lastId);
        using var answer = await client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, silence.Token);
        using var stream = await answer.EnsureSuccessStatusCode().Content.ReadAsStreamAsync(silence.Token);
        await foreach (var item in SseParser.Create(stream).EnumerateAsync(silence.Token))
        {
            silence.CancelAfter(longestSilence);
            (retryMs, lastId) = (FirstRetryMs, item.EventId ?? lastId);
            if (item.EventType == "ping" || !Json.TryParse(item.Data, out var data) || !data.IsObject) continue;
            data[ReceivedAt] = DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();
            Report(item.EventType, data);
        }
    }

    void Report(string name, Json data)
    {
        if (IsDisposed) return;
        MainThread.Post(() =>
        {
            if (!IsDisposed) onEvent(name, data);
        });
    }
}
