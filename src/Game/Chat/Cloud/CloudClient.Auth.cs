/*
 * Turns sign-in calls into requests below auth/ and their replies into the current user, the token
 * and an AuthResult. The calls that take a callback share Authenticate, while Refresh takes a
 * newer record of the same user and keeps the token. Both end in KeepSession, which sets the
 * state, stores or deletes it and then raises StateChanged. These requests go straight to Post and
 * don't wait behind database writes.
 */
namespace Quendrix.Cloud;

/// <summary>Signing in, and the session that is kept between starts. The password is never stored.</summary>
public sealed partial class CloudClient
{
    const string SessionKey = "cloud-session";

    readonly Preferences? preferences;
    string token = "";

    public CloudUser? CurrentUser { get; private set; }

    public event Action? StateChanged;

    public void SignInAnonymously(Action<AuthResult> done) => Authenticate("anonymous", new(), done);
    public void SignIn(string email, string password, Action<AuthResult> done) => Authenticate("login", Login(email, password), done);
    public void CreateUser(string email, string password, Action<AuthResult> done) => Authenticate("register", Login(email, password), done);
    public void LinkEmail(string email, string password, Action<AuthResult> done) => Authenticate("link", Login(email, password), done);
    public void SendVerification() => Post("auth/verify", new());
    public void UpdateProfile(string displayName, string photoUrl) => Refresh("profile", new() { ["name"] = displayName, ["photo"] = photoUrl });

    public void SignOut()
    {
        // Goes out before the session is cleared, because Post puts the present token in the
        // header; the other way round the server would get an empty one.
        Post("auth/logout", new());
        KeepSession("", Json.Missing);
    }

    static Json Login(string email, string password) => new() { ["email"] = email, ["password"] = password };

    void Authenticate(string call, Json body, Action<AuthResult> done) => Post("auth/" + call, body, reply =>
    {
        // The user object alone decides success. A request without a readable reply has neither
        // user nor error, and so ends as Faulted with Other.
        if (reply["user"].IsObject)
        {
            // A reply without a token keeps the present one.
            KeepSession(reply["token"].AsText(token), reply["user"]);
            done(new(AuthStatus.RanToCompletion, CurrentUser));
            return;
        }
        done(new(AuthStatus.Faulted, Failure: reply["error"].AsText() switch
        {
            "email_in_use" => AuthFailure.EmailInUse,
            "wrong_login" => AuthFailure.WrongLogin,
            "bad_email" => AuthFailure.BadEmail,
            _ => AuthFailure.Other,
        }));
    });

    /// <summary>Takes the user from the reply, unless another user has signed in meanwhile.</summary>
    void Refresh(string call, Json body) => Post("auth/" + call, body, reply =>
    {
        // After a sign-out CurrentUser is null, which equals no id, not even the empty one of a
        // failed reply.
        if (reply["user"]["id"].AsText() == CurrentUser?.UserId) KeepSession(token, reply["user"]);
    });

    void RestoreSession()
    {
        // A token is never sent to another host than the one that gave it.
        if (!Json.TryParse(preferences?.GetText(SessionKey), out var session) || session["address"].AsText() != address) return;
        (token, CurrentUser) = (session["token"].AsText(), UserOf(session["user"]));
        if (CurrentUser is not null) Refresh("me", new());
    }

    void KeepSession(string newToken, Json user)
    {
        (token, CurrentUser) = (newToken, UserOf(user));
        if (CurrentUser is null) preferences?.Delete(SessionKey);
        else preferences?.SetText(SessionKey, new Json { ["address"] = address, ["token"] = token, ["user"] = user }.ToString());
        // Comes last, so that handlers see the new user and token. RestoreSession doesn't raise
        // it.
        StateChanged?.Invoke();
    }

    static CloudUser? UserOf(Json user) => user["id"].AsText() is not "" and var id
        ? new(id, user["name"].AsText(), user["email"].AsText(), user["verified"].AsBool(), user["photo"].AsText())
        : null;
}
