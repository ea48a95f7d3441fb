/*
 * Plays the chat against the test server's cloud: accounts, shared and private rooms, and writing
 * tasks that talk through the cloud. The child acts on the screen with Tap, Type and Say, while
 * others act by writing straight into Server.Cloud or through a second client from OtherUser.
 * Outcomes are read from the screen with Feed and Sees, and from the server with
 * Server.Cloud.Tree. As the answers of the server take time, Await stands between an act and its
 * check; a test that breaks the server first waits until earlier writes are through.
 */
using Quendrix.Handlers;
using Quendrix.Models.Results;
using Quendrix.Utils;
using static Quendrix.QuendrixController;
using static Quendrix.Tests.ChatTaskTests;

namespace Quendrix.Tests;

public class CloudChatTests : CloudTest
{
    const int Writing = 51;

    /// <summary>
    /// The current room is not enough, as its messages may still be loading; the waiting sign must
    /// be gone, too.
    /// </summary>
    static bool IsRoomOpen => DBChat.currentRoom is not null && !Sees("WaitingIndicator");

    /// <summary>
    /// The conversation of the sample lesson as the server has it at this moment, for the current
    /// user and language. Somebody must be signed in.
    /// </summary>
    Json Thread => Server.Cloud.Tree.Get($"messages/{Sampler}/{DBChat.currentUser!.Id}/{DBChat.CurrentLocale}");

    [Fact]
    public void A_child_registers_joins_a_room_and_talks_with_another()
    {
        StartGame();
        OpenList();
        Tap("ChatSettings");
        Tap("RegisterButton");
        Tap("LoginInput");
        // The line breaks lead from one field to the next: the address, the password, and the
        // password again.
        Type($"{Email}\n{Password}\n{Password}");
        Shot("register");
        Tap("ButtonOk", then: 0);
        Await(() => Sees("email verification"));
        Seconds(8);
        Tap("LoginInput");
        Type("Ann Lee");
        Shot("name");
        Tap("ButtonOk");

        Tap("QenInputText");
        // Two letters are enough for the search to find the room.
        Type("Bi\n");
        Await(() => Sees("Bible stories"));
        Tap("stories", then: 0);
        Await(() => IsRoomOpen);
        // A visitor reads but has no field to write in until he joins.
        Assert.False(Sees("QenInputText"));
        Shot("visitor");
        Tap("JoinButton", then: 0);
        Await(() => Sees("QenInputText"));
        Say("I like <color=red>Noah</color> {best}");
        Await(() => Feed.Length == 1);
        // The tags and braces must show as they were typed, and not colour the text.
        Assert.True(Sees("<color=red>Noah</color> {best}"));

        // Ben is a client of his own, so his messages reach the child's screen by way of the
        // server.
        var ben = OtherUser("Ben Ezra");
        string benId = ben.CurrentUser!.UserId;
        Write(ben, "messages/stories/b1", Message(benId, "Jonah"));
        Write(ben, "groups/stories/members/" + benId, true);
        Write(ben, "messages/stories/b2", Message(benId, "And Daniel in the den of lions, because God shut their mouths"));
        // Changes a message that was already sent; the screen has to replace its text and not add
        // a row.
        Write(ben, "messages/stories/b1/text", "Jonah!");
        Await(() => Sees("Jonah!") && Sees("Ben Ezra"));
        Tap("Jonah!");
        // The bin is offered for one's own messages, and this one is Ben's.
        Assert.False(Sees("Bin"));
        Tap("I like");
        Shot("room");
        Tap("EditPen");
        Type("!\n");
        Await(() => Server.Cloud.Tree.Get("messages/stories").Members.Any(message => message.Value["edited"].AsInt() == 1));
        Tap("I like");
        Tap("Bin");
        Write(ben, "messages/stories/b2", Json.Null);
        // The child's message went by the bin and b2 by the null that Ben wrote, so b1 alone is
        // left on the screen and on the server.
        Await(() => Feed is ["Jonah!"] && Server.Cloud.Tree.Get("messages/stories").Count == 1);
        // Neither the login nor names or messages may appear in the logged lines.
        Assert.DoesNotContain(Lines, line => new[] { Email, Password, "Noah", "Jonah", "Ann" }.Any(line.Text.Contains));

        Tap("BackButton");
        Tap("BackButton");
        Assert.False(HomeScene.IsHidden || Sees("mark"));
        // Five seconds ahead, so that the message is surely later than the visit that has just
        // ended, and the room counts as unread.
        Write(ben, "messages/stories/b3", Message(benId, "Are you there?", DateTime.UtcNow.AddSeconds(5).Ticks));
        Write(ben, "groups/stories/last_update", DateTime.UtcNow.AddSeconds(5).Ticks);
        Await(() => Sees("mark"));
        Shot("home");
        Restart();
        // After the restart the user and the mark must come back without a new login.
        Await(() => DBChat.currentUser?.name == "Ann Lee" && Sees("mark"));
        OpenList();
        Await(() => Sees("Bible stories"));
        Shot("list");
        Tap("ChatSettings");
        Tap("RegisterButton");
        // For a signed-in child this button signs out, and the list of rooms goes away as well.
        Assert.False(Sees("Bible stories") || DBChat.currentUser is not null);
        Assert.Empty(Exceptions);
    }

