using static Quendrix.Models.Results.TaskResult;

namespace Quendrix.TaskScripts;

/// <summary>A story whose pictures are answers to select or hold texts to complete. It waits at its stops until the child has solved them.</summary>
public class TaskMapScript : TaskAnimatedStoryScript
{
    const float BetweenTaps = 0.2f, SelectedScale = 1.2f;

    readonly MapTexts texts = new();
    readonly List<CustomKeyboard> keyboards = [];
    MapAnswers answers = null!;
    int solvedCount;
    double lastTap = double.NegativeInfinity;
    bool isOdd;

    /// <summary>The hand only types; it selects no answers.</summary>
    public override bool HasDemonstration => answers is not { Any: true };

    /// <summary>The groups of texts that are complete, and the answers as one more.</summary>
    int Solved => texts.DoneGroupCount + (answers is { Any: true, AreRight: true } ? 1 : 0);
    bool IsAllSolved => answers.AreRight && texts.OpenCount == 0;

    public override bool IsWellBegun => !answers.AnyWrong && (answers.Selected.Any() || texts.DoneGroupCount > 0);

    /// <summary>Answers can be tapped while the story rests.</summary>
    bool IsAtRest => endPlay || _PauseMoving;

    /// <summary>A part that was solved leads on to the next, in which nothing is chosen yet.</summary>
    protected override bool HasAnswerToCheck => IsAtRest || IsAllSolved;

    protected override int FirstMegaFrame => texts.DoneGroupCount;
    protected override bool WaitsAtStop(int stop) => Solved < stop && !IsAllSolved;

    protected override void CreateExObjs()
    {
        isBackGrdImg = true;
        EnableSubTitles(true);
        var stored = result as TaskAnimatedStoryResult;
        answers = new(task);
        answers.Restore(stored?.selections);
        texts.Build(task, images, stored?.textByLettersRes);
        texts.Completed = CheckAllCorrect;
        solvedCount = Solved;
        if (texts.OpenCount > 0) CreateKeyboards();
    }

    void CreateKeyboards()
    {
        foreach (var (image, picture) in task.storyImages.Zip(images))
        {
            if (Array.Find(image.dataArr, mark => mark.Contains("keyb_")) is not { } mark) continue;
            var keyboard = MapKeyboard.Create(mark, picture, Object, texts.Content, task.FramesData[0].phraseText, FreeHeight());
            keyboard.SupscribeOnInputEvents(null, () => texts.Active?.OnMouseUpBackSpBtn(),
                (letter, key) => texts.Active?.OnMouseUpButton(letter, key));
            keyboards.Add(keyboard);
        }
    }

    /// <summary>The room between the bar and the lowest text that is wholly seen at the end of a frame.</summary>
    float FreeHeight()
    {
        var seen = from frame in Enumerable.Range(0, task.FramesData.Length)
                   let view = camera.ViewOf(frame, isStart: false)
                   from area in texts.Areas
                   let shown = Rect.FromCenter(view.ToScreen(area.Center), area.Size * view.Scale)
                   where Math.Max(-shown.Left, shown.Right) <= ScreenWidth / 2 && Math.Max(-shown.Bottom, shown.Top) <= -NaviBarTopYPos
                   select shown.Bottom;
        return seen.DefaultIfEmpty().Min() is < 0 and var lowest ? lowest - NaviBarTopYPos - padding : ScreenHeight;
    }

    protected override void OnRunTask()
    {
        // A solved map stays solved, whatever its stored answers say.
        if (result != null) Report(IsAllSolved || currStatus == Status.Done, isLoad: true);
        if (currStatus != Status.Done) RunAnimOnStart();
    }

    protected override void OnJump()
    {
        foreach (var answer in answers.Selected) ShowSelection(answer);
    }

    protected override void UpdateInput()
    {
        if (currStatus == Status.Done) return;
        if (endPlay && IsAllSolved) CheckAllCorrect();
        texts.Update();
        foreach (var keyboard in keyboards) keyboard.UpdateThis(posMouse);
    }

    protected override bool OnClickVisibility(int itemIdx, string itemName)
    {
        if (task?.storyImages.ElementAtOrDefault(itemIdx) is not { } image) return false;
        if (!IsLoaded || IsPaused || currStatus == Status.Done || Clock.Time - lastTap < BetweenTaps) return true;
        lastTap = Clock.Time;
        if (!IsAtRest || answers.AreRight) return true;
        if (!answers.Contains(image)) return base.OnClickVisibility(itemIdx, itemName);

        foreach (var changed in answers.Toggle(image)) ShowSelection(changed);
        if (answers.IsSelected(image)) soundControl?.PlayNote();
        CheckAllCorrect();
        return true;
    }

    /// <summary>An answer without an animation of its own grows while it is selected.</summary>
    void ShowSelection(storyImage answer)
    {
        bool isSelected = answers.IsSelected(answer);
        if (cast.PlaySelectAnim(answer, isSelected) == null)
            images[Array.IndexOf(task.storyImages, answer)].ScaleTo((isSelected ? SelectedScale : 1) * Vec2.One, 0.2f);
    }

    void CheckAllCorrect()
    {
        if (Solved > solvedCount)
        {
            EffectStarsFly();
            DoPause(false);
        }
        solvedCount = Solved;
        if (texts.OpenCount == 0)
            foreach (var keyboard in keyboards.Where(keyboard => keyboard.Enable))
            {
                keyboard.Enable = false;
                keyboard.Object.ScaleTo(nearZeroVector, 0.3f).Ease(Ease.InBack);
            }
        Report(IsAllSolved, isLoad: false);
        if (!IsAllSolved) SaveProgress();
    }

    void Report(bool isSolved, bool isLoad)
    {
        SelectedAnswCount = AppConfig.forceFinalizingTask ? 1
            : isSolved ? task.AnswerStarsCount
            : Math.Max(0, task.AnswerStarsCount - answers.UnselectedCount - texts.OpenCount);
        NotifyOnNewAnswerGiven(isSolved, isLoad);
    }

    /// <summary>Forward turns to the next part while there is something left to solve, and leaves the last one.</summary>
    public override bool NextSlide() => currStatus != Status.Done && !IsInLastPart && base.NextSlide();

    public override bool AnimHelper()
    {
        if (!base.AnimHelper()) return false;
        string? letter = texts.Active?.selLtrObj?.Get<ItemAnim>()?.text;
        var keys = keyboards.SelectMany(keyboard => keyboard.GetButtonsObjs()).Where(key => key.Get<ItemAnim>()!.text == letter);
        if (((isOdd = !isOdd) ? keys.LastOrDefault() : keys.FirstOrDefault()) is not { } key) HandHelper.AnimHelperStop();
        else HandHelper.Instance.AnimHelper(key.Position, Vec3.Zero, key.Position - new Vec3(0, 0.7f * key.Get<Sprite>()!.Bounds.Height),
            "move1(1.0);down(0.5);upreal(0.5);move3(0.5);upfake(0.1);");
        return true;
    }

    protected override void OnClickCheckMarkBtn() => SetDiamondsForSolving(diamondsRewardForMap);

    public override void SaveResult()
    {
        if (!IsLoaded) return;
        TaskAnimatedStoryResult saved = task.type == "map" ? new TaskMapResult(task.taskId) : new(task.taskId);
        (saved.selections, saved.textByLettersRes) = (answers.Selections, texts.Results);
        SaveCurrentResult(saved);
    }
}
