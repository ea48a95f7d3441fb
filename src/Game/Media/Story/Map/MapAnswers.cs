using Quendrix.Models.Tasks;

namespace Quendrix.TaskScripts;

/// <summary>The pictures of a story map that are answers, and which of them the child has selected.</summary>
public sealed class MapAnswers(TaskAnimatedStory map)
{
    readonly storyImage[] answers = [.. map.storyImages.Where(image => image.AnswerMark is not null)];
    readonly HashSet<storyImage> selected = [];

    public bool Any => answers.Length > 0;
    public bool AnyWrong => !selected.All(IsRight);
    public bool AreRight => answers.All(answer => selected.Contains(answer) == IsRight(answer));
    public int UnselectedCount => answers.Length - selected.Count;
    public IEnumerable<storyImage> Selected => answers.Where(selected.Contains);

    /// <summary>The ids of the selected pictures as they are stored: "11,12,".</summary>
    public string Selections => string.Concat(Selected.Select(answer => answer.id + ","));

    public bool Contains(storyImage image) => answers.Contains(image);
    public bool IsSelected(storyImage image) => selected.Contains(image);

    public void Restore(string? selections) =>
        selected.UnionWith(answers.Where(answer => (selections ?? "").Split(',').SkipLast(1).Contains(answer.id)));

    /// <summary>Selects an answer or lets it go. Where only one can be chosen, the others are let go.</summary>
    /// <returns>All that have changed.</returns>
    public storyImage[] Toggle(storyImage answer)
    {
        bool isSingle = map.isSingleAnswer && answers.Count(IsRight) < 2;
        storyImage[] changed = [.. selected.Where(other => isSingle && other != answer), answer];
        selected.SymmetricExceptWith(changed);
        return changed;
    }

    static bool IsRight(storyImage answer)
    {
        TaskAnimatedStory.GetSubTaskData(answer.AnswerMark, out _, out string id, out _);
        return id == "c";
    }
}
