namespace Quendrix.Packing;

/// <summary>One scene of a story in its short form, with its times in seconds.</summary>
/// <param name="Words">Its words as they were spoken: [word, start, end].</param>
sealed record StoryScene(Json Written, Json Words, float Start, float End)
{
    const float BeforeFirstWord = 0.1f, AfterLastWord = 0.35f, CrossFade = 0.3f, LastLook = 0.8f;

    public static StoryScene[] Time(IReadOnlyList<Json> written, Json times, float betweenScenes)
    {
        var scenes = new StoryScene[written.Count];
        float silentUntil = 0;
        for (int i = 0; i < scenes.Length; i++)
        {
            var (words, wait) = (times[i], written[i]["wait"].AsFloat());
            float first = words[0][1].AsFloat(silentUntil), last = words.Count > 0 ? words[words.Count - 1][2].AsFloat() : first;
            float start = i == 0 ? 0 : Round(first - BeforeFirstWord);
            // The player cuts between frames that touch.
            if (i > 0 && written[i]["cut"].AsBool()) scenes[i - 1] = scenes[i - 1] with { End = start = Round(start - CrossFade) };
            // At a stop the child looks as long as it likes, and taps count only from then on.
            float lastLook = i == scenes.Length - 1 && !written[i]["stop"].AsBool() ? LastLook : 0;
            scenes[i] = new(written[i], words, start, Round(last + AfterLastWord + wait + lastLook));
            silentUntil = last + betweenScenes + wait;
        }
        return scenes;
    }

    /// <summary>When a word is first said in this scene; null when it isn't.</summary>
    public float? TimeOf(string word)
    {
        word = ReckonedTimes.TrimMarks(word);
        return Words.Items.FirstOrDefault(said => said[0].AsText().Equals(word, StringComparison.OrdinalIgnoreCase))?[1].AsFloat();
    }

    static float Round(float seconds) => MathF.Round(seconds, 2);
}
