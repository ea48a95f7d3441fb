/*
 * Saves which words of a text are marked and in which colours. The two lists go by the position of
 * the word, so their order must survive saving and reading.
 */
namespace Quendrix.Models.Results;

public sealed class TaskMarkWordsResult(int taskId_ = 0) : TaskResult(taskId_)
{
    /// <summary>
    /// Stored as it was set, not counted from selects; code that changes the marks has to update it
    /// as well.
    /// </summary>
    public int selCount;
    /// <summary>For each word, whether it is marked.</summary>
    public List<bool> selects = [];
    /// <summary>For each word, "RRGGBBAA".</summary>
    public List<string> selectsColors = [];

    protected override void WriteResult(Json result)
    {
        result["sel_count"] = selCount;
        result["selects"] = Json.Array(selects.Select(isMarked => (Json)isMarked));
        result["selectsColors"] = ArrayOf(selectsColors);
    }

    protected override void ReadResult(Json result)
    {
        selCount = result["sel_count"].AsInt();
        selects = [.. result["selects"].Each(isMarked => isMarked.AsBool())];
        selectsColors = [.. result["selectsColors"].EachText()];
    }
}
