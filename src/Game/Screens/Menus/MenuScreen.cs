namespace Quendrix;

/// <summary>
/// What the menus share: the landscape, a panel with a title and a scrolling list, and one button that leads back. A menu hides
/// what lies below it and takes all taps; the back key does what its button does.
/// </summary>
public abstract class MenuScreen : ScrollArea
{
    const float Widest = 620, Rim = 14;

    /// <summary>Each menu lies this much before the one below it.</summary>
    const float LayerDepth = 70;

    protected const float RowHeight = 72, RowGap = 12;

    /// <summary>How much higher the rows of a short menu may get, to fill its page.</summary>
    const float HighestRow = 1.35f, WidestGap = 30;
    const int LargestCaption = 34;

    /// <summary>A long list fades out above the buttons.</summary>
    const float FadeHeight = 60, FadeDepth = -10;

    protected static readonly Vec2 PictureSize = new(76, 76);

    int knownScreens, rowCount;
    float used, rowScale = 1, gap = RowGap;

    /// <summary>The menu that the child sees; null when none is open.</summary>
    public static MenuScreen? Top => objectsTrf.Children.Where(child => child && child.Active)
        .Select(child => child.Get<MenuScreen>()).LastOrDefault(menu => menu);

    /// <summary>Holds the rows, which hang down from it.</summary>
    protected SceneObject Rows { get; private set; } = null!;

    protected float RowWidth => Size.X - 64;

    /// <summary>What its button and the back key do.</summary>
    public abstract void GoBack();

    /// <summary>Adds the rows, from the top.</summary>
    protected abstract void Fill();

    /// <param name="extraTitleRoom">Free room between the title and the list.</param>
    protected void Build(string heading, ButtonTypes wayBack, float extraTitleRoom = 0)
    {
        int menusBelow = objectsTrf.Children.Count(child => child && child != Object && child.Get<MenuScreen>());
        float z = settingsScenePosZ - menusBelow * LayerDepth;
        float edge = AppConfig.EnableHomeSceneBorder ? Rim + padding : Rim;
        var size = new Vec2(Math.Min(ScreenWidth - 2 * edge, Widest), ScreenHeight - 2 * edge);
        buttonSize = new(72, 72);
        CreateBaseObj(Object.Name, objectsTrf, new(0, 0, z), size, heading, bottomLine: true,
            titleProp: new(titleExtAreaHeight: extraTitleRoom));
        title?.fontStyle = FontStyle.Bold;
        title?.gameObj.LocalPosition += new Vec3(0, shiftTitlePosY, 0);
        (titleBottomYPos, naviBtnPosY) = (titleBottomYPos + shiftTitlePosY, (BottomHeight - size.Y) / 2 + 2);
        SetBoxColliders(new(ScreenWidth, ScreenHeight));
        AddLandscape(Object);
        TaskUtils.CreateCustomPanel(Object, new(0, 0, 1), size, "panelBorder");
        if (wayBack == ButtonTypes.Home) AddHomeButton().Object.Name = "GoHome";
        else if (wayBack == ButtonTypes.Backward) AddBackButton().Object.Name = "Back";
        mainScript.SetFlavorFrame(z - LayerDepth + padding);
        Refill();
    }

    /// <summary>Builds the rows anew; the list stays where it was.</summary>
    /// <param name="fromTop">The list goes to its beginning instead.</param>
    protected void Refill(bool fromTop = false)
    {
        float position = scroller && !fromTop ? scroller.Position.Y : 0;
        if (scrollingHelper) scrollingHelper.Object.Destroy();
        knownScreens = Lesson.systemTaskDic.Count;
        FillRows(1, RowGap, 0);
        if (FillsPage && used < scrollViewSize.Y) FillPage(used);
        bool isLong = used > scrollViewSize.Y + RowGap;
        // At its end the last row lies above the fade.
        if (isLong) used += FadeHeight - gap;
        scrollingHelper = new SceneObject("List", Object) { LocalPosition = new(0, titleBottomYPos, -2) }.Add<ScrollingHelper>();
        var view = scrollViewSize.WithX(Size.X - 2 * padding);
        scroller = scrollingHelper.SetScrollController(Rows, new(view.X, used), DirectionMode.Vertical, view, isSetMasks: true,
            isBotProtect: true, isTopProtect: true);
        scroller.Position = new(0, Math.Clamp(position, 0, Math.Max(0, used - view.Y)));
        scrollingHelper.ShowLines(isLong, false, ColorUtils.quendrixColors[QuendrixColors.BrownTransp]);
        if (isLong) ListFade.Create(scrollingHelper.Object, new(view.X, FadeHeight), ColorUtils.CreamLight, new(0, FadeHeight / 2 - view.Y, FadeDepth));
    }

