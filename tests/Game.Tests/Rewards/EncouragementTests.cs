using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

public class EncouragementTests : PlayedTask
{
    const int Quiz = 1;

    static (string Text, string Key, bool IsGirl) Next(bool isSad, bool isGirl) =>
        (EncourageData.GetNextEncouragementN(isSad, ref isGirl, TaskScreen, out string key), key, isGirl);

    [Fact]
    public void Each_occasion_takes_its_sentences_in_turn_and_the_other_child_speaks_a_missing_one()
    {
        UseMainEdition();
        OpenTask(Quiz);
        Assert.Equal(("Well done!", "{g}[done]1", true), Next(isSad: false, isGirl: true));
        Assert.Equal("[n_done]1", Next(isSad: true, isGirl: false).Key);
        EncourageData.taskD!.dummyAudios.Remove("{g}[done]2");
        Assert.True(Next(isSad: false, isGirl: true) is (_, "[done]2", false));

        TaskScreen.StartSequence(EncourageData.PlayNextEncourageIe("[done]2"));
        Until(voiceOver4Answers.IsPlaying);
    }
}
