using Quendrix.Models.Tasks;

namespace Quendrix.TaskScripts;

/// <summary>The smileys view: the child rates each thing by touching a face of the figure below it. No answer is wrong.</summary>
public sealed class TaskClassifyChooseScript : TaskScript
{
    const float IdleSeconds = 1.2f, FadeSeconds = 1, DoneAlpha = 0.5f, FigureDepth = -5;

    /// <summary>A cell that is so much wider than high has its figure beside the picture instead of below it.</summary>
    const float WideShape = 1.25f;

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

    /// <summary>A cell shows the text and the picture, and leaves room for the figure.</summary>
    SceneObject CreateCell(Task.Area work, int index, Rect frame, Picture? picture, Picture? ground)
    {
        var cell = GroupCell.Create(work.oArea!, index, frame, ground, mayCrop: true).Object;
        cell.Get<Sprite>()!.Color = work.itemsBgColor.Or(ItemCard.Tint(index));
        cell.Add<BoxCollider>().Size = frame.Size;
        var front = new SceneObject("front", cell) { LocalPosition = new(0, 0, -1) };
        var (textRoom, pictureRoom, _) = Rooms(frame.Size);
        ItemCard.Fill(front, picture || pictureRoom.Width < textRoom.Width ? textRoom : textRoom.Union(pictureRoom), null,
            task.itemGroups[index].items[0].text, work.itemsFontColor);
        if (!picture) return cell;
        var quad = ItemCard.AddPicture(front, picture, pictureRoom);
        quad.Object.Name = $"img_{index}";
        quad.Object.Add<BoxCollider>().Size = quad.Size;
        return cell;
    }

    static (Rect Text, Rect Picture, Rect Figure) Rooms(Vec2 cell)
    {
        var inner = Rect.FromCenter(Vec2.Zero, cell).Inflated(-padding);
        return cell.X > WideShape * cell.Y
            ? (Part(0, 0, 1, 0.2f), Part(0.01f, 0.2f, 0.33f, 1), Part(0.35f, 0.2f, 0.98f, 0.97f))
            : (Part(0, 0, 1, 0.2f), Part(0, 0.2f, 1, 0.58f), Part(0, 0.58f, 1, 1));

        // In fractions of the cell, from its upper left corner.
        Rect Part(float left, float top, float right, float bottom) => Rect.FromEdges(
            inner.Left + left * inner.Width, inner.Top - bottom * inner.Height, inner.Left + right * inner.Width, inner.Top - top * inner.Height);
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

    /// <summary>The figure's region "canvas" fills its room. A figure without one gets a usual size.</summary>
    static void PlaceFigure(SceneObject figure, SceneObject cell)
    {
        var room = Rooms(TaskUtils.GetAreaSize(cell)).Figure;
        var canvas = figure.Find(FigureBoxes.Canvas);
        Vec2[] corners = [.. FigureBoxes.CornersOf(canvas).Select(corner => (Vec2)figure.ToLocal(canvas!.ToWorld(corner)))];
        var (scale, middle) = (0.4f * (Math.Abs(safeAspect - 0.46f) * 0.67f + 0.9f), Vec2.Zero);
        if (corners.Length > 2 && TaskUtils.GetMaxSizeFromVertices(corners) is { X: > 0, Y: > 0 } size)
            (scale, middle) = (size.ScaleToFit(room.Size), TaskUtils.GetCenterOfPolygon(corners));
        figure.SetParent(cell, keepWorld: false);
        figure.LocalScale = new(scale, scale, 1);
        // The faces that are not chosen shrink further, and would get jagged rims.
        foreach (var page in figure.Get<SkeletonFigure>()!.Asset!.Pages) page.SmallerCopiesFrom = 0;
        figure.LocalPosition = ((Vec3)(room.Center - middle * scale)).WithZ(FigureDepth);
        figure.Get<SkelAnimControl>()!.SetFirstAnimToStart(isInit: true);
    }

    protected override void OnFrame()
    {
        if (!InitBaseTaskUpdate()) return;
        StirOneFigure();
        if (!InputS.GetMouseButtonDown(0) || Touched is not { } touched) return;
        int group = Array.IndexOf(cells, touched.GetAbove<GroupCell>()?.Object ?? touched);
        if (group < 0) return;
        bool isPicture = touched.Name.StartsWith("img", StringComparison.Ordinal);
        if ((isPicture ? SmileyChoice.QuestionRegion : choices[group].RegionAt(posDrag)) is not { } region) return;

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
        foreach (var (choice, answer) in choices.Zip(answers)) choice.Restore((answer ?? "").Trim('|').Split('|')[0]);
        CheckAllCorrect(isLoad: true);
    }

    public override void SaveResult()
    {
        if (!IsLoaded) return;
        SetViewed();
        string[] answers = [.. choices.Select(choice => choice.Answer == "" ? "" : choice.Answer + "|")];
        SaveCurrentResult(new TaskClassifyResult(task.taskId) { answers = answers });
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
