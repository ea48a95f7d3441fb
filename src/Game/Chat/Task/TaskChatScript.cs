using Quendrix.Handlers;
using Quendrix.Models.Tasks;
using Quendrix.Utils;
using static Quendrix.Models.Results.TaskResult;

namespace Quendrix.TaskScripts;

/// <summary>
/// A task as a conversation: it asks in messages, and the child writes, taps an answer or traces a word. The messages are kept in
/// the task's result, and with the cloud chat also in the lesson's room.
/// </summary>
public sealed partial class TaskChatScript : TaskScript
{
    public enum ChatType { Default, InputText, ChooseAnswer, FindWords }

    const float WindowDepth = -10, WidestWindow = 720;

    public ChatType chatType;

    Task task = null!;
    ChatRoom chat = null!;

    /// <summary>The lesson's room in the cloud; null in the result chat.</summary>
    DBChatRoom? room;

    /// <summary>Stored messages that the cloud's newest page doesn't reach back to. They stay in the result.</summary>
    List<DBMessage> earlier = [];

    bool messagesLoaded;

    DBMessage[] StoredMessages => (result as TaskChatResult)?.msgs ?? [];

    /// <summary>This task's part of the conversation: a lesson's tasks share their room.</summary>
    DBMessage[] Talk => [.. earlier.Concat(chat.Rows.Select(row => row.dbm).Where(message => message.task_id == task.taskId)).DistinctBy(m => m.Id)];

    protected override void OnFirstFrame()
    {
        if (InitCurrentTask() is not { } model) return;
        task = model;
        if (ChatQuestions.ProblemOf(task) is { } problem)
        {
            Quit(problem);
            return;
        }
        isCanAnimHelper = false;
        ReadQuestions();
        LoadPictures([task.lesson.LargeIconPath, task.talkerPath, .. chooseItems.Select(item => item.ImagePath)], pictures =>
        {
            chooseItems = [.. chooseItems.Select((item, i) => item with { Picture = pictures[i + 2] })];
            CreateWindow(pictures[0]);
            (chat.isTask, chat.talker) = (true, pictures[1]);
            if (DBChat.IsAvailable) DBChat.GetCloudUser(user => OpenChat(user, pictures[0]));
            else OpenChat(null, pictures[0]);
            SetTask();
        });
    }

    void CreateWindow(Picture? icon)
    {
        float top = ScreenHeight / 2 - answerAreaHeight - 2 * padding, bottom = NaviBarTopYPos + 1.5f * padding;
        float width = Math.Min(ScreenWidth - 3 * padding,
            chatType == ChatType.FindWords && ScreenWidth > ScreenHeight ? 2 * WidestWindow : WidestWindow);
        var area = new Rect(-width / 2, bottom, width, top - bottom);
        if (chatType == ChatType.FindWords) area = CreateGrid(area);
        chat = ChatView.Init<ChatRoom>(DBChat.ChatRoomId(task.lesson.number), area.Size, Object, ((Vec3)area.Center).WithZ(WindowDepth));
        chat.ShowChat(task.lesson.title, icon);
        chat.HideBottomArea(true);
        if (task.areas.LastOrDefault() is { itemsBgColor.A: > 0 } last) chat.BottomAreaColor = last.bgColor;
        chat.OnConfirm = OnChatConfirmButton;
        chat.OnSticker = OnChatSticker;
    }

    /// <param name="user">Null, as after a log-in dialog that was closed, makes it the result chat.</param>
    void OpenChat(DBUser? user, Picture? icon)
    {
        if (!this || isLeavingTask) return;
        chat.ownId = user?.Id ?? TaskChatResult.Self;
        if (user is null) OnLoadMessages(Trusted(StoredMessages));
        else StartSequence(OpenRoom(user, icon));
    }

