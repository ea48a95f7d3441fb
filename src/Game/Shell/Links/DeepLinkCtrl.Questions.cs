using System.Text.RegularExpressions;

namespace Quendrix;

// Two answers to every question: "Cancel", after which all is as it was, and "Go there".
public sealed partial class DeepLinkCtrl
{
    const float CardWidth = 150;

    IEnumerator<Wait> Ask(DeepLink link, Manner manner)
    {
        var lessons = new List<Lesson>();
        string obstacle = "", task = "";
        if (link.Lessons.Count > 0)
        {
            ShowLoadingIndicatorSimple();
            yield return Wait.For(FetchIndex(link));
            foreach (int number in link.Lessons)
                if (Find(number, link, manner, out string problem) is { } lesson) lessons.Add(lesson);
                else obstacle = problem;
            Localization.AddTexts(LanguageOf(link));
            if (lessons is [var only] && link.TaskId > 0) yield return Wait.For(FindTask(only, link.TaskId, name => task = name));
            HideLoadingIndicatorSimple();
            if (lessons.Count == 0)
            {
                TellOfLesson(link, obstacle);
                yield break;
            }
        }
        bool changes = ChangesLanguage(link) || ChangesLevel(link) || ChangesServer(link);
        if (lessons.Count > 0 || changes) AskWhether(link, lessons, task, manner);
        else if (link.Problems.Count > 0) Tell("LinkUnclear");
        // The first screen, where the child is already or wants to be asked.
        else if (manner == Manner.Politely || !HomeScene.IsHidden) yield return Wait.For(Open(link, manner));
        else AskWhether(link, lessons, task, manner);
    }

    /// <param name="task">What kind of task the link leads to; may be empty.</param>
    void AskWhether(DeepLink link, List<Lesson> lessons, string task, Manner manner)
    {
        string title = Localization.Translate(link.IsRelease ? "NewLessonsRelease" : "FollowTheLink");
        string text = string.Join("\n", Describe(link, lessons, task));
        string[] answers = [Localization.Translate("Cancel"), Localization.Translate("GoTo")];
        if (lessons.Count > 0) DialogM.Show([.. lessons.Select(Card)], title, text, answers);
        else DialogM.Show("info", title, text, answers);
        DialogM.SelectedItemNum = (lessons.Count - 1) / 2;
        DialogM.SubscribeToButtonClick(answer =>
        {
            DialogM.Destroy();
            if (answer == 0 || IsBusy) return;
            // Another server may have other lessons, or none: that is for parents to decide.
            if (manner == Manner.WithCare && ChangesServer(link))
                Captcha.Show(Localization.Translate("captcha_share_title"), Localization.Translate("captcha_share_note"), dialogPosZ)
                    .callbackOk = isRight => { if (isRight && !IsBusy) Start(Open(link, manner)); };
            else Start(Open(link, manner));
        });
    }

    static IEnumerable<string> Describe(DeepLink link, List<Lesson> lessons, string task)
    {
        if (link.Description != "") yield return Plain(link.Description);
        if (task != "") yield return $"{Localization.Translate("Task")}: {task}";
        if (lessons.Count > 1 && Lesson.GetGroupKeyByLessonId(LanguageOf(link), lessons[0].number) is not "" and var group)
            yield return $"{Localization.Translate("Theme")}: {Localization.Translate(group, LanguageOf(link))}";
        if (ChangesLanguage(link)) yield return LanguageLine(link);
        if (ChangesLevel(link)) yield return LevelLine(link);
        if (ChangesServer(link)) yield return ServerLine(link);
    }

    static string LanguageLine(DeepLink link) => $"{Localization.Translate("Language")}: {Localization.NameOf(LanguageOf(link))}";
    static string LevelLine(DeepLink link) => $"{Localization.Translate("Level")}: {LevelOf(link) + 1}";
    static string ServerLine(DeepLink link) => $"{Localization.Translate("ServerSwitch")}: {(link.Host != "" ? link.Host : link.Server)}";

    /// <summary>A text from a link, for display. Links can come from anybody, so tags and braces are left out, and what is too long is cut.</summary>
    static string Plain(string text)
    {
        const int longest = 300;
        text = Markup().Replace(text, "");
        return text.Length <= longest ? text : text[..longest] + "…";
    }

    [GeneratedRegex("<[^<>]*>|[<>{}]")]
    private static partial Regex Markup();

    /// <summary>Tells the task's kind in the lesson's language. The text of a lesson that isn't on the device is fetched for it, but not stored.</summary>
    static IEnumerator<Wait> FindTask(Lesson lesson, int id, Action<string> tell)
    {
        string? json = Lesson.GetLocalLessonJson(lesson);
        if (json == "")
        {
            bool isAnswered = false;
            var download = DownloadScript.InstantiateDownload(priority: 2);
            download.StartDownloadStringAsZip(Storage.GetUrlFromPath(lesson.jsonPath),
                Storage.GetUrlSuffixForTimestamp(lesson.Asset(Lesson.AssetType.jsonFile).remoteTs, false), isWrite: false,
                text => (json, isAnswered) = (text, true));
            yield return Wait.UntilFrames(() => isAnswered, LongestWaitForTask);
            if (!isAnswered) download.FinalizeDownload();
        }
        if (!Lesson.ParseJsonString(json ?? "", out var content)) yield break;
        if (Array.Find(lesson.SummarizeTasks(content["tasks"].Items), task => task.taskId == id) is { } found)
            tell(Localization.Translate(Models.Tasks.Task.ThumbnailAliasFromType(found.type, ""), lesson.language));
    }

    /// <summary>As on the first screen, but only to look at.</summary>
    static SceneObject Card(Lesson lesson)
    {
        var card = LessonIconController.CreateInstance(objectsTrf, lesson, showLabel: false);
        card.HideStatusObj();
        card.Object.LocalScale = Vec3.One * (CardWidth / LessonIconController.Width);
        return card.Object;
    }

    void TellOfLesson(DeepLink link, string obstacle) =>
        Tell(obstacle, $"{Localization.Translate("Lesson")}: {string.Join(", ", link.Lessons)}", LanguageLine(link), LevelLine(link));

    /// <summary>The link leads nowhere, and everything stays.</summary>
    void Tell(string key, params string[] details)
    {
        Stay(Localization.Translate(key));
        DialogM.Show("alert", Localization.Translate("FollowTheLink"), string.Join("\n", [Problem, .. details]), [Localization.Translate("OK")]);
    }
}
