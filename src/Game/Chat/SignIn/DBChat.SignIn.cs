/*
 * Finds or creates the DBUser that belongs to the signed-in cloud user, with dialogs for log-in,
 * registration and the name. GetCloudUser answers from currentUser, then from the cloud session,
 * and otherwise opens the log-in dialog. Log-in and registration lead to each other through the
 * second button; registration goes on to the name dialog, log-in does so when the record has no
 * name. The steps share currentUser and the single LoginDialog, and hand the same callback along
 * until one of them uses it, mostly through Finish.
 */
using Quendrix.Cloud;
using Quendrix.Utils;
using static Quendrix.QuendrixController;

namespace Quendrix;

// The dialogs that bind this device to a chat user. Each flow ends by calling back once, with the user or with null.
public static partial class DBChat
{
    const string UnnamedName = "Unnamed";

    /// <summary>Finds the chat user of this device, and asks for a log-in when there is none.</summary>
    public static void GetCloudUser(Action<DBUser?>? callback = null)
    {
        callback ??= _ => { };
        if (!enableChat)
        {
            // With the chat off, each call gets a local user that is neither kept in currentUser
            // nor written to the database.
            callback(new(TaskChatResult.Self, "default user", "", DBUser.UserType.Default));
            return;
        }
        // Must precede the test of CloudAuthUtils.user, because Init fills it from an existing
        // session.
        if (BaseRoot is not null) CloudAuthUtils.Init();
        if (currentUser is not null || BaseRoot is null) callback(currentUser);
        else if (CloudAuthUtils.user is { } signedIn) TakeUser(signedIn, callback);
        else LoginDialogProcess("", "", callback);
    }

    public static void LoginDialogProcess(string l, string p, Action<DBUser?> callback)
    {
        // LogIn mode has two fields, so PassInput exists here.
        var dialog = ShowDialog(LoginDialog.Mode.LogIn, callback);
        (dialog.LoginInput.Text, dialog.PassInput!.Text) = (l, p);
        dialog.SubscribeToOk2ButtonClick(_ => RegisterDialogProcess(callback));
        dialog.SubscribeToOkButtonClick((email, pass) => CloudAuthUtils.DoCloudLogIn(email, pass, (_, signedIn) =>
        {
            // The dialog keeps its subscribers, so the user can correct the entry and press again;
            // nothing has been called back yet.
            if (signedIn is null) return;
            GetUser(signedIn.UserId, user =>
            {
                // A null user means that no record exists under this id. A failed read takes the
                // other path and creates nothing.
                currentUser = user ?? NewUser(signedIn);
                CheckCurrentVerified();
                if (currentUser.name == "") AskForFirstName(dialog, callback);
                else Finish(dialog, callback);
            }, failed: () => Finish(dialog, callback));
        }));
    }

    /// <summary>An anonymous user gets an address and keeps id, rooms and messages. Anybody else gets a new account.</summary>
    public static void RegisterDialogProcess(Action<DBUser?> callback)
    {
        var dialog = ShowDialog(LoginDialog.Mode.SignIn, callback);
        // The typed address goes along to the log-in form, the password doesn't.
        dialog.SubscribeToOk2ButtonClick(_ => LoginDialogProcess(dialog.LoginInput.Text, "", callback));
        dialog.SubscribeToOkButtonClick((email, pass) =>
        {
            // Decided at the click. The guest is captured, so the later answer changes this record
            // even if currentUser is another by then.
            if (currentUser is { type: DBUser.UserType.Anonymous } guest)
                CloudAuthUtils.LinkUserEmail(email, pass, (status, _) => Linked(guest, status));
            else CloudAuthUtils.DoCloudSignIn(email, pass, (_, signedIn) => Registered(signedIn));
        });

        void Linked(DBUser guest, AuthStatus status)
        {
            if (status == AuthStatus.RanToCompletion)
            {
                // The record keeps its id, so only the type has to be changed and stored.
                guest.type = DBUser.UserType.Default;
                UpdateUser(guest);
            }
            else Dbg.Log($"Can't link credentials to current user: {status}. The User remain anonymous");
            Finish(dialog, callback);
        }

        void Registered(CloudUser? signedIn)
        {
            if (signedIn is null) return;
            // The record is stored before the name is asked for, so closing the name dialog still
            // leaves a usable user.
            currentUser = NewUser(signedIn);
            AskForFirstName(dialog, callback);
        }
    }

