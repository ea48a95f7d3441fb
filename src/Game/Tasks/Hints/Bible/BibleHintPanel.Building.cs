/*
 * Builds the panel's objects and keeps their geometry in step with its size. CreateObj comes
 * first: a set `background` is the sign that the panel is built, and EnableBibleIcon, ResizePanel
 * and SetSize do nothing without it. The two bars hang from the background, so they are made after
 * it, and Arrange runs once all of them exist. Later changes go through ResizePanel, which keeps
 * the reading place, to SetSize, which calls Arrange and refits the text viewer.
 */
namespace Quendrix;

public partial class BibleHintPanel
{
    public enum SizeState { Compact, Extend }

    const float ResizeStripHeight = 30, TitleHeight = 70, LessonIconSize = 56, Corner = 20, Rim = 3;

    /// <summary>The height left for the answer stars when no screen runs.</summary>
    const float UsualAnswerAreaHeight = 200;

    /// <summary>The hidden panel's icon lies this share of its width left of the panel's edge.</summary>
    const float IconShift = 0.21f, IconTilt = 24;

    /// <summary>Buttons and title lie in front of the text and of the masks that cut it.</summary>
    const float FrontPosZ = -14;

    Sprite? background;
    Sprite rim = null!, bibleIconSpr = null!;
    ButtonS bibleIconBtn = null!, resizeBtn = null!;
    SceneObject topBar = null!, bottomBar = null!;
    BibleReading reading = null!;
    SizeState sizeState;
    Vec2 defaultSize, extendedSize;

    public bool Extended => sizeState == SizeState.Extend;

    public bool EnableResizeBtn
    {
        set => resizeBtn.Object.Active = value;
    }

    public Vec3 BibleIconPos => background ? bibleIconSpr.Object.Position : Vec3.Zero;

    static float IconSize => 5.5f * padding;
    static float AnswerAreaHeight => RunningScreen?.answerAreaSize.Y ?? UsualAnswerAreaHeight;

    /// <summary>
    /// Counted from the panel's middle. A hidden panel has its left edge on the screen's right
    /// edge, so the icon's middle lies 0.21 of its width inside the screen and 0.5 + 0.21 = 0.71 of
    /// it shows, leaving the tilt aside.
    /// </summary>
    Vec2 HiddenIconPlace => new(-Size.X / 2 - IconShift * IconSize, 0);
    /// <summary>
    /// The icon's upper edge stands half a padding above the panel's.
    /// </summary>
    Vec2 ShownIconPlace => new(-Size.X / 2 + padding, Size.Y / 2 - IconSize / 2 + padding / 2);

    /// <summary>The distance from the panel's upper edge to the text.</summary>
    float HeadHeight => padding / 2 + (flags.HasFlag(Flag.LessonTitle) ? TitleHeight : 0);
    Vec2 ViewSize => new(Size.X, Size.Y - HeadHeight - ResizeStripHeight);

    /// <summary>Where the hidden panel's icon lies, for titles to keep clear of it.</summary>
    public Rect GetBibleIconLeftEdgePos() => new(ScreenWidth / 2 - (0.5f + IconShift) * IconSize, BibleIconPos.Y, IconSize, IconSize);

    /// <summary>Builds it hidden. Does nothing when it is built already.</summary>
    /// <param name="panelHeight">The height of the compact panel.</param>
    public void CreateObj(SceneObject parentTrf, float posY, float panelHeight, Color backgrdColor, Flag flags = Flag.None)
    {
        if (background) return;
        // Set before the bars are built: HeadHeight, the title and the reading buttons depend on
        // it.
        this.flags = flags;
        _size = defaultSize = new(ScreenWidth - 2 * padding, panelHeight);
        // Never lower than the compact panel. With a screen 1000 high, a bar of 100, a padding of
        // 20 and answers of 200 it is 680 high, but a compact height of 700 would win. It is
        // worked out once, with the answer area of the moment of building.
        extendedSize = new(Size.X, Math.Max(panelHeight, ScreenHeight - NaviBarHeight - padding - AnswerAreaHeight));
        Object.SetParent(parentTrf);
        CreateBackground(backgrdColor);
        CreateIcon();
        CreateTopBar();
        CreateBottomBar();
        SetAnimProp(SlideSeconds, Ease.OutQuart);
        SetDragTransfNames("biblePanelSpr;buttonBibleSpr;tr_background");
        OnChangeStatePanel = OnStatePanel;
        // The background of a hidden panel is inactive, so a pull must wake it before it comes
        // into view. This also lays out a text that has been waiting.
        OnDragBegan = () => SetPause(false);
        // Works out hiddenPos, which the next line needs.
        Arrange(posY);
        Object.LocalPosition = hiddenPos;
        SetPause(true);
    }

