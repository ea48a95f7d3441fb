namespace Quendrix.Tests;

public class HomeHandTests : HomeTest
{
    [Fact]
    public void The_hand_shows_a_new_child_the_first_lesson_without_opening_it_and_then_rests()
    {
        StartGame();
        Until(() => HandHelper.isAnimation, 7);
        Seconds(40);
        Assert.Equal((null, false), (OpenLesson, HandHelper.isAnimation));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_has_only_looked_at_the_stickers_is_still_shown_the_first_lesson(bool brushesScreen)
    {
        StartGame();
        HomeScene.Instance.ScrollToLessonIconByLessId(802, isAnimated: false);
        foreach (int _ in Main.FollowLink(["#///802/"])) Frames(1);
        Until(() => OpenLesson == 802);
        Seconds(2);
        QuendrixController._LessonNavigation!.GoHome();
        Until(() => !HomeScene.IsHidden);
        if (brushesScreen) Tap(new Vec2(10, Screen.Height / 2));
        Until(() => HandHelper.isAnimation, brushesScreen ? 30 : 10);
    }

    [Fact]
    public void In_demo_mode_the_hand_opens_the_lesson()
    {
        Settings.SetFlag(Settings.DemoMode, true);
        StartGame();
        Until(() => OpenLesson == 1);
    }

    [Fact]
    public void The_automatic_test_passes_over_done_and_given_up_lessons()
    {
        StartGame();
        Seconds(1);
        Finish(1);
        AutoTest.SwitchAutoTest(true);
        AutoTest.notDoneLessonAutoTestList[2] = [];
        AutoTest.tryCountListOfAutoTest[2] = AutoTest.tryCount;
        Until(() => OpenLesson is not null);
        Assert.Equal(4, OpenLesson);
    }

    [Theory]
    [InlineData(PartnerEdition, 1)]
    [InlineData(MainEdition, 2)]
    public void With_nothing_left_to_play_the_automatic_test_goes_through_the_languages_and_ends(string edition, int languages)
    {
        Open(edition);
        StartGame();
        Installation.Preferences.SetInt(LangSelectionScene.ConfirmedKey, 1);
        Catalogue([[1]], (_, entry) => entry["published"] = false);
        Localization.UpdateLangugesJson("""
            {"languages":[
              {"name":"en","localized_full_name":"English","locales":[{"name":"en-gb","client_short_name":"gb"}]},
              {"name":"de","localized_full_name":"Deutsch","locales":[{"name":"de-de"}]}]}
            """, false);
        AutoTest.SwitchAutoTest(true);
        Until(() => !Settings.isAutoTest, 60);
        Assert.Equal((languages - 1, false), (Events.Count(e => e.Name == "languageChanged"), HomeScene.IsHidden));
    }
}
