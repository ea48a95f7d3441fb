namespace Quendrix;

/// <summary>
/// Joins the files of one lesson from two computers: what was solved in either is solved in the whole. Their order makes no difference,
/// and joining a file twice adds nothing. Of each task the better result stays, with what was collected in the others.
/// </summary>
static class ResultUnion
{
    /// <summary>What a child can have more of in one file than in another. All else is counted from it, or belongs to the later save.</summary>
    static readonly string[] achievements = ["task_results", "best_results", "keeps_sticker", "is_bonus_done", "is_stickers_viewed"];

    public static Json Of(Json one, Json other)
    {
        var (later, earlier) = IsLater(one, other) ? (one, other) : (other, one);
        var whole = later.Clone();
        // Also the flags: a file holds only those that are set.
        foreach (var (name, value) in earlier.Members)
            if (!whole.Has(name)) whole[name] = value;
        // Of equals the later file's stays.
        whole["task_results"] = ForEachTask("task_results", results => CollectedThings.PutInto(results.MaxBy(RankOf)!, results));
        whole["best_results"] = ForEachTask("best_results", records => records.MaxBy(record => record["value"].AsInt())!);
        return whole;

        Json ForEachTask(string list, Func<Json[], Json> join) => Json.Array(later[list].Items.Concat(earlier[list].Items)
            .GroupBy(item => item["task_id"].AsInt()).OrderBy(task => task.Key).Select(task => join([.. task])));
    }

    public static bool HasMore(Json whole, Json part)
    {
        part = Of(part, part);
        return achievements.Any(name => whole[name].ToString() != part[name].ToString());
    }

    public static IEnumerable<int> SolvedTasks(Json file) => file["task_results"].Items.Where(IsDone).Select(task => task["task_id"].AsInt());

    static bool IsLater(Json one, Json other) => (one["ts"].AsULong(), other["ts"].AsULong()) is var (first, second) && first != second
        ? first > second : string.CompareOrdinal(one.ToString(), other.ToString()) > 0;

    /// <summary>Then the diamonds decide. A result for an older version of its task is dropped when the lesson opens, so it ranks lower.</summary>
    static (bool IsDone, int Version, int Diamonds) RankOf(Json task) =>
        IsDone(task) ? (true, MajorVersionOf(task["task_version"].AsText()), task["a_score"].AsInt()) : default;

    static bool IsDone(Json task) => task["status"].AsInt() == (int)TaskResult.Status.Done;
    static int MajorVersionOf(string version) => ScoreString.Parse(version.Split('.')[0], out int major) ? major : 0;
}