    void CreateBackground(Color color)
    {
        background = UiSprites.CreateRounded("biblePanelSpr", Object, "circleR40", Size, color, Corner);
        rim = UiSprites.CreateRounded("rim", background.Object, "circleR40", Size, Color.Parse("C98F57"), Corner + Rim);
        rim.Object.LocalPosition = new(0, -1, 0.5f);
        background.Object.Add<BoxCollider>();
        background.Object.Add<BoxCollider2D>();
        var button = AddQuietButton(background.Object);
        button.SubscribeOnButtonClick((string _) =>
        {
            // The tap reads resizeBtn only when it happens, as CreateBottomBar makes that button
            // later. Turning it off with EnableResizeBtn turns off the double tap too.
            if (button.IsDoubleClick && resizeBtn.Object.Active) ToggleSize();
        });
    }

    static ButtonS AddQuietButton(SceneObject o)
    {
        var button = o.Add<ButtonS>();
        button.SetNotScaleOnClick = button.muteClickSound = true;
        return button;
    }

    void CreateIcon()
    {
        var size = new Vec2(IconSize, IconSize);
        // Hangs from Object and not from the background, so it stays in view when SetPause
        // switches the background off. Its name is also in the list given to SetDragTransfNames,
        // and the two must agree.
        bibleIconSpr = TaskUtils.CreateSpriteFromCollection("buttonBibleSpr", Object, size, "HintsCollection", "bible_tab");
        var icon = bibleIconSpr.Object;
        icon.LocalPosition = ((Vec3)HiddenIconPlace).WithZ(FrontPosZ);
        icon.EulerAngles = new(0, 0, IconTilt);
        icon.Add<BoxCollider2D>().Size = 1.2f * size;
        var target = new SceneObject("bibleIconProt", icon) { LocalPosition = new(0, 0, 1) };
        target.Add<BoxCollider>().Size = 1.2f * size;
        bibleIconBtn = AddQuietButton(target);
        bibleIconBtn.SubscribeOnButtonClick((string _) => OnClickBibleIcon());
    }

    /// <summary>Fades the icon in, or hides it at once.</summary>
    public void EnableBibleIcon(bool enable)
    {
        if (!background) return;
        // A fade still under way would go on changing the alpha that is set below.
        bibleIconSpr.KillTweens();
        bibleIconSpr.Object.Active = enable;
        if (enable) bibleIconSpr.FadeTo(1, SlideSeconds);
        else bibleIconSpr.Alpha = 0;
    }

    void CreateTopBar()
    {
        topBar = new("TopBar", background!.Object);
        float inset = BibleButtons.Inset;
        BibleButtons.Create(topBar, "BibleClose", new(Size.X / 2 - inset, -1.3f * inset, 0), ButtonTypes.Close, ButtonColors.Blue, OnClickClose);
        if (!flags.HasFlag(Flag.LessonTitle) || OpenLesson is not { } lesson) return;
        AddLine(topBar, -HeadHeight);
        float left = -Size.X / 2 + IconSize, y = -HeadHeight / 2;
        // Keeps space for a lesson icon that may arrive later. The title then moves right by the
        // icon and a padding, and still ends IconSize - padding, that is 4.5 paddings, before the
        // panel's right edge.
        var room = new Vec2(Size.X - 2 * IconSize - LessonIconSize, TitleHeight);
        var title = UTextCreate.CreateFitted(topBar, "TitleText", lesson.title, room, new(0, y, 1), 35, minSize: 20);
        if (lesson.iconPath == "") return;
        Storage.GetTextureFromDiskAsync(lesson.LargeIconPath, picture =>
        {
            // The picture may arrive when the panel is gone, or not at all; the title then keeps
            // the place it was made at.
            if (!topBar || picture is null or Texture { HasFailed: true }) return;
            var icon = QenSprite.CreateSpriteFromTexture("icon", topBar, new(LessonIconSize, LessonIconSize), picture, roundEdges: 0.4f);
            icon.Object.LocalPosition = new(left + LessonIconSize / 2, y, 1);
            title.alignment = TextAlignment.MiddleLeft;
            title.gameObj.LocalPosition = new(left + LessonIconSize + padding + room.X / 2, y, 1);
        });
    }

    void CreateBottomBar()
    {
        bottomBar = new("BottomBar", background!.Object);
        AddLine(bottomBar, ResizeStripHeight);
        float x = Size.X / 2 - BibleButtons.Inset, y = BibleButtons.Inset;
        FontSizeButtons.Create(bottomBar, new(-x, y, 0), OnFontSizeChange);
        reading = BibleReading.Create(Object, bottomBar, new(x, y, 0), flags.HasFlag(Flag.PlayAllParts), ScrollToBiblePart);

        var handle = TaskUtils.CreateSpriteFromCollection("ResizeButton", bottomBar, new(44, 44), "ButtonIconCollection", "angleBracketIcon");
        handle.Color = ColorUtils.quendrixColors[QuendrixColors.DragHandle];
        handle.Object.LocalPosition = new(0, ResizeStripHeight / 2, 3);
        handle.Object.EulerAngles = new(0, 0, -90);
        // The handle is turned, so its height is the strip's width.
        handle.Object.Add<BoxCollider>().Size = new(54, Size.X - 4 * padding, 0);
        resizeBtn = handle.Object.Add<ButtonS>();
        resizeBtn.SubscribeOnButtonClick((string _) => ToggleSize());
        resizeBtn.SubscribeOnSwipe(way =>
        {
            // The panel's upper edge stays put, so the strip at the bottom moves up as the panel
            // shrinks: an upward swipe makes it compact, a downward one extends it. A swipe of (3,
            // -10) extends; one that goes more sideways, or exactly diagonal, does nothing.
            if (Math.Abs(way.Y) > Math.Abs(way.X)) ResizePanel(way.Y > 0 ? SizeState.Compact : SizeState.Extend);
        });
    }

