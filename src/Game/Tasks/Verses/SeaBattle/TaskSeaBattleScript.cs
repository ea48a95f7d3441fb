using Quendrix.Models.Tasks;

namespace Quendrix.TaskScripts;

/// <summary>
/// The verse is hidden under the water of a numbered board. The child aims at a cell, chooses a letter and fires. From the first
/// hit on a countdown runs; when it ends, an opponent reveals a letter without points.
/// </summary>
public sealed partial class TaskSeaBattleScript : TaskScript
{
    const string HandScript = "move2(1.0);click(0.5);move3(1.0);clreal(0.1);pause(0.8);";
    const float AimDepth = -200, AimSpeed = 12, AimShare = 1.05f;

    TaskMemorizeKeyVerse task = null!;
    SeaRounds rounds = null!;
    SeaBoardView view = null!;
    SeaWheels wheels = null!;
    SeaCountdown countdown = null!;
    ItemAnim aim = null!;

    /// <summary>The cell that is aimed at.</summary>
    int iLetterSel = -1;

    /// <summary>What the last press began on: the aim, the board, or the wheel of rows or columns.</summary>
    bool dragAim, isHitLetter, dragWheel;

    SeaBoard Board => view.Board;
    bool IsSolved => Board.HiddenCount == 0 && rounds.IsLast;

    protected override void OnFirstFrame()
    {
        if (InitCurrentTask() is not TaskMemorizeKeyVerse model) return;
        task = model;
        LoadTaskAreas(_ => SetAreas());
    }

    void SetAreas()
    {
        var stored = result as TaskMemorizeKeyVerseResult;
        rounds = new(task.verse);
        string storedBoard = rounds.Read(stored?.text ?? "", stored?.IsDone() == true);
        if (!oWorkArea || !oWorkArea2 || (view = new(oWorkArea, rounds.Current)).Board.Asked is [])
        {
            Quit("A sea battle needs two work areas, and letters outside the brackets.");
            return;
        }
        task.AnswerStarsCount = rounds.AskedBefore + Board.Asked.Length + rounds.AskedAfter;
        countdown = new(Object, oHeaderArea);
        CreateControls();
        if (stored is { text: not "" }) LoadResult(stored, storedBoard);
        AimAtFirstLetter();
        SetTask();
    }

    void CreateControls()
    {
        wheels = new(oWorkArea2!, Board);
        wheels.FireButton.SubscribeOnButtonClick((int _) => Fire());
        var size = AimShare * view.CellSide * Vec2.One;
        aim = TaskUtils.CreateSpriteFromCollection("aim", Object, size, SeaBoardView.Collection, "aim").Object.Add<ItemAnim>();
        aim.Object.Add<BoxCollider>().Size = view.CellSide * Vec2.One;
        aim.Object.LocalPosition = new(0, 0, AimDepth);
    }

    void AimAtFirstLetter()
    {
        (iLetterSel, dragAim, isHitLetter, dragWheel) = (-1, false, false, false);
        wheels.SetNextPoint();
        SetAimOnNextLetter();
    }

    void LoadResult(TaskMemorizeKeyVerseResult stored, string storedBoard)
    {
        Board.Read(storedBoard);
        foreach (int cell in Board.Asked.Where(cell => stored.IsDone() || !Board.IsHidden(cell)))
        {
            Board.Shoot(cell, Board.LetterAt(cell));
            view.MarkLetterAsCorrect(cell);
        }
        wheels.RestoreHelp(stored.selected);
        CheckAllCorrect(isLoad: true);
    }

    /// <summary>A stored board that is complete solves the task, whatever status was stored with it.</summary>
    protected override void RunAnimOnStart()
    {
        if (IsSolved && currStatus != TaskResult.Status.Done) NotifyOnNewAnswerGiven(true);
        else base.RunAnimOnStart();
    }

