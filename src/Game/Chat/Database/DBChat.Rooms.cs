using Quendrix.Utils;

namespace Quendrix;

// Lists of rooms and members leave out entries whose record is missing.
public static partial class DBChat
{
    public static void GetChatRoom(DBChatRoom chatRoom, Action<DBChatRoom?> callback) =>
        Read(nameof(GetChatRoom), GroupsRoot + chatRoom.Id, node => callback(ParseGroup(chatRoom.Id, node)));

    /// <summary>Writes the texts of the current language only. Members are added, never removed: others join at the same time.</summary>
    public static void UpdateChatRoom(DBChatRoom room)
    {
        string locale = room.IsPublic ? "" : "/" + CurrentLocale;
        var changes = new Json
        {
            ["icon_path"] = UnlessEmpty(room.icon_path),
            ["title" + locale] = UnlessEmpty(room.title),
            ["description" + locale] = UnlessEmpty(room.description),
            ["type"] = (int)room.type,
            ["owner"] = room.type == DBChatRoom.ChatRoomType.Task ? Json.Missing : UnlessEmpty(room.owner),
        };
        if (room.IsPublic)
            foreach (string member in room.members) changes["members/" + member] = true;
        Write(nameof(UpdateChatRoom), GroupsRoot + room.Id, changes);
    }

    /// <summary>In rooms that are not public, the last update is the user's own last message.</summary>
    public static void GetRoomsForUser(DBUser u, Action<DBChatRoom[]> callback, bool silent = false)
    {
        if (!silent) ShowWaitingSprite();
        Read(nameof(GetRoomsForUser), $"{UsersRoot}{u.Id}/groups", groups =>
        {
            string[] ids = KeysOf(groups);
            ReadAll(nameof(GetRoomsForUser), [.. ids.Select(id => GroupsRoot + id), GroupsMembersRoot + u.Id], nodes =>
            {
                DBChatRoom[] rooms = nodes is null ? [] : [.. ids.Zip(nodes, ParseGroup).OfType<DBChatRoom>()];
                foreach (var room in rooms.Where(room => !room.IsPublic)) room.last_update = nodes![^1][room.Id].AsLong();
                if (!silent) HideWaitingSprite();
                callback(rooms);
            });
        });
    }

    /// <summary>Only public rooms have members.</summary>
    public static void GetUsersForRoom(DBChatRoom room, Action<DBUser[]> callback)
    {
        if (!room.IsPublic)
        {
            callback([]);
            return;
        }
        Read(nameof(GetUsersForRoom), PathToMembers(room), members =>
        {
            string[] ids = KeysOf(members);
            ReadAll(nameof(GetUsersForRoom), [.. ids.Select(id => UsersRoot + id)],
                nodes => callback([.. ids.Zip(nodes ?? [], PareseUser).OfType<DBUser>()]));
        });
    }

    /// <summary>A room that the user has not joined gets no visit time.</summary>
    public static void UpdateRoomLastVisitTime(DBChatRoom room)
    {
        if (currentUser is not { } user || !user.groups.ContainsKey(room.Id)) return;
        user.groups[room.Id] = NextTime();
        Write(nameof(UpdateRoomLastVisitTime), $"{UsersRoot}{user.Id}/groups", new() { [room.Id] = user.groups[room.Id] });
    }

    /// <summary>Finds the public rooms whose title begins with exactly these letters.</summary>
    public static void SearchGroups(string pattern, Action<DBChatRoom[]> callback)
    {
        if (pattern == "") callback([]);
        else
            Read(nameof(SearchGroups), GroupsRoot.TrimEnd('/'), found => callback(
                [.. (found?.Members ?? []).Select(child => ParseGroup(child.Key, child.Value)).OfType<DBChatRoom>().Where(room => !room.hidden)]),
                new("title", StartAt: pattern, EndAt: pattern + '\uF8FF'));
    }

    static string PathToMembers(DBChatRoom room) => $"{GroupsRoot}{room.Id}/members";

    static string[] KeysOf(Json? node) => [.. (node?.Members ?? []).Select(member => member.Key)];

    static long lastTime;

    /// <summary>The server's time, and never the same twice: messages are ordered by it.</summary>
    internal static long NextTime()
    {
        long now = CloudAuthUtils.ServerTime;
        // A time far ahead was taken from the device's clock before the server's was known.
        return lastTime = now > lastTime || lastTime - now > TimeSpan.TicksPerMinute ? now : lastTime + 1;
    }
}
