/*
 * Sorts the tasks of the source lessons by type and view, and turns each such kind into a lesson
 * whose JSON exists in memory. AddSyntheticLessons starts this when the setting asks for it, then
 * adds the results to the catalogue and to the synthetic group. GenerateSyntheticLessons collects
 * the tasks, and CreateSynthetic builds each lesson, with version, language and level copied from
 * the last source that gave it a task.
 */
using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>For developers: one lesson for each kind of task, made of all tasks of that kind on the device.</summary>
public sealed partial class Lesson
{
    const int FirstSyntheticNumber = 1000;

    static void AddSyntheticLessons()
    {
        if (!Settings.ShowSyntheticLessons) return;
        var synthetic = GenerateSyntheticLessons(lessons_);
        foreach (var lesson in synthetic) AddLesson(lesson);
        if (synthetic.Count > 0 && tagsProp.FirstOrDefault(tag => tag.isSynthetic) is { } group)
            group.lessonIds = [.. synthetic.Select(lesson => lesson.number)];
    }

    public static List<Lesson> GenerateSyntheticLessons(Lesson[] sources)
    {
        var kinds = new OrderedDictionary<string, (List<Json> Tasks, Lesson Last, string Icon)>();
        foreach (var source in sources)
        {
            string json = GetLocalLessonJson(source);
            // UpdateFromJson also sets rasterImagesPath, which the icon below needs, so it has to
            // succeed before the tasks are read.
            if (source.isSystem || !source.IsVisibleAlways || json == "" || !source.UpdateFromJson(json, TaskParsing.NoTaskParsing)) continue;
            foreach (var task in Json.Parse(json)["tasks"].Items.Where(task => task.IsObject))
            {
                string type = TypeOf(task["type"].AsText(), task["additional_data"]["task_type"].AsText());
                string kind = $"{type}-{task["data"]["view"].AsText()}";
                task["original_lesson_id"] = source.number;
                var (tasks, _, icon) = kinds.TryGetValue(kind, out var known) ? known : ([], source, "");
                tasks.Add(task);
                string thumbnail = task["data"]["thumbnail"]["raster"].AsText();
                // The list is shared with the stored entry, but the tuple is a copy and must be
                // put back. The source becomes the latest one, while the icon stays the first
                // thumbnail found.
                kinds[kind] = (tasks, source, icon == "" && thumbnail != "" ? source.rasterImagesPath + thumbnail : icon);
            }
        }
        // Keeps clear of the sources' numbers: a highest number of 1204 gives 1205, while 80, or
        // no source, gives 1000.
        int first = Math.Max(FirstSyntheticNumber, sources.Select(source => source.number + 1).DefaultIfEmpty().Max());
        return [.. kinds.Select((kind, i) => CreateSynthetic(first + i, kind.Key, kind.Value.Tasks, kind.Value.Last, kind.Value.Icon))];
    }

    static Lesson CreateSynthetic(int number, string kind, List<Json> tasks, Lesson last, string icon)
    {
        // Cuts at the first dash, so a view may hold dashes itself: "a-b-c" gives type "a" and
        // view "b-c".
        int dash = kind.IndexOf('-');
        string title = $"All {kind} tasks";
        return new()
        {
            number = number,
            isSynthetic = true,
            published = true,
            title = title,
            iconTitle = title,
            iconPath = icon != "" ? icon
                : Storage.GetThumbnailResourcePath(Task.ThumbnailAliasFromType(kind[..dash], kind[(dash + 1)..]), false, false),
            jsonString = new Json { ["tasks"] = Json.Array(tasks) }.ToString(),
            minAppVersionStr = last.minAppVersionStr,
            maxAppVersionStr = last.maxAppVersionStr,
            version = last.version,
            language = last.language,
            level = last.level,
            imagePath = last.imagePath,
            sharedBgImagePath = last.sharedBgImagePath,
            bibleTexts = last.bibleTexts,
            keyVerses = last.keyVerses,
        };
    }
}
