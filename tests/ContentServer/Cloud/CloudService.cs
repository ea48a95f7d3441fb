/*
 * Answers POST calls under "/cloud/" for sign-in, reads, writes and event streams over one JSON
 * tree, plus a GET page that verifies an address. Map parses each body, and MapSignedIn turns the
 * bearer token into a user and gives the handler CloudRules for that user. Handlers ask those
 * rules before they touch the tree, and do their tree work inside a database transaction. Every
 * write goes through the private Write, which then completes nextWrite; open streams wait on that
 * task and look for news when it ends.
 */
using System.Threading;
using System.Threading.Tasks;

namespace Quendrix.Testing;

/// <summary>Stands in for the cloud service: sign-in and the tree database, as docs/cloud.md describes them.</summary>
public sealed class CloudService
{
    /// <summary>
    /// Longest silence on a stream. It also bounds how long a Listen stream outlives its session
    /// when nobody writes.
    /// </summary>
    static readonly TimeSpan pingInterval = TimeSpan.FromSeconds(15);
    static readonly string[] roomFields = ["title", "description", "icon_path", "hidden"];

    readonly Database database;

    /// <summary>Completed and replaced by each write.</summary>
    TaskCompletionSource nextWrite = new(TaskCreationOptions.RunContinuationsAsynchronously);

    /// <param name="rooms">The public rooms by their ids, each with "title", "description" and perhaps "icon_path" and "hidden".</param>
    public CloudService(IEndpointRouteBuilder routes, Database database, Json rooms)
    {
        (this.database, Tree, Accounts) = (database, new(database), new(database));
        // With a database file this runs even without a list of rooms, since public rooms from an
        // earlier run may have to be closed.
        if (rooms.Exists || database.HasFile) SetUpRooms(rooms);

        Map(routes, "auth/{call}", (context, body) =>
            Reply(context, Accounts.Answer((string)context.GetRouteValue("call")!, body, TokenOf(context), $"http://{context.Request.Host}")));
        // Only the first round has news, the server's time in milliseconds; every later round
        // gives "" and so becomes a ping.
        Map(routes, "info", (context, _) => Stream(context, first => first ? Event("info", new() { ["time"] = UnixTime }) : ""));
        MapSignedIn(routes, "read", Read);
        MapSignedIn(routes, "write", Write);
        MapSignedIn(routes, "listen", Listen);
        routes.MapGet("/cloud/verify/{code}", context => context.Response.WriteAsync(
            Accounts.Verify((string)context.GetRouteValue("code")!) ? "The address is verified." : "This link is not valid any more."));
    }

    public CloudTree Tree { get; }
    public CloudAccounts Accounts { get; }

    static long UnixTime => DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();

    /// <summary>Sets all paths or none, and wakes the listeners.</summary>
    public void Write((string Path, Json Value)[] changes) => Write(changes, rules: null);

    /// <summary>A public room that is no longer listed is closed; its messages stay in the database.</summary>
    void SetUpRooms(Json rooms)
    {
        // Removing the "type" leaf alone closes the room, because the other leaves under its id
        // are not touched.
        foreach (var (id, room) in Tree.Get("groups").Members)
            if (room["type"].AsInt() == CloudRules.PublicRoom && !rooms.Has(id)) Write([($"groups/{id}/type", Json.Null)]);
        foreach (var (id, room) in rooms.Members)
        {
            // That would make the children's own threads of this lesson public.
            if (CloudRules.IsLessonRoom(id)) throw new ArgumentException($"The room \"{id}\" has the id of a lesson's room");
            // A field that the list leaves out is Missing here, and setting Missing deletes the
            // stored leaf. A room that loses its "icon_path" in the list therefore loses it in the
            // tree too.
            Write([.. roomFields.Select(field => ($"groups/{id}/{field}", room[field])), ($"groups/{id}/type", CloudRules.PublicRoom)]);
        }
    }

    /// <param name="rules">Asked for each path before anything is written; null allows all.</param>
    bool Write((string Path, Json Value)[] changes, CloudRules? rules)
    {
        bool isAllowed = false;
        // Check and write share one transaction, so the rules judge the same state that the
        // changes are applied to. All changes are judged before the first is set: with one refused
        // out of three, none is stored.
        database.InTransaction(() =>
        {
            isAllowed = rules is null || changes.All(change => rules.MayWrite(change.Path, change.Value));
            if (isAllowed)
                foreach (var (path, value) in changes) Tree.Set(rules?.StoredAt(path) ?? path, value);
        });
        // The new source is in place before the old one completes, so a listener that wakes and
        // loops finds a fresh task to wait on. This also runs after a refused write, which costs
        // listeners no more than an extra round.
        Interlocked.Exchange(ref nextWrite, new(TaskCreationOptions.RunContinuationsAsynchronously)).SetResult();
        return isAllowed;
    }

