using Quendrix.Models.Tasks;

namespace Quendrix.Packing;

/// <summary>What can be wrong in a task though the game reads it well.</summary>
sealed partial class LessonCheck
{
    void Check(Task task, Json data, int line)
    {
        if (SortingMistake(task) is { } mistake) mistakes.Add(file, line, mistake);
        if (TaskScripts.TextTaskCheck.ProblemOf(task) is { } textProblem) mistakes.Add(file, line, textProblem);
        if (TaskScripts.LetterCheck.ProblemOf(task) is { } tooMuch) mistakes.Add(file, line, tooMuch);
        if (MediaMistake(task, data) is { } inMedia) mistakes.Add(file, line, inMedia);
        if (LinkMistake(task, line) is { } inLink) mistakes.Add(file, line, inLink);
        if (task is TaskMemorizeKeyVerse { verse: var verse }) CheckVerse(verse, PlaceInBrackets().Match(verse), lines.Of(data, "verse"));
        if (task is TaskUnjumble { view: TaskUnjumble.View.Words, text: var jumbled } && PlaceInAngles().Match(jumbled) is { Success: true } place)
            CheckVerse(jumbled, place, lines.Of(data, "text"));
        switch (task)
        {
            // What is no group is told by itself.
            case TaskChooseAnswers when data["answers"].Items.Any(answer => !answer.IsObject):
                break;
            case { viewStr: "chat" } when TaskScripts.ChatQuestions.ProblemOf(task) is { } problem:
                mistakes.Add(file, line, problem);
                break;
            case TaskChooseAnswers { choice: TaskChooseAnswers.Choice.Single, view: not TaskChooseAnswers.View.Sort } quiz
                when !quiz.answers.Any(answer => answer.isCorrect):
                mistakes.Add(file, line, "No answer is correct");
                break;
            case TaskChooseAnswers quiz when ChoiceCheck.MistakeIn(quiz) is { } problem:
                mistakes.Add(file, line, problem);
                break;
            case TaskSort { answers.Length: < 2 }:
                mistakes.Add(file, line, "Sorting needs at least two \"items\"");
                break;
            case TaskChooseAnswers { view: TaskChooseAnswers.View.Quiz, areas: not [{ name: "blank" }, ..] }:
                mistakes.Add(file, line, "The first of the \"areas\" of a quiz against the clock has to be \"blank\"");
                break;
            case TaskUnjumble unjumble when TaskScripts.UnjumbleCheck.ProblemOf(unjumble) is { } problem:
                mistakes.Add(file, line, problem);
                break;
            case TaskUnjumble { view: TaskUnjumble.View.Images } spelled when spelled.fbImages.Any(image => image.imagePath + image.voiceOverPath == ""):
                mistakes.Add(file, line, "Each word needs an \"image\" that shows it");
                break;
            case TaskMemorizeKeyVerse { view: TaskMemorizeKeyVerse.View.Default } keyVerse when keyVerse.verse != "" && !AsksForALetter(keyVerse):
                mistakes.Add(file, line, "\"missing_letters\" and \"remaining_letters\" leave no letter of the verse to fill in");
                break;
            case TaskCrossword crossword:
                CheckCrossword(crossword, line);
                break;
            case TaskFindWords { view: TaskFindWords.View.RevealText } wall when !wall.matrix.Contains(true):
                mistakes.Add(file, line, "The \"letters\" don't fill the \"geometry\", or are all \"_\"");
                break;
            case TaskFindWords { view: TaskFindWords.View.FindWords or TaskFindWords.View.FindWordsAngled } grid:
                CheckWordSearch(grid, data["words"], line);
                break;
            case TaskFirstLetter:
                CheckFirstLetters(data["chars"], line);
                break;
        }
    }

