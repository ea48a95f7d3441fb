using Quendrix.Models.Tasks;

namespace Quendrix.TaskScripts;

/// <summary>The smileys view: the child rates each thing by touching a face of the figure below it. No answer is wrong.</summary>
public sealed class TaskClassifyChooseScript : TaskScript
{
    const float IdleSeconds = 1.2f, FadeSeconds = 1, DoneAlpha = 0.5f, FigureDepth = -5;

    TaskClassify task = null!;
    SceneObject[] cells = [];
    SmileyChoice[] choices = [];
    float idleTime;
    int lastStirred;

    protected override void OnFirstFrame()
    {
        if (InitCurrentTask() is not TaskClassify model) return;
        task = model;
        sTitle = sTitle.Replace("<br>", "");
        var groups = task.itemGroups;
        if (groups is [] || groups.Any(group => group.items is [])) Quit("No Items !");
        else if (groups.Length > 1 && groups.Length % 2 == 1) Quit("The number of groups is not yet supported if they are odd!");
        else if (groups.All(group => group.storySkel is null)) Quit("! No Skel objects !");
        else LoadTaskAreas(SetAreas);
    }

    void SetAreas(Task.Area[] areas)
    {
        if (areas.LastOrDefault(area => area.name == "work" && area.oArea) is not { } work || !GroupGrid.HasCellForEachGroup(task, work))
        {
            Quit("The product of the number of rows by the number of grid columns does not correspond to the number of groups!");
            return;
        }
        var groups = task.itemGroups;
        var grounds = groups.Select(group => group.imageBgPath.StartsWith('/') ? group.imageBgPath : task.PicturePath(group.imageBgPath));
        LoadPictures(groups.Select(group => group.imagePath).Concat(grounds), pictures =>
        {
            var frames = new GroupGrid(task, work, question: Vec2.Zero).Cells;
            cells = [.. frames.Select((frame, i) => CreateCell(work, i, frame, pictures[i], pictures[groups.Length + i]))];
            ItemCard.EvenOutFonts(cells);
            LoadSkelObjs();
        });
    }

    /// <summary>From the top: the text, the picture, and room for the figure.</summary>
    SceneObject CreateCell(Task.Area work, int index, Rect frame, Picture? picture, Picture? ground)
    {
        var cell = GroupCell.Create(work.oArea!, index, frame, ground, mayCrop: true).Object;
        cell.Get<Sprite>()!.Color = work.itemsBgColor.Or(ItemCard.Tint(index));
        cell.Add<BoxCollider>().Size = frame.Size;
        var front = new SceneObject("front", cell) { LocalPosition = new(0, 0, -1) };
        ItemCard.Fill(front, Band(frame.Size, 0, picture ? 0.2f : 0.55f), null, task.itemGroups[index].items[0].text, work.itemsFontColor);
        if (!picture) return cell;
        var quad = ItemCard.AddPicture(front, picture, Band(frame.Size, 0.2f, 0.58f));
        quad.Object.Name = $"img_{index}";
        quad.Object.Add<BoxCollider>().Size = quad.Size;
        return cell;
    }

    /// <summary>A strip of a cell between two fractions of its height, from the top.</summary>
    static Rect Band(Vec2 cell, float from, float to)
    {
        var inner = Rect.FromCenter(Vec2.Zero, cell).Inflated(-padding / 2);
        return Rect.FromEdges(inner.Left, inner.Top - to * inner.Height, inner.Right, inner.Top - from * inner.Height);
    }

    /// <summary>Every cell gets its own copy of the first figure.</summary>
    void LoadSkelObjs()
    {
        var record = task.itemGroups.Select(group => group.storySkel).OfType<prSkel>().First();
        var onLoaded = WhenLoaded<SceneObject?[]?>(SetSkelGO);
        Object.Add<SkelTask>().LoadSkelSkeletons([.. cells.Select(_ => record)], task.animGroups, task.animBindings, Vec2.One,
            (figures, _) => onLoaded(figures));
    }

    void SetSkelGO(SceneObject?[]? figures)
    {
        choices = [.. (figures ?? []).OfType<SceneObject>().Select(figure => new SmileyChoice(figure.Get<SkelAnimControl>()!))];
        if (choices.Length != cells.Length || !choices[0].Choices.Any())
        {
            Quit("Skel Skeleton is null, or none of its regions has a text");
            return;
        }
        foreach (var (choice, cell) in choices.Zip(cells)) PlaceFigure(choice.Object, cell);
        LoadResult();
        SetTask();
    }

