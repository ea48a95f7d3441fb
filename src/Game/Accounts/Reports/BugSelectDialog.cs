using Quendrix.Handlers;

namespace Quendrix.Utils;

/// <summary>Reports a problem with the running task: a reason from a list, or a free text. The lesson is paused while it is open.</summary>
public sealed class BugSelectDialog : QuendrixController
{
    const string SomethingElseKey = "bug_something_else";
    const float ButtonHeight = 60, Gap = 14, Margin = 32, TitleHeight = 100, Shade = 0.4f, ShadeSeconds = 0.5f, ParkedZ = 100;

    static readonly string[] BugReportKeys =
        ["bug_text_incorrect", "bug_audio_not_correct", "bug_audio_missing", "bug_hints_wrong", "bug_bad_image", "bug_impossible_complete"];

    static BugSelectDialog? instance;

    /// <summary>The last report that the server has taken.</summary>
    static (string Key, int Lesson, int Task) lastSent;

    Lesson? lesson;
    SceneObject? panel;
    QenSprite _overlay = null!;
    int taskId;

    public Action? onClose, onReportSent;

    /// <summary>Null while none is open.</summary>
    public static BugSelectDialog? Instance => instance ? instance : null;

    /// <summary>Opens it, unless one is open.</summary>
    public static BugSelectDialog CreateObj(Lesson? l)
    {
        if (instance) return instance;
        var dialog = instance = new SceneObject("BugRepPanel", objectsTrf) { Position = new(0, 0, inputDialogPosZ) }.Add<BugSelectDialog>();
        dialog.lesson = l;
        dialog.taskId = _LessonScene ? _LessonScene.GetCurrentTaskScript()?.currentTask?.taskId ?? -1 : -1;
        dialog._overlay = TaskUtils.OverlayFadeIn(objectsTrf, inputDialogPosZ + 1, Shade, ShadeSeconds);
        dialog.ShowPage(Localization.Translate("BugReportTitle"), [("select_from_list", dialog.ShowReasons)]);
        dialog.Object.LocalScale = nearZeroVector;
        dialog.Object.ScaleTo(1, 0.3f);
        DialogParts.Sheet = dialog;
        DialogParts.PauseLesson();
        return dialog;
    }

    /// <summary>Opens it in place of a task's settings dialog, which comes back unless a report is sent.</summary>
    public static void OpenOverDialog(Lesson? l)
    {
        DialogM.SetDialogZPos(ParkedZ);
        bool isSent = false;
        CreateObj(l).onReportSent = () =>
        {
            isSent = true;
            DialogM.Destroy();
        };
        mainScript.StartSequence(BringBack());

        IEnumerator<Wait> BringBack()
        {
            yield return Wait.Until(() => !instance && !CustomDialog.isInstance);
            if (!isSent) DialogM.ResetDialogZPos();
        }
    }

    public void SubscribeOnClose(Action action) => onClose = action;
    public void SubscribeOnReportSent(Action action) => onReportSent = action;

    /// <summary>Closes it without a report.</summary>
    public void Cancel()
    {
        onClose?.Invoke();
        DestroyInstance(immediately: false);
    }

    /// <param name="immediately">The darkening goes without fading.</param>
    public void DestroyInstance(bool immediately)
    {
        if (immediately) _overlay.Object.Destroy();
        else TaskUtils.OverlayFadeOut(_overlay, ShadeSeconds);
        Object.Destroy();
    }

    protected override void OnDestroy() => DialogParts.PauseLesson();

    void ShowReasons() => ShowPage("", [.. BugReportKeys.Select(key => (key, (Action)(() => SendReason(key))))]);

    /// <summary>Shows a button for each choice, followed by "Something else" and "Cancel".</summary>
    void ShowPage(string title, (string Key, Action Press)[] choices)
    {
        choices = [.. choices, (SomethingElseKey, AskForText), ("Cancel", Cancel)];
        float width = Math.Min(0.83f * ScreenWidth, 0.448f * ScreenHeight), above = Margin + (title == "" ? Gap : TitleHeight);
        var size = new Vec2(width + 1.5f * Margin, above + choices.Length * (ButtonHeight + Gap) + Margin);
        panel?.Destroy();
        panel = TaskUtils.CreateCustomPanel(Object, Vec3.Zero, size, "panelBorder").Object;
        if (title != "")
            UTextCreate.CreateFitted(panel, "TitleText", title, new(0.85f * width, TitleHeight - Gap),
                new(0, (size.Y - above) / 2 - Gap / 2, -1), 38);

        var buttons = new ButtonS_UI[choices.Length];
        foreach (var (i, (key, press)) in choices.Index())
        {
            bool isCancel = i == choices.Length - 1;
            float y = size.Y / 2 - above - ButtonHeight / 2 - i * (ButtonHeight + Gap) - (isCancel ? Gap : 0);
            buttons[i] = ButtonS_UI.CreateButtonS(panel, new(0, y, -1), ButtonTypes.NoIcon, new(width, ButtonHeight),
                isCancel ? ButtonColors.Red : ButtonColors.Blue, Localization.Translate(key), fontMaxSize: 30).Named(key, press);
        }
        DialogParts.EvenCaptions(buttons);
        ButtonS_UI.CreateButtonS(panel, new(size.X / 2 - 2 * padding, size.Y / 2 - padding / 2, -2), ButtonTypes.Close, new(56, 56), ButtonColors.Red)
            .Named("CloseReport", Cancel);
    }

    void SendReason(string key)
    {
        onReportSent?.Invoke();
        DestroyInstance(immediately: true);
        var report = (key, Lesson: lesson?.number ?? -1, taskId);
        if (report == lastSent) MessageBox.Show(Localization.Translate("FeedbackAlreadySent"));
        else Feedback.Instance.SendFeedback($"{Feedback.BugReport}\n{key}", report.Lesson, taskId, "", doScreenShot: true, () => lastSent = report);
    }

    void AskForText()
    {
        if (ReportDialog.Open(Localization.Translate("TaskBugTitle"), Feedback.BugReport, height: 0.45f) is { } dialog)
        {
            dialog.InputDummyText = Localization.Translate("TaskBugDummyText");
            dialog.SubscribeToOkButtonClick(() => onReportSent?.Invoke());
            dialog.SubscribeToCancelButtonClick(() => onClose?.Invoke());
        }
        DestroyInstance(immediately: false);
    }
}
