namespace Quendrix.Tests;

public sealed class LocalizationTests : GameTest
{
    const string Common = "/media/app_files/app_texts.any.tsv", British = "/media/app_files/app_texts.en-gb.tsv";

    [Fact]
    public void Reads_languages_with_their_names_flags_and_needs()
    {
        Assert.True(Localization.UpdateLangugesJson("""
            {"languages":[
              {"name":"en","localized_full_name":"English","full_name":"English","locales":[
                {"name":"en-gb","client_short_name":"gb","flag":"flag-en-gb.png","flag_ts":7},
                {"name":"x","client_name":"en-us","flag_name":"English (US)","need_volunteers":"all"}]},
              {"name":"hi","localized_full_name":"Hindi","locales":[{"name":"hi-in","dev_only":true}]},
              {"name":"none"}]}
            """, false));
        Assert.Equal(["gb", "en"], Localization.GetAvailableLangShortCodes());
        Assert.Equal(("en-us", "en", "gb"), (Localization.ToFullCode("en"), Localization.ToShortCode("en-us"), Localization.ToShortCode("xx")));
        Assert.Equal(("flag-en-gb.png", "flag-hi-in.png"), (Localization.htFlagsFileNames["gb"], Localization.htFlagsFileNames["hi"]));
        Assert.Equal(["flag-en-gb.png?7"], Localization.flagsToFetch);
        Settings.Language = "en";
        Assert.Equal(Language.NeedVolunteers.All, Localization.NeedVolunteers);

        Assert.False(Localization.IsLanguageAcceptable("hi"));
        Settings.DeveloperMode = true;
        Assert.True(Localization.IsLanguageAcceptable("hi"));
        Settings.DeveloperMode = false;

        foreach (var broken in new[] { "", "[]", "{}", "{\"languages\":", "{\"languages\":[]}" })
            Assert.False(Localization.UpdateLangugesJson(broken, false));
        Assert.Equal(["gb", "en"], Localization.GetAvailableLangShortCodes());
    }

    [Fact]
    public void A_fetched_list_without_the_language_in_use_leaves_it_until_the_next_start()
    {
        SettingsTests.InstallLanguages("gb/en-gb", "es/es-es", "de/de-de");
        Settings.Language = "es";
        const string english = """{"languages":[{"name":"en","locales":[{"name":"en-gb","client_short_name":"gb"}]}]}""";
        Assert.True(Localization.UpdateLangugesJson(english, true));
        Assert.Equal(["gb", "es"], Localization.GetAvailableLangShortCodes());
        Assert.Equal("es-es", Settings.LanguageFullCode);

        Assert.True(Localization.UpdateLangugesJson(english, false));
        Assert.Equal(["gb"], Localization.GetAvailableLangShortCodes());
    }

    [Fact]
    public void Reads_tables_with_comments_lists_tags_and_repeated_keys()
    {
        Storage.WriteString(Common, "language_short_id\tgb\tde\r\n-%note\r\n\r\nhello%a%b\tHello\tHallo\r\nhello\tAgain\tNochmal\r\n"
            + "InfoLessonsText\tOne\tEins\r\nInfoLessonsText\tTwo\tZwei\r\nonly\t\tDeutsch\r\npn_0\ta\tb\r\npn_1\ta\tb\r\npn_3\ta\tb\r\n");
        Storage.WriteString(British, "language_short_id\tgb\nhello\tLater\nlines\tone\\ntwo\textra cell\n");
        Assert.True(Localization.Init("", ""));
        Assert.Equal(("Hello", "Hallo", "a"),
            (Localization.Translate("hello"), Localization.Translate("hello", "de"), Localization.GetTagForKey("hello")));
        Assert.Equal(("gb", "one\ntwo"), (Localization.Translate("language_short_id"), Localization.Translate("lines")));
        Assert.Equal(["One", "Two"], Localization.ArrayTranslate("InfoLessonsText"));
        Assert.Equal(2, Localization.GetKeyCount("pn_"));
    }

