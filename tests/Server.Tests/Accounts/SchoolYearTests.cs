/*
 * Plays ten random days from one seed and then an orderly end of the year, and compares the stored
 * files with a model of what the pupils did. PlayDay seats a pupil with SitDownAt, lets him play
 * with PlayLesson and ends each visit with Leave, which may kill the game. The model is in work,
 * by pupil and lesson; CheckWork holds it against the results that SolvedAt reads from a
 * computer's folder or from the server. The fields computer and isOff tell where the game was last
 * started and whether it is to count as killed. Random choices come from one generator, so an
 * added or removed draw changes all later days of a seed.
 */
using System.Threading;
using Quendrix.Scenes;
using Quendrix.Testing;
using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

/// <summary>
/// Random days of a school: two pupils at two computers, a server that is away, fails or loses its replies, killed games and damaged
/// files. The pupils solve tasks, buy stories, fill their albums and paint. A failure tells the days. SEEDS=3,4,5 in the environment plays
/// these years in place of the usual ones.
/// </summary>
public sealed partial class SchoolYearTests : SchoolTest
{
    /// <summary>
    /// Points is what a solved task pays in stars. ExtraGame is the number of the bonus quiz, which
    /// CheckEnd leaves out when it adds up a file's stars.
    /// </summary>
    const int Days = 10, Points = 2, ExtraGame = 4;
    const string ServerPlace = "server", NewComputer = "office";

    static readonly string[] computers = ["library", "classroom"], pupils = ["Ann", "Ben"];
    static readonly int[] lessons = [1, 2];

    /// <summary>The tasks that a pupil solved in one lesson, and where they may be.</summary>
    sealed class Work
    {
        /// <summary>
        /// Ever only grows, and as a set it counts a task once however often it is solved; EarnedBy
        /// rests on that. SinceBegun is emptied by BeginAnew.
        /// </summary>
        public readonly SortedSet<int> Ever = [], SinceBegun = [];

        /// <summary>They stood in a file that was damaged, and nowhere else.</summary>
        public readonly SortedSet<int> Lost = [];

        /// <summary>From before the lesson was begun anew, and known to another computer than the one where that was.</summary>
        public readonly SortedSet<int> MayReturn = [];

        /// <summary>By place: what has to stay there, and what is left from before the lesson was begun anew.</summary>
        public readonly Dictionary<string, SortedSet<int>> Kept = [], Old = [];

        /// <summary>
        /// BegunAt is empty until the lesson is begun anew. OnServer is the server's text as
        /// NoteSenders last saw it, and SentFrom the computer that was in use when it was found
        /// changed.
        /// </summary>
        public string BegunAt = "", OnServer = "", SentFrom = "";
        /// <summary>
        /// Stays true for the rest of the year, and makes CheckWork accept whatever the pupil ever
        /// solved.
        /// </summary>
        public bool WasDamaged;
    }

    readonly List<string> diary = [];
    readonly Dictionary<(string Pupil, int Lesson), Work> work = [];
    /// <summary>
    /// The stars at the last look, from which CheckStars sees a fall.
    /// </summary>
    readonly Dictionary<(string Computer, string Pupil), int> stars = [];

    Random random = new();
    /// <summary>
    /// The true time of the school, which only moves forward; the classroom's wrong clock is added
    /// in Prepare.
    /// </summary>
    DateTime now = new(2030, 9, 2, 8, 0, 0, DateTimeKind.Utc);
    string computer = "";
    int clockError;
    bool isOff;

    /// <summary>
    /// "3,4,5" gives three runs; without the variable, or with an empty one, the seeds are 3 and
    /// 10. An entry that is no number throws in int.Parse.
    /// </summary>
    public static TheoryData<int> Seeds =>
        [.. (Environment.GetEnvironmentVariable("SEEDS") is { Length: > 0 } seeds ? seeds : "3,10").Split(',').Select(int.Parse)];

    protected override string[] Tasks => [.. base.Tasks, Quiz(ExtraGame, """ "tags": ["bonus", "level-0-opt"], """)];

