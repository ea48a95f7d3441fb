using Quendrix.Models.Tasks;
using View = Quendrix.Models.Tasks.TaskChooseAnswers.View;

namespace Quendrix.Packing;

/// <summary>What can be wrong in slideshows, films, pictures and the lists of songs.</summary>
sealed partial class LessonCheck
{
    static string? MediaMistake(Task task, Json data) => task switch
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
        // The other views are screens of the game itself. A "story" that is still there was refused already.
        TaskAnimatedStory { view: TaskAnimatedStory.View.AnimStory or TaskAnimatedStory.View.TaskMap } story
            when data.IsObject && !data.Has("story") => StoryMistake(story),
        _ => null,
    };

    static string? StoryMistake(TaskAnimatedStory story) =>
        story.FramesData is [] ? "There is nothing to watch: a story needs a \"story\" with \"scenes\", or \"frames\" for its \"images\". "
            + "A screen of the game itself needs its \"type\" in \"additional_data\""
        : story.storyImages.Any(image => image is { textInput: true, textContent: not "" } && !image.data.Contains("insert_ltrs"))
            ? "A text with \"input\" would not be seen. Leave \"input\" out, or write a map whose \"story\" has a text with \"blanks\""
        : null;
}
