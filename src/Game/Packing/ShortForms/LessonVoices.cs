using System.Text.RegularExpressions;

namespace Quendrix.Packing;

/// <summary>
/// Writes out what a lesson says about voices: "voice" beside its tasks, "say" in a task, and "say: …" in place of the
/// name of a sound file.
/// </summary>
static partial class LessonVoices
{
    const string Titles = "titles", Answers = "answers", Verses = "verses";
    const float AfterParagraph = 0.6f;

    public static void Expand(LessonSource lesson)
    {
        var (root, wanted) = (lesson.Root, Wanted(lesson));
        if (wanted.Contains(Titles) && !root.Has("voiceover") && root["title"].IsText)
            root["voiceover"] = new Json { ["mp3"] = Say(lesson, root, "title", string.Join(". ", Texts(root["title"], root["subtitle"]))) };
        if (wanted.Contains(Verses))
            foreach (var verse in root["bible"]["key_verses"].Items.Concat(root["bible"]["bible_texts"].Items))
                SpeakVerse(lesson, verse["versions"]);
        foreach (var task in lesson.Tasks())
        {
            SpeakTask(lesson, task["data"], wanted.Contains(Titles));
            if (wanted.Contains(Answers) && !task["additional_data"]["type"].AsText().Contains("_scene")) SpeakAnswers(lesson, task);
        }
        foreach (var group in LessonSource.Groups(root).ToArray())
            foreach (var (key, value) in group.Members.Where(member => member.Value.IsText).ToArray())
                if (SayInPlace().Match(value.AsText()) is { Success: true } match) group[key] = SayInPlace(lesson, group, key, match);
    }

    static string[] Wanted(LessonSource lesson)
    {
        string[] all = [Titles, Answers, Verses];
        var voice = lesson.Root["voice"];
        if (!voice.IsArray) return voice.AsBool() ? all : [];
        foreach (string unknown in voice.EachText().Except(all))
            lesson.Complain(lesson.Root, "voice", $"\"{unknown}\" can't be spoken: there are {string.Join(", ", all)}");
        return voice.EachText();
    }

    static IEnumerable<string> Texts(params Json[] texts) => texts.Select(text => text.AsText()).Where(text => text != "");

    /// <summary>The name of the file; empty while it is missing.</summary>
    static string Say(LessonSource lesson, Json group, string key, string text) => NameOf(lesson.Record(group, key, new(lesson, [new(text)])));

    static string NameOf(Recording recording) => recording.Exists ? recording.Name : "";

    static void SpeakTask(LessonSource lesson, Json data, bool isWanted)
    {
        var say = data["say"];
        if (data["audio"].Has("voiceover") || data.Has("story") || !(say.IsText || say.AsBool(isWanted))) return;
        if (say.IsText && (Path.GetExtension(say.AsText()) == ".txt" || SayInPlace().IsMatch(say.AsText())))
            lesson.Complain(data, "say", "In \"say\" stands what is said, and no more. \"say: …\", also with the name of a text file, takes the place of a "
                + "sound: \"audio\": { \"voiceover\": { \"mp3\": \"say: Hello!\" } }");
        if (say.IsText && Path.GetExtension(say.AsText()) == ".mp3")
        {
            lesson.Complain(data, "say",
                $"In \"say\" stands what is said. For a recording write \"audio\": {{ \"voiceover\": {{ \"mp3\": {say} }} }} in its place");
            return;
        }
        bool isReading = !say.IsText && data["view"].AsText() == "text_reader";
        string key = say.IsText ? "say" : isReading ? "text" : "title";
        if (data["slides"].IsArray && !say.IsText) SpeakSlides(lesson, data);
        else if (isReading) lesson.Record(data, key, new(lesson, Paragraphs(WithoutSigns(data[key].AsText())), withTimes: true)).AddTo(data);
        else if (data[key].AsText().Any(char.IsLetter)) lesson.Record(data, key, new(lesson, [new(data[key].AsText())])).AddTo(data);
    }

