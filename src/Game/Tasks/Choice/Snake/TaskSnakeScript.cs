/*
 * Runs a snake game as a lesson task, from the checks of the lesson's data to the saved result.
 * OnFirstFrame checks the words and the alphabet, and SetAreas then builds the board, its views,
 * the badge and the start button. From there OnFrame leads: a press on the button starts the game,
 * and Play steers and steps the board until it is over. The board decides the outcome of a step,
 * and MoveSnake passes it on to the figure, the field, the sounds and the badge. The flag
 * userCanPlay gates play and payment: it is true from the end of the start's fade until
 * BookDiamonds.
 */
using Quendrix.Models.Tasks;
using Quendrix.TaskScripts.SnakeGame;

namespace Quendrix.TaskScripts;

/// <summary>The snake collects words letter by letter. The task is done, and its diamonds are paid, when the game ends.</summary>
public sealed class TaskSnakeScript : TaskScript
{
    const float FadeSeconds = 0.3f, CountSeconds = 0.5f, SmokeSeconds = 0.1f, EndSeconds = 1.6f, ButtonDepth = -50;

    TaskChooseAnswers task = null!;

    /// <summary>The sound of each word, in the order in which they are played.</summary>
    string[] wordSounds = [];
    SnakeField field = null!;
    SnakeFigure figure = null!;
    SnakeSteering steering = null!;
    BestResult bestResult = null!;
    CustomParticles smoke = null!;
    ButtonS_UI startButton = null!;
    Sprite buttonOverlay = null!;
    bool userCanPlay;
    /// <summary>
    /// Read once, when the badge is built, so that a record is judged against earlier games and not
    /// against this one.
    /// </summary>
    int bestBefore;

    /// <summary>Seconds since the last step.</summary>
    float time;

    public SnakeBoard Board { get; private set; } = null!;
    public override bool HasDemonstration => false;

    /// <summary>
    /// Level 0 steps every 1.2 seconds, level 3 every 0.9. Each letter that carries a word forward
    /// multiplies Speed by 1.01, so after ten of them level 0 is at 1.2 / 1.105, about 1.09
    /// seconds.
    /// </summary>
    float StepSeconds => (1.2f - 0.1f * Settings.LevelOfDifficulty) / Board.Speed;

    protected override void OnFirstFrame()
    {
        if (InitCurrentTask() is not TaskChooseAnswers model) return;
        // No hand nudges the child: it would cover the board.
        (task, isAutoPlayEnabled) = (model, true);
        // The board's constructor reads the first letter of the first word and draws from the
        // alphabet, so it needs at least one of each. A few blank answers do no harm, as
        // CreateGame drops them.
        if (task.answers.All(answer => answer.text.Trim() == "")) Quit("No Answers! , quiting");
        else if (task.alphabet == "") Quit("No alphabet! , quiting");
        else LoadTaskAreas(_ => SetAreas());
    }

    void SetAreas()
    {
        if (!oWorkArea || !oWorkArea2)
        {
            Quit("The snake needs two work areas.");
            return;
        }
        CreateGame(oWorkArea2);
        CreateBadge(oWorkArea);
        CreateStartButton();
        SetTask();
    }

    void CreateGame(SceneObject area)
    {
        // Words and sounds are both taken from this one filtered and shuffled array, so WordsDone
        // is the right index for either. ToArray makes a new array, so the shuffle leaves the
        // order of task.answers alone.
        var answers = task.answers.Where(answer => answer.text.Trim() != "").ToArray();
        if (task.shuffleAnswers) TaskUtils.ShuffleArray(answers);
        task.AnswerStarsCount = answers.Length;
        wordSounds = [.. answers.Select(answer => answer.imageSoundPath)];

        var size = TaskUtils.GetAreaSize(area);
        // A 10 by 10 grid in an area 400 wide and 500 high has an aspect of 0.8 and becomes 9 by
        // 11.
        var (columns, rows) = SnakeBoard.Shape(task.colNum, task.rowNum, size.X / size.Y);
        Board = new(columns, rows, [.. answers.Select(answer => answer.text.Trim().ToUpperS())], task.alphabet.ToUpperS());
        area.Get<Sprite>()?.Alpha = 0;
        field = SnakeField.Create(area, Board);
        field.ShowStones();
        field.ShowWord();
        (figure, steering) = (SnakeFigure.Create(field, Board.Snake), new(Board.Snake));

        smoke = CustomParticles.CreateInstance(Object, "Textures/Particle_smoke");
        smoke.PresetSmoke();
        smoke.SetColors(Color.Parse("F5CA6B35"), Color.Parse("F4AB3700"));
    }

