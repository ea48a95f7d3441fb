/*
 * Keeps the words entered in a crossword, one entry for each word id as long as they are added
 * through AddWord. They are stored as pairs of id and word, and reading replaces the whole list.
 */
namespace Quendrix.Models.Results;

public sealed class TaskCrosswordResult(int taskId_ = 0) : TaskResult(taskId_)
{
    public List<CrosswordWordResultPart> words = [];

    public int Count => words.Count;

    /// <summary>
    /// Null when nothing was entered for this id.
    /// </summary>
    public CrosswordWordResultPart? GetWord(int wordId) => words.Find(entry => entry.id == wordId);

    public void AddWord(int wordId, string word)
    {
        // A second call with the same id overwrites the word in place, so the entry keeps its
        // position.
        if (GetWord(wordId) is { } entry) entry.word = word;
        else words.Add(new(wordId, word));
    }

    protected override void WriteResult(Json result) =>
        result["words"] = Json.Array(words.Select(entry => new Json { ["id"] = entry.id, ["word"] = entry.word }));

    protected override void ReadResult(Json result) =>
        words = [.. result["words"].Each(entry => new CrosswordWordResultPart(entry["id"].AsInt(), entry["word"].AsText()))];
}
