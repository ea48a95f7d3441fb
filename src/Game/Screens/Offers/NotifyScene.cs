using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>Lets a parent choose the hour of the daily reminder on a wheel.</summary>
public sealed class NotifyScene : OfferScene
{
    const int SubtitleArea = 2;

    BubbleUI_Script? title, subtitle;
    MeshVisual? confirmIcon;
    WheelAiming wheel3d = null!;
    ButtonS_UI confirmBtn = null!, cancelBtn = null!;

    /// <summary>The entry "at this time" means this one.</summary>
    readonly DateTime openedAt = Clock.UtcNow().ToLocalTime();

    int firstItem;

    /// <summary>True when the family has never chosen a time: cancelling then refuses reminders for good.</summary>
    bool isButtonNoThanks;

    public override string sceneName() => "notify";

    protected override void SetBubbles(Task.Area area, int index)
    {
        var bubble = area.oArea?.GetBelow<BubbleUI_Script>();
        bubble?.TitleTextMesh?.SetShadow(Color.Clear);
        if (index == 0) title = bubble;
        if (index == SubtitleArea) subtitle = bubble;
    }

    protected override void SetImage(Picture texture, storyImage image, int index)
    {
        if (index > 1) return;
        var picture = TaskUtils.CreateSpriteQuad(texture, Vec2.One * (index == 0 ? 230 : 400), new($"Picture {index}", Object));
        picture.Object.LocalPosition = index == 0 ? new(0, 238, -5) : new(0, -288, -150);
        if (index == 1) confirmIcon = Hide(picture);
    }

    protected override void InitScene()
    {
        SetStage();
        title?.BubbleAllUpdate(TextOf(keyTitle));
        subtitle?.BubbleAllUpdate(TextOf(keySubtitle));
        subtitle?.ForceSetFontSize(30, 14);

        var controls = new SceneObject("NotifyObj", Object) { LocalPosition = new(0, -0.344f * ScreenHeight, -10) };
        AddWheel(controls);
        isButtonNoThanks = Settings.UserNotifyMinute == Settings.UserNotifyTimeNotYetSet;
        confirmBtn = Hide(AddButton("Confirm", controls, new(0, 10, -6), ButtonTypes.NoIcon, ButtonColors.Yellow, Confirm, new(300, 64),
            ConfirmCaption));
        cancelBtn = Hide(AddButton("Cancel", controls, new(0, -70, -6), ButtonTypes.NoIcon, ButtonColors.Red, Cancel, new(270, 64),
            isButtonNoThanks ? TextOf("NO", "No, thanks!") : TextOf("CANCEL", "Cancel")));
        _loaded = true;
        StartSequence(InitButtonsAndPlayVoice());
    }

    void AddWheel(SceneObject parent)
    {
        wheel3d = WheelAiming.CreateNewInstance("WheelMesh", parent, new(220, 140, 220), new(0, 0, 90), isArrows: true,
            wheelMat: Assets.Picture("Materials/LineMeter3"));
        wheel3d.Object.LocalPosition = new(0, 0.21f * ScreenHeight, -10);
        string[] labels = ReminderWheel.Labels(Settings.Language, TextOf("ANY_TIME", "At {0}"), TextOf("NEVER", "---"), openedAt);
        wheel3d.CreatePointsW(10, labels, ColorUtils.Ink, 30, pointZoomFactor: 1.2f, isClickablePoint: true);
        firstItem = ReminderWheel.ItemFor(Settings.UserNotifyHour);
        wheel3d.SetToItemIdx(firstItem);
        if (firstItem >= ReminderWheel.AnyTime) StartSequence(wheel3d.ShowHandHelper());
    }

    /// <summary>The item that was chosen. Where only the hand has turned the wheel, to show how, the choice is still the first item.</summary>
    int ChosenItem => wheel3d.IsTurnedByUser ? wheel3d.SelectedItemIndex : firstItem;

    string ConfirmCaption => ChosenItem == ReminderWheel.Never ? TextOf("DONT", "Don't remind") : TextOf("CONFIRM", "Remind me");

    IEnumerator<Wait> InitButtonsAndPlayVoice()
    {
        yield return Wait.Seconds(0.6);
        PopUp(confirmBtn.Object, 0.4f);
        yield return Wait.Seconds(0.2);
        PopUp(cancelBtn.Object, 0.6f, 0.89f);
        yield return Wait.Seconds(0.2);
        yield return Wait.Seconds(Say(keyTitle) + 2.2f);
        if (_loaded) Say(keySubtitle);
    }

    protected override void OnFrame()
    {
        if (_loaded && !wheel3d.IsWheelDrag && confirmBtn.ButtonCaptionText != ConfirmCaption) confirmBtn.ButtonCaptionText = ConfirmCaption;
    }

    void Cancel()
    {
        if (isButtonNoThanks)
        {
            Settings.UserNotifyMinute = Settings.UserNotifyTimeSetToNever;
            // Some come without a choice, too.
            PlatformAPIs.ClearAllNotifications();
            Dbg.Log("User pressed No Thanks to notification");
        }
        CloseScene(false, isButtonNoThanks ? "nothanks" : "cancel", "", false);
    }

    void Confirm()
    {
        int item = ChosenItem;
        if (item == ReminderWheel.Never) Store(item);
        else Captcha.AskBefore(() =>
        {
            if (_loaded) Store(item);
        });
    }

    void Store(int item)
    {
        (Settings.UserNotifyMinute, string param) = ReminderWheel.Choose(item, openedAt);
        Dbg.Log($"Notify at {param}; user selected {wheel3d.Labels[item]}");
        if (item != ReminderWheel.Never) achievementHandler?.UnlockAchievement(AchievementsIds.AlarmClock);

        // Reported before the icon shows: the back key must not leave a stored time without its reminders.
        ActionOnScene(true, "timeSet", param);
        _loaded = false;
        if (confirmIcon is null) GoHome(false);
        confirmIcon?.Object.ScaleTo(1, 0.7f);
        confirmIcon?.FadeTo(0, 0.85f).Ease(Ease.InQuad).Then(() => GoHome(false));
    }
}
