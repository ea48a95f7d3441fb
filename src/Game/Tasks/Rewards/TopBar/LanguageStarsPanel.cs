/*
 * Shows star totals as a panel that slides out from behind the star counter. Create places the
 * list below the counter, and Build reads the totals once, sizes the panel, adds a row for each
 * and attaches a scroller only when they don't fit. Show and Hide then move the inner panel
 * between local heights 0 and its own height. Since the rows are not refreshed afterwards, new
 * totals need a new list, which StarScorePanel makes each time it opens one.
 */
using System.Globalization;

namespace Quendrix;

/// <summary>The list that drops from the star counter: the stars of achievements, of this language, and of every other that has some.</summary>
public class LanguageStarsPanel : QuendrixController
{
    const float SlideSeconds = 0.3f, OpenSeconds = 2.5f, NarrowestWidth = 140;

    /// <summary>Behind the top bar's strip; and how deep the panel and its rows are.</summary>
    const float BehindTheBar = 10, Depth = 4;

    /// <summary>
    /// Only this child slides. The component's own object stays put, and with it the mask.
    /// </summary>
    SceneObject panel = null!;
    ScrollingHelper? scrolling;
    Tween? slide;
    /// <summary>
    /// Both the panel's size and the offset at which it is hidden, so Build must set it before Hide
    /// can work.
    /// </summary>
    float height;

    /// <summary>
    /// Changes when a slide starts, not when it ends; IsSliding tells whether the movement is still
    /// under way.
    /// </summary>
    public bool IsShown { get; private set; }
    public bool IsSliding => slide is { IsRunning: true };

    static float RowStep => 3 * padding;
    /// <summary>The distance from the panel's upper edge to the first row.</summary>
    static float FirstRow => 3.2f * padding;

    /// <summary>Hidden behind the counter.</summary>
    public static LanguageStarsPanel Create(StarScorePanel counter)
    {
        float width = Math.Max(counter.Size.X, NarrowestWidth);
        // The panel hangs from the lower edge of the bar's strip, or from the counter where there is no strip.
        float top = AppConfig.naviBarTransparent ? -counter.Size.Y / 2 : padding - counter.Object.LocalPosition.Y;
        // Shifting by half the extra width lines up the left edges. With a counter 100 wide and a
        // list 140 wide, the shift is 20 and the list's left edge is at 20 - 70 = -50, like the
        // counter's.
        var place = new Vec3((width - counter.Size.X) / 2, top, BehindTheBar);
        var list = new SceneObject("ScoreLangPanel", counter.Object) { LocalPosition = place }.Add<LanguageStarsPanel>();
        list.Build(width - 0.5f * padding);
        return list;
    }

    public void Show(bool autoHide)
    {
        IsShown = true;
        slide = panel.MoveLocallyTo(Axis.Y, 0, SlideSeconds);
        if (autoHide) StartSequence(HideLater());
    }

    public void Hide()
    {
        IsShown = false;
        slide = panel.MoveLocallyTo(Axis.Y, height, SlideSeconds);
    }

    protected override void OnFrame() => scrolling?.UpdateScrolling();

    /// <summary>
    /// Never below 1, because the row of the current language stays even without stars. The rows
    /// are gathered anew on each read.
    /// </summary>
    public static int RowCount => Rows().Count;

    static List<(string Key, int Stars)> Rows()
    {
        // The union also brings in languages that have a score but are not on the available list,
        // without doubles. The current one is taken out here because it is put in front below.
        var others = Localization.GetAvailableLangShortCodes().Union(Scores.langScoresList.Keys).Where(language => language != Settings.Language);
        var rows = others.Prepend(Settings.Language)
            .Select(language => (Key: language, Stars: Math.Max(0, Scores.langScoresList.GetValueOrDefault(language)?.CurrentLangTotalScore ?? 0)));
        // With 5 achievement stars, none in the current language, 12 in a second and none in a
        // third, this gives three rows: 5, 0 and 12.
        return [.. rows.Prepend((Key: Scores.rewardKeyName, Stars: Scores.RewardScores)).Where(row => row.Stars > 0 || row.Key == Settings.Language)];
    }

    void Build(float width)
    {
        var rows = Rows();
        // Three rows need 3.2 + 2 * 3 + 2.5 = 11.7 paddings. Content taller than the screen gets a
        // window of half the screen's height instead, and scrolls.
        float content = FirstRow + (rows.Count - 1) * RowStep + 2.5f * padding;
        height = content <= ScreenHeight ? content : ScreenHeight / 2;
        // Starts at the offset that Hide slides to, so a new list is closed until Show is called.
        panel = new SceneObject("panelBgr", Object) { LocalPosition = new(0, height, 0) };
        TaskUtils.CreateCustomPanel(panel, new(0, -height / 2, 0), new(width, height), "panelCircle", radiusScale: 0.5f);
        TaskUtils.CreateSPR2DMask("ScLgPanelMask", Object, new(width + padding, height + padding), Vec3.Zero, Depth, TaskUtils.Anchor.LowerCenter);

        var view = new SceneObject("view", panel) { LocalPosition = new(0, 0, -1) };
        var group = new SceneObject("ScoreLgGroupObj", view);
        for (int i = 0; i < rows.Count; i++) AddRow(group, rows[i].Key, rows[i].Stars, -FirstRow - i * RowStep, width);
        // When everything fits, the height equals the content and scrolling stays null, which
        // OnFrame allows for.
        if (content <= height) return;
        scrolling = view.Add<ScrollingHelper>();
        scrolling.SetScrollController(group, new(width, content), DirectionMode.Vertical, new(width, height - padding), isSetMasks: true);
    }

    static void AddRow(SceneObject group, string key, int stars, float y, float width)
    {
        var row = new SceneObject("ScoreLang-" + key, group) { LocalPosition = new(0, y, -1) };
        var picture = key == Scores.rewardKeyName ? Assets.Picture("Textures/starsForAchievements") : TaskUtils.GetLangFlagTexture(key);
        QenSprite.CreateSpriteFromTexture("Picture", row, new(0, 2 * padding), picture).Object.LocalPosition = new(-2.5f * padding, 0, 0);
        var box = new Vec2(width / 2 - padding / 2, 2.5f * padding);
        UTextCreate.CreateFitted(row, "Stars", stars.ToString(CultureInfo.InvariantCulture), box, new(box.X / 2, 0, 0), maxSize: 30, minSize: 8)
            .alignment = TextAlignment.MiddleLeft;
    }

    IEnumerator<Wait> HideLater()
    {
        // The wait starts together with the opening slide, so the slide's 0.3 seconds are added to
        // leave the list fully open for 2.5. If it was closed by hand meanwhile, Hide merely aims
        // at the height it already has.
        yield return Wait.Seconds(SlideSeconds + OpenSeconds);
        Hide();
    }
}
