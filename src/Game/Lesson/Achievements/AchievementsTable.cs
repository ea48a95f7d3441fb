namespace Quendrix;

/// <summary>The list of all badges, with a cup that counts those that are earned. A tap on a row shows its details.</summary>
public sealed class AchievementsTable : QuendrixController
{
    const float PosZ = topBarPosZ - 20, DetailsPosZ = PosZ - 50, HeaderHeight = 190, RowHeight = 132, CupSize = 96;

    SlidingSheet sheet = null!;
    SlidingSheet? details;
    ScrollingHelper list = null!;
    float pressY;

    static float Width => DialogParts.ScreenBreadth;

    public static AchievementsTable Create(IReadOnlyList<Achievement> achievements)
    {
        float height = 0.81f * ScreenHeight;
        var sheet = SlidingSheet.Create("AchievementTable", new(Width, height), PosZ, HeaderHeight);
        var table = sheet.Object.Add<AchievementsTable>();
        table.sheet = sheet;
        table.CreateHeader(achievements.Count(one => one.IsUnlocked), achievements.Count);
        table.CreateList(achievements, new(Width, height - HeaderHeight));
        return table;
    }

    public void Close()
    {
        if (details) details.Close();
        sheet.Close();
    }

    void CreateHeader(int unlocked, int all)
    {
        var dark = ColorUtils.quendrixColors[QuendrixColors.DarkBrown];
        UTextCreate.CreateFitted(Object, "Header", Localization.Translate("achevements_header"), new(Width - 180, 56), new(0, -50, -1), 38,
            dark, FontStyle.Bold);
        var close = ButtonS_UI.CreateButtonS(Object, new(Width / 2 - 44, -44, -2 * padding), ButtonTypes.Close, new Vec2(64, 64));
        close.Object.Name = "CloseAchievements";
        close.SubscribeOnButtonClick((string _) => Close());

        // The text is written for 5 of 99.
        var parts = Localization.Translate("achevements_counter").Split("99");
        string words = string.Join($"{all}", parts.Select(part => part.Replace("5", $"{unlocked}")));
        var count = UTextCreate.CreateFitted(Object, "Count", words, new(0.6f * Width, 70), new((CupSize + padding) / 2, -130, -1), 50, dark);
        var cup = QenSprite.CreateSpriteFromTexture("CupImage", Object, new(CupSize, CupSize), "Textures/achievements_cup");
        cup.Object.LocalPosition = new(-(Math.Min(count.preferredWidth, 0.6f * Width) + padding) / 2, -130, -1);
    }

    void CreateList(IReadOnlyList<Achievement> achievements, Vec2 viewSize)
    {
        var view = new SceneObject("Table", Object) { LocalPosition = new(0, -HeaderHeight, -5) };
        var content = new SceneObject("content", view);
        foreach (var (i, achievement) in achievements.Index())
        {
            var size = new Vec2(Width - 2 * padding, RowHeight - padding);
            var row = AchievementViews.CreateRow(content, achievement, size);
            row.LocalPosition = new(0, -(i + 0.5f) * RowHeight, -1);
            row.Add<BoxCollider>().Size = size;
            var button = row.Add<ButtonS>();
            button.SetNotScaleOnClick = button.muteClickSound = true;
            button.SubscribeOnDown(_ => OnPressRow());
            button.SubscribeOnButtonClick((string _) => OnClickRow(achievement));
        }
        list = view.Add<ScrollingHelper>();
        list.SetScrollController(content, new(Width, achievements.Count * RowHeight + padding), DirectionMode.Vertical, viewSize,
            isSetMasks: true, fadeColor: ColorUtils.CreamLight);
    }

    void OnPressRow()
    {
        pressY = InputS.mousePosition.Y;
        // Rows that scrolled out of sight lie above the table, in front of its overlay.
        if (Camera.Main.ToWorld(InputS.mousePosition).Y > Object.Position.Y) Close();
    }

    void OnClickRow(Achievement achievement)
    {
        if (details || sheet.IsClosing || list.IsScrolling || Math.Abs(InputS.mousePosition.Y - pressY) >= TapFilter.TapWay) return;
        var size = new Vec2(Width, 0.52f * ScreenHeight);
        details = SlidingSheet.Create("InfoDlg", size, DetailsPosZ, size.Y);
        AchievementViews.FillDetails(details.Object, achievement, Width);
    }

    protected override void OnFrame()
    {
        if (!details && !sheet.IsClosing) list.UpdateScrolling();
    }

    protected override void OnDestroy()
    {
        if (details) details.Object.Destroy();
    }
}