    /// <summary>Each slide stays until its text is said.</summary>
    static void SpeakSlides(LessonSource lesson, Json data)
    {
        const float pause = 1.4f, beforeNext = 0.4f;
        var slides = data["slides"].Items;
        var recording = lesson.Record(data, "slides",
            new(lesson, slides.Select(slide => new Recording.Passage(slide["text"].AsText(), pause)), withTimes: true));
        recording.AddTo(data);
        float end = 0;
        foreach (var (slide, words) in slides.Zip(recording.Times.Items))
        {
            end = (words.Count > 0 ? words[words.Count - 1][2].AsFloat() : end) + pause;
            if (slide.IsObject) slide["timestamp"] = MathF.Round(end - beforeNext, 2);
        }
    }

    static void SpeakAnswers(LessonSource lesson, Json task)
    {
        var data = task["data"];
        // A conversation and switches take the child's answer without a word.
        bool isSilent = data["chat"].AsBool() || data["view"].AsText() == "toggle";
        var (list, text, voice) = task["type"].AsText() switch
        {
            "choose_answers" when !isSilent => ("answers", "text", "voiceover_mp3"),
            "fill_blanks" or "unjumble" => ("images", "word", "vo_mp3"),
            _ => ("", "", ""),
        };
        foreach (var answer in data[list].Items)
            if (!answer.Has(voice) && answer[text].AsText().Any(char.IsLetterOrDigit))
                answer[voice] = Say(lesson, answer, text, answer[text].AsText());
    }

    static void SpeakVerse(LessonSource lesson, Json versions)
    {
        foreach (var (name, verse) in versions.Members.Where(version => version.Value.IsText).ToArray())
        {
            var spoken = new Json { ["text"] = verse };
            lesson.Record(versions, name, new(lesson, Paragraphs(WithoutSigns(verse.AsText())))).AddTo(spoken);
            versions[name] = spoken;
        }
    }

    /// <summary>"say: Hello!", "say girl: Hello!", or "say: hello.txt" for a long text in a file of its own.</summary>
    static string SayInPlace(LessonSource lesson, Json group, string key, Match match)
    {
        string voice = match.Groups["voice"] is { Success: true } named ? named.Value : Recording.Narrator, text = match.Groups["text"].Value;
        string? file = Path.GetExtension(text) == ".txt" ? lesson.Media.Find(text) : null;
        if (!Recording.Voices.Contains(voice))
            lesson.Complain(group, key, $"There is no voice \"{voice}\", only {string.Join(", ", Recording.Voices)}");
        else if (file != null)
            return NameOf(lesson.Record(group, key,
                new(lesson, Paragraphs(lesson.ReadText(file)), voice, name: Path.GetFileNameWithoutExtension(file))));
        else if (Path.GetExtension(text) == ".txt") lesson.Complain(group, key, $"There is no file for \"{text}\"");
        else return NameOf(lesson.Record(group, key, new(lesson, [new(text)], voice)));
        return "";
    }

    static IEnumerable<Recording.Passage> Paragraphs(string text) =>
        text.Split('\n').Where(line => line.Any(char.IsLetter)).Select(line => new Recording.Passage(line, AfterParagraph));

    /// <summary>A text to read without its pictures, the signs at the start of its lines, and its verse numbers.</summary>
    static string WithoutSigns(string text) => Signs().Replace(text, "");

    [GeneratedRegex(@"^\[\w+\]$|(?<!\{[^}]*)\d+|^[<>]?[#*]*(~[0-9A-Fa-f]+~)?", RegexOptions.Multiline)]
    private static partial Regex Signs();

    [GeneratedRegex(@"^say(?: (?<voice>\w+))?:\s*(?<text>.+)$", RegexOptions.Singleline)]
    private static partial Regex SayInPlace();
}
