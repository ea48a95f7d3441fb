/*
 * Talks to the cloud service over HTTP: single requests through Post, lasting ones through an
 * EventStream from Open. Reads, updates and stream starts pass through one queue, where InTurn
 * adds them and RunWaiting starts them in order until a write is under way. The write's reply
 * opens the queue again. Dispose ends the streams, leaves waiting calls unstarted and drops
 * replies that are still to come.
 */
using System.Security.Cryptography;

namespace Quendrix.Cloud;

/// <summary>The client of the cloud service, as docs/cloud.md describes it. This file has the database.</summary>
public sealed partial class CloudClient : ICloudTree, ICloudAuth, IDisposable
{
    const double TimeLimit = 10;

    readonly string address;
    readonly Queue<Action> waiting = [];
    readonly List<EventStream> streams = [];
    bool isWriting, isDisposed;
    long lastKeyTime;

    /// <param name="preferences">Where the session is kept; null forgets it with this client.</param>
    public CloudClient(string host, Preferences? preferences = null)
    {
        (address, this.preferences) = ($"{Storage.ProtoOf(host)}://{host}/cloud/", preferences);
        // Needs the address and the preferences set above, since a stored session counts only for
        // the same address.
        RestoreSession();
    }

    /// <summary>The client of this installation; null when it has no cloud host.</summary>
    public static CloudClient? Default => shared ??= Host == "" ? null : new(Host, Installation.Preferences);

    public static string Host => Installation.Settings["hosts.cloud"].AsText();

    static CloudClient? shared;

    public static void DisposeDefault()
    {
        shared?.Dispose();
        shared = null;
    }

    public void Read(string path, Action<Json?> done, TreeQuery? query = null) =>
        InTurn(() => Post("read", Asking(path, query), reply => done(reply.Has("value") ? reply["value"] : default(Json))));

    public void Update(string path, Json changes, Action<bool>? done = null) => InTurn(() =>
    {
        isWriting = true;
        Post("write", new() { ["path"] = path, ["changes"] = changes }, reply =>
        {
            // Also reached when the write failed, as Post then hands over an empty reply;
            // otherwise the queue would stay shut.
            isWriting = false;
            RunWaiting();
            done?.Invoke(reply["ok"].AsBool());
        });
    });

    public IDisposable Listen(string path, TreeQuery? query, Action<ChildEvent, string, Json> onChild) =>
        Open("listen", Asking(path, query), (name, data) =>
        {
            if (Enum.TryParse(name, ignoreCase: true, out ChildEvent kind)) onChild(kind, data["key"].AsText(), data["value"]);
        });

    public IDisposable WatchConnection(Action<bool, long> onChange)
    {
        long offset = 0;
        return Open("info", new(), (name, data) =>
        {
            // A server time of 5000 that arrives at 4200 gives 800. The Lost event has no time, so
            // the last offset stays.
            if (data.Has("time")) offset = data["time"].AsLong() - data[EventStream.ReceivedAt].AsLong();
            onChange(name != EventStream.Lost, offset);
        });
    }

    public string PushKey()
    {
        // Goes up even when the clock stands still or is set back: two calls at tick 100 give 100
        // and 101. Sixteen hex digits make text order equal time order, and the random tail tells
        // apart keys that clients make in the same tick.
        lastKeyTime = Math.Max(lastKeyTime + 1, DateTime.UtcNow.Ticks);
        return $"{lastKeyTime:x16}{RandomNumberGenerator.GetHexString(8, lowercase: true)}";
    }

    public void Dispose()
    {
        isDisposed = true;
        foreach (var stream in streams) stream.Dispose();
    }

    static Json Asking(string path, TreeQuery? query) => new() { ["path"] = path, ["query"] = query?.ToJson() ?? Json.Missing };

    EventStream Open(string call, Json body, Action<string, Json> onEvent)
    {
        var stream = new EventStream(onEvent);
        streams.RemoveAll(old => old.IsDisposed);
        streams.Add(stream);
        // The token is read when the turn comes, not when Open is called, and the stream keeps
        // that one for its reconnections.
        InTurn(() => stream.Start(address + call, body.ToString(), token));
        return stream;
    }

    /// <summary>Reads run side by side; a write holds back all that follows it.</summary>
    void InTurn(Action call)
    {
        waiting.Enqueue(call);
        RunWaiting();
    }

    void RunWaiting()
    {
        while (!isWriting && !isDisposed && waiting.TryDequeue(out var call)) call();
    }

    /// <param name="done">Gets an empty reply when the server gave none.</param>
    void Post(string call, Json body, Action<Json>? done = null)
    {
        string sentToken = token;
        WebRequest.PostJson(address + call, body.ToString(), TimeLimit, ("Authorization", "Bearer " + token)).WhenDone(request =>
        {
            if (isDisposed) return;
            if (!Json.TryParse(request.Text, out var reply)) reply = Json.Missing;
            // A late answer to a request with an older token must not end the session that has
            // replaced it.
            if (reply["error"].AsText() == "signed_out" && sentToken == token) KeepSession("", Json.Missing);
            done?.Invoke(reply);
        });
    }
}
