using System.Globalization;
using Quendrix.Models.Tasks;
using ItemPoint = Quendrix.TaskScripts.CodeLock.ItemPoint;

namespace Quendrix.TaskScripts;

/// <summary>
/// The rules of a code lock. Each line of the text is a combination of blocks in brackets, one for each wheel: "[In the] [beginning]".
/// A line with a brace is a decoy, all others are answers. "[ ]" is a blank symbol.
/// </summary>
public sealed class LockPuzzle
{
    const string Blank = " ";
    const int FewestSymbols = 4;

    /// <summary>Stands in the list for an answer that is still to be found.</summary>
    public const string OpenLine = "________________";

    readonly string[][] lines, answers;
    readonly List<int> found = [];
    readonly int needed;

    /// <param name="minAnswerCount">Above 0: so many answers solve it.</param>
    public LockPuzzle(string text, string connector, int minAnswerCount = 0)
    {
        string[] texts = text.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        string[][] blocks = [.. texts.Select(ReadBlocks)];
        (Connector, WheelCount) = (connector, blocks.Select(line => line.Length).DefaultIfEmpty().Max());
        lines = [.. blocks.Select(line => line.Concat(Enumerable.Repeat(Blank, WheelCount - line.Length)).ToArray())];
        answers = [.. lines.Where((_, i) => !texts[i].Contains('{'))];
        needed = minAnswerCount > 0 ? Math.Min(minAnswerCount, answers.Length) : answers.Length;
    }

    public LockPuzzle(TaskUnjumble task) : this(task.text, task.lineView == TaskUnjumble.LineView.Words ? " " : "", task.minAnswerCount) { }

    public string Connector { get; }
    public int WheelCount { get; }
    public int AnswerCount => answers.Length;
    public int FoundCount => found.Count;
    public bool IsSolved => found.Count >= needed;

    /// <summary>Why it can't be played; null when it can.</summary>
    public string? Problem => answers is [] ? "The \"text\" of the lock has no line that is an answer"
        : WheelCount is < CodeLock.FewestWheels or > CodeLock.MostWheels
            ? $"A lock has {CodeLock.FewestWheels} to {CodeLock.MostWheels} wheels, but the longest line has {WheelCount} blocks"
            : null;

    /// <summary>Of the answers that are still to be found the blocks of the one that needs the fewest turns.</summary>
    /// <param name="shown">What the wheels show.</param>
    public string[]? NearestAnswer(string?[] shown) =>
        answers.Where((_, i) => !found.Contains(i)).MinBy(answer => answer.Zip(shown).Count(block => block.First != block.Second));

    /// <summary>The numbers of the answers found, for the result: "0;2;".</summary>
    public string Stored => string.Concat(found.Order().Select(answer => $"{answer};"));

    public void Restore(string? stored)
    {
        foreach (string entry in (stored ?? "").Split(';'))
            if (int.TryParse(entry, NumberStyles.None, CultureInfo.InvariantCulture, out int answer)
                && answer < answers.Length && !found.Contains(answer))
                found.Add(answer);
    }

    /// <summary>Marks the answer that the lock reads as found, and returns it. Null when the combination is none, or none that is new.</summary>
    public string? Find(string combination)
    {
        int answer = Enumerable.Range(0, answers.Length).FirstOrDefault(i => !found.Contains(i) && Answer(i) == Clean(combination), -1);
        if (answer < 0) return null;
        found.Add(answer);
        return Answer(answer);
    }

    /// <summary>The numbered list of the answers found, with a line for each that is still needed.</summary>
    /// <param name="keepOrder">Each answer has its own number from the start.</param>
    public string ListText(bool keepOrder)
    {
        string[] entries = [.. keepOrder ? answers.Select((_, i) => found.Contains(i) ? Answer(i) : OpenLine)
            : found.Select(Answer).Concat(Enumerable.Repeat(OpenLine, Math.Max(needed - found.Count, 0)))];
        if (answers.Length == 1) return string.Concat(entries);
        return string.Join('\n', entries.Select((entry, i) => $"{i + 1}: {entry}{(entry == OpenLine ? "" : i == entries.Length - 1 ? "." : ";")}"));
    }

    /// <summary>The shuffled symbols of each wheel; the id of a symbol is its line. The first two wheels never begin on one line.</summary>
    public ItemPoint[][] CreateWheels(bool cleanDuplicates)
    {
        ItemPoint[][] wheels =
            [.. Enumerable.Range(0, WheelCount).Select(wheel => lines.Select((line, i) => new ItemPoint(line[wheel], i)).ToArray())];
        foreach (var wheel in wheels) TaskUtils.ShuffleArray(wheel);
        if (lines.Length > 1 && wheels[0][0].id == wheels[1][0].id) TaskUtils.ShiftElement(wheels[0], 0, 1);
        if (!cleanDuplicates) return wheels;

        wheels = [.. wheels.Select(wheel => wheel.DistinctBy(point => point.text).ToArray())];
        int count = Math.Max(FewestSymbols, wheels.Max(wheel => wheel.Length));
        return [.. wheels.Select(wheel =>
            Enumerable.Range(0, count).Select(i => wheel[i < wheel.Length ? i : Chance.Below(wheel.Length)]).ToArray())];
    }

    /// <summary>The symbol that a wheel is fixed on, because it has no other than blanks and no answer needs one of those; else null.</summary>
    public string? FixedSymbol(int wheel)
    {
        string[] symbols = [.. lines.Select(line => line[wheel]).Where(symbol => symbol != Blank)];
        string only = symbols.FirstOrDefault(Blank);
        return symbols.Length <= 1 && answers.All(answer => answer[wheel] == only) ? only : null;
    }

    /// <summary>What the answers found earn together in game mode.</summary>
    public int GameDiamonds => Enumerable.Range(1, FoundCount).Sum(GameReward);

    /// <summary>In game mode each answer pays more than the one before: 1, 2, 4, 6, 9 and so on up to 100.</summary>
    static int GameReward(int answer) => Math.Min((answer + 1) * (answer + 1) / 4, 100);

    string Answer(int number) => Clean(string.Join(Connector, answers[number]));

    static string Clean(string text) => text.Replace($"{TextUtils.hyphenSoft}", "").TrimEnd();

    static string[] ReadBlocks(string line) =>
    [
        .. from piece in line.Split(']', '}')
           where !string.IsNullOrWhiteSpace(piece)
           let text = piece[(piece.IndexOf('[') + 1)..].Replace("{", "").Trim()
           select text == "" ? Blank : text,
    ];
}
