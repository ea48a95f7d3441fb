using System.Globalization;

namespace Quendrix;

/// <summary>Which tasks have paid a reward, by lesson number and task id. Changes reach the disk with the next save.</summary>
public sealed class Receipts
{
    readonly SortedDictionary<int, SortedSet<int>> paid = [];

    public bool IsEmpty => paid.Values.All(tasks => tasks.Count == 0);

    public bool Has(int lessonNum, int taskId) => paid.TryGetValue(lessonNum, out var tasks) && tasks.Contains(taskId);

    /// <summary>The lesson's tasks that have paid.</summary>
    public IEnumerable<int> Of(int lessonNum) => paid.GetValueOrDefault(lessonNum, []);

    /// <summary>False when the task had paid already.</summary>
    public bool Add(int lessonNum, int taskId)
    {
        if (!paid.TryGetValue(lessonNum, out var tasks)) paid[lessonNum] = tasks = [];
        return tasks.Add(taskId);
    }

    public void Remove(int lessonNum, int taskId) => paid.GetValueOrDefault(lessonNum)?.Remove(taskId);
    public void RemoveLesson(int lessonNum) => paid.Remove(lessonNum);
    public void Clear() => paid.Clear();

    /// <summary>As {"12":[1201,1202]}.</summary>
    internal Json ToJson()
    {
        var json = new Json();
        foreach (var (lesson, tasks) in paid)
            if (tasks.Count > 0) json[lesson.ToString(CultureInfo.InvariantCulture)] = Json.Array(tasks.Select(id => (Json)id));
        return json;
    }

    internal void Read(Json json)
    {
        paid.Clear();
        foreach (var (key, tasks) in json.Members)
            if (int.TryParse(key, CultureInfo.InvariantCulture, out int lesson)) paid[lesson] = [.. tasks.EachInt()];
    }
}
