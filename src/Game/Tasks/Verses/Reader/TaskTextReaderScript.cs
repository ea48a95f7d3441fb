/*
 * Loads a reading task step by step and then runs it frame by frame. OnFirstFrame fetches areas,
 * pictures and figures in nested callbacks, and only the last one calls CreateTextViewer, which
 * restores stored marks and prepares the voice. From then on OnFrame follows the voice, checks
 * whether the end is reached and updates the viewer. Marks are read from the viewer, or from
 * hiddenMarks while the voice half of the class has them cleared away.
 */
using Quendrix.Models.Tasks;
using static Quendrix.Models.Results.TaskResult;

namespace Quendrix.TaskScripts;

/// <summary>A long text with pictures, to read, to mark and to listen to. It is done at its end, or at that of its voice-over.</summary>
public sealed partial class TaskTextReaderScript : TaskScript
{
    TaskFillBlanks task = null!;
    TextViewer textViewer = null!;

    /// <summary>The reader's marks while they are hidden; null while the viewer shows them.</summary>
    List<string?>? hiddenMarks;

    /// <summary>
    /// The side margins grow faster than the aspect: at safeAspect 1 they take 16 paddings
    /// together, at 2 about 74, since 2 to the power 2.2 is about 4.6.
    /// </summary>
    static float ContentWidth => ScreenWidth - 16 * padding * MathF.Pow(safeAspect, 2.2f);

    static float ContentBottomExtend => 4 * padding;

    bool HasVoiceover => currentTask is { voiceoverAudioPath: not "" };

    public override bool HasDemonstration => HasVoiceover;

    protected override void OnFirstFrame()
    {
        if (InitCurrentTask() is not TaskFillBlanks model) return;
        task = model;
        if (string.IsNullOrWhiteSpace(task.text))
        {
            Quit("There is no text to read.");
            return;
        }
        task.hintsProp.Clear();
        (task.isAnswersItemAlwaysCorrect, task.autoHandHintOffForLevel) = (true, 0);
        updateForceIfDone = true;
        LoadTaskAreas(areas => LoadPictures(task.fbImages.Select(image => image.imagePath), pictures =>
            LoadFigures(figures => CreateTextViewer(Array.Find(areas, area => area.name == "work") ?? new(), [.. Show(pictures), .. figures]))));
    }

    /// <summary>
    /// Pictures are paired with their records by position, and those that are null are left out.
    /// They only shrink, never grow: with 800 of width and a screen 900 high, one of 1000 x 600
    /// gets the factor min(1, 0.8, 0.5) and becomes 500 x 300.
    /// </summary>
    IEnumerable<SceneObject> Show(Picture?[] pictures) =>
        from pair in task.fbImages.Zip(pictures)
        where pair.Second is not null
        let picture = task.lesson.SizeOf(pair.Second)
        let size = picture * Math.Min(1, Math.Min(ContentWidth / picture.X, ScreenHeight / 3 / picture.Y))
        select QenSprite.CreateSpriteFromTexture(pair.First.key, Object, size, pair.Second, isCollider2d: true).Object;

    /// <summary>The text is shown without figures that can't be had.</summary>
    void LoadFigures(Action<SceneObject[]> then)
    {
        if (task.prSkels is [])
        {
            then([]);
            return;
        }
        var deliver = WhenLoaded(then);
        Object.Add<SkelTask>().LoadSkelSkeletons(task.prSkels, null, null, Vec2.One, (figures, _) =>
        {
            // Names are given before the nulls are dropped, as dropping them first would shift the
            // pairs. The key has to match the one in the figures string of CreateTextViewer.
            foreach (var (figure, record) in (figures ?? []).Zip(task.prSkels)) figure?.Name = record.key;
            deliver([.. (figures ?? []).OfType<SceneObject>()]);
        });
    }

