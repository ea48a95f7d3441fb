using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>The sticker that a lesson earns: the answer at the lesson's place in the album, which is the last lesson of its group.</summary>
/// <param name="AlbumLink">Opens the album.</param>
sealed record LessonSticker(Answer Picture, string AlbumLink)
{
    /// <summary>Null when there is none to win, or when the album isn't on the device.</summary>
    public static LessonSticker? Of(Lesson lesson)
    {
        int[] group = lesson.GetTagProp().lessonIds;
        if (group.Length == 0 || Lesson.GetLessonByNumber(group[^1]) is not { isStickersScene: true } album || album == lesson) return null;
        string json = Lesson.GetLocalLessonJson(album);
        if (json == "" || !album.UpdateFromJson(json, Lesson.TaskParsing.FullTaskParsing)) return null;
        var page = album.tasks?.OfType<TaskChooseAnswers>().FirstOrDefault(task => task.view == TaskChooseAnswers.View.Stickers);
        return page?.answers.ElementAtOrDefault(Array.IndexOf(group, lesson.number)) is { } picture
            ? new(picture, $"#///{album.number}/{page.taskId}") : null;
    }
}
