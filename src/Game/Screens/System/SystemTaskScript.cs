using Quendrix.TaskScripts;

namespace Quendrix;

/// <summary>
/// A screen of the game itself that is played as a task of a system lesson. It shows no hints, stores no result, and reports the
/// family's answer.
/// </summary>
public abstract class SystemTaskScript : TaskScript
{
    protected const float ScreenPosZ = -10;
    protected static readonly Vec2 skeletonCanvas = new(1024, 1024);

    bool isClosing;

    public override bool HasDemonstration => false;

    /// <summary>The name under which <see cref="Main.OnSystemSceneEnd"/> hears of it.</summary>
    public virtual string sceneName() => "system";

    public override void RunTask(bool isNavigationEnable)
    {
        // Autoplay keeps the hand from pointing at a hint button that these screens do not have.
        forceHintHide = forceNotToPlayVoiceover = isAutoPlayEnabled = true;
        base.RunTask(false);
    }

    public override void SaveResult() { }

    /// <summary>Reports an answer and stays.</summary>
    public void ActionOnScene(bool isHelping, string response = "", string param = "") =>
        mainScript.OnSystemSceneEnd(sceneName(), isHelping, response, param);

    /// <summary>Reports an answer and leaves.</summary>
    /// <param name="isRestart">Returns to the lesson that was open last, if it can; else home.</param>
    public void CloseScene(bool isHelping, string response, string param, bool isRestart)
    {
        if (isClosing) return;
        ActionOnScene(isHelping, response, param);
        GoHome(isRestart);
    }

    public void CloseSceneNoAction(bool isRestart) => GoHome(isRestart);

    /// <summary>Leaves without a report.</summary>
    public void GoHome(bool isRestart)
    {
        if (isClosing) return;
        (isClosing, _loaded) = (true, false);
        StopCheckForTaskSetCo();
        StartSequence(GoHomeWithBlurIe(isRestart));
    }

    protected abstract IEnumerator<Wait> GoHomeWithBlurIe(bool isRestart);

    protected abstract void SetAreas(Models.Tasks.Task.Area[] areasData);

    /// <summary>Called on the first frame, while the areas are still loading.</summary>
    protected virtual void OnStart() { }

    /// <summary>Builds the screen when all its files are there.</summary>
    protected virtual void InitScene() { }

    protected override void OnFirstFrame()
    {
        if (InitCurrentTask() is null) return;
        StarScorePanel.Instance.ForceHidePanel();
        OnStart();
        LoadTaskAreas(SetAreas);
    }

    /// <summary>For a screen that lays itself out: the areas would take its taps.</summary>
    protected static void RemoveAreas(IEnumerable<Models.Tasks.Task.Area> areas)
    {
        foreach (var area in areas) area.oArea?.Destroy();
    }

    /// <summary>The red cross in the lower left corner.</summary>
    protected void AddCloseButton(Action press) =>
        ButtonS_UI.CreateButtonS(Object, new(5 * padding - ScreenWidth / 2, 5 * padding - ScreenHeight / 2, -100), ButtonTypes.Close,
            new Vec2(64, 64), ButtonColors.Red)
            .Named("Close", press);
}
