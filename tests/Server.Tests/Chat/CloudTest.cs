using System.Diagnostics;
using System.Threading;
using Quendrix.Cloud;
using Quendrix.Testing;

namespace Quendrix.Tests;

/// <summary>A developer's game with the chat switched on, and a server with the public room "stories".</summary>
public abstract class CloudTest : PlayedTask
{
    protected const string Email = "ann@example.org", Password = "lambs and doves";

    readonly string folder = Directory.CreateTempSubdirectory("quendrix-cloud-").FullName;
    readonly List<CloudClient> others = [];

    protected CloudTest()
    {
        StartServer(port: 0);
        Open($$"""{ "edition": "main", "packageId": "quendrix.debug", "hosts": { "cloud": "{{Server.Host}}" } }""");
        Settings.LevelOfDifficulty = 1;
        Settings.SetFlag(Settings.EnableChat, true);
    }

    protected ContentServer Server { get; private set; } = null!;
    protected List<string> VerificationLinks { get; } = [];

    protected void StartServer(int port)
    {
        var school = Json.Parse("""{ "rooms": { "stories": { "title": "Bible stories", "description": "Which story do you like best?" } } }""");
        Server = new(folder, port, Path.Combine(folder, "server.sqlite"), school);
        Server.Cloud.Accounts.SendLink = VerificationLinks.Add;
    }

    /// <summary>Runs frames until the condition holds. Event streams take real time, during which the game's clock nearly stands.</summary>
    protected static void Await(Func<bool> condition,
        [System.Runtime.CompilerServices.CallerArgumentExpression(nameof(condition))] string what = "")
    {
        for (var watch = Stopwatch.StartNew(); !condition(); Thread.Sleep(5))
        {
            Assert.True(watch.Elapsed.TotalSeconds < 60, $"Not in time: {what}");
            Frames(1, 0.005f);
        }
        Frames(1);
    }

    protected static T Answer<T>(Action<Action<T>> ask)
    {
        var answers = new List<T>();
        ask(answers.Add);
        Await(() => answers is not []);
        return answers.Single();
    }

    /// <summary>Somebody on another device, signed in and with a record.</summary>
    protected CloudClient OtherUser(string name)
    {
        var client = new CloudClient(Server.Host);
        others.Add(client);
        string id = Answer<AuthResult>(client.SignInAnonymously).User!.UserId;
        Assert.True(Write(client, "users/" + id, new() { ["name"] = name, ["type"] = 1 }));
        return client;
    }

    protected static bool Write(ICloudTree client, string path, Json value) =>
        Answer<bool>(done => client.Update("", new() { [path] = value }, done));

    protected static Json Message(string from, string text, long time = 0) =>
        new() { ["from"] = from, ["text"] = text, ["created_at"] = time = time > 0 ? time : DateTime.UtcNow.Ticks, ["updated_at"] = time };

    /// <summary>Starts the game as a user who has signed in at an earlier start, and has joined the room.</summary>
    protected void StartSignedIn()
    {
        string id = Answer<AuthResult>(done => CloudClient.Default!.CreateUser(Email, Password, done)).User!.UserId;
        Server.Cloud.Write([($"users/{id}/name", "Ann"), ($"users/{id}/groups/stories", 0)]);
        StartGame();
        Await(() => DBChat.currentUser is not null);
    }

    public override void Dispose()
    {
        foreach (var client in others) client.Dispose();
        CloudClient.DisposeDefault();
        base.Dispose();
        Server.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
