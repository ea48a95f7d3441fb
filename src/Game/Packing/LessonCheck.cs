using System.Text.RegularExpressions;
using Quendrix.Models.Tasks;

namespace Quendrix.Packing;

/// <summary>
/// Reads a packed lesson as the game will, and notes what its author should mend: whatever the game complains of, keys
/// that nothing reads, ids that are there twice, and words and verses that don't fit their task.
/// </summary>
sealed partial class LessonCheck
{
    // Keys that only the packer reads, and "versions", which also holds other Bible translations.
    static readonly string[] readElsewhere = ["pictures_from", "bible_refs", "versions", "voice", "say", "figure", "story", "keyed"];

    readonly HashSet<(Json Node, string Name)> asked = [];
    readonly List<(string Text, Json Node, string Name)> complaints = [];
    readonly Lesson lesson;
    readonly string file;
    readonly string[]? alphabet;
    readonly Mistakes mistakes;
    readonly Json root;
    readonly JsonLines lines;
    (Json Node, string Name) last;

    /// <param name="packed">The lesson's JSON as the game gets it.</param>
    /// <param name="file">Where its author wrote it.</param>
    /// <param name="alphabet">The letters that have pictures in its language, in their order; null when nobody has chosen any.</param>
    public static void Run(Lesson lesson, string packed, string file, string[]? alphabet, Mistakes mistakes) =>
        new LessonCheck(lesson, packed, file, alphabet, mistakes).Run();

    LessonCheck(Lesson lesson, string packed, string file, string[]? alphabet, Mistakes mistakes)
    {
        (this.lesson, this.file, this.alphabet, this.mistakes) = (lesson, file, alphabet, mistakes);
        Json? first = null, translations = null;
        using var misread = new MisreadValues();
        Json.Asked += Note;
        Log.Written += Listen;
        try
        {
            lesson.UpdateFromJson(packed, Lesson.TaskParsing.FullTaskParsing);
            foreach (var task in lesson.tasks ?? []) _ = task.areas;
        }
        finally
        {
            Json.Asked -= Note;
            Log.Written -= Listen;
        }
        root = first!;
        lines = new JsonLines(File.ReadAllText(file), root, (name, line) => mistakes.Add(file, line, $"\"{name}\" is there twice"));
        misread.Report(lines, (line, text) => mistakes.Add(file, line, text));

        void Note(Json node, string name)
        {
            first ??= node;
            if (!node.Exists) return;
            if (last.Name == "versions") translations = node;
            // A verse may be a text, or a group with a text and a voice.
            if (!node.IsObject && last.Node != translations
                && KeyOf(node) is var key && !complaints.Exists(complaint => (complaint.Node, complaint.Name) == key))
                complaints.Add(($"\"{key.Name}\" should be a group in braces: \"{key.Name}\": {{ \"{name}\": {node} }}", key.Node, key.Name));
            if (!node.IsObject) return;
            last = (node, name);
            asked.Add(last);
        }
    }

    /// <summary>The key that holds a value, or the list with it. Other keys may have been read since. Equal numbers can be one node.</summary>
    (Json Node, string Name) KeyOf(Json value) => asked.FirstOrDefault(
        key => key.Node.Members.Any(member => member.Key == key.Name
            && (member.Value.Items.Contains(value) || value.IsText && member.Value == value)), last);

    // A warning is attributed to the key that was read last.
    void Listen(LogKind kind, string text, string stack)
    {
        if (kind != LogKind.Log) complaints.Add((text, last.Node, last.Name));
    }

    void Run()
    {
        var failedTasks = new Queue<int>(from i in Enumerable.Range(0, lesson.tasks?.Length ?? 0) where lesson.tasks![i] is TaskError select i);
        var halfRead = new HashSet<int>();
        foreach (var (text, node, name) in complaints)
        {
            // A task may fail before a key of its own was read.
            int line = lines.Of(node, name);
            bool isException = text.StartsWith("Exception", StringComparison.Ordinal);
            if (isException && failedTasks.TryDequeue(out int task)) line = Math.Max(line, lines.Of(root["tasks"], task));
            string problem = InException().Match(text) is { Success: true } exception ? exception.Groups["text"].Value : text.Split('\n')[0];
            if (problem.EndsWith("SkelObj = NULL !!!", StringComparison.Ordinal))
            {
                // A misspelt figure was told when it was looked for.
                if (node["figure"].Exists) continue;
                problem = "A \"skel\" needs a \"figure\", as in { \"figure\": \"dove\" }";
            }
            else if (node[name].IsArray && problem.StartsWith($"\"{name}\" should be a group", StringComparison.Ordinal))
                problem = $"Each of the \"{name}\" has to be a group in braces, as in \"{name}\": [{{ \"id\": 1, … }}]";
            mistakes.Add(file, line, problem + MeantType(problem));
            if (text != problem && isException || problem.StartsWith("The task has no", StringComparison.Ordinal)) halfRead.Add(TaskAt(line));
        }
        // It may stand in each language, though the game knows the translation of some by itself.
        asked.Add((root["bible"], "default_version"));
        // When nothing reads a group, only the group is reported, not each of its keys.
        var readGroups = asked.Select(member => member.Node).ToHashSet();
        // A verse may be there in other translations, too.
        foreach (var verse in root["bible"]["key_verses"].Items.Concat(root["bible"]["bible_texts"].Items)) readGroups.Remove(verse["versions"]);
        foreach (var (member, line) in lines.Members)
            if (!asked.Contains(member) && !readElsewhere.Contains(member.Name) && readGroups.Contains(member.Parent))
                if (OtherPlaceOf(member) is { } place) mistakes.Add(file, line, $"\"{member.Name}\" has to stand {place}");
                else
                    NotRead(member.Name, line, isHalfRead: halfRead.Contains(TaskAt(line)),
                        known: asked.Where(key => key.Node == member.Parent && !key.Node.Has(key.Name)).Select(key => key.Name));
        // Areas go through the keys they have instead of asking for them.
        foreach (var area in root["tasks"].Items.SelectMany(task => task["data"]["areas"].Items))
            foreach (var (name, _) in area.Members.Where(member => !Task.Area.Keys.Contains(member.Key)))
                NotRead(name, lines.Of(area, name), isHalfRead: false, Task.Area.Keys);
        CheckIds(root);
        foreach (var task in root["tasks"].Items.Where(task => task["id"].AsInt() < 1))
            mistakes.Add(file, lines.Of(task, "id"), "Each task needs an \"id\": a number of its own, above 0");
        CheckCover();
        CheckLevels();
        CheckColours();
        CheckFits();
        CheckTranslation();
        CheckFileNames();
        for (int i = 0; i < lesson.tasks?.Length; i++)
            try
            {
                CheckKeys(lesson.tasks[i], root["tasks"][i]);
                CheckWords(lesson.tasks[i], root["tasks"][i]);
                Check(lesson.tasks[i], root["tasks"][i]["data"], lines.Of(root["tasks"], i));
            }
            catch (Exception e)
            {
                mistakes.Add(file, lines.Of(root["tasks"], i), Mistakes.Unforeseen(e));
            }
    }

