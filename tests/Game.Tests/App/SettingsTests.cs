using System.Globalization;

namespace Quendrix.Tests;

public sealed class SettingsTests : GameTest
{
    [Fact]
    public void The_first_start_takes_the_nearest_language_and_remembers_it()
    {
        Installation.Preferences.Delete("language");
        Settings.Forget();
        Localization.InstallLanguages([], false);
        Assert.Equal("gb", Settings.Language);
        Assert.False(Installation.Preferences.Exists("language"));

        InstallLanguages("gb/en-gb", "de/de-de", "at/de-at");
        var before = (CultureInfo.CurrentCulture, CultureInfo.CurrentUICulture);
        try
        {
            CultureInfo.CurrentCulture = CultureInfo.CurrentUICulture = new CultureInfo("de-AT");
            Assert.Equal("at", Settings.Language);
        }
        finally
        {
            (CultureInfo.CurrentCulture, CultureInfo.CurrentUICulture) = before;
        }
        Assert.Equal("at", Installation.Preferences.GetText("language"));

        Settings.Language = "xx";
        Assert.Equal("at", Settings.Language);
        Assert.Contains("Failed to set `xx` as app language.", Warnings);
    }

    [Fact]
    public void A_switch_of_the_language_tells_analytics_and_brings_its_texts()
    {
        InstallLanguages("gb/en-gb", "de/de-de");
        Storage.WriteString("/media/app_files/app_texts.de-de.tsv", "language_short_id\tde\nlanguage_name\tDeutsch\nsoon\tBald\n");
        QuendrixController.mainScript = new SceneObject("Main").Add<Main>();
        Settings.switchToLanguage("de", true);
        Settings.switchToLanguage("de", true);
        Assert.Equal(("Deutsch", "Bald"), (Localization.Translate("language_name"), QuendrixController.soonStr));
        var change = Assert.Single(Events, e => e.Name == "languageChanged").Properties;
        Assert.Equal(("gb", "de"), (change["oldLanguage"], change["newLanguage"]));
    }

    [Theory]
    [InlineData("7", 1, "7")]
    [InlineData("x", 1, "1")]
    [InlineData("4", 4, "4")]
    public void A_level_that_is_out_of_order_reads_as_1(string stored, int level, string storedAfter)
    {
        Installation.Preferences.SetText("level", stored);
        Assert.Equal(level, Settings.Level);
        Assert.Equal(storedAfter, Installation.Preferences.GetText("level"));
    }

    [Fact]
    public void The_difficulty_follows_from_the_age_until_it_is_chosen()
    {
        // The file that ships with the game: up to 5, 7, 9 and 12 years.
        Assert.Equal([0, 0, 1, 3, 3], new[] { 0, 5, 6, 12, 13 }.Select(Settings.GetLevelOfDifficultyFromAge));
        Settings.UserAgeString = "8+";
        Settings.Forget();
        Assert.Equal((8, 2), (Settings.UserAge, Settings.LevelOfDifficulty));
        Settings.UserAgeString = "";
        Assert.Equal((0, 2), (Settings.UserAge, Settings.LevelOfDifficulty));

        Settings.LevelOfDifficulty = 9;
        Assert.Equal((3, false), (Settings.LevelOfDifficulty, Settings.IsUniversalLevel));
        Settings.DeveloperMode = true;
        Assert.Equal((4, true), (Settings.LevelOfDifficulty, Settings.IsUniversalLevel));
        Assert.Equal(4, Settings.GetLevelOfDifficultyFromAge(13));
        Installation.Preferences.SetText("level_diff", "-2");
        Assert.Equal(0, Settings.LevelOfDifficulty);
    }

    /// <param name="display">The display's width.</param>
    /// <param name="memory">In megabytes, like the room on the disk; -1 is unknown.</param>
    /// <param name="upload">In milliseconds, for 1024 × 1024 pixels.</param>
    [Theory]
    [InlineData(1080, 3000, 9000, 20, 1024)]
    [InlineData(1920, 3000, -1, 0, 1536)]
    [InlineData(1920, 3000, 9000, 31, 1024)]
    [InlineData(1080, 3000, 9000, 31, 768)]
    [InlineData(1080, 440, 9000, 20, 768)]
    [InlineData(1080, 440, 10, 31, 768)]
    [InlineData(800, 3000, 63, 20, 640)]
    [InlineData(700, 3000, 63, 20, 640)]
    [InlineData(300, 100, 10, 9000, 320)]
    public void Pictures_are_as_large_as_the_display_needs_and_one_step_smaller_on_a_weak_or_full_computer(
        int display, int memory, long room, float upload, int width) =>
        Assert.Equal(width, Settings.WidthFor(display, memory, room < 0 ? room : room << 20, upload));

    [Fact]
    public void Values_read_as_what_was_stored()
    {
        Settings.UserNotifyMinute = 1230;
        Assert.Equal(20, Settings.UserNotifyHour);
        Settings.UserNotifyMinute = 1231;
        Assert.Equal(21, Settings.UserNotifyHour);
        Settings.UserNotifyHour = Settings.UserNotifyTimeSetToNever;
        Assert.Equal(-2, Settings.UserNotifyMinute);

        // The largest number that fits was in January 2038.
        foreach (long time in new long[] { -1, 0, 1_800_000_000, 2_147_483_647, 2_147_483_648, 4_000_000_000 })
            Assert.Equal(time, Settings.WelcomeShownTimeSecUtc = time);

        Settings.SessionKey = "a1";
        Settings.ApiServer = Settings.ApiServerEnum.Staging;
        Assert.Null(Settings.SessionKey);
        Settings.ApiServer = Settings.ApiServerEnum.Production;
        Assert.Equal("a1", Settings.SessionKey);
        Settings.SessionKey = null;
        Assert.False(Installation.Preferences.Exists("session-key"));

        Installation.Preferences.SetInt(Settings.TeacherMode, 2);
        Assert.False(Settings.HasFlag(Settings.TeacherMode));
        Assert.Equal("UNKNOWN", Settings.BibleTranslation);
    }

