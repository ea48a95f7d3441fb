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
