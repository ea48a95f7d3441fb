namespace Quendrix.Packing;

/// <summary>
/// When each word would be heard if a text were read aloud slowly, for texts whose recording is missing or has no word times. The pace
/// is that of a child of seven reading the subtitles, about 90 words a minute.
/// </summary>
static class ReckonedTimes
{
    const float Lead = 0.1f, SecondsPerLetter = 0.12f, BetweenSentences = 0.4f;

    /// <summary>For each passage its words: [word, start, end].</summary>
    /// <param name="duration">The length of the recording, to which the times are stretched; 0 without one.</param>
    public static Json Of(IReadOnlyList<Recording.Passage> passages, float duration)
    {
        var times = new List<List<(string Word, float Start, float End)>>();
        float now = Lead;
        foreach (var passage in passages)
        {
            times.Add([]);
            foreach (string token in passage.Text.Split([' ', '—', '–'], StringSplitOptions.RemoveEmptyEntries))
            {
                string word = TrimMarks(token);
                if (word == "") continue;
                float end = now + SecondsPerLetter * (word.Length + 1);
                times[^1].Add((word, now, end));
                now = end + (token[^1] is '.' or '!' or '?' ? BetweenSentences : 0);
            }
            now += passage.Pause;
        }
        float stretch = duration > 0 ? duration / now : 1;
        return Json.Array(times.Select(words => Json.Array(words.Select(word => Json.Array(word.Word, At(word.Start), At(word.End))))));

        float At(float seconds) => MathF.Round(stretch * seconds, 2);
    }

    /// <summary>The word without the marks around it.</summary>
    public static string TrimMarks(string token)
    {
        int start = 0, end = token.Length;
        while (start < end && !char.IsLetterOrDigit(token[start])) start++;
        while (end > start && !char.IsLetterOrDigit(token[end - 1])) end--;
        return token[start..end];
    }
}
