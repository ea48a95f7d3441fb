/*
 * Times the building of lesson objects from JSON against a bare parse of the same text, first for
 * a made-up catalogue and then for the largest lesson that comes with the program. Run sets up an
 * installation in a temporary folder and removes it at the end, which is reached only when the
 * caller takes all results.
 */
using System.Text.Json;
using Quendrix.Engine;

namespace Quendrix.Bench;

/// <summary>What the catalogue and a lesson cost when they are read, beside the framework's bare JSON parser on the same text.</summary>
static class LessonBench
{
    const int Lessons = 500, Limit = 4;

    public static IEnumerable<Comparison> Run()
    {
        Log.ToConsole = false;
        var folder = Directory.CreateTempSubdirectory("quendrix-bench-").FullName;
        Installation.Open(folder);
        AppConfig.Init();
        Features.Init("");
        Localization.UpdateLangugesJson(Assets.Text("texts/languages")!, false);
        Settings.Language = "gb";

        // Built once, outside the timed actions. The engine's side includes its own JSON parse, so
        // the ratio covers the whole way from text to lessons.
        string index = Index();
        yield return Comparison.Of($"the catalogue of {Lessons} lessons", _ =>
            Repeat(20, () => Lesson.CreateLessonsFromJson(Engine.Json.Parse(index))),
            "its bare JSON", _ => Repeat(20, () => JsonDocument.Parse(index).Dispose()), Limit);

        // Every second text differs, so that each is read as a new one.
        string text = LargestLesson();
        string[] texts = [text, text + " "];
        var lesson = new Lesson { number = 7, language = "gb", published = true };
        int turn = 0;
        // Updates one and the same lesson over and over; the added space changes the string but
        // not what it says.
        void Read() => lesson.UpdateFromJson(texts[turn++ % 2], Lesson.TaskParsing.FullTaskParsing);
        Repeat(8000, Read); // until the compiler has caught up with thirty models
        yield return Comparison.Of("the largest lesson", _ => Repeat(100, Read),
            "its bare JSON", _ => Repeat(100, () => JsonDocument.Parse(text).Dispose()), Limit);

        Installation.Close();
        Directory.Delete(folder, recursive: true);
    }

    static void Repeat(int times, Action action)
    {
        for (int i = 0; i < times; i++) action();
    }

    static string LargestLesson()
    {
        var lessons = new DirectoryInfo(Path.Combine(AppContext.BaseDirectory, "assets", "Preloaded", "lessons", "json"));
        // Largest by bytes on disk. At least one JSON file must lie under the folder, since the
        // result is used without a check.
        return File.ReadAllText(lessons.GetFiles("*.json", SearchOption.AllDirectories).MaxBy(file => file.Length)!.FullName);
    }

    static string Index()
    {
        // With three dollar signs only triple braces insert a value, so the single braces of the
        // JSON can stand as they are.
        var lessons = Enumerable.Range(1, Lessons).Select(number => $$$"""
            {"number":{{{number}}},"url":"/lessons/json/en-gb/lesson-{{{number}}}.json","title":"Lesson {{{number}}}: Noah builds the ark","ts":1700000000,
            "published":true,"icon":{"ts":1700000000,"raster":"{{{number}}}.png"},"version":"1.0.{{{number}}}","price":0,"new_badge":false,
            "tags":["level-1","level-2"],"bible_verses_count":3,"bible_refs":["Genesis 6:9","Genesis 7:1"],
            "download_priority":0,"download_method":"zips"}
            """);
        return """{"ts":1700000000,"icons":{"zip_ts":0,"paths":{"raster":{"128":"/lessons/icons/level1/raster/128/"}}},"tags":[],"lessons":["""
            + string.Join(',', lessons) + "]}";
    }
}
