/*
 * Lets a pupil of the random school year buy a story, stick a sticker or paint a page, and checks
 * that neither the thing nor its price gets lost. CollectThing draws one act at random; when it
 * succeeds it ends in Collect, which books the thing in things and looks for it in the computer's
 * file at once. CountDiamonds wraps whatever may earn or spend, and keeps the expected balance in
 * diamonds. CheckThings compares a place with the last look at it, and CheckAgreement compares the
 * places with the books at the end. That last check needs totals, which SitDownAt must have filled
 * for each computer.
 */
using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

/// <summary>The pupils' diamonds, and what they collect: stories that they buy, stickers in the album, painted pages.</summary>
public sealed partial class SchoolYearTests
{
    const int MusicLesson = 901, StoryList = 2, Stories = 6, StoryPrice = 2;
    const int Album = 800, PaintedLesson = 4, PaintTask = 7, FirstPage = 401;

    /// <summary>A place on the pages, in parts of their size.</summary>
    static readonly Vec2 Sky = new(-0.47f, 0.47f);

    /// <summary>The stickers' tray ends below this.</summary>
    const float Picture = -150;

    /// <summary>Those of the album's stickers.</summary>
    static readonly int[] albumLessons = [1, 2, 4];

    /// <summary>
    /// Written by the EachFrame handler, so that within Scores.Reloaded it still holds the total
    /// from before the reload.
    /// </summary>
    int diamondsOfLastFrame;

    /// <summary>
    /// The balance that a pupil should have: the sum of the changes that CountDiamonds saw, from 0
    /// on.
    /// </summary>
    readonly Dictionary<string, int> diamonds = pupils.ToDictionary(pupil => pupil, _ => 0);
    readonly Dictionary<string, SortedSet<string>> things = pupils.ToDictionary(pupil => pupil, _ => new SortedSet<string>());
    readonly Dictionary<(string Place, string Pupil), SortedSet<string>> thingsAt = [];
    /// <summary>
    /// For a computer these are the totals of the pupil's latest completed sitting down there; for
    /// the server, what CheckAgreement reads.
    /// </summary>
    readonly Dictionary<(string Place, string Pupil), (int Stars, int Diamonds)> totals = [];

    /// <summary>Notes what the pupil earns or spends in this, without what comes from other computers meanwhile.</summary>
    void CountDiamonds(string pupil, Action act)
    {
        UntilSynced();
        int before = diamondsOfLastFrame = Totals.Diamonds;
        // Example: the pupil has 10, spends 2, and a reload then lifts the total from 8 to 13.
        // LeaveOut raises before by 5 to 15, so the change is 13 - 15 = -2, the price alone.
        Scores.Reloaded += LeaveOut;
        act();
        Scores.Reloaded -= LeaveOut;
        int change = Totals.Diamonds - before;
        if (change != 0) Note($"{pupil} gets {change} diamonds and has {Totals.Diamonds}");
        diamonds[pupil] += change;

        void LeaveOut()
        {
            before += Totals.Diamonds - diamondsOfLastFrame;
            // A second reload within the same frame would otherwise count the first one's
            // difference again.
            diamondsOfLastFrame = Totals.Diamonds;
        }
    }

    /// <summary>
    /// Replaces the answers of the story list by six copies of its first one, with the ids 1 to 6
    /// and a price of 2. SitDownAt calls it after the start and before the pupil opens a lesson.
    /// </summary>
    static void OfferStories()
    {
        var lesson = Lesson.GetLessonByNumber(MusicLesson)!;
        var tasks = Json.Parse(Storage.ReadString(lesson.jsonPath)!)["tasks"];
        var list = tasks.Items.Single(task => task["id"].AsInt() == StoryList)["data"];
        list["answers"] = Json.Array(Enumerable.Range(1, Stories).Select(id =>
        {
            var story = list["answers"][0].Clone();
            (story["id"], story["price"]) = (id, StoryPrice);
            return story;
        }));
        Rewrite(lesson, [.. tasks.Items.Select(task => task.ToString())]);
    }

    /// <summary>
    /// The computer is checked while the game still runs, and the server after Leave, which may
    /// have killed the game: even then nothing that the server had may be gone.
    /// </summary>
    void CollectThing(string pupil)
    {
        Any<Action<string>>([Buy, Stick, Paint])(pupil);
        CheckThings(computer, pupil);
        Leave();
        CheckThings(ServerPlace, pupil);
    }

    /// <summary>Or listens to a story that is there.</summary>
    void Buy(string pupil)
    {
        GoTo(MusicLesson, StoryList);
        var card = Any([.. TaskScreen.Object.GetAllBelow<MediaIcon>()]);
        CountDiamonds(pupil, () =>
        {
            card.OnClick!();
            Frames(40);
            // With 1 diamond the tap is left out, the card stays unpurchased and nothing is
            // collected below.
            if (!card.isPurchased && Totals.Diamonds >= StoryPrice) Tap(Localization.Translate("Open"));
            Seconds(1);
        });
        // Also reached for a story that was bought earlier; the set then takes the same name
        // without a change.
        if (card.isPurchased) Collect(pupil, $"story {card.id}");
    }

