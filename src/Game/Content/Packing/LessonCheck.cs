/*
 * Lets the game's own parser read a lesson while listening to it, and turns what it heard into
 * mistakes at lines of the author's file. The constructor hangs Note and Listen on two static
 * events for the time of the parsing and so gathers the keys asked for and the complaints. Run
 * comes afterwards: it reports the complaints, the keys that nobody asked for and repeated ids,
 * and has Check look at each parsed task. Nodes of the parsed tree tie the two steps together, as
 * lines gives the author's line for a node and a key.
 */
using Quendrix.Models.Tasks;

namespace Quendrix.Packing;

/// <summary>
/// Reads a packed lesson as the game will, and notes what its author should mend: whatever the game complains of, keys
/// that nothing reads, ids that are there twice, and words and verses that don't fit their task.
/// </summary>
sealed class LessonCheck
{
    // Read while packing; and the translations of other languages.
    static readonly string[] readElsewhere = ["pictures_from", "versions"];

    /// <summary>
    /// The objects that the parser looked into, each with the key it wanted there.
    /// </summary>
    readonly HashSet<(Json Node, string Name)> asked = [];
    /// <summary>
    /// Kept until the parsing is over, because their lines can only be found once root and lines
    /// exist.
    /// </summary>
    readonly List<(string Text, Json Node, string Name)> complaints = [];
    readonly Lesson lesson;
    readonly string file;
    readonly Mistakes mistakes;
    readonly Json root;
    readonly JsonLines lines;
    (Json Node, string Name) last;

    /// <param name="packed">The lesson's JSON as the game gets it.</param>
    /// <param name="file">Where its author wrote it.</param>
    public static void Run(Lesson lesson, string packed, string file, Mistakes mistakes) => new LessonCheck(lesson, packed, file, mistakes).Run();

    LessonCheck(Lesson lesson, string packed, string file, Mistakes mistakes)
    {
        (this.lesson, this.file, this.mistakes) = (lesson, file, mistakes);
        // Both are set by Note: the first node that was asked, and the value of the key
        // "versions".
        Json? first = null, translations = null;
        Json.Asked += Note;
        Log.Written += Listen;
        try
        {
            // Fills the lesson that Run checks later; Note and Listen are called from within.
            lesson.UpdateFromJson(packed, Lesson.TaskParsing.FullTaskParsing);
        }
        finally
        {
            // Done even if the parser throws. The events are static, so a handler left on them
            // would also hear the reading of the next lesson.
            Json.Asked -= Note;
            Log.Written -= Listen;
        }
        // Rests on the parser asking the lesson's outermost object before any other, and at least
        // once.
        root = first!;
        // Matches the parsed tree with the author's text rather than the packed one, so that lines
        // are those that the author sees.
        lines = new JsonLines(File.ReadAllText(file), root, (name, line) => mistakes.Add(file, line, $"\"{name}\" is there twice"));

        void Note(Json node, string name)
        {
            first ??= node;
            if (!node.Exists) return;
            // Here last is still the read before this one, so after the key "versions" the node is
            // its value. Texts directly inside it then pass the next test.
            if (last.Name == "versions") translations = node;
            // A verse may be a text, or a group with a text and a voice.
            if (!node.IsObject && last.Node != translations)
                complaints.Add(($"\"{last.Name}\" should be a group of keys in braces", last.Node, last.Name));
            // Leaves last as it was, so that a later complaint points to a key of a real object.
            if (!node.IsObject) return;
            last = (node, name);
            asked.Add(last);
        }
    }

    // Whatever was read last is what it is about.
    void Listen(LogKind kind, string text, string stack)
    {
        // Plain log messages are passed over; every other kind becomes a mistake.
        if (kind != LogKind.Log) complaints.Add((text, last.Node, last.Name));
    }

    void Run()
    {
        // The indexes of the tasks that could not be read, in order, to be paired in turn with the
        // complaints that begin with "Exception".
        var failedTasks = new Queue<int>(from i in Enumerable.Range(0, lesson.tasks?.Length ?? 0) where lesson.tasks![i] is TaskError select i);
        foreach (var (text, node, name) in complaints)
        {
            // A task may fail before a key of its own was read.
            int line = lines.Of(node, name);
            if (text.StartsWith("Exception") && failedTasks.TryDequeue(out int task)) line = Math.Max(line, lines.Of(root["tasks"], task));
            // Only the first line is kept, which leaves out a stack trace below it.
            mistakes.Add(file, line, text.Split('\n')[0]);
        }
        // A key is reported only if its object was asked for something. If nobody looked into a
        // group, its own key is reported and not every key within.
        foreach (var (member, line) in lines.Members)
            if (!asked.Contains(member) && !readElsewhere.Contains(member.Name) && asked.Any(other => other.Node == member.Parent))
                mistakes.Add(file, line, $"Nothing reads \"{member.Name}\" here: it is misspelt, or not for this kind of task");
        CheckIds(root);
        // Without tasks the comparison with null is false, and the loop doesn't start.
        for (int i = 0; i < lesson.tasks?.Length; i++) Check(lesson.tasks[i], lines.Of(root["tasks"], i));
    }