    [Fact]
    public void After_a_restart_of_the_server_the_room_catches_up_without_doubles()
    {
        Server.Cloud.Write([("messages/stories/m1", Message("x", "one")), ("messages/stories/m2", Message("x", "two"))]);
        OpenRoom();
        Server.Dispose();
        // Typed while the server is gone: the text can't be sent and waits for the ConfirmButton
        // below.
        Say("kept");
        Await(() => Sees("internet"));
        Seconds(5);
        // The same port, so that the running game finds the server again.
        StartServer(Server.Port);
        // The numbers run from 10 to 39, so each text ends in two digits. These make the keys n10
        // to n39, whose order is the order of the texts.
        string[] missed = [.. Enumerable.Range(10, 30).Select(i => $"missed {i}")];
        Server.Cloud.Write([("messages/stories/m1", Json.Null), ("messages/stories/m2/text", "two!"),
            .. missed.Select(text => ("messages/stories/n" + text[^2..], Message("x", text)))]);
        Tap("ConfirmButton");
        Await(() => Feed is [.., ">kept"]);
        // The deleted message is gone, the changed one is new, and the missed ones are there once
        // and in order.
        Assert.Equal(["two!", .. missed, ">kept"], Feed);
    }

    [Fact]
    public void An_edit_or_a_deletion_that_fails_is_undone_on_the_screen()
    {
        OpenRoom();
        Say("first");
        Say("second");
        Await(() => Feed.Length == 2);
        // From here on each write is answered by a timeout, for the edit as well as for the
        // deletion.
        Server.Fail("/cloud/write", Testing.Trouble.GatewayTimeout);
        foreach (string action in new[] { "EditPen", "Bin" })
        {
            Tap("first");
            Tap(action);
            if (action == "EditPen") Type("!\n");
            Await(() => Sees("internet"));
            // The change may show for a while; after the error and this wait, the old text and the
            // row must be back.
            Seconds(5);
            Assert.Equal([">first", ">second"], Feed);
        }
    }

    [Fact]
    public void A_long_room_opens_with_its_last_page_and_loads_older_ones_in_place()
    {
        // Message i is dated i hours after this, 36000000000 ticks being one hour, so number 5000
        // falls on about the present.
        long start = DateTime.UtcNow.AddHours(-5000).Ticks;
        // Written straight into the database, because 5000 messages of two leaves each would take
        // long one by one.
        Server.Database.Run("""
            with recursive n(i) as (select 1 union all select i + 1 from n where i < 5000)
            insert into cloud_leaves select 'messages/stories/m' || i || '/text', '"number ' || i || '"' from n
            union all select 'messages/stories/m' || i || '/created_at', $1 + i * 36000000000 from n
            """, start);
        OpenRoom();
        Assert.Equal(25, Feed.Length);
        // Drags down until older messages come, at most nine times, so that a failure ends in the
        // Await below and not in an endless loop.
        for (int i = 0; i < 9 && Feed.Length == 25; i++) Drag(new(270, 600), new(270, 400), rest: 5);
        Await(() => Feed.Length > 25);
        // The 25 newest and 24 older ones: 4952 + 48 = 5000.
        Assert.Equal(Enumerable.Range(4952, 49).Select(i => $"number {i}"), Feed);
        // Neither end is in sight, so the view stayed where the child was reading when the older
        // ones were put in above.
        Assert.False(Sees("number 4952") || Sees("number 5000"));
    }

