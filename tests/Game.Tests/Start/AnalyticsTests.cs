using System.Web;

namespace Quendrix.Tests;

public sealed class AnalyticsTests : DownloadTest
{
    [Fact]
    public void Events_are_posted_in_order_to_the_address_of_the_installation_and_nowhere_else()
    {
        Main.Analytics = AnalyticsPost.Create();
        Assert.Null(Main.Analytics);
        Main.SendEvent("unheard", []);

        Open($$"""{ "analytics": { "address": "{{Server.Url("/events")}}", "key": "k1" } }""");
        Server.Reply("/events", _ => "thanks");
        Server.Fail("/events", Testing.Trouble.GatewayTimeout, times: 1);
        Main.Analytics = AnalyticsPost.Create();
        Main.UpdateUserProps(all: true);
        Main.SendEvent("first", new() { ["level"] = 9, ["share"] = 0.5f });
        UntilReally(() => Server.Requests.Count > 0);
        RealSeconds(0.3);
        Main.SendEvent("second", []);
        Main.SendEvent("third", []);
        UntilReally(() => Server.Requests.Count > 2);

        var posts = Server.Requests.Skip(1).Select(request => HttpUtility.ParseQueryString(request.Text)).ToList();
        var events = posts.SelectMany(post => Json.Parse(post["events"]!).Items).ToList();
        Assert.Equal(["first", "second", "third"], events.Select(e => e["name"].AsText()));
        // What the caller says counts more than what is added to every event.
        Assert.Equal((9, 0.5f, "gb"), (events[0]["properties"]["level"].AsInt(), events[0]["properties"]["share"].AsFloat(), events[0]["properties"]["setLanguage"].AsText()));
        Assert.Equal(("k1", "gb"), (posts[0]["key"], Json.Parse(posts[0]["user"]!)["setLanguage"].AsText()));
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
