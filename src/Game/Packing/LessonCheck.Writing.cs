using System.Text.RegularExpressions;
using Quendrix.Models.Tasks;

namespace Quendrix.Packing;

/// <summary>Words that the game would pass over without a complaint: tags, views, colours, hints, and verses.</summary>
sealed partial class LessonCheck
{
    /// <summary>By the type of the task. Where a type is missing the game complains itself, or has one view.</summary>
    static readonly Dictionary<string, string[]> views = new()
    {
        ["choose_answers"] = ["default", "images", "bubble", "quiz", "sort", "toggle", "image_pairs", "opposites", "carousel", "clouds", "carousel_3d",
            "drop", "positioned_buttons", "snake"],
        ["classify"] = ["default", "smileys"],
        ["match"] = ["stickers", "images", "puzzle"],
        ["memorize_key_verse"] = ["default", "arrows", "gems", "sea_battle"],
        ["fill_blanks"] = ["default", "text_reader"],
        ["mark_words"] = ["default", "colorize"],
        ["colorize_image"] = ["default", "draw_by_dots"],
        ["animated_story"] = ["map"],
        ["map"] = ["map"],
        ["texts_map"] = ["animated"],
        ["unjumble"] = ["words", "inline", "stickers", "tiles"],
    };
    static readonly string[] unjumbled = ["letters", "images", "words", "codelock", "jigsaw"];

    [GeneratedRegex("^(level-[0-3](-opt)?|level-dev|bonus)$")]
    private static partial Regex KnownTag();

    /// <summary>How a picture fills its place. Another word would count as "best".</summary>
    static readonly string[] fits = ["best", "height", "width", "stretch"];

    /// <summary>What the lesson's first page shows.</summary>
    void CheckCover()
    {
        if (lesson.title.Trim() == "") mistakes.Add(file, lines.Of(root, "title"), "The lesson needs a \"title\"");
        if (lesson is { quizMode: true, timerDefault: < 1 })
            mistakes.Add(file, lines.Of(root["additional_data"], "timer"),
                "Against the clock nobody can answer without time: give the \"timer\" in seconds, such as 120");
        foreach (string key in (string[])["text_style", "star_style"])
            if (root.Has(key) && root[key].AsText() is not ("dark" or "light"))
                mistakes.Add(file, lines.Of(root, key), $"\"{key}\" is \"dark\" or \"light\", and not {root[key]}");
    }

