using Quendrix.Painting;

namespace Quendrix.TaskScripts;

/// <summary>Pictures that the child draws by joining their dots in order.</summary>
public sealed class TaskDrawByDotsScript : PictureSlidesScript
{
    const float HandSeconds = 0.35f, SceneryAlpha = 0.35f, SceneryCorner = 12, StarsSeconds = 1.2f, StarsDepth = -150;

    readonly List<DotBoard> boards = [];

    public DotBoard Board => boards[selectedSlide];

    protected override IEnumerator<Wait> LoadSlides()
    {
        if (task.images.Any(image => image.vectorImagePath == ""))
        {
            QuitWith("No vector image found!");
            yield break;
        }
        string?[]? texts = null;
        Storage.GetStrings([.. task.images.Select(image => image.vectorImagePath)], WhenLoaded<string?[]>(loaded => texts = loaded).Invoke);
        yield return Wait.Until(() => texts is not null);

        var (pictures, problem) = (Array.Empty<DotPicture>(), "");
        yield return Aside.Do(() =>
        {
            try
            {
                pictures = Array.ConvertAll(texts!, text => DotPicture.Parse(text ?? ""));
            }
            catch (InvalidDataException e)
            {
                problem = e.Message;
            }
        });
        if (pictures.Length == 0) QuitWith("Create SVG object ERROR: " + problem);
        else LoadPicture(BackgroundImageScript.PathOf(task.backgroundImage, task.lesson), scenery => Show(pictures, scenery));
    }

    void Show(DotPicture[] pictures, Picture? scenery)
    {
        foreach (var (picture, image) in pictures.Zip(task.images))
        {
            boards.Add(DotBoard.Create(picture, RoomSize, dotByDot: task.drawingOnly));
            if (scenery) AddScenery(boards[^1].Object, scenery);
            AddSlide(image, boards[^1].Object, RoomSize);
        }
        LoadResult();
        foreach (var board in boards) board.Begin();
        BeginSlides();
        ShowFinished(CompleteCount);
        // A result that was saved between the last line and its check.
        if (CompleteCount == boards.Count && currStatus != TaskResult.Status.Done) NotifyOnNewAnswerGiven(true, isResultLoading: true);
    }

    /// <summary>The page begins with the lesson's scenery, so faint that dots and lines stand out.</summary>
    void AddScenery(SceneObject board, Picture picture)
    {
        var quad = MeshVisual.Create("scenery", board, Mesh.Quad(RoomSize, SceneryCorner / Math.Min(RoomSize.X, RoomSize.Y)), picture);
        quad.CropToFill();
        (quad.Color, quad.Object.LocalPosition) = (Color.White.WithAlpha(SceneryAlpha), new(0, 0, 0.5f));
    }

    int CompleteCount => boards.Count(board => board.Progress.IsComplete);

    protected override bool IsFinished(int slide) => boards[slide].Progress.IsComplete;

    protected override void OnSlideShown()
    {
        foreach (var board in boards) board.Release();
    }

    protected override void OnFrame()
    {
        if (boards.Count == 0) return;
        if (!InitBaseTaskUpdate() || InputS.Touches.Count > 1)
        {
            Board.Release();
            return;
        }
        bool hasJoined = false;
        if (IsPressOnPicture)
        {
            HidePanels();
            SetViewed();
            hasJoined = Board.Press(posDrag);
        }
        bool isHeld = InputS.GetMouseButton(0);
        if (isHeld || InputS.GetMouseButtonUp(0)) hasJoined |= Board.Drag(posDrag);
        if (hasJoined) OnJoined();
        if (!isHeld) Board.Release();
    }

    void OnJoined()
    {
        soundControl?.PlayNote();
        SelectedAnswCount = CompleteCount;
        NotifyOnNewAnswerGiven(CompleteCount == boards.Count);
        ShowFinished(CompleteCount);
        if (Board.Progress.IsComplete && CompleteCount < boards.Count && !HandHelper.isInAutoTest) StartSequence(PraiseAndTurn(Board));
    }

    /// <summary>The child looks at the finished picture and hears a word of praise; then the next one comes.</summary>
    IEnumerator<Wait> PraiseAndTurn(DotBoard finished)
    {
        ShowStars(finished.Object.Position.WithZ(StarsDepth), StarsSeconds);
        yield return Wait.Seconds(StarsSeconds);
        yield return Wait.For(EncourageData.Praise());
        yield return Wait.Until(() => !IsPaused);
        if (Board == finished && !isLeavingTask) TurnFromFinished();
    }

    protected override void OnClickCheckMarkBtn() => SetDiamondsForSolving(diamondsRewardForColorize);

    public override void SaveResult()
    {
        if (!IsLoaded || boards.Count == 0) return;
        string joined = string.Concat(boards.Select(board => board.Progress.Text + "\n"));
        SaveCurrentResult(new TaskColorizeImageResult(task.taskId) { paintColors = joined });
    }

    void LoadResult()
    {
        string[] lines = ((result as TaskColorizeImageResult)?.paintColors ?? "").Split('\n', StringSplitOptions.RemoveEmptyEntries);
        if (lines.Length != boards.Count) return;
        foreach (var (board, line) in boards.Zip(lines))
            if (!board.Progress.Restore(line)) Dbg.Log("Load resut: result corrupted");
    }

    /// <summary>In the automatic test the hand draws the next run of dots, or goes on when the picture is finished.</summary>
    public override bool AnimHelper()
    {
        if (!HandHelper.isInAutoTest) return base.AnimHelper();
        List<Vec3> run = [.. Board.Progress.NextRun().Select(Board.PositionOf)];
        if (run.Count > 0) HandHelper.Instance.AnimHelperPath(run, returnToStartAndHide: false, HandSeconds);
        else _LessonNavigation?.AnimHelperToFwd(0.1f);
        return true;
    }
}
