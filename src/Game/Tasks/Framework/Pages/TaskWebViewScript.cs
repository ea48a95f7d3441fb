namespace Quendrix.TaskScripts;

/// <summary>The notice in place of a task that is a web page.</summary>
public sealed class TaskWebViewScript : TaskPageScript
{
    protected override void OnFirstFrame()
    {
        if (InitCurrentTask() is null) return;
        ShowPage(Localization.Translate("WebViewTitle"), Localization.Translate("WebView disabled"), "Lessons/Animals/sheep");
        _loaded = true;
    }
}
