/*
 * Creates the hints panel on its own scene object when Instance is first read, and hands out that
 * one while it lives; CreatePanelObj only sets vertical dragging, with zero positions.
 */
using Quendrix.TaskScripts;

namespace Quendrix;

public partial class HintsPanel : DraggablePanel
{
    static HintsPanel? instance;

    public static bool IsInstance => instance;
    public static HintsPanel Instance => instance ? instance : instance = new SceneObject("HintsPanelObj").Add<HintsPanel>();

    public static void DestroyInstance()
    {
        if (instance) instance.Object.Destroy();
    }

    public void CreatePanelObj(SceneObject parentTrf, IEnumerable<HintProp> hintPr, TaskScript? taskScript, float panelHeightPc) =>
        SetDragProperties(Vec3.Zero, Vec3.Zero, DirectionMode.Vertical);
}
