/*
 * Goes through the colouring tasks of one lesson at a time and reports pictures that are missing,
 * unusable, or whose id another task already holds. Run chooses a file for each picture, looks it
 * up in the media folders and hands it to DotsProblem or PageProblem, which answer with a problem
 * or with null. The table of owners outlives a call of Run, so one instance has to see the lessons
 * whose ids are to be compared.
 */
using System.Text.RegularExpressions;
using Quendrix.Models.Tasks;
using Quendrix.Painting;

namespace Quendrix.Packing;

/// <summary>Checks the pictures to colour and the drawings with dots of all lessons.</summary>
sealed class ColouringCheck(Mistakes mistakes)
{
    /// <summary>The lesson and task that use a picture's id. Translations of a task share its painting.</summary>
    readonly Dictionary<int, (int Lesson, int Task)> owners = [];

    public void Run(Lesson? lesson, MediaFiles media, string file)
    {
        // A null lesson, or one without tasks, gives an empty sequence, so the lesson is not null
        // inside the loop.
        foreach (var task in (lesson?.tasks ?? []).OfType<TaskColorizeImage>())
        {
            var owner = (lesson!.number, task.taskId);
            if (task.images.Length == 0) Refuse("\"colorize_image\"", "The task has no pictures");
            foreach (var image in task.images)
            {
                bool hasDots = task.view == TaskColorizeImage.View.ByDots;
                string name = Storage.GetFileName(hasDots ? image.vectorImagePath : image.rasterImagePath);
                // The \b keeps the id 1 from being found in 12.
                string id = $"\"id\":\\s*{image.imageId}\\b";
                // TryAdd keeps the first owner. The same lesson and task numbers may come again,
                // as in another language; but if task 2 of lesson 3 holds picture 7, task 1 of
                // lesson 5 is refused it. Pictures with dots claim no id.
                if (!hasDots && !owners.TryAdd(image.imageId, owner) && owners[image.imageId] is var first && first != owner)
                    Refuse(id, $"Task {first.Task} of lesson {first.Lesson} has a picture {image.imageId} too: one painting would replace the other");
                if (name == "" && (hasDots || !task.drawingOnly))
                    Refuse(id, $"The picture {image.imageId} has no \"{(hasDots ? "vector" : "raster")}\" file");
                else if (name != "" && media.Find(name) is { } source
                    && (hasDots ? DotsProblem(source) : PageProblem(task, name, source)) is { } problem)
                    Refuse(Regex.Escape(name), $"\"{name}\": {problem}");
            }
        }

        void Refuse(string pattern, string problem)
        {
            string text = File.ReadAllText(file);
            mistakes.Add(file, 1 + text.AsSpan(0, Regex.Match(text, pattern, RegexOptions.RightToLeft).Index).Count('\n'), problem);
        }
    }

    static string? DotsProblem(string source)
    {
        try
        {
            string svg = File.ReadAllText(source);
            DotPicture.Parse(svg);
            return svg.Contains("transform=") ? "A drawing with dots can't have a \"transform\"" : null;
        }
        catch (InvalidDataException e)
        {
            return e.Message;
        }
    }

    static string? PageProblem(TaskColorizeImage task, string name, string source)
    {
        // A drawing is judged by its name alone and is never decoded as a texture.
        if (source.EndsWith(".svg"))
            return name.EndsWith(MediaFiles.Lines) ? null : $"To colour a drawing, end its name with \"{MediaFiles.Lines}\"";
        // The pixels have to be kept, since the colour map is built from them.
        var page = Texture.Decode(File.ReadAllBytes(source), source, keepPixels: true);
        if (page.HasFailed) return "It is no picture";
        var map = ColorMap.Build(Color32.Pixels(page.TakePixels()), Array.ConvertAll(task.nonColorableColors, Color32.Of));
        return task.newMaskMode && map.HasOverflow
            ? $"A page to colour has hard edges and at most {ColorMap.MostRegions} colours beside its lines" : null;
    }
}
