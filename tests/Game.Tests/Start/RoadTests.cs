using System.Net;
using System.Net.Sockets;

namespace Quendrix.Tests;

/// <summary>Walks the roads of a family with the real program, start after start.</summary>
public class RoadTests
{
    const string Result = "results/default/gb/lesson-77.json";

    [Fact]
    public void First_second_and_a_new_version_and_no_result_is_ever_lost()
    {
        using var road = new Road();
        road.Play("first-start");
        var result = road.Write(Result, "precious");
        road.Play("second-start");
        road.Change(stored =>
        {
            Assert.Equal((1, "3", Settings.APP_VERSION), (stored.GetInt("wizard_shown"), stored.GetText("age"), stored.GetText("app_version")));
            stored.SetText("app_version", "2.0.120");
            stored.SetInt("developer-mode", 1);
        });
        road.Play("new-version");
        road.Change(stored =>
        {
            Assert.Equal((1, Settings.APP_VERSION), (stored.GetInt("developer-mode"), stored.GetText("app_version")));
            // The computer crashed, and the settings are gone.
            stored.DeleteAll();
        });
        road.Play("first-start");
        Assert.Equal("precious", File.ReadAllText(result));
    }

    [Fact]
    public void What_ships_with_the_game_heals_by_itself()
    {
        using var road = new Road();
        road.Play("first-start");
        foreach (var file in (string[])["api/vornelia/v6/lessons/en-gb/level1.json", "api/vornelia/v6/languages.json",
            "lessons/json/en-gb/lesson-2.json"])
            road.Write(file, "{ broken");
        road.Play("second-start");
    }

    [Fact]
    public void The_main_edition_speaks_the_language_that_the_child_chose()
    {
        using var road = new Road("""{"edition":"main"}""");
        road.Write("api/v6/languages.json", """
            {"languages":[
              {"name":"en","localized_full_name":"English","locales":[{"name":"en-gb","client_short_name":"gb"}]},
              {"name":"de","localized_full_name":"Deutsch","locales":[{"name":"de-de"}]}]}
            """);
        // A server sent this list: without the mark it would be that of an older version of the game.
        road.Change(stored => stored.SetText("languages_ts", ""));
        road.Play("language");
        road.Change(stored => Assert.Equal("gb", stored.GetText("language")));
    }

    /// <summary>The scripts say how long a child waits at most, on a busy computer too.</summary>
    [Theory]
    [InlineData(false, "first-start")]
    [InlineData(true, "silent-server")]
    public void A_server_that_refuses_or_stays_silent_keeps_nobody_out(bool isSilent, string firstStart)
    {
        // Nobody takes the connections out of the queue.
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        int port = ((IPEndPoint)server.LocalEndpoint).Port;
        if (!isSilent) server.Stop();
        using var road = new Road($$"""{"hosts": {"production": ["localhost:{{port}}"]} }""");
        road.Play(firstStart);
        road.Play("second-start");
    }

    [Fact]
    public void A_full_disk_is_told_and_later_the_lessons_come()
    {
        using var disk = new SmallDisk();
        var road = new Road(folder: disk.Folder);
        road.Play("full-disk");
        disk.MakeRoom();
        // The few bytes that were left may have taken the answers of the first start.
        road.Change(stored => stored.SetInt("wizard_shown", 0));
        road.Play("first-start");
    }
}
