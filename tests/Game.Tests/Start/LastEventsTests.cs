using Quendrix.Testing;

namespace Quendrix.Tests;

public sealed class LastEventsTests : PlayedGame
{
    [Fact]
    public void The_service_hears_of_the_first_probe_of_turning_away_and_of_the_end()
    {
        using var lessons = new LessonServer();
        lessons.Server.Reply("/events/2/httpapi", _ => """{"code":200}""");
        Open($$"""
            { "hosts": { "production": ["{{lessons.Server.Host}}"] },
              "analytics": { "address": "{{lessons.Server.Url("/events")}}", "key": "k1" } }
            """);
        Main.Analytics = null;
        StartGame();
        GameLoop.TellFocus(false);
        UntilReally(() => Heard().Contains("appBackground"), atMost: 0.9);
        Assert.Single(Heard(), "netStats");

        GameLoop.TellFocus(true);
        CloseWindow();
        Assert.Equal(["appForeground", "appQuit"], Heard()[^2..]);
        Assert.False(Main.Analytics!.IsSending);

        string[] Heard() => [.. lessons.Server.Requests.Where(request => request.Path.StartsWith("/events"))
            .SelectMany(request => Json.Parse(request.Text)["events"].Items).Select(e => e["event_type"].AsText())];
    }
}
