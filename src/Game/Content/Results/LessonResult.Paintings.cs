using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>A picture has one painting, whatever the language. It is there while a result of any language names it.</summary>
public sealed partial class LessonResult
{
    /// <summary>What the results of all languages know of the task's paintings.</summary>
    public static IEnumerable<TaskColorizeImageResult> PaintingsOf(TaskColorizeImage task) =>
        InOtherLanguages(task.syLesson.number).Select(result => result.GetTaskResult_(task.taskId)).Where(result => !IsOutdated(result, task))
            .Prepend(GetTaskResult(task)).OfType<TaskColorizeImageResult>();

    /// <summary>
    /// A result that may name some can't be read, or was set aside, and the game wasn't begun since. Then those that are there stay.
    /// </summary>
    public static bool ArePaintingsUnknown(Task task)
    {
        var lesson = task.syLesson;
        string name = ResultFolder.LessonFile(lesson.number);
        bool isUntouched = GetTaskResult(task) is null && lesson.replays == 0 && lesson.TaskReplaysGetCount(task.taskId) == 0;
        return currentLessonResult is { IsAddition: true } || ResultFolder.Languages().Any(language =>
        {
            var folder = ResultFolder.Of(language);
            string? text = folder.Read(name, out bool isHeld);
            return isHeld || text is not null && !Json.TryParse(text, out _) || isUntouched && folder.HasAside(name);
        });
    }

    /// <summary>The pages of these tasks start blank, in all languages.</summary>
    static void ForgetPaintings(IEnumerable<Task> begunAnew, int lessonNum)
    {
        int[] tasks = [.. begunAnew.OfType<TaskColorizeImage>().Select(task => task.taskId)];
        if (tasks is []) return;
        foreach (var result in InOtherLanguages(lessonNum))
        {
            var painted = result.taskResults.OfType<TaskColorizeImageResult>()
                .Where(task => tasks.Contains(task.taskId) && task.colorizedImageData is not []).ToList();
            foreach (var task in painted) (task.colorizedImageData, task.mostPainted) = ([], 0);
            if (painted is not []) result.SaveToLocal();
        }
    }

    static IEnumerable<LessonResult> InOtherLanguages(int lessonNum) =>
        from language in ResultFolder.Languages().Where(language => language != Settings.Language).ToList()
        where ResultFolder.Of(language).Read(ResultFolder.LessonFile(lessonNum)) is not null
        let result = ReadStored(Lesson.ReadStoredSummary(language, Lesson.ReadStoredIndex(language), lessonNum))
        where result is not null
        select result;
}
