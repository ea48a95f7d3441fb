using Quendrix.Utils;

namespace Quendrix;

public static partial class DBChat
{
    /// <param name="failed">Called in place of the callback when the read failed; without it that counts as no user.</param>
    public static void GetUser(string id, Action<DBUser?> callback, Action? failed = null) => Read(nameof(GetUser), UsersRoot + id, node =>
    {
        if (node is null && failed is not null) failed();
        else callback(PareseUser(id, node));
    });

    public static void InsertUser(DBUser user)
    {
        user.reg_date = CloudAuthUtils.ServerTime;
        var record = RecordOf(user);
        (record["name"], record["icon_path"], record["reg_date"]) = (user.name, user.icon_path, user.reg_date);
        Write(nameof(InsertUser), "", new() { [UsersRoot + user.Id] = record });
    }

    /// <summary>Replaces the user's rooms as a whole; an empty name or picture leaves the stored one.</summary>
    public static void UpdateUser(DBUser user, Action<bool>? callback = null) =>
        Write(nameof(UpdateUser), UsersRoot + user.Id, RecordOf(user), callback);

    public static void CheckCurrentVerified()
    {
        if (currentUser is not { } user || CloudAuthUtils.user is not { } signedIn) return;
        if (user.Id != signedIn.UserId || user.verified == signedIn.IsEmailVerified) return;
        user.verified = signedIn.IsEmailVerified;
        UpdateUser(user);
    }

    /// <summary>After a sign-out nothing of the user is listened to or shown any more.</summary>
    public static void ForgetUser()
    {
        UnsubscribeUserMessageEvents();
        currentUser = null;
    }

    static Json RecordOf(DBUser user)
    {
        var groups = new Json();
        foreach (var (room, visit) in user.groups) groups[room] = visit;
        return new()
        {
            ["name"] = UnlessEmpty(user.name),
            ["icon_path"] = UnlessEmpty(user.icon_path),
            ["type"] = (int)user.type,
            ["verified"] = user.verified,
            ["groups"] = groups,
        };
    }
}
