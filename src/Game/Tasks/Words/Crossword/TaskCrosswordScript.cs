using Quendrix.Models.Tasks;

namespace Quendrix.TaskScripts;

/// <summary>
/// The crossword: a tap selects a word and brings its clue and the keyboard, and letters go into it cell by cell. The rules are
/// in <see cref="Crossword"/>. This file builds the screen and stores the result.
/// </summary>
public sealed partial class TaskCrosswordScript : TaskScript
{
    const float TitleDepth = -100, KeyboardShare = 0.22f, WidestKeyboard = 760;

    static readonly Color customKeybBgColor = ColorUtils.Cream;

    TaskCrossword task = null!;
    Crossword crossword = null!;
    CrosswordBoard board = null!;
    CrosswordLayout layout = null!;
    CluePanel cluePanel = null!;

    /// <summary>Null when letters come from the real keyboard alone.</summary>
    CustomKeyboard? customKeyboard;

    bool isCustomKeyboard => task.keyboardType != CustomKeyboard.KeybType.None;
    bool isZoomMode => task.isZoomMode || !isCustomKeyboard;

    protected override void OnFirstFrame()
    {
        if (InitCurrentTask() is not TaskCrossword model) return;
        task = model;
        Main.SendEvent("TaskCrossword", new Dictionary<string, object> { ["CustomKeyboard"] = isCustomKeyboard });
        if (task.vcwData is []) Dbg.LogWarning("No vcwData found!");
        if (task.title == "") Dbg.LogWarning("No title text!");
        if (Crossword.Create(task.hcwData, task.vcwData) is not { } playable)
        {
            Quit("The words make no crossword.");
            return;
        }
        crossword = playable;
        LoadTaskAreas(SetAreas);
    }

    void SetAreas(Task.Area[] areasData)
    {
        if (Array.Find(areasData, area => area.name == "work") is not { oArea: { } workArea } work)
        {
            Quit("No work area.");
            return;
        }
        oHeaderArea?.LocalPosition = oHeaderArea.LocalPosition.WithZ(TitleDepth);
        var dock = new SceneObject("Dock", Object);
        float keyboardHeight = isCustomKeyboard ? CreateCustomKeybObj(dock) : 0;
        cluePanel = new(dock, work, LetterPrice, OpenSelectedLetterInWord);
        cluePanel.Object.LocalPosition = new(0, keyboardHeight + CluePanel.Height / 2, 0);
        layout = new(oHeaderArea, workArea, dock, keyboardHeight + CluePanel.Height);
        board = new(workArea, layout.BoardRoom, crossword, CrosswordColors.Of(work));
        LoadResult();
        board.ShowLetters();
        ShowSelection();
        SetTask();
    }

    /// <returns>Its height.</returns>
    float CreateCustomKeybObj(SceneObject dock)
    {
        string letters = string.Concat(crossword.Words.Select(word => word.Letters));
        float width = Math.Min(ScreenWidth - padding / 2, WidestKeyboard);
        var size = new Vec2(width, Math.Max(KeyboardShare * ScreenHeight, CustomKeyboard.HeightOfRows(letters, width)));
        // The lens of the keys goes below the keyboard's parent, and must not move with the dock.
        customKeyboard = CustomKeyboard.CreateInstanceWithNewLine(Object, task.keyboardType, letters,
            size, isFitExactly: true, btnsSpacing: new Vec2(0.25f, 0.4f) * padding, btnsPadding: new Vec2(0.01f, 0.01f) * padding,
            colorSprIdx: task.keybTextBgColorIndex);
        customKeyboard.ReportsTypedKeys = false;
        customKeyboard.SupscribeOnInputEvents(null, () => OnKey(Backspace), (letter, _) => OnKey(letter[0]));

        float height = size.Y + 1.5f * padding;
        customKeyboard.Object.SetParent(dock, keepWorld: false);
        customKeyboard.Object.LocalPosition = new(0, height / 2, 0);
        TaskUtils.CreateOverlay(dock, new(ScreenWidth, height + NaviBarHeight), customKeybBgColor, "subtitleBgd", isBoxCollider: true)
            .Object.LocalPosition = new(0, (height - NaviBarHeight) / 2, 1);
        return height;
    }

    void LoadResult()
    {
        if (result is not TaskCrosswordResult stored) return;
        crossword.Restore(stored);
        CheckAllCorrect(isLoad: true);
    }

    void CheckAllCorrect(bool isLoad)
    {
        bool isSolved = !crossword.OpenWords.Any();
        SelectedAnswCount = crossword.SolvedCount;
        NotifyOnNewAnswerGiven(isSolved, isLoad);
        if (!isSolved) return;
        foreach (var tile in board.Tiles) tile.ShowDone(isAtOnce: isLoad);
        wordsScaleReset();
    }

    public override void SaveResult()
    {
        if (IsLoaded) SaveCurrentResult(crossword.Save(task.taskId));
    }

    protected override void OnDestroyTask()
    {
        if (layout is { IsRaised: true } && !isCustomKeyboard) TouchScreenKeyb.Active = false;
    }
}
