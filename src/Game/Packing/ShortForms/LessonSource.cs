namespace Quendrix.Packing;

/// <summary>A lesson as its author wrote it, while its short forms (voices, figures, stories) are written out for the game.</summary>
sealed class LessonSource(string file, Json root, MediaFiles media, Mistakes mistakes, string assets)
{
    readonly JsonLines lines = new(System.IO.File.ReadAllText(file), root, (_, _) => { });

    /// <summary>Where the task begins that is being written out.</summary>
    int taskLine = 1;

    public string File => file;
    public string Folder => Path.GetDirectoryName(file)!;
    public string Assets => assets;

    /// <summary>Such as "en-gb": the name of its file.</summary>
    public string Language => Path.GetFileNameWithoutExtension(file);
    public bool IsEnglish => Language.StartsWith("en-", StringComparison.Ordinal);
    public Json Root => root;
    public MediaFiles Media => media;
    public SpokenFiles Spoken { get; } = new(Path.Join(assets, "lessons", "spoken.txt"));

    public int VerseCount => root["bible"]["key_verses"].Count + root["bible"]["bible_texts"].Count;

    /// <summary>All that the lesson wants spoken, recorded or not.</summary>
    public List<Recording> Recordings { get; } = [];

    /// <returns>False, and reported, when it can't be done.</returns>
    public bool Expand()
    {
        using var misread = new MisreadValues();
        try
        {
            foreach (var task in Tasks()) ExpandHints(task["data"]);
            LessonVoices.Expand(this);
            foreach (var task in Tasks().Where(task => task["data"].Has("story"))) new StorySource(this, task).Expand();
            foreach (var task in Tasks().Where(task => task["data"].Has("keyed"))) KeyedTexts.Expand(this, task["data"]);
            foreach (var group in Groups(root).Where(group => group["figure"].IsText).ToArray()) FigureSource.Expand(this, group);
        }
        catch (Exception e)
        {
            mistakes.Add(file, taskLine, Mistakes.Unforeseen(e));
            return false;
        }
        misread.Report(lines, (line, text) => mistakes.Add(file, line, text));
        return true;
    }

    public IEnumerable<Json> Tasks()
    {
        foreach (var (i, task) in root["tasks"].Items.Index())
        {
            taskLine = lines.Of(root["tasks"], i);
            yield return task;
        }
        taskLine = 1;
    }

    /// <summary>Of several hints the first one comes by itself, unless another is marked. Without properties all are free.</summary>
    static void ExpandHints(Json data)
    {
        if (data["hints"].Count < 2) return;
        if (!data["hint_properties"].IsArray) data["hint_properties"] = Json.Array(data["hints"].Items.Select(_ => new Json { ["price"] = 0 }));
        var properties = data["hint_properties"].Items;
        if (properties is [{ IsObject: true } first, ..] && !properties.Any(hint => hint["default"].AsBool() || hint["show_on_start"].AsBool()))
            first["default"] = true;
    }

    /// <summary>Reports a mistake in the line of a key. Items of a list are named by their number.</summary>
    public void Complain(Json group, string key, string text) => mistakes.Add(file, lines.Of(group, key), text);

    /// <summary>The same for what may be meant as it is.</summary>
    public void Warn(Json group, string key, string text) => mistakes.Warn(file, lines.Of(group, key), text);

    public int LineOf(Json group, string key) => lines.Of(group, key);

    /// <summary>Empty, and reported, when its letters can't be read.</summary>
    public string ReadText(string textFile) => SourceText.Read(textFile, mistakes) ?? "";

    /// <summary>Null, and reported, when it can't be read.</summary>
    public Json? ReadJson(string jsonFile) => SourceText.ReadJson(jsonFile, mistakes);

    /// <summary>Reports every other key of a group.</summary>
    public void AllowKeys(Json group, params string[] keys)
    {
        foreach (string key in group.Members.Select(member => member.Key).Except(keys))
            if (Spelling.Ask(key, keys) is not "" and var question) Complain(group, key, $"Nothing reads \"{key}\" here{question}");
            else Warn(group, key, $"Nothing reads \"{key}\" here; there are {string.Join(", ", keys)}");
    }

    /// <summary>Null when the key is missing, or wrong and reported.</summary>
    public Vec2? PointOf(Json group, string key)
    {
        if (group[key].EachFloat() is [var x, var y]) return new(x, y);
        if (group.Has(key)) Complain(group, key, $"\"{key}\" should be [x, y]: two numbers, with a point for decimals");
        return null;
    }

    /// <summary>The SVG that a key names without its ending; null, and reported, when there is none.</summary>
    public (string File, VectorPicture Drawing)? DrawingOf(Json group, string key)
    {
        string name = group[key].AsText(), file = name + ".svg";
        if (name == "") Complain(group, key, $"A \"{key}\" is missing here: the name of a drawing (SVG), without its ending");
        else if (media.Find(file) is { } found)
        {
            if (Picture.Read(found) is VectorPicture drawing) return (found, drawing);
            mistakes.Add(found, 1, MediaFiles.Unreadable);
        }
        else if (Path.HasExtension(name))
            Complain(group, key, $"Write \"{Path.GetFileNameWithoutExtension(name)}\", without an ending: stories need drawings (SVG)");
        else Complain(group, key, $"There is no drawing \"{file}\"{media.WhereElse(file, assets)}");
        return null;
    }

    /// <summary>Packs a recording with the lesson. Without one the text is silent.</summary>
    /// <param name="group">With the key, where the text stands.</param>
    public Recording Record(Json group, string key, Recording recording)
    {
        Recordings.Add(recording);
        if (recording.Exists) media.Add(recording.Name, recording.File, () => System.IO.File.ReadAllBytes(recording.File));
        else if (IsEnglish) mistakes.AddUnspoken(file, lines.Of(group, key));
        return recording;
    }

    /// <summary>Every object in a tree.</summary>
    public static IEnumerable<Json> Groups(Json node) =>
        node.Members.Select(member => member.Value).Concat(node.Items).SelectMany(Groups).Prepend(node).Where(each => each.IsObject);
}
