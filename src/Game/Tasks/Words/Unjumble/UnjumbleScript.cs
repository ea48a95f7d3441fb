using Quendrix.Models.Tasks;

namespace Quendrix.TaskScripts;

/// <summary>What all views of an unjumble task share: the start, the stored result, the diamonds and the card behind the work.</summary>
public abstract class UnjumbleScript : TaskScript
{
    const float CardCorner = 24;

    static readonly Color cardColor = Color.Parse("FFF9EEE8");

    protected TaskUnjumble task = null!;

    protected TaskUnjumbleResult? Stored => result as TaskUnjumbleResult;

    /// <summary>The diamonds for a task that names none.</summary>
    protected virtual int UsualDiamonds => diamondsRewardForUnjumbleLetters;

    protected sealed override void OnFirstFrame()
    {
        if (InitCurrentTask() is not TaskUnjumble model) return;
        task = model;
        if (UnjumbleCheck.ProblemOf(task) is { } problem) Quit(problem);
        else LoadTaskAreas(areas => SetAreas([.. areas.Where(area => area.areaType == Task.AreaType.Work)]));
    }

    /// <summary>Builds the screen and ends with <see cref="TaskScript.SetTask"/>.</summary>
    protected abstract void SetAreas(Task.Area[] workAreas);

    /// <summary>Writes the answers as they stand into a new result.</summary>
    protected abstract void Fill(TaskUnjumbleResult saved);

    public override void SaveResult()
    {
        if (!IsLoaded) return;
        var saved = new TaskUnjumbleResult(task.taskId, task.view);
        Fill(saved);
        SaveCurrentResult(saved);
    }

    protected override void OnClickCheckMarkBtn() => SetDiamondsForSolving(UsualDiamonds);

    protected void Report(int answers, bool isSolved, bool isResultLoading = false)
    {
        SelectedAnswCount = answers;
        NotifyOnNewAnswerGiven(isSolved, isResultLoading);
    }

    protected static void Play(AudioClip? clip) => soundControl?.PlayNewAudioOnce(clip);

    protected static Sprite CreateCard(string name, SceneObject parent, Vec2 size, Vec3 place)
    {
        var card = UiSprites.CreateRounded(name, parent, "circleR40", size, cardColor, CardCorner);
        card.Object.LocalPosition = place;
        return card;
    }
}
