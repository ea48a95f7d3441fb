namespace Quendrix;

/// <summary>
/// Says something while the game goes on. A box slides to the middle and waits for its OK; a panel rises at the lower edge,
/// with or without a button. Either goes when something else is touched. Several can be up. The other file: what is on
/// them (Building).
/// </summary>
public partial class MessageBox : QuendrixController
{
    const float EffectSeconds = 0.5f;

    /// <summary>All that are up, the oldest first.</summary>
    public static readonly List<MessageBox> instances = [];

    ItemAnim anim = null!;
    ButtonS_UI? button;
    Vec3 startPosition, endPosition;
    string modeStr = "";
    bool isPanelView, isProtected, isHiding;
    int effMode, intanceId;
    long shownIn;

    /// <summary>By this the sender can find it, and need not say the same twice.</summary>
    public string tagN = "";

    /// <summary>Called with the sender's own word when it is gone.</summary>
    public Action<string>? OnClose;

    /// <summary>Called with the sender's own word, once, when its button was pressed.</summary>
    public Action<string>? OnClickOk;

    public bool isShown { get; private set; }
    public bool IsShown => isShown;

    /// <summary>Somebody asks something with it.</summary>
    public bool isPanel() => modeStr != "";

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
    }

    /// <summary>Goes back to where it came from, and is gone.</summary>
    public void HideInstance()
    {
        if (isHiding) return;
        isHiding = true;
        isShown = false;
        if (button) button.Enabled = false;
        anim.TweenEffect(startPosition, effMode, EffectSeconds, false).OnEndEffect(() => OnClose?.Invoke(modeStr));
    }

    public static void HideAllPanel()
    {
        foreach (var box in instances.ToArray())
            if (box.isPanelView) box.HideInstance();
    }

    /// <summary>Takes the newest box away without its OK. False when there is none; panels stay.</summary>
    public static bool CloseBox()
    {
        if (instances.FindLast(box => box.isShown && !box.isPanelView) is not { } newest) return false;
        newest.HideInstance();
        return true;
    }

    /// <summary>At once, and without a word to their senders.</summary>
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
        else if (Clock.Frame > shownIn && InputS.GetMouseButtonDown(0) && IsTouchedElsewhere) HideInstance();
    }

    /// <summary>A panel without a button also goes when it is touched itself.</summary>
    bool IsTouchedElsewhere
    {
        get
        {
            if (Rays.Seen(Camera.Main, InputS.mousePosition, RayDistance)?.Object is not { } touched) return false;
            if (touched.GetAbove<MessageBox>() == this) return !button;
            return touched.Name != ButtonName && touched.Tag != "item2" && touched.Get<ButtonS_UI>() is not { ButtonType: ButtonTypes.Ru };
        }
    }
}
