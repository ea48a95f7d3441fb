using Quendrix.Testing;

namespace Quendrix.Tests;

public sealed class AppTextsDownloadTests : DownloadTest
{
    const string Announced =
        """{"languages_ts":"1","app_files_path":"/media/app_files/","app_files":[{"file":"app_texts.any.tsv","ts":8},{"file":"app_texts.en-gb.tsv","ts":9}]}""";

    // Servers that fail tend to answer something short.
    static string Table(string greeting, string language = "gb") =>
        $"language_short_id\t{language}\nGreeting\t{greeting}\nInputFeedBack\ta\nTaskHasChanged\tb\nFill\t{new string('x', 1000)}\n";

    [Fact]
    public void Newer_texts_replace_the_old_ones_once()
    {
        Offer("/media/app_files/app_texts.any.tsv", Table("Hello all"));
        Offer("/media/app_files/app_texts.en-gb.tsv", Table("Hello"));
        Features.Init(Announced);
        int calls = 0;
        Localization.RefreshAppTextsFileMaybe("gb", () => calls++);
        Localization.RefreshAppTextsFileMaybe("gb", () => calls++);
        Assert.Equal(1, calls);
        UntilReally(() => calls == 2);
        Assert.Equal("Hello all", Localization.Translate("Greeting"));
        // What the new tables lack comes from the built-in ones, and what they have does not.
        Assert.NotEqual("CheckNetworkHint", Localization.Translate("CheckNetworkHint"));
        Assert.Equal("b", Localization.Translate("TaskHasChanged"));
        int requests = Server.Requests.Count;
        Localization.RefreshAppTextsFileMaybe("gb", () => calls++);
        Assert.Equal((3, requests), (calls, Server.Requests.Count));
    }

    [Fact]
    public void Cancelled_texts_can_be_asked_for_again()
    {
        Features.Init(Announced);
        Server.Fail("*", Trouble.Silence);
        Localization.RefreshAppTextsFileMaybe("gb", () => { });
        Frames(1);
        Assert.True(Localization.refreshInProgress);
        DownloadLessonAssetsController.CancelAllDownloads(systemOnly: false);
        Assert.False(Localization.refreshInProgress);
    }

    [Fact]
    public void Missing_flags_are_fetched_and_one_that_cannot_be_had_is_asked_for_again()
    {
        const string languages = """
            {"languages":[{"name":"en","locales":[{"name":"en-gb","client_short_name":"gb","flag":"flag-en-gb.png","flag_ts":7}]},
              {"name":"it","locales":[{"name":"it-it","flag":"flag-it-it.png","flag_ts":7}]}]}
            """;
        Offer("/lessons/flags/1024/flag-en-gb.png", "a flag");
        bool came = false;
        Localization.FlagsCame += Note;
        Localization.UpdateLangugesJson(languages, true);
        UntilReally(() => came);
        Assert.Equal("a flag", Storage.ReadString("/lessons/flags/1024/flag-en-gb.png"));
        Assert.Equal("", Installation.Preferences.GetText("flags_file_names"));

        came = false;
        Offer("/lessons/flags/1024/flag-it-it.png", "another");
        Localization.UpdateLangugesJson(languages, true);
        UntilReally(() => came);
        Localization.FlagsCame -= Note;
        Assert.Equal("flag-en-gb.png?7;flag-it-it.png?7;", Installation.Preferences.GetText("flags_file_names"));

        void Note() => came = true;
    }

    [Fact]
    public void Each_language_gets_its_own_table_and_the_current_one_keeps_its_texts()
    {
        Localization.UpdateLangugesJson("""
            {"languages":[{"name":"gb","locales":[{"name":"en-gb"}]},{"name":"de","locales":[{"name":"de-de"}]},
              {"name":"it","locales":[{"name":"it-it"}]}]}
            """, false);
        Offer("/media/app_files/app_texts.en-gb.tsv", Table("Hello"));
        Offer("/media/app_files/app_texts.de-de.tsv", Table("Hallo", "de"));
        Offer("/media/app_files/app_texts.it-it.tsv", Table("Ciao", "it"));
        Settings.Language = "gb";
        Features.Init(Announced);

        // The feature file was read in English. Then German is chosen, and a link asks for Italian.
        Settings.Language = "de";
        foreach (string language in (string[])["de", "it"])
        {
            bool isOver = false;
            Localization.RefreshAppTextsFileMaybe(language, () => isOver = true);
            UntilReally(() => isOver);
        }
        Assert.Equal(("Hallo", "Ciao"), (Localization.Translate("Greeting"), Localization.Translate("Greeting", "it")));
    }
}