    void CreateBadge(SceneObject area)
    {
        bestBefore = LessonResult.currentLessonResult?.GetTaskBestResult(task.taskId) ?? 0;
        // The order of the two replacements matters: "Your_best result" becomes "Your best" and
        // "result" on two lines. The other way round, the underscore would end up as a line break
        // too.
        string caption = Localization.Translate("BestResult").Replace(' ', '\n').Replace('_', ' ');
        bestResult = BestResult.Init("0", $"{caption}: {bestBefore}", BestResult.Flag.CounterDefault | BestResult.Flag.BestResultAtSide);
        bestResult.Object.SetParent(area);
        bestResult.Object.LocalPosition = new(0, (TaskUtils.GetAreaSize(area).Y - bestResult.Size.Y) / 2 - padding / 2, -1);
        bestResult.BackColor = Color.Parse("5B3727");
        bestResult.CounterColor = bestResult.BestResultColor = Color.White;
    }

    void CreateStartButton()
    {
        var ground = new Vec2(Board.Columns, Board.Rows) * field.CellSize;
        buttonOverlay = TaskUtils.CreatePanel(field.Object, new(0, 0, ButtonDepth + 1), ground, radiusScale: 0.01f);
        buttonOverlay.Color = Color.White.WithAlpha(0.3f);
        startButton = ButtonS_UI.CreateButtonS(field.Object, new(0, 0, ButtonDepth), ButtonTypes.NoIcon, new(190, 100), ButtonColors.Red,
            Localization.Translate("Play"), borderWidth: 15, spiteName: "button2");
    }

    protected override void OnFrame()
    {
        // A game that was finished in an earlier visit begins anew as a replay.
        if (IsLoaded && !_pause && currStatusFromResult == TaskResult.Status.Done && !Board.IsOver && startButton.IsUpCheckOnce)
            _LessonNavigation?.GoReplayTask(task.lesson.currentTaskIdx);
        if (!InitBaseTaskUpdate()) return;
        if (userCanPlay) Play();
        else if (startButton && startButton.IsUpCheckOnce) StartPlay();
    }

    void StartPlay()
    {
        buttonOverlay.FadeTo(0, FadeSeconds).Then(buttonOverlay.Object.Destroy);
        var button = startButton.Object;
        button.ScaleTo(nearZeroVector, FadeSeconds);
        // The game opens only when the button has shrunk away. The button is switched off and not
        // destroyed, as OnFrame goes on reading it.
        After(FadeSeconds, () =>
        {
            button.Active = false;
            userCanPlay = true;
            SayWord();
        });
    }

    void Play()
    {
        // The check mark can end the board between two steps, so this is tested before any input.
        // StopPlay clears userCanPlay, and the next line then returns.
        if (Board.IsOver) StopPlay();
        if (!userCanPlay || IsAnyPanelOpen) return;
        var heading = Board.Snake.Heading;
        bool isHurried = steering.Steer(posMouse);
        if (Board.Snake.Heading != heading) figure.TurnHead();
        // A hurried step resets the time as well, so a full interval follows it.
        if ((time += Clock.Delta) > StepSeconds || isHurried) MoveSnake();
    }

    void MoveSnake()
    {
        time = 0;
        steering.OnStep(posMouse);
        // Taken before the step, which may add to it. The letter that ends a three-letter word
        // brings 1 + 3 diamonds, so a first word spelled without a detour makes the badge count
        // from 2 to 6.
        int diamonds = Board.Diamonds;
        var meal = Board.Step();
        figure.ShowStep();
        field.ShowStones();
        soundControl?.PlayNewAudioOnce(meal switch
        {
            SnakeBoard.Meal.WrongLetter => soundControl.failureClip,
            SnakeBoard.Meal.Word => soundControl.successClip,
            SnakeBoard.Meal.Bomb => soundControl.magicMallet,
            _ => soundControl.toggling,
        });
        if (meal != SnakeBoard.Meal.Nothing) ShowMeal(meal, diamonds);
        if (Board.IsOver) StopPlay();
    }

