using Quendrix.Models.Tasks;

namespace Quendrix.Models.Results;

public sealed class TaskUnjumbleResult(int taskId_ = 0, TaskUnjumble.View view = default) : TaskResult(taskId_)
{
    public TaskUnjumble.View taskView = view;
    /// <summary>Words: the sentence, with fixed words in braces. Code lock: the open places, "0;3;".</summary>
    public string? verse;
    /// <summary>Letters: each word as it stands. Jigsaw: "id;(x,y);angle" for each piece.</summary>
    public string[]? words;
    /// <summary>The lines of the traffic game, of which only <see cref="wordGroup.wordsResult"/> is stored.</summary>
    public wordGroup[]? wordGroups;

    protected override void WriteResult(Json result)
    {
        result["str_verse"] = UnlessEmpty(verse);
        result["task_view"] = (int)taskView;
        if (taskView == TaskUnjumble.View.Traffic) result["word_groups"] = UnlessEmpty(string.Concat((wordGroups ?? []).Select(TextOf)));
        else if (words is [_, ..]) result["words"] = ArrayOf(words);
    }

    protected override void ReadResult(Json result)
    {
        taskView = (TaskUnjumble.View)result["task_view"].AsInt((int)taskView);
        if (result["words"].IsArray) words = result["words"].EachText();
        if (result["str_verse"].IsText) verse = result["str_verse"].AsText();
        if (result["word_groups"].IsGiven()) wordGroups = [.. Pieces(result["word_groups"].AsText(), '|').Select(GroupOf)];
    }

    static string TextOf(wordGroup group) => string.Concat(group.wordsResult.Select(word => word + " ")) + "|";
    static wordGroup GroupOf(string text) => new(Json.Missing) { wordsResult = Pieces(text, ' ') };
    static string[] Pieces(string text, char separator) => text.Split(separator, StringSplitOptions.RemoveEmptyEntries);
}
