using Quendrix.Cloud;

namespace Quendrix.Tests;

/// <summary>What the server allows, asked through the game's client.</summary>
public class CloudServerTests : CloudTest
{
    [Fact]
    public void Users_write_only_as_themselves_and_read_no_thread_of_another()
    {
        CloudClient ann = OtherUser("Ann"), ben = OtherUser("Ben");
        string a = ann.CurrentUser!.UserId, b = ben.CurrentUser!.UserId;
        (CloudClient Who, string Path, Json Value, bool IsAllowed)[] writes =
        [
            (ann, "messages/stories/m1", Message(a, "hello"), true),
            (ben, "messages/stories/m2", Message(a, "forged"), false),
            (ben, "messages/stories/m2", Message("taskwizard", "forged"), false),
            (ben, "messages/stories/m2", Message(b, new('x', 1001)), false),
            (ben, "messages/stories/m1", Message(b, "replaced"), false),
            (ben, "messages/stories/m1/text", "edited", false),
            (ben, "messages/stories/m1", Json.Null, false),
            (ben, "messages/stories", Json.Null, false),
            (ben, "messages/stories/m2", Message(b, "pinned", DateTime.UtcNow.AddDays(1).Ticks), false),
            (ben, "messages/stories/m2", Message(b, "buried", DateTime.UtcNow.AddDays(-1).Ticks), false),
            (ben, "groups/stories/last_update", long.MaxValue, false),
            (ann, "messages/stories/m1", Message(a, "replaced without a trace"), false),
            (ann, "messages/stories/m1/text", Message(a, "not a text"), false),
            (ann, "messages/stories/m1/from", b, false),
            (ann, "messages/stories/m1/text", "edited", true),
            (ann, "messages/stories/m1", Json.Null, true),
            (ben, "messages/stories/m1", Json.Null, true),
            (ann, "messages/stories/m1/text", "gone", false),
            (ann, "groups/7/type", 0, true),
            (ann, $"messages/7/{a}/en/m1", Message("taskwizard", "Who?"), true),
            (ann, $"messages/7/{a}/en/m2", Message(b, "forged"), false),
            (ben, $"messages/7/{a}/en/m1", Json.Null, false),
            (ben, $"messages/nextyear/{b}", Message("taskwizard", "planted"), false),
            (ben, "groups/7/type", 2, false),
            (ben, "groups/8/type", 2, false),
            (ben, "groups/stories/title", "Mine", false),
            (ben, $"groups/stories/members/{a}", true, false),
            (ben, $"users/{a}/name", "Eve", false),
            (ben, $"users/{b}/type", 3, false),
            (ben, $"users/{b}/name", new string('x', 101), false),
            (ben, $"users/{b}/unknown", "anything", false),
        ];
        Assert.All(writes, write => Assert.Equal(write.IsAllowed, Write(write.Who, write.Path, write.Value)));

        Assert.Equal("Who?", Answer<Json?>(done => ann.Read($"messages/7/{a}/en/m1/text", done))?.AsText());
        Assert.All([$"messages/7/{a}/en", "messages/7", "messages", "users", $"users/{a}/type", $"groups_members/{a}", $"messages/7/{b}/../{a}"],
            path => Assert.Null(Answer<Json?>(done => ben.Read(path, done))));
        Assert.False(Answer<bool>(done => ben.Update("users", new() { [b + "/name"] = "Both", [a + "/name"] = "Both" }, done)));
        Assert.Equal("Ben", Server.Cloud.Tree.Get($"users/{b}/name").AsText());
        ben.SignOut();
        Assert.Null(Answer<Json?>(done => ben.Read("groups", done)));
    }

    [Fact]
    public void Strangers_learn_only_a_name_and_cannot_retitle_the_room_of_a_lesson()
    {
        CloudClient ann = OtherUser("Ann"), ben = OtherUser("Ben");
        string a = ann.CurrentUser!.UserId;
        Assert.True(Write(ann, $"users/{a}/groups/7", 1) && Write(ann, "groups/7/title/en", "Noah") && Write(ben, "groups/7/title/en", "Call me"));
        Server.Cloud.Write([("groups/staff/type", 2), ("groups/staff/hidden", true)]);

        Assert.Equal("Noah", Read(ann, "groups/7")!["title"]["en"].AsText());
        Assert.Equal("""{"name":"Ann"}""", Read(ben, "users/" + a)!.ToString());
        Assert.Equal(["stories"], Read(ben, "groups")!.Members.Select(room => room.Key));
    }

    [Fact]
    public void Listening_ends_with_the_session()
    {
        CloudClient ann = OtherUser("Ann"), ben = OtherUser("Ben");
        List<string> annHeard = [], benHeard = [];
        ann.Listen("messages/stories", null, (kind, _, _) => annHeard.Add($"{kind}"));
        ben.Listen("messages/stories", null, (kind, _, _) => benHeard.Add($"{kind}"));
        Await(() => annHeard is ["Ready"] && benHeard is ["Ready"]);
        ben.SignOut();
        Await(() => Server.Database.Value<long>("select count(*) from cloud_sessions") == 1);
        Write(ann, "messages/stories/m1", Message(ann.CurrentUser!.UserId, "one"));
        Write(ann, "messages/stories/m2", Message(ann.CurrentUser!.UserId, "two"));
        Await(() => annHeard.Count == 3);
        Assert.Equal(["Ready"], benHeard);
    }

    [Fact]
    public void A_room_that_the_school_takes_out_is_closed_and_none_takes_over_a_lessons_threads()
    {
        Server.Cloud.Write([("groups/old/type", 2), ("messages/old/m1", Message("x", "one"))]);
        Server.Dispose();
        StartServer(Server.Port);
        Assert.Null(Read(OtherUser("Ben"), "messages/old"));
        Assert.Throws<ArgumentException>(() =>
            new Testing.ContentServer(".", 0, null, Json.Parse("""{ "rooms": { "7": { "title": "Year 7" } } }""")));
    }

    static Json? Read(CloudClient client, string path) => Answer<Json?>(done => client.Read(path, done));

    [Fact]
    public void A_guest_who_links_an_address_keeps_the_id_and_failures_are_told_apart()
    {
        CloudClient guest = OtherUser("Ann"), other = OtherUser("Ben");
        string id = guest.CurrentUser!.UserId;
        Assert.Equal(id, Answer<AuthResult>(done => guest.LinkEmail(Email, Password, done)).User?.UserId);
        Assert.Equal(AuthFailure.EmailInUse, Answer<AuthResult>(done => other.CreateUser(Email.ToUpperInvariant(), Password, done)).Failure);
        Assert.Equal(AuthFailure.BadEmail, Answer<AuthResult>(done => other.CreateUser("no address", Password, done)).Failure);
        Assert.Equal(AuthFailure.WrongLogin, Answer<AuthResult>(done => other.SignIn(Email, "another one", done)).Failure);
        Assert.DoesNotContain(Password, Server.Database.Value<string>("select hash from cloud_users where id = $1", id));

        guest.SendVerification();
        Await(() => VerificationLinks is not []);
        Answer<WebRequest>(done => WebRequest.Get(VerificationLinks[0]).WhenDone(done));
        Assert.Equal(new(id, "", Email, true, ""), Answer<AuthResult>(done => other.SignIn(Email, Password, done)).User);
    }
}
