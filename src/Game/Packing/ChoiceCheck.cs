using Quendrix.Models.Tasks;
using View = Quendrix.Models.Tasks.TaskChooseAnswers.View;

namespace Quendrix.Packing;

/// <summary>What each view of a quiz needs of its answers.</summary>
static class ChoiceCheck
{
    /// <summary>Null when the quiz can be played.</summary>
    public static string? MistakeIn(TaskChooseAnswers quiz)
    {
        var answers = quiz.answers;
        int correct = answers.Count(answer => answer.isCorrect);
        bool HavePictures(int count) => answers.All(answer => answer.imagePaths.Count(path => path != "") >= count);
        return quiz.view switch
        {
            View.Default or View.Quiz or View.Images or View.Opposites or View.PositionedButtons or View.Carousel or View.Drop
                when answers is [] || correct < quiz.minCorrectAnswers =>
                "There are fewer correct answers than \"min_correct_answers\" asks for, or no answers at all",
            View.Drop when correct == 0 => "No answer is correct",
            View.Toggle when answers is [] => "There are no answers",
            View.Sort or View.ImagePairs or View.Carousel when answers.Length < 2 => "This view needs at least two answers",
            View.ImagePairs or View.Carousel when !HavePictures(1) => "Each answer of this view needs a picture",
            View.Opposites when !HavePictures(2) => "Each answer needs two \"images\", for the front and the back of its card",
            View.Default or View.Quiz or View.Images or View.Toggle or View.PositionedButtons or View.Drop or View.Opposites or View.Carousel
                when answers.Any(answer => answer.id < 1) || answers.DistinctBy(answer => answer.id).Count() < answers.Length =>
                "Each answer needs an \"id\" of its own, above 0",
            View.Default or View.Quiz or View.Images or View.Opposites or View.PositionedButtons or View.Carousel or View.Drop
                when quiz.choice == TaskChooseAnswers.Choice.Multiple && quiz.maxCorrectAnswers == 0 =>
                "Write \"choice\": \"single\", or tell in \"choice_options\" how many answers are right",
            View.ImagePairs when answers.DistinctBy(answer => answer.imagePaths[0]).Count() < answers.Length =>
                "Two answers have the same picture: nobody could tell which cards are a pair",
            View.Default or View.Quiz or View.Images when answers.FirstOrDefault(answer => IsEmpty(quiz, answer)) is { } empty =>
                $"The answer {empty.id} would be an empty card: give it an \"image\""
                + (IsRound(quiz) ? ", or write \"answer_shape\": \"square\"" : " or a \"text\""),
            _ => null,
        };
    }

    static bool IsRound(TaskChooseAnswers quiz) => quiz is { view: View.Images, itemType: TaskChooseAnswers.ItemType.Circle };

    /// <summary>Round cards show neither text nor figures, but may have a label. Figures need the view with pictures.</summary>
    static bool IsEmpty(TaskChooseAnswers quiz, Answer answer) =>
        string.Concat(answer.imagePaths) + string.Concat(answer.imageTexts) + answer.bgImagePath == ""
        && (IsRound(quiz) || answer.text == "" && (quiz.view != View.Images || answer.storySkel is null));
}
