/*
 * Places each group of jumbled words on a band to the right of its figure, and animates the figure
 * as the group is solved. SetAreas first computes the lane, from which the sizes of bands and
 * figures derive, then builds the rows, and last loads the figures. SetSkelGO places those and
 * only then calls SetTask. After each drop the base class calls OnDropped, which judges the whole
 * group, not just the word.
 */
using Quendrix.Models.Tasks;
using Quendrix.TaskScripts.UnjumbleLetters;

namespace Quendrix.TaskScripts;

/// <summary>Groups of words with mixed letters, each on a band beside a figure that moves when its group is right.</summary>
public sealed class TaskUnjumbleLettersTrafficScript : LetterRowsScript
{
    const float BandShare = 0.7f, WidestInHeights = 1.6f, FigureDepth = -100, FigureScale = 0.7f, UprightAspect = 0.5625f, WidestAspect = 0.75f;
    const int IncompleteAnimation = 0, CompleteAnimation = 1;

    static readonly Vec2 wordSpacing = new(0.6f * WordRowScript2.Side, padding), paddingInArea = new(padding, padding);

    WordRowScript2[][] groups = [];
    /// <summary>
    /// Empty until the figures have loaded, and until then PlayAnimSkel finds no figure and does
    /// nothing. It is indexed by a frame's skeleton_inx, which need not be the group's number.
    /// </summary>
    SceneObject?[] skeletonObjs = [];

    /// <summary>The width of a figure and its band, and the height of a band.</summary>
    Vec2 lane;

    Vec2 BandSize => new(BandShare * lane.X, lane.Y);
    Vec2 FigureRoom => new((1 - BandShare) * lane.X, lane.Y);

    protected override void SetAreas(Task.Area[] workAreas)
    {
        var room = TaskUtils.GetAreaSize(oWorkArea!);
        // The lanes and the paddings above, between and below them fill the height. With a height
        // of 620, padding 20 and three groups, a lane is 600 / 3 - 20 = 180 high, and 3 * 180 + 4
        // * 20 = 620.
        lane = new(Math.Min(room.X, WidestInHeights * room.Y) - 2 * padding, (room.Y - padding) / task.wordGroups.Length - padding);
        CreateUnjambleGroups();
        LoadSkel();
    }

    /// <summary>
    /// Group 0 is at the top and the lanes are centred around zero: three lanes of 180 with padding
    /// 20 lie at 200, 0 and -200.
    /// </summary>
    float LaneY(int group) => (lane.Y + padding) * ((task.wordGroups.Length - 1) / 2f - group);

    /// <summary>The author gave a word in another order, with letters that are missing or too many.</summary>
    static bool HasOddLength(wordGroup group) =>
        group.words.Zip(group.wordsUnjuble).Any(word => word.Second != "" && word.First.Length != word.Second.Length);

    void CreateUnjambleGroups()
    {
        // The warning about it is in the log. Only developers see that.
        if (!Settings.isAutoTest && task.wordGroups.Any(HasOddLength)) LogConsole.ShowConsole(showWarningErrorOnly: true);
        // A word without a mixed order is a given one. A mixed order whose letters don't match the
        // word is refused by JumbledWord, which shuffles instead.
        JumbledWord[][] words = [.. task.wordGroups.Select(group =>
            group.words.Zip(group.wordsUnjuble, (word, mixed) => new JumbledWord(word, mixed == "", mixed)).ToArray())];
        var stored = Stored?.wordGroups?.Length == words.Length ? Stored.wordGroups : null;
        // This first pass only finds the scale of the tightest group, so that the tiles of all
        // groups are equally large. The second Arrange takes it as its limit and yields the
        // places.
        float scale = words.Min(group => Arrange(group, LargestScale, out _));
        groups = [.. words.Select((group, i) =>
        {
            // The band fills the right end of the lane. In a lane 1000 wide it is 700 wide with
            // its middle at 150, from -200 to 500, and the figure has the 300 to its left.
            var band = CreateCard($"WordGrAreas_{i}", oWorkArea!, BandSize, new(FigureRoom.X / 2, LaneY(i), -1)).Object;
            // A group whose number of words has changed starts afresh, while the other groups
            // still take their stored orders.
            var orders = stored?[i].wordsResult.Length == group.Length ? stored[i].wordsResult : null;
            var color = Color.TryParse(task.wordGroups[i].colors.FirstOrDefault("").TrimStart('#'));
            Arrange(group, scale, out var places);
            return group.Select((word, j) => CreateRow(band, word, orders?[j], places[j], scale, color)).ToArray();
        })];
        FinishRows(isRestored: stored is not null);
    }

