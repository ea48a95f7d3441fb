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
    float mostPainted;
    double? saveAt;
    double firstUnsavedAt;

    /// <summary>In percent. A picture that could not be loaded counts as unpainted.</summary>
    float GetTotalPaitedVal() => (float)Sheets.Sum(sheet => ColorizeHelper.PercentPainted(sheet.Picture)) / task.images.Length;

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

    /// <summary>What was solved stays solved, also when paint is taken back.</summary>
    void SetState(bool isDone)
    {
        isDone |= currStatus == TaskResult.Status.Done;
        bShowStarScoreOnExit = isDone && (bShowStarScoreOnExit || currStatus != TaskResult.Status.Done && task.points > 0);
        isCorrectAllAnswers = isDone;
        currStatus = isDone ? TaskResult.Status.Done : TaskResult.Status.FullyViewed;
        frwButtonTScript?.SetCircleTimer(0, isDone);
    }

    /// <summary>Paint on each page solves it, and the child paints on.</summary>
    protected override bool IsQuestionOver => false;

    void CheckAllCorrect() =>
        ShowFinished(currStatus == TaskResult.Status.Done ? pages.Count : Sheets.Count(sheet => sheet.isWasPaint));

    protected override void OnClickCheckMarkBtn()
    {
        // All was painted in another language, and the child only looks at it.
        if (Sheets.All(sheet => sheet.isWasPaint)) SetState(true);
        PayForNewPaint();
    }

    /// <summary>What was wiped and painted again earns nothing. Called also whenever paint is stored.</summary>
    void PayForNewPaint()
    {
        if (!Sheets.Any(sheet => sheet.WasChanged) || GetTotalPaitedVal() is var painted && painted <= mostPainted) return;
        int unpaid = DiamondsFor(painted) - DiamondsFor(mostPainted);
        mostPainted = painted;
        _LessonScene?.BookDiamonds(unpaid);

        static int DiamondsFor(float percent) => ColorizeHelper.DiamondsFor(percent, diamondsRewardForColorize);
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

        var saved = new TaskColorizeImageResult(task.taskId) { mostPainted = mostPainted };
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
