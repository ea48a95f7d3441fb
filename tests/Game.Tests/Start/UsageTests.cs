using Quendrix.Models.Tasks;

namespace Quendrix.Tests;

public sealed class UsageTests : GameTest
{
    static Preferences Stored => Installation.Preferences;

    static Lesson LessonOf(int number, string language = "en") => Lesson.CreateStubLesson(number, language);

    static Task TaskOf(int id, string type) => new TaskDummy { taskId = id, type = type, lesson = LessonOf(1) };

    [Fact]
    public void Each_lesson_counts_once_in_each_language()
    {
        Main.UpdateTotalsForLessons();
        Assert.Equal([true, true, false, true, true],
            new[] { LessonOf(11), LessonOf(1), LessonOf(11), LessonOf(11, "de"), LessonOf(5, "de") }.Select(Main.LessonStarted));
        Assert.Equal((4, "en:11;1;de:11;5;"), (Main.totalLessonsStarted, Main.sequenceOfLessonsStarted));
        Assert.Equal((2, 1),
            (Settings.IntValueForKey("lesson_started_cnts", "11_en", -1), Settings.IntValueForKey("lesson_started_cnts", "1_en", -1)));
        Assert.Equal((4, 0), (Stored.GetInt("lesson_started_total"), Main.totalLessonsFinished));

        // The first versions kept a number for each lesson.
        Stored.SetInt("lesson_done_7_en", 3);
        Assert.False(Main.LessonDone(LessonOf(7)));
        Assert.Equal(4, Settings.IntValueForKey("lesson_done_cnts", "7_en", -1));
    }

    [Fact]
    public void Kinds_of_tasks_are_told_apart_and_remembered()
    {
        Main.UpdateTotalsForLessons();
        Main.TaskDone(TaskOf(1, "colorize_image"));
        Main.TaskDone(TaskOf(2, "image"));
        Main.TaskDone(TaskOf(3, "image"));
        Main.TaskDone(TaskOf(3, "image"));
        Assert.Equal("colorize_image;image", Stored.GetText("task_done__types"));
        Main.totalTaskTypeDone.Clear();
        Main.UpdateTotalsForLessons();
        Assert.Equal((1, 2, 3), (Main.totalTaskTypeDone["colorize_image"], Main.totalTaskTypeDone["image"], Main.totalTasksDone));
    }

    [Fact]
    public void Tasks_with_the_same_number_in_two_lessons_count_as_two()
    {
        Main.UpdateTotalsForLessons();
        foreach (int lesson in (int[])[1, 2, 2]) Main.TaskDone(new TaskDummy { taskId = 20, type = "image", lesson = LessonOf(lesson) });
        Assert.Equal((2, 2), (Main.totalTaskTypeDone["image"], Main.totalTasksDone));
    }

    static List<int> DaysInARowAt(DateTime start, params double[] hours) => [.. hours.Select(hour =>
    {
        Clock.UtcNow = () => start.AddHours(hour);
        return Main.DaysInARowAppLaunched();
    })];

    [Fact]
    public void Days_count_on_after_the_clock_was_wrong()
    {
        const double year = 365 * 24;
        var start = new DateTime(2026, 5, 4, 12, 0, 0, DateTimeKind.Utc);
        Assert.Equal([1, 2, 2, 3, 1, 2, 2, 3], DaysInARowAt(start, 0, 24, -20 * year, 48, year, year + 24, 72, 96));
    }

    [Fact]
    public void Days_in_a_row()
    {
        var start = new DateTime(2026, 5, 4, 12, 0, 0, DateTimeKind.Utc);
        Assert.Equal([1, 1, 2, 2, 3, 1, 1], DaysInARowAt(start, 0, 1, 24, 25, 48, 96, 97));
        Assert.Equal(0, Main.DaysSinceInstall());
        Clock.UtcNow = () => start.AddDays(9);
        Assert.Equal(5, Main.DaysSinceInstall());
    }

    [Theory]
    [InlineData("f", "exp", "control.1,variant.1", "1/2", "exp_variant")]
    [InlineData("87", "exp", "a.1,b.2", "2/3", "exp_b")]
    [InlineData("F", "exp", "a.1,free.1", "", "")]
    [InlineData("f", "exp", "a,b", "15/0", "exp_")]
    [InlineData("no key", "exp", "a.1", "", "")]
    public void The_session_chooses_the_group(string session, string name, string groups, string bucket, string exposure)
    {
        Features.tABexperiment = new() { [name] = "free.1" };
        ABTesting.SetABExperiments("0");
        Features.tABexperiment = new() { [name] = groups };
        ABTesting.SetABExperiments(session);
        Assert.Equal((bucket, exposure), (ABTesting.abExpBucket, ABTesting.abExpExposure));
        Features.tABexperiment = null;
    }

    [Fact]
    public void Equal_numbers_are_reported_once()
    {
        Features.tABexperiment = new() { ["colours"] = "old.1,new.1", ["sounds"] = "old.1,new.1", ["order"] = "old.2,new.2" };
        ABTesting.SetABExperiments("f");
        Assert.Equal(("1/2, 3/4", "colours_new, sounds_new, order_new"), (ABTesting.abExpBucket, ABTesting.abExpExposure));
        Features.tABexperiment = null;
    }
}
