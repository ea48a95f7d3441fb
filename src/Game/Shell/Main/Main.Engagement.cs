namespace Quendrix;

/// <summary>
/// What the game offers a family now and then, on the way home or to the next lesson: to rate it, to tell friends, to be
/// reminded, to get lessons on paper. Which one: <see cref="OfferRules"/>.
/// </summary>
public partial class Main
{
    /// <summary>In seconds: nobody is asked anything just after the start, nor too soon after the last time.</summary>
    const int QuietStart = 12, BetweenOffers = 70, PlayedBetweenQuestions = 60;

    const int TasksBetweenQuestions = 5;

    double previousTimeOnLesson;

    /// <summary>True when an offer took the place of the home screen.</summary>
    /// <param name="mustShow">For developers: whatever was shown lately.</param>
    public bool MaybeShowSystemScene(bool mustShow)
    {
        if (!mustShow && Settings.isAutoTest && !Settings.HasFlag(Settings.EngagementDuringAutoTestFlag)) return false;
        mustShow |= Settings.HasFlag(Settings.AcceleratedEngagementFlag);
        if (Lesson.Count == 0 || !Features.HasFlag("okToEngage")) return false;
        int secondsPlayed = (int)AppTimeSinceInstall();
        bool isTooSoon = Clock.RealTime < QuietStart
            || secondsPlayed - lastAppTimeSinceInstallShareAsked < Features.GetInt("engageFrequency", BetweenOffers);
        if (isTooSoon && !mustShow) return false;

        var rules = GetOfferRules(mustShow);
        var offer = rules.Paper();
        if (offer == Offer.None)
        {
            if (!mustShow && !HasPlayedSinceLastOffer || !rules.IsSomethingLeft) return false;
            offer = rules.Question();
            if (offer == Offer.Reminders && !PlatformAPIs.RequestReminders()) offer = (rules with { HasReminders = false }).Question();
            timesQuestionAboutShareAsked++;
            if (offer == Offer.None) return false;
        }
        Dbg.Log($"The family is offered something: {offer}");
        Open(offer, rules);
        previousTimeOnLesson = totalTimeSpentOnLessons;
        lastAppTimeSinceInstallShareAsked = secondsPlayed;
        totalTasksFinishedWhenShareAsked = totalTasksFinished;
        timesSysSceneAutoShown++;
        return true;
    }

    bool HasPlayedSinceLastOffer => lastActiveLesson >= 1
        && totalTimeSpentOnLessons > previousTimeOnLesson + Features.GetInt("minTimeToEngage", PlayedBetweenQuestions)
        && totalTasksFinished >= totalTasksFinishedWhenShareAsked + Features.GetInt("minTasksToEngage", TasksBetweenQuestions);

    static OfferRules GetOfferRules(bool mustShow)
    {
        return new()
        {
            Intro = LessonResult.GetProgressForIntroLessons(),
            Christmas = LessonResult.GetProgressForChristmasLessons(),
            Easter = LessonResult.GetProgressForEasterLessons(),
            Regular = LessonResult.GetProgressForRegularLessons(),
            Total = LessonResult.GetProgressTotalLessons(),
            Magnets = timesMagnetShown,
            Congratulations = timesFinishedSectionCongrats,
            Invitations = timesPaperInviteShown,
            IsPostponed = remindLaterPaperInvite >= 1,
            HasWritten = Settings.BackendEmailReceived != 0,
            HasPaper = CanOpen(SystemLesson.PaperScene, "hidePaper") && (mustShow || lastPaperOfferDay != LocalDay),
            HasReminders = PlatformAPIs.HasReminders && CanOpen(SystemLesson.WelcomeScene, "hideWelcome")
                && Lesson.IsSystemSceneReady(SystemLesson.NotifyScene),
            HasRating = CanOpen(SystemLesson.RateScene, "hideRate") && (mustShow || totalLessonsDone > 0),
            HasSharing = CanOpen(SystemLesson.ShareScene, "hideShare"),
            TasksFinished = totalTasksFinished,
            IsTimeChosen = Settings.UserNotifyMinute != Settings.UserNotifyTimeNotYetSet,
            RemindersAsked = timesQuestionAboutNotificationsAsked,
            RatingShown = timesRateAppShown,
            RatingTaken = timesRateAppPressed,
            SharingShown = timesShareWithFriendsShown,
            SharingTaken = timesShareWithFriendsPressed,
        };

        static bool CanOpen(SystemLesson screen, string flag) => Lesson.IsSystemSceneReady(screen) && !Features.HasFlag(flag);
    }

    static void Open(Offer offer, OfferRules rules)
    {
        PaperScene.ShowMagnet = offer == Offer.PaperMagnet;
        PaperScene.EngagementMode = offer == Offer.PaperCongratulation;
        PaperScene.TotalProgress = rules.Total;
        switch (offer)
        {
            case Offer.PaperMagnet: timesMagnetShown++; break;
            case Offer.PaperCongratulation: timesFinishedSectionCongrats++; break;
            case Offer.PaperInvitation:
                timesPaperInviteShown++;
                remindLaterPaperInvite = 0;
                break;
            case Offer.Reminders:
                timesQuestionAboutNotificationsAsked++;
                LoadNotifyScene();
                return;
            case Offer.Rating:
                timesRateAppShown++;
                LoadRateScene();
                return;
            case Offer.Sharing:
                timesShareWithFriendsShown++;
                LoadShareScene();
                return;
        }
        lastPaperOfferDay = LocalDay;
        LoadPaperScene();
    }

    /// <summary>Forgets all offers and answers, for developers.</summary>
    public void MaybeShowSystemScene_ResetAllCounters()
    {
        Settings.UserNotifyMinute = Settings.UserNotifyTimeNotYetSet;
        lastAppTimeSinceInstallShareAsked = totalTasksFinishedWhenShareAsked = timesQuestionAboutShareAsked = timesSysSceneAutoShown = 0;
        timesRateAppShown = timesRateAppPressed = timesShareWithFriendsShown = timesShareWithFriendsPressed = 0;
        timesQuestionAboutNotificationsAsked = timesFinishedSectionCongrats = timesPaperInviteShown = remindLaterPaperInvite = timesMagnetShown = lastPaperOfferDay = 0;
    }
}
