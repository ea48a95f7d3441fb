namespace Quendrix;

public partial class HomeScene
{
    /// <summary>Marks the chat button when one of the user's rooms has news, now or while home is shown.</summary>
    public static void CheckNewChatMessages()
    {
        MarkChatButton(false);
        if (!DBChat.IsAvailable || DBChat.currentUser is not { } user) return;
        DBChat.GetRoomsForUser(user, rooms =>
        {
            // An open room has its own subscription, which must not be replaced.
            if (user != DBChat.currentUser || DBChat.currentRoom is not null) return;
            MarkChatButton(rooms.Any(user.HasNewsIn));
            foreach (var room in rooms.Where(room => room.IsPublic))
                DBChat.OnNewMessage(room, 1, long.MaxValue, message =>
                {
                    room.last_update = Math.Max(room.last_update, message.created_at);
                    if (user.HasNewsIn(room)) MarkChatButton(true);
                });
        }, silent: true);
    }

    static Sequence? invitation;

    /// <summary>The chat user has been found, some time after the start.</summary>
    public static IEnumerator<Wait> OnChatUserFound()
    {
        yield return Wait.Until(IsFree);
        CheckNewChatMessages();
        InviteChatGuest();
    }

    /// <summary>An anonymous chat user is invited to register, now and whenever home was built anew.</summary>
    static void InviteChatGuest()
    {
        if (IsGuest() && invitation is not { IsRunning: true }) invitation = mainScript.StartSequence(Invite());

        static bool IsGuest() => DBChat.currentUser?.type == DBUser.UserType.Anonymous;

        static IEnumerator<Wait> Invite()
        {
            yield return Wait.Until(IsFree);
            if (IsGuest() && !Utils.LoginDialog.IsInstance) DBChat.AskToRegiser();
        }
    }

    /// <summary>Home is shown, and no dialog over it.</summary>
    static bool IsFree() => mainScript.didMainStartCompletedWithHome && instance && !IsHidden && !DialogM.isShown();

    static void MarkChatButton(bool hasNews)
    {
        if (!instance || instance.btmbarObj?.Find("Chat") is not { } button) return;
        button.Find("mark")?.DestroyNow();
        if (hasNews) Handlers.ChatLook.CreateNewsMark(button, 0.36f * button.Get<ButtonS_UI>()!.Size);
    }
}
