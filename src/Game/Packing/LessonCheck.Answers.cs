using Quendrix.Models.Tasks;
using View = Quendrix.Models.Tasks.TaskChooseAnswers.View;

namespace Quendrix.Packing;

/// <summary>What can be wrong in a single answer of a quiz, or in a card of a list of songs, stories or films.</summary>
sealed partial class LessonCheck
{
    void CheckAnswer(TaskChooseAnswers quiz, Answer answer, Json written)
    {
        // The game puts such an answer at the upper end of the left edge.
        if (quiz.view == View.PositionedButtons && !written["button"].IsObject)
            Add("button", "An answer at the edge needs a \"button\" with its \"position\" and \"offset\"");
        // The text would stand outside its card. Cards of other shapes don't heed it.
        if (quiz is { view: View.Images, itemType: TaskChooseAnswers.ItemType.Rect } && answer.textAnchor.Y > 1)
            Add("text_anchor", "A \"text_anchor\" goes from \"0,0\", the lower left corner, to \"1,1\"");
        if (quiz.view == View.Chat && answer.text == "" && (answer.imagePaths is [] ? answer.itemBgColor == "" : quiz.answers[0].imagePaths is []))
            Add("text", "This card would be empty: give it a \"text\", or a picture, which shows only when the first answer has one");
        if (quiz.view == View.Video && answer.imageVideoUrl == "") Add("video_url", "A film needs a \"video_url\"");
        if (quiz.view is View.Music or View.AudioStory or View.Video && answer.price < 0) Add("price", "A \"price\" can't be below 0");

        bool hasSound = written.Has("sound_mp3") || written.Has("voiceover_mp3");
        if (quiz.view == View.Music && !hasSound) Warn("sound_mp3", "Without a \"sound_mp3\" this card plays the song of the home screen");
        if (quiz.view == View.AudioStory && !hasSound) Add("sound_mp3", "An audio story needs a \"sound_mp3\"");
        // English texts that aren't spoken yet are told by themselves.
        else if (quiz.view == View.AudioStory && answer.imageSoundPath == "" && Localization.GetBackendLanguageName(lesson.language) != "en")
            Warn("sound_mp3", "This card plays the song of the home screen until somebody has read the story aloud. "
                + "Until then leave it out, and the whole task if it has no other");

        // Other quizzes show all their answers.
        if (quiz.view is not (View.ImagePairs or View.Music or View.AudioStory or View.Video)) return;
        string[] languages = [.. Localization.GetAvailableLangShortCodes().Select(code => code == "gb" ? "en" : code)];
        foreach (string unknown in answer.lgTags?.Except(languages) ?? [])
        {
            // Another language may be on its way.
            Action<string, string> tell = unknown is { Length: 2 } and not "gb" ? Warn : Add;
            tell("languages", $"There is no language \"{unknown}\", only {string.Join(", ", languages)}");
        }

        void Add(string key, string text) => mistakes.Add(file, lines.Of(written, key), text);
        void Warn(string key, string text) => mistakes.Warn(file, lines.Of(written, key), text);
    }
}
