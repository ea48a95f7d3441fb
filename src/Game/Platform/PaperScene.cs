namespace Quendrix;

/// <summary>The screen about lessons on paper. So far only what it is told before it opens.</summary>
public partial class PaperScene : QuendrixController
{
    /// <summary>Which of its forms opens next; with neither it invites.</summary>
    public static bool showMagnet, EngagementMode;

    /// <summary>In percent of all lessons.</summary>
    public static float TotalProgress;
}
