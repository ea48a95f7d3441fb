namespace Quendrix.Handlers;

/// <summary>The screen of one room. This file has the feed: messages from the oldest down, with a date before each day.</summary>
public sealed partial class ChatRoom : ChatView
{
    /// <summary>Public rooms name the senders, and let users delete only their own messages.</summary>
    public enum ChatRoomType { Public, Private }

    /// <summary>Messages of one sender within this time share one name and icon.</summary>
    static readonly TimeSpan sameSenderSpan = TimeSpan.FromMinutes(15);

    static readonly Color[] membersColors =
        [.. new[] { "EBA80A", "F4B5D7", "FF9A00", "B786FF", "7FE8BE", "85C9FA", "A2E15B" }.Select(hex => Color.Parse(hex))];

    static readonly Color deletedUserColor = new(1, 1, 1, 0.7f);

    public ChatRoomType chatRoomType = ChatRoomType.Private;

    /// <summary>The sender whose messages stand on the right.</summary>
    public string ownId = DBChat.currentUser?.Id ?? TaskChatResult.Self;

    /// <summary>The messages of a task are paler and tell no time; those of others show this face, where there is one.</summary>
    public bool isTask;
    public Picture? talker;

    /// <summary>Told of a row that the user deletes.</summary>
    public Action<DBMessage>? OnRemoveMessage;

    readonly OrderedDictionary<string, string> members = [];
    readonly List<ChatMessage> messagesList = [];
    float contentHeight, culledAt = float.NaN;
    bool needsRestack, followsEnd;

    /// <summary>All rows but the dates, from the oldest on.</summary>
    public IEnumerable<ChatMessage> Rows => messagesList.Where(row => row.MessageType != ChatMessage.Type.Utility);

    float EndPosition => Math.Max(0, contentHeight - ViewHeight);

    public ChatMessage? GetMessage(string? id) => Rows.LastOrDefault(row => row.Id == id);

    public void AddMember(DBUser? user)
    {
        if (user is null) return;
        members[user.Id] = user.name;
        needsRestack = true;
    }

    /// <summary>Appends a message and scrolls to it. Returns null for one that is shown already or can't be shown.</summary>
    public ChatMessage? OnNewDBMessageHandler(DBMessage m)
    {
        if (CreateRow(m) is not { } row) return null;
        if (messagesList is [] || messagesList[^1].CreatedAt.Date != row.CreatedAt.Date) messagesList.Add(CreateDate(m));
        messagesList.Add(row);
        followsEnd = true;
        return row;
    }

    /// <summary>Puts an older message above all others. The rows in view stay where they are.</summary>
    public void InsertOnTop(DBMessage m)
    {
        if (CreateRow(m) is not { } row) return;
        if (messagesList is [] || messagesList[0].CreatedAt.Date != row.CreatedAt.Date) messagesList.Insert(0, CreateDate(m));
        messagesList.Insert(1, row);
    }

    public bool RemoveMessage(string? messageId, bool invokeCallback)
    {
        if (GetMessage(messageId) is not { } row) return false;
        messagesList.Remove(row);
        row.Object.Destroy();
        needsRestack = true;
        if (invokeCallback) OnRemoveMessage?.Invoke(row.dbm);
        return true;
    }

    /// <summary>Puts a removed message back in its place. Its date has stayed.</summary>
    public void RestoreMessage(DBMessage m)
    {
        if (CreateRow(m) is { } row) messagesList.Insert(messagesList.FindLastIndex(other => other.dbm.created_at <= m.created_at) + 1, row);
    }

    public void EditMessage(string? messageId, string text)
    {
        GetMessage(messageId)?.Caption = text;
        needsRestack = true;
    }

    public void ScrollToMessage(string? id)
    {
        if (GetMessage(id) is not { } row) return;
        Restack();
        chatScroller.Position = new(0, Math.Clamp(row.Size.Y / 2 + padding - row.Object.LocalPosition.Y - ViewHeight, 0, EndPosition));
    }

    protected override void OnViewResized() => needsRestack = followsEnd = true;

    protected override void OnLateFrame()
    {
        if (needsRestack) Restack();
        if (culledAt == chatScroller.Position.Y) return;
        culledAt = chatScroller.Position.Y;
        foreach (var row in messagesList) row.Object.Active = Math.Abs(row.Object.Position.Y) - row.Size.Y / 2 < ScreenHeight;
    }

    ChatMessage? CreateRow(DBMessage m)
    {
        if (m.type == DBMessage.MessageType.Media || !Enum.IsDefined(m.type) || m.Id is null || GetMessage(m.Id) is not null) return null;
        needsRestack = true;
        var direction = m.from == ownId ? ChatMessage.Direction.Out : ChatMessage.Direction.In;
        var row = ChatMessage.CreateMessage(Content, m, direction, ChatSize.X, OnMessageClick, onResized: () => needsRestack = true);
        if (isTask) row.ShowAsTask(direction == ChatMessage.Direction.In ? talker : null);
        return row;
    }

    ChatMessage CreateDate(DBMessage first)
    {
        var date = ChatMessage.CreateUtilityBubble(Content, first, ChatSize.X);
        if (isTask) date.HideDate();
        return date;
    }

    /// <summary>Places all rows. A short feed stands at the bottom of the view; the scroll position keeps its distance from the end.</summary>
    void Restack()
    {
        if (chatRoomType == ChatRoomType.Public) NameSenders();
        float gap = 0.75f * padding, fromEnd = followsEnd ? 0 : EndPosition - chatScroller.Position.Y;
        float rowsHeight = messagesList.Sum(row => row.Size.Y + gap) + padding;
        contentHeight = Math.Max(rowsHeight, ViewHeight);
        float top = rowsHeight - contentHeight - gap;
        foreach (var row in messagesList)
        {
            row.Object.LocalPosition = new(0, top - row.Size.Y / 2, -1);
            top -= row.Size.Y + gap;
        }
        SetContentHeight(contentHeight);
        chatScroller.Position = new(0, Math.Clamp(EndPosition - fromEnd, 0, EndPosition));
        (needsRestack, followsEnd, culledAt) = (false, false, float.NaN);
    }

    void NameSenders()
    {
        foreach (var (before, row) in messagesList.Zip(messagesList.Skip(1)))
        {
            if (row.Output || row.MessageType == ChatMessage.Type.Utility) continue;
            bool continues = before.dbm.from == row.dbm.from && row.CreatedAt - before.CreatedAt <= sameSenderSpan;
            int place = members.IndexOf(row.dbm.from);
            if (place < 0) row.SetSender("Deleted user", deletedUserColor, !continues);
            else row.SetSender(members[row.dbm.from] is not "" and var name ? name : "Unnamed",
                membersColors[place % membersColors.Length], !continues);
        }
    }
}
