using Quendrix.Painting;

namespace Quendrix.TaskScripts;

public sealed partial class TaskColorizeImageScript
{
    /// <summary>A painting is saved when the brush has rested this long, so that little is left to write on leaving.</summary>
    const double RestSeconds = 2;

    /// <summary>A child who paints without a rest loses no more than this when the game is killed.</summary>
    const double MostSecondsUnsaved = 5;

    /// <summary>The sheet that the painter is bound to. It is still the old one while a page turn ends a stroke.</summary>
    ColouringSheet paintedSheet = null!;
    int pointsAtTaskStart;
    double? saveAt;
    double firstUnsavedAt;

    int EarnedDiamonds => ColorizeHelper.DiamondsFor(GetTotalPaitedVal(), diamondsRewardForColorize);

    float GetTotalPaitedVal() => (float)Sheets.Average(sheet => ColorizeHelper.PercentPainted(sheet.Picture));

    void OnPainted()
    {
        paintedSheet.NoteChange();
        if (saveAt is null) firstUnsavedAt = Clock.Time;
        saveAt = paintedSheet.IsStored ? Math.Min(Clock.Time + RestSeconds, firstUnsavedAt + MostSecondsUnsaved) : Clock.Time;
        StartSequence(CheckPainted(paintedSheet));
    }

    IEnumerator<Wait> CheckPainted(ColouringSheet sheet)
    {
        var (isPainted, version) = (false, sheet.Version);
        yield return Aside.Do(() => isPainted = ColorizeHelper.CheckPainted(sheet.Picture));
        if (version != sheet.Version) yield break;
        sheet.isWasPaint = isPainted;
        CheckAllCorrect();
        SetState(Sheets.All(each => each.isWasPaint));
    }

    void SetState(bool isDone)
    {
        bShowStarScoreOnExit = isDone && (bShowStarScoreOnExit || currStatus != TaskResult.Status.Done && task.points > 0);
        isCorrectAllAnswers = isDone;
        currStatus = isDone ? TaskResult.Status.Done : TaskResult.Status.FullyViewed;
        frwButtonTScript?.SetCircleTimer(0, isDone);
    }

    void CheckAllCorrect() => ShowFinished(Sheets.Count(sheet => sheet.isWasPaint));

    protected override void OnClickCheckMarkBtn() => PayForNewPaint();

    /// <summary>Called also whenever paint is stored, since the next visit takes all stored paint as paid.</summary>
    void PayForNewPaint()
    {
        if (!Sheets.Any(sheet => sheet.WasChanged) || EarnedDiamonds - pointsAtTaskStart is not (> 0 and var unpaid)) return;
        pointsAtTaskStart += unpaid;
        _LessonScene?.BookDiamonds(unpaid);
    }

    void SaveWhenResting()
    {
        if (!(Clock.Time >= saveAt) || painter.IsDrawing) return;
        saveAt = null;
        PayForNewPaint();
        SavePaintings();
    }

    /// <summary>The result names a painting only once its file is there.</summary>
    void SavePaintings()
    {
        foreach (var sheet in Sheets)
            sheet.Save(spares, onFirstStored: () =>
            {
                if (this && !isLeavingTask) LessonResult.SaveTaskResultToLocal();
            });
    }

    public override void SaveResult()
    {
        if (!IsLoaded || input is null) return;
        if (isLeavingTask)
        {
            input.EndStroke();
            PayForNewPaint();
        }
        SavePaintings();
        // There will be no later save that could name a painting whose first file is still being written.
        if (isLeavingTask && Sheets.Any(sheet => sheet.WasChanged && !sheet.IsStored)) PaintingFiles.Flush();

        var saved = new TaskColorizeImageResult(task.taskId);
        foreach (var sheet in Sheets.Where(sheet => sheet.IsStored))
            saved.AddImageData(sheet.Image.imageId, sheet.ColorsText, null, null, sheet.isWasPaint);
        // Of pictures that could not be loaded in this visit, and of paintings on a pupil's other computer. Without their entries those
        // would start blank.
        if (result is TaskColorizeImageResult { colorizedImageData: var known })
            saved.colorizedImageData.AddRange([.. known.Where(entry => saved.GetImageData(entry.imageId) is null)]);
        saved.paintColors = string.Concat(panel.PaletteColors.Select(color => ColorUtils.ColorToHex(color) + ";"));
        completionInPercent = ColorizeHelper.PercentPainted(Sheet.Picture);
        SaveCurrentResult(saved);
    }

    protected override void OnQuit()
    {
        if (input is null) return;
        input.EndStroke();
        PayForNewPaint();
        SavePaintings();
        PaintingFiles.Flush();
        LessonResult.SaveTaskResultToLocal();
    }
}
