/*
 * Keeps users and sessions in two database tables and answers the account calls of clients. Answer
 * finds the user behind the token and passes the call to a method, which replies with a
 * description of the user, a plain result or an error name. Anonymous users are ordinary rows
 * without an address; linking one adds address and password to the same row. Tokens and
 * verification codes are handed out in plain form but stored and looked up by hash.
 */
using System.Net.Mail;
using System.Security.Cryptography;
using Microsoft.AspNetCore.Identity;

namespace Quendrix.Testing;

/// <summary>The users of the cloud and their sessions. Only hashes of passwords and tokens are kept.</summary>
public sealed class CloudAccounts
{
    const int ShortestPassword = 8;

    readonly PasswordHasher<string> hasher = new();
    readonly Database database;

    public CloudAccounts(Database database)
    {
        this.database = database;
        // The nocase collation makes addresses that differ only in the case of ASCII letters
        // equal, both for the unique constraint and for the lookups by email.
        database.Define("""
            create table if not exists cloud_users (id text primary key, email text unique collate nocase, hash text,
                name text default '', photo text default '', verified integer default 0, verification text);
            create table if not exists cloud_sessions (token text primary key, user text not null);
            """);
    }

    /// <summary>Gets the link that an e-mail would hold.</summary>
    public Action<string> SendLink { get; set; } = link => Console.WriteLine($"To verify the new address, open {link}");

    public static Json Error(string name) => new() { ["error"] = name };

    public string? UserOf(string token) => database.Value<string>("select user from cloud_sessions where token = $1", Secrets.Hash(token));

    /// <param name="site">The server's own address, for the verification link.</param>
    public Json Answer(string call, Json body, string token, string site)
    {
        string email = body["email"].AsText(), password = body["password"].AsText();
        // The order of the cases matters. The first three work without a session; the null case
        // then stops everything else, so later cases can rely on a user. An unknown call without a
        // session therefore gets signed_out, not unknown_call.
        return (call, UserOf(token)) switch
        {
            ("anonymous", _) => StartSession(NewUser()),
            ("register", _) => Register(null, email, password),
            ("login", _) => LogIn(email, password),
            (_, null) => Error("signed_out"),
            ("link", { } user) => Register(user, email, password),
            ("me", { } user) => Describe(user),
            ("profile", { } user) => SetProfile(user, body["name"].AsText(), body["photo"].AsText()),
            ("verify", { } user) => SendVerification(user, site),
            ("logout", _) => new() { ["ok"] = database.Run("delete from cloud_sessions where token = $1", Secrets.Hash(token)) > 0 },
            _ => Error("unknown_call"),
        };
    }

    /// <summary>
    /// Clearing the code makes it work once: opening the same link again matches no row and returns
    /// false.
    /// </summary>
    public bool Verify(string code) =>
        database.Run("update cloud_users set verified = 1, verification = null where verification = $1", Secrets.Hash(code)) > 0;

    string NewUser()
    {
        string id = RandomNumberGenerator.GetHexString(24, lowercase: true);
        database.Run("insert into cloud_users (id) values ($1)", id);
        return id;
    }

    /// <param name="guest">The anonymous user who gets the address; null makes a new user.</param>
    Json Register(string? guest, string email, string password)
    {
        // The comparison turns away input that parses but holds more than the bare address, such
        // as a display name before it.
        if (!MailAddress.TryCreate(email, out var address) || address.Address != email) return Error("bad_email");
        if (password.Length < ShortestPassword) return Error("weak_password");
        if (guest is not null && Describe(guest)["user"]["email"].AsText() != "") return Error("already_linked");
        string hash = hasher.HashPassword(email, password);
        // This reply stands unless the transaction replaces it. Looking for the address and
        // writing it happen in one transaction, so that the address isn't taken between the two
        // steps.
        var reply = Error("email_in_use");
        database.InTransaction(() =>
        {
            if (IdOf(email) is not null) return;
            string id = guest ?? NewUser();
            database.Run("update cloud_users set email = $2, hash = $3 where id = $1", id, email, hash);
            // A linked guest keeps id and session, so only a new user is given a token.
            reply = guest is null ? StartSession(id) : Describe(id);
        });
        return reply;
    }

    Json LogIn(string email, string password)
    {
        if (!MailAddress.TryCreate(email, out _)) return Error("bad_email");
        // An unknown address and a wrong password give the same error. The id can be taken as
        // present afterwards, because a row with this address was just found.
        return database.Value<string>("select hash from cloud_users where email = $1", email) is { } hash
            && hasher.VerifyHashedPassword(email, hash, password) != PasswordVerificationResult.Failed
            ? StartSession(IdOf(email)!)
            : Error("wrong_login");
    }

    Json SetProfile(string user, string name, string photo)
    {
        // Both columns are overwritten, so a caller who changes one must send the other as well.
        database.Run("update cloud_users set name = $2, photo = $3 where id = $1", user, name, photo);
        return Describe(user);
    }

    Json SendVerification(string user, string site)
    {
        string code = NewSecret();
        // A new code replaces the former one, whose link stops working. For a user without an
        // address no row matches, so nothing is sent and ok is false.
        bool hasAddress = database.Run("update cloud_users set verification = $2 where id = $1 and email is not null", user, Secrets.Hash(code)) > 0;
        if (hasAddress) SendLink($"{site}/cloud/verify/{code}");
        return new() { ["ok"] = hasAddress };
    }

    Json StartSession(string user)
    {
        string token = NewSecret();
        database.Run("insert into cloud_sessions values ($1, $2)", Secrets.Hash(token), user);
        var reply = Describe(user);
        // The client must keep this token, since the table holds only its hash and can't give it
        // back.
        reply["token"] = token;
        return reply;
    }

    /// <summary>
    /// Single throws when no row has this id, so callers must pass an existing user.
    /// </summary>
    Json Describe(string id) => new()
    {
        ["user"] = database.Rows("select coalesce(email, ''), name, photo, verified from cloud_users where id = $1", row => new Json
        {
            ["id"] = id, ["email"] = row.GetString(0), ["name"] = row.GetString(1), ["photo"] = row.GetString(2), ["verified"] = row.GetBoolean(3),
        }, id).Single(),
    };

    string? IdOf(string email) => database.Value<string>("select id from cloud_users where email = $1", email);

    static string NewSecret() => RandomNumberGenerator.GetHexString(48, lowercase: true);
}
