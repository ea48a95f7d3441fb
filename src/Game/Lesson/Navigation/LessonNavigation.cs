namespace Quendrix;

/// <summary>Goes from task to task. So far there is only the way home.</summary>
public partial class LessonNavigation : QuendrixController
{
    public void GoHome() => LoadHome();

    public void GoToTask(int inxTask, bool isSaveResult, bool isThmbnailEffect, TransitionMode transMode, bool isShowDonePanelOnDone) { }
}
