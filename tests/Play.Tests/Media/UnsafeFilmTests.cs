using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using Quendrix.Testing;

namespace Quendrix.Tests;

/// <summary>Whoever controls the network must not choose the film that a child sees.</summary>
public sealed class UnsafeFilmTests : PlayedTask
{
    const int Film = 66;

    [Theory, InlineData(true), InlineData(false)]
    public void A_film_needs_a_server_that_proves_who_it_is(bool isEncrypted)
    {
        NeedsFfmpeg();
        using var key = RSA.Create(2048);
        using var unsigned = new CertificateRequest("CN=127.0.0.1", key, HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1)
            .CreateSelfSigned(DateTimeOffset.Now.AddDays(-1), DateTimeOffset.Now.AddDays(1));
        using var server = new ContentServer(Path.Combine(AppContext.BaseDirectory, "assets", "Preloaded"), certificate: isEncrypted ? unsigned : null);
        Open($$"""{ "hosts": { "production": ["127.0.0.1:{{server.Port}}"] } }""");
        StartGame();
        string film = Assert.Single(Installation.Data.List("/lessons").Where(file => file.EndsWith("two-by-two.mp4")).Take(1));
        foreach (string file in Installation.Data.List("/lessons").Where(file => file.EndsWith("two-by-two.mp4"))) Storage.DeleteFile(file);
        if (!isEncrypted) ChangeTask(Film, task => task["video_url"] = server.Url(film).Replace("127.0.0.1", "films.example"));

        OpenTask(Film);
        Assert.True(Sees(Localization.Translate("VideoCannotPlay")));
        Assert.Empty(server.Requests);
        TapForward();
        WaitForTask(67);
    }
}
