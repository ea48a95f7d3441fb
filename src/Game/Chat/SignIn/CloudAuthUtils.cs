/*
 * Keeps the sign-in state that the chat reads: the auth service, its current user, the connection
 * flag and the clock offset. Init attaches two listeners to the cloud client, and from then on
 * AuthStateChanged and ConnectedChanged refresh these static fields. The answers to log-in,
 * registration and linking pass through ProcAuthTask, which turns a failure into a popup.
 * Registration and linking reach it by way of FinishRegistration, which also sends the
 * verification mail once there is a user.
 */
using Quendrix.Cloud;
using static Quendrix.QuendrixController;

namespace Quendrix.Utils;

/// <summary>The cloud's user, connection and clock. Failures are shown in a popup.</summary>
public static class CloudAuthUtils
{
    const float NoticeSeconds = 6;
    /// <summary>
    /// Names the preference with the last pupil; an empty entry is read as pupil "default".
    /// </summary>
    const string PupilKey = "cloud-session-pupil";

    static readonly Color logColor = Color.Parse("FCEAC8");

    public static ICloudAuth? auth;
    /// <summary>
    /// Written by AuthStateChanged and by ProcAuthTask, so a callback finds the new user here
    /// whichever of the two ran first.
    /// </summary>
    public static CloudUser? user;
    public static bool HasCloudConnection;

    static IDisposable? connectionWatch;
    /// <summary>
    /// In milliseconds, as reported by the connection watch: 1500 becomes 15,000,000 ticks in
    /// ServerTimeOffset.
    /// </summary>
    static long serverTimeOffset;

    /// <summary>The server's clock minus the device's, in ticks.</summary>
    public static long ServerTimeOffset => serverTimeOffset * TimeSpan.TicksPerMillisecond;

    /// <summary>
    /// UTC ticks. Until the first report the offset is 0 and this equals the device's clock.
    /// </summary>
    public static long ServerTime => DateTime.UtcNow.Ticks + ServerTimeOffset;

    public static void Init()
    {
        // Attaches the listeners once. Without a client auth stays null, so a later call can try
        // again.
        if (auth is not null || CloudClient.Default is not { } client) return;
        auth = client;
        auth.StateChanged += AuthStateChanged;
        // Takes over a user who is signed in already, without waiting for a change.
        AuthStateChanged();
        connectionWatch = client.WatchConnection(ConnectedChanged);
        Dbg.Log("Subscribe Cloud Database event listeners", logColor);
    }

    public static void UnsubscribeCloudDbListeners()
    {
        if (auth is null) return;
        auth.StateChanged -= AuthStateChanged;
        connectionWatch?.Dispose();
        Dbg.Log("Unsubscribe Cloud Database event listeners", Color.Parse("F9C7C7"));
    }

    /// <summary>Pupils share computers: whoever is chosen next must not get the chat account and the threads of the one before.</summary>
    public static void SignOutUnlessUsedBy(string pupil)
    {
        if (Installation.Preferences.GetText(PupilKey) is var last && (last == "" ? "default" : last) == pupil) return;
        Installation.Preferences.SetText(PupilKey, pupil);
        // Asks the client and not auth, which is still null before Init.
        if (CloudClient.Default is { CurrentUser: not null } client) client.SignOut();
    }

    /// <summary>Without an address or a password it signs in anonymously.</summary>
    public static void DoCloudLogIn(string email, string pass, Action<AuthStatus, CloudUser?>? callback)
    {
        Init();
        if (email == "" || pass == "") auth?.SignInAnonymously(result => ProcAuthTask(result, callback));
        else auth?.SignIn(email, pass, result => ProcAuthTask(result, callback));
    }

    /// <summary>Registers a new account.</summary>
    public static void DoCloudSignIn(string email, string pass, Action<AuthStatus, CloudUser?>? callback)
    {
        Init();
        if (email != "" && pass != "") auth?.CreateUser(email, pass, result => FinishRegistration(result, callback));
    }

    /// <summary>A failure is only shown; it doesn't call back.</summary>
    public static void LinkUserEmail(string email, string pass, Action<AuthStatus, CloudUser?>? callback)
    {
        // Without auth the caller does hear of it: Canceled makes the register dialog close and
        // leaves the guest anonymous.
        if (auth is null) callback?.Invoke(AuthStatus.Canceled, user);
        else auth.LinkEmail(email, pass, result => FinishRegistration(result, result.User is null ? null : callback));
    }

    public static void UpdateUserProfile(string displayName, string? photoUrl)
    {
        // Sends nothing when name and photo are unchanged; a null photo counts as empty in the
        // comparison and in the request.
        if (user is not null && (user.DisplayName, user.PhotoUrl) != (displayName, photoUrl ?? "")) auth?.UpdateProfile(displayName, photoUrl ?? "");
    }

    public static void DOSignOut()
    {
        auth?.SignOut();
        // Cleared here too, so the code after this call doesn't depend on when StateChanged
        // arrives.
        user = null;
    }

    internal static void ShowNotice(string text, float seconds, Action? closed = null) =>
        DialogM.CreatePopup(objectsTrf, new(0.9f * DialogParts.ScreenBreadth, 100), text, seconds, _ => closed?.Invoke());

    static void AuthStateChanged()
    {
        var current = auth?.CurrentUser;
        // When the ids differ and current is null, user can't be null, which is what user! relies
        // on.
        if (current?.UserId != user?.UserId)
            Dbg.Log(current is null ? "AuthStateChanged: Signed out " + user!.UserId : "AuthStateChanged: Signed in " + current.UserId, logColor);
        user = current;
        if (current is null) DBChat.ForgetUser();
        else DBChat.CheckCurrentVerified();
    }

    static void ConnectedChanged(bool isConnected, long offset)
    {
        // Both logs compare with the old values, so the fields are assigned after them.
        if (isConnected != HasCloudConnection) Dbg.Log($"Cloud db connected: {isConnected}", logColor);
        if (offset != serverTimeOffset) Dbg.Log($" ServerTimeOffsetChanged Offset: {offset}", logColor);
        (HasCloudConnection, serverTimeOffset) = (isConnected, offset);
    }

    static void FinishRegistration(AuthResult result, Action<AuthStatus, CloudUser?>? callback)
    {
        ProcAuthTask(result, callback);
        // No user means failed or canceled, which ProcAuthTask has reported; there is no account
        // to verify.
        if (result.User is null) return;
        auth?.SendVerification();
        ShowNotice("We have sent you a email verification. Please check your mail box", NoticeSeconds);
    }

    static void ProcAuthTask(AuthResult result, Action<AuthStatus, CloudUser?>? callback)
    {
        if (result.Status == AuthStatus.Faulted)
        {
            // The callback goes to the popup instead of running here. It gets a null user, on
            // which the log-in dialog stays open for another try.
            ShowNotice(TextOf(result.Failure), NoticeSeconds, () => callback?.Invoke(result.Status, null));
            return;
        }
        // The assignment to user sits inside the log text and must come before the callback; keep
        // it if the log line goes.
        if (result.User is null) Dbg.LogWarning("SignInAsync was canceled.");
        else Dbg.Log($"Task successfully done, user: {(user = result.User).UserId}", logColor);
        callback?.Invoke(result.Status, result.User);
    }

    static string TextOf(AuthFailure failure) => failure switch
    {
        AuthFailure.EmailInUse => "This email already in use",
        AuthFailure.WrongLogin => "Wrong email or password",
        AuthFailure.BadEmail => "Bad email",
        _ => HasCloudConnection ? "Can't register a new user :(" : Localization.Translate("CheckNetworkHint"),
    };
}