    protected override void OnFrame()
    {
        if (!InitBaseTaskUpdate()) return;
        if (Board.HiddenCount == 0)
        {
            isCanAnimHelper = false;
            return;
        }
        if (InputS.GetMouseButtonDown(0)) OnPress();
        else if (DeviceInput.WheelTurn != 0) dragWheel = wheels.IsCoordinateWheel(Touched);
        if (InputS.GetMouseButtonUp(0)) OnRelease();
        if (dragAim) aim.Object.Position = posDrag.WithZ(aim.Object.Position.Z);
        if (dragWheel && wheels.Cell != iLetterSel) MoveAim(wheels.Cell);
        isCanAnimHelper = !dragAim && shellsInFlight == 0;
        countdown.Beep();
        if (countdown.HasRunOut && !isBotFire) StartSequence(botFire());
    }

    void OnPress()
    {
        var touched = Touched;
        (dragAim, isHitLetter, dragWheel) = (touched == aim.Object, view.CellOf(touched) >= 0, wheels.IsCoordinateWheel(touched));
        if (dragAim) aim.animToTarget = false;
        if (isHitLetter) AimAt(view.CellOf(touched));
        if (dragAim || isHitLetter) ButtonSounds.PlayPress();
    }

    /// <summary>An aim that is dropped beside the letters glides back.</summary>
    void OnRelease()
    {
        if (!dragAim && !isHitLetter) return;
        dragAim = isHitLetter = false;
        var below = Rays.AllSeen(mainCamera, posMouse, RayDistance).Select(hit => view.CellOf(hit.Object));
        AimAt(below.FirstOrDefault(cell => cell >= 0, iLetterSel));
    }

    void SetAimOnNextLetter()
    {
        if (Board.NextHidden(iLetterSel) is >= 0 and var next && !dragAim) AimAt(next);
    }

    void AimAt(int cell)
    {
        dragWheel = false;
        MoveAim(cell);
        wheels.ShowCell(cell);
    }

    void MoveAim(int cell)
    {
        iLetterSel = cell;
        aim.GOTargetLerp(Object.ToLocal(view.PlaceOf(cell)).WithZ(AimDepth), AimSpeed);
    }

    void CheckAllCorrect(bool isLoad)
    {
        int hidden = Board.HiddenCount;
        SelectedAnswCount = rounds.AskedBefore + Board.Asked.Length - hidden;
        if (hidden == 0)
        {
            countdown.End();
            view.FadeOutGridBackgraund();
            aim.Object.Active = false;
            if (!rounds.IsLast) StartSequence(GoToNextBoard());
            else if (!isLoad) StartSequence(Celebrate());
        }
        NotifyOnNewAnswerGiven(IsSolved, isLoad);
    }

    IEnumerator<Wait> Celebrate()
    {
        isAnswerAnimationPlaying = true;
        yield return Wait.For(view.LettersConsecutiveZoom());
        isAnswerAnimationPlaying = false;
    }

    /// <summary>The cleared board stays for a moment to be read. The opponent waits for the first hit on the new one.</summary>
    IEnumerator<Wait> GoToNextBoard()
    {
        yield return Wait.For(view.LettersConsecutiveZoom());
        while (IsPaused || shellsInFlight > 0 || isBotFire) yield return Wait.Frame;
        rounds.GoOn(Board);
        view.Destroy();
        wheels.Destroy();
        aim.Object.Destroy();
        view = new(oWorkArea!, rounds.Current);
        CreateControls();
        AimAtFirstLetter();
        SaveProgress();
    }

    public override void SetPause(bool value)
    {
        base.SetPause(value);
        if (!isTaskSet) return;
        countdown.SetPause(value);
        wheels.SetPause(value);
        if (value) OnInterruptHelper();
    }

    protected override void OnInterruptHelper()
    {
        if (dragAim) AimAt(iLetterSel);
        dragAim = isHitLetter = false;
    }

    public override void SaveResult()
    {
        if (!IsLoaded) return;
        SaveCurrentResult(new TaskMemorizeKeyVerseResult(task.taskId) { text = rounds.Write(Board), selected = wheels.HelpLabel });
    }

    /// <summary>The hand taps the cell that the help wheel names, and then the fire button.</summary>
    public override bool AnimHelper()
    {
        if (!base.AnimHelper() || Board.HiddenCount == 0) return false;
        Vec3 target = view.PlaceOf(wheels.SetNextPoint());
        HandHelper.Instance.AnimHelper(Vec3.Zero, target.WithZ(AimDepth), wheels.FireButton.Object.Position, HandScript);
        return true;
    }
}
