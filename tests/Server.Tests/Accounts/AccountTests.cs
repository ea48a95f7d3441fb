using Quendrix.Models;
using Quendrix.Scenes;
using Quendrix.Testing;

namespace Quendrix.Tests;

public sealed class AccountTests : DownloadTest
{
    /// <summary>Returns the error code, or 0.</summary>
    static int Await(Action<Backend.VoidCallback, Backend.ErrorCallback> call)
    {
        int? code = null;
        call(() => code = 0, (error, _) => code = error);
        Until(() => code is not null);
        return code!.Value;
    }

    int Calls(string path) => Server.Requests.Count(request => request.Path == path);

    [Fact]
    public void A_session_carries_account_token_and_attachment_and_is_renewed_when_it_expires()
    {
        var account = Account.Current;
        (account.age, account.email) = (7, "ann@example.org");
        Assert.Equal(0, Await(account.Synchronize));
        Until(() => Settings.BackendEmailToken is not null);
        string firstKey = account.SessionKey!, token = Settings.BackendEmailToken!;

        Server.Accounts.MarkEmailed(token);
        account.CheckEmailReceived(_ => { });
        Until(() => Settings.BackendEmailReceived == 1);
        bool? isSent = null;
        account.SendAttachment([1, 2, 3], "picture.png", isImage: true, callback: answer => isSent = answer);
        Until(() => isSent is not null);
        Assert.Equal([1, 2, 3], Assert.Single(Server.Reports.All(ReportService.Attachment)).File);

        Server.Accounts.EndAllSessions();
        account.age = 8;
        Assert.Equal(0, Await(account.Synchronize));
        Assert.Equal((1, 2), (Calls("/api/account/create"), Calls("/api/account/update")));
        Assert.Equal(8, Server.Database.Value<long>("select age from accounts where id = $1", Settings.BackendAccountId));
        Assert.DoesNotContain(Lines, line => ((string[])[firstKey, account.SessionKey!, token, account.email]).Any(line.Text.Contains));
        Until(() => Settings.BackendEmailToken != token);
        Assert.Equal(0, Await(account.LogOut));
        Assert.Null(account.SessionKey);
    }

    [Theory]
    [InlineData("/api/session/start", "", 90, 1)]
    [InlineData("/api/session/start", """{"account":{"id":1}}""", 92, 1)]
    [InlineData("/api/account/create", "<html>", 91, 1)]
    [InlineData("/api/account/create", """{"account":{}}""", 91, 1)]
    [InlineData("/api/account/create", """{"error_code":25}""", 25, 1)]
    [InlineData("/api/account/create", """{"error_message":"No"}""", 99, 1)]
    [InlineData("/api/account/create", """{"error_code":11}""", 11, 2)]
    public void A_bad_reply_is_a_failure_and_only_a_session_error_is_tried_again(string path, string reply, int code, int calls)
    {
        if (path != "/api/session/start") Await(Account.Current.LogIn);
        Server.Reply(path, _ => reply);
        Assert.Equal((code, calls, 0), (Await(Account.Current.Synchronize), Calls(path), Settings.BackendAccountId));
    }

    [Fact]
    public void The_account_page_stores_only_known_and_sound_values()
    {
        AccountScene.ParseJavascript("language=..%2F..&age=old&email=a%2Bb%40example.org&user_pass=1&broken");
        Assert.Equal("/account.html?lang=gb&email=a%2Bb%40example.org", AccountScene.AddressOf("account.html"));
        Assert.Equal("a+b@example.org", Installation.Preferences.GetText("email-results-to"));
        Assert.False(Installation.Preferences.Exists("user_pass"));
    }
}