    /// <summary>For a key of a task that stands in its "data", and the other way round; else null.</summary>
    string? OtherPlaceOf((Json Parent, string Name) member)
    {
        foreach (var task in root["tasks"].Items)
            if (member.Parent == task && asked.Contains((task["data"], member.Name))) return "inside \"data\"";
            else if (member.Parent == task["data"] && asked.Contains((task, member.Name))) return "beside \"data\", not inside";
        return null;
    }

    static string MeantType(string problem) =>
        UnknownType().Match(problem) is { Success: true } unknown ? Spelling.Ask(unknown.Groups["type"].Value, TaskTypes.All) : "";

    [GeneratedRegex("^There is no type of task named \"(?<type>.+)\"$")]
    private static partial Regex UnknownType();

    /// <summary>How many tasks begin up to a line.</summary>
    int TaskAt(int line) => Enumerable.Range(0, root["tasks"].Count).Count(task => lines.Of(root["tasks"], task) <= line);

    /// <summary>Reports a key that does nothing. Without one that it may be meant for, it may be an author's note, or left from another kind of task.</summary>
    /// <param name="isHalfRead">Its task lacks something, so that the game didn't come to all keys.</param>
    /// <param name="known">What could stand there.</param>
    void NotRead(string name, int line, bool isHalfRead, IEnumerable<string> known)
    {
        string question = Spelling.Ask(name, known);
        if (question != "") mistakes.Add(file, line, $"Nothing reads \"{name}\" here{question}");
        else if (!isHalfRead) mistakes.Warn(file, line, $"Nothing reads \"{name}\" here: it is misspelt, or not for this kind of task");
    }

    [GeneratedRegex("^Exception while parsing task JSON: “(?<text>.*?)”\\.$", RegexOptions.Multiline)]
    private static partial Regex InException();

    // The game shows a child the lesson's lowest level when there is none as low as theirs.
    void CheckLevels()
    {
        var tasks = root["tasks"].Items;
        int first = tasks.ToList().FindIndex(task =>
            task["tags"].EachText().Any(tag => tag.StartsWith("level-", StringComparison.Ordinal) && tag != "level-dev"));
        if (first >= 0 && !tasks.Any(task => task["tags"].EachText().Contains("level-0")))
            mistakes.Add(file, lines.Of(tasks[first], "tags"), "A lesson with levels needs a task tagged \"level-0\", for the youngest");
    }

    /// <summary>Keys that don't do what they seem to say.</summary>
    void CheckKeys(Task task, Json written)
    {
        var events = written["event_handlers"];
        foreach (var (name, _) in events.Members.Where(member => !TEventManager.Names.Contains(member.Key)))
            mistakes.Add(file, lines.Of(events, name), $"There is no event \"{name}\", only {string.Join(", ", TEventManager.Names)}");
        CountsWhenFalse(written["data"], "random_letter");
        CountsWhenFalse(written["additional_data"], "chat");
        if (task is TaskChooseAnswers quiz)
            foreach (var (answer, source) in quiz.answers.Zip(written["data"]["answers"].Items).Where(pair => pair.Second.IsObject))
                CheckAnswer(quiz, answer, source);
        foreach (var hint in written["data"]["hint_properties"].Items.Where(hint => hint["bible_text"].AsBool()))
            if (hint["vo_end"].AsFloat() is > 0 and var end && end <= hint["vo_start"].AsFloat())
                mistakes.Add(file, lines.Of(hint, "vo_end"), "Nothing would be read: \"vo_end\" has to be later than \"vo_start\"");

        void CountsWhenFalse(Json group, string name)
        {
            if (group[name].AsText() == "false")
                mistakes.Add(file, lines.Of(group, name), $"\"{name}\" counts as true whatever it says: leave it out");
        }
    }

    /// <summary>Words and letters are known by their places, whatever their ids are.</summary>
    void CheckIds(Json node)
    {
        foreach (var (_, value) in node.Members) CheckIds(value);
        var ids = new HashSet<string>();
        for (int i = 0; i < node.Items.Count; i++)
        {
            var item = node[i];
            if (item["id"].Exists && !item.Has("word") && !item.Has("word_v2") && !item.Has("letter") && !ids.Add(item["id"].AsText()))
                mistakes.Add(file, lines.Of(item, "id"), $"The id {item["id"].AsText()} is there twice");
            CheckIds(item);
        }
    }
}
