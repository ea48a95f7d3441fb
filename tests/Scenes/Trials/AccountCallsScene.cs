using Quendrix.Handlers;
using Quendrix.Models;

namespace Quendrix.Scenes;

/// <summary>The calls of the account and of feedback, one a button. Start it with a --config that names a server.</summary>
public sealed class AccountCallsScene : TrialScene
{
    protected override void Show(SceneObject root)
    {
        var status = Status(root, Session, 300);
        var account = Account.Current;
        (string Name, Action Press)[] calls =
        [
            ("LogIn", () => account.LogIn(ShowSession, (_, message) => ShowError(message))),
            ("LogOut", LogOut),
            ("Synchronize", () => account.Synchronize(ShowSession, (_, message) => ShowError(message))),
            ("Feedback", () => Feedback.Send(new("new test Feedback"), ShowSession, (_, message) => ShowError(message))),
            ("ClearData", ClearData),
        ];
        foreach (var (i, (name, press)) in calls.Index()) Button(root, name, new(0, 120 - 80 * i), press);

        void ShowSession() => status.text = Session;
        void ShowError(string message) => status.text = message;

        void LogOut()
        {
            if (string.IsNullOrEmpty(Settings.SessionKey)) ShowError("No session key is saved locally, cannot log out.");
            else account.LogOut(ShowSession, (_, message) => ShowError(message));
        }

        void ClearData()
        {
            (Settings.SessionKey, Settings.BackendAccountId) = ("", 0);
            status.text = "Cleaned locally saved data.";
        }
    }

    static string Session
    {
        get
        {
            int id = Account.Current.backendId >= 1 ? Account.Current.backendId : Settings.BackendAccountId;
            return (Settings.SessionKey is { Length: > 0 } key ? $"Session key: “{key[..(key.Length / 8)]}…”." : "Session key: NONE.")
                + (id >= 1 ? $"\nBackend account ID: {id}" : "");
        }
    }
}
