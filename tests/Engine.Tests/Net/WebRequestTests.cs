using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Threading;
using Quendrix.Testing;
using Xunit;

namespace Quendrix.Engine.Tests;

public sealed class WebRequestTests : SceneTest
{
    readonly TempFolder temp = new();
    readonly ContentServer server;

    public WebRequestTests() => server = new ContentServer(temp.Path);

    public override void Dispose()
    {
        server.Dispose();
        temp.Dispose();
        base.Dispose();
    }

    [Fact]
    public void A_download_gives_bytes_text_and_headers()
    {
        File.WriteAllText(temp.File("a b.json"), "Grüße");
        var request = Finish(WebRequest.Get(server.Url("/a b.json?file_ts=1700000000"), sent: ("X-Sent", "1")));
        Assert.Equal((null, 200, "Grüße", 1f), (request.Error, request.Status, request.Text, request.Progress));
        Assert.Equal("Tue, 14 Nov 2023 22:13:20 GMT", request.Header("last-modified"));
        Assert.Null(request.Header("X-None"));
        Assert.Equal("1", server.Requests.Single().Headers["X-Sent"]);

        var zipped = Finish(WebRequest.Get(server.Url("/a b.json.zip")));
        Assert.Equal("Grüße", Zip.ReadText(zipped.Bytes));

        Directory.CreateDirectory(temp.File("lessons"));
        File.WriteAllBytes(temp.File("lessons/all.zip"), Zip.Pack(("lessons/a.mp3", [1, 2, 3])));
        Assert.Equal([1, 2, 3], Finish(WebRequest.Get(server.Url("/lessons/a.mp3"))).Bytes);
    }

    [Theory]
    [InlineData(Trouble.NotFound, "HTTP/1.1 404 Not Found")]
    [InlineData(Trouble.GatewayTimeout, "HTTP/1.1 504 Gateway Timeout")]
    [InlineData(Trouble.Silence, "Request timeout")]
    [InlineData(Trouble.Stall, "Request timeout")]
    [InlineData(Trouble.CutOff, "The connection was lost")]
    public void Failures_are_told_by_their_text(Trouble trouble, string error)
    {
        File.WriteAllBytes(temp.File("file"), new byte[100_000]);
        server.Fail("*", trouble);
        Assert.Equal(error, Finish(WebRequest.Get(server.Url("/file"), timeLimit: 0.7)).Error);
    }

    [Fact]
    public void Hosts_that_are_not_there_are_told_by_their_text()
    {
        var closed = new TcpListener(IPAddress.Loopback, 0);
        closed.Start();
        var port = ((IPEndPoint)closed.LocalEndpoint).Port;
        closed.Stop();
        Assert.Equal("Cannot connect to destination host", Finish(WebRequest.Get($"http://127.0.0.1:{port}/")).Error);
        Assert.Equal("Cannot resolve destination host", Finish(WebRequest.Get("http://nowhere.invalid/")).Error);

        // Without a host in the settings only the path is left, and that must not be read from the disk.
        foreach (var url in new[] { "", "/etc/hostname", "http://", "http:///lessons/1.json", "ftp://127.0.0.1/" })
            Assert.Equal("Malformed URL", WebRequest.Get(url).Error);
    }

