namespace Quendrix;

public partial class Lesson
{
    public int number;

    /// <summary>The lessons that are whole on this device, in the current language.</summary>
    public static List<int> assetsDownloadedForLessonList = [];
}
