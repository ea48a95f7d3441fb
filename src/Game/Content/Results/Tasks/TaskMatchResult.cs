namespace Quendrix.Models.Results;

public sealed class TaskMatchResult(int taskId_ = 0) : TaskResult(taskId_)
{
    public List<MatchResultPart> matches = [];

    /// <summary>Takes the place of every match that holds one of the two parts.</summary>
    public void AddMatch(int part1Id, string part1Name, int part2Id, string part2Name)
    {
        matches.RemoveAll(match => match.part1Id == part1Id || match.part2Id == part2Id);
        matches.Add(new(part1Id, part1Name, part2Id, part2Name));
    }

    public void Clear() => matches.Clear();

    /// <summary>The id of the part that is joined to this one; -1 when there is none.</summary>
    public int CheckForPart1(int part1Id_) => matches.Find(match => match.part1Id == part1Id_)?.part2Id ?? -1;
    public int CheckForPart2(int part2Id_) => matches.Find(match => match.part2Id == part2Id_)?.part1Id ?? -1;

    protected override void WriteResult(Json result) => result["matches"] = Json.Array(matches.Select(match => match.ToJson()));

    protected override void ReadResult(Json result) => matches = [.. result["matches"].Each(MatchResultPart.FromJson)];
}
