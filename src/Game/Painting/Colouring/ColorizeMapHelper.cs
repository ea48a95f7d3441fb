using Quendrix.Models.Tasks;

namespace Quendrix.Painting;

/// <summary>Writes the map and the colour table beside the colouring pictures of a lesson, for those who publish it with them.</summary>
public static class ColorizeMapHelper
{
    const string TooManyColors = "The number of different colors exceeds the threshold of 50";

    /// <summary>A task whose first picture has a map is left alone.</summary>
    public static void CreateColorMapsForTaskColorize(Lesson lesson)
    {
        foreach (var task in (lesson.tasks ?? []).OfType<TaskColorizeImage>())
        {
            string[] paths = [.. task.images.Select(image => image.rasterImagePath)];
            if (task.newMaskMode && paths.Length > 0 && !Storage.FileExists(paths[0] + ".map"))
                CreateColorMask(paths, Array.ConvertAll(task.nonColorableColors, Color32.Of));
        }
    }

    /// <summary>False when it stopped at a picture that can't be read, or a file that can't be written.</summary>
    public static bool CreateColorMask(string[] picturePaths, Color32[] nonColorableColors)
    {
        foreach (string path in picturePaths)
        {
            if (Storage.ReadBytes(path) is not { } file || Texture.Decode(file, path, keepPixels: true) is not { HasFailed: false } picture)
                return false;
            var map = ColorMap.Build(Color32.Pixels(picture.Argb), nonColorableColors);
            picture.Free();
            if (map.HasOverflow)
            {
                ShowOverflow();
                Dbg.Log("!!! -- " + TooManyColors);
            }
            if (!map.Write(path)) return false;
        }
        return true;
    }

    /// <summary>For a map that was built while a child waits for the picture.</summary>
    public static void ReportOverflow(int picIdx)
    {
        if (Settings.isDeveloperMode) ShowOverflow();
        Dbg.LogDevWarning(TooManyColors, "colors exceeds the threshold", $"picIdx={picIdx}");
    }

    static void ShowOverflow() => MessageBox.Show("!!! " + TooManyColors, "TaskColorize");
}
