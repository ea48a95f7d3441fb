using Quendrix.Models.Tasks;
using static Quendrix.QuendrixController;

namespace Quendrix;

/// <summary>How far a piece of music was heard, and how many pieces the child has listened to.</summary>
public partial class AudioControlBase
{
    // Only who passes these last points has listened; a jump to the end doesn't count.
    const int PointsBefore = 5;

    bool counted = true;

    /// <summary>In percent: from here on a piece counts as listened to.</summary>
    public static int ListenedThreshold { get; private set; } = 75;

    // The progress runs from 1 to 99, and has to be seen on both sides of the threshold.
    protected override void OnFirstFrame() => ListenedThreshold = Math.Clamp(Features.GetInt("audioContentListenedThreshold", 75), 2, 98);

    /// <summary>The progress of the playing track, counted from 1; it restarts just before the end.</summary>
    public int playProgress { get; private set; }

    public float FixedDur => audioSource?.duration ?? 0;

    public int UpdateProgress()
    {
        if (IsPlaying() && FixedDur > 0) playProgress = ((int)MathF.Ceiling(audioSource!.time / FixedDur * 100) + 1) % 100;
        return playProgress;
    }

    void FollowMusic()
    {
        if (audioSource is not { } sound) return;
        int progress = UpdateProgress();
        if (progress >= ListenedThreshold && !counted)
        {
            counted = true;
            if (Storage.GetFileName(sound.Url ?? "") is not "" and var key && !IsUnchosenMusic(key)) CountListening(key);
        }
        else if (progress < ListenedThreshold && progress > ListenedThreshold - PointsBefore) counted = false;
        if (sound is { HasEnded: true, isPausing: false }) backgrdMusicController.FollowEndedTrack(sound);
    }

    /// <summary>The default track plays by itself; it counts as listened to only on the music screen.</summary>
    static bool IsUnchosenMusic(string key) => key == Storage.GetFileName(BackgrdMusicController.DEFAULT_MUSIC_PATH)
        && !(_LessonScene && Task.CurrentTask is TaskChooseAnswers { view: TaskChooseAnswers.View.Music });

    static void CountListening(string key)
    {
        int before = TakeOldCount(key);
        if (before < 1) before = PlayCounts.GetPlayCount(key);
        PlayCounts.SetPlayCount(key, before + 1);
        // The badges of a pupil don't count what the others of the class have heard on this computer.
        if (User.OwnKey(key) is var own && own != key) PlayCounts.SetPlayCount(own, PlayCounts.GetPlayCount(own) + 1);
        Dbg.Log($"{key} was listened to for the {before + 1}. time");

        bool isStory = ShopScene.storyListCurrent.Any(path => Storage.GetFileName(path) == key);
        var offered = isStory ? ShopScene.storyListCurrent : ShopScene.musicListCurrent;
        int listened = offered.Count(path => PlayCounts.GetPlayCount(User.OwnKey(Storage.GetFileName(path))) > 0);
        if (listened == 0 || achievementHandler is not { } achievements) return;
        achievements.UnlockAchievement(isStory ? AchievementsIds.AnotherStory : AchievementsIds.AnotherSong);
        if (listened >= 5) achievements.UnlockAchievement(isStory ? AchievementsIds.GoodListener : AchievementsIds.GoodMusicList);
        achievements.SetAchievementProgress(isStory ? AchievementsIds.StoryCollection : AchievementsIds.MusicLover,
            listened * 100 / offered.Count);
    }

    // Early versions kept the counts among the settings, under the names of the files. No other setting may be named here.
    static int TakeOldCount(string key)
    {
        if (!key.EndsWith(".mp3", StringComparison.Ordinal) && !key.EndsWith(".ogg", StringComparison.Ordinal)) return 0;
        int count = Installation.Preferences.GetInt(key);
        Installation.Preferences.Delete(key);
        return count;
    }
}
