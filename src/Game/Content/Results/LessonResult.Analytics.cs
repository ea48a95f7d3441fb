using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>Reports the answers to questions of opinion when a lesson ends.</summary>
public sealed partial class LessonResult
{
    const int MostReportedGroups = 4;

    public static void ReportResultsToAnalytics(Lesson? lesson)
    {
        if (lesson is null || currentLessonResult is null) return;
        foreach (var result in currentLessonResult.taskResults)
        {
            result.lesson ??= lesson;
            var properties = new Dictionary<string, object>
            {
                ["taskID"] = ScoreString.Text(result.taskId),
                ["lessonID"] = ScoreString.Text(lesson.number),
                ["result"] = result.ToJson(),
                ["language"] = lesson.language,
            };
            lesson.AddPartnerTo(properties);
            if (AddAnswers(properties, result, lesson) is { } eventName) Main.SendEvent(eventName, properties);
        }
    }

    /// <summary>Gives the name of the event; null for a result that isn't reported.</summary>
    static string? AddAnswers(Dictionary<string, object> properties, TaskResult result, Lesson lesson)
    {
        switch (result)
        {
            case TaskClassifyResult { answers: { Length: <= MostReportedGroups } groups }:
                for (int i = 0; i < groups.Length; i++) properties["answer" + i] = groups[i] ?? "";
                return "classifyResults";
            case TaskInputTextResult typed when !result.taskViewType.Contains("chat"):
                properties["answer"] = typed.text ?? "";
                return "inputTextResults";
            case TaskChooseAnswersResult chosen when lesson.GetTaskById(result.taskId) is TaskChooseAnswers quiz && HasOneAnswerToTell(quiz):
                bool isAnswered = chosen.answerIds is [_, ..];
                int id = isAnswered ? chosen.answerIds![0] : -1;
                properties["answerId"] = id;
                properties["answerInx"] = isAnswered && chosen.answerInxs is [var place, ..] ? place : -1;
                properties["answer"] = isAnswered ? quiz.answers.LastOrDefault(answer => answer.id == id)?.text ?? ScoreString.Text(id) : "no answer";
                return "chooseAnyAnswerResults";
            default:
                return null;
        }
    }

    static bool HasOneAnswerToTell(TaskChooseAnswers quiz) => !quiz.viewStr.Contains("chat")
        && (quiz is { view: TaskChooseAnswers.View.Default or TaskChooseAnswers.View.Images, choice: TaskChooseAnswers.Choice.Single }
            || quiz.answType == Task.AnswType.MultiAnyCorrect);
}
