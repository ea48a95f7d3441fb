using Quendrix.Models.Tasks;
using static Quendrix.QuendrixController.AchievementsIds;

namespace Quendrix;

/// <summary>Keeps the child's badges, announces new ones and pays their stars. It lives as long as the game.</summary>
public class AchievementsHandler : QuendrixController
{
    const int StarsForBadge = 500;

    static readonly (AchievementsIds Id, string Name, int Stars)[] catalogue =
    [
        (FirstHintUsed, "hintUsed", 5), (PieceOfCake, "pieceOfCake", 5), (Rookie, "rookie", 10), (Pro, "professional", 15),
        (Expert, "expert", 20), (AlarmClock, "alarmClock", 5), (Stars500, "500stars", 10), (Diamonds3000, "3000diamonds", 10),
        (ReadBible, "readBible", 20), (Painter, "painter", 10),
        (SectionIntro, "sectionIntro", 30), (SectionEaster, "sectionEaster", 30), (SectionChristmas, "sectionChristmas", 30),
        (ShareApp, "goodFriend", 20), (View3AnimCams, "viewer", 5), (View10AnimCams, "seriesViewer", 10),
        (CrosswordMaster, "crosswordMaster", 20),
        (AnotherSong, "anotherSong", 10), (GoodMusicList, "goodMusicList", 15), (MusicLover, "musicLover", 20),
        (AnotherStory, "audioStory", 10), (GoodListener, "goodListener", 20), (StoryCollection, "storyCollection", 50),
        (TwoInRow, "twoInRow", 5), (ThreeInRow, "threeInRow", 10), (WeekInRow, "weekInRow", 40), (RepeatLesson, "replayLesson", 20),
        (Level1Done, "completeLevel1", 40), (Level2Done, "completeLevel2", 45), (Level3Done, "completeLevel3", 50),
        (Level4Done, "completeLevel4", 60),
    ];

    /// <summary>Badges for so many different done tasks of a type.</summary>
    static readonly (string Type, int Count, AchievementsIds Id)[] taskCounts =
        [("animated_story", 5, View3AnimCams), ("animated_story", 20, View10AnimCams), ("crossword", 20, CrosswordMaster)];

    readonly OrderedDictionary<AchievementsIds, Achievement> achievements = [];
    readonly Queue<Achievement> popupQueue = [];

    AchievementPopup? popup;
    AchievementsTable? table;

    /// <summary>The table is open, or on its way in or out.</summary>
    public bool panelIsShown => table;

    public bool IsShown => panelIsShown;

    public Achievement this[AchievementsIds id] => achievements[id];

    public static AchievementsHandler InitAchievements()
    {
        // At the scene's root, where the change of screens doesn't reach it.
        var handler = new SceneObject("Achievements").Add<AchievementsHandler>();
        handler.Load();
        return handler;
    }

    /// <summary>Reads the badges of the current user. Their stars are stored nowhere else: they are added up each time.</summary>
    public void Load()
    {
        popupQueue.Clear();
        foreach (var (id, name, stars) in catalogue) achievements[id] = new(name, stars);
        Scores.RewardScores = achievements.Values.Where(one => one.IsUnlocked).Sum(one => one.Reward);
        if (StarScorePanel.instance) StarScorePanel.instance.SetScoreText(Scores.TotalScores);
    }

    /// <param name="quiet">Pays at once, without a popup.</param>
    public void UnlockAchievement(AchievementsIds achievementId, bool quiet = false) => SetAchievementProgress(achievementId, 100, quiet);

    /// <param name="progress">In percent; 100 unlocks it.</param>
    public void SetAchievementProgress(AchievementsIds achievementId, float progress, bool quiet = false)
    {
        if (!AppConfig.EnableAchievements || !achievements.TryGetValue(achievementId, out var one) || !one.RaiseProgress(progress)) return;
        if (quiet) AddReward(one.Reward);
        else popupQueue.Enqueue(one);
    }

    /// <summary>Called when a done task is left, after <see cref="Main"/> has counted it.</summary>
    public void TaskDone(Task task)
    {
        foreach (var (type, count, id) in taskCounts)
            if (type == task.type && Main.totalTaskTypeDone.GetValueOrDefault(type) >= count) UnlockAchievement(id);
    }

    public void CheckStars()
    {
        if (Scores.TotalScores >= StarsForBadge) UnlockAchievement(Stars500);
    }

    /// <summary>The stars of a badge may be the last ones for the badge that counts stars.</summary>
    void AddReward(int increment)
    {
        Scores.RewardScores += increment;
        if (StarScorePanel.instance) StarScorePanel.instance.SetScoreText(Scores.TotalScores, animate: true);
        CheckStars();
    }

    public void ShowAchievements()
    {
        if (table) return;
        table = AchievementsTable.Create([.. achievements.Where(one => one.Value.IsUnlocked || CanBeEarned(one.Key, one.Value))
            .Select(one => one.Value).OrderByDescending(one => (one.UnlockDate, one.Progress))]);
    }

    /// <summary>
    /// The feature file names the badges for which its catalogue has too few lessons or songs. Friends are invited to a website, and
    /// pupils of a class have no shop.
    /// </summary>
    static bool CanBeEarned(AchievementsIds id, Achievement badge) => !Features.GetNames("hiddenAchievements").Contains(badge.Id)
        && id switch
        {
            ShareApp => Installation.Settings["website"].AsText() != "",
            AnotherSong or GoodMusicList or MusicLover or AnotherStory or GoodListener or StoryCollection => !User.IsClassUser,
            _ => true,
        };

    public void HideAndDestroyAchievementsTable()
    {
        if (table) table.Close();
    }

    /// <summary>
    /// The popup would cover the question, or the counter to which the task's star flies. So it waits until the praise is over, and leaves
    /// when the next task comes.
    /// </summary>
    static bool IsChildAtWork => _LessonScene && _LessonScene.lesson is { isSystem: false }
        && (isMiniGameMode || _LessonNavigation is { IsSwitching: true } or { IsShowingReward: true }
            || _LessonScene.ShowingTask() && _LessonScene.GetCurrentTaskScript() is not { currStatus: TaskResult.Status.Done, IsDoneCheckWaiting: false });

    protected override void OnFrame()
    {
        if (popup && IsChildAtWork) popup.Leave();
        if (!popup && !IsMovieMode && !IsChildAtWork && popupQueue.TryDequeue(out var next))
            popup = AchievementPopup.Show(Object, next, () =>
            {
                // Another user may have been chosen meanwhile.
                if (achievements.ContainsValue(next)) AddReward(next.Reward);
            });
    }
}