    [Fact]
    public void A_task_talks_in_the_lessons_room_goes_on_there_and_is_cleared_by_a_replay()
    {
        StartSignedIn();
        OpenTask(Writing);
        Await(() => Feed.Length == 2);
        Say("A lamb");
        // Leaves after the answer is sent but before the next question is expected, so three
        // messages are stored.
        Seconds(1);
        LeaveLesson();
        Await(() => Thread.Count == 3 && !BackgroundWork.IsPending);
        Assert.Equal([TaskChatResult.Wizard, TaskChatResult.Wizard, TaskChatResult.Self],
            ((TaskChatResult)Stored!).msgs.Select(message => message.from));

        // Left before its messages have come, it must not save an empty conversation.
        Server.Fail("/cloud/read", Testing.Trouble.Silence, times: 2);
        // Each step of the link is given one frame, as in the running game.
        foreach (int _ in Main.FollowLink([$"#///{Sampler}/{Writing}"])) Frames(1);
        Await(() => _LessonScene?.GetCurrentTaskScript() is { IsLoaded: true });
        // A save at this moment would replace the stored talk by an empty one if the task took its
        // missing messages for none.
        LessonResult.SaveTaskResultToLocal();
        // The next question may be there already.
        Assert.InRange(((TaskChatResult)Stored!).msgs.Length, 3, 4);
        Server.Fail("/cloud/read", Testing.Trouble.None);

        OpenTask(Writing);
        Await(() => Feed.Length == 4);
        Assert.Equal(["What is your favourite animal?", ">A lamb", TaskModel.title, "Who made it?"], Feed);
        Say("God");
        AssertSolvedAndPaid(diamonds: 0);
        var solved = TaskScreen;
        _LessonNavigation!.GoReplayTask(TaskModel.lesson.currentTaskIdx);
        // The old task has to be gone first; otherwise WaitForTask could find it instead of the
        // new one.
        Until(() => !solved);
        WaitForTask(Writing);
        // The replay clears the conversation on the server too, down to the title and the first
        // question.
        Await(() => Feed.Length == 2 && Thread.Count == 2);
        Assert.NotEqual(TaskResult.Status.Done, TaskScreen.CurrStatus);
    }

    [Fact]
    public void An_answer_that_never_reached_the_server_is_kept()
    {
        StartSignedIn();
        OpenTask(Writing);
        // The title and the first question must have arrived before the writes are broken, or more
        // than the answer would be missing.
        Await(() => Thread.Count == 2 && !BackgroundWork.IsPending);
        Server.Fail("/cloud/write", Testing.Trouble.GatewayTimeout);
        Say("A lamb");
        // The attempt to send has to be over before the task is reopened, so that the answer can
        // come only from what was kept.
        Await(() => !BackgroundWork.IsPending);
        OpenTask(Writing);
        Await(() => Feed is [.., "Who made it?"]);
        // A new message from the server arrives after the answer was kept; it must join the talk
        // and not replace it.
        Server.Cloud.Write([($"messages/{Sampler}/{DBChat.currentUser!.Id}/{DBChat.CurrentLocale}/z", Message("in", "That's all."))]);
        Await(() => Feed is [.., "That's all."]);
        // The title was asked anew. The old one is still on the server, which couldn't delete it.
        Assert.Equal(["What is your favourite animal?", ">A lamb", TaskModel.title, "Who made it?", "That's all."], Feed);
    }

