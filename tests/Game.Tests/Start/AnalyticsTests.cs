namespace Quendrix.Tests;

public sealed class AnalyticsTests : DownloadTest
{
    [Fact]
    public void Events_are_posted_in_tens_until_the_service_confirms_them_and_the_rest_at_the_end_of_a_session()
    {
        Assert.Null(AnalyticsS.Create());
        Open($$"""{ "analytics": { "address": "{{Server.Url("/events")}}", "key": "k1" } }""");
        int answers = 0;
        Server.Reply("/events/2/httpapi", _ => answers++ == 0 ? """{"code":400}""" : """{"code":200}""");
        Main.Analytics = AnalyticsS.Create();
        Main.UpdateUserProps(all: true);
        for (int i = 0; i < 9; i++) Main.SendEvent($"{i}", new() { ["level"] = 9, ["share"] = 0.5f, ["cantRead"] = true });
        Seconds(3);
        Assert.False(BackgroundWork.IsPending || Server.Requests.Count > 0);

        for (int i = 9; i < 15; i++) Main.SendEvent($"{i}", []);
        Until(() => Server.Requests.Count == 2);
        // The second post is still under way.
        Main.Analytics!.EndSession();
        Until(() => Server.Requests.Count == 3 && !BackgroundWork.IsPending);
        Seconds(3);

        var posts = Server.Requests.Select(request => Json.Parse(request.Text)).ToList();
        Assert.Equal([10, 10, 5], posts.Select(post => post["events"].Count));
        var events = posts.Skip(1).SelectMany(post => post["events"].Items).ToList();
        Assert.Equal(Enumerable.Range(0, 15).Select(i => $"{i}"), events.Select(e => e["event_type"].AsText()));
        // What the caller says counts more than what is added to every event.
        var first = events[0]["event_properties"];
        Assert.Equal((9, 0.5f, "gb"), (first["level"].AsInt(), first["share"].AsFloat(), first["setLanguage"].AsText()));
        Assert.True(first["cantRead"].IsBool);
        Assert.Equal(("k1", "gb"), (posts[0]["api_key"].AsText(), events[0]["user_properties"]["setLanguage"].AsText()));
    }

    [Theory]
    [InlineData("https://statistics.example", true)]
    [InlineData("http://127.0.0.1:8080", true)]
    [InlineData("http://localhost", true)]
    [InlineData("http://statistics.example", false)]
    [InlineData("http://localhost.statistics.example", false)]
    [InlineData("statistics.example", false)]
    public void What_children_write_leaves_the_computer_encrypted_or_not_at_all(string address, bool expected)
    {
        Open($$"""{ "analytics": { "address": "{{address}}", "key": "k1" } }""");
        Assert.Equal(expected, AnalyticsS.Create() is not null);
    }

    [Fact]
    public void The_users_properties_are_sent_again_only_after_a_change()
    {
        var client = new PropertyCounter();
        Main.Analytics = client;
        Main.SendEvent("first", []);
        Main.SendEvent("second", []);
        Assert.Equal(1, client.Count);
        Main.LessonStarted(Lesson.CreateStubLesson(4, "gb"));
        Main.SendEvent("third", []);
        Assert.Equal(2, client.Count);
    }

    sealed class PropertyCounter : IAnalyticsClient
    {
        public int Count { get; private set; }

        public void LogEvent(string name, Dictionary<string, object> properties) { }
        public void SetUserProperties(Dictionary<string, object> properties) => Count++;
    }
}
