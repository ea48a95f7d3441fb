using Quendrix.Models.Tasks;
using static Quendrix.TaskScripts.BlankRules;

namespace Quendrix.TaskScripts;

/// <summary>A text with blanks, and the words and pictures that the child drags into them. Each blank pays its own diamonds.</summary>
public sealed partial class TaskFillBlanksScript : TaskScript
{
    TaskFillBlanks task = null!;
    BlankRules rules = null!;
    BlankSheet text = null!;
    CustomParticles pEmitter = null!;

    /// <summary>In the order of the rules' answers; on the screen they are mixed.</summary>
    AnswerItem[] items = [];
    int scoreForRightAnswer;

    protected override void OnFirstFrame()
    {
        if (InitCurrentTask() is not TaskFillBlanks model) return;
        task = model;
        scoreForRightAnswer = Features.GetReward("fillblanksScore", 3);
        var mode = task.TakesOnlyRightAnswers ? TaskMode.OnlyRightAnswers : TaskMode.AllowWrongAnswers;
        rules = new(task.text, task.fbImages, mode, scoreForRightAnswer);

        if (rules.Blanks is []) Quit("No paired brackets");
        else if (rules.Unanswerable is { } blank) Quit($"No answer fits the blank \"{blank.correctText}\".");
        else LoadTaskAreas(areas => LoadPictures(rules.Answers.Select(answer => answer.Entry.imagePath), pictures => Build(areas, pictures)));
    }

    void Build(Task.Area[] areas, Picture?[] pictures)
    {
        if (Array.Find(areas, area => area.name == "work") is not { } itemArea
            || Array.Find(areas, area => area.name == "work2") is not { } textArea)
        {
            Quit("A text with blanks needs two work areas.");
            return;
        }
        task.AnswerStarsCount = rules.Blanks.Length;
        bool isRestored = result is TaskFillBlanksResult stored && rules.Restore(stored.fills);
        SetTaskIconsInArea(itemArea, pictures);
        text = new(Object, textArea, itemArea.itemsAlignment, rules);
        pEmitter = CustomParticles.CreateInstance(Object, "Textures/Particle_smoke");
        pEmitter.PresetSmoke();

        ShowItems();
        if (isRestored) CheckAllCorrect(isLoad: true);
        if (FirstOpenBox is { } box) text.Sheet.ScrollTo(box.Object);
        SetTask();
    }

    HideTextScript? FirstOpenBox => Array.Find(text.Boxes, box => !box.blank.isDone);

    void SetTaskIconsInArea(Task.Area area, Picture?[] pictures)
    {
        items = [.. rules.Answers.Select((answer, i) => AnswerItem.Create(area.oArea!, i, answer, pictures[i]))];
        AnswerItem[] mixed = [.. TaskUtils.RandomInt(items.Length).Select(i => items[i])];
        float height = items.Max(item => item.Size.Y);
        var spacing = area.itemsSpacing == Vec2.Zero ? new(padding, padding) : area.itemsSpacing * new Vec2(ScreenWidth, ScreenHeight) / 100;
        var margin = area.itemsPadding == Vec2.Zero ? new Vec2(padding, padding) / 2 : area.itemsPadding * ScreenWidth / 100;
        TaskUtils.SetObjsInArea([.. mixed.Select(item => item.Object)], "Item", [.. mixed.Select(item => item.Size.WithY(height))], area.oArea!,
            spacing, margin, area.itemsAlignment);

        int counterThreshold = Features.GetInt("fillblanksCounterTreshold", 1);
        foreach (var item in items) item.SettleAtHome(area.itemsBgColor.Or(Color.White), counterThreshold);
    }

    void ShowItems()
    {
        foreach (var item in items) item.Show(rules.HowManyAnswersLeft(item.idx), isHeld: item == dragged);
    }

    void CheckAllCorrect(bool isLoad)
    {
        SelectedAnswCount = rules.DoneCount;
        NotifyOnNewAnswerGiven(rules.IsSolved, isLoad);
    }

    public override void SaveResult()
    {
        if (!IsLoaded) return;
        SaveCurrentResult(new TaskFillBlanksResult(task.taskId)
        {
            fills = [.. rules.Blanks.Select(blank => blank.currentText)],
            rewards = [.. rules.Blanks.Select(blank => blank.score)],
        });
    }
}
