using Quendrix.Utils;

namespace Quendrix.Handlers;

/// <summary>The user's rooms, the one with the latest message first; and the search for public rooms.</summary>
public sealed class ChatList : ChatView
{
    /// <summary>The rooms as they were last read, which the next visit shows until the new list is there.</summary>
    static (string UserId, DBChatRoom[] Rooms)? userRooms;

    /// <summary>Gets the id of the tapped room.</summary>
    public Action<string>? onItemClick;

    /// <summary>The back button was tapped outside search results.</summary>
    public Action? onBack;

    ListS_UI itemsList = null!;
    IQenText infoText = null!;
    bool isSearching;

    /// <summary>Counts the questions to the server, so that the answer to an earlier one is dropped.</summary>
    int requests;

    public void ShowList(string title)
    {
        SetTitle(title, null);
        confirmBtn.ButtonType = ButtonTypes.Zoom;
        qenInputText.DummyText = Localization.Translate("SearchDummyText");
        AddHeaderButton(ButtonTypes.UserBoy, ButtonColors.Blue, side: 1).Named("ChatSettings", OnChatSetting);
        EnableBackButton(true, () => (isSearching ? FillList : onBack)?.Invoke());
        infoText = UTextCreate.CreateFitted(Object, "Hint", "", new(0.85f * ChatSize.X, 120), new(0, 0, HeaderDepth), 28, ChatLook.Ink);
        itemsList = ListS_UI.CreateListS(ChatSize.X - 2 * padding, id =>
        {
            if (IsTapInside(chatScroller)) onItemClick?.Invoke(id);
        });
        itemsList.Object.SetParent(Content, keepWorld: false);
        itemsList.Object.LocalPosition = new(0, -padding, -1);
        FillList();
    }

    public void FillList()
    {
        (isSearching, qenInputText.Text) = (false, "");
        int request = ++requests;
        var user = DBChat.currentUser;
        var known = user is not null && userRooms?.UserId == user.Id ? userRooms?.Rooms : null;
        FillByRooms(known ?? [], OwnRoomsHint);
        if (user is null) return;
        DBChat.GetRoomsForUser(user, rooms =>
        {
            userRooms = (user.Id, rooms);
            if (this && request == requests) FillByRooms(rooms, OwnRoomsHint);
        }, silent: known is not null);
    }

    protected override void OnConfirmClick() => WithUser(() =>
    {
        int request = ++requests;
        DBChat.SearchGroups(qenInputText.Text.Trim(), rooms =>
        {
            if (!this || request != requests) return;
            isSearching = true;
            FillByRooms(rooms, CloudAuthUtils.HasCloudConnection ? "nothingFound" : "CheckNetworkHint");
        });
    });

    static string OwnRoomsHint => CloudAuthUtils.HasCloudConnection ? "ChatListHere" : "CheckNetworkHint";

    void OnChatSetting()
    {
        if (DBChat.currentUser is null) WithUser(FillList);
        else
            DBChat.SetNameDialogProcess(_ =>
            {
                if (this) FillList();
            });
    }

    /// <summary>Asks for a log-in first where that is needed.</summary>
    void WithUser(Action action) => DBChat.GetCloudUser(user =>
    {
        if (this && user is not null) action();
    });

    /// <param name="hintKey">The text to show when there is no room.</param>
    void FillByRooms(DBChatRoom[] rooms, string hintKey)
    {
        itemsList.Clear();
        foreach (var room in rooms.Where(room => room.title != "").OrderByDescending(room => room.last_update)) AddItem(room);
        infoText.text = itemsList.Count > 0 ? "" : Localization.Translate(hintKey);
        SetContentHeight(itemsList.ContentHeight + 2 * padding);
        chatScroller.Position = Vec2.Zero;
    }

    void AddItem(DBChatRoom room)
    {
        var item = itemsList.AddItem(room.Id, room.title);
        item.Obj.Get<Sprite>()!.Color = ColorUtils.Sand;
        var icon = item.Icon!;
        if (DBChat.currentUser?.HasNewsIn(room) == true) ChatLook.CreateNewsMark(icon.Object, 0.36f * ListItem.iconSize);
        if (room.icon_path == "" || !Storage.FileExists(room.icon_path)) return;
        ChatLook.LoadPicture(item.Obj, room.icon_path, picture =>
        {
            if (!picture) return;
            icon.SetTexture(picture);
            icon.Color = Color.White;
            icon.Object.Find("Text")?.Destroy();
        });
    }
}
