namespace Quendrix.Tests;

/// <summary>Links into another language: it is chosen when its lessons are there, and not before.</summary>
public class LanguageLinkTests : PlayedGame
{
    readonly LessonServer lessons = new();

    public override void Dispose()
    {
        base.Dispose();
        lessons.Dispose();
    }

    void Receive(string link, bool withLessons)
    {
        lessons.AddLanguage("it", "Italiano", withLessons);
        Open(lessons.Settings);
        StartGame();
        UntilReally(() => Localization.IsLanguageAcceptable("it"));
        Game.CheckDeepLinkActivated(link);
        UntilReally(() => DialogM.isShown());
        Frames(40);
    }

    [Theory]
    [InlineData("#/it/level1/2", 2)]
    [InlineData("#/it", null)]
    public void The_language_changes_with_the_lesson(string link, int? lesson)
    {
        Receive(link, withLessons: true);
        Assert.True(Sees("Italiano"));
        Assert.Equal("gb", Settings.Language);
        Tap("Go there");
        UntilReally(() => !Game.deepLinkCtrl.IsBusy);
        Assert.Equal(("it", lesson), (Settings.Language, OpenLesson));
        Assert.All(Lesson.lessons.Where(l => !l.isSynthetic), l => Assert.Equal("it", l.language));
    }

    [Fact]
    public void A_lesson_that_ships_with_the_game_in_another_language_needs_no_network()
    {
        Open("""{"edition":"main"}""");
        StartGame();
        Game.CheckDeepLinkActivated("#/es/level1/2");
        Until(DialogM.isShown);
        Frames(40);
        Shot("link-to-spanish");
        Tap("Go there");
        UntilReally(() => !Game.deepLinkCtrl.IsBusy);
        Assert.Equal(("es", 2), (Settings.Language, OpenLesson));
        Assert.Equal("El arca de Noé", Lesson.GetCurrent()!.title);
        Assert.DoesNotContain(Lesson.lessons, lesson => lesson.IsNew);
    }

    [Fact]
    public void The_question_names_the_task_in_the_language_of_the_link()
    {
        lessons.Offer("/media/app_files/app_texts.it.tsv", System.Text.Encoding.UTF8.GetBytes(
            $"language_short_id\tit\ntn_crossword\tCruciverba\nInputFeedBack\t\nTaskHasChanged\t\nFill\t{new string('x', 1000)}\n"));
        lessons.Server.Repeat(2, 40);
        Receive("#/it/level1/2030/4", withLessons: true);
        Shot("link-to-task");
        Assert.True(Sees("Task: Cruciverba"));
        Assert.False(Lesson.GetLessonByNumber(2030)?.IsDownloaded == true);
    }

    [Fact]
    public void Without_lessons_it_stays()
    {
        Receive("#/it", withLessons: false);
        var before = State;
        Tap("Go there");
        UntilReally(() => Sees("check the connection"));
        Frames(40);
        Assert.Equal(before, State);
    }
}
