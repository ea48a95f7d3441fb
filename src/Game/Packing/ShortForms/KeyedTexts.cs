namespace Quendrix.Packing;

/// <summary>
/// The short form "keyed" of a system screen: its texts by their keys, and which keys are spoken. Written out, each text is a
/// story image, and each spoken key is a frame that cuts its sentence out of one recording.
/// </summary>
static class KeyedTexts
{
    /// <summary>The texts stand to the right of all pictures, whose order gives them their roles.</summary>
    const int FirstX = 100;

    const float Pause = 0.8f, BeforeWords = 0.1f, AfterWords = 0.3f;

    public static void Expand(LessonSource lesson, Json data)
    {
        var keyed = data["keyed"];
        lesson.AllowKeys(keyed, "texts", "voice", "spoken");
        if (!data["images"].IsArray) data["images"] = Json.Array();
        foreach (var (i, (key, text)) in keyed["texts"].Members.Index())
            data["images"].Add(new Json
            {
                ["id"] = $"{FirstX + i}",
                ["key"] = key,
                ["position"] = new Json { ["x"] = FirstX + i, ["y"] = 0, ["z"] = 0 },
                ["text"] = new Json { ["content"] = text.AsText() },
            });
        if (keyed.Has("spoken")) Speak(lesson, data, keyed);
        data.Remove("keyed");
    }

    static void Speak(LessonSource lesson, Json data, Json keyed)
    {
        if (!keyed["spoken"].IsObject)
            lesson.Complain(keyed, "spoken", "\"spoken\" has to be a group in braces, as in \"spoken\": { \"TITLE\": true }");
        var lines = keyed["spoken"].Members.Where(line => line.Value.IsText || line.Value.AsBool())
            .Select(line => (line.Key, Text: (line.Value.IsText ? line.Value : keyed["texts"][line.Key]).AsText())).ToArray();
        string voice = keyed["voice"].AsText(Recording.Narrator);
        if (!Recording.Voices.Contains(voice)) lesson.Complain(keyed, "voice", $"There is no voice \"{voice}\"");
        foreach (var (key, _) in lines.Where(line => line.Text == ""))
            lesson.Complain(keyed["spoken"], key, $"There is no text \"{key}\" to speak");
        if (lines is []) return;

        var recording = lesson.Record(keyed, "spoken",
            new(lesson, lines.Select(line => new Recording.Passage(line.Text, Pause)), voice, withTimes: true));
        if (!recording.Exists) return;
        recording.AddTo(data);
        data.Remove("vo_timestamps");
        data["frames"] = Json.Array(lines.Zip(recording.Times.Items).Where(line => line.Second.Count > 0).Select(line => new Json
        {
            ["start"] = At(line.Second[0][1].AsFloat() - BeforeWords),
            ["end"] = At(line.Second[line.Second.Count - 1][2].AsFloat() + AfterWords),
            ["phrase"] = new Json { ["text"] = line.First.Key },
        }));
    }

    static Json At(float seconds) => new() { ["timestamp"] = MathF.Round(Math.Max(0, seconds), 2) };
}