    /// <summary>
    /// Goes down the whole tree. Each list has a set of its own, so an id has to be unique among
    /// its neighbours but may return in another list.
    /// </summary>
    void CheckIds(Json node)
    {
        foreach (var (_, value) in node.Members) CheckIds(value);
        var ids = new HashSet<string>();
        for (int i = 0; i < node.Items.Count; i++)
        {
            var item = node[i];
            if (item["id"].Exists && !ids.Add(item["id"].AsText()))
                mistakes.Add(file, lines.Of(item, "id"), $"The id {item["id"].AsText()} is there twice");
            CheckIds(item);
        }
    }

    void Check(Task task, int line)
    {
        // Tasks of other kinds or views fit no case and bring no mistake here.
        switch (task)
        {
            case TaskChooseAnswers { choice: TaskChooseAnswers.Choice.Single } quiz when !quiz.answers.Any(answer => answer.isCorrect):
                mistakes.Add(file, line, "No answer is correct");
                break;
            case TaskMemorizeKeyVerse { verse: var verse } when !IsInBible(verse):
                mistakes.Add(file, line, $"\"{verse}\" is not among the lesson's verses, word for word");
                break;
            case TaskCrossword crossword:
                CheckCrossword(crossword, line);
                break;
            case TaskFindWords { view: TaskFindWords.View.FindWords } grid:
                if (!BracketedWords(grid.wordsDescription).SequenceEqual(grid.words.Select(word => word.word)))
                    mistakes.Add(file, line, "The words in brackets in \"words_description\" are not the \"words\", or in another order");
                // Each word is tested only at the start and direction that it states; it is not
                // searched for elsewhere.
                foreach (var word in grid.words.Where(word => !IsInGrid(grid, word)))
                    mistakes.Add(file, line, $"\"{word.word}\" is not in the letters at row {word.posRow}, column {word.posCol}, direction {word.direction}");
                break;
        }
    }

    // What is in brackets is the reference.
    bool IsInBible(string verse)
    {
        int start = verse.IndexOf('['), end = verse.IndexOf(']');
        if (start >= 0 && end > start) verse = verse.Remove(start, end - start + 1);
        // Both sides are reduced to their letters, so "God is love!" is found in "for God is
        // love." but "GOD is love" is not.
        return Letters(verse) != "" && lesson.keyVerses.Concat(lesson.bibleTexts ?? []).Any(known => Letters(known.text).Contains(Letters(verse)));

        static string Letters(string text) => string.Concat(text.Where(char.IsLetter));
    }

    /// <summary>
    /// The first part of the split is the text before any bracket, and is skipped.
    /// </summary>
    static IEnumerable<string> BracketedWords(string text) => text.Split('[').Skip(1).Select(part => part.Split(']')[0]);

    void CheckCrossword(TaskCrossword crossword, int line)
    {
        // Cells are counted from 1, like the places of the words.
        var cells = new Dictionary<(float Column, float Row), char>();
        foreach (var word in crossword.hcwData) Place(word, 1, 0);
        foreach (var word in crossword.vcwData) Place(word, 0, 1);

        void Place(CwData word, int right, int down)
        {
            int length = word.word.Length - 1;
            if (word.iCol < 1 || word.iRow < 1 || word.iCol + right * length > crossword.width || word.iRow + down * length > crossword.height)
                mistakes.Add(file, line, $"\"{word.word}\" leaves the crossword; its first column and row are 1");
            for (int i = 0; i <= length; i++)
            {
                var cell = (word.iCol + right * i, word.iRow + down * i);
                if (!cells.TryAdd(cell, word.word[i]) && cells[cell] != word.word[i])
                    mistakes.Add(file, line, $"\"{word.word}\" meets another word at column {cell.Item1}, row {cell.Item2} with another letter");
            }
        }
    }

    /// <summary>
    /// Follows the word letter by letter and stops at the first that leaves the grid or differs. An
    /// empty word is in every grid.
    /// </summary>
    static bool IsInGrid(TaskFindWords grid, FwWord word)
    {
        var (right, down) = word.direction switch
        {
            FwWord.Direction.N => (0, -1),
            FwWord.Direction.S => (0, 1),
            FwWord.Direction.W => (-1, 0),
            FwWord.Direction.E => (1, 0),
            FwWord.Direction.NW => (-1, -1),
            FwWord.Direction.NE => (1, -1),
            FwWord.Direction.SW => (-1, 1),
            _ => (1, 1),
        };
        for (int i = 0; i < word.word.Length; i++)
        {
            // Turns places that count from 1 into ones from 0: a word to the west from column 5
            // has its third letter at 5 - 1 - 2 = 2.
            int column = word.posCol - 1 + right * i, row = word.posRow - 1 + down * i;
            if (column < 0 || row < 0 || column >= grid.fieldColNum || row >= grid.fieldRowNum) return false;
            if (grid.letters.ElementAtOrDefault(row * grid.fieldColNum + column) != word.word[i]) return false;
        }
        return true;
    }
}
