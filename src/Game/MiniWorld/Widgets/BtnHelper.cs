namespace Quendrix.Brivo2d;

/// <summary>A button of the mini-world. Those on the touch list are pressed through the joystick, so that any finger counts.</summary>
public class BtnHelper : MCtrl
{
    const int NoTouch = -1;

    public static List<BtnHelper> btnsList = [];

    IQenText? tm;
    BoxCollider? boxColl;
    bool isTouchEvent;
    int touchId = NoTouch;
    Action? OnClick;
    Action<string>? OnMseOver;

    /// <summary>A text that is a button.</summary>
    public static BtnHelper CreateBtn(SceneObject parentTrf, string nameBtn, Vec3 lpos, bool isAddToTouchList)
    {
        var label = CreateText(parentTrf, nameBtn, new(15, 3.8f), 1, 4, defColor, "");
        label.gameObj.LocalPosition = lpos;
        label.gameObj.GetOrAdd<BoxCollider>();
        var button = label.gameObj.Add<BtnHelper>();
        button.tm = label;
        if (isAddToTouchList) button.AddToTouchList();
        return button;
    }

    protected override void OnCreate() => boxColl = Object.Get<BoxCollider>();
    protected override void OnDestroy() => btnsList.Remove(this);

    public string Text
    {
        get => tm?.text ?? "";
        set
        {
            if (tm is null) return;
            tm.text = value;
            boxColl!.Size = new(tm.preferredWidth / Object.LocalScale.X, tm.fontSize / Object.LocalScale.Y, 0);
        }
    }

    public Color Color
    {
        get => tm?.color ?? Color.White;
        set => tm?.color = value;
    }

    public void ResetColor() => Color = defColor;

    public void AddToTouchList()
    {
        btnsList.Add(this);
        isTouchEvent = true;
    }

    /// <summary>Replaces the earlier actions.</summary>
    public void SubscriberOnMouse(Action<string>? onMouseOver, Action? onClickBtn) => (OnMseOver, OnClick) = (onMouseOver, onClickBtn);

    public void Click() => OnClick?.Invoke();

    /// <param name="lpos">A point of the world.</param>
    public void CheckTouchBegin(Vec3 lpos, int touchId)
    {
        if (Contains(lpos)) this.touchId = touchId;
    }

    public void CheckTouchEnd(Vec3 lpos, int touchId)
    {
        if (touchId != this.touchId || !Contains(lpos)) return;
        this.touchId = NoTouch;
        Click();
    }

    bool Contains(Vec2 point) => boxColl && boxColl.IsOn && boxColl.Bounds.Rect.Contains(point);

    protected override void OnPointerOver() => OnMseOver?.Invoke(Object.Name);

    protected override void OnPointerDown()
    {
        if (!isTouchEvent) Color = overColor;
    }

    protected override void OnPointerUp()
    {
        if (!isTouchEvent && IsAlive) ResetColor();
    }

    protected override void OnPointerClick()
    {
        if (!isTouchEvent) Click();
    }
}
