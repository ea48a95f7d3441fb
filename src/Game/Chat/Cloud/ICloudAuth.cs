namespace Quendrix.Cloud;

/// <summary>Signing in to the cloud service. Callbacks and events come on the main thread.</summary>
public interface ICloudAuth
{
    /// <summary>Kept from one start of the game to the next.</summary>
    CloudUser? CurrentUser { get; }

    event Action? StateChanged;

    void SignInAnonymously(Action<AuthResult> done);
    void SignIn(string email, string password, Action<AuthResult> done);
    void CreateUser(string email, string password, Action<AuthResult> done);

    /// <summary>Gives the current user an address and a password. The id stays.</summary>
    void LinkEmail(string email, string password, Action<AuthResult> done);

    void SendVerification();
    void UpdateProfile(string displayName, string photoUrl);
    void SignOut();
}

public sealed record CloudUser(string UserId, string DisplayName, string Email, bool IsEmailVerified, string PhotoUrl)
{
    public bool IsAnonymous => Email == "";
}

public enum AuthStatus { RanToCompletion = 5, Canceled, Faulted }

public enum AuthFailure { Other, EmailInUse, WrongLogin, BadEmail }

public readonly record struct AuthResult(AuthStatus Status, CloudUser? User = null, AuthFailure Failure = AuthFailure.Other);
