namespace Quendrix;

/// <summary>Covers the screen with a scrolling list of verses. The caller pauses the task; the back button resumes it.</summary>
public sealed class BibleVersesOverlay : QuendrixController
{
    const float PosZ = -700, BandPosZ = -15, VerseFontSize = 32, ReferenceFontSize = 24;

    SceneObject bibleVersesContainer = null!;
    ScrollingHelper scroller = null!;
    float contentHeight;

    static float BandHeight => 1.2f * NaviBarHeight;
    static float TextWidth => DialogParts.ScreenBreadth - 6 * padding;

    /// <summary>Inactive until <see cref="ShowVerses"/>.</summary>
    public static BibleVersesOverlay Create(SceneObject parent)
    {
        var ground = TaskUtils.CreateOverlay(parent, new(ScreenWidth, ScreenHeightUnSafe), ColorUtils.CreamLight, "BibleVersesOverlay", true, true);
        ground.Object.LocalPosition = new(0, 0, PosZ);
        var overlay = ground.Object.Add<BibleVersesOverlay>();
        overlay.Build();
        overlay.Object.Active = false;
        return overlay;
    }

    void Build()
    {
        var book = TaskUtils.CreateSpriteFromCollection("Book", AddBand("TopOverlay", 1), new(76, 76), "HintsCollection", "bible_tab");
        book.Object.LocalPosition = new(0, 0, -1);
        var back = ButtonS_UI.CreateButtonS(AddBand("BottomOverlay", -1), new(0, 0, -1), ButtonTypes.Backward, new Vec2(70, 70), ButtonColors.Blue);
        back.Object.Name = "BackButton";
        back.SubscribeOnButtonClick((string _) =>
        {
            Cleanup();
            Object.Active = false;
        });

        var view = new SceneObject("View", Object) { LocalPosition = new(0, ScreenHeight / 2 - BandHeight, -1) };
        bibleVersesContainer = new("BibleVerses", view);
        scroller = view.Add<ScrollingHelper>();
        scroller.SetScrollController(bibleVersesContainer, Vec2.Zero, DirectionMode.Vertical, new(ScreenWidth, ScreenHeight - 2 * BandHeight));
    }

    /// <param name="side">1 for the upper edge, -1 for the lower.</param>
    SceneObject AddBand(string name, int side)
    {
        var band = TaskUtils.CreateOverlay(Object, new(ScreenWidth, BandHeight), ColorUtils.CreamShade, name, true, true).Object;
        band.LocalPosition = new(0, side * (ScreenHeight - BandHeight) / 2, BandPosZ);
        return band;
    }

    /// <summary>Adds them below those that it shows already, and scrolls to the top.</summary>
    public void ShowVerses(IEnumerable<BibleVerse> verses)
    {
        Object.Active = true;
        foreach (var verse in verses)
        {
            contentHeight += 2 * padding;
            var item = new SceneObject("BibleVerse", bibleVersesContainer);
            AddText(item, "Verses", verse.text.Replace(@"\r\n", "\n"), VerseFontSize, QuendrixColors.TextDark, TextAlignment.UpperLeft);
            AddText(item, "Reference", verse.reference, ReferenceFontSize, QuendrixColors.Red, TextAlignment.UpperRight);
        }
        scroller.UpdateContentSize(new(ScreenWidth, contentHeight + padding));
        scroller.Position = Vec2.Zero;
    }

    void AddText(SceneObject item, string name, string words, float size, QuendrixColors color, TextAlignment alignment)
    {
        var text = UTextCreate.CreateUiTextGO(item, name);
        text.verticalOverflow = VerticalWrapMode.Overflow;
        text.Init(new(TextWidth, size), size, ColorUtils.quendrixColors[color], words, alignment, new(0.5f, 1));
        text.gameObj.LocalPosition = new(0, -contentHeight, -1);
        contentHeight += text.preferredHeight + padding / 2;
    }

    /// <summary>Resumes the task and removes the verses.</summary>
    public void Cleanup()
    {
        if (_LessonScene) _LessonScene.SetPauseTask(false);
        TaskUtils.DestroyObjs([.. bibleVersesContainer.Children]);
        contentHeight = 0;
    }

    protected override void OnFrame() => scroller.UpdateScrolling();
}
