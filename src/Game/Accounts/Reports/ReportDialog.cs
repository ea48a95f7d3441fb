using Quendrix.Handlers;

namespace Quendrix.Utils;

/// <summary>Asks for a free text and sends it as feedback, with the running lesson and task.</summary>
public sealed class ReportDialog : InputDialog
{
    const int ShortestText = 9, LongestWord = 19, LargestComplaint = 30;

    static readonly char[] blanks = [' ', '\u200A', '\u200B', '\u2009', '\n'];

    /// <summary>The text of a problem report that the server hasn't taken yet. The next such dialog begins with it.</summary>
    const string UnsentKey = "unsent_report";

    string reportType = "";
    Action? afterOk, afterCancel;

    /// <summary>
    /// A rating that the text explains: any text that isn't empty is sent with it. Empty while the rating is still being given, and null for a
    /// report, which must say something.
    /// </summary>
    public string? ratingJson;

    /// <summary>The open report dialog, or a new one. A custom dialog of another kind is closed.</summary>
    public static new ReportDialog Instance
    {
        get
        {
            if (isInstance && CustomDialog.Instance is ReportDialog { IsLeaving: false } open) return open;
            DestroyInstance();
            return new SceneObject("InputDialog").Add<ReportDialog>();
        }
    }

    /// <summary>Opens it in the middle of the screen, with "Send" and "Cancel". Null while another custom dialog is open.</summary>
    /// <param name="height">As a part of the screen's height.</param>
    public static ReportDialog? Open(string title, string reportType, float height = 0.7f) => isInstance ? null
        : Instance.CreateObj(null, new(0.9f * DialogParts.ScreenBreadth, height * ScreenHeight), new(0, 0, inputDialogPosZ), title,
            Localization.Translate("Send"), Localization.Translate("Cancel"), reportType);

    public static void OpenBugReport() => Open(Localization.Translate("ReportBug"), Feedback.BugReport);

    /// <param name="reportType">The first line of what is sent.</param>
    public ReportDialog CreateObj(SceneObject? parentTrf, Vec2 size, Vec3 lpos, string titleString, string buttonOkText, string buttonCancelText,
        string reportType)
    {
        CreateObj(parentTrf, size, lpos, titleString, buttonOkText, buttonCancelText, pen: false);
        (this.reportType, callbackOk, callbackCancel) = (reportType, OnOk, OnCancel);
        if (reportType == Feedback.BugReport && Installation.Preferences.GetText(User.OwnKey(UnsentKey)) is not "" and var unsent) Text = unsent;
        return this;
    }

    public override void SubscribeToOkButtonClick(Action action) => afterOk = action;
    public override void SubscribeToCancelButtonClick(Action action) => afterCancel = action;

    /// <summary>The key of the text that asks for more than a small child produces by drumming on the keys; null when all is well.</summary>
    internal static string? WhatIsMissing(string text)
    {
        var words = text.Trim().Split(blanks);
        // Addresses and names of files are long.
        if (words.Any(word => word.Length > LongestWord && word.IndexOfAny(['@', '/', '.']) < 0)) return "ReportNeedsSpaces";
        return text.Trim().Length < ShortestText || words.Length < 2 ? "ReportIsTooShort" : null;
    }

    void OnOk()
    {
        string? missing = WhatIsMissing(Text);
        if (missing is not null && ratingJson is null)
        {
            title.FontSize(LargestComplaint, 15);
            title.text = Localization.Translate(missing);
            title.color = ColorUtils.buttonColors[ButtonColors.Red];
            return;
        }
        var scene = _LessonScene ? _LessonScene : null;
        int taskId = scene?.GetCurrentTaskScript()?.currentTask?.taskId ?? -1;
        if (missing is null || ratingJson != "" && Text.Trim() != "")
            Feedback.Instance.SendFeedback($"{reportType}\n{Text}", scene?.lesson?.number ?? -1, taskId, ratingJson ?? "", doScreenShot: taskId > 0,
                KeepUntilSent());
        afterOk?.Invoke();
        // The screenshot must show the task, not this dialog.
        if (taskId > 0) DestroyInstance();
        else HideAndDestroy();
    }

    /// <summary>Returns what to do when it was sent.</summary>
    Action? KeepUntilSent()
    {
        if (reportType != Feedback.BugReport) return null;
        var (key, text) = (User.OwnKey(UnsentKey), Text);
        Installation.Preferences.SetText(key, text);
        return () =>
        {
            if (Installation.Preferences.GetText(key) == text) Installation.Preferences.Delete(key);
        };
    }

    void OnCancel()
    {
        HideAndDestroy();
        afterCancel?.Invoke();
    }
}
