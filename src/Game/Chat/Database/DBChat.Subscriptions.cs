using Quendrix.Cloud;

namespace Quendrix;

// Each room has at most one subscriber of each kind: a new one replaces the one before.
public static partial class DBChat
{
    static readonly Dictionary<string, RoomListeners> listeners = [];

    /// <summary>The creation time of the oldest message that the open room shows; older pages end there.</summary>
    public static long onNewMessageEndAt = long.MaxValue;

    /// <summary>
    /// Reports the last messages up to a time, oldest first, and then every new one. Changes and removals come over the same
    /// connection, and so in their order.
    /// </summary>
    /// <param name="ready">Called after the messages that were there already, also when there were none.</param>
    public static void OnNewMessage(DBChatRoom room, int limit, long endAt, Action<DBMessage> callback, Action? ready = null)
    {
        var held = ListenersOf(room);
        held.Messages?.Dispose();
        held.Messages = BaseRoot?.Listen(PathToMessages(room), PageQuery(limit, endAt), (kind, id, node) =>
        {
            if (kind == ChildEvent.Ready) ready?.Invoke();
            else if (kind == ChildEvent.Removed) held.Removed?.Invoke(new(room.Id, id));
            else if (ParseDBMessage(id, node, room.Id) is { } message) (kind == ChildEvent.Added ? callback : held.Changed)?.Invoke(message);
        });
    }

    public static void OnChangeMessage(DBChatRoom room, Action<DBMessage> callback) => ListenersOf(room).Changed = callback;

    /// <param name="callback">Gets a record that has nothing but its id.</param>
    public static void OnRemoveMessage(DBChatRoom room, Action<DBMessage> callback) => ListenersOf(room).Removed = callback;

    public static void OnNewMember(DBChatRoom room, Action<DBUser?> callback)
    {
        var held = ListenersOf(room);
        held.Members?.Dispose();
        held.Members = BaseRoot?.Listen(PathToMembers(room), null, (kind, id, _) =>
        {
            if (kind == ChildEvent.Added) GetUser(id, callback);
        });
    }

    public static void UnsubscribeRoomEvents(DBChatRoom? room)
    {
        onNewMessageEndAt = long.MaxValue;
        if (room is not null && listeners.Remove(room.Id, out var held)) held.Dispose();
    }

    /// <summary>Ends the subscriptions of all rooms.</summary>
    public static void UnsubscribeUserMessageEvents()
    {
        foreach (var held in listeners.Values) held.Dispose();
        listeners.Clear();
    }

    static RoomListeners ListenersOf(DBChatRoom room) => listeners.TryGetValue(room.Id, out var held) ? held : listeners[room.Id] = new();

    sealed class RoomListeners : IDisposable
    {
        public IDisposable? Messages, Members;
        public Action<DBMessage>? Changed, Removed;

        public void Dispose()
        {
            Messages?.Dispose();
            Members?.Dispose();
        }
    }
}