    /// <summary>The largest scale at which a group fits its band, and the places of its words.</summary>
    float Arrange(JumbledWord[] group, float largest, out Vec2[] places) =>
        TileFlow.Fit([.. group.Select(WordRowScript2.SizeOf)], wordSpacing, BandSize - 2 * paddingInArea, largest,
            isCentered: false, out places);

    void LoadSkel()
    {
        // The records keep the order of the task's objects, because SetSkelGO pairs figure i with
        // record i and with group i.
        prSkel[] records = [.. task.taskObjects.OfType<TEventObjectSkel>().Select(skel => new prSkel
        {
            jsonPath = skel.jsonPath, dataPath = skel.dataPath, texturePaths = skel.texturePaths, animationNames = skel.animationNames,
            referenceHeight = skel.referenceHeight, imageSize = FigureRoom - new Vec2(2 * padding, padding),
        })];
        var loaded = WhenLoaded<SceneObject?[]?>(figures => SetSkelGO(figures, records));
        Object.Add<SkelTask>().LoadSkelSkeletons(records, null, null, new(1024, 1024), (figures, _) => loaded(figures));
    }

    /// <summary>A figure with a reference height keeps its own size; any other has been fitted into the room beside its band.</summary>
    void SetSkelGO(SceneObject?[]? figures, prSkel[] records)
    {
        if (figures is null || figures.Any(figure => figure is null))
        {
            Quit("A figure of the task can't be loaded");
            return;
        }
        skeletonObjs = figures;
        // Figures beyond the number of groups aren't placed here, but stay in skeletonObjs, where
        // a frame can still name them.
        foreach (var (i, figure) in figures.OfType<SceneObject>().Take(groups.Length).Index())
        {
            bool isFitted = records[i].referenceHeight <= 0;
            // At an aspect of 0.5625 the factor is 0.7. It grows with the aspect up to 0.7 * 0.75
            // / 0.5625 = 0.93, and wider screens get no more.
            if (!isFitted) figure.LocalScale *= FigureScale * (task.notScaleSkel ? 1 : Math.Min(safeAspect, WidestAspect) / UprightAspect);
            Vec3 middle = isFitted ? figure.Get<SkelAnimControl>()!.canvasCentre : Vec2.Zero;
            // The middle of the figure's room is half a band's width left of the lane's middle. A
            // fitted figure is shifted by its canvas centre, any other stands there with its
            // origin.
            figure.Position = oWorkArea!.ToWorld(new(-BandSize.X / 2, LaneY(i), FigureDepth)) - middle;
        }
        SetTask();
        // Groups that are complete from the start, such as restored ones, get no drop, so their
        // animation starts here, once the figures exist.
        for (int i = 0; i < groups.Length; i++)
            if (IsComplete(i)) PlayAnimSkel(i, CompleteAnimation);
    }

    /// <summary>
    /// It asks isCorrect and not Word.IsRight, since a word of one letter that isn't given is right
    /// at once but still waits for a touch.
    /// </summary>
    bool IsComplete(int group) => groups[group].All(row => row.isCorrect);

    void PlayAnimSkel(int group, int animation)
    {
        if (task.animFrames.ElementAtOrDefault(group) is not { anim_names: not [] } frame) return;
        if (skeletonObjs.ElementAtOrDefault(frame.skeleton_inx)?.Get<SkelAnimControl>() is { } figure)
            figure.PlayAnim(0, figure.GetAnimByIdx(animation));
    }

    protected override void OnDropped(WordRowScript2 row, bool isRight)
    {
        int group = Array.FindIndex(groups, words => words.Contains(row));
        // Any drop restarts an animation, even one that leaves the word wrong. The row has been
        // checked before this call, so IsComplete already counts it.
        PlayAnimSkel(group, IsComplete(group) ? CompleteAnimation : IncompleteAnimation);
        if (!IsComplete(group)) return;
        row.EffectShow();
        Play(soundControl?.successClip);
    }

    protected override void DoEffectsOnDoneTask(bool isResultLoading)
    {
        base.DoEffectsOnDoneTask(isResultLoading);
        After(0.5, () => EffectStarsFly(Object));
    }

    /// <summary>
    /// Given words are saved too, so that the counts and positions match when CreateUnjambleGroups
    /// reads them back.
    /// </summary>
    protected override void Fill(TaskUnjumbleResult saved) =>
        saved.wordGroups = [.. groups.Select(group => new wordGroup(Json.Missing) { wordsResult = [.. group.Select(row => row.Word.Shown)] })];
}
