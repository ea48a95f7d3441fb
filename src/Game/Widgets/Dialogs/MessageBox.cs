namespace Quendrix;

/// <summary>
/// Says something while the game goes on. A box slides to the middle and waits for its OK; a panel rises at the lower edge, with or
/// without a button. Either goes when something else is touched. Several can be up.
/// </summary>
public partial class MessageBox : QuendrixController
{
    const float EffectSeconds = 0.5f;

    /// <summary>All open boxes, the oldest first.</summary>
    public static readonly List<MessageBox> instances = [];

    ItemAnim anim = null!;
    SceneObject protection = null!;
    ButtonS_UI? button;
    Vec3 startPosition, endPosition;
    string modeStr = "";
    bool isPanelView, isProtected, isHiding, hasPrice;
    int effMode, intanceId;
    long shownIn;
    Arrival arrival = new();

    /// <summary>Lets the sender find its box and avoid showing the same message twice.</summary>
    public string tagN = "";

    /// <summary>Called with the sender's parameter when the box has closed.</summary>
    public Action<string>? OnClose;

    /// <summary>Called once with the sender's parameter when the button is pressed.</summary>
    public Action<string>? OnClickOk;

    public bool isShown { get; private set; }
    public bool IsShown => isShown;

    /// <summary>True for a box that was shown by <see cref="ShowAsPanel"/>.</summary>
    public bool isPanel() => modeStr != "";

    public static bool IsBoxOpen => instances.Any(box => box.isShown && !box.isPanelView);
    public static bool IsOfferOpen => instances.Any(box => box.isShown && box.hasPrice);
    public static bool IsPanelOpen => instances.Any(box => box.isShown && box.isPanelView);

    public static int isInstances() => instances.Count;
    public static List<MessageBox> GetInstances() => instances;

    public void SubscribeOnCloseEvent(Action<string> action) => OnClose = action;
    public void SubscribeOnClickOkEvent(Action<string> action) => OnClickOk = action;

    public void ShowInstance(int effectMode)
    {
        if (isHiding) return;
        effMode = Math.Clamp(effectMode, 0, 6);
        anim.TweenEffect(endPosition, effMode, EffectSeconds, true);
        isShown = true;
        shownIn = Clock.Frame;
        arrival = new();
    }

    /// <summary>Slides the box back out and destroys it. On its way it takes no touches from the buttons that it passes.</summary>
    public void HideInstance()
    {
        if (isHiding) return;
        isHiding = true;
        isShown = false;
        protection.Active = false;
        if (button) button.Enabled = false;
        anim.TweenEffect(startPosition, effMode, EffectSeconds, false).OnEndEffect(() => OnClose?.Invoke(modeStr));
    }

    public static void HideAllPanel()
    {
        foreach (var box in instances.ToArray())
            if (box.isPanelView) box.HideInstance();
    }

    /// <summary>
    /// Closes the newest box without pressing its button. False when there is none; panels are not closed. A form asks this first when
    /// Enter is pressed, since the box lies over it.
    /// </summary>
    public static bool CloseBox()
    {
        if (instances.FindLast(box => box.isShown && !box.isPanelView) is not { } newest) return false;
        newest.HideInstance();
        return true;
    }

    /// <summary>Destroys all boxes at once, without calling their callbacks.</summary>
    public static void DestroyAll(bool forceDestroyProtected = false)
    {
        foreach (var box in instances.ToArray())
        {
            if (box.isProtected && !forceDestroyProtected) continue;
            instances.Remove(box);
            TaskUtils.DestroyTrf(box.Object);
        }
    }

    protected override void OnDestroy() => instances.Remove(this);

    protected override void OnFrame()
    {
        if (!isShown) return;
        if (button && button.IsUpCheckOnce)
        {
            HideInstance();
            if (OnClickOk is null) return;
            HideAllPanel();
            OnClickOk(modeStr);
        }
        else if (Clock.Frame > shownIn && InputS.GetMouseButtonDown(0) && IsTouchedElsewhere && !TapFilter.Refuses(arrival)) HideInstance();
    }

    /// <summary>A panel without a button also goes when it is touched itself.</summary>
    bool IsTouchedElsewhere
    {
        get
        {
            if (InputS.ObjectUnderPointer is not { } touched) return false;
            if (touched.GetAbove<MessageBox>() == this) return !button;
            return touched.Name != ButtonName && touched.Tag != "item2" && touched.Get<ButtonS_UI>() is not { ButtonType: ButtonTypes.Ru };
        }
    }
}
