namespace Quendrix;

/// <summary>The developers' quick tools. On every screen a gear sticks out of the left edge; a tap or a drag slides the panel in.</summary>
public sealed partial class DevPanel : DraggablePanel
{
    const float SlideSeconds = 0.5f, GearAlpha = 0.7f, GearAlphaWhenShown = 0.2f;

    /// <summary>In front of all that lies on the Bible panel, whose icon is where the open panel has its gear.</summary>
    const float PosZ = biblePanelPosZ - 100;

    static readonly Color ground = new(0.3f, 0.3f, 0.3f);
    static DevPanel? instance;

    SceneObject sheet = null!;
    QenSprite gear = null!;

    public static bool IsShown => instance && instance.IsPanelShown;

    /// <summary>Makes the panel exist exactly in developer mode and during the automatic test.</summary>
    public static void CreateIfWanted()
    {
        if (IsDisableDevPanel || !Settings.isDeveloperMode && !Settings.isAutoTest) DestroyInstance();
        else if (!instance) (instance = new SceneObject("DevPanel").Add<DevPanel>()).Build();
    }

    public static void DestroyInstance()
    {
        if (instance) instance.Object.Destroy();
    }

    void Build()
    {
        Size = new(Math.Min(ScreenWidth, 540) - 5 * padding, MostRows * (RowHeight + padding));
        sheet = TaskUtils.CreateOverlay(Object, Size, ground, "developPanelSpr", isBoxCollider: true).Object;
        sheet.LocalPosition = Vec3.Zero;
        new SceneObject("developPanelSpr", sheet).Add<BoxCollider2D>().Size = Size;
        AddGear();
        AddTools();
        Place();
        SetDragTransfNames("developPanelSpr btnSpr");
        SetAnimProp(SlideSeconds, Ease.OutQuart);
        SubscribeOnChangeStatePanelEvent(OnStatePanel);
        SubscribeOnDragBeganEvent(() => sheet.Active = true);
        _OrientationHandler?.SubscribeOnChangeOrient(Place);
    }

    void AddGear()
    {
        var size = new Vec2(6 * padding, 6 * padding);
        gear = QenSprite.CreateSpriteFromCollection("btnSpr", Object, size, "ButtonIconCollection", "gearIcon", isCollider2d: true);
        gear.Object.LocalPosition = new(Size.X / 2 + 1.5f * padding, Size.Y / 2 - 3 * padding, -1.5f);
        gear.Color = ground.WithAlpha(GearAlpha);
        var touchArea = new SceneObject("devPanelIconProt", gear.Object);
        touchArea.Add<BoxCollider>().Size = new(size.X, size.Y, 0.5f);
        touchArea.Add<ButtonS>().SubscribeOnButtonClick((string _) =>
        {
            if (IsPanelHidden) ShowPanel(SlideSeconds);
            else if (IsPanelShown) HidePanel(SlideSeconds);
        });
    }

    /// <summary>Puts the panel beyond the left edge, at first and whenever the screen gets another shape.</summary>
    void Place()
    {
        float y = (ScreenHeight - Size.Y) / 2 - 10 * padding;
        SetDragProperties(new((Size.X - ScreenWidth) / 2, y, PosZ), new((-Size.X - ScreenWidth) / 2, y, PosZ), DirectionMode.Horizontal,
            8 * padding, padding / 2, new(12 * padding, 0, ScreenWidth * Math.Clamp(1 - safeAspect, 0.3f, 0.5f), 0));
        if (IsPanelShown) HidePanel(SlideSeconds);
        else (Object.LocalPosition, sheet.Active) = (hiddenPanelPos, false);
    }

    void OnStatePanel(StateOfShow state)
    {
        sheet.Active = state != StateOfShow.Hidden;
        if (state == StateOfShow.Shown) gear.DoFade(GearAlphaWhenShown, 0.8f);
        if (state != StateOfShow.Hidden) return;
        gear.DoFade(GearAlpha, 0.4f);
        StopTestEncour();
        if (linkField.IsSelected) linkField.CloseKeyb();
    }

    protected override void OnFrame()
    {
        DragController(Camera.Main.ToWorld(InputS.mousePosition));
        if (autoTestBox.IsCkecked != Settings.isAutoTest) autoTestBox.ToggleCheck();
        if (linkField.IsSelected) linkField.UpdateInputText();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _OrientationHandler?.UnSubscribeOnChangeOrient(Place);
    }
}