    void FillPage(float least)
    {
        // Larger letters may take more lines: then the rows grow less.
        for (float scale = Math.Min(scrollViewSize.Y / least, HighestRow); ; scale = Math.Max(1, scale - 0.05f))
        {
            float free = scrollViewSize.Y - scale * least;
            float between = Math.Min(scale * RowGap + free / rowCount, WidestGap), rest = free - (between - scale * RowGap) * rowCount;
            Rows.Destroy();
            FillRows(scale, between, rest / 3);
            if (scale == 1 || used <= scrollViewSize.Y + RowGap) return;
        }
    }

    void FillRows(float scale, float between, float above)
    {
        (rowScale, gap, used, rowCount, Rows) = (scale, between, between / 2 + above, 0, new SceneObject("content"));
        Fill();
    }

    /// <summary>Its rows grow and spread where they would leave half of the page empty.</summary>
    protected virtual bool FillsPage => false;

    /// <summary>The size of a button or box that is usually so large.</summary>
    protected float Grown(float size) => size * rowScale;

    /// <summary>Takes room for a row, and gives its middle.</summary>
    /// <param name="height">That of a button when null.</param>
    protected Vec3 NextRow(float? height = null)
    {
        float taken = height ?? Grown(RowHeight);
        rowCount++;
        used += taken + gap;
        return new(0, gap + taken / 2 - used, 0);
    }

    protected void AddButton(string key, ButtonTypes icon, Action press, string? caption = null, ButtonColors? color = null) =>
        ButtonS_UI.CreateButtonS(Rows, NextRow(), icon, new(RowWidth, Grown(RowHeight)),
            color ?? (AppConfig.isAdventureMode ? ButtonColors.Green : ButtonColors.Blue),
            caption ?? Localization.Translate(key), fontMaxSize: Math.Min((int)Grown(30), LargestCaption)).Named(key, press);

    /// <param name="picture">Draws one of the <see cref="PictureSize"/>, left of the text.</param>
    protected void AddParagraph(string text, float fontSize, TextAlignment alignment = TextAlignment.UpperLeft, Action<SceneObject>? picture = null)
    {
        float aside = picture is null ? 0 : PictureSize.X + 1.5f * padding;
        var paragraph = UTextCreate.CreateUiTextGO(Rows, "Paragraph");
        paragraph.Init(new(RowWidth - aside, ScreenHeight), fontSize, ColorUtils.quendrixColors[QuendrixColors.TextDefault], text, alignment,
            new(0.5f, 1));
        float height = paragraph.preferredHeight;
        paragraph.TextContainerSize = new(RowWidth - aside, height + 1);
        var middle = NextRow(picture is null ? height : Math.Max(height, PictureSize.Y));
        paragraph.gameObj.LocalPosition = middle + new Vec3(aside / 2, height / 2, -1);
        picture?.Invoke(new("PicturePlace", Rows) { LocalPosition = middle + new Vec3((PictureSize.X - RowWidth) / 2, 0, -1) });
    }

    protected void AddPicture(string path, float height)
    {
        var picture = Sprite.Create("Picture", Rows, Assets.Picture(path));
        (picture.Size, picture.Object.LocalPosition) = (picture.Size * (height / picture.Size.Y), NextRow(height));
    }

    public void AddButtonToAbout()
    {
        var button = AddAboutButton().Named("AboutButton", LoadAbout).Object;
        button.LocalPosition = new(button.LocalPosition.X, naviBtnPosY, -4 * padding);
    }

    /// <summary>Closes a menu that lies over another screen. What lay below shows again, or home when nothing did.</summary>
    protected void CloseOverlay(string sceneName)
    {
        Remove(sceneName);
        if (Top is { } below) mainScript.SetFlavorFrame(below.Object.LocalPosition.Z - LayerDepth + padding);
        else if (!_LessonScene) LoadHome(forceNotLoadSysScene: true);
    }

    /// <summary>Destroys it, and takes it off the screen stack and the back stack.</summary>
    protected void Remove(string sceneName)
    {
        Object.Destroy();
        if (Main.lastActiveScene != sceneName) return;
        UnloadTopScene();
        BackController.Pop();
    }

    protected override void OnBackBtnClick(int id) => GoBack();

    protected override void OnClickHomeBtn(int id) => GoBack();

    /// <summary>The entry of a system screen appears when its lesson arrives.</summary>
    protected override void OnUpdate()
    {
        if (knownScreens != Lesson.systemTaskDic.Count) Refill();
    }
}