    [Theory]
    [InlineData("", "", false, false, false)]
    [InlineData("3.0.0", "3.0.0", true, false, true)]
    [InlineData("2.9.9", "3.0.1", false, true, false)]
    [InlineData("3.1.0", "4.0.0", true, true, false)]
    public void Tells_when_another_version_is_wanted(string mustUpdate, string current, bool must, bool may, bool isNotOut)
    {
        var data = new Json { ["must_update_app_ver"] = mustUpdate, ["current_app_ver"] = current };
        Features.Init(new Json { ["data"] = data }.ToString());
        Assert.Equal((must, may), (Settings.isMustUpdate(), Settings.isMayUpdate()));
        if (current != "") Assert.Equal(isNotOut, Settings.isVerLessonNotify("3.0.1"));
        Assert.False(Settings.isVerLessonNotify(""));
    }

    [Fact]
    public void A_packed_value_is_found_by_its_whole_key_only()
    {
        Settings.IntValueForKey("y7", "11_en", 5);
        Assert.Equal(-1, Settings.IntValueForKey("y7", "1_en", -1));
        Settings.StringValueForKey("y7", "1_en", "x");
        Settings.StringValueForKey("y7", "2_en", "");
        Settings.IntValueForKey("y7", "11_en", 6);
        Assert.Equal("1_en==x;;2_en==;;11_en==6;;", Installation.Preferences.GetText("y7"));
        Assert.Equal([0, -1, 6], new[] { "1_en", "2_en", "11_en" }.Select(key => Settings.IntValueForKey("y7", key, -1)));
        Assert.Equal("", Settings.StringValueForKey("y7", "2_en", null));
    }

    [Fact]
    public void Remembers_viewed_lessons_and_their_versions_by_language()
    {
        Installation.Preferences.SetText("lessons-viewed", "5-gb;x;0-gb;4-de");
        Assert.False(Settings.IsLessonPreviouslyViewed(4));
        Settings.SetLessonAsPreviouslyViewed(4);
        Settings.SetLessonAsPreviouslyViewed(4);
        Assert.Equal("5-gb;4-de;4-gb", Installation.Preferences.GetText("lessons-viewed"));
        Assert.True(Settings.IsLessonPreviouslyViewed(4));

        var lesson = new Lesson { number = 3 };
        Assert.Null(Settings.SavedVersionForLesson(lesson));
        Settings.SaveVersionForLesson(13, "gb", "4.0.0");
        Assert.Equal("1.1.1", Settings.SavedVersionForLesson(lesson)!.ToString());
        Settings.SaveVersionForLesson(3, "gb", "1.2.0");
        Settings.SaveVersionForLesson(3, "gb", "1.3.0");
        Assert.Equal("1.3.0", Settings.SavedVersionForLesson(lesson)!.ToString());
        Assert.Equal("13-gb:4.0.0;3-gb:1.3.0", Installation.Preferences.GetText("saved-lesson-versions"));
    }

    [Fact]
    public void Lists_of_the_first_versions_become_files()
    {
        Installation.Preferences.SetText("assets-downloaded-for", "5-gb;7-xx;x;;9-gb");
        // A folder in its place: the list can't be saved, and must not be lost.
        Storage.WriteString("/results/common/gb/AssetsDownloadedList.bytes/x", "");
        Settings.MigrateLessonAssetsDownloaded();
        Assert.True(Installation.Preferences.Exists("assets-downloaded-for"));

        Installation.Data.Delete("/results/common/gb");
        Settings.MigrateLessonAssetsDownloaded();
        Assert.False(Installation.Preferences.Exists("assets-downloaded-for"));
        Assert.Equal(["/results/common/gb/AssetsDownloadedList.bytes"], Installation.Data.List("/results/common"));
    }

    [Fact]
    public void A_refused_file_is_asked_for_again_only_in_another_version()
    {
        Settings.SetHttpErrorForAsset("/a.zip", 5, "404");
        Assert.Equal((true, false), (Settings.IsHttpErrorForAsset("/a.zip", 5), Settings.IsHttpErrorForAsset("/a.zip", 6)));
        Settings.SetHttpErrorForAsset("/a.zip", 6, "404");
        Assert.Equal((false, true), (Settings.IsHttpErrorForAsset("/a.zip", 5), Settings.IsHttpErrorForAsset("/a.zip", 6)));
        Settings.SetHttpErrorForAsset("/a.zip", 6, null);
        Assert.False(Settings.IsHttpErrorForAsset("/a.zip", 6));
    }

    /// <param name="codes">Each as "short/full".</param>
    internal static void InstallLanguages(params string[] codes) => Localization.InstallLanguages(
        [.. codes.Select(c => c.Split('/'))
            .Select(c => new Language(c[1], c[0], c[0], $"flag-{c[1]}.png?0", c[0], Language.Availability.Normal))], false);
}