    /// <summary>A link to nowhere, or a group whose star could never be earned.</summary>
    string? LinkMistake(Task task, int line)
    {
        if (TargetsOf(task).FirstOrDefault(id => lesson.GetTaskById(id) is null, -1) is >= 0 and var missing)
            return $"\"goto_task_id\" leads to {missing}, but no task has this id";
        int group = task.belongsToGroupId;
        if (group < 0) return null;
        if (lesson.GetTaskById(group)?.belongsToGroupId != group)
            return $"The group {group} has no head: a task with {group} as its id and its group";
        return task.taskId == group ? GroupMistake(task, line) : null;
    }

    /// <summary>A group that never ends, or leads where the lesson can't go on.</summary>
    string? GroupMistake(Task head, int line)
    {
        int group = head.taskId;
        Task[] members = [.. lesson.tasks!.Where(other => other.belongsToGroupId == group)];
        int[] ways = [.. members.SelectMany(TargetsOf).Distinct().Where(id => lesson.GetTaskById(id)?.belongsToGroupId != group)];
        foreach (int next in ways)
        {
            // A link back may be meant: after a wrong answer the child can look at the story again.
            if (!lesson.tasks!.TakeWhile(other => other != head).Any(other => other.taskId == next))
                return $"The group {group} leads to task {next}, which lacks \"group_task_id\": {group}";
            mistakes.Warn(file, line,
                $"The group {group} leads back to task {next}: if that belongs to the group, it lacks \"group_task_id\": {group}");
        }
        var reached = ReachedFrom(head, members);
        // Back at the head, or at a task before the group, the child can choose anew.
        if (reached.FindLast(member => !ReachedFrom(member, members)
            .Exists(next => next == head || IsEnd(next) || TargetsOf(next).Any(ways.Contains))) is { } trap)
            return $"The group {group} never ends after its task {trap.taskId}, which leads neither back to {group} nor to a task that ends it";
        if (reached.Exists(member => member != head && IsEnd(member))) return null;

        // The head's answer solves the group, too. A member without a link to it is only refused where links lead out, or none is left to end it.
        Task[] unreached = [.. members.Except(reached)];
        var last = Array.Find(members, member => member != head && member.gotoTaskId == -1);
        if (CanBeSolved(head) && (last != null && ways.Length == 0 || head.gotoTaskId == -1 && unreached is [])) return null;
        var forgotten = IsEnd(head) ? unreached[0] : Array.Find(unreached, IsEnd);
        return forgotten != null ? $"The group {group} has no link to its task {forgotten.taskId}"
            : last != null ? $"The group {group} never ends: its task {last.taskId} needs a right answer without \"goto_task_id\""
            : $"The group {group} never ends: one of its members must be without \"goto_task_id\"";
    }

    /// <summary>The task itself and the members to which links lead from it.</summary>
    static List<Task> ReachedFrom(Task task, Task[] members)
    {
        List<Task> reached = [task];
        while (members.Except(reached).FirstOrDefault(member => reached.SelectMany(TargetsOf).Contains(member.taskId)) is { } next)
            reached.Add(next);
        return reached;
    }

    /// <summary>Solving it ends its group.</summary>
    static bool IsEnd(Task task) => task.gotoTaskId == -1 && CanBeSolved(task);

    /// <summary>An answer with a link solves nothing.</summary>
    static bool CanBeSolved(Task task) => task is not TaskChooseAnswers { choice: TaskChooseAnswers.Choice.Single } quiz
        || quiz.answers.Any(answer => answer is { isCorrect: true, gotoTaskId: -1 });

    static IEnumerable<int> TargetsOf(Task task) =>
        ((task as TaskChooseAnswers)?.answers.Select(answer => answer.gotoTaskId) ?? []).Prepend(task.gotoTaskId).Where(id => id >= 0);

    static bool AsksForALetter(TaskMemorizeKeyVerse task)
    {
        string verse = string.Concat(task.verse.Split('[').Select((part, i) => i == 0 ? part : part[(part.IndexOf(']') + 1)..])).ToUpperS();
        string missing = task.missingLetters.ToUpperS(), remaining = task.remainingLetters.ToUpperS();
        return verse.Contains('(') || verse.Where(char.IsLetter).Any(letter =>
            missing.Contains(letter) || (remaining == "" ? missing == "" : !remaining.Contains(letter)));
    }
}
