using Quendrix.Models.Tasks;

namespace Quendrix.TaskScripts;

/// <summary>The rules of classifying: which items are sorted, and which one is asked next.</summary>
public sealed class SortingRules(TaskClassify task)
{
    readonly bool[][] isSorted = [.. task.itemGroups.Select(group => new bool[group.items.Length])];
    int lastGroup = -1;

    public int SortedCount => isSorted.Sum(items => items.Count(sorted => sorted));
    public bool IsSolved => isSorted.All(items => items.All(sorted => sorted));

    /// <summary>For each group the indexes of its sorted items, with a "|" after every item: "0||2|". Null for a group without items.</summary>
    public string?[] Answers =>
        [.. isSorted.Select(items => items is [] ? null : string.Concat(items.Select((sorted, i) => sorted ? $"{i}|" : "|")))];

    public IEnumerable<int> SortedIn(int group) => Enumerable.Range(0, isSorted[group].Length).Where(item => isSorted[group][item]);

    public void Sort(int group, int item) => isSorted[group][item] = true;

    /// <summary>The groups take turns or are drawn by chance. Null when everything is sorted.</summary>
    public (int Group, int Item)? NextQuestion()
    {
        int[] open = [.. Enumerable.Range(0, isSorted.Length).Where(group => isSorted[group].Contains(false))];
        if (open is []) return null;
        int group = task.inOrderMode && lastGroup >= 0 ? open.FirstOrDefault(next => next > lastGroup, open[0]) : open[Chance.Below(open.Length)];
        lastGroup = group;
        int[] items = [.. Enumerable.Range(0, isSorted[group].Length).Except(SortedIn(group))];
        return (group, items[task.IsScrollMode && !task.inOrderMode ? Chance.Below(items.Length) : 0]);
    }

    /// <summary>False when the answers are not those of these groups; they are ignored then.</summary>
    public bool Load(string?[]? answers)
    {
        if (answers?.Length != isSorted.Length) return false;
        var options = task.IsScrollMode ? StringSplitOptions.None : StringSplitOptions.RemoveEmptyEntries;
        foreach (var (items, answer) in isSorted.Zip(answers))
            foreach (var (i, part) in (answer ?? "").Split('|', options).Take(items.Length).Index())
                items[i] = int.TryParse(part, out int index) && index != -1;
        return true;
    }
}
