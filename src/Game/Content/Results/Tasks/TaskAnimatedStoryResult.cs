namespace Quendrix.Models.Results;

/// <summary>Only a story map fills its fields.</summary>
public class TaskAnimatedStoryResult(int taskId_ = 0) : TaskResult(taskId_)
{
    /// <summary>The ids of the chosen pictures: "12,15,".</summary>
    public string? selections = "";
    /// <summary>One text for each that is completed letter by letter.</summary>
    public string[]? textByLettersRes;

    protected virtual bool HasAnswers => !string.IsNullOrEmpty(selections) || textByLettersRes != null;

    protected override void WriteResult(Json result)
    {
        if (!HasAnswers) return;
        result["selections"] = selections;
        result["resultStrs"] = ArrayOf(textByLettersRes);
    }

    protected override void ReadResult(Json result)
    {
        selections = TextOrNull(result["selections"]);
        if (result["resultStrs"].IsArray) textByLettersRes = result["resultStrs"].EachText();
    }
}
