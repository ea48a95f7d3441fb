using Quendrix.Models.Tasks;
using Quendrix.TaskScripts;

namespace Quendrix.Tests;

public class StoryRulesTests : GameTest
{
    public StoryRulesTests() => Localization.UpdateLangugesJson(Assets.Text("texts/languages")!, false);

    static storyFrame Frame(float start, float end, string tag = "", bool pauses = false) => new()
    {
        start_timestamp = start, end_timestamp = end, phraseText = $"{start}", pauseAtEnd = pauses,
        frTags = tag.Split(';', StringSplitOptions.RemoveEmptyEntries),
    };

    [Fact]
    public void Tags_join_frames_and_lend_their_voice_and_close_frames_are_cut()
    {
        var timeline = new StoryTimeline(
            [Frame(0, 2, "a", pauses: true), Frame(2.1f, 4, "a"), Frame(5, 6, "x;a;b"), Frame(7, 8, "b"), Frame(9, 10), Frame(11, 12, "b")],
            clickFrames: [3, 5]);
        Assert.Equal([(0, 1), (2, 2), (3, 3), (4, 4), (5, 5)], timeline.MegaFrames.Select(mega => (mega.First, mega.Last)));
        Assert.Equal((6f, 5f), (timeline.MegaFrames[0].VoiceEnd, timeline.MegaFrames[2].VoiceStart));
        Assert.Equal([3], Enumerable.Range(0, 6).Where(timeline.PausesAfter));
        Assert.Equal((true, 2.3f, false, 5f), (timeline.IsCut(1), timeline.StartOf(1), timeline.IsCut(2), timeline.StartOf(2)));
        Assert.Equal(0, timeline.MegaFrameAt(4.5f));
    }

    [Theory]
    [InlineData("Short texts stay whole, whatever their commas.")]
    [InlineData("A text that is only a little longer than seventy letters keeps its little tail.")]
    [InlineData("The shepherd went out to look for his sheep behind all the rocks and thorns,|and at last he found it and carried it home.")]
    public void Subtitles_are_cut_into_paragraphs(string cut) => Assert.Equal(cut.Split('|'), SubtitleText.Cut(cut.Replace('|', ' ')));

    [Fact]
    public void The_last_word_of_a_paragraph_brings_the_next_one()
    {
        const string text =
            "The shepherd went out to look for his sheep behind all the rocks and thorns, and at last he found it and carried it home.";
        var subtitles = new SubtitleText([Word("(", 0), Word("and", 1), Word("thorns", 2)]);
        Assert.All([0.2f, 1.2f], time => Assert.StartsWith("The shepherd", subtitles.At(time, text)));
        Assert.StartsWith("and at last", subtitles.At(2.2f, text));

        static Task.VoiceoverData Word(string word, float at) => new(new() { ["word"] = word, ["start_time"] = at, ["end_time"] = at + 0.5f });
    }
}
