using Quendrix.Models.Results;
using Quendrix.TaskScripts;
using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

public class TextReaderTests : PlayedTask
{
    const int ReadAloud = 47, Psalm = 342;

    static TextViewer Viewer => TaskScreen.Object.GetBelow<TextViewer>()!;

    static string[] Lit => [.. Viewer.ParagraphsList.SelectMany(paragraph => paragraph.markSelections.Select(mark =>
        paragraph.text[paragraph.words[mark.startIdx].startIdx..(paragraph.words[mark.endIdx].endIdx + 1)]))];

    static void MarkWord(int word)
    {
        var paragraph = Viewer.ParagraphsList[0];
        Press(At(paragraph.obj.Parent!.ToWorld(paragraph.words[word].boundsList[0].Center)));
        Seconds(0.7);
        Release();
    }

    [Fact]
    public void The_light_follows_the_voice_and_the_marks_of_a_pause_come_back()
    {
        OpenTask(ReadAloud);
        Until(() => Lit.Any(words => words.EndsWith("count")));
        Assert.InRange(voiceOverAudio.audioSource!.time - TaskModel.voiceoverTsDatas.First(said => said.word == "count").startTime, -0.15f, 0);
        Shot("reader-lit");

        Tap("VoiceButton", then: 5);
        Assert.Empty(Lit);
        MarkWord(0);
        Tap("VoiceButton", then: 5);
        Assert.DoesNotContain("Look", Lit);
        AssertNotSolved();

        Until(() => !voiceOverAudio.IsPlaying(), atMost: 40);
        Frames(2);
        Assert.Equal(["Look"], Lit);
        Assert.Equal(TaskResult.Status.Done, Stored?.status);
        Assert.Equal(["0:(0-0)"], ((TaskFillBlanksResult)Stored!).fills);
        Assert.False(HandHelper.isAnimation);
        Until(() => HandHelper.isAnimation, atMost: 3);

        Reopen();
        Tap("VoiceButton", then: 20);
        Assert.True(voiceOverAudio.IsPlaying());
        Tap("VoiceButton", then: 5);
        LeaveLesson();
        Assert.Equal(TaskResult.Status.Done, Stored?.status);
    }

    [Fact]
    public void A_text_without_a_voice_is_done_at_its_end_and_keeps_its_marks_and_its_place()
    {
        OpenTask(Psalm);
        Assert.Contains(Viewer.ParagraphsList, paragraph => paragraph.type == TextViewer.ParagraphType.Skel);
        MarkWord(1);
        AssertNotSolved();
        for (int i = 0; i < 3; i++) Drag(new(270, 200), new(270, 800), rest: 5, then: 60);
        Assert.Equal((TaskResult.Status.Done, 1), (Stored?.status, Earned.Stars));
        var (marks, place) = (Lit, Viewer.ScrollPosition);
        Assert.Single(marks);

        Reopen();
        Assert.Equal(marks, Lit);
        Assert.Equal(place, Viewer.ScrollPosition, tolerance: 1);
        Drag(new(270, 700), new(270, 300), rest: 5);
        Assert.True(Viewer.ScrollPosition < place - 100);
    }

    [Theory]
    [InlineData("The boy ran home.", "the boy ran", "0 1 2")]
    [InlineData("Holy, holy, holy", "holy holy holy", "0 1 2")]
    [InlineData("Then the well-known man", "the well known man", "1 2 2 3")]
    [InlineData("²And (so) it was", "and (so * was", "0 1 - 3")]
    public void Spoken_words_light_their_shown_words_in_order(string shown, string said, string lit)
    {
        var spoken = new SpokenWords(said.Split(' ').Select((word, i) => new VOTimeStamp(word, i, i + 0.3f)),
            [.. shown.Split(' ').Select((word, i) => new ParagraphWords(0, word, i))]);
        Assert.Equal(lit, string.Join(' ', said.Split(' ').Select((_, i) => spoken.TrailAt(i + 0.5f)?.Last.ToString() ?? "-")));
        Assert.Null(spoken.TrailAt(0.6f));
    }
}