    void CheckWords(Task task, Json written)
    {
        var (tags, data) = (written["tags"], written["data"]);
        // The screens of the game itself have their texts elsewhere.
        if (!lesson.isSystem && data.IsObject && data["title"].AsText().Trim() == "")
            mistakes.Add(file, lines.Of(data, "title"), "The task needs a \"title\": its question, or what there is to do");
        if (!written.Has("points") && !data.Has("points"))
            mistakes.Add(file, lines.Of(written, "id"), "The task needs \"points\": how many stars it gives, 0 for none");
        foreach (var area in data["areas"].Items.Where(area => area["name"].AsText() is not ("" or "bubble" or "work" or "blank")))
            mistakes.Add(file, lines.Of(area, "name"), $"There is no area \"{area["name"].AsText()}\", only bubble, work, blank");
        foreach (var (index, tag) in tags.EachText().Index())
            if (!KnownTag().IsMatch(tag))
                mistakes.Add(file, lines.Of(tags, index), $"There is no tag \"{tag}\". Tags are \"level-0\" to \"level-3\", \"level-0-opt\" to \"level-3-opt\", "
                    + "and \"bonus\"");
        if (tags.IsArray && tags.EachText().All(tag => tag == "bonus"))
            mistakes.Add(file, lines.Of(written, "tags"),
                "Nobody would see this task: its \"tags\" name no level. Add one, such as \"level-0\", or leave \"tags\" out");
        foreach (string key in (string[])["min_app_version", "max_app_version"])
            if (!CatalogueCheck.IsVersion(key, written[key].AsText()))
                mistakes.Add(file, lines.Of(written, key), $"\"{key}\" is a version of the game in three numbers, as in \"{Settings.APP_VERSION}\"");
        if (tags.EachText().FirstOrDefault(tag => tag.EndsWith("-opt", StringComparison.Ordinal)) is { } extra && !tags.EachText().Contains("bonus"))
            mistakes.Add(file, lines.Of(written, "tags"), $"A task tagged \"{extra}\" is an extra game, which needs the tag \"bonus\" as well: "
                + $"[{string.Join(", ", tags.EachText().Append("bonus").Select(tag => $"\"{tag}\""))}]");
        foreach (var (group, key) in ((Json, string)[])[(written, "tags"), (data, "hints")])
            if (group[key] is { Exists: true, IsArray: false } single)
                mistakes.Add(file, lines.Of(group, key), $"\"{key}\" needs brackets: [{(single.IsText ? single.ToString() : "\"…\"")}]");
        if (views.TryGetValue(written["type"].AsText(), out var known)) CheckView("view", known);
        if (task is TaskUnjumble) CheckView("unjumble", unjumbled);
        if (task is TaskUnjumble && !data.Has("unjumble"))
            mistakes.Add(file, lines.Of(written, "data"), $"The task needs an \"unjumble\": {string.Join(", ", unjumbled)}");
        if (task is TaskChooseAnswers)
        {
            CheckView("choice", ["single", "multiple"]);
            CheckView("answer_shape", ["square", "rectangle", "circle"]);
        }
        if (task is TaskUnjumble { view: TaskUnjumble.View.Jigsaw } && data.Has("geometry_cols") && data["geometry_cols"].AsInt() is < 2 or > 6)
            mistakes.Add(file, lines.Of(data, "geometry_cols"), "\"geometry_cols\" is a number from 2 to 6");
        if (task is TaskFillBlanks or TaskMarkWords or TaskUnjumble or TaskFindWords or TaskMemorizeKeyVerse) CheckSigns(data);
        var (hints, properties) = (data["hints"], data["hint_properties"]);
        if (hints.IsArray && properties.IsArray && hints.Count != properties.Count)
            mistakes.Add(file, lines.Of(data, "hint_properties"),
                $"There are {hints.Count} \"hints\", but {properties.Count} \"hint_properties\": each hint needs one");

        foreach (var (i, hint) in hints.Items.Index()) CheckReference(hint.AsText(), properties[i], lines.Of(hints, i));

        void CheckView(string key, string[] known)
        {
            if (data[key].AsText() is not "" and var view && !known.Contains(view))
                mistakes.Add(file, lines.Of(data, key), $"There is no \"{key}\" named \"{view}\" for this kind of task, only {string.Join(", ", known)}");
        }
    }

    /// <summary>Brackets in texts, and the names of pictures in a text to read.</summary>
    void CheckSigns(Json data)
    {
        foreach (string key in (string[])["text", "verse", "words_description"])
            foreach (string pair in (string[])["[]", "{}"])
                if (data[key].IsText && data[key].AsText() is var text && text.Count(letter => letter == pair[0]) != text.Count(letter => letter == pair[1]))
                    mistakes.Add(file, lines.Of(data, key), $"In the \"{key}\" each {pair[0]} needs a {pair[1]}");
        if (data["view"].AsText() != "text_reader") return;
        string[] pictures = [.. data["images"].Items.Select(image => image["key"].AsText())];
        foreach (Match sign in PictureLine().Matches(data["text"].AsText()))
            if (sign.Groups["key"].Value is var name && !pictures.Contains(name))
                mistakes.Add(file, lines.Of(data, "text"), $"No picture among the \"images\" has the \"key\" \"{name}\"{Spelling.Ask(name, pictures)}");
    }

    [GeneratedRegex(@"^\[(?<key>\w+)\]\r?$", RegexOptions.Multiline)]
    private static partial Regex PictureLine();

    /// <summary>Without its text a verse would be an empty page.</summary>
    void CheckTranslation()
    {
        var bible = root["bible"];
        string name = Lesson.TranslationOf(bible), chosen = bible["default_version"].AsText();
        foreach (var verse in bible["key_verses"].Items.Concat(bible["bible_texts"].Items))
            if (name is "" or "UNKNOWN")
                mistakes.Add(file, lines.Of(root, "bible"), "The \"bible\" needs a \"default_version\": the name of its translation, such as \"KJV\"");
            else if (!verse["versions"].Has(name))
                mistakes.Add(file, lines.Of(verse, "versions"), name == chosen ? $"The verse isn't there in \"{name}\", the \"default_version\""
                    : $"In this language the game looks for the verse under the name \"{name}\": write \"versions\": {{ \"{name}\": \"…\" }}");
    }

    void CheckFits()
    {
        foreach (var ((group, name), line) in lines.Members)
            if (name is "fit" or "bg_fit" && group[name].AsText() is not "" and var fit && !fits.Contains(fit))
                mistakes.Add(file, line, $"There is no \"{name}\" named \"{fit}\", only {string.Join(", ", fits)}");
    }

    void CheckColours()
    {
        foreach (var ((group, name), line) in lines.Members)
            if (name.EndsWith("color", StringComparison.Ordinal) || name.EndsWith("colors", StringComparison.Ordinal))
                foreach (string colour in group[name].EachText().Append(group[name].AsText())
                    .SelectMany(text => name == "non_colorable_colors" ? TaskColorizeImage.ColoursIn(text) : text.Split(';')))
                    if (colour != "" && Color.TryParse(colour) == null)
                        mistakes.Add(file, line, $"\"{colour}\" is no colour. Write six digits, as in \"#FFD24A\", or eight with how opaque it is");
    }

    /// <summary>A verse that children learn or put in order is one of the lesson's, word for word, and has its place.</summary>
    void CheckVerse(string verse, Match place, int line)
    {
        if (verse.Count(letter => letter == '(') != verse.Count(letter => letter == ')'))
            mistakes.Add(file, line, "A bracket \"(\" in the verse isn't closed, or \")\" isn't opened");
        string reference = place.Groups["place"].Value.Trim(), words = Words(place.Success ? verse.Remove(place.Index, place.Length) : verse);
        BibleVerse[] all = [.. lesson.keyVerses.Concat(lesson.bibleTexts ?? [])], holders = [.. all.Where(known => Words(known.text).Contains(words))];
        // Told by its own message.
        if (all.Any(known => known.text == "")) return;
        if (words == "  ") mistakes.Add(file, line, "There is no verse here: copy one from the \"bible\" of this lesson, as in \"[Genesis 6:22] Thus did Noah\"");
        else if (holders is [])
            mistakes.Warn(file, line, $"\"{verse}\" is not among the lesson's verses, word for word{FirstDifference(words, all)}");
        else CheckPlace(reference, holders, all, line);
    }

    /// <summary>The same words may stand in other verses, too: only where the lesson has the verse that is named, it is known to be another.</summary>
    /// <param name="holders">The verses with the words.</param>
    void CheckPlace(string reference, BibleVerse[] holders, BibleVerse[] all, int line)
    {
        if (reference == "" || holders.Any(known => Holds(known.reference, reference) || Holds(reference, known.reference))) return;
        if (all.Any(known => known.reference != "" && Holds(known.reference, reference)))
            mistakes.Add(file, line, $"This verse stands in {holders[0].reference}, and not in {reference}");
        else mistakes.Warn(file, line, $"These words stand in {holders[0].reference}: look whether {reference} has them, too");
    }

    /// <summary>Under this reference the Bible panel shows the passage of a hint.</summary>
    void CheckReference(string hint, Json properties, int line)
    {
        string passage = Words(hint), reference = properties["bible_reference"].AsText();
        if (reference != "") line = lines.Of(properties, "bible_reference");
        else if (PlaceInBraces().Match(hint) is { Success: true } braces) (reference, passage) = (braces.Groups["place"].Value, "");
        BibleVerse[] all = [.. lesson.keyVerses, .. lesson.bibleTexts ?? []];
        string book = BookOf(reference);
        BibleVerse[] holders = [.. all.Where(verse => passage.Trim() != "" && Words(verse.text).Contains(passage))];
        if (holders is not [])
        {
            CheckPlace(reference, holders, all, line);
            return;
        }
        // Other books may be quoted, too: Mt beside Mk. "Psalms" is as good as "Psalm".
        string[] books = [.. all.Select(verse => verse.reference).Concat(lesson.bibleRefs).Select(BookOf).Where(known => known.Length > ShortBook)];
        if (book.Length > ShortBook && !books.Contains(book) && Spelling.Nearest(book, books, most: 1) is { } meant
            && !meant.StartsWith(book, StringComparison.Ordinal) && !book.StartsWith(meant, StringComparison.Ordinal))
            mistakes.Warn(file, line, $"\"{book}\" may be misspelt: other passages of this lesson stand in \"{meant}\"");
    }

    /// <summary>Names of books with so many letters are abbreviations, which differ in one letter.</summary>
    const int ShortBook = 3;

    /// <summary>"Samuel" for "1 Samuel 17:40".</summary>
    static string BookOf(string reference) => string.Concat(BibleText.Normalize(reference).Where(letter => char.IsLetter(letter) || letter == ' ')).Trim();

    /// <summary>The word up to which a text is the same as in one of the verses.</summary>
    static string FirstDifference(string text, BibleVerse[] verses)
    {
        string[] words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        int same = Enumerable.Range(1, words.Length).TakeWhile(count => IsThere(words[..count])).Count();
        return same > 0 && same < words.Length ? $". It differs from \"{words[same]}\" on" : "";

        bool IsThere(string[] beginning) => verses.Any(verse => Words(verse.text).Contains($" {string.Join(' ', beginning)} "));
    }

    /// <summary>Numbers are those of the verses. Blanks at both ends keep a word from being found in a longer one.</summary>
    static string Words(string text) => $" {string.Join(' ', Word().Matches(text).Select(word => word.Value))} ";

    /// <summary>"Genesis 8:6-12" holds "Genesis 8:11".</summary>
    static bool Holds(string passage, string reference)
    {
        (passage, reference) = (BibleText.Normalize(passage), BibleText.Normalize(reference));
        if (passage == "" || passage == reference) return true;
        // References in other forms can't be compared any further.
        if (Verses().Match(passage) is not { Success: true } whole || Verses().Match(reference) is not { Success: true } part)
            return BookOf(passage) == BookOf(reference);
        return whole.Groups["chapter"].Value == part.Groups["chapter"].Value && First(part) >= First(whole) && Last(part) <= Last(whole);

        static int First(Match verses) => int.Parse(verses.Groups["first"].Value);
        static int Last(Match verses) => verses.Groups["last"] is { Success: true } last ? int.Parse(last.Value) : First(verses);
    }

    [GeneratedRegex(@"\p{L}[\p{L}\p{M}]*")]
    private static partial Regex Word();

    [GeneratedRegex(@"^(?<chapter>[^:,]+)[:,](?<first>\d{1,3})([-–](?<last>\d{1,3}))?$")]
    private static partial Regex Verses();

    [GeneratedRegex(@"\[(?<place>[^\]]*)\]")]
    private static partial Regex PlaceInBrackets();

    [GeneratedRegex(@"\{(?<place>[^}]*\d[:,]\d[^}]*)\}")]
    private static partial Regex PlaceInBraces();

    [GeneratedRegex("<(?<place>[^>]*)>")]
    private static partial Regex PlaceInAngles();
}
