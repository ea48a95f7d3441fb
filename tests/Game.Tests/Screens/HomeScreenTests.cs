namespace Quendrix.Tests;

/// <summary>What stands around the lessons: the search, the arrows, the bar, and what the game offers there by itself.</summary>
public class HomeScreenTests : HomeTest
{
    [Fact]
    public void The_search_leads_to_the_icon_and_not_past_its_lock()
    {
        Begin(MainEdition);
        Catalogue([[.. Enumerable.Range(11, 40), 3]]);
        Tap("ListSearch");
        Type("zzz");
        Frames(5);
        Assert.True(Sees("Nothing found"));
        Key("Escape");
        Frames(5);
        Tap("ListSearch");
        Type("jESUS");
        Frames(5);
        Assert.False(Sees("Found 11"));
        Tap("Found 3");
        Assert.Equal((true, null), (Sees("Lesson 3"), OpenLesson));
    }

    [Theory]
    [InlineData("Noah's ark", "Noah’s ark Genesis 6", true)]
    [InlineData("noahs", "Noah’s ark Genesis 6", true)]
    [InlineData("6:  ark", "Noah’s ark Genesis 6", true)]
    [InlineData("noah whale", "Noah’s ark Genesis 6", false)]
    [InlineData("MOISE sauve", "Moïse est sauvé Exode 2", true)]
    [InlineData("dieu l´a dit \uD83D", "Dieu l’a dit", true)]
    [InlineData("की", "का", false)]
    public void A_search_finds_all_its_words_in_any_order_and_spelling(string typed, string text, bool isFound) =>
        Assert.Equal(isFound, SearchWords.Finds(typed, text));

    [Fact]
    public void The_arrows_go_from_group_to_group_and_the_bar_and_the_selector_answer()
    {
        Begin(MainEdition);
        Catalogue([[1, 2, 3], [11, 12, 13, 14, 15], [21, 22, 23]],
            (number, entry) => entry["tags"] = Json.Parse(number == 2 ? """["level-0"]""" : "[]"));
        Tap("GroupAfter", then: 60);
        Assert.Equal((false, true), (Sees("Lesson 1"), Sees("Lesson 11")));
        Tap("GroupBefore", then: 60);
        Assert.True(Sees("Lesson 2"));
        TapAtOnce(At("Level 2"));
        TapAtOnce(At("Level 1"));
        Tap("ChooseLevel");
        Assert.Equal((1, false), (Settings.LevelOfDifficulty, Sees("Lesson 2")));
        Tap("Achievement", then: 60);
        Assert.True(Sees("Your badges"));
    }

    [Theory]
    [InlineData(MainEdition)]
    [InlineData(PartnerEdition)]
    public void The_first_start_leads_to_a_new_lesson_and_others_to_the_next_one(string edition)
    {
        const int New = 30;
        Begin(edition);
        Settings.SetFlag(Settings.UnlockAllLessons, true);
        Catalogue([[1, 2, 3, .. Enumerable.Range(11, 25)]], (number, entry) => entry["price"] = number == New ? 100 : 0);
        Assert.False(Lesson.GetLessonByNumber(New)!.HasArrived);
        Lesson.previouslyPublishedList.Remove(New);
        Lesson.SavePreviouslyPublishedList();
        List.Position = 0;
        Restart();
        Seconds(1.3);
        Assert.True(Bounces());
        Seconds(1);
        Assert.Equal((true, false), (List.IsInSight(List.PlaceOf(New)!), Bounces()));
        Shot("new-lesson");

        Restart();
        Assert.True(List.IsInSight(List.PlaceOf(New)!));
        Seconds(2);
        Assert.Equal((true, false), (List.IsInSight(List.Next!), List.IsInSight(List.PlaceOf(New)!)));
        Assert.True(Lesson.GetLessonByNumber(New)!.IsNew);
        Icon(New);
        Assert.True(Bounces());

        static bool Bounces() => List.IconOf(Lesson.GetLessonByNumber(New)!)!.Object.HasTweens();
    }

    [Fact]
    public void After_a_change_of_level_the_path_goes_on_to_the_next_new_lesson()
    {
        Begin(PartnerEdition);
        Settings.LevelOfDifficulty = 0;
        Finish(1);
        Assert.Equal(2, List.Next!.Lesson.number);
        Settings.LevelOfDifficulty = 1;
        HomeScene.RefreshIconsUponLevelChanged();
        Assert.Equal((false, 2), (LessonResult.IsDoneOrEmpty(1), List.Next!.Lesson.number));
        Finish(2);
        Assert.Equal(4, List.Next!.Lesson.number);
    }

    /// <param name="isOldList">An earlier version noted only the lessons of the child's level.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void After_a_change_of_level_only_lessons_that_came_since_are_new(bool isOldList)
    {
        const int First = 11, Second = 12, Added = 13;
        Begin(MainEdition);
        Settings.LevelOfDifficulty = 0;
        Catalogue([[1, First, Second]], AddLevels);
        if (isOldList)
        {
            Lesson.previouslyPublishedList.Remove(Second);
            Lesson.SavePreviouslyPublishedList();
        }
        Restart();
        Seconds(1);
        Catalogue([[1, First, Second, Added]], AddLevels);
        Assert.Equal([Added], New());

        Tap("Level 1");
        Tap("ChooseLevel");
        Assert.True(Sees("Lesson 12") && !Sees("Lesson 11"));
        Assert.Equal([Added], New());

        static void AddLevels(int number, Json entry) =>
            entry["tags"] = Json.Parse(number switch { First => """["level-0"]""", Second => """["level-1"]""", _ => "[]" });
        static IEnumerable<int> New() => List.New.Select(place => place.Lesson.number);
    }

    [Fact]
    public void A_newer_game_is_offered_once_a_run()
    {
        Begin(MainEdition);
        Features.currentVersionString = "99.0.0";
        foreach (bool isFirst in (bool[])[true, false])
        {
            HomeScene.TestForAppUpdate("");
            Seconds(1);
            Assert.Equal(isFirst, Sees("newer version"));
            if (isFirst) Tap("OK");
        }
    }

    [Fact]
    public void The_daily_gift_pays_once()
    {
        Begin(PartnerEdition);
        Game.ShowWelcomeIfNeeded(afterTap: false, forceShow: true, isDelay: false, null);
        Until("Gift");
        Seconds(2);
        Tap("Gift");
        Tap("Gift");
        Until(() => !HomeScene.IsHidden);
        Assert.True(Settings.WelcomeRewardAcceptedTimeSecUtc > 0);
        Restart();
        Assert.Equal(Features.welcomeback_reward, Scores.TotalAdditionalScores);
    }
}