    void Stick(string pupil)
    {
        GoTo(Album, 1);
        // An index into albumLessons, not a lesson: sticker 2 needs the one of lesson 4. Its place
        // on the picture is 160 to the right of the middle, sticker 0 goes 160 to the left.
        int sticker = random.Next(albumLessons.Length);
        if (!StickersScene.HasSticker(albumLessons[sticker])) return;
        Drag(At(TaskScreen.oWorkArea!.Find($"item_{sticker}")!), ScreenMiddle + new Vec2(160 * (sticker - 1), random.Next(200)), then: 20);
        Collect(pupil, $"sticker {sticker}");
    }

    void Paint(string pupil)
    {
        GoTo(PaintedLesson, PaintTask);
        var task = (TaskScripts.TaskColorizeImageScript)TaskScreen;
        // The last page would solve the task, which pays stars.
        int page = random.Next(2);
        while (page != task.selectedSlide && (page > task.selectedSlide ? task.NextSlide() : task.PrevSlide())) Seconds(1);
        CountDiamonds(pupil, () =>
        {
            var sheet = task.Object.GetAllBelow<Painting.CanvasView>()[task.selectedSlide];
            // Sky is scaled by the sheet's size: on one of 1000 by 800 the tap goes to (-470,
            // 376).
            Tap(At(sheet.Object.ToWorld(Sky * sheet.Texture.Size)));
            // The wait belongs to the counted act, so that diamonds which change during these
            // seconds are booked, too.
            Seconds(4);
        });
        Collect(pupil, $"page {task.selectedSlide}");
    }

    /// <summary>
    /// Expects that the game has already written the thing to the computer's file, since ThingsAt
    /// reads that and not the screen.
    /// </summary>
    void Collect(string pupil, string thing)
    {
        Note($"{pupil} has {thing}");
        things[pupil].Add(thing);
        Assert.True(ThingsAt(computer, pupil).Contains(thing), $"{pupil}'s {thing} isn't stored");
    }

    /// <summary>
    /// Reads the things out of the stored results and names them just as the callers of Collect do,
    /// because the sets are compared by these names. A sticker's number is its position in the
    /// album's entries, without the last entry, and it counts when its second number is above
    /// Picture. Page id 402 becomes "page 1".
    /// </summary>
    SortedSet<string> ThingsAt(string place, string pupil)
    {
        return
        [
            .. from story in StoredNumbers.Entries(In(MusicLesson, StoryList)["answers_str"].AsText()) select $"story {story.First}",
            .. from sticker in StoredNumbers.Entries(In(Album, 1)["answers_str"].AsText()).SkipLast(1).Index()
               where StoredNumbers.Read(sticker.Item.Second) > Picture
               select $"sticker {sticker.Index}",
            .. from page in In(PaintedLesson, PaintTask)["images"].Items select $"page {page["id"].AsInt() - FirstPage}",
        ];

        // A task without a stored result is read as Json.Missing, so that a lesson nobody opened
        // there needs no case of its own.
        Json In(int lesson, int task) =>
            ResultsAt(place, pupil, lesson).FirstOrDefault(result => result["task_id"].AsInt() == task, Json.Missing)["result"];
    }

    /// <summary>Nothing that was collected disappears from a place, not even for a day.</summary>
    void CheckThings(string place, string pupil)
    {
        // At the first look before is empty, and the check can't fail. It has to be fetched before
        // the next line replaces it.
        var (before, here) = (thingsAt.GetValueOrDefault((place, pupil), []), ThingsAt(place, pupil));
        thingsAt[(place, pupil)] = here;
        Assert.True(here.IsSupersetOf(before), $"{pupil}'s {string.Join(" and ", before.Except(here))} disappeared from the {place}");
    }

    /// <summary>At the end of the year all computers and the server have the same.</summary>
    void CheckAgreement(string pupil)
    {
        var all = Json.Parse(OnServer(pupil, "all"));
        totals[(ServerPlace, pupil)] = (all["tot_score"].AsInt(), all["tot_a_score"].AsInt());
        foreach (string place in (string[])[.. computers, NewComputer, ServerPlace])
        {
            var missing = things[pupil].Except(ThingsAt(place, pupil));
            Assert.True(!missing.Any(), $"{pupil}'s {string.Join(" and ", missing)} never came to the {place}");
            // EndYear seats both pupils at each of the computers first; without that, this lookup
            // would throw.
            var (stars, diamondsHere) = totals[(place, pupil)];
            // Diamonds must agree exactly, even after a damaged file, while the stars below have
            // an exception.
            Assert.True(diamondsHere == diamonds[pupil], $"{pupil} has {diamondsHere} diamonds in the {place}, and should have {diamonds[pupil]}");
            // A damaged file's stars stay at its computer until the pupil opens the lesson there.
            Assert.True(stars == totals[(NewComputer, pupil)].Stars || lessons.Any(lesson => work[(pupil, lesson)].Lost.Count > 0),
                $"{pupil} has {stars} stars in the {place}, and {totals[(NewComputer, pupil)].Stars} in the {NewComputer}");
        }
    }
}
