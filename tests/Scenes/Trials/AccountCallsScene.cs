/*
 * Builds a column of buttons under a status text, each bound to an action on the account, feedback
 * or saved settings. Calls that answer later are given two callbacks, and these end in Succeed or
 * Fail, which log one line and then rewrite the status text. Session is worked out anew at each
 * read, so the text shows what the settings hold when the callback runs.
 */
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
            ("LogIn", LogIn),
            ("LogOut", LogOut),
            ("Synchronize", () => account.Synchronize(
                () => Succeed("Account probably synchronized."),
                (_, message) => Fail("Some error occurred while account sychronization.", message))),
            ("Feedback", () => Feedback.Send(new("new test Feedback"),
                () => Succeed("Feedback send."),
                (_, message) => Fail("Some error occurred while senf feedback.", message))),
            ("ClearData", ClearData),
        ];
        // Each button stands 80 below the last: y is 120, 40, -40, -120, -200.
        foreach (var (i, (name, press)) in calls.Index()) Button(root, name, new(0, 120 - 80 * i), press);

        void Succeed(string line)
        {
            Log.Info(line);
            status.text = Session;
        }

        void Fail(string warning, string shown)
        {
            Log.Warning(warning);
            status.text = shown;
        }

        void LogIn()
        {
            Log.Info("Log in button pressed.");
            account.LogIn(() => Succeed("Logged in."), (_, _) => Fail("Some error occurred while trying to log in.", Session));
        }

        void LogOut()
        {
            Log.Info("Log out button pressed.");
            // Without a saved key the account is not called at all.
            if (string.IsNullOrEmpty(Settings.SessionKey)) Fail("No session key is saved locally, cannot log out.", Session);
            else account.LogOut(
                () => Succeed("Successfully logged out."),
                (_, message) => Fail($"Cannot log out, error message: “{message}”.", message));
        }

        void ClearData()
        {
            Log.Info("Clear data button pressed, clearing saved data from preferences.");
            (Settings.SessionKey, Settings.BackendAccountId) = ("", 0);
            status.text = "Cleaned locally saved data.";
        }
    }

    static string Session
    {
        get
        {
            // An ID counts only from 1 up, and the account's own goes before the saved one: 0 and
            // a saved 12 give 12.
            int id = Account.Current.backendId >= 1 ? Account.Current.backendId : Settings.BackendAccountId;
            // Only the first eighth of the key is shown, rounded down: 4 characters of 32, and
            // none of a key shorter than 8.
            return (Settings.SessionKey is { Length: > 0 } key ? $"Session key: “{key[..(key.Length / 8)]}…”." : "Session key: NONE.")
                + (id >= 1 ? $"\nBackend account ID: {id}" : "");
        }
    }
}