    [Fact]
    public void A_task_whose_login_is_closed_goes_on_as_the_result_chat()
    {
        OpenTask(Writing);
        Tap("RegisterButton");
        Tap("ButtonClose");
        Say("A lamb");
        // The title and the question come first, so the answer is the third row. No account was
        // needed for it.
        Assert.Equal(">A lamb", Feed[2]);
        Assert.Empty(Exceptions);
    }

    [Fact]
    public void A_guest_is_invited_to_register_and_stays_the_same_user()
    {
        // The guest exists before the game starts, and the game then finds him signed in. His type
        // is 1, and it becomes 0 once he has registered.
        string id = Answer<Cloud.AuthResult>(Cloud.CloudClient.Default!.SignInAnonymously).User!.UserId;
        Server.Cloud.Write([($"users/{id}/name", "Ann"), ($"users/{id}/type", 1)]);
        StartGame();
        Await(() => DBChat.currentUser is not null);
        Seconds(2);
        Shot("guest");
        Tap("Cancel");
        Seconds(2);
        Assert.False(Sees("Register"));
        // After "Cancel" the invitation stays away on this home screen; a new one offers it again.
        HomeScene.RecreateInstance();
        Seconds(2);
        Tap("Register", then: 60);
        Tap("LoginInput");
        Type($"{Email}\n{Password}\n{Password}\n");
        Await(() => Server.Cloud.Tree.Get($"users/{id}/type").AsInt() == 0);
        // The address is added to the guest's account: a new account would have another id and
        // lose his messages.
        Assert.Equal((id, Email), (DBChat.currentUser!.Id, CloudAuthUtils.user!.Email));
    }

    [Fact]
    public void The_back_key_leaves_a_room_and_stores_the_visit()
    {
        OpenRoom();
        Key("Escape");
        // The time of the visit is stored with the user, under the room's name.
        Await(() => !HomeScene.IsHidden && Server.Cloud.Tree.Get($"users/{DBChat.currentUser!.Id}/groups/stories").AsLong() > 0);
        Assert.Null(DBChat.currentRoom);
    }

    [Fact]
    public void A_child_logs_in_after_a_wrong_password_leaves_a_room_and_writes_in_a_private_one()
    {
        // The account is made by another client, so that this game starts without a user and has
        // to log in.
        var elsewhere = OtherUser("Ann");
        string id = Answer<Cloud.AuthResult>(done => elsewhere.CreateUser(Email, Password, done)).User!.UserId;
        // The user belongs to both rooms from the start. The messages of the private one lie under
        // his own id.
        Server.Cloud.Write([($"users/{id}/name", "Ann"), ($"users/{id}/groups/stories", 0), ($"users/{id}/groups/notes", 0), ("groups/notes/type", 1),
            ($"groups/notes/title/{DBChat.CurrentLocale}", "My notes"), ($"messages/notes/{id}/m1", Message(TaskChatResult.Wizard, "Welcome"))]);
        StartGame();
        OpenList();
        Tap("ChatSettings");
        Tap("LoginInput");
        Type($"{Email}\n{Password}!\n");
        Await(() => Sees("Wrong email or password"));
        Shot("wrong-login");
        Seconds(8);
        // The wrong password had one extra character at its end; taking it away and pressing
        // Return is a second attempt with the right one.
        Tap("PassInput");
        Key("Backspace");
        Key("Return");
        Await(() => Sees("Bible stories"));
        Seconds(1);
        Tap("stories", then: 0);
        Await(() => IsRoomOpen);
        Tap("RoomSettings");
        Shot("leaving");
        // For a member the same button leaves the room, and the field for writing disappears.
        Tap("JoinButton", then: 0);
        Await(() => !Sees("QenInputText"));
        Tap("BackButton", then: 0);
        Await(() => Sees("My notes") && !Sees("Bible stories"));

        Tap("notes", then: 0);
        Await(() => IsRoomOpen);
        Say("Thank you");
        Await(() => Feed is ["Welcome", ">Thank you"]);
        Tap("Welcome");
        Shot("private");
        // In his private room the child may delete the wizard's message, too, which leaves his own
        // answer on the server.
        Tap("Bin");
        Await(() => Server.Cloud.Tree.Get($"messages/notes/{id}").Count == 1);
        Assert.Empty(Exceptions);
    }