    void CreateTextViewer(Task.Area area, SceneObject[] items)
    {
        // The text ends above the buttons, where the bar has no ground of its own.
        float footer = NaviBarHeight + (HasVoiceover ? VoiceButtonSide + 2 * padding : padding / 2);
        var flags = TextViewer.Flag.ConvertToSuperscript | TextViewer.Flag.SelectVerses
            | (Settings.Language == "zh" ? 0 : TextViewer.Flag.WithSpaces);
        string figures = "skel" + string.Concat(task.prSkels.Select(skel => $"\n{skel.key};{skel.animationOnIdle};{skel.animationOnTap}"));
        // Raising the centre by half the footer keeps the top edge in place: with a height of 900
        // and a footer of 100 the view spans -350 to 450.
        textViewer = TextViewer.Create(Object, new(0, footer / 2), new(ScreenWidth, ScreenHeight - footer), task.text, ContentWidth, items,
            new(0, ContentBottomExtend), flags, task.fontSizeMultiplyer, area.bgColor, Solid(area.fontColor), createColliders: true, figures);
        textViewer.SliderConstraints = new(footer - ScreenHeight + padding, -padding);
        textViewer.MarkColor = Solid(area.itemsBgColor);
        timestampsHighlightColor = Solid(area.selectedItemsBgColor).Or(timestampsHighlightColor);

        if (result is TaskFillBlanksResult stored)
        {
            ShowMarks(stored.fills);
            // An unfinished task with a voice-over gets its marks back but not its scroll
            // position.
            if (stored.status == Status.Done || !HasVoiceover) textViewer.SetScrollPos = stored.scrollPos;
        }
        if (HasVoiceover) PrepareVoice();
        SetTask();

        // Clear stays as it is, because full alpha would turn it into a visible colour.
        static Color Solid(Color color) => color == Color.Clear ? color : color.WithAlpha(1);
    }

    public override void RunTask(bool isNavigationEnable)
    {
        isShowDonePanelOnDone = bShowStarScoreOnExit = false;
        base.RunTask(isNavigationEnable: true);
    }

    protected override void OnFrame()
    {
        if (!InitBaseTaskUpdate(isInitOnDone: true)) return;
        if (HasVoiceover) FollowVoice();
        // The limit lies ContentBottomExtend short of the full scroll range, so the empty space
        // below need not be scrolled through. For a text that fits the view it is zero or less, so
        // position 0 already meets it.
        if (textViewer.ScrollPosition >= textViewer.ContenSize.Y - textViewer.ViewSize.Y - ContentBottomExtend) SetDone();
        textViewer.UpdateTextViewer();
    }

    void SetDone()
    {
        // OnFrame calls this on every frame spent at the end, so repeats must do nothing.
        if (currStatus == Status.Done) return;
        currStatus = Status.Done;
        if (!HasVoiceover) frwButtonTScript?.SetCircleTimer(0);
    }

    /// <summary>
    /// Returning hiddenMarks first lets a save during listening store the reader's marks instead of
    /// the lit trail. Paragraphs without marks give null and drop out in OfType.
    /// </summary>
    List<string?> Marks => hiddenMarks ?? [.. textViewer.ParagraphsList.Where(paragraph => paragraph.HasWords)
        .Select(paragraph => ReadingMarks.Write(paragraph.id, [.. paragraph.words.Select(word => word.selected)])).OfType<string>()];

    void ShowMarks(IEnumerable<string?> fills)
    {
        // The stored number is used as a position in ParagraphsList, while Marks writes the
        // paragraph's id, so the two must agree. Numbers past the end are skipped.
        foreach (var (paragraph, first, last) in fills.SelectMany(ReadingMarks.Read))
            if (textViewer.ParagraphsList.ElementAtOrDefault(paragraph) is { } marked) textViewer.SelectWords(marked, first, last, tmp: false);
    }

    public override void SaveResult()
    {
        if (IsLoaded) SaveCurrentResult(new TaskFillBlanksResult(task.taskId) { fills = Marks, scrollPos = textViewer.ScrollPosition });
    }
}