    [Theory]
    [MemberData(nameof(Seeds))]
    public void However_the_days_went_all_that_a_pupil_did_is_everywhere_and_paid_once(int seed)
    {
        // Must come before the first draw, or the days would not depend on the seed.
        random = new(seed);
        // Each frame waits for what the server does, so that a seed always gives the same days.
        EachFrame = () =>
        {
            // Gives up after two seconds, so that work which hangs slows a frame down but doesn't
            // block the test.
            SpinWait.SpinUntil(() => !BackgroundWork.IsPending, 2000);
            diamondsOfLastFrame = Totals.Diamonds;
        };
        foreach (string pupil in pupils)
            foreach (int lesson in lessons) work[(pupil, lesson)] = new();
        // Two of the four entries are 0, so about half of the seeds have a correct clock.
        clockError = Any([0, 0, -20, 20]);
        Note($"The clock in the classroom is wrong by {clockError} hours");
        try
        {
            for (int day = 1; day <= Days; day++)
            {
                diary.Add($"Day {day}:");
                PlayDay(Any(pupils));
            }
            diary.Add("At the end, with the server there:");
            EndYear();
        }
        catch (Exception e)
        {
            // The new failure has a stack trace of its own, therefore the one of the first
            // exception is put into the message.
            Assert.Fail($"Seed {seed}: {e.Message}\n{string.Join('\n', diary)}\n{e.StackTrace}");
        }
    }

    /// <summary>
    /// A file is damaged before anybody sits down, because it must belong to a computer where the
    /// game isn't running. The server changes before the start, so that the start already meets its
    /// troubles.
    /// </summary>
    void PlayDay(string pupil)
    {
        if (IsLucky(8)) DamageFile();
        ChangeServer();
        SitDownAt(Any(computers), pupil);
        // One to three lessons. SitDownAt may already have ended in a kill, and then there is
        // none.
        for (int i = random.Next(1, 4); i > 0 && !isOff; i--)
        {
            if (IsLucky(4)) ChangeServer();
            PlayLesson(pupil, Any(lessons));
            CheckWork(ServerPlace, pupil);
            if (!isOff && IsLucky(2)) CollectThing(pupil);
        }
    }

    void PlayLesson(string pupil, int lesson)
    {
        var (done, here) = (work[(pupil, lesson)], SolvedAt(computer, pupil, lesson));
        // A complete lesson has no open task left and must be begun anew; one with some tasks done
        // is begun anew one time in five.
        if (here.Count == Tasks.Length || here.Count > 0 && IsLucky(5))
        {
            BeginAnew(pupil, lesson);
            here = [];
        }
        int[] open = [.. Enumerable.Range(1, Tasks.Length).Except(here)];
        random.Shuffle(open);
        // One or two tasks: with 4 tasks of which 1 and 3 are solved, 2 and 4 are open, in
        // shuffled order.
        foreach (int task in open.Take(random.Next(1, 3)))
        {
            GoTo(lesson, task);
            CountDiamonds(pupil, () =>
            {
                // The price of a hint.
                if (Totals.Diamonds > 0 && IsLucky(3)) TaskScreen.AddTaskAdditionalScore(-1);
                Solve();
            });
            done.Ever.Add(task);
            done.SinceBegun.Add(task);
            // Solved again, the task is in a file once more and is expected everywhere at the end.
            done.Lost.Remove(task);
            Note($"{pupil} solves task {task} of lesson {lesson} and has {Totals.Stars} stars");
        }
        CheckStars(pupil);
        // Looks into the file before Leave, so a solved task has to be stored while the lesson is
        // still open.
        CheckWork(computer, pupil);
        Leave();
    }

    /// <summary>
    /// Takes stock of each place before the replay, since afterwards it can't be told which tasks
    /// were there from the earlier round.
    /// </summary>
    void BeginAnew(string pupil, int lesson)
    {
        Note($"{pupil} begins lesson {lesson} anew");
        // Brings SentFrom up to date, which decides below whether the server's tasks may return.
        NoteSenders();
        var done = work[(pupil, lesson)];
        foreach (string place in computers.Append(ServerPlace)) done.Old[place] = SolvedAt(place, pupil, lesson);
        // Tasks of the earlier round may vanish from now on, so nothing is required to stay until
        // CheckWork fills this again.
        done.Kept.Clear();
        done.SinceBegun.Clear();
        done.MayReturn.Clear();
        if (done.SentFrom != computer) done.MayReturn.UnionWith(done.Old[ServerPlace]);
        // Another computer may still send its old file. Begun anew in the library while the
        // classroom holds 1 and 3, the lesson may get both back.
        done.MayReturn.UnionWith(computers.Where(place => place != computer).SelectMany(place => done.Old[place]));
        done.BegunAt = computer;
        GoTo(lesson, 1);
        CountDiamonds(pupil, () =>
        {
            _LessonNavigation!.GoReplayLesson();
            Settle();
        });
    }