    [Fact]
    public void The_next_pupil_at_the_computer_is_not_signed_in_as_the_one_before()
    {
        // Names the pupil before the sign-in, so that the second call with the same id keeps the
        // user and the one with another id signs him out.
        CloudAuthUtils.SignOutUnlessUsedBy("DEMO_5");
        StartSignedIn();
        CloudAuthUtils.SignOutUnlessUsedBy("DEMO_5");
        Assert.NotNull(DBChat.currentUser);
        CloudAuthUtils.SignOutUnlessUsedBy("DEMO_6");
        // Both the chat's user and the cloud client's must be gone; if the client kept its own,
        // the next pupil could be signed in by it.
        Assert.True(DBChat.currentUser is null && Cloud.CloudClient.Default!.CurrentUser is null);
    }

    [Fact]
    public void The_box_for_a_looped_test_writes_its_flag_and_keeps_the_cloud_user()
    {
        StartSignedIn();
        ConsoleScene.Create();
        var box = objectsTrf.GetAllBelow<CheckBoxWithLabel>().Single(row => row.Object.Name == "LoopedAutotestCheckBox");
        box.ToggleCheck();
        // Checks the written setting together with the user, since a change of settings must not
        // sign the child out.
        Assert.Equal((true, "Ann"), (Settings.RestartAutotest, DBChat.currentUser?.name));
    }

    /// <summary>
    /// A one-letter ending makes an address bad, and seven characters are too few for a password.
    /// Spaces count in passwords: "1234567 " is long enough, and "12345678 " doesn't match
    /// "12345678". Around a name they don't help, so " A " is refused.
    /// </summary>
    [Theory]
    [InlineData(LoginDialog.Mode.LogIn, "a@b.c", "12345678", "", "badEmail")]
    [InlineData(LoginDialog.Mode.LogIn, "a@b.cd", "1234567", "", "badPassword")]
    [InlineData(LoginDialog.Mode.LogIn, "a@b.cd", "1234567 ", "", null)]
    [InlineData(LoginDialog.Mode.SignIn, "a@b.cd", "12345678", "12345678 ", "passwordsDontMatch")]
    [InlineData(LoginDialog.Mode.Name, " A ", "", "", "badName")]
    public void The_login_names_the_first_problem(LoginDialog.Mode mode, string first, string pass, string again, string? problem) =>
        Assert.Equal(problem, LoginDialog.ProblemOf(mode, first, pass, again));

    [Fact]
    public void After_a_refused_entry_the_cursor_returns_to_the_field()
    {
        StartGame();
        var dialog = LoginDialog.Show(LoginDialog.Mode.LogIn);
        Seconds(1);
        Tap("LoginInput");
        Type("ann@example");
        Tap("ButtonOk");
        Assert.True(Sees(Localization.Translate("badEmail")));
        Seconds(2);
        // Typed without a tap: it lands behind "ann@example" only if the cursor is back in the
        // field.
        Type(".org");
        Assert.Equal("ann@example.org", dialog.LoginInput.Text);
        Tap("ButtonOk", then: 120);
        // The address is accepted now, and the cursor must have moved on to the password by
        // itself.
        Type(Password);
        Assert.Equal(Password, dialog.PassInput!.Text);
    }

    static void OpenList()
    {
        Seconds(2);
        Tap("Chat");
    }

    /// <summary>
    /// Ends in the room "stories" with a signed-in user for whom Say works at once. Messages that
    /// should be there on entry must be written before this call.
    /// </summary>
    void OpenRoom()
    {
        StartSignedIn();
        OpenList();
        Await(() => Sees("Bible stories"));
        Tap("stories", then: 0);
        Await(() => IsRoomOpen);
    }

    /// <summary>
    /// Sends by the line break at the end and returns without waiting for the server, so callers
    /// have to Await the result.
    /// </summary>
    static void Say(string text)
    {
        Tap("QenInputText", then: 2);
        Type(text + "\n");
    }
}
