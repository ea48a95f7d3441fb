namespace Quendrix;

// First the server, the index and the lesson are made ready, then the game switches over.
public sealed partial class DeepLinkCtrl
{
    IEnumerator<Wait> Open(DeepLink link, Manner manner)
    {
        string language = LanguageOf(link);
        if (ChangesServer(link)) yield return Wait.For(SwitchServer(link));
        // The index for a link with lessons was fetched before its question.
        else if (Storage.CatalogueOf(language) == "" || link.Timestamp > 0 && link.Lessons.Count == 0)
        {
            ShowLoadingIndicatorSimple();
            yield return Wait.For(FetchIndex(link));
            HideLoadingIndicatorSimple();
        }
        if (Problem == "" && Storage.CatalogueOf(language) == "") TellOfNetwork($"{language}/level{Settings.Level}.json");
        if (Problem != "") yield break;

        if (link.Lesson < 0 || link.IsRelease)
        {
            yield return Wait.For(SwitchTo(language, LevelOf(link)));
            LoadHome(forceNotLoadSysScene: true);
            if (link.Lessons.Count > 0) HomeScene.Instance.ScrollToLessonIconByLessId(link.Lessons[0], isAnimated: false);
            yield break;
        }
        if (Find(link.Lesson, link, manner, out string obstacle) is not { } lesson)
        {
            TellOfLesson(link, obstacle);
            yield break;
        }
        if (!IsOnDevice(lesson)) yield return Wait.For(Download(lesson));
        if (Problem != "") yield break;
        yield return Wait.For(SwitchTo(language, LevelOf(link)));
        (mainScript.jumpToLessonNo, mainScript.jumpToTaskId) = (lesson.number, link.TaskId);
        if (manner != Manner.AsScreen) HomeScene.lessonNumberLast = lesson.number;
        LoadLesson(isSysLesson: manner == Manner.AsScreen);
    }

    static bool IsOnDevice(Lesson lesson)
    {
        if (lesson.language == Settings.Language) return lesson.IsDownloaded && !lesson.IsNeedDownloadForY7;
        return Storage.ShipsWithGame(lesson)
            || Storage.DeSerealizeListInResult(Storage.assetsDnldListFileName, lesson.language, out List<int> numbers) && numbers.Contains(lesson.number);
    }

    /// <summary>Shows how far it is. Who closes the dialog doesn't want it any more.</summary>
    IEnumerator<Wait> Download(Lesson lesson)
    {
        string text = Localization.Translate("LessonDownloading");
        string[] answers = [Localization.Translate("Cancel")];
        DialogM.Show(Card(lesson), "", text, answers);
        bool? isWhole = null;
        // A lesson that is being fetched already has its own callback, so the end of that download is watched below.
        bool isOurs = DownloadLessonAssetsController.InitializeDownload(lesson, isBackground: false, isUpdate: true,
            (_, _, isSuccess, _) => isWhole = isSuccess);
        int percent = -1;
        while (isWhole is null && DialogM.isShown())
        {
            if (DownloadLessonAssetsController.GetForLessonNumber(lesson) is not { } job)
            {
                if (!isOurs) isWhole = IsOnDevice(lesson);
            }
            else if ((int)job.Progress != percent && !DownloadLessonAssetsController.IsDeviceFull)
            {
                percent = (int)job.Progress;
                DialogM.UpdateContent("", $"{text}\n{percent} %", answers, updateDialogPosition: false);
            }
            yield return Wait.Frame;
        }
        if (isWhole == true) yield break;
        if (isWhole is null)
        {
            DownloadLessonAssetsController.CancelDownload(lesson);
            Stay("the download was cancelled");
        }
        else if (DownloadLessonAssetsController.IsDeviceFull)
        {
            Stay(Localization.Translate("LowDiskSpace"));
            // Again, because the way home closes every dialog.
            DownloadLessonAssetsController.WarnOfFullDisk();
        }
        else TellOfNetwork($"lesson {lesson.number}");
    }

    /// <summary>The link opens nothing. Where one of the game's own screens was to open, the home screen comes back.</summary>
    void Stay(string problem)
    {
        Problem = problem;
        if (isScreen) LoadHome(forceNotLoadSysScene: true);
    }

    void TellOfNetwork(string what)
    {
        Stay(Localization.Translate("CheckNetworkHint"));
        DownloadScript.DownloadFailedCheckNetworkMessage(what, force: true);
    }

    /// <summary>Only to one that answers with lessons. Then those of the old one go.</summary>
    IEnumerator<Wait> SwitchServer(DeepLink link)
    {
        var (oldServer, oldHost) = (Settings.ApiServer, Storage.tempServerFromDeepLink);
        DialogM.Show("info", Localization.Translate("GoToByLink"), ServerLine(link), null);
        (Settings.ApiServer, Storage.tempServerFromDeepLink) = (link.Server!.Value, link.Host);
        bool answers = false;
        yield return Wait.For(mainScript.RefreshLessonsJsonIe(missingOldJson: false, force: true, LanguageOf(link),
            link.Timestamp, isTaken => answers = isTaken));
        if (answers) yield return Wait.For(Lesson.ClearAllLessonsAssetsIE(_ => { }, _ => { }, onlyCompleted: false, exceptCurrent: false));
        else
        {
            (Settings.ApiServer, Storage.tempServerFromDeepLink) = (oldServer, oldHost);
            TellOfNetwork(ServerLine(link));
        }
        DialogM.Destroy();
    }

    /// <summary>Removes what was built for the old language or level. A ring turns while the lessons of a new language are unpacked.</summary>
    static IEnumerator<Wait> SwitchTo(string language, int level)
    {
        if (language == Settings.Language && level == Settings.LevelOfDifficulty) yield break;
        // An open lesson is saved first, in the folder of its own language.
        LessonScene.DestroyInstance(cleanFlags: true);
        HomeScene.DestroyInstance();
        if (language != Settings.Language)
        {
            ActivateLoadingProcess();
            ShowLoadingIndicatorSimple();
            Settings.switchToLanguage(language, isInitScores: true, isUnpacking: false);
            yield return Aside.Do(() => Storage.UnpackPreloaded());
            HideLoadingIndicatorSimple();
        }
        Settings.LevelOfDifficulty = level;
        Lesson.InitializeLessonsFromJson(Storage.CatalogueOf(language), forceLessonRefresh: true);
        // The link's lesson opens before the home screen, which would then take this for a later visit to the language.
        if (Lesson.previouslyPublishedList.Count == 0) Lesson.NoteOldLessons(isFirstVisit: true);
    }
}
