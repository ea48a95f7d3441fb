using Quendrix.Models.Tasks;

namespace Quendrix.Tests;

/// <summary>Lessons and catalogues made for one test.</summary>
public abstract class LessonTest : GameTest
{
    /// <summary>A lesson with every type of task, and nearly every key.</summary>
    protected static string EveryTask => File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "Content", "every-task.json"));

    /// <param name="lessons">The entries of lessons; each gets what an entry needs.</param>
    /// <param name="more">Further members of the index.</param>
    protected static bool Catalogue(string lessons, string more = "\"tags\":[]")
    {
        var index = Json.Parse($$$"""{"lessons":[],"lessons_vpartner":[{{{lessons}}}],{{{more}}}}""");
        foreach (var list in new[] { "lessons_vpartner", "lessons_vsys_partner" })
            foreach (var entry in index[list].Items)
            {
                if (!entry.Has("published")) entry["published"] = true;
                if (!entry.Has("url")) entry["url"] = PathOf(entry["number"].AsInt());
            }
        return Lesson.InitializeLessonsFromJson(index);
    }

    protected static string PathOf(int lesson) => $"/lessons/json/lesson-{lesson}.json";

    protected static Lesson Read(string lesson)
    {
        var read = new Lesson { number = 7, language = "gb", published = true };
        Assert.True(read.UpdateFromJson(lesson, Lesson.TaskParsing.FullTaskParsing));
        return read;
    }

    /// <summary>The model of one task entry, which may lack its id.</summary>
    protected static T Read<T>(string task) where T : Task =>
        Assert.IsType<T>(Read("""{"multimedia":{"images":{"raster":{"paths":{"1024":"/pic/"}}}},"tasks":[""" + task + "]}").tasks![0]);
}