    /// <summary>
    /// Ascribes each changed text on the server to the current computer. So it has to run before
    /// SitDownAt moves on to another one.
    /// </summary>
    void NoteSenders()
    {
        foreach (var ((pupil, lesson), done) in work)
            if (OnServer(pupil, $"lesson-{lesson}") is var text && text != done.OnServer) (done.OnServer, done.SentFrom) = (text, computer);
    }

    /// <summary>
    /// Of ten ways, one kills the game in the lesson, one closes the window, one kills it at home
    /// after 0 to 59 frames, one goes home without a wait, and six wait for the sync. Both numbers
    /// are drawn in any case, so the way taken doesn't shift the draws that follow.
    /// </summary>
    void Leave()
    {
        int way = random.Next(10), frames = random.Next(60);
        if (way == 0) TurnOff("The game is killed in the lesson");
        else if (way == 1)
        {
            GameLoop.TellQuit();
            // A null means that there is nothing to wait for; otherwise the closing window gets at
            // most 120 frames to send.
            if (Main.SendLast() is { } isSent)
                for (int i = 0; i < 120 && !isSent(); i++) Frames(1);
            TurnOff("The window is closed");
        }
        else
        {
            LoadHome(forceNotLoadSysScene: true);
            if (way > 3) UntilSynced();
            else if (way == 3) Note("Home, without a wait");
            else
            {
                Frames(frames);
                TurnOff($"Home, and the game is killed after {frames} frames");
            }
        }
    }

    /// <summary>
    /// Ends nothing by itself: the flag stops PlayDay's loop, and the next SitDownAt hands it to
    /// StartOn as kills.
    /// </summary>
    void TurnOff(string how)
    {
        isOff = true;
        Note(how);
    }

    /// <summary>
    /// Moves the time on, starts or reuses the game, signs the pupil in and checks what he finds.
    /// With mayFail the game may be killed during the sign-in; then the checks are skipped and
    /// totals keeps its older entry.
    /// </summary>
    void SitDownAt(string place, string pupil, bool mayFail = true)
    {
        now = now.AddHours(random.Next(1, 30));
        Note($"{pupil} sits down in the {place}");
        NoteSenders();
        // Its start already fetches what other pupils left unsent.
        foreach (var ((whose, lesson), done) in work)
            if (done.BegunAt != place) done.MayReturn.UnionWith(SolvedAt(ServerPlace, whose, lesson));
        // A running game at the same computer is kept two times in three, and only the choice of
        // users is opened. Prepare is given the place because computer still names the former one
        // here.
        if (isOff || place != computer || IsLucky(3)) StartOn(place, kills: isOff, prepare: () => Prepare(place));
        else UsersScreen.Open("DEMO");
        (computer, isOff) = (place, false);
        // Has to follow the start, as it rewrites a lesson in the storage of the running game.
        OfferStories();
        if (IsLucky(3)) UntilSynced();
        if (mayFail && IsLucky(10))
        {
            int frames = random.Next(30);
            OpenClass();
            Tap(pupil);
            Tap("ButtonOk", then: frames);
            TurnOff($"The game is killed after {frames} frames");
            return;
        }
        SitDown(pupil);
        CheckStars(pupil);
        CheckWork(place, pupil);
        CheckWork(ServerPlace, pupil);
        CheckThings(place, pupil);
        CheckThings(ServerPlace, pupil);
        // Overwritten at each visit, so CheckAgreement sees the last one.
        totals[(place, pupil)] = Totals;
    }

    void Prepare(string place)
    {
        // With an error of -20 hours, a start at 8:00 in the classroom shows 12:00 of the day
        // before.
        var start = now.AddHours(place == "classroom" ? clockError : 0);
        // The time runs on with the game's own clock, so that the real time of the test run plays
        // no role.
        Clock.UtcNow = () => start.AddSeconds(Clock.RealTime);
        // Otherwise few pupils would finish a lesson and get its sticker.
        Settings.SetFlag(Settings.DebugStickers, true);
    }