    void ShowMeal(SnakeBoard.Meal meal, int diamondsBefore)
    {
        // The smoke is placed by the cell and not by the head's own position, because the head is
        // still gliding there.
        smoke.Object.Position = field.Object.ToWorld(field.PlaceOf(Board.Snake.Head)).WithZ(figure.Head.Position.Z - 3);
        smoke.Play();
        After(SmokeSeconds, smoke.Stop);
        if (!Board.IsOver) bestResult.IncreaseCounter(diamondsBefore, Board.Diamonds, CountSeconds);
        field.ShowWord();
        if (meal != SnakeBoard.Meal.Word) return;
        // WordsDone has already moved on, so this says the next word. After the last one there is
        // no entry, and SayWord stays silent.
        SayWord();
        SelectedAnswCount = Board.WordsDone;
        NotifyOnNewAnswerGiven(false);
    }

    void SayWord()
    {
        if (wordSounds.ElementAtOrDefault(Board.WordsDone) is { Length: > 0 } sound) playVoiceover4Answer(sound);
    }

    /// <summary>The diamonds are booked together with the result at once; the done panel waits a moment.</summary>
    void StopPlay()
    {
        BookDiamonds();
        figure.Head.ShakeRotation(new(0, 0, 25), 0.6f);
        bestResult.StopSequences();
        bestResult.CounterText = $"{Board.Diamonds}";
        if (Board.Diamonds > bestBefore) ShowNewRecord();
        isAnswerAnimationPlaying = true;
        After(EndSeconds, () => isAnswerAnimationPlaying = false);
        NotifyOnNewAnswerGiven(true);
    }

    /// <summary>
    /// StopPlay and BeforeLeavingTask both come through here, and both are reached only while
    /// userCanPlay is true. Clearing it keeps the same diamonds from being paid twice.
    /// </summary>
    void BookDiamonds()
    {
        userCanPlay = false;
        AddAdditionalPointsScore(Board.Diamonds, isAnimEffect: false);
        DiamondScorePanel.Instance.AddAdditionalScore(Board.Diamonds);
    }

    /// <summary>The game goes on after the last word, but a child who presses the check mark then has done what was asked.</summary>
    protected override void OnClickCheckMarkBtn()
    {
        if (!userCanPlay) return;
        // This ends the board only if no word is left. Play finds it ended in its next run and
        // calls StopPlay.
        Board.EndAfterLastWord();
        if (!IsShownHintsPanel) return;
        // The game only ends while it runs.
        EndHints();
        SetPause(false);
    }

    /// <summary>A child that has caught the last word and goes on to the next task has solved this one.</summary>
    public override void BeforeLeavingTask()
    {
        base.BeforeLeavingTask();
        if (!userCanPlay) return;
        // The diamonds are booked directly, without the display of StopPlay. With words left the
        // board stays open, and nothing is paid or marked as done.
        Board.EndAfterLastWord();
        if (!Board.IsOver) return;
        BookDiamonds();
        currStatus = TaskResult.Status.Done;
    }

    void ShowNewRecord()
    {
        // This comes after StopPlay has written the plain number, which the text with the record
        // replaces.
        bestResult.Flags = BestResult.Flag.CounterDefault;
        bestResult.CounterText = $"{Localization.Translate("newrecord")}! {Board.Diamonds}";
        bestResult.Object.LocalScale = nearZeroVector;
        bestResult.Object.ScaleTo(0.65f, FadeSeconds);
        soundControl?.PlayNewAudioOnce(soundControl.newRecord);
    }

    public override void SaveResult()
    {
        if (!IsLoaded) return;
        SetViewed();
        // The stored object is reused: a new one that differs only in its best result would count as unchanged.
        var saved = LessonResult.GetTaskResult(task) as TaskChooseAnswersResult ?? new(task.taskId);
        // A weaker game keeps the old best: 12 before and 9 now stores 12. A game that is still
        // running counts with the diamonds it has so far.
        saved.currentBestResult = Math.Max(bestBefore, Board.Diamonds);
        SaveCurrentResult(saved);
    }

    /// <summary>The hand has nothing to show in this game.</summary>
    public override void ShowHelper(bool isHint) { }
}
