using Quendrix.Models.Tasks;
using View = Quendrix.Models.Tasks.TaskChooseAnswers.View;

namespace Quendrix.Packing;

/// <summary>What can be wrong in slideshows, films, pictures and the lists of songs.</summary>
sealed partial class LessonCheck
{
    static string? MediaMistake(Task task) => task switch
    {
        TaskImage or TaskBubble or TaskTextsMap when task.points > 0 =>
            "This kind of task is never done, so its \"points\" have to be 0: else the lesson could not be finished",
        TaskImage or TaskBubble when task.imagePath == "" => "There is no \"image\"",
        TaskBubble { text: "" } => "The \"bubble\" has no \"text\"",
        TaskSlideshow { slides: [] } => "There are no \"slides\"",
        TaskVideo { videoPath: "" } => "There is no \"video_url\"",
        TaskChooseAnswers { view: View.Music or View.AudioStory or View.Video } list
            when list.answers.Any(answer => answer.imagePaths is [] || answer.imageTexts.FirstOrDefault("") == "") =>
            "Each answer of this list needs an \"image\" and a \"short_text\"",
        _ => null,
    };
}
