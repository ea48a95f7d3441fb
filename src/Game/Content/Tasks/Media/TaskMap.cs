namespace Quendrix.Models.Tasks;

/// <summary>A story in the form of a map.</summary>
public sealed class TaskMap : TaskAnimatedStory
{
    /// <summary>Also without "view": "map" there is no timeline: it would lie on the keys.</summary>
    public TaskMap() => (isProgressArea, isShowNaviPanelAlways) = (false, true);
}