    IEnumerator<Wait> OpenRoom(DBUser user, Picture? icon)
    {
        var lesson = task.lesson;
        room = new(chat.ChatId) { type = DBChatRoom.ChatRoomType.Task, title = lesson.title, description = lesson.subtitle,
            icon_path = lesson.iconPath };
        if (user.groups.TryAdd(room.Id, 0)) DBChat.UpdateUser(user);
        DBChat.GetChatRoom(room, stored =>
        {
            if ((stored?.title, stored?.description) != (room.title, room.description)) DBChat.UpdateChatRoom(room);
        });
        yield return Wait.Until(() => !DBChat.IsClearing);

        DBMessage[]? page = null;
        DBChat.GetMessages(room, DBChat.defaultMessagesLimit, long.MaxValue, read => page = read);
        yield return Wait.Until(() => page is not null);
        var link = RoomLink.Open(chat, room);
        if (page is [var oldest, ..]) DBChat.onNewMessageEndAt = oldest.created_at;
        chat.ShowChat(lesson.title, icon);
        OnLoadMessages(WithStoredMessages(page!));
        link.Subscribe();
    }

    /// <summary>Adds what only the result has: messages from the result chat, and those that never reached the server.</summary>
    DBMessage[] WithStoredMessages(DBMessage[] page)
    {
        var missing = Trusted(StoredMessages.ExceptBy(page.Select(message => message.Id), message => message.Id))
            .Select(message => message.from == TaskChatResult.Self ? message.Copy(chat.ownId) : message).ToArray();
        earlier = page.Length < DBChat.defaultMessagesLimit ? [] : [.. missing.Where(message => message.created_at < page[0].created_at)];
        return [.. page.Concat(missing.Except(earlier)).OrderBy(message => message.created_at)];
    }

    void OnLoadMessages(DBMessage[] page)
    {
        foreach (var message in page) Show(message)?.Highlighted = room is not null && message.task_id == task.taskId;
        Resume(wasDone: result?.status == Status.Done);
        // Leaving takes back an open question, too, and a replay must save nothing then.
        chat.OnRemoveMessage += _ =>
        {
            if (!isLeavingTask) LessonResult.SaveTaskResultToLocal();
        };
        messagesLoaded = isCanAnimHelper = true;
    }

    /// <summary>Shows a message at once, and sends it to the room when there is one.</summary>
    void Post(string text, string from, DBMessage.MessageType type = DBMessage.MessageType.Text, string? media = null) =>
        Show((room is null ? null : DBChat.InsertMessage(room, text, task.taskId, from, type, media))
            ?? DBChat.NewMessage($"{task.taskId}", QenId.GetUUID(), text, task.taskId, from, type, media));

    void PostAsTask(string text)
    {
        if (ChatQuestions.AsPosted(text) is not "" and var posted) Post(posted, TaskChatResult.Wizard);
    }

    ChatMessage? Show(DBMessage message)
    {
        var row = chat.OnNewDBMessageHandler(message);
        if (chatType == ChatType.InputText && questions.Any(asked => message.Says(asked.question))
            && task.areas.LastOrDefault()?.itemsBgColor is { A: > 0 } own)
            row?.MessageColor = own;
        return row;
    }

    void RemoveMessage(DBMessage message)
    {
        earlier.Remove(message);
        chat.RemoveMessage(message.Id, invokeCallback: true);
    }

    protected override void OnFrame()
    {
        if (InitBaseTaskUpdate() && messagesLoaded && findWordsLetterGrid) findWordsLetterGrid.UpdateThis(posMouse, posDrag);
    }

    /// <summary>Nothing is saved before the earlier messages are there: it would replace them with none.</summary>
    public override void SaveResult()
    {
        if (IsLoaded && messagesLoaded) SaveCurrentResult(new TaskChatResult(task.taskId) { msgs = [.. untrusted, .. Talk.Select(AsStored)] });
    }

    /// <summary>A question that is still open is taken back; the next visit asks it again.</summary>
    public override void BeforeLeavingTask()
    {
        base.BeforeLeavingTask();
        if (messagesLoaded && chatType == ChatType.InputText && Talk is [.., var last] && questions.Any(asked => last.Says(asked.question)))
            RemoveMessage(last);
    }

    protected override void OnDestroyTask() => LoginDialog.DestroyInstance();
}