    void AddLine(SceneObject bar, float y)
    {
        var line = TaskUtils.CreateSpriteFromCollection("line", bar, new(Size.X - 2 * padding, 1.5f), "ButtonIconCollection", "square16x16");
        line.Color = ColorUtils.quendrixColors[QuendrixColors.DragHandle].WithAlpha(0.25f);
        line.Object.LocalPosition = new(0, y, 4);
    }

    void ToggleSize()
    {
        // A large panel that leaves would take its icon off the screen.
        if (IsOpen) ResizePanel(Extended ? SizeState.Compact : SizeState.Extend);
    }

    /// <summary>
    /// Also called when the panel starts to hide, to make it compact again. A call with the present
    /// state changes nothing.
    /// </summary>
    public void ResizePanel(SizeState newState)
    {
        if (newState == sizeState || !background) return;
        // Measured before the size changes, because PlaceOf(0) differs between the states: 0 when
        // extended, just above the first words when compact. A text within 1 of the old start is
        // later moved to the new one. A place that isn't null also proves that the viewer exists.
        bool isAtStart = PlaceOf(0) is { } start && Math.Abs(textViewer!.ScrollPosition - start) < 1;
        bool isAtPassage = textViewer && textViewer.IsFoundInView;
        // Changed before the lines below, since both the choice of size and the second PlaceOf(0)
        // read Extended.
        sizeState = newState;
        SetSize(Extended ? extendedSize : defaultSize);
        // A marked passage that was in view goes before the start of the text. Any other place is
        // left to the viewer's own refit.
        if (isAtPassage) textViewer!.ShowFound();
        else if (isAtStart) textViewer!.SetScrollPos = PlaceOf(0) ?? 0;
        resizeBtn.Object.EulerAngles = new(0, 0, Extended ? 90 : -90);
    }

    /// <summary>Its upper edge stays below the answer stars.</summary>
    public void SetSize(Vec2 size)
    {
        if (!background) return;
        _size = size;
        // With a padding of 20, answers 200 high put the panel's upper edge 202 below the top of
        // the screen, and without an answer area it lies 10 below. On a screen 1000 high, a panel
        // of 400 then has its middle at 500 - 202 - 200 = 98.
        float above = AnswerAreaHeight > 0 ? AnswerAreaHeight + 0.1f * padding : 0.5f * padding;
        Arrange(ScreenHeight / 2 - above - size.Y / 2);
        // A slide that is under way would aim at the old height.
        if (State != StateOfShow.Hiding) Object.CompleteTweens();
        // Only the height is corrected; sideways the panel stays where a slide or a pull has
        // brought it.
        Object.LocalPosition = Object.LocalPosition.WithY(shownPos.Y);
        // A move under way would end at the place for the old size, so the icon is put straight at
        // the new one.
        bibleIconSpr.Object.KillTweens();
        bibleIconSpr.Object.LocalPosition = ((Vec3)(IsPanelHidden ? HiddenIconPlace : ShownIconPlace)).WithZ(FrontPosZ);
        FitViewer();
    }

    /// <summary>
    /// Fits the background, rim, colliders and bars to Size and renews the end points of the slide.
    /// It moves neither the panel nor the icon nor the text; SetSize does that afterwards.
    /// </summary>
    void Arrange(float posY)
    {
        background!.Stretch(Size);
        // The rim lies 1 lower than the panel and is 8 higher in all, so it shows 3 above and at
        // the sides, and 5 below.
        rim.Stretch(Size + new Vec2(2 * Rim, 2 * Rim + 2));
        background!.Object.Get<BoxCollider>()!.Size = Size;
        background.Object.Get<BoxCollider2D>()!.Size = Size;
        topBar.LocalPosition = new(0, Size.Y / 2, FrontPosZ);
        bottomBar.LocalPosition = new(0, -Size.Y / 2, FrontPosZ);

        shownPos = new(0, posY, biblePanelPosZ);
        hiddenPos = shownPos.WithX(ScreenWidth / 2 + Size.X / 2);
        // Between 15% and 20% of the screen's width: a safeAspect of 0.55 gives 1 - 0.825 = 0.175,
        // while 0.5 is held at 0.2 and 0.6 at 0.15.
        float wayOut = ScreenWidth * Math.Clamp(1 - 1.5f * safeAspect, 0.15f, 0.2f);
        SetDragProperties(shownPos, hiddenPos, DirectionMode.Horizontal, 8 * padding, 0.5f * padding, new(12 * padding, 0, wayOut, 0));
    }
}