    /// <summary>The figure's region "canvas" fills the lower band. A figure without one gets a usual size.</summary>
    static void PlaceFigure(SceneObject figure, SceneObject cell)
    {
        var room = Band(TaskUtils.GetAreaSize(cell), 0.58f, 1);
        var canvas = figure.Find(FigureBoxes.Canvas);
        Vec2[] corners = [.. FigureBoxes.CornersOf(canvas).Select(corner => (Vec2)figure.ToLocal(canvas!.ToWorld(corner)))];
        var (scale, middle) = (0.4f * (Math.Abs(safeAspect - 0.46f) * 0.67f + 0.9f), Vec2.Zero);
        if (corners.Length > 2 && TaskUtils.GetMaxSizeFromVertices(corners) is { X: > 0, Y: > 0 } size)
            (scale, middle) = (Math.Min(room.Width / size.X, room.Height / size.Y), TaskUtils.GetCenterOfPolygon(corners));
        figure.SetParent(cell, keepWorld: false);
        figure.LocalScale = new(scale, scale, 1);
        figure.LocalPosition = ((Vec3)(room.Center - middle * scale)).WithZ(FigureDepth);
        figure.Get<SkelAnimControl>()!.SetFirstAnimToStart(isInit: true);
    }

    protected override void OnFrame()
    {
        if (!InitBaseTaskUpdate()) return;
        StirOneFigure();
        if (!InputS.GetMouseButtonDown(0) || Rays.Seen(mainCamera, posMouse)?.Object is not { } touched) return;
        int group = Array.IndexOf(cells, touched.GetAbove<GroupCell>()?.Object ?? touched);
        if (group < 0) return;
        if ((touched.Name.StartsWith("img") ? SmileyChoice.QuestionRegion : choices[group].RegionAt(posDrag)) is not { } region) return;

        foreach (var choice in choices) choice.Rest();
        choices[group].Touch(region);
        soundControl?.PlayNewAudioOnce(soundControl.bubbleApear);
        StopHintHelper();
        CheckAllCorrect(isLoad: false);
    }

    void StirOneFigure()
    {
        if ((idleTime += Clock.Delta) <= IdleSeconds) return;
        (idleTime, lastStirred) = (0, (lastStirred + 1 + Chance.Below(choices.Length - 1)) % choices.Length);
        choices[lastStirred].Stir();
    }

    void CheckAllCorrect(bool isLoad)
    {
        int answered = choices.Count(choice => choice.Answer != "");
        bool isComplete = answered == choices.Length;
        if (isComplete) Array.ForEach(cells, cell => cell.Get<Sprite>()!.FadeTo(DoneAlpha, FadeSeconds));
        SelectedAnswCount = answered;
        NotifyOnNewAnswerGiven(isComplete, isLoad);
    }

    void LoadResult()
    {
        if (result is not TaskClassifyResult { answers: { } answers } || answers.Length != choices.Length) return;
        foreach (var (choice, answer) in choices.Zip(answers)) choice.Restore(answer.Trim('|').Split('|')[0]);
        CheckAllCorrect(isLoad: true);
    }

    public override void SaveResult()
    {
        if (!IsLoaded) return;
        SetViewed();
        SaveCurrentResult(new TaskClassifyResult(task.taskId) { answers = [.. choices.Select(choice => choice.Answer == "" ? "" : choice.Answer + "|")] });
    }

    protected override void OnClickCheckMarkBtn() => SetDiamondsForSolving(diamondsRewardForClassify);

    /// <summary>The hand shows a child the question and leaves the choice open; in the automatic test it chooses.</summary>
    public override bool AnimHelper()
    {
        if (!base.AnimHelper() || choices.FirstOrDefault(choice => choice.Answer == "") is not { } open) return false;
        var regions = open.Choices.ToArray();
        var question = HandHelper.isInAutoTest ? null : open.Object.Find(SmileyChoice.QuestionRegion);
        var region = question ?? regions[Chance.Below(regions.Length)];
        var place = region.ToWorld(TaskUtils.GetCenterOfPolygon(FigureBoxes.CornersOf(region)));
        string touch = question ? "down(0.5);up(0.5)" : "clreal(0.5)";
        HandHelper.Instance.AnimHelper(place, place - new Vec3(0, HandHelper.size.Y / 2), Vec3.Zero, $"move1(1.0);{touch};move2(1.0)");
        return true;
    }
}
