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

    [Fact]
    public void Who_first_looks_at_other_lessons_is_still_shown_the_first()
    {
        StartGame();
        Seconds(1);
        HomeScene.Instance.ScrollToLessonIconByLessId(9, isAnimated: false);
        Seconds(25);
        HomeScene.Instance.ScrollToLessonIconByLessId(1, isAnimated: false);
        Until(() => HandHelper.isAnimation, 7);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_has_only_looked_at_the_stickers_is_shown_the_first_lesson_unless_busy(bool asksForPrice)
    {
        Begin(MainEdition);
        HomeScene.Instance.ScrollToLessonIconByLessId(801, isAnimated: false);
        foreach (int _ in Main.FollowLink(["#///801/"])) Frames(1);
        Until(() => OpenLesson == 801);
        Seconds(2);
        QuendrixController._LessonNavigation!.GoHome();
        Until(() => !HomeScene.IsHidden);
        if (asksForPrice)
        {
            float place = List.Position;
            Tap("Lesson 7", then: 30 * 60);
            Assert.True(MessageBox.IsPanelOpen);
            Key("Escape");
            Seconds(15);
            MoveTo(new(100, 480));
            Seconds(15);
            Assert.Equal(place, List.Position);
            // A mouse at rest trembles.
            EachFrame = () => DeviceInput.PointerMoved(new(DeviceInput.Position.X == 100 ? 101 : 100, 480));
        }
        Until(() => HandHelper.isAnimation, 12);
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
