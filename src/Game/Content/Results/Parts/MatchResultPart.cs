namespace Quendrix.Models.Results;

/// <summary>A placeholder (part 1) and the sticker on it (part 2).</summary>
public sealed record MatchResultPart(int part1Id, string part1Name, int part2Id, string part2Name)
{
    public static MatchResultPart FromJson(Json o) =>
        new(o["part1_id"].AsInt(), o["part1_name"].AsText(), o["part2_id"].AsInt(), o["part2_name"].AsText());

    public Json ToJson() => new() { ["part1_id"] = part1Id, ["part1_name"] = part1Name, ["part2_id"] = part2Id, ["part2_name"] = part2Name };
}
