using Quendrix.Models.Tasks;

namespace Quendrix.TaskScripts;

/// <summary>
/// What the keyboard, arrows and phrase views of a key verse share: the verse in the first work area, with its letters flying
/// off at the start, and the view's buttons in the second.
/// </summary>
public abstract class TaskMemorizeBaseScript : TaskScript
{
    const float VerseDepth = -1, BlankAlpha = 0.33f, WidestVerse = 1100;

    /// <summary>A verse that doesn't fit with the smallest tiles scrolls.</summary>
    const float LargestTile = 0.75f, SmallestTile = 0.5f;

    static readonly Vec2 tileSpacingPc = new(4, 8);

    protected TaskMemorizeKeyVerse task = null!;
    protected TextByLetters TextByLetters = null!;

    /// <summary>One tile for each character of the verse, spaces included.</summary>
    protected SceneObject[] verseLettersObjs = [];

    /// <summary>The view's keys or grid cells.</summary>
    protected SceneObject[] coloredLettersObjs = [];

    /// <summary>The colours of the verse's area; a clear one is not set.</summary>
    protected TextByLetters.VColors verseColors;
    protected Color playAreaElementColor;

    Sequence? animationSequence;

    protected abstract bool IsSolved { get; }

    /// <summary>Builds the buttons. None: the verse asks for nothing.</summary>
    protected abstract SceneObject[] SetColoredButtonArea(SceneObject parentArea);

    /// <summary>Turns the stored text, which may be damaged, into one character for each visible tile.</summary>
    protected virtual string LoadResult(string stored) => stored.Replace(" ", "");

    /// <summary>The tiles exist, and the widget has not yet hidden or restored their letters.</summary>
    protected abstract void OnCreateVerseLetters();

    /// <summary>The widget has hidden what is asked and restored what was answered.</summary>
    protected virtual void OnLettersHidden() { }

    protected abstract void UpdateThis();

    protected abstract TaskMemorizeKeyVerseResult CreateResult();

    protected override void OnFirstFrame()
    {
        if (InitCurrentTask() is not TaskMemorizeKeyVerse model) return;
        task = model;
        LoadTaskAreas(SetAreas);
    }

    void SetAreas(Task.Area[] areasData)
    {
        if (!oWorkArea || !oWorkArea2)
        {
            Quit("A key verse needs two work areas.");
            return;
        }
        playAreaElementColor = areasData.First(area => area.oArea == oWorkArea2).itemsBgColor;
        CreateVerse(areasData.First(area => area.oArea == oWorkArea));
        coloredLettersObjs = SetColoredButtonArea(oWorkArea2);
        if (coloredLettersObjs is [])
        {
            Quit("The verse has no letters to ask for.");
            return;
        }

        verseLettersObjs = TextByLetters.InitLettersObjs(coloredLettersObjs, isLettersAnimated: true, tileSpacingPc, LargestTile,
            isBlinkCursor: false);
        TextByLetters.resultChars = [.. LoadResult((result as TaskMemorizeKeyVerseResult)?.text ?? "")];
        OnCreateVerseLetters();
        TextByLetters.PreProcessingLetterObjects();
        OnLettersHidden();
        TextByLetters.SubscribeDoRunTask(() => base.RunTask(true));
        SetTask();
    }

    /// <summary>The widget's rounded card takes the place of the area's plain ground.</summary>
    void CreateVerse(Task.Area area)
    {
        var work = area.oArea!;
        work.LocalPosition = work.LocalPosition.WithZ(VerseDepth);
        work.Get<Sprite>()?.Enabled = false;
        var blank = area.itemsBgColor == Color.Clear ? ColorUtils.quendrixColors[QuendrixColors.WhiteTransp]
            : area.itemsBgColor.WithAlpha(BlankAlpha);
        verseColors = new(area.itemsBgColor, blank, area.selectedItemsBgColor, area.itemsFontColor, area.selectedItemsFontColor,
            area.areaImage ? Color.Clear : area.bgColor);

        // The reference stands on a line of its own.
        string verse = task.verse.StartsWith('[') ? task.verse.Replace("] ", "]\n") : task.verse;
        var size = new Vec2(Math.Min(area.rect.Width, WidestVerse), area.rect.Height);
        TextByLetters = TextByLetters.CreateInstance(work, verse, isScrollable: true, size, new(padding, padding), verseColors,
            task.missingLetters, task.remainingLetters, task.view);
        TextByLetters.scrollsBelowScale = SmallestTile;
    }

    /// <summary>The widget starts the framework's run when its opening animation allows input.</summary>
    public override void RunTask(bool isNavigationEnable) => animationSequence ??= StartSequence(TextByLetters.AnimLettersToColor());

    /// <summary>A stored verse that is complete solves the task, whatever status was stored with it.</summary>
    protected override void RunAnimOnStart()
    {
        if (IsSolved && currStatus != TaskResult.Status.Done) NotifyOnNewAnswerGiven(true);
        else base.RunAnimOnStart();
    }

    protected override void OnFrame()
    {
        if (!InitBaseTaskUpdate()) return;
        TextByLetters.UpdateThis();
        UpdateThis();
    }

    public override void SetPause(bool value)
    {
        if (!this) return;
        base.SetPause(value);
        if (!isTaskSet) return;
        TextByLetters.SetPause(value);
        if (value) OnInterruptHelper();
    }

    public override void SaveResult()
    {
        if (IsLoaded) SaveCurrentResult(CreateResult());
    }

    protected static ItemAnim ItemOf(SceneObject letter) => letter.Get<ItemAnim>()!;
}
