using System.Globalization;
using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>Which tasks of the lesson are for this child: by level, by version, and for those who can't read yet.</summary>
public sealed partial class Lesson
{
    /// <summary>What is known of a task without its model.</summary>
    public sealed class SomeTaskProperties
    {
        public int taskId, points, belongsToGroupId;
        public string type = "", title = "", subtitle = "";
        public Task.Flow flow;
        public bool isVisible, hiddenByCantRead, taskIsOptional, isResultHidden, needsReading;
        /// <summary>The levels that have it: "1;2;3;".</summary>
        public string taskLevels = "";
        /// <summary>The levels at which it is only an extra game, and those that don't show it.</summary>
        public string extraLevels = "", hiddenLevels = "";
        /// <summary>A story or a slideshow of a partner's course, which gives no stars.</summary>
        public bool isSelquinCam;

        public bool IsAloneOrHead => belongsToGroupId == -1 || belongsToGroupId == taskId;
        /// <summary>The task is part of the lesson's score. A group counts once, through its head.</summary>
        public bool Counts => GivesStars && !taskIsOptional;
        /// <summary>What is an extra game at the chosen level may count at others.</summary>
        public bool CountsSomewhere => GivesStars && taskLevels.Except(extraLevels).Any();
        public bool GivesStars => !isResultHidden && points >= 1 && IsAloneOrHead;
    }

    /// <summary>The levels that the lesson has tasks for, and the one of them that suits the child best.</summary>
    sealed class Levels
    {
        public readonly int Lowest, Highest = int.MaxValue;
        public readonly string Tag, OptionalTag;
        public readonly bool IsUniversal = Settings.IsUniversalLevel;
        /// <summary>The youngest, who may not read yet.</summary>
        public readonly bool IsFirst;
        /// <summary>"0;1;2;3;", for tasks that are for everybody.</summary>
        public readonly string All = Join(0, Features.difficultyLevelsWithUniversal);

        public Levels(IReadOnlyList<Json> tasks)
        {
            int chosen = Settings.LevelOfDifficulty, lowest = int.MaxValue, highest = -1;
            IsFirst = chosen <= 0;
            foreach (var task in tasks)
                foreach (var tag in task["tags"].Items)
                {
                    if (tag.AsText() is not ['l', 'e', 'v', 'e', 'l', '-', >= '0' and <= '9' and var digit]
                        || digit - '0' >= Features.difficultyLevels) continue;
                    lowest = Math.Min(lowest, digit - '0');
                    highest = Math.Max(highest, digit - '0');
                }
            if (highest >= 0) (Lowest, Highest) = (lowest, highest);
            Tag = TagAt(chosen);
            OptionalTag = Tag + "-opt";
        }

        public string TagAt(int level) => "level-" + Math.Clamp(level, Lowest, Highest).ToString(CultureInfo.InvariantCulture);

        public static string Join(int from, int end) => string.Concat(Enumerable.Range(from, end - from).Select(level => level + ";"));
    }

    internal SomeTaskProperties[] SummarizeTasks(IReadOnlyList<Json> entries)
    {
        var levels = new Levels(entries);
        var summaries = new SomeTaskProperties[entries.Count];
        for (int i = 0; i < summaries.Length; i++) summaries[i] = Summarize(entries[i], levels);
        return summaries;
    }

    SomeTaskProperties Summarize(Json o, Levels levels)
    {
        Json data = o["data"], additional = o["additional_data"];
        var summary = new SomeTaskProperties
        {
            taskId = o["id"].AsInt(),
            points = RewardOf(o["points"]),
            belongsToGroupId = o["group_task_id"].AsInt(-1),
            isResultHidden = additional["result_hidden"].AsBool(),
            flow = o["flow"].AsText() switch { "preroll" => Task.Flow.Preroll, "postroll" => Task.Flow.Postroll, _ => Task.Flow.Normal },
            type = TypeOf(o["type"].AsText(), additional["task_type"].AsText()),
        };
        if (Settings.isDeveloperMode)
        {
            summary.title = data["title"].AsText();
            summary.subtitle = data["subtitle"].AsText();
        }
        if (VersionGate.IsAtLeast(o["min_app_version"].OnlyText()) && VersionGate.IsAtMost(o["max_app_version"].OnlyText()))
            SetLevels(summary, o["tags"], levels);
        if (partnerCourse != "" && (o["type"].AsText() == "slideshow" || o["type"].AsText() == "animated_story" && data["view"].AsText() == ""))
        {
            summary.points = 0;
            summary.isSelquinCam = true;
        }
        summary.needsReading = !additional["cant_read"].AsBool(o["cant_read"].AsBool()) && !TaskTypes.NeedsNoReading(summary.type);
        if (levels.IsFirst) HideFromThoseWhoCantRead(summary);
        return summary;
    }

    /// <summary>Of all tasks together a child must get a number that can be counted and stored.</summary>
    static int RewardOf(Json reward) => Math.Clamp(reward.AsInt(), 0, UserScoreEntry.MostStarsOfLevel);

    static string TypeOf(string type, string replacement)
    {
        replacement = TaskTypes.Current(replacement);
        if (TaskTypes.Exists(replacement)) return replacement;
        if (replacement != "") Dbg.LogWarning("Not exist Task with additional 'task_type' : " + replacement);
        return TaskTypes.Current(type);
    }

    static void SetLevels(SomeTaskProperties summary, Json tagList, Levels levels)
    {
        if (!tagList.IsArray)
        {
            summary.isVisible = true;
            summary.taskLevels = levels.All;
            return;
        }
        var tags = tagList.EachText();
        bool isOptional = tags.Contains(levels.OptionalTag);
        summary.isVisible = levels.IsUniversal || isOptional || tags.Contains(levels.Tag)
            || Settings.isDeveloperMode && tags.Contains("level-dev");
        summary.taskIsOptional = isOptional && !levels.IsUniversal && Features.showBonusPanel;
        foreach (string tag in tags)
        {
            int at = tag.IndexOf('-') + 1;
            if (at == 0 || at == tag.Length || !char.IsAsciiDigit(tag[at])) continue;
            int level = tag[at] - '0';
            // What counts at the lesson's highest level counts at all above it.
            summary.taskLevels += Levels.Join(level, level == levels.Highest ? Math.Max(level + 1, Features.difficultyLevels) : level + 1);
        }
        for (int level = 0; level < Features.difficultyLevels; level++)
        {
            string tag = levels.TagAt(level);
            bool isExtra = tags.Contains(tag + "-opt");
            if (isExtra && Features.showBonusPanel) summary.extraLevels += level + ";";
            if (!isExtra && !tags.Contains(tag)) summary.hiddenLevels += level + ";";
        }
    }

    static void HideFromThoseWhoCantRead(SomeTaskProperties summary)
    {
        bool cantRead = Settings.HasFlag("cant_read");
        bool isKept = cantRead && !summary.needsReading;
        summary.hiddenByCantRead = summary.isVisible && !isKept;
        if (cantRead && !isKept) summary.isVisible = false;
    }
}
