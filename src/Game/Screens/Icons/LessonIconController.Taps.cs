/*
 * Answers a tap on a lesson's icon: it works out the icon's status anew and then branches on it,
 * in an order that decides which of several true conditions wins. The branches explain, ask for a
 * wish, cancel a download, open a group, sell the lesson, or open or fetch it. Buying and opening
 * share IsBackAtOnce, which tries to unpack the lesson from the game itself before a download is
 * queued. Whatever changes stored wishes or purchases ends by refreshing the icons of the home
 * screen.
 */
namespace Quendrix;

public partial class LessonIconController
{
    void Tap()
    {
        mainScript.TryToUpdateLessonsJson();
        if (lesson.NeedsAlphabet) Alphabet.GetByLanguage(lesson.language).NeedAssetsUpdate = true;
        MessageBox.HideAllPanel();
        // Their list may not have been readable before.
        if (!lesson.IsPurchased) Lesson.LoadPurchasedLessons();
        // OnFrame notices only changes of the download, so the status may be outdated by a
        // purchase or a score. It must be worked out before the switch reads it.
        Refresh();
        switch (Status)
        {
            case IconStatus.Bell: TellNotPublished(); break;
            case IconStatus.Soon: AskForWish(); break;
            case IconStatus.BeingDownloaded: AskToCancel(); break;
            case IconStatus.Grouped: LessonsGroup.Open(lesson); break;
            // Takes every status not matched above, so an app that is too old can neither buy nor
            // open the lesson, but can still cancel its download.
            case var _ when !lesson.IsMinAppVersionSuitable: HomeScene.TestForAppUpdate(lesson.minAppVersionStr); break;
            // LockedNeedDownload arises only for a sold lesson. A lock without a price is Locked
            // and goes on to the next case.
            case IconStatus.Locked or IconStatus.LockedNeedDownload when IsSold:
                marks!.GetBelow<PriceLabel>()!.BuyDialog("", "", 4 * padding, Buy);
                break;
            case IconStatus.Locked: ShowWhatComesFirst(); break;
            default: OpenOrFetch(); break;
        }
    }

    static string NotPublished => Localization.Translate("LessonNotPublish");

    void TellNotPublished() => DialogM.Show("info", lesson.title, NotPublished, [Localization.Translate("OK")]);

    void AskForWish() => DialogM.AskYesOrNo(lesson.title, $"{NotPublished}\n{Localization.Translate("WouldYouLikeLesson")}", () =>
    {
        Main.SendEngagementResponceEvent("futureLesson", "accepted", $"{lesson.number}");
        // Union keeps a number from being stored twice. Once it is stored, the status changes from
        // Soon to Bell, and the next tap no longer asks.
        Storage.SerealizeListInResult(WishesFileName, Settings.Language, Wishes().Union([lesson.number]));
        HomeScene.RefreshIcons();
    });

    void AskToCancel() => DialogM.AskYesOrNo(lesson.title, Localization.Translate("CancelLessonDownload"),
        () => DownloadLessonAssetsController.RemoveLessonForDownload(lesson.number));

    /// <summary>The lesson is stored before the diamonds are taken: a crash in between loses neither.</summary>
    void Buy()
    {
        // The child may own it, and the list could not be read when the price was asked.
        Lesson.LoadPurchasedLessons();
        // Nothing is taken from a child who owns the lesson or has too little: at a price of 50,
        // 49 diamonds stop here and 50 go on.
        if (lesson.IsPurchased || Scores.TotalAdditionalScores < lesson.price)
        {
            HomeScene.RefreshIcons();
            return;
        }
        if (!Lesson.AddPurchasedLesson(lesson))
        {
            string[] texts = HomeScene.IsDiskFull ? ["LowDiskSpace", "CleanDiskAndTryAgain"] : ["DownloadFailedTitle", "LessonNotBought"];
            DialogM.Show("alert", Localization.Translate(texts[0]), Localization.Translate(texts[1]), [Localization.Translate("OK")]);
            return;
        }
        Scores.currLangScores.CurrentLangTotalAdditionalScore -= lesson.price;
        DiamondScorePanel.Instance.UpdateScore();
        // The order matters: IsBackAtOnce unpacks files as a side effect, so it is evaluated only
        // for a lesson that was not downloaded.
        if (!lesson.WasDownloaded && !IsBackAtOnce) DownloadLessonAssetsController.AddLessonForDownload(lesson.number);
        HomeScene.RefreshIcons();
        if (this) Bounce();
    }

    void ShowWhatComesFirst()
    {
        padlock!.PunchRotation(new(0, 0, 22), 0.6f);
        soundControl?.PlayNewAudioOnce(soundControl.smallHit);
        Object.GetAbove<LessonList>()?.DrawAttentionTo(LessonLocks.NextOnTheWayTo(lesson));
    }

    /// <summary>A lesson that ships with the game is unpacked again when its files were cleared away or broke.</summary>
    bool IsBackAtOnce => Storage.UnpackPreloadedLesson(lesson.number) && lesson.IsDownloaded;

    /// <summary>
    /// Reached with Done, Available and NeedDownload. A lesson that has to be fetched is only
    /// queued, and it takes another tap to open it.
    /// </summary>
    void OpenOrFetch()
    {
        if (!lesson.IsDownloaded && !IsBackAtOnce)
        {
            DownloadLessonAssetsController.AddLessonForDownload(lesson.number);
            return;
        }
        HomeScene.lessonNumberLast = lesson.number;
        lesson.IsNew = false;
        lesson.SetCurrent();
        (mainScript.jumpToLessonNo, mainScript.jumpToTaskId) = (0, 0);
        LoadLesson(false);
        lesson.PredownloadNextLesson();
        if (AppConfig.isAdventureMode) lesson.DownloadStickersLesson();
    }
}
