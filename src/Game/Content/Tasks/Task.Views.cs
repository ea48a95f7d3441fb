using System.Globalization;
using System.Text;

namespace Quendrix.Models.Tasks;

/// <summary>How often the hand and the text hint came by themselves, for each view of a task. Stored as "view:count;view:count;".</summary>
public partial class Task
{
    static readonly string[] viewCountPaths = ["/TaskTypesForHand/taskTypes.csv", "/TaskTypesForHint/taskTypes.csv"];
    static readonly Dictionary<string, int>[] viewCounts = [[], []];

    public static void LoadTasksViews()
    {
        for (int i = 0; i < viewCounts.Length; i++) viewCounts[i] = ParseCounts(Storage.ReadString(viewCountPaths[i]) ?? "");
    }

    public static void ClearTasksViews()
    {
        foreach (var counts in viewCounts) counts.Clear();
        SaveTasksViews(forHint: false);
        SaveTasksViews(forHint: true);
    }

    /// <summary>Whether the hand or the hint may come once more; saving counts it.</summary>
    public static bool isShowHandOrHintByTaskView(string taskView, bool forHint, bool isSave)
    {
        var limits = forHint ? Features.taskTypesForHint : Features.taskTypesForHand;
        int limit = limits.TryGetValue(taskView, out int own) ? own : limits.GetValueOrDefault("default");
        if (!forHint && AppConfig.IsPartner) limit = 0;

        var counts = viewCounts[forHint ? 1 : 0];
        bool isKnown = counts.TryGetValue(taskView, out int count);
        if (!isKnown && limit == 0) return false;
        count++;
        if (isSave)
        {
            counts[taskView] = count;
            SaveTasksViews(forHint);
        }
        return !isKnown || count <= limit;
    }

    static void SaveTasksViews(bool forHint)
    {
        var text = new StringBuilder();
        foreach (var (view, count) in viewCounts[forHint ? 1 : 0]) text.Append(CultureInfo.InvariantCulture, $"{view}:{count};");
        Storage.WriteString(viewCountPaths[forHint ? 1 : 0], text.ToString());
    }

    static Dictionary<string, int> ParseCounts(string text)
    {
        var counts = new Dictionary<string, int>();
        foreach (var entry in text.Split(';', StringSplitOptions.RemoveEmptyEntries))
        {
            var parts = entry.Split(':');
            int.TryParse(parts[^1], CultureInfo.InvariantCulture, out int count);
            counts[parts[0]] = count;
        }
        return counts;
    }
}
