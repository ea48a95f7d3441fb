namespace Quendrix;

/// <summary>The five buttons at the bottom of every lesson screen.</summary>
public sealed partial class NaviBar : DraggablePanel, INaviBar
{
    const int BackSlot = 0, HintSlot = 1, PauseSlot = 2, MusicSlot = 3, ForwardSlot = 4;

    /// <summary>The background reaches this far below the screen, so that only its upper corners are round.</summary>
    const float Skirt = 52;

    const float BlockSeconds = 1;

    static readonly ButtonTypes[] firstIcons = [ButtonTypes.Backward, ButtonTypes.Home, ButtonTypes.Up, ButtonTypes.Music, ButtonTypes.Forward];
    static NaviBar? instance;

    ButtonS_UI[] buttonScripts = [];
    RotateHandler buttonUpRotateHandler = null!;
    CircleTimerScript b4timer = null!;
    Lesson? _lesson;

    public static bool IsInstance => instance;

    public static NaviBar Instance
    {
        get
        {
            if (instance) return instance;
            instance = new SceneObject("NaviBar").Add<NaviBar>();
            instance.InitObjs();
            return instance;
        }
    }

    public static void DestroyInstance()
    {
        if (instance) instance.Object.Destroy();
        instance = null;
    }

    public SceneObject sceneObject => Object;
    public Lesson lesson { set => _lesson = value; }
    public bool IsVisible { get; private set; }

    public Vec3 FwdButtonDefPos => shownPanelPos + SlotPos(ForwardSlot);
    public Vec3 HomeButtonDefPos => shownPanelPos + SlotPos(HintSlot);
    public Vec3 HintButtonPos => HomeButtonDefPos;
    public ButtonS FwdButtonScrt => Forward;
    public ButtonS HintButtonScrt => buttonScripts[HintSlot];

    ButtonS_UI Forward => buttonScripts[ForwardSlot];
    static float ButtonSide => 0.8f * NaviBarHeight;

    /// <summary>From one slot to the next. The partner edition's frame takes some room at both ends.</summary>
    float BtnStep => (Size.X / 2 - Size.Y / 2 - (AppConfig.EnableHomeSceneBorder ? 1.5f * padding : 0.5f * padding)) / 2;

    Vec3 SlotPos(int slot) => new((slot - PauseSlot) * BtnStep, -ButtonSide / 2 - (AppConfig.EnableHomeSceneBorder ? 0.1f : 0.8f) * padding, -1);

    public void InitObjs()
    {
        var size = new Vec2(landscape ? 0.9f * ScreenWidth : ScreenWidth, NaviBarHeight + unsafeAreaBotHeight);
        if (!panelSprite) Build(size);
        Resize(size);
        var hidden = new Vec3(0, -ScreenHeight / 2 - size.Y - NaviBarHeight - padding, naviBarPosZ);
        SetDragProperties(new(0, NaviBarTopYPos, naviBarPosZ), hidden, DirectionMode.Vertical);
        SetAnimProp(0.5f, Ease.OutQuart);
        Object.LocalPosition = IsPanelShown ? shownPanelPos : hiddenPanelPos;
        PlaceButtons();
    }

    void Build(Vec2 size)
    {
        CreateBaseSpr2dObj("128xNavibar", size, AppConfig.naviBarTransparent ? Color.Clear : Color.White,
            _LessonScene ? _LessonScene.Object : objectsTrf, isCollider3d: true, isCollider2D: true, anchor: TaskUtils.Anchor.UpperCenter);
        buttonScripts = [.. firstIcons.Select(CreateButton)];
        buttonUpRotateHandler = buttonScripts[PauseSlot].SetRotateble(Vec3.Zero, new(0, 0, 180));
        b4timer = Forward.AttachTimer();
        StopFwdButtonTimer();
        Forward.enabledInDeveloperMode = true;
    }

    ButtonS_UI CreateButton(ButtonTypes icon, int slot)
    {
        var button = ButtonS_UI.CreateButtonS(panelSprite!.Object, new(0, 0, -1), icon, new(ButtonSide, ButtonSide), ButtonColors.Red);
        button.Id = slot;
        button.Object.Name = "btn" + slot;
        button.SubscribeOnDown(_ => guards[slot].Touch(DeedOf(slot)));
        button.SubscribeOnButtonClick(OnClickAnyBtns);
        return button;
    }

    void Resize(Vec2 size)
    {
        _size = size;
        panelSprite!.Stretch(size.WithY(size.Y + Skirt));
        var collider = panelSprite!.Object.Get<BoxCollider>()!;
        (collider.Size, collider.Center) = (size, new Vec2(0, -size.Y / 2));
        Collider2d!.Size = size;
    }

    void PlaceButtons()
    {
        for (int slot = 0; slot < ForwardSlot; slot++) buttonScripts[slot].Object.LocalPosition = SlotPos(slot);
        if (ButtonsMode == NaviMode.LResult && AppConfig.hideRewindButton) SpreadFourButtons();
        ShapeForward(isWide, seconds: 0);
    }

    public override void ShowPanel(float duration)
    {
        base.ShowPanel(duration);
        IsVisible = true;
    }

    public override void HidePanel(float duration)
    {
        base.HidePanel(duration);
        IsVisible = false;
    }

    public void SetVisible(bool value)
    {
        if (value) ShowPanel(0);
        else HidePanel(0);
    }

    public void EnableButton(int num, bool value) => buttonScripts.ElementAtOrDefault(num)?.EnableButtonUI(value);
    public void EnableFwdButton(bool value) => EnableButton(ForwardSlot, value);
    public bool IsFwdButtonEnabled() => Forward.Enabled;
    public void EnablePlayButton() => EnableButton(PauseSlot, true);
    public void DisableBackButton() => EnableButton(BackSlot, false);
    public void EnableReplayButton(bool value) => buttonScripts.FirstOrDefault(b => b.ButtonType == ButtonTypes.Replay)?.EnableButtonUI(value);
    public void HighlightButton(int btnIdx, bool highlight) => buttonScripts[btnIdx].Highlight(highlight);

    public void EnableFwdBackButtons()
    {
        SetButtonForwardDefault();
        EnableFwdButton(true);
        EnableButton(BackSlot, true);
    }

    public void EnableHomeButton()
    {
        EnableButton(HintSlot, true);
        HintButtonScrt.IsPaused = false;
    }

    public void DisableAllButtons()
    {
        foreach (var button in buttonScripts) button.EnableButtonUI(false);
    }

    /// <summary>No button of the game clicks for a second. Those of the bar stay disabled until a mode enables them.</summary>
    public void DisableButtonsUntilStable()
    {
        DisableAllButtons();
        ButtonS.allButtonsDisabled = true;
        mainScript.After(BlockSeconds, () => ButtonS.allButtonsDisabled = false);
    }

    public void SetPause(bool enable)
    {
        foreach (var button in buttonScripts) button.IsPaused = enable;
    }
}
