namespace Quendrix.TaskScripts;

/// <summary>The rules of filling blanks: which answer fits where, how often it may be used, and what a blank is worth.</summary>
public sealed class BlankRules
{
    public enum TaskMode { AllowWrongAnswers, OnlyRightAnswers }

    /// <summary>A word with its other forms, and the entry of the task that gives its picture and voice.</summary>
    public sealed record Family(FbImage Entry, List<string> Forms)
    {
        public string Word => Entry.word;

        public bool Has(string word) => CompareWords(Word, word) || Forms.Exists(form => CompareWords(form, word));
    }

    public BlankRules(string text, IEnumerable<FbImage> entries, TaskMode mode = default, int scoreForRightAnswer = 0)
    {
        Blanks = Blank.Scan(text, out string tail);
        (Tail, Mode) = (tail, mode);
        foreach (var blank in Blanks) blank.score = scoreForRightAnswer;
        foreach (var entry in entries) Add(entry);
    }

    public Blank[] Blanks { get; }
    public string Tail { get; }
    public TaskMode Mode { get; }
    public List<Family> Answers { get; } = [];

    public int DoneCount => Blanks.Count(blank => blank.isDone);
    public bool IsSolved => DoneCount == Blanks.Length;

    /// <summary>The first blank that no answer fits.</summary>
    public Blank? Unanswerable => Array.Find(Blanks, blank => AnswerFor(blank.correctText) < 0);

    /// <summary>Ignores case, soft hyphens, hair spaces and the kind of space.</summary>
    public static bool CompareWords(string w1, string w2) => CleanWord(w1).Equals(CleanWord(w2), StringComparison.OrdinalIgnoreCase);

    static string CleanWord(string w) =>
        w.Replace($"{TextUtils.hyphenSoft}", "").Replace($"{TextUtils.spaceHair}", "").Replace(TextUtils.spaceNoBreake, ' ');

    void Add(FbImage entry)
    {
        var family = new Family(entry, [.. entry.wordForms]);
        if (Answers.Find(kept => kept.Has(entry.word) || family.Has(kept.Word)) is { } kept)
            kept.Forms.AddRange([.. entry.wordForms.Append(entry.word).Where(form => form != "" && !kept.Has(form))]);
        else if (entry.word != "") Answers.Add(family);
    }

    /// <summary>-1 when no answer has this word.</summary>
    public int AnswerFor(string word) => Answers.FindIndex(answer => answer.Has(word));

    /// <summary>How often an answer can still be taken. One that fits no blank is there once.</summary>
    public int HowManyAnswersLeft(int answer)
    {
        int total = Math.Max(1, Blanks.Count(blank => Answers[answer].Has(blank.correctText)));
        return Math.Max(0, total - Blanks.Count(blank => blank.iconIdx == answer));
    }

    /// <summary>Puts an answer into an open blank, in place of a wrong one. True when it is right.</summary>
    public bool Drop(int answer, Blank blank)
    {
        blank.isDone = Answers[answer].Has(blank.correctText);
        if (!blank.isDone) blank.score = Mode == TaskMode.OnlyRightAnswers ? Math.Max(0, blank.score - 1) : 0;
        if (blank.isDone) (blank.iconIdx, blank.currentText) = (answer, blank.correctText);
        else if (Mode == TaskMode.AllowWrongAnswers) (blank.iconIdx, blank.currentText) = (answer, Answers[answer].Word);
        return blank.isDone;
    }

    /// <summary>Empties a blank, and tells which answer lay in it.</summary>
    public static int TakeOut(Blank blank)
    {
        int answer = blank.iconIdx;
        (blank.iconIdx, blank.currentText) = (-1, null);
        return answer;
    }

    /// <summary>False when the stored words are those of another text. Words that no answer has are left out.</summary>
    public bool Restore(IReadOnlyList<string?> fills)
    {
        if (fills.Count != Blanks.Length) return false;
        foreach (var (blank, fill) in Blanks.Zip(fills))
        {
            if (string.IsNullOrEmpty(fill) || AnswerFor(fill) is not (>= 0 and var answer)) continue;
            int score = blank.score;
            Drop(answer, blank);
            blank.score = score;
        }
        return true;
    }
}
