using View = Quendrix.Models.Tasks.TaskChooseAnswers.View;

namespace Quendrix.TaskScripts;

/// <summary>The reward of a quiz, and its stored picks.</summary>
public abstract partial class TaskChooseAnswersScript
{
    /// <summary>The id that is stored in place of a wrong pick.</summary>
    const int Dropped = -1;

    protected bool forceSaveWrongResult;

    protected new TaskChooseAnswersResult? result => base.result as TaskChooseAnswersResult;

    /// <summary>The edition takes wrong picks back at the check mark, and doesn't store them.</summary>
    protected bool IsNotSaveWrongResult =>
        AppConfig.isNotSaveWrongResultInChooseAnswers && task.isShowCheckMarkButton && !isCorrectAllAnswers && !forceSaveWrongResult;

    protected override void OnClickCheckMarkBtn()
    {
        if (answerObjects is []) return;
        if (isCorrectAllAnswers && task.IsNeedToResolve && task.view != View.Drop && !task.lesson.quizMode)
            SetDiamondsForSolving(diamondsRewardForChooseAnswers);
        if (IsNotSaveWrongResult) UnselectIncorrectButtons();
    }

    /// <summary>Diamonds for a single answer.</summary>
    /// <param name="pos">Where the number rises from, in the world.</param>
    protected void AddScore(int itemScore, bool isFlyShow, Vec3 pos)
    {
        AddAdditionalPointsScore(itemScore, isAnimEffect: false);
        DiamondScorePanel.Instance.AddAdditionalScore(itemScore);
        if (isFlyShow)
            ScoreFly.Show(Object, itemScore > 0 ? $"+{itemScore}" : $"{itemScore}", pos, color: Color.FromBytes(255, 235, 4), isCanvas: false);
    }

    public override void SaveResult()
    {
        if (!IsLoaded || answerObjects is []) return;
        List<int> ids = [], places = [];
        foreach (var (i, item) in Items.Index())
        {
            if (SignOf(item) is not (not 0 and var sign)) continue;
            bool isDropped = IsNotSaveWrongResult && sign > 0 != answers.ElementAtOrDefault(i)?.isCorrect;
            // Among switches the mark would be read as "answer 1 is off".
            if (isDropped && task.view == View.Toggle) continue;
            ids.Add(isDropped ? Dropped : sign * item.idMark);
            places.Add(isDropped ? Dropped : i);
        }
        SaveCurrentResult(new TaskChooseAnswersResult(task.taskId, [.. ids]) { answerInxs = [.. places] });
    }

    /// <summary>For the views that keep wrong picks in every edition.</summary>
    protected void SavePickedIds()
    {
        if (!IsLoaded) return;
        SaveCurrentResult(new TaskChooseAnswersResult(task.taskId, [.. Items.Where(item => item.isSelected).Select(item => item.idMark)]));
    }

    /// <summary>1 for an item that is picked or switched on, -1 for one that is switched off, else 0.</summary>
    int SignOf(ItemAnim item) => task.view == View.Toggle ? (int)(item.Object.GetBelow<ToggleS>()?.State ?? 0) : item.isSelected ? 1 : 0;

    /// <summary>Takes over the stored status, and gives the stored ids; none without a result.</summary>
    /// <remarks>An answer leads to another task only when it is given. Until the group is done, it has to be given again.</remarks>
    protected int[] LoadStatusAndIds()
    {
        if (result is not null) currStatus = result.status;
        int[] ids = result?.answerIds ?? [];
        bool isGroupOpen = task.belongsToGroupId >= 0 && currStatus != TaskResult.Status.Done;
        return isGroupOpen ? [.. ids.Where(id => !answers.Exists(answer => answer.id == id && answer.gotoTaskId >= 0))] : ids;
    }

    /// <summary>Puts the stored picks back, once the items stand.</summary>
    protected virtual void LoadResult()
    {
        if (LoadStatusAndIds() is not { Length: > 0 } ids)
        {
            SelectedAnswCount = 0;
            return;
        }
        foreach (int id in ids.Distinct())
            for (int i = 0; i < answerObjects.Length; i++) Restore(i, id);

        bool isGroupHead = task.taskId == task.belongsToGroupId;
        if (isGroupHead && currStatus != TaskResult.Status.Done) return;
        if (isGroupHead) SelectedAnswCount = 1;
        CheckAllCorrect(isLoad: true);
    }

    void Restore(int idx, int id)
    {
        var item = Item(idx);
        if (task.view == View.Toggle)
        {
            if (item.idMark == id || item.idMark == -id)
                item.Object.GetBelow<ToggleS>()?.SetState(id > 0 ? ToggleS.States.On : ToggleS.States.Off, 0, NoCallback: true);
        }
        else if (item.idMark == id)
        {
            SelectButton(idx, isLoad: true);
            answerGotoTaskId = answers.ElementAtOrDefault(idx)?.gotoTaskId ?? -1;
        }
    }
}
