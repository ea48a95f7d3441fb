namespace Quendrix.TaskScripts;

/// <summary>
/// The times of a story: when each frame begins, which are entered by a cut, and which hold the story at their end.
/// Neighbours with the same first tag make one mega-frame, the unit of seeking and of subtitles.
/// </summary>
public sealed class StoryTimeline
{
    const float LongestCut = 0.15f, Tail = 0.2f;
    public const float CutSeconds = 0.3f;

    /// <param name="VoiceStart">Earlier frames may carry its voice already; else its own start.</param>
    /// <param name="VoiceEnd">Later frames may carry its voice on; else its own end.</param>
    public sealed record MegaFrame(int First, int Last, float Start, float End, string Phrase, float VoiceStart, float VoiceEnd, bool Pauses);

    public storyFrame[] Frames { get; }
    public List<MegaFrame> MegaFrames { get; } = [];

    /// <param name="clickFrames">The frames that end on something to tap.</param>
    public StoryTimeline(storyFrame[] frames, IReadOnlyCollection<int> clickFrames)
    {
        Frames = frames;
        for (int first = 0, last; first < frames.Length; first = last + 1)
        {
            string? tag = TagOf(first, 0);
            for (last = first; tag != null && TagOf(last + 1, 0) == tag;) last++;
            int before = first, after = last;
            while (tag != null && (TagOf(before - 1, 1) == tag || TagOf(before - 1, 2) == tag)) before--;
            while (tag != null && TagOf(after + 1, 1) == tag) after++;

            bool isLoneEnding = tag != null && first == frames.Length - 1;
            MegaFrames.Add(new(first, last, frames[first].start_timestamp, frames[last].end_timestamp,
                string.Join(' ', frames[first..(last + 1)].Select(frame => frame.phraseText)).Trim(),
                frames[before].start_timestamp, frames[after].end_timestamp, frames[last].pauseAtEnd
                    || clickFrames.Contains(last) && !isLoneEnding));
        }
    }

    public float Length => Frames[^1].end_timestamp + Tail;

    public bool IsCut(int frame) => frame > 0 && Frames[frame].start_timestamp - Frames[frame - 1].end_timestamp <= LongestCut;

    /// <summary>When the camera stands at a frame's start: after the glide to it, or after the cross-fade.</summary>
    public float StartOf(int frame) => IsCut(frame) ? Frames[frame - 1].end_timestamp + CutSeconds : Frames[frame].start_timestamp;

    public int MegaFrameOf(int frame) => MegaFrames.FindIndex(mega => mega.First <= frame && frame <= mega.Last);

    /// <summary>The last one that has begun; the glide after a mega-frame still belongs to it.</summary>
    public int MegaFrameAt(float time) => Math.Max(0, MegaFrames.FindLastIndex(mega => mega.Start <= time));

    public bool PausesAfter(int frame) => MegaFrames[MegaFrameOf(frame)] is { Pauses: true } mega && mega.Last == frame;

    string? TagOf(int frame, int place) => Frames.ElementAtOrDefault(frame)?.frTags.ElementAtOrDefault(place);
}
