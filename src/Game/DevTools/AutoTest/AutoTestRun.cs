using Quendrix.Models.Tasks;
using static Quendrix.QuendrixController;

namespace Quendrix;

/// <summary>
/// The play script command "autotest", behind tests/autotest.sh: opens lessons by link, lets the <see cref="AutoTest"/> play
/// them, and prints a line for each task. Each yielded step is a frame.
/// </summary>
sealed partial class AutoTestRun(AutoTestOptions options, TextWriter output)
{
    const int ChildsAge = 8;

    /// <summary>Seconds after which the run gives up on a task that the test doesn't leave, or on a lesson between its tasks.</summary>
    const double LongestTask = 600, LongestBetweenTasks = 30;

    /// <summary>Ids of the tasks of the current lesson that have a line.</summary>
    readonly HashSet<int> reported = [];

    /// <summary>The first exception of each of its tasks, by id.</summary>
    readonly Dictionary<int, string> exceptions = [];

    /// <summary>
    /// The diamonds that the counted tasks of the current lesson have paid. No child types a verse as fast as the hand, so what
    /// that pays is left out.
    /// </summary>
    int earned;
    int diamondsBefore;

    AutoTestVisit? visit;
    string exceptionOutsideTasks = "";
    int done, total;

    public static IEnumerable<int> Command(string[] words)
    {
        var run = new AutoTestRun(AutoTestOptions.Parse(words), Console.Out);
        try
        {
            foreach (int frame in run.Play()) yield return frame;
        }
        finally
        {
            // The data folder keeps the test mode, also when a task failed or the window was closed.
            AutoTest.SwitchAutoTest(false);
        }
    }

    public IEnumerable<int> Play()
    {
        Log.Written += NoteException;
        try
        {
            foreach (int frame in Start()) yield return frame;
            int[] numbers = options.Lesson is { } only ? [only] : PublishedLessons();
            if (numbers is []) Report("catalogue", "no lesson is published");
            foreach (int number in numbers)
                foreach (int frame in PlayLesson(number)) yield return frame;
        }
        finally
        {
            Log.Written -= NoteException;
        }
        output.WriteLine($"{done} of {total} tasks done");
        if (done < total) throw new PlayException("not every task is done");
    }

    IEnumerable<int> Start()
    {
        Main.SkipWizard(ChildsAge);
        // The pictures show the tasks as a child sees them.
        IsDisableDevPanel = true;
        Settings.LevelOfDifficulty = options.Level;
        Settings.AccelerateTest = Settings.AutoTestOnlyOneLesson = true;
        while (!mainScript.didMainStartCompletedWithHome) yield return 0;
        if (options.Language != "")
        {
            if (!Localization.IsLanguageAcceptable(options.Language)) throw new PlayException($"this edition has no language \"{options.Language}\"");
            foreach (int frame in Main.FollowLink([$"#/{options.Language}"])) yield return frame;
        }
        foreach (int frame in WaitForCatalogue()) yield return frame;
        AutoTest.SwitchAutoTest(true);
        AutoTest.Instance.ForcedOn += _ =>
        {
            visit?.Fail("forced on at the time limit");
            visit?.Shot("stuck");
        };
    }

    static int[] PublishedLessons() =>
    [
        .. from lesson in Lesson.lessons
           where lesson is { published: true, IsVisible: true, isSystem: false, isSynthetic: false, isStickersScene: false }
           select lesson.number,
    ];

    static bool IsAlbum(Task task) => task is TaskChooseAnswers { view: TaskChooseAnswers.View.Stickers };

    /// <summary>Forward walks through the lesson first; what it passed over is opened by link.</summary>
    IEnumerable<int> PlayLesson(int number)
    {
        reported.Clear();
        exceptions.Clear();
        earned = 0;
        foreach (int frame in FetchNewestVersion(number)) yield return frame;
        foreach (int frame in Open(number, options.Tasks.FirstOrDefault())) yield return frame;
        if (options.Tasks is [] && _LessonScene && LessonResult.GetProgress(number) > 0)
            foreach (int frame in Replay()) yield return frame;
        if (_LessonScene?.lesson is not { tasks: { } tasks } lesson || lesson.number != number)
        {
            Report($"{number}", $"the lesson did not open: {mainScript.deepLinkCtrl.Problem}");
            yield break;
        }
        if (lesson.isStickersScene) yield break;
        var playable = tasks.Where(task => task.isVisible && !IsAlbum(task)).ToList();
        foreach (int frame in Watch(isWholeLesson: options.Tasks is [])) yield return frame;

        foreach (int id in options.Tasks is [] ? playable.Select(task => task.taskId) : options.Tasks)
        {
            if (reported.Contains(id) || tasks.Any(task => task.taskId == id && IsAlbum(task))) continue;
            if (playable.Find(task => task.taskId == id) is not { } task)
            {
                Report($"{number}\t{id}", "no such task at this level");
                continue;
            }
            foreach (int frame in Open(number, id).Concat(Watch(isWholeLesson: false))) yield return frame;
            if (reported.Add(id)) Report(task, "did not open");
        }
        if (options.Tasks is []) output.WriteLine($"{number}\tearned {earned} diamonds");
        if (exceptionOutsideTasks != "") Report($"{number}\toutside its tasks", exceptionOutsideTasks);
        exceptionOutsideTasks = "";
    }

