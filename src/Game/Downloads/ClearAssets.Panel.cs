using System.Globalization;

namespace Quendrix;

/// <summary>Measures what the lessons take, clears them, and holds the switch for doing so without being asked.</summary>
public partial class ClearAssets : CustomDialog
{
    const float Wide = 0.9f, BarHeight = 25, SwitchRoom = 110;

    IQenText note = null!, measuring = null!, question = null!;
    ProgressIndicator bar = null!;
    ToggleS automatic = null!;
    Sequence? work;

    public static ClearAssets CreateInstance(SceneObject? parent) => new SceneObject("ClearAssets", parent).Add<ClearAssets>();

    public static string ConvertToMB(float bytes) =>
        $"{(bytes / (1 << 20)).ToString("f1", CultureInfo.InvariantCulture)} {Localization.Translate("Megabyte")}";

    public void ShowClearCacheDialog()
    {
        Installation.Preferences.SetInt(AskedKey, 1);
        var size = new Vec2(Wide * Math.Min(ScreenWidth, 600), 580);
        CreateObj(Object.Parent, size, new(0, 0, dialogPosZ), Localization.Translate("ClearDiskTitle"), Localization.Translate("Clear"), "");
        if (!dialogPanel) return;
        buttonOk.FadeButtonColor(ButtonColors.Red, 0);
        buttonOk.EnableButtonUI(false);
        SubscribeToOkButtonClick(Clear);
        work = StartSequence(Lesson.GetLessonsAssetsSizesIE(ShowShare, (total, _) => ShowResult(total)));
    }

    protected override void SetCustomObjects(Vec2 size)
    {
        float width = size.X - 6 * padding;
        note = AddText("Note", "ClearDiskNote", width);
        question = AddText("Question", "WantToClearQuestion", width - SwitchRoom);
        measuring = AddText("Measuring", "CalcDataSize", width);
        bar = ProgressIndicator.CreateNewObj(dialogPanel!.Object, new(width, BarHeight), Vec3.Zero,
            ColorUtils.quendrixColors[QuendrixColors.Blue], ColorUtils.quendrixColors[QuendrixColors.ColdGray]);
        automatic = ToggleS.Create(dialogPanel.Object, Vec3.Zero, Vec2.Zero,
            Settings.HasFlag(AutomaticFlag) ? ToggleS.States.On : ToggleS.States.Off);
        automatic.DefineColors(ColorUtils.quendrixColors[QuendrixColors.ColdBrown], ColorUtils.quendrixColors[QuendrixColors.Blue]);
    }

    IQenText AddText(string name, string key, float width)
    {
        var text = UTextCreate.CreateUiTextGO(dialogPanel!.Object, name);
        text.Init(new(width, 120), 18, 26, ColorUtils.quendrixColors[QuendrixColors.TextDefault],
            Localization.Translate(key), TextAlignment.UpperCenter, new(0.5f, 1));
        return text;
    }

    protected override void ArrangeCustomObjects(Vec2 panelSize, float offset, float dialogUpperPosyY)
    {
        float y = dialogUpperPosyY - offset - padding;
        note.gameObj.LocalPosition = new(0, y, -1);
        y -= note.preferredHeight + 3 * padding;
        question.gameObj.LocalPosition = new(-SwitchRoom / 2, y, -1);
        automatic.Object.LocalPosition = new(panelSize.X / 2 - 3 * padding - 40, y - question.preferredHeight / 2, -1);
        y -= question.preferredHeight + 3 * padding;
        measuring.gameObj.LocalPosition = new(0, y, -1);
        bar.Object.LocalPosition = new(0, y - measuring.preferredHeight - padding - BarHeight / 2, -1);
    }

    void ShowShare(float share) => bar.SetProgress(100 * share);

    void ShowResult(long total)
    {
        bar.Object.Active = false;
        ShowSize(total);
        buttonOk.EnableButtonUI(total > 0);
    }

    void ShowSize(long total) =>
        measuring.text = $"{Localization.Translate("ClearAllLessons")}\n<size=80><b>{ConvertToMB(total)}</b></size>";

    void Clear()
    {
        if (work is { IsRunning: true }) return;
        buttonOk.EnableButtonUI(false);
        work = StartSequence(Lesson.ClearAllLessonsAssetsIE(_ => ShowSize(Lesson.GetAllLessonsSizeFromDict(false)),
            _ => ShowResult(Lesson.GetAllLessonsSizeFromDict(false)), onlyCompleted: false, exceptCurrent: _LessonScene));
    }

    /// <summary>For the close button and the back key alike.</summary>
    public override void HideAndDestroy(float dur = 0.3f)
    {
        // Clearing that is stopped half way has not stored the sizes yet.
        if (work is { IsRunning: true }) Lesson.SaveLessonsSizesDict();
        work?.Stop();
        Settings.SetFlag(AutomaticFlag, automatic.State == ToggleS.States.On);
        base.HideAndDestroy(dur);
    }
}
