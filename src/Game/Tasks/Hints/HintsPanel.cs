using Quendrix.TaskScripts;

namespace Quendrix;

/// <summary>
/// The running task's hints, as a row of cards that rises above the navigation bar. It exists from the task's start and is
/// built when it is first opened.
/// </summary>
public partial class HintsPanel : DraggablePanel
{
    const float PosZ = -400, SlideSeconds = 0.5f;

    /// <summary>Cards shrink this far to fit on the screen. With more the row scrolls, and half a card shows at its edge.</summary>
    const float SmallestCard = 0.74f;

    /// <summary>Covers the task behind the cards, whose pictures would show between them.</summary>
    static readonly Color groundColor = ColorUtils.CreamShade;

    static HintsPanel? instance;

    SceneObject groupObj = null!;
    ScrollingHandler? scroller;
    TaskScript? taskScript;

    public static bool IsInstance => instance;
    public static HintsPanel Instance => instance ? instance : instance = new SceneObject("HintsPanelObj").Add<HintsPanel>();

    /// <summary>True also while it slides away, and in <see cref="DraggingHandler.StateOfShow.ChildShown"/>.</summary>
    public static bool IsInSight => instance && !instance.IsPanelHidden;

    public static void DestroyInstance()
    {
        if (instance) instance.Object.Destroy();
        instance = null;
    }

    public static bool CloseIfOpen()
    {
        if (!instance || instance.State is not (StateOfShow.Showing or StateOfShow.Shown)) return false;
        instance.HidePanel(SlideSeconds);
        return true;
    }

    /// <summary>Does nothing when it is built already.</summary>
    /// <param name="panelHeightPc">Its largest height, as a share of the screen's.</param>
    public void CreatePanelObj(SceneObject parentTrf, IEnumerable<HintProp> hintPr, TaskScript? taskScript, float panelHeightPc)
    {
        if (panelSprite) return;
        this.taskScript = taskScript;
        HintProp[] hints = [.. hintPr.Where(hint => !hint.isDisable)];
        float scale = CardScale(hints.Length);
        float height = Math.Min(panelHeightPc * ScreenHeight, scale * HintButtonHelper.CardSize.Y + 2.5f * padding);
        CreateBaseObj(new(ScreenWidth + padding, height), groundColor, parentTrf, isCollider3d: true, isCollider2D: true);
        CreateCards(hints, scale, height);

        shownPos = new(0, NaviBarTopYPos + height / 2, PosZ);
        hiddenPos = new(0, -ScreenHeight / 2 - height / 2 - padding - NaviBarHeight, PosZ);
        SetDragProperties(shownPos, hiddenPos, DirectionMode.Vertical, constraints: new(0, 0.4f * height, 0, padding));
        SetAnimProp(SlideSeconds, Ease.OutQuart);
        Object.LocalPosition = hiddenPos;
    }

    static float FullPitch => HintButtonHelper.CardSize.X + padding;

    static float CardScale(int count)
    {
        float room = (ScreenWidth - padding) / FullPitch;
        float shown = room / count >= SmallestCard ? count : MathF.Floor(room / SmallestCard - 0.5f) + 0.5f;
        return Math.Min(1, room / shown);
    }

    void CreateCards(HintProp[] hints, float scale, float height)
    {
        float pitch = scale * FullPitch, width = pitch * hints.Length;
        groupObj = new("hintsGroupObj", Object) { LocalPosition = new(0, 0, -1) };
        groupObj.Add<BoxCollider2D>().Size = new(Math.Max(width, ScreenWidth), height);
        for (int i = 0; i < hints.Length; i++)
        {
            var card = HintButtonHelper.Create(groupObj, hints[i], OnPress).Object;
            card.LocalScale = new(scale, scale, 1);
            card.LocalPosition = new(pitch * (i + 0.5f) - width / 2, (scale * HintButtonHelper.CardSize.Y - height) / 2 + padding, -1);
        }
        if (width <= ScreenWidth) return;
        scroller = groupObj.Add<ScrollingHandler>();
        scroller.InitScroll(isHorizontal: true);
        scroller.UpdateScroll(new Vec2(width, height), new Vec2(ScreenWidth, height), Vec2.Zero);
        scroller.SetStartPos();
    }

    protected override void OnFrame()
    {
        if (!panelSprite || State is StateOfShow.Hidden or StateOfShow.ChildShown) return;
        if (scroller) scroller.ScrollController();
        DragController(Camera.Main.ToWorld(InputS.mousePosition), groupObj.Name);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (!messageBox) return;
        messageBox.OnClickOk = messageBox.OnClose = null;
        messageBox.HideInstance();
    }
}