    [Fact]
    public void A_reset_in_the_middle_is_a_lost_connection()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        using var request = WebRequest.Get($"http://127.0.0.1:{((IPEndPoint)listener.LocalEndpoint).Port}/");
        using (var peer = listener.AcceptSocket())
        {
            peer.Receive(new byte[4096]);
            peer.Send("HTTP/1.1 200 OK\r\nContent-Length: 1000\r\n\r\nhalf"u8);
            Assert.True(SpinWait.SpinUntil(() => request.BytesReceived > 0, 10_000));
            peer.LingerState = new(true, 0);
        }
        Assert.Equal("The connection was lost", Finish(request).Error);
    }

    [Fact]
    public void The_body_can_be_read_while_it_arrives()
    {
        File.WriteAllBytes(temp.File("song"), [.. Enumerable.Range(0, 200_000).Select(i => (byte)i)]);
        server.Fail("*", Trouble.Slow);
        using var request = WebRequest.Get(server.Url("/song"));
        using var stream = request.Body.OpenRead(waits: true);
        var start = new byte[10_000];
        stream.ReadExactly(start);
        Assert.Equal(9_999 % 256, start[^1]);
        Assert.False(request.IsDone);
        Assert.InRange(request.Progress, 0.01f, 0.99f);
        Assert.True(BackgroundWork.IsPending);

        request.Abort();
        Assert.Equal((true, "Request aborted"), (request.IsDone, request.Error));
        Assert.True(request.BytesReceived < 200_000);
    }

    [Fact]
    public void Forms_keep_their_order_and_files_travel_as_parts()
    {
        server.Reply("/api", request => $"{request.Headers["Content-Type"].Split(';')[0]}|{request.Text}");
        var form = new WebForm().Add("z", "ä &=+").Add("a", "1").Add("z", "again");
        Assert.Equal("application/x-www-form-urlencoded|z=%C3%A4+%26%3D%2B&a=1&z=again", Finish(WebRequest.Post(server.Url("/api"), form)).Text);

        form.AddFile("picture", "PNG"u8.ToArray(), "a\"b.png", "image/png").Add("last", "ü");
        var parts = Finish(WebRequest.Post(server.Url("/api"), form)).Text;
        var boundary = parts[(parts.IndexOf('|') + 1)..parts.IndexOf("\r\n", StringComparison.Ordinal)];
        Assert.StartsWith("multipart/form-data|--", parts);
        Assert.Contains(
            $"{boundary}\r\nContent-Disposition: form-data; name=\"picture\"; filename=\"a%22b.png\"\r\n"
            + $"Content-Type: image/png\r\n\r\nPNG\r\n{boundary}", parts);
        Assert.EndsWith($"name=\"last\"\r\nContent-Type: text/plain; charset=utf-8\r\n\r\nü\r\n{boundary}--\r\n", parts);

        var json = WebRequest.PostJson(server.Url("/api"), """{"a":1}""", sent: ("Content-Type", "text/json"));
        Assert.Equal("""text/json|{"a":1}""", Finish(json).Text);
    }

    [Fact]
    public void A_sequence_waits_for_a_request_and_calls_come_in_a_frame()
    {
        File.WriteAllText(temp.File("file"), "text");
        var downloader = new SceneObject("Downloader").Add<Downloader>();
        var request = WebRequest.Get(server.Url("/file")).WhenDone(r => downloader.Called = r.Text);
        downloader.StartSequence(downloader.Wait(request));
        Finish(request);
        Assert.Equal((null, null), (downloader.Waited, downloader.Called));
        Frames(1);
        Assert.Equal(("text", "text"), (downloader.Waited, downloader.Called));
    }

    sealed class Downloader : Behaviour
    {
        public string? Waited, Called;

        public IEnumerator<Wait> Wait(WebRequest request)
        {
            yield return request;
            Waited = request.Text;
        }
    }

    [Fact]
    public void Files_are_fetched_the_same_way()
    {
        File.WriteAllText(temp.File("a #1 50%.txt"), "here");
        Assert.Equal("here", Finish(WebRequest.Get("file://" + temp.File("a #1 50%.txt"))).Text);
        Assert.Equal("HTTP/1.1 404 Not Found", Finish(WebRequest.Get("file://" + temp.File("none.txt"))).Error);
    }

    [Fact]
    public void Many_run_at_once()
    {
        File.WriteAllBytes(temp.File("song"), new byte[1000]);
        server.Fail("*", Trouble.Slow);
        var time = Stopwatch.StartNew();
        var requests = Enumerable.Range(0, 20).Select(_ => WebRequest.Get(server.Url("/song"))).ToList();
        Assert.All(requests, request => Assert.Equal(1000, Finish(request).Bytes.Length));
        Assert.True(time.Elapsed.TotalSeconds < 10, $"took {time.Elapsed}");
    }

    [Fact]
    public void The_test_server_offers_one_lesson_under_many_numbers()
    {
        var data = new DataFolder(temp.Path);
        data.Write("/api/lessons/en-gb/level1.json", """{"lessons":[{"number":1,"url":"/api/1.json"}],"tags":[{"lesson_ids":[1]}]}""");
        data.Write("/api/1.json", """{"path":"/lessons/images/raster/1/1024/"}""");
        data.Write("/lessons/images/raster/1/1024/i.zip", Zip.Pack(("lessons/images/raster/1/1024/a.png", [1, 2])));
        server.Repeat(lesson: 1, times: 40);

        var lessons = Json.Parse(Finish(WebRequest.Get(server.Url("/api/lessons/en-gb/level1.json"))).Text)["lessons"];
        Assert.Equal((41, 2040), (lessons.Count, lessons[40]["number"].AsInt()));
        var lesson = Zip.ReadText(Finish(WebRequest.Get(server.Url(lessons[40]["url"].AsText() + ".zip"))).Bytes)!;
        Assert.Equal("/lessons/images/raster/2040/1024/", Json.Parse(lesson)["path"].AsText());
        var pictures = Finish(WebRequest.Get(server.Url("/lessons/images/raster/2040/1024/i.zip"))).Bytes;
        Assert.Equal("lessons/images/raster/2040/1024/a.png", Zip.Read(pictures).Single().Path);
    }

    static WebRequest Finish(WebRequest request)
    {
        Assert.True(SpinWait.SpinUntil(() => request.IsDone, 10_000), "no end: " + request.Url);
        return request;
    }
}