    /// <param name="taskId">0 for the lesson's first page.</param>
    IEnumerable<int> Open(int number, int taskId)
    {
        var links = mainScript.deepLinkCtrl;
        links.Goto($"#//level{options.Level + 1}/{number}" + (taskId == 0 ? "" : $"/{taskId}"), withoutDialogs: true);
        do yield return 0;
        while (links.IsBusy);
        // The lesson reads its tasks before it shows anything.
        for (double end = Clock.Time + LongestBetweenTasks; _LessonScene && !_LessonScene.GetCurrentTaskScript() && Clock.Time < end;) yield return 0;
    }

    /// <summary>A lesson that was played before begins anew, as with the child's replay button.</summary>
    static IEnumerable<int> Replay()
    {
        while (_LessonNavigation!.IsSwitching) yield return 0;
        HandHelper.DestroySceneObject();
        _LessonNavigation.GoReplayLesson();
        yield return 0;
    }

    /// <summary>Until the result screen shows, or until the first task is left.</summary>
    IEnumerable<int> Watch(bool isWholeLesson)
    {
        for (double since = Clock.Time; _LessonScene && !_LessonScene.ShowingResult() || visit is not null;)
        {
            if (visit is not null)
            {
                bool isStuck = Clock.Time - since > LongestTask;
                if (isStuck) visit.Fail("never left");
                if (isStuck || !visit.Screen)
                {
                    // A task that comes a second time may be part of a loop.
                    if (!EndVisit(visit) || !isWholeLesson || isStuck) yield break;
                    since = Clock.Time;
                    continue;
                }
            }
            else if (_LessonScene!.ShowingTask() && _LessonScene.GetCurrentTaskScript() is { IsAlive: true } screen && Task.CurrentTask is { } task)
            {
                diamondsBefore = Scores.TotalAdditionalScores;
                (visit, since) = (new(screen, task, options.Shots), Clock.Time);
            }
            else if (Clock.Time - since > LongestBetweenTasks)
            {
                if (isWholeLesson) Report($"{_LessonScene.lesson?.number}", "Forward did not lead to the result");
                yield break;
            }
            // The hand stays on the info screen while the test plays a single lesson.
            else if (isWholeLesson && _LessonScene.ShowingLessonInfo() && !_LessonNavigation!.IsSwitching) _LessonNavigation.GoForward(false);
            visit?.Follow();
            yield return 0;
        }
    }

    /// <returns>False when the task has its line already.</returns>
    bool EndVisit(AutoTestVisit ended)
    {
        visit = null;
        if (ended.Task is { isOptional: false } and not TaskMemorizeKeyVerse { viewStr: "default" })
            earned += Scores.TotalAdditionalScores - diamondsBefore;
        if (!reported.Add(ended.Task.taskId)) return false;
        bool isAsked = options.Tasks is [] || options.Tasks.Contains(ended.Task.taskId);
        if (isAsked && !IsAlbum(ended.Task)) Report(ended.Task, ended.Verdict);
        return true;
    }

    void NoteException(LogKind kind, string text, string stack)
    {
        if (kind != LogKind.Exception) return;
        string problem = "exception: " + text.ReplaceLineEndings(" ");
        // The next task may be starting in the frame in which the last one was left.
        if ((Task.CurrentTask ?? visit?.Task) is { } task) exceptions.TryAdd(task.taskId, problem);
        else if (exceptionOutsideTasks == "") exceptionOutsideTasks = problem;
    }

    void Report(Task task, string verdict) =>
        Report($"{task.lesson.number}\t{task.taskId}\t{task.type}\t{(task.viewStr == "" ? "-" : task.viewStr)}",
            exceptions.GetValueOrDefault(task.taskId, verdict));

    void Report(string what, string verdict)
    {
        output.WriteLine($"{what}\t{verdict}");
        if (verdict != AutoTestVisit.NoDemonstration) total++;
        if (verdict == AutoTestVisit.Done) done++;
    }
}