    /// <summary>
    /// Of six cases, two leave the server well, two let results time out until the next Recover,
    /// one cuts off replies, and one sets up three short random failures. Recover comes first, so
    /// that the troubles of earlier calls don't add up.
    /// </summary>
    void ChangeServer()
    {
        Server.Recover();
        int weather = random.Next(6);
        if (weather > 3) Note("The server is there");
        else if (weather > 1) Fail("*results/*", Trouble.GatewayTimeout, int.MaxValue);
        // The server keeps what it gets, and the game doesn't hear of it.
        else if (weather == 1) Fail(Any(["/api/results/*", "/api/results/*/lesson-?"]), Trouble.CutOff, Any([1, 3, 99]));
        else
            for (int i = 0; i < 3; i++)
                Fail(Any(["/results/*", "*/all", "*/lesson-?", "*/all.json*", "*/lesson-?.json*", "*.zip"]),
                    Any([Trouble.GatewayTimeout, Trouble.CutOff]), random.Next(1, 4));

        void Fail(string path, Trouble trouble, int times)
        {
            Server.Fail(path, trouble, times);
            Note($"The server fails for {path}: {trouble}" + (times < int.MaxValue ? $", {times} times" : ""));
        }
    }

    /// <summary>Of a computer that is not running.</summary>
    void DamageFile()
    {
        // While the game is off, both computers qualify; else only the one where it doesn't run.
        string place = Any([.. computers.Where(place => isOff || place != computer)]), pupil = Any(pupils);
        int lesson = Any(lessons);
        string file = FileOf(place, pupil, lesson);
        // The pupil has not stored this lesson there yet, so nothing can be damaged.
        if (!File.Exists(file)) return;
        Note($"{pupil}'s file of lesson {lesson} is damaged in the {place}");
        var done = work[(pupil, lesson)];
        // What no other place has is lost. If the library holds 1, 2 and 3, the classroom 2 and
        // the server 1, damage in the library loses 3. This must be worked out before the file is
        // cut.
        done.Lost.UnionWith(SolvedAt(place, pupil, lesson).Except(
            computers.Append(ServerPlace).Where(other => other != place).SelectMany(other => SolvedAt(other, pupil, lesson))));
        done.WasDamaged = true;
        // The next look may find fewer tasks here, and that is no failure.
        done.Kept.Remove(place);
        string text = File.ReadAllText(file);
        // Half of the JSON text no longer parses, and ResultsAt reads it as no results.
        File.WriteAllText(file, text[..(text.Length / 2)]);
    }

    /// <summary>Everybody sits at both computers, once more at the first, and at one that is new to them.</summary>
    void EndYear()
    {
        Server.Recover();
        // The first computer comes twice, because it can't know at its first turn what the second
        // one sends afterwards. The new one comes last and has to get everything from the server.
        foreach (string place in (string[])[.. computers, computers[0], NewComputer])
            foreach (string pupil in pupils) SitDownAt(place, pupil, mayFail: false);
        foreach (string pupil in pupils)
        {
            foreach (int lesson in lessons) CheckEnd(pupil, lesson);
            // With five tasks ever solved and one of them lost, 10 stars were earned and at least
            // 8 must be there.
            int least = EarnedBy(pupil) - Points * lessons.Sum(lesson => work[(pupil, lesson)].Lost.Count);
            foreach (string place in computers.Append(NewComputer))
                Assert.True(stars[(place, pupil)] >= least,
                    $"{pupil} has {stars[(place, pupil)]} stars in the {place}, and earned {EarnedBy(pupil)}");
            CheckAgreement(pupil);
        }
    }

