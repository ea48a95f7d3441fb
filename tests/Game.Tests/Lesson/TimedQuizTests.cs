using Quendrix.Models.Tasks;
using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

/// <summary>Plays the built-in quiz against the clock.</summary>
public class TimedQuizTests : PlayedLesson
{
    const int QuizLesson = 10;

    static string RightAnswer => ((TaskChooseAnswers)TaskModel).answers.First(answer => answer.isCorrect).text;

    void BeginAsChildWhoCantRead(string edition)
    {
        Open($$"""{"edition":"{{edition}}"}""");
        Main.SkipWizard(age: 5);
        Settings.SetFlag("cant_read", true);
        StartGame();
        OpenQuiz();
    }

    static void OpenQuiz()
    {
        Game.deepLinkCtrl.Goto($"#///{QuizLesson}", withoutDialogs: true);
        Until(() => OpenLesson == QuizLesson);
        Settle();
        Push(Forward);
    }

    static void AnswerAndWaitForNext()
    {
        int? answered = TaskId;
        Tap(RightAnswer);
        Until(() => TaskId != answered, atMost: 20);
        Settle();
    }

    [Theory]
    [InlineData("main")]
    [InlineData("partner")]
    public void A_child_who_listens_to_every_question_wins_in_time(string edition)
    {
        BeginAsChildWhoCantRead(edition);
        for (int question = 0; question < 9; question++)
        {
            Until(() => voiceOverAudio.IsPlaying());
            for (int i = 0; i < 100 && voiceOverAudio.IsPlaying(); i++) Frames(1, seconds: 0.2f);
            AnswerAndWaitForNext();
        }
        Shot($"quiz-won-{edition}");
        Assert.True(Sees("Right answers: 9/9") && LessonResult.IsDoneOrEmpty(QuizLesson));
        Assert.InRange(Lesson.timer, 60, 150);
        Assert.Empty(Exceptions);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void After_a_time_out_the_open_questions_have_a_new_clock_and_the_answers_stay(bool goesHome)
    {
        BeginAsChildWhoCantRead("partner");
        AnswerAndWaitForNext();
        Tap("A tent");
        Lesson.timer = 0.5f;
        Until(() => Sees("Right answers: 1/9"));
        Settle();
        Shot("time-up");
        Assert.True(Sees("Time is up!") && voiceOver4Answers.IsPlaying());
        Push("OK");
        if (goesHome)
        {
            Push(Home);
            OpenQuiz();
            Push(Forward);
        }
        else Push("OpenTask");
        Assert.Equal(2, TaskId);
        Assert.InRange(Lesson.timer, 170, 180);
        AnswerAndWaitForNext();
        Assert.Equal(2, _LessonScene!.DoneTasksCount(out _));
    }

    [Theory]
    [InlineData("main", false)]
    [InlineData("main", true)]
    [InlineData("partner", true)]
    public void A_wrong_choice_is_one_mistake_whether_it_is_checked_or_taken_back(string edition, bool isChecked)
    {
        BeginAsChildWhoCantRead(edition);
        Tap(((TaskChooseAnswers)TaskModel).answers.First(answer => !answer.isCorrect).text);
        if (isChecked)
        {
            Tap(Forward);
            Until(() => DonePanel.IsFullyShown);
            Tap(new Vec2(270, edition == "main" ? 700 : 250), then: 50);
        }
        AnswerAndWaitForNext();
        Assert.Equal(1, _LessonScene!.lesson!.mistakesCurrent);
    }

    [Fact]
    public void The_clock_rests_only_while_a_reply_covers_the_answers_or_a_bought_hint_refuses_taps()
    {
        BeginAsChildWhoCantRead("main");
        Tap("A flower");
        Tap(Forward);
        Until(() => DonePanel.IsFullyShown);
        float left = Lesson.timer;
        Until(() => !DonePanel.IsOpen);
        Assert.Equal(left, Lesson.timer, tolerance: 0.1f);
        Seconds(2);
        Assert.Equal(left - 2, Lesson.timer, tolerance: 0.1f);

        Scores.currLangScores.CurrentLangTotalAdditionalScore = 30;
        Tap(_NavigationBar!.HintButtonScrt.Object, then: 40);
        Tap("Show me one");
        Tap("ButtonHintOk", then: 0);
        Until(() => HandHelper.IsOwed);
        left = Lesson.timer;
        Until(() => !HandHelper.IsOwed);
        Assert.Equal(left, Lesson.timer, tolerance: 0.1f);
    }

    [Fact]
    public void A_second_tap_on_the_right_answer_closes_the_panel_but_does_not_cut_the_praise_off()
    {
        BeginAsChildWhoCantRead("partner");
        var praise = EncourageData.taskD!.dummyAudios;
        foreach (string child in (string[])["", "{g}"]) praise[child + "[done]1"] = praise[child + "[done]5"];
        var answer = At(RightAnswer);
        Tap(answer);
        Until(() => DonePanel.IsFullyShown);
        Tap(answer, then: 40);
        Assert.True(!DonePanel.IsOpen && voiceOver4Answers.IsPlaying());
        Until(() => !voiceOver4Answers.IsPlaying());
        Assert.Equal(1, TaskId);
        Until(() => TaskId == 2, atMost: 1);
    }

    [Fact]
    public void Time_that_ends_between_two_questions_leads_to_the_result()
    {
        BeginAsChildWhoCantRead("main");
        Until(() => _NavigationBar!.IsFwdButtonEnabled(), atMost: 60);
        Tap(Forward, then: 0);
        Until(() => _LessonNavigation!.IsSwitching);
        Lesson.timer = 0.001f;
        Until(() => Sees("Right answers: 0/9"));
    }
}
