/*
 * Keeps device accounts, their sessions and e-mail tokens in three tables, and answers the form
 * calls on them. StartSession comes first: it finds or makes the device's account and hands out a
 * key. The other calls go through MapInSession, which hashes the key sent along, looks up the
 * account and passes its id to the handler, or answers with an error. MapInSession is public, so
 * other services can put their calls behind the same check.
 */
using System.Security.Cryptography;

namespace Quendrix.Testing;

/// <summary>Sessions, accounts and e-mail tokens. A device has one account; of a session key only the hash is stored.</summary>
public sealed class AccountService
{
    const int SessionNotFound = 11;
    /// <summary>
    /// Lacks I, O, 0 and 1, which are easily confused when read or typed.
    /// </summary>
    const string TokenLetters = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789";

    readonly IEndpointRouteBuilder routes;
    readonly Database database;

    public AccountService(IEndpointRouteBuilder routes, Database database)
    {
        (this.routes, this.database) = (routes, database);
        database.Define("""
            create table if not exists accounts (id integer primary key, device_id text unique, device text, name text, age integer,
                email text, gender text);
            create table if not exists sessions (key_hash text primary key, account integer not null);
            create table if not exists tokens (token text primary key, account integer not null, emailed integer not null default 0);
            """);
        FormCall.Map(routes, "/api/session/start", StartSession);
        MapInSession("/api/session/end", EndSession);
        // Creating is the same as updating, because the account's row has existed since the
        // session started.
        MapInSession("/api/account/create", UpdateAccount);
        MapInSession("/api/account/update", UpdateAccount);
        MapInSession("/api/tokens/new", NewToken);
        MapInSession("/api/tokens/check_emailed", CheckToken);
    }

    /// <summary>Maps a call that needs a "session_key". The answer is given the id of the session's account.</summary>
    public void MapInSession(string pattern, Func<FormCall, long, Json> answer) => FormCall.Map(routes, pattern, call =>
        database.Value<long>("select account from sessions where key_hash = $1", Secrets.Hash(call["session_key"])) is > 0 and var account
            ? answer(call, account)
            : FormCall.Error(SessionNotFound, "Session not found"));

    /// <summary>
    /// Accounts and tokens stay. The next call with an old key gets SessionNotFound, and the client
    /// has to start a new session.
    /// </summary>
    public void EndAllSessions() => database.Run("delete from sessions");

    /// <summary>Notes that an e-mail with this token has arrived.</summary>
    public void MarkEmailed(string token) => database.Run("update tokens set emailed = 1 where token = $1", token);

    Json StartSession(FormCall call)
    {
        string key = RandomNumberGenerator.GetHexString(40, lowercase: true);
        // A known device keeps its id, name and other details; only the "device" column is
        // refreshed. It has to be "do update", since "do nothing" would return no id on a
        // conflict.
        long account = database.Value<long>(
            "insert into accounts (device_id, device) values ($1, $2) on conflict do update set device = $2 returning id",
            call["device_id"], call.Fields().ToString());
        // Adds a row and removes none, so a device's earlier keys stay valid until they are ended.
        database.Run("insert into sessions values ($1, $2)", Secrets.Hash(key), account);
        return new() { ["session_key"] = key, ["account"] = new Json { ["id"] = account } };
    }

    Json EndSession(FormCall call, long account)
    {
        database.Run("delete from sessions where key_hash = $1", Secrets.Hash(call["session_key"]));
        return FormCall.Success;
    }

    Json UpdateAccount(FormCall call, long account)
    {
        // A null parameter keeps the stored value, so a call can change the age alone. An empty
        // text is not null and overwrites.
        database.Run("""
            update accounts set name = coalesce($2, name), age = coalesce($3, age), email = coalesce($4, email),
                gender = coalesce($5, gender) where id = $1
            """, account, call["name"], call["age"], call["email"], call["gender"]);
        return new() { ["account"] = new Json { ["id"] = account } };
    }

    Json NewToken(FormCall call, long account)
    {
        // "3" gives 6 letters, "50" gives 32, and a missing or unreadable length gives 7.
        int length = int.TryParse(call["token_length"], out int wanted) ? Math.Clamp(wanted, 6, 32) : 7;
        string token = RandomNumberGenerator.GetString(TokenLetters, length);
        // Names its columns so that "emailed" starts at its default of 0, until MarkEmailed sets
        // it.
        database.Run("insert into tokens (token, account) values ($1, $2)", token, account);
        return new() { ["token"] = token };
    }

    /// <summary>
    /// The account is part of the condition, so another account's token gives false, just like an
    /// unknown one.
    /// </summary>
    Json CheckToken(FormCall call, long account) => new()
    {
        ["emailed"] = database.Value<long>("select emailed from tokens where token = $1 and account = $2", call["token"], account) == 1,
    };
}