    void CheckEnd(string pupil, int lesson)
    {
        var done = work[(pupil, lesson)];
        foreach (string place in (string[])[.. computers, NewComputer, ServerPlace])
        {
            // Lost tasks may be missing; what was solved since the lesson was last begun has to be
            // in each place.
            var missing = done.SinceBegun.Except(done.Lost).Except(SolvedAt(place, pupil, lesson));
            Assert.True(!missing.Any(), $"{pupil}'s {Name(missing, lesson)} never came to the {place}");
        }
        // With a lost task the sum for the teacher may differ from the file, so the comparison is
        // left out.
        if (done.Lost.Count > 0) return;
        // A lesson without an entry counts as 0. For a file with the tasks 1, 2 and 4, the extra
        // quiz is left out and 4 stars are expected.
        int forTeacher = UserScoreEntry.AllOf(Json.Parse(OnServer(pupil, "all"))).GetValueOrDefault(lesson)?.ToLevels()[0].score ?? 0,
            inFile = Points * SolvedAt(ServerPlace, pupil, lesson).Count(task => task != ExtraGame);
        Assert.True(forTeacher == inFile, $"The teacher reads {forTeacher} stars for {pupil}'s lesson {lesson}, and its file has {inFile}");
    }

    /// <summary>They never fall, and no task pays twice.</summary>
    void CheckStars(string pupil)
    {
        // The old value is read before the new one is stored in the same statement.
        int before = stars.GetValueOrDefault((computer, pupil)), here = stars[(computer, pupil)] = Totals.Stars;
        Assert.True(here >= before, $"{pupil}'s stars in the {computer} fell from {before} to {here}");
        Assert.True(here <= EarnedBy(pupil), $"{pupil} has {here} stars in the {computer}, and earned {EarnedBy(pupil)}");
    }

    /// <summary>Nothing disappears from a place, not even for a day, and nothing comes there that the pupil didn't do or began anew.</summary>
    void CheckWork(string place, string pupil)
    {
        foreach (int lesson in lessons)
        {
            var (done, solved) = (work[(pupil, lesson)], SolvedAt(place, pupil, lesson));
            // Compared with the last look, before Kept is replaced below.
            var gone = done.Kept.GetValueOrDefault(place, []).Except(solved);
            Assert.True(!gone.Any(), $"{pupil}'s {Name(gone, lesson)} has disappeared from the {place}");
            // Old can only shrink here: with 1 and 2 old and 2 and 3 found, 2 stays old and 3 is
            // kept. If 1 turns up again later it counts as new, and must be allowed by MayReturn.
            done.Old[place] = [.. done.Old.GetValueOrDefault(place, []).Intersect(solved)];
            done.Kept[place] = [.. solved.Except(done.Old[place])];
            var strange = done.Kept[place].Except(done.WasDamaged ? done.Ever : done.SinceBegun.Union(done.MayReturn));
            Assert.True(!strange.Any(), $"{pupil}'s {Name(strange, lesson)} should not be in the {place}");
        }
    }

    int EarnedBy(string pupil) => Points * lessons.Sum(lesson => work[(pupil, lesson)].Ever.Count);

    SortedSet<int> SolvedAt(string place, string pupil, int lesson) =>
        [.. from task in ResultsAt(place, pupil, lesson) where task["status"].AsInt() == (int)TaskResult.Status.Done select task["task_id"].AsInt()];

    /// <summary>
    /// A missing or unreadable file gives no results instead of an exception, which the damaged
    /// files rely on.
    /// </summary>
    IEnumerable<Json> ResultsAt(string place, string pupil, int lesson)
    {
        string file = FileOf(place, pupil, lesson),
            text = place == ServerPlace ? OnServer(pupil, $"lesson-{lesson}") : File.Exists(file) ? File.ReadAllText(file) : "";
        return Json.TryParse(text, out var result) ? result["task_results"].Items : [];
    }

    string FileOf(string place, string pupil, int lesson) =>
        Path.Combine(FolderOf(place), "files", "results", IdOf(pupil), "gb", $"lesson-{lesson}.json");

    /// <summary>
    /// A result that the server doesn't have reads as an empty object, so that callers can parse
    /// it.
    /// </summary>
    string OnServer(string pupil, string name) => Server.Classes.ResultOf(IdOf(pupil), "gb", name) ?? "{}";

    static string IdOf(string pupil) => pupil == "Ann" ? "DEMO_5" : "DEMO_6";
    static string Name(IEnumerable<int> tasks, int lesson) => $"task {string.Join(" and ", tasks)} of lesson {lesson}";

    void Note(string happening) => diary.Add("  " + happening);
    bool IsLucky(int oneIn) => random.Next(oneIn) == 0;
    /// <summary>
    /// The array must not be empty: the index 0 would then be out of range.
    /// </summary>
    T Any<T>(T[] items) => items[random.Next(items.Length)];
}
