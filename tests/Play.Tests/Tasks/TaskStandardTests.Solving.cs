using static Quendrix.Models.Results.TaskResult;
using static Quendrix.QuendrixController;
using Hint = Quendrix.HintsPanel.HintButtonName;

namespace Quendrix.Tests;

// The hand solves a task, its answers last, it pays once, and its hints are worth their price.
public partial class TaskStandardTests
{
    string Answers => Stored?.ToJsonNode()["result"].ToString() ?? "";

    [Theory, MemberData(nameof(Views))]
    public void It_goes_on_after_a_restart_is_solved_by_the_hand_and_pays_once(int taskId, string view)
    {
        if (view == "video") NeedsFfmpeg();
        OpenTask(taskId);
        var atFirst = Totals;
        bool hasDemonstration = TaskScreen.HasDemonstration;
        PlayHalfWay();
        int answerStars = TaskScreen.SelectedAnswCount;
        LeaveLesson();
        Assert.True(Stored is not null || !hasDemonstration, $"{view} stored nothing");
        var (status, answers, halfWay) = (Stored?.status ?? default, Answers, Totals);

        Reopen();
        Assert.True(TaskScreen.CurrStatus >= status, $"{view} lost its status");
        LessonResult.SaveTaskResultToLocal();
        Assert.Equal(halfWay, Totals);
        if (Row(taskId).KeepsAnswers && answers != "")
        {
            Assert.Equal(answers, Answers);
            Assert.True(TaskScreen.SelectedAnswCount >= answerStars, $"{view} lost answer stars");
        }
        Assert.Empty(Exceptions);
        if (!hasDemonstration) return;

        PlayToTheEnd();
        Assert.Equal(atFirst.Stars + TaskModel.points, Totals.Stars);
        var (paid, solvedStars) = (Totals, TaskScreen.SelectedAnswCount);

        // The game dies two frames after the last answer, long before the done check.
        Game.ResetLastLessonId();
        Kill();
        OpenTask(taskId);
        Assert.Equal((Status.Done, paid), (TaskScreen.CurrStatus, Totals));
        Seconds(3);
        LeaveLesson();
        Assert.Equal((Status.Done, solvedStars, paid), (Stored?.status, Stored?.selectedAnswCount, Totals));
        Assert.Empty(Exceptions);
    }

    [Theory, MemberData(nameof(Views))]
    public void Each_hint_shows_something_for_its_price(int taskId, string view)
    {
        UseMainEdition();
        StartGame();
        Scores.currLangScores.CurrentLangTotalAdditionalScore = 1000;
        OpenTask(taskId);
        if (TaskScreen is TaskScripts.TaskPageScript) return;
        // The hand comes last, since it may solve the task.
        var hints = TaskModel.hintsProp.Where(hint => !hint.isDisable).OrderBy(hint => hint.name == Hint.HelpHand).ToArray();
        foreach (var hint in hints)
        {
            CloseAllHelp();
            _LessonNavigation!.ShowHintsPanel();
            Seconds(0.7);
            var (before, spent) = (LookOf(TaskScreen.Object), TaskScreen.TaskAdditionalScore);
            Tap(HintsPanel.Instance.Object.GetAllBelow<HintButtonHelper>().Single(card => card.Hint == hint).Object, then: 40);
            var question = hint.score > 0 ? MessageBox.instances.Single(box => box.IsShown) : null;
            if (question) Tap(Localization.Translate("Open"), then: 0);
            Until(() => hint.name switch
            {
                Hint.BibleHint => BibleHintPanel.Instance.IsPanelShown,
                Hint.HelpHand => HandHelper.isAnimation && HandHelper.IsTaskHelper && HandHelper.Instance.Object.HasTweens(),
                Hint.FirstLetter => LookOf(TaskScreen.Object) != before,
                _ => hint.text != "" && MessageBox.instances.Any(box => box.IsShown && box != question),
            }, atMost: 10, $"the hint {hint.name} of {view} shows");
            // The hand is paid when it gets to what it shows.
            Until(() => TaskScreen.TaskAdditionalScore == spent - hint.score, atMost: 10, $"the hint {hint.name} of {view} is paid");
        }
        int balance = TaskScreen.TaskAdditionalScore;
        LeaveLesson();
        Assert.Equal(balance, Earned.Diamonds);
        Assert.Empty(Exceptions);
    }

    static void CloseAllHelp()
    {
        HandHelper.AnimHelperStop();
        MessageBox.HideAllPanel();
        if (BibleHintPanel.IsInstance) BibleHintPanel.Instance.HidePanel(0);
        Seconds(0.7);
    }

    static string LookOf(SceneObject screen) => string.Concat(screen.GetAllBelow<Visual>().Select(visual =>
        $"{visual.Enabled}{visual.Color}{visual.Object.Position}{visual.Object.LocalScale}{(visual as IShowsText)?.ShownText}"));
}
