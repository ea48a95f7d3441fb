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
        // The game would play the song of the home screen in its place. A text that isn't spoken yet is told by itself.
        TaskChooseAnswers { view: View.Music or View.AudioStory }
            when data["answers"].Items.Any(answer => !answer.Has("sound_mp3") && !answer.Has("voiceover_mp3")) =>
            "Each answer of this list needs a \"sound_mp3\"",
        TaskChooseAnswers { view: View.Video } films when films.answers.Any(answer => answer.imageVideoUrl == "") =>
            "Each answer of this list needs a \"video_url\"",
        TaskChooseAnswers list when list.answers.Any(answer => answer.price < 0) => "A \"price\" can't be below 0",
        TaskAnimatedStory { view: TaskAnimatedStory.View.AnimStory or TaskAnimatedStory.View.TaskMap, FramesData: [] } when data.IsObject =>
            "A story needs \"frames\", which come from a \"story\" with \"scenes\". A screen of the game itself needs a \"type\" in \"additional_data\"",
        TaskAnimatedStory story when story.storyImages.Any(image => image.textInput && !image.data.Contains("insert_ltrs")) =>
            "A text with \"input\" would not be seen. In the \"story\" of a map, write one with \"blanks\"",
        _ => null,
    };
}
