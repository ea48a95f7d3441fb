namespace Quendrix.Tests;

public class OfferRulesTests : PlayedGame
{
    static readonly OfferRules questions = new() { HasPaper = false, IsTimeChosen = true };
    static readonly OfferRules paper = new() { Intro = 100, Congratulations = 1, Magnets = 1, IsTimeChosen = true };

    public static TheoryData<OfferRules, Offer> Cases => new()
    {
        // Lessons on paper.
        { new() { Total = 1 }, Offer.PaperMagnet },
        { new() { Total = 30, Intro = 100 }, Offer.PaperCongratulation },
        { new() { Magnets = 1, Easter = 100 }, Offer.PaperCongratulation },
        { paper with { Regular = 68 }, Offer.PaperInvitation },
        { paper with { Regular = 68, HasWritten = true }, Offer.None },
        { paper with { Regular = 90, Invitations = 1 }, Offer.None },
        { paper with { Regular = 90, Invitations = 1, IsPostponed = true }, Offer.PaperInvitation },
        { paper with { Total = 81, Invitations = 1 }, Offer.PaperInvitation },
        { paper with { Total = 100, Invitations = 5 }, Offer.None },
        { paper with { Total = 100, HasPaper = false }, Offer.None },
        // Questions.
        { questions with { IsTimeChosen = false }, Offer.Reminders },
        { questions with { TasksFinished = 5 }, Offer.None },
        { questions with { TasksFinished = 6 }, Offer.Rating },
        { questions with { TasksFinished = 51, RatingShown = 1 }, Offer.Rating },
        { questions with { TasksFinished = 51, RatingShown = 1, RatingTaken = 1 }, Offer.Sharing },
        { questions with { TasksFinished = 36, RatingShown = 1, SharingShown = 1 }, Offer.Sharing },
        { questions with { TasksFinished = 36, RatingShown = 1, SharingShown = 1, SharingTaken = 1 }, Offer.None },
        { questions with { TasksFinished = 121, RatingShown = 2, SharingShown = 2, SharingTaken = 1 }, Offer.Sharing },
        { questions with { TasksFinished = 500, RatingShown = 2, SharingShown = 3 }, Offer.None },
    };

    [Theory]
    [MemberData(nameof(Cases), DisableDiscoveryEnumeration = true)]
    public void What_is_offered_fits_the_family(OfferRules rules, Offer expected) =>
        Assert.Equal(expected, rules.Paper() is not Offer.None and var offer ? offer : rules.Question());

    [Fact]
    public void An_offer_comes_after_some_play_and_not_twice_in_a_row()
    {
        Open("""{"storePage":"https://store.example/game"}""");
        StartGame();
        Assert.False(Game.MaybeShowSystemScene(mustShow: true)); // the feature file doesn't allow it
        Features.Init("""{"data":{"flags":["okToEngage"]}}""");
        Assert.False(Game.MaybeShowSystemScene(mustShow: false));

        Main.LessonDone(Lesson.GetLessonByNumber(1)!);
        for (int id = 1; id <= 6; id++) Main.TaskFinished(new() { taskId = id, lesson = Lesson.GetLessonByNumber(1)! });
        Main.lastActiveLesson = 1;
        Game.totalTimeSpentOnLessons = 61;
        Frames(120, 1);
        Assert.True(Game.MaybeShowSystemScene(mustShow: false));
        Frames(2);
        Assert.Equal((903, 1, 1), (OpenLesson, Main.timesRateAppShown, Main.timesSysSceneAutoShown));

        Frames(60, 1);
        Assert.False(Game.MaybeShowSystemScene(mustShow: false));
        Game.OnSystemSceneEnd("rate", isHelping: false);
        Assert.Equal("cancel", Events[^1].Properties["response"]);
    }
}
