namespace Quendrix;

/// <summary>
/// Follows links, one at a time. Everything that a link needs is fetched first; the language, the level and the screen change when
/// nothing can go wrong any more, and for a link from outside only after somebody agreed.
/// </summary>
public sealed partial class DeepLinkCtrl : QuendrixController
{
    /// <summary>How a link is followed.</summary>
    enum Manner
    {
        /// <summary>Asks before anything changes.</summary>
        Politely,
        /// <summary>The link may come from a stranger.</summary>
        WithCare,
        AtOnce,
        /// <summary>Opens one of the game's own screens, which is known to be there.</summary>
        AsScreen,
    }

    const int LongestWaitForIndex = 500, LongestWaitForTask = 200;

    /// <summary>The link leads to one of the game's own screens. The screen before it is gone already.</summary>
    bool isScreen;

    public bool IsBusy { get; private set; }

    /// <summary>Why the last link led nowhere; empty when it did.</summary>
    public string Problem { get; private set; } = "";

    /// <param name="isSystemScene">The game's own screens open without a question.</param>
    /// <param name="isExDeepLink">The link came from outside the game.</param>
    public void Goto(string link, bool isSystemScene = false, bool isExDeepLink = false, bool withoutDialogs = false)
    {
        if (IsBusy)
        {
            Dbg.Log($"Another link is being followed. Left out: {link}");
            if (!isSystemScene) return;
            // The caller has announced its screen already, and hidden the home screen: both are undone.
            UnloadTopScene();
            if (!_LessonScene) HomeScene.HideScene(false);
            return;
        }
        Start(Follow(link, isSystemScene ? Manner.AsScreen : withoutDialogs ? Manner.AtOnce : isExDeepLink ? Manner.WithCare : Manner.Politely));
    }

    void Start(IEnumerator<Wait> steps)
    {
        Problem = "";
        isScreen = false;
        StartSequence(Alone());

        IEnumerator<Wait> Alone()
        {
            IsBusy = true;
            try { yield return Wait.For(steps); }
            finally { IsBusy = false; }
        }
    }

    IEnumerator<Wait> Follow(string text, Manner manner)
    {
        // On the first start the child says who it is before anything else; the screens that ask for it open, of course.
        yield return Wait.Until(() => mainScript.didMainStartCompletedWithHome && (manner == Manner.AsScreen || !mainScript.isShowingWizard));
        // In a class the pupil is chosen first, or the lesson would be saved for nobody.
        if (manner is Manner.Politely or Manner.WithCare && Scenes.UsersScreen.IsInstance)
            yield return Wait.Until(() => !Scenes.UsersScreen.IsInstance);
        isScreen = manner == Manner.AsScreen;
        var link = DeepLink.Parse(text, isFromOutside: manner == Manner.WithCare);
        foreach (var (key, problem) in link.Problems) Dbg.LogDevWarning(problem, "badLink", key, forceShowOnScreen: true);
        if (manner == Manner.WithCare) Report(link);
        if (link.IsEmpty) Problem = "it is empty";
        else if (manner is Manner.AtOnce or Manner.AsScreen) yield return Wait.For(Open(link, manner));
        else yield return Wait.For(Ask(link, manner));
    }

    static void Report(DeepLink link) => Main.SendEvent("DeepLink", new()
    {
        ["deepLinkStr"] = link.Text,
        ["deepLinkLang"] = LanguageOf(link),
        ["deepLinkLevel"] = LevelOf(link),
        ["deepLinkLessN"] = link.Lesson,
        ["deepLinkTaskId"] = link.TaskId,
    });

    static string LanguageOf(DeepLink link) => link.Language != "" ? link.Language : Settings.Language;
    static int LevelOf(DeepLink link) => link.Level ?? Settings.LevelOfDifficulty;

    static bool ChangesLanguage(DeepLink link) => LanguageOf(link) != Settings.Language;
    static bool ChangesLevel(DeepLink link) => LevelOf(link) != Settings.LevelOfDifficulty;
    static bool ChangesServer(DeepLink link) =>
        link.Server is { } server && (server != Settings.ApiServer || link.Host != Storage.tempServerFromDeepLink);

    /// <summary>Gets the newest lessons of the link's language, if the server has any. Nothing of what is shown changes.</summary>
    static IEnumerator<Wait> FetchIndex(DeepLink link)
    {
        string language = LanguageOf(link);
        yield return Wait.For(mainScript.RefreshLessonsJsonIe(missingOldJson: false, force: link.Timestamp > 0, language, link.Timestamp, null));
        // Another caller may have requested the lessons a moment before.
        yield return Wait.UntilFrames(() => !mainScript.isUpdatingL1(language), LongestWaitForIndex);
    }

    /// <param name="obstacle">The key of the text that says why there is none.</param>
    static Lesson? Find(int number, DeepLink link, Manner manner, out string obstacle)
    {
        string language = LanguageOf(link);
        var lesson = ChangesLanguage(link) ? null : Lesson.GetLessonByNumber(number);
        if (lesson is null && Lesson.ParseJsonString(Storage.CatalogueOf(language), out var index))
            lesson = Lesson.ParseSpecificLessonFromJson(language, index, number);
        bool isAsked = manner is Manner.Politely or Manner.WithCare && !Settings.isDeveloperMode;
        obstacle = lesson switch
        {
            null => "LessonNotFound",
            { isSystem: true } when isAsked => "LessonNotFound",
            { published: false } when isAsked => "LessonNotPublish",
            _ when isAsked && !lesson.IsVisibleByLevel(LevelOf(link)) => "LessonNotAccess",
            _ => "",
        };
        return obstacle == "" ? lesson : null;
    }
}
