using Quendrix.Models.Tasks;

namespace Quendrix;

public partial class BibleHintPanel : DraggablePanel
{
    [Flags]
    public enum Flag { None = 0, LessonTitle = 1, ScrollToPart = 8, PlayAllParts = 16 }

    public enum SizeState { Compact, Extend }

    static BibleHintPanel? instance;

    public Task? currTask;
    public string openReasonTag = "";

    public static bool IsInstance => instance;
    public static BibleHintPanel Instance => instance ? instance : instance = new SceneObject("BibleHintPanel").Add<BibleHintPanel>();

    public bool Extended => false;
    public bool EnableResizeBtn { set { } }
    public Vec3 BibleIconPos => Vec3.Zero;

    public static void DestroyInstance()
    {
        if (instance) instance.Object.Destroy();
    }

    public void CreateObj(SceneObject parentTrf, float posY, float panelHeight, Color backgrdColor, Flag flags = Flag.None) =>
        SetDragProperties(Vec3.Zero, Vec3.Zero, DirectionMode.Horizontal);

    public void SetBibleTexts(IReadOnlyList<BibleVerse>? bibleTexts) { }
    public void SetBibleTexts(IReadOnlyList<BibleVerse>? bibleTexts, string textForSearch, string refForSearch = "") { }
    public void ResizePanel(SizeState newState) { }
    public void SetSize(Vec2 size) { }
    public void EnableBibleIcon(bool enable) { }
    public Rect GetBibleIconLeftEdgePos() => default;
    public void SetPause(bool value) { }
}