    /// <summary>
    /// Needs both a chat user and a cloud user; without either it calls back with null.
    /// </summary>
    public static void SetNameDialogProcess(Action<DBUser?> callback)
    {
        if (currentUser is not { } user || CloudAuthUtils.user is not { } signedIn)
        {
            callback(null);
            return;
        }
        bool isGuest = user.type == DBUser.UserType.Anonymous;
        var dialog = ShowDialog(isGuest ? LoginDialog.Mode.AnonymName : LoginDialog.Mode.Name, callback);
        if (!isGuest) dialog.TitleText += " " + signedIn.Email;
        // Replaces what SetDialogMode kept from the previous form, which may be an e-mail address.
        dialog.LoginInput.Text = user.name;
        dialog.SubscribeToOkButtonClick((name, _) =>
        {
            user.name = name;
            CloudAuthUtils.UpdateUserProfile(name, null);
            UpdateUser(user);
            Finish(dialog, callback);
        });
        // Matches the button's label in KeysOf: "signin" for a guest, "logout" for others.
        dialog.SubscribeToOk2ButtonClick(_ =>
        {
            if (isGuest) RegisterDialogProcess(callback);
            else LogOut();
        });

        void LogOut()
        {
            // Comes before Finish, which hands over currentUser as it stands at that moment.
            ForgetUser();
            CloudAuthUtils.DOSignOut();
            Finish(dialog, callback);
        }
    }

    /// <summary>Invites an anonymous user to register.</summary>
    public static void AskToRegiser()
    {
        if (!enableChat) return;
        var icon = QenSprite.CreateSpriteFromCollection("ChatIcon", objectsTrf, new(90, 90), "ButtonIconCollection", "chatIcon", isCollider3d: true);
        icon.Color = ColorUtils.quendrixColors[QuendrixColors.TextDefault];
        DialogM.Show(icon.Object, "You use the Quendrix chat as anonymous user",
            "If you would like to restore your chat messages on the future please register", ["Register", "Cancel"], true, true);
        DialogM.SubscribeToButtonClick(button =>
        {
            // One click ends the subscription, whichever button it was. Button 0 is "Register",
            // the first in the list above.
            DialogM.UnSubscribeToButtonClick();
            if (button != 0) return;
            RegisterDialogProcess(user =>
            {
                // A canceled registration calls back too, with the guest still Anonymous, so the
                // type tells whether linking worked.
                if (user?.type == DBUser.UserType.Default) CloudAuthUtils.ShowNotice("New user registred and linked", 2);
            });
        });
    }

    /// <summary>A failed read gives no user: a new record would replace the stored one.</summary>
    static void TakeUser(CloudUser signedIn, Action<DBUser?> callback) => GetUser(signedIn.UserId, user =>
    {
        // Another caller may have been answered first.
        bool isNew = user is null && currentUser is null;
        // Creates a record only if both are null. If another caller has set currentUser meanwhile,
        // that user is kept, isNew is false and no name is asked for.
        currentUser ??= user ?? NewUser(signedIn);
        CheckCurrentVerified();
        if (!isNew && currentUser.name == "") currentUser.name = "Unnamed user";
        if (isNew) SetNameDialogProcess(callback);
        else callback(currentUser);
    }, failed: () => callback(null));

    /// <summary>
    /// Writes the record at once, so call it only when the server has answered that there is none,
    /// or for a new account.
    /// </summary>
    static DBUser NewUser(CloudUser signedIn)
    {
        var type = signedIn.IsAnonymous ? DBUser.UserType.Anonymous : DBUser.UserType.Default;
        var user = new DBUser(signedIn.UserId, signedIn.DisplayName, "", type) { verified = signedIn.IsEmailVerified };
        InsertUser(user);
        return user;
    }

    static void AskForFirstName(LoginDialog dialog, Action<DBUser?> callback)
    {
        // A closed dialog has called back already; going on would do it a second time.
        if (!dialog.IsOpen) return;
        SetNameDialogProcess(user =>
        {
            // The name dialog can be closed without a name. After a log-out the user may be null.
            if (user?.name == "") user.name = UnnamedName;
            callback(user);
        });
    }

    static LoginDialog ShowDialog(LoginDialog.Mode mode, Action<DBUser?> callback)
    {
        var dialog = LoginDialog.Show(mode);
        // Show drops earlier subscribers, so cancel is attached anew for each mode. It answers
        // with currentUser, null if nobody is known yet.
        dialog.SubscribeToCancelButtonClick(() => Finish(dialog, callback));
        return dialog;
    }

    /// <summary>A dialog that was closed while the server was being asked has called back already.</summary>
    static void Finish(LoginDialog dialog, Action<DBUser?> callback)
    {
        if (!dialog.IsOpen) return;
        // Hide first: the callback may open the dialog again, and hiding afterwards would close
        // that new one.
        dialog.HideAndDestroy();
        callback(currentUser);
    }
}
