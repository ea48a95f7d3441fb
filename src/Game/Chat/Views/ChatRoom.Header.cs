/*
 * Shows the room's title and, for a current room, a button that opens its description and the
 * choice to join or leave. ShowChat sets this up once; ShowMembership then opens or closes the
 * area and the entry field to suit membership, and runs again after each attempt to join or leave.
 * Membership is read from the current user's groups.
 */
namespace Quendrix.Handlers;

/// <summary>The title, and the area below it with the room's description and the button to join or leave.</summary>
public sealed partial class ChatRoom
{
    const float JoinHeight = 56;

    ButtonS_UI? chatSettingsBtn;
    SceneObject? settingsArea;

    static bool IsMember => DBChat.currentRoom is { } room && DBChat.currentUser?.groups.ContainsKey(room.Id) == true;

    /// <summary>Somebody who has not joined the current room sees its description, and can't write.</summary>
    public void ShowChat(string title, Picture? icon = null)
    {
        SetTitle(title, icon);
        // Later calls change only the title and icon; the button's presence shows that the rest is
        // done.
        if (DBChat.currentRoom is null || chatSettingsBtn) return;
        chatSettingsBtn = AddHeaderButton(ButtonTypes.GroupV, ButtonColors.Blue, side: 1)
            .Named("RoomSettings", () => ShowChatSettings(!settingsArea));
        ShowMembership();
    }

    void ShowMembership()
    {
        ShowChatSettings(!IsMember);
        HideBottomArea(!IsMember);
    }

    void ShowChatSettings(bool show)
    {
        // The area is always rebuilt, so its button matches the present membership. The field
        // isn't cleared on closing: the tests of it elsewhere rely on a destroyed object counting
        // as false.
        settingsArea?.Destroy();
        // Depth runs down from the centre of the usual header, which is 34 below the window's top.
        // With nothing to show, 34 + 34 gives the usual 68; with only the join button and a
        // padding of 20, the header becomes 144 high.
        float depth = defaultHeaderHeight / 2;
        if (show && DBChat.currentRoom is { } room)
        {
            settingsArea = new SceneObject("Settings", topArea);
            if (room.description != "")
            {
                var text = ChatLook.CreateLiteral(settingsArea, "Description", 24, ChatLook.Ink, TextAlignment.UpperCenter, new(0.5f, 1));
                text.gameObj.LocalPosition = new(0, -depth, -1);
                depth += text.Wrap(room.description, 0.9f * ChatSize.X).Y + padding;
            }
            if (room.IsPublic)
            {
                ButtonS_UI.CreateButtonS(settingsArea, new(0, -depth - JoinHeight / 2, -1), ButtonTypes.NoIcon, new(0.6f * ChatSize.X, JoinHeight),
                    IsMember ? ButtonColors.Red : ButtonColors.Blue, Localization.Translate(IsMember ? "leaveGroup" : "joinGroup"), fontMaxSize: 30)
                    .Named("JoinButton", () => JoinOrLeave(room));
                depth += JoinHeight + padding;
            }
        }
        SetHeaderHeight(depth + defaultHeaderHeight / 2);
    }

    /// <summary>Somebody who leaves stays among the room's members, so that their messages keep their name.</summary>
    void JoinOrLeave(DBChatRoom room)
    {
        if (DBChat.currentUser is not { } user) return;
        // Membership changes before the write, which saves the changed user, and is switched back
        // if the write fails.
        Toggle();
        DBChat.UpdateUser(user, isWritten =>
        {
            if (!isWritten) Toggle();
            else if (room.members.Add(user.Id)) DBChat.UpdateChatRoom(room);
            // The window may be gone by the time the answer arrives.
            if (this) ShowMembership();
        });

        void Toggle()
        {
            if (!user.groups.Remove(room.Id)) user.groups[room.Id] = 0;
        }
    }
}
