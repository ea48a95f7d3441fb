using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>What a reminder says. The first of a batch speaks of what the child did last, the others take turns.</summary>
public static class ReminderTexts
{
    /// <summary>What the choice depends on: lessons that the child began, saw to the end and did completely, and what else there is.</summary>
    /// <param name="Downloaded">Lessons that arrived or came with the game.</param>
    /// <param name="CanBuySong">Enough diamonds, and no music yet.</param>
    public readonly record struct Progress(int Started, int Finished, int Done, int TasksFinished, int Published, int Downloaded, bool CanBuySong);

    const string Universal = "pn_universal_";

    /// <summary>Used when the app texts have no reminders.</summary>
    const string BuiltIn = "Time for a story? Come and play!";

    /// <summary>The common start of the keys of all texts that fit this progress.</summary>
    public static string PrefixFor(in Progress p)
    {
        // Counters that contradict each other tell nothing.
        if (p.Started < p.Finished || p.Finished < p.Done) return Universal;
        if (p.Downloaded == 0) return "pn_lsn0_failDownload_";
        return p.Started switch
        {
            0 => "pn_lsn0_letsBegin_",
            1 when p.Done == 1 => "pn_lsn0_goAhead_",
            1 when p.Finished == 1 => "pn_lsn0_stuck_",
            1 => p.TasksFinished < 4 ? "pn_lsn0_less3task_" : "pn_lsn0_more3task_",
            _ when p.CanBuySong => "pn_music_",
            _ when p.Done < p.Started => (p.Started - p.Finished) switch
            {
                0 => 0.7f * p.Started > p.Done ? "pn_lsn2_goAheadLess70_" : "pn_lsn2_goAheadMore70_",
                1 => "pn_lsn2_stuck_",
                _ => "pn_lsn2_moreStuck_",
            },
            _ when p.Done == p.Published => "pn_lsn2_allFinished_",
            _ => 0.7f * p.Published > p.Done ? "pn_lsn2_goAhead_" : "pn_lsn2_moreOthers_",
        };
    }

    /// <param name="number">In the batch, from 0.</param>
    public static string Write(int number, in Progress progress) =>
        Write(number > 0 ? Universal : PrefixFor(progress)) ?? Write(Universal) ?? BuiltIn;

    /// <summary>Null when there is no text, or when it tells of something that there isn't.</summary>
    static string? Write(string prefix)
    {
        int count = Localization.GetKeyCount(prefix);
        if (count == 0) return null;
        string key = prefix + (prefix == Universal ? NextInTurn(count) : Chance.Below(count));
        string text = Localization.Translate(key);
        return text == key ? null : Fill(text, Localization.GetTagForKey(key) ?? "");
    }

    static int NextInTurn(int count)
    {
        int number = Math.Clamp(Settings.UniversalNotifyNum, 0, count - 1);
        Settings.UniversalNotifyNum = (number + 1) % count;
        return number;
    }

    static string? Fill(string text, string tag)
    {
        var last = Lesson.GetLessonByNumber(Main.lastActiveLesson) is { isStickersScene: false } lesson ? lesson : null;
        var next = Lesson.NextUnfinished(last);
        (string Mark, Func<string?> Find)[] marks =
        [
            ("<welcomeback_reward>", () => $"{Features.welcomeback_reward}"),
            ("<title_description>", () => (last ?? next)?.title),
            ("<title_description_next>", () => next?.title),
            ("<title_description_another>", () => Another(last)?.title),
            ("<task_type>", () => NameOf(last is { CurrentTaskScript: { } script } && script ? Task.CurrentTask : null)),
            ("<task_type_next>", () => NameOf(last?.GetTaskByIndex(last.currentTaskIdx + 1))),
        ];
        bool hasTitle = text.Contains("<title_", StringComparison.Ordinal);
        foreach (var (mark, find) in marks)
        {
            if (!text.Contains(mark, StringComparison.Ordinal)) continue;
            if (find() is not { Length: > 0 } words) return null;
            text = text.Replace(mark, words);
        }
        bool wantsNext = tag.Contains("titleDescNext", StringComparison.Ordinal) && !hasTitle;
        return wantsNext && next is { title: not "" } ? $"{text} {next.title}" : text;
    }

    static Lesson? Another(Lesson? last)
    {
        var others = Lesson.CountedLessons.Where(lesson => lesson is { isSystem: false, isSynthetic: false } && lesson != last).ToArray();
        return others.Length == 0 ? null : others[Chance.Below(others.Length)];
    }

    static string? NameOf(Task? task)
    {
        if (task is null) return null;
        string alias = Task.ThumbnailAliasFromType(task.type, "");
        return Localization.Translate(alias) is var name && name != alias ? name : null;
    }
}
