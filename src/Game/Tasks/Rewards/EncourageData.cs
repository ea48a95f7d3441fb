using Quendrix.Models.Tasks;
using Quendrix.TaskScripts;
using static Quendrix.QuendrixController;

namespace Quendrix;

/// <summary>
/// Sentences that praise and comfort, from a system lesson; each occasion goes through its own in turn. In the new form
/// each has a recording, in the old one a story's frames cut a single recording.
/// </summary>
public static partial class EncourageData
{
    const string GirlMark = "{g}", OldGirlMark = "[g]";

    public static bool newMode = true;
    public static TaskDummy? taskD;
    public static storyFrame[] encourageAudioFrames = [];
    public static string[] encourageTextsKeys = [], encourageTexts = [], encourageAudioKeys = [];

    /// <summary>For each tag the place of the key that was used last.</summary>
    static readonly Dictionary<string, int> prefixesLast = [];

    public static bool IsLoaded { get; private set; }

    /// <summary>The type of the task that holds them.</summary>
    public static string TaskTypeName => newMode ? "encourage_data" : "encourage_scene";

    static bool HasTwoVoices => AppConfig.flavor == 0;

    public static void SetAudioData(Lesson l, int taskId)
    {
        if (!l.isSystem) return;
        switch (l.tasks?.FirstOrDefault(task => task.taskId == taskId))
        {
            case TaskDummy files:
                taskD = files;
                IsLoaded |= files.dummyTexts.Count > 0;
                break;
            case TaskAnimatedStory { FramesData.Length: > 0, storyImages.Length: > 0 } story:
                TakeStory(story);
                IsLoaded = true;
                break;
        }
    }

    static void TakeStory(TaskAnimatedStory story)
    {
        encourageAudioFrames = story.FramesData;
        encourageAudioKeys = [.. story.FramesData.Select(frame => frame.phraseText)];
        var sentences = story.storyImages.Where(image => image is { storySkel: null, imagePath: "", key: not "" })
            .OrderByDescending(image => image.position.Z).ToArray();
        encourageTextsKeys = [.. sentences.Select(image => image.key)];
        encourageTexts = [.. sentences.Select(image => image.textContent)];
        if (story.voiceoverAudioPath != "") Storage.GetAudioSource(story.voiceoverAudioPath, sound => GiveTo(voiceoOver4Encouragement, sound));
    }

    public static void ResetEncourageData()
    {
        if (voiceoOver4Encouragement) voiceoOver4Encouragement.StopAudio();
        (encourageAudioFrames, encourageAudioKeys, encourageTextsKeys, encourageTexts) = ([], [], [], []);
        (taskD, IsLoaded) = (null, false);
    }

    /// <summary>The next sentence in the new form; empty when there is none.</summary>
    /// <param name="isGirl">Changes when only the other child has said it.</param>
    public static string GetNextEncouragementN(bool isSad, ref bool isGirl, TaskScript? taskScript, out string audioKey)
    {
        audioKey = "";
        if (taskD is not { dummyAudios.Count: > 0 } files || !CanChoose(taskScript)) return "";
        string[] keys = [.. files.dummyTexts.Keys];
        string tag = Occasion.Of(isSad, taskScript!).Tag;
        string? key = FindNextKey(keys, tag) ?? FindNextKey(keys, tag = Occasion.Usual(isSad).Tag);
        if (key == null) return "";
        for (int tries = 0; files.dummyTexts[key] == "" && tries < keys.Length; tries++) key = FindNextKey(keys, tag)!;

        if (key.Contains(']') && !key.EndsWith(']'))
        {
            if (HasTwoVoices && !files.dummyAudios.ContainsKey(isGirl ? GirlMark + key : key)) isGirl = !isGirl;
            audioKey = isGirl && HasTwoVoices ? GirlMark + key : key;
        }
        return files.dummyTexts[key];
    }

    /// <summary>Gives the next sentence in the old form.</summary>
    /// <param name="keys">Name the frames that may hold its recording.</param>
    public static string GetNextEncouragement(bool isSad, ref bool isGirl, TaskScript? taskScript, out List<string> keys)
    {
        keys = [];
        if (encourageAudioKeys.Length == 0 || !CanChoose(taskScript)) return "";
        string tag = Occasion.Of(isSad, taskScript!).OldTag;
        int found = FindNext(encourageTextsKeys, tag);
        if (found < 0 && (found = FindNext(encourageTextsKeys, tag = Occasion.Usual(isSad).OldTag)) < 0) return "";

        if (encourageTextsKeys[found].Replace(tag, "") is not "" and var suffix)
        {
            string[] plain = tag == "[sad]" && !suffix.Contains("[mc]") ? [tag + suffix, $"{tag}[mc]{suffix}"] : [tag + suffix];
            List<string> Of(bool girl) => [.. plain.Select(key => girl && HasTwoVoices ? OldGirlMark + key : key)];
            if (HasTwoVoices && !Of(isGirl).Intersect(encourageAudioKeys).Any()) isGirl = !isGirl;
            keys = Of(isGirl);
        }
        return encourageTexts[found];
    }

    static bool CanChoose(TaskScript? screen) => Features.HasFlag("enableSysScenesVoiceover") && screen && screen.CurrentTask != null;

    public static string? FindNextKey(IReadOnlyList<string>? keyList, string prefix) =>
        FindNext(keyList, prefix) is >= 0 and var found ? keyList![found] : null;

    /// <summary>The next key with this tag, round and round; -1 when none has it.</summary>
    public static int FindNext(IReadOnlyList<string>? encourageKeys, string prefix)
    {
        int count = encourageKeys?.Count ?? 0, first = Math.Min(prefixesLast.GetValueOrDefault(prefix, -1) + 1, count);
        for (int i = first; i < first + count; i++)
            if (encourageKeys![i % count].Contains(prefix)) return prefixesLast[prefix] = i % count;
        return -1;
    }
}
