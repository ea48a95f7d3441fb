using System.Text.RegularExpressions;
using System.Xml.Linq;
using Quendrix.Models.Tasks;
using Quendrix.Painting;

namespace Quendrix.Packing;

/// <summary>Checks the pictures to colour and the drawings with dots.</summary>
static class ColouringCheck
{
    /// <param name="pages">Gets an entry for each picture to colour: its language, task and id.</param>
    public static void Run(Lesson lesson, LessonSource source, Json pages)
    {
        foreach (var task in (lesson.tasks ?? []).OfType<TaskColorizeImage>())
        {
            var data = source.Root["tasks"].Items.First(written => written["id"].AsInt() == task.taskId)["data"];
            if (task.images.Length == 0) source.Complain(data, "images", "The task has no pictures");
            foreach (var (i, image) in task.images.Index())
            {
                bool hasDots = task.view == TaskColorizeImage.View.ByDots;
                string name = Storage.GetFileName(hasDots ? image.vectorImagePath : image.rasterImagePath);
                if (!hasDots && image.imageId < 1)
                    source.Complain(data["images"], $"{i}", "Each picture to colour needs an \"id\" of its own, "
                        + $"such as {100 * lesson.number + i + 1}: its painting is stored under it");
                else if (!hasDots) pages.Add(Json.Array(source.Language, task.taskId, image.imageId));
                if (name == "" && (hasDots || !task.drawingOnly))
                    source.Complain(data["images"], $"{i}", $"The picture {image.imageId} has no \"{(hasDots ? "vector" : "raster")}\" file");
                else if (name != "" && source.Media.Find(name) is { } drawing
                    && (hasDots ? DotsProblem(drawing) : PageProblem(task, name, drawing)) is { } problem)
                    source.Complain(data["images"], $"{i}", $"\"{name}\": {problem}");
            }
        }
    }

    /// <summary>A painting is stored under its picture's id. Translations of a task share it.</summary>
    public static void CompareIds(IReadOnlyCollection<PackedLesson> lessons, string folder, Mistakes mistakes)
    {
        HashSet<int> taken = [.. lessons.SelectMany(lesson => lesson.Pages.Items).Select(page => page[2].AsInt())];
        var owners = new Dictionary<int, (int Lesson, int Task)>();
        foreach (var lesson in lessons)
            foreach (var page in lesson.Pages.Items)
            {
                var (id, owner) = (page[2].AsInt(), (lesson.Number, page[1].AsInt()));
                if (owners.TryAdd(id, owner) || owners[id] == owner) continue;
                string file = Path.Join(folder, lesson.Entry["folder"].AsText(), page[0].AsText() + ".json");
                int free = Enumerable.Range(100 * lesson.Number + 1, taken.Count + 1).First(taken.Add);
                mistakes.Add(file, LineOf(file, IdPattern(id)),
                    $"Task {owners[id].Task} of lesson {owners[id].Lesson} has a picture {id} too: one painting would replace the other. "
                    + $"Give this one a new \"id\", such as {free}");
            }
    }

    static string IdPattern(int id) => $"\"id\":\\s*{id}\\b";

    /// <summary>The last place that fits.</summary>
    static int LineOf(string file, string pattern)
    {
        string text = File.ReadAllText(file);
        return 1 + text.AsSpan(0, Regex.Match(text, pattern, RegexOptions.RightToLeft).Index).Count('\n');
    }

    static string? DotsProblem(string source)
    {
        try
        {
            string svg = File.ReadAllText(source);
            DotPicture.Parse(svg);
            var root = XElement.Parse(PlainDrawing.Of(svg).Svg).Descendants().First(element => element.Attribute("id") != null);
            return root.AncestorsAndSelf().Concat(root.Elements()).Any(element => element.Attribute("transform") != null)
                ? "The paths with dots, and the groups around them, can't have a \"transform\"" : null;
        }
        catch (InvalidDataException e)
        {
            return e.Message;
        }
    }

    static string? PageProblem(TaskColorizeImage task, string name, string source)
    {
        const string opaque = "With \"new_mask_mode\": false only half-transparent areas can be painted, and it has none. Leave that key out";
        if (Path.GetExtension(source) == ".svg")
            return !name.EndsWith(MediaFiles.Lines, StringComparison.Ordinal) ? $"To colour a drawing, end its name with \"{MediaFiles.Lines}\""
                : task.newMaskMode ? null : opaque;
        var page = Texture.Decode(File.ReadAllBytes(source), source, keepPixels: true);
        if (page.HasFailed) return "It is no picture";
        var pixels = Color32.Pixels(page.TakePixels());
        if (!task.newMaskMode) return pixels.ToArray().Any(pixel => pixel.A < PaintPicture.LineAlpha) ? null : opaque;
        return ColorMap.Build(pixels, Array.ConvertAll(task.nonColorableColors, Color32.Of)).HasOverflow
            ? $"A page to colour has hard edges and at most {ColorMap.MostRegions} colours beside its lines" : null;
    }
}
