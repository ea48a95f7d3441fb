namespace Quendrix.Tests;

public class LessonRoadTests
{
    [Fact]
    public void A_lesson_is_tapped_fetched_and_played_and_stays()
    {
        using var lessons = new LessonServer();
        // The last lesson of a group is fetched ahead, so the one to tap needs another behind it.
        lessons.Server.Repeat(1, 2);
        using var road = new Road(lessons.Settings);
        road.Play("lesson-download");
        lessons.Server.Dispose();
        road.Play("lesson-again");
    }
}
