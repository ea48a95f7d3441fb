using Quendrix.Models.Tasks;
using Quendrix.Painting;
using Quendrix.TaskScripts.Common;

namespace Quendrix.TaskScripts;

/// <summary>
/// Pictures to colour, or blank sheets to draw on, above the draw panel.
/// </summary>
public sealed partial class TaskColorizeImageScript : PictureSlidesScript
{
    const float ZoomSeconds = 0.3f;

    /// <summary>Maps that lie beside the pictures are read, as some servers bring them.</summary>
    public bool isFromFile = true;

    readonly List<(ColouringSheet Sheet, CanvasView View)> pages = [];
    readonly SpareCanvases spares = new();
    mobilePainter painter = null!;
    PaintInput? input;
    DrawPanel panel = null!;
    Color32 randomColor;
    bool startTap;

    public ColouringSheet Sheet => pages[selectedSlide].Sheet;
    IEnumerable<ColouringSheet> Sheets => pages.Select(page => page.Sheet);

    protected override float FreeBottom => DrawPanel.Elevation + DrawPanelTemplate.Height / 2 - ScreenHeight / 2;

    protected override IEnumerator<Wait> LoadSlides()
    {
        TaskColorizeImageResult[] known = [.. LessonResult.PaintingsOf(task)];
        mostPainted = known.Select(each => each.mostPainted).DefaultIfEmpty().Max();
        bool isUnknown = LessonResult.ArePaintingsUnknown(task);
        var sheets = new ColouringSheet?[task.images.Length];
        var loads = new List<Aside>();
        int fetching = 0;
        foreach (var (i, image) in task.images.Index())
        {
            string path = Storage.GetColoringPath(image.imageId);
            bool restores = isUnknown || known.Any(each => each.GetImageData(image.imageId) is not null);
            void Load(byte[]? file) => loads.Add(Aside.Do(() => sheets[i] = ColouringSheet.Load(task, image, file, path, restores, isFromFile)));
            if (image.rasterImagePath == "")
            {
                if (task.drawingOnly) Load(null);
                continue;
            }
            fetching++;
            Storage.GetBytes(image.rasterImagePath, WhenLoaded<byte[]?>(file =>
            {
                if (file is not null) Load(file);
                fetching--;
            }).Invoke);
        }
        yield return Wait.Until(() => fetching == 0);
        foreach (var load in loads) yield return load;
        ColouringSheet[] loaded = [.. sheets.OfType<ColouringSheet>()];
        // Undo keeps one, and the first painting is saved from another.
        if (loaded is [var first, ..]) yield return Aside.Do(() => spares.Prepare(first.Picture.Bytes.Length, 2));
        Show(loaded, (result as TaskColorizeImageResult)?.paintColors);
    }

    /// <summary>Pictures that could not be loaded are left out.</summary>
    void Show(ColouringSheet[] sheets, string? storedPaints)
    {
        if (sheets.Length < task.images.Length) Dbg.LogWarning($"Some of Png were not loaded (loadedCnt {sheets.Length}!={task.images.Length})");
        if (sheets.Length == 0)
        {
            Quit();
            return;
        }
        foreach (var sheet in sheets)
        {
            if (sheet.HasTooManyColors) ColorizeMapHelper.ReportOverflow(pages.Count);
            var view = CanvasView.Create("goPic", Object, new(sheet.Picture.Width, sheet.Picture.Height, sheet.Picture.Bytes));
            AddSlide(sheet.Image, view.Object, view.Texture.Size);
            pages.Add((sheet, view));
        }
        panel = DrawPanel.Create(Object, PanelMode, string.IsNullOrEmpty(storedPaints) ? task.paletteColors : storedPaints);
        painter = new() { isDrawingOnly = task.drawingOnly };
        if (Features.HasFlag("enableColoringUndo")) painter.undo = UndoHistory.ForThisDevice(spares);
        input = new(painter, OnPainted);
        updateForceIfDone = true;
        task.additionalPoints = 0;
        // Results of older versions don't tell it.
        if (sheets.Any(sheet => sheet.IsStored)) mostPainted = Math.Max(mostPainted, GetTotalPaitedVal());
        BeginSlides();
        CheckAllCorrect();
    }

    DrawPanel.PanelMode PanelMode => task.drawingOnly ? DrawPanel.PanelMode.drawingOnly : task.menuMode switch
    {
        TaskColorizeImage.MenuMode.PencilFirst => DrawPanel.PanelMode.pencilFirst,
        TaskColorizeImage.MenuMode.BucketFirst => DrawPanel.PanelMode.bucketFirst,
        _ => DrawPanel.PanelMode.basic,
    };

    protected override bool IsFinished(int slide) => pages[slide].Sheet.isWasPaint;

    protected override void OnSlideShown()
    {
        input!.Bind(pages[selectedSlide].View, Sheet.Picture);
        paintedSheet = Sheet;
    }

    protected override void OnFrame()
    {
        if (input is null) return;
        SaveWhenResting();
        if (!InitBaseTaskUpdate() || isLeavingTask)
        {
            input.EndStroke();
            return;
        }
        TrackPress();
        TakeTools();
        input.Update();
    }

    /// <summary>In free drawing the magic paint changes its colour all the time.</summary>
    protected override void OnFixedStep()
    {
        if (input is not null && task.drawingOnly)
            randomColor = new(1, (byte)Chance.Below(255), (byte)Chance.Below(255), (byte)Chance.Below(255));
    }

    void TrackPress()
    {
        if (IsPressOnPicture)
        {
            startTap = true;
            HidePanels();
        }
        if (!startTap || !InputS.GetMouseButtonUp(0)) return;
        startTap = false;
        _NavigationBar?.SetCheckMarkMode();
        StopForwardNextTask();
    }

    void TakeTools()
    {
        if (panel.undoPressed) input!.Undo();
        if (panel.zoomPressed && Zoom.Factor > 1) Zoom.ZoomOut(ZoomSeconds);
        else if (panel.zoomPressed) Zoom.ZoomIn(ZoomSeconds);
        else if (!Zoom.Object.HasTweens()) panel.ShowsZoomOut = Zoom.Factor > 1;
        panel.undoPressed = panel.zoomPressed = false;

        painter.drawMode = panel.eDrawMode;
        painter.paintColorMagic = panel.isMagicColor;
        painter.paintColor = panel.isMagicColor && task.drawingOnly ? randomColor : Color32.Of(panel.selectedColor);
        painter.startBrushSize = (int)(Sheet.BrushScale * panel.BrushSize / Zoom.Factor);
    }

    public override void SetPause(bool value)
    {
        base.SetPause(value);
        if (panel) panel.SetPauseDraw(value);
    }

    public override void ShowShareDialogForPicture(Rect scrShotBounds, bool isAfterGoFwd)
    {
        if (pages.Count == 0) return;
        DiamondScorePanel.Instance.ForceHidePanel();
        var dialog = SharingDialog.Show(pages[selectedSlide].View.OpaqueCopy(), shareFromShopMode: false);
        (dialog.isAfterShareGoForward, dialog.titleTextForSend) = (isAfterGoFwd, Image.title != "" ? Image.title : Image.text);
    }

    protected override void OnDestroyTask()
    {
        base.OnDestroyTask();
        input?.StopSound();
    }
}