    Task Read(HttpContext context, Json body, CloudRules rules)
    {
        string path = body["path"].AsText();
        if (!rules.MayRead(path)) return Refuse(context, 403, "denied");
        var value = Json.Missing;
        // MayRead judges the path as the client wrote it; the tree is read at the path that
        // StoredAt gives, and Visible then filters the result.
        database.InTransaction(() => value = rules.Visible(path, Tree.Get(rules.StoredAt(path), body["query"])));
        return Reply(context, new() { ["value"] = value.Exists ? value : Json.Null });
    }

    Task Write(HttpContext context, Json body, CloudRules rules)
    {
        // Keys of "changes" are relative to "path": "groups/5" with the key "title" writes
        // "groups/5/title". With an empty path the keys are whole paths.
        string prefix = body["path"].AsText() is not "" and var path ? path + "/" : "";
        return Write([.. body["changes"].Members.Select(change => (prefix + change.Key, change.Value))], rules)
            ? Reply(context, new() { ["ok"] = true })
            : Refuse(context, 403, "denied");
    }

    Task Listen(HttpContext context, Json body, CloudRules rules)
    {
        string path = body["path"].AsText();
        if (!rules.MayListen(path)) return Refuse(context, 403, "denied");
        // An id beyond the log comes from another database: such a listener begins anew.
        bool resumes = long.TryParse(context.Request.Headers["Last-Event-ID"], out long seen) && seen <= Tree.LastChange;
        return Stream(context, first =>
        {
            // The token is looked up again in each round, so a stream ends at the next write or
            // ping after its session is gone.
            if (Accounts.UserOf(TokenOf(context)) is null) return null;
            string events = "";
            database.InTransaction(() => events = first && !resumes ? Present() : Changes());
            return events;
        });

        string Present()
        {
            // Taken in the same transaction as the children below, so no change falls between the
            // two. "ready" carries this id, and a client that reconnects with it gets only what
            // came later.
            seen = Tree.LastChange;
            return string.Concat(Tree.Get(path, body["query"]).Members.Select(child => ChildEvent("added", child.Key, child.Value)))
                + Event("ready", new(), seen);
        }

        // The log holds no values, so each event carries the child's present value: after two
        // changes to one key, both events show the latest. Assigning seen while the events are
        // built moves the start of the next round past them.
        string Changes() => string.Concat(Tree.ChangesBelow(path, seen)
            .Select(change => ChildEvent(change.Kind, change.Key, Tree.Get($"{path}/{change.Key}"), seen = change.Id)));
    }

    /// <param name="events">Asked at the start, after every write, and when a ping is due. Null ends the stream.</param>
    async Task Stream(HttpContext context, Func<bool, string?> events)
    {
        context.Response.ContentType = "text/event-stream";
        for (bool first = true; !context.RequestAborted.IsCancellationRequested; first = false)
        {
            // Must be read before events is asked. A write that lands between the two has then
            // already completed this task, and the wait below returns at once instead of missing
            // it until the next ping.
            var written = Volatile.Read(ref nextWrite).Task;
            if (events(first) is not { } news) return;
            await context.Response.WriteAsync(news != "" ? news : Event("ping", new()), context.RequestAborted);
            // A timeout and a client that left both end this wait without an exception; the loop's
            // condition tells them apart.
            await written.WaitAsync(pingInterval, context.RequestAborted).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        }
    }

    static string ChildEvent(string kind, string key, Json value, long? id = null) => Event(kind, new() { ["key"] = key, ["value"] = value }, id);

    /// <summary>
    /// The "id" line is what a client sends back as "Last-Event-ID" when it reconnects; the empty
    /// line ends the event.
    /// </summary>
    static string Event(string name, Json data, long? id = null) => $"{(id is null ? "" : $"id: {id}\n")}event: {name}\ndata: {data}\n\n";

    void MapSignedIn(IEndpointRouteBuilder routes, string call, Func<HttpContext, Json, CloudRules, Task> answer) => Map(routes, call,
        (context, body) =>
            Accounts.UserOf(TokenOf(context)) is { } user ? answer(context, body, new(Tree, user)) : Refuse(context, 401, "signed_out"));

    static void Map(IEndpointRouteBuilder routes, string call, Func<HttpContext, Json, Task> answer) =>
        routes.MapPost("/cloud/" + call, async context =>
        {
            using var reader = new StreamReader(context.Request.Body);
            await (Json.TryParse(await reader.ReadToEndAsync(), out var body) ? answer(context, body) : Refuse(context, 400, "bad_request"));
        });

    /// <summary>
    /// Without the header this gives an empty text, not null.
    /// </summary>
    static string TokenOf(HttpContext context) => context.Request.Headers.Authorization.ToString().Replace("Bearer", "").Trim();

    static Task Refuse(HttpContext context, int status, string error)
    {
        // Set before the reply is written, since the status goes out with the first bytes of the
        // body.
        context.Response.StatusCode = status;
        return Reply(context, CloudAccounts.Error(error));
    }

    static Task Reply(HttpContext context, Json reply)
    {
        context.Response.ContentType = "application/json";
        return context.Response.WriteAsync(reply.ToString());
    }
}
