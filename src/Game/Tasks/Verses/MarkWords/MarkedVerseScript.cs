using Quendrix.Models.Tasks;
using Quendrix.TaskScripts.Common;

namespace Quendrix.TaskScripts;

/// <summary>What marking and colouring words share: the verse on its sheet, the paints, the scratching pen and the reward.</summary>
public abstract class MarkedVerseScript : TaskScript
{
    /// <summary>The free space above and below the verse, and the height of its reference.</summary>
    protected const float Margin = 36, LinkHeight = 50;
    protected const string StrokeScript = "move1(1.0);down(0.2);move2(0.2);move1(0.2);up(0);clfake(0.1)";

    /// <summary>The quiet paints of the lessons' pictures, skin and brown among them.</summary>
    const string Paints = "#E4574C;#FFD23F;#6DB84E;#4FA8DC;#C98F57;#FF8A4C;#F4A3C6;#8A74CF;#8ADAD6;" +
        "#A9E1F5;#EDB98A;#FFFFFF;#5A3422";

    const float LargestFont = 48, SmallestFont = 15, TextDepth = -1;

    protected TaskMarkWords task = null!;
    protected List<VersePart> parts = [];
    protected DrawPanel? sctDrawMenu;
    protected Color verseTextColor;

    /// <summary>The finger draws, and so doesn't scroll.</summary>
    protected bool isDrawing;

    private protected TextSheet sheet = null!;

    bool isScratching;

    protected TaskMarkWordsResult? Stored => result as TaskMarkWordsResult;
    protected float TextWidth => sheet.Room.Width - 4 * padding;

    /// <summary>The upper edge of the paints, or of the bar where there are none.</summary>
    protected float Floor => sctDrawMenu ? sctDrawMenu.Object.LocalPosition.Y + sctDrawMenu.PanelHeight / 2 : NaviBarTopYPos;

    /// <summary>Null for a screen without paints.</summary>
    protected abstract DrawPanel.PanelMode? PanelMode { get; }

    /// <summary>Fills the sheet, restores the stored result and sets the task.</summary>
    protected abstract void Build(Task.Area work, Task.Area? work2);

    /// <summary>The pointer's work in a frame in which the task takes input.</summary>
    protected abstract void Play(bool isScrolling);

    protected override void OnFirstFrame()
    {
        if (InitCurrentTask() is not TaskMarkWords model) return;
        (task, parts) = (model, VersePart.Of(model));
        if (parts.Exists(part => part.IsPassage)) LoadTaskAreas(SetAreas);
        else Quit(task.verse == "" ? "No verse text!" : "Task has no answers!");
    }

    void SetAreas(Task.Area[] areas)
    {
        if (Array.Find(areas, area => area.name == "work") is not { } work)
        {
            Quit("No work area.");
            return;
        }
        if (PanelMode is { } mode) sctDrawMenu = DrawPanel.Create(Object, mode, Paints);
        var work2 = Array.Find(areas, area => area.name == "work2");
        bool reachesDown = work2 is null && work.rect.Y - work.rect.Height < -ScreenHeight / 4;
        sheet = new(Object, work, reachesDown ? Floor : null);
        verseTextColor = work.fontColor.Or(ColorUtils.quendrixColors[QuendrixColors.Black]);
        Build(work, work2);
    }

    /// <summary>A centred text that hangs down from a height on the sheet.</summary>
    protected IQenText AddText(string name, float top)
    {
        var label = UTextCreate.CreateUiTextGO(sheet.Content, name);
        (label.Pivot, label.alignment, label.color) = (new(0.5f, 1), TextAlignment.UpperCenter, verseTextColor);
        label.gameObj.LocalPosition = new(0, -top, TextDepth);
        return label;
    }

    /// <summary>An area that scrolls can fix the size of the letters; else the verse is made to fit the sheet.</summary>
    protected void SetVerse(IQenText label, string verse, Task.Area area, float largest = LargestFont)
    {
        float percent = area.itemsFontSize > 0 ? area.itemsFontSize : task.fontSizeFromHeight;
        label.TextContainerSize = new(TextWidth, sheet.Room.Height - 2 * Margin - (task.verseNum == "" ? 0 : LinkHeight));
        if (percent > 0 && area.isScrollable) label.FontSize((int)(percent * ScreenHeight / 100));
        else label.FontSize(largest, SmallestFont);
        label.text = verse;
    }

    /// <summary>Adds the verse's reference below this height, and fits the sheet around all.</summary>
    protected void FinishSheet(float bottom)
    {
        if (task.verseNum != "")
        {
            AddText("verseLink", bottom).Init(new(TextWidth, LinkHeight), SmallestFont, 28, verseTextColor.WithAlpha(0.75f * verseTextColor.A),
                task.verseNum, TextAlignment.LowerRight, pivot: new(0.5f, 1));
            bottom += LinkHeight;
        }
        sheet.ShrinkTo(bottom + Margin);
    }

    protected override void RunAnimOnStart()
    {
        if (!Settings.isAutoTest) sheet.DemonstrateScrolling();
        base.RunAnimOnStart();
    }

    protected override void OnFrame()
    {
        bool isScrolling = IsLoaded && !_pause && !isDrawing && sheet.UpdateScrolling();
        bool takesInput = InitBaseTaskUpdate();
        isCanAnimHelper = !isDrawing;
        if (isDrawing) InputS.HoldPointer();
        if (takesInput) Play(isScrolling);
        if (!takesInput || !InputS.GetMouseButton(0)) LiftPen();
    }

    protected void Scratch()
    {
        if (!isScratching) soundControl?.PlayAudio(soundControl.scratchingClip, loop: true, AudioControlBase.AudioKind.Sound);
        isScratching = true;
    }

    protected virtual void LiftPen()
    {
        if (isScratching && soundControl) soundControl.StopAudio();
        isDrawing = isScratching = false;
    }

    /// <summary>The hand strokes something, once that is scrolled into view.</summary>
    protected void ShowStroke(SceneObject target, float width) => sheet.ScrollTo(target, () =>
    {
        var way = new Vec3(width / 4, 0);
        HandHelper.Instance.AnimHelper(target.Position - way, target.Position + way, Vec3.Zero, StrokeScript);
    });

    /// <summary>Null for what is no colour.</summary>
    protected Color? StoredColor(int index) =>
        Stored?.selectsColors.ElementAtOrDefault(index) is { Length: 8 } hex && hex.All(char.IsAsciiHexDigit) ? ColorUtils.HexToColor(hex) : null;

    public override void SetPause(bool value)
    {
        base.SetPause(value);
        sctDrawMenu?.SetPauseDraw(value);
    }

    protected override void OnInterruptHelper() => LiftPen();

    protected override void OnDestroyTask() => LiftPen();

    protected override void OnClickCheckMarkBtn() => SetDiamondsForSolving(diamondsRewardForMarkWords);
}