    [Fact]
    public void A_key_without_a_text_shows_itself_and_is_reported_once()
    {
        Assert.Equal("no_such_key", Localization.Translate("no_such_key"));
        Assert.Equal(["no_such_key"], Localization.ArrayTranslate("no_such_key"));
        Assert.Equal("no_such_key", Assert.Single(Events, e => e.Name == "warning").Properties["key"]);
        Assert.Equal("English", Localization.Translate("language_name", "xx"));
    }

    [Fact]
    public void A_text_of_the_common_table_is_missing_in_no_language()
    {
        Storage.WriteString(Common, "language_short_id\tgb\nname\tNoah\n");
        Storage.WriteString(British, "language_short_id\tgb\tfr\nhello\tHello\tBonjour\n");
        Localization.Init("", "");
        Assert.Equal(("Noah", "Bonjour"), (Localization.Translate("name", "fr"), Localization.Translate("hello", "fr")));
        Assert.Empty(Events);
    }

    [Fact]
    public void A_broken_copy_gives_way_to_the_built_in_texts()
    {
        Storage.WriteString(British, "language_short_id\tgb\nlanguage_name\tBroken\nshort row");
        Installation.Preferences.SetText("app_texts.en-gb_ts", "5");
        Localization.SafeInit("gb", "", 0);
        Assert.Equal("English", Localization.Translate("language_name"));
        Assert.False(Storage.FileExists(British));
        Assert.Equal("0", Installation.Preferences.GetText("app_texts.en-gb_ts"));
    }

    [Fact]
    public void New_texts_from_the_server_are_checked_and_stored()
    {
        Localization.ParseAppTextsFileNameFromJson(Json.Parse("""
            {"languages_ts":"3","app_files_path":"/media/app_files/","app_files":[
              {"file":"app_texts.any.tsv","ts":"8"},{"file":"app_texts.en-gb.tsv","ts":9},{"file":"app_texts.de-de.tsv","ts":10}]}
            """));
        Assert.True(Localization.IsRefreshNeeded("gb"));
        Localization.TakeFetchedTexts("gb", "language_short_id\tgb\n", "url");
        Assert.Equal("FailedGetNewAppTexts", Assert.Single(Events).Properties["key"]);
        Assert.False(Storage.FileExists(British));

        var texts = "language_short_id\tgb\nlanguage_name\tNew English\nInputFeedBack\ta\nTaskHasChanged\tb\n"
            + string.Concat(Enumerable.Repeat("-\tfiller\n", 150));
        Localization.TakeFetchedTexts("gb", texts, "url");
        Assert.Equal(("New English", texts), (Localization.Translate("language_name"), Storage.ReadString(British)));
        Assert.Equal("9", Installation.Preferences.GetText("app_texts.en-gb_ts"));
        Assert.False(Localization.IsRefreshNeeded("gb"));

        // A file that names no table for the language must not leave the last one's behind.
        Localization.ParseAppTextsFileNameFromJson(Json.Parse("""{"app_files_path":"/media/app_files/","app_files":[]}"""));
        Assert.Equal((0, British), (Localization.GetAppTextsFileRemoteTs("gb"), Localization.RemotePath("gb")));
    }

    [Theory]
    [InlineData("en-gb", "", "gb")]
    [InlineData("uk-ua", "x", "ua")]
    [InlineData("pt-br", "", "pt")]
    [InlineData("pt-br", "br", "br")]
    public void Full_codes_have_a_short_one(string fullCode, string shortCode, string expected) =>
        Assert.Equal(expected, Localization.ToClientShortCode(fullCode, shortCode));

    [Theory]
    [InlineData("en-gb", "en-GB")]
    [InlineData("uk-ua", "uk-UA")]
    [InlineData("xx-at", "de-AT")]
    [InlineData("xx-yy", "en-US")]
    public void Dates_have_a_culture_near_the_language(string fullCode, string culture)
    {
        SettingsTests.InstallLanguages("l/" + fullCode);
        Assert.Equal(culture, Localization.GetSpecificCulture("l").Name);
    }
}
