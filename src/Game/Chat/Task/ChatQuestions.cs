using Quendrix.Models.Tasks;

namespace Quendrix.TaskScripts;

/// <summary>What a chat task asks, and how much of it an earlier conversation has answered.</summary>
public static class ChatQuestions
{
    public readonly record struct AQuestion(string question, string answerWord);

    /// <summary>Each line with an answer in square brackets is a question. The character before the bracket goes with it.</summary>
    public static List<AQuestion> Parse(string wordsDescription) =>
    [
        .. from line in wordsDescription.Split('\n')
           let start = line.IndexOf('[')
           let end = line.IndexOf(']')
           where start >= 0 && start < end
           select new AQuestion(line[..Math.Max(0, start - 1)] + line[(end + 1)..], line[(start + 1)..end]),
    ];

    /// <summary>A word may be traced backwards. The grid reports its letters without apostrophes.</summary>
    public static bool IsAnswer(AQuestion question, string letters) =>
        letters != "" && Letters(question) is var word && (word == letters || word == TextUtils.InverseString(letters));

    public static string Letters(AQuestion question) => question.answerWord.Replace("'", "");

    /// <summary>A text of the task as its message holds it: an opening bracket begins a new line.</summary>
    public static string AsPosted(string text) => DBChat.Shortened(text.Replace('[', '\n').Replace("]", ""));

    public static bool Says(this DBMessage message, string text) => message.from == TaskChatResult.Wizard && message.text == AsPosted(text);

    /// <summary>Counts the questions, from the first on, that were followed by a message of the child.</summary>
    public static int CountAnswered(IEnumerable<AQuestion> questions, DBMessage[] talk)
    {
        int count = 0, place = 0;
        foreach (var question in questions)
        {
            place = Array.FindIndex(talk, place, message => message.Says(question.question)) + 1;
            if (place == 0 || !talk.Skip(place).Any(message => message.from != TaskChatResult.Wizard)) break;
            count++;
        }
        return count;
    }

    /// <summary>Why a task can't be played as a chat; null when it can.</summary>
    public static string? ProblemOf(Task task) => task switch
    {
        TaskChooseAnswers quiz when !quiz.answers.Any(answer => answer.isCorrect) => "No answer is correct",
        TaskInputText talk when talk.questions.Any(question => question.text.Trim() == "") => "One of the \"questions\" has no \"text\"",
        TaskFindWords search => ProblemOf(search),
        _ => null,
    };

    static string? ProblemOf(TaskFindWords search)
    {
        if (search.fieldRowNum < 1 || search.fieldColNum < 1 || search.letters.Length < (long)search.fieldRowNum * search.fieldColNum)
            return "The \"letters\" don't fill the \"geometry\"";
        var (questions, field) = (Parse(search.wordsDescription), new LetterField(search.letters, search.fieldRowNum));
        if (questions is []) return "No line of \"words_description\" has an answer in square brackets";
        return questions.Where(question => field.FindAngled(Letters(question)) is null)
            .Select(question => $"\"{question.answerWord}\" is not in the letters along rows and columns").FirstOrDefault();
    }
}
