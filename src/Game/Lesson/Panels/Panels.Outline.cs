/*
 * Declares the lesson's panels, the transition screen and the result star with very little
 * behaviour. DonePanel, NaviPanel and TransitionScreen each create their object on the first read
 * of Instance and hand out the same one afterwards. Their methods for building, showing and hiding
 * have empty bodies, so calling them changes no state.
 */
using Quendrix.TaskScripts;

namespace Quendrix;

public class DonePanel : DraggablePanel
{
    public static Action<StateOfShow>? OnChangeStatePanelEvent;
    public Action? OnShownPanel, OnHiddenPanel;

    static DonePanel? instance;
    public static bool IsInstance => instance;
    /// <summary>
    /// Reading this creates the panel; IsInstance asks for it without that side effect.
    /// </summary>
    public static DonePanel Instance => instance ??= new SceneObject("DonePanel").Add<DonePanel>();
    public static void DestroyInstance() { }

    /// <summary>Hides it when there is one and it is not hidden.</summary>
    public static void HideIfOpen(float duration = 0.5f) { }

    public void InitPanelObj(SceneObject parentTrf, TaskScript taskScript, Vec2 overlaySize = default, Color overlayColor = default, bool isFail = false) { }
    public void ShowReward(bool isGlad) { }
}

public class NaviPanel : DraggablePanel
{
    public static Action<StateOfShow>? OnChangeStatePanelEvent;

    static NaviPanel? instance;
    public static bool IsInstance => instance;
    public static NaviPanel Instance => instance ??= new SceneObject("NaviPanelObj").Add<NaviPanel>();

    /// <summary>There is one, and it is shown or on its way there.</summary>
    public static bool IsOpen => false;

    /// <summary>Hides it when there is one and it is not hidden.</summary>
    public static void HideIfOpen(float duration = 0.5f) { }

    public void SubscribeOnHiddenPanelEvent(Action? callback) { }
    /// <summary>
    /// Replaces the earlier subscriber instead of adding to it, and null removes it.
    /// </summary>
    public static void SubscribeOnChangeStateEvent(Action<StateOfShow>? callback) => OnChangeStatePanelEvent = callback;
}

public class TransitionScreen : QuendrixController
{
    static TransitionScreen? instance;
    public static bool IsInstance => instance;
    public static TransitionScreen Instance => instance ??= new SceneObject("TransitionScreenObj").Add<TransitionScreen>();
    /// <summary>
    /// Null as long as there is no screen, so asking for the object doesn't create one.
    /// </summary>
    public static SceneObject? isSceneObject => instance ? instance.Object : null;
    public static void DestroyInstance() { }
    /// <summary>
    /// Returns the given time unchanged: 0.8 stays 0.8.
    /// </summary>
    public static float LessIfTest(float seconds) => seconds;

    public void Show(bool isDonePos) { }
    public void Hide(float duration) { }
    public void StopTransition() { }
}

/// <summary>
/// Adds nothing to TaskScript but a type of its own, by which it can be told apart.
/// </summary>
public class DisplayLessonScreen : TaskScript;

public class ResultStar : QuendrixController
{
    public static ResultStar Create(SceneObject pTrfm, float fillValue, int score) => new SceneObject("ResultStar", pTrfm).Add<ResultStar>();

    public float Fill { get; set; }
    public float _Fill { get; set; }
    public int Score { get; set; }
    /// <summary>
    /// Holds until the caller sets another size after Create.
    /// </summary>
    public Vec2 Size { get; set; } = new(270, 270);
}
