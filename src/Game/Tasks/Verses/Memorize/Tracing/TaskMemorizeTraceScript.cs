namespace Quendrix.TaskScripts;

/// <summary>
/// The base of the views in which the child traces the verse word by word on a grid of letters. A word counts as found when the
/// finger lifts, so the result is complete at any frame; its letters reach the verse afterwards.
/// </summary>
public abstract partial class TaskMemorizeTraceScript : TaskMemorizeBaseScript
{
    /// <summary>Words take the first colours of the palette in turn; the last one is for cells at rest.</summary>
    protected const int WordColors = 7;

    const float BlankWhiteness = 0.6f;

    /// <summary>The light tones of the palette's bubbles, for the tiles of the verse.</summary>
    static readonly Color[] tileColors = [.. "F79C8E F4A3C6 FFB884 FFDC69 A8D88A CDBEF2 A9E1F5".Split(' ').Select(hex => Color.Parse(hex))];
    static readonly Color givenColor = ColorUtils.CreamShade;

    protected VerseWords words = null!;

    /// <summary>The words that are found and not yet written into the verse, oldest first.</summary>
    readonly Queue<(int Word, int[] Cells)> groupCells = [];

    Sequence? EffectSetLetterCo;
    StarTrail starTrail = null!;

    protected bool IsWriting => EffectSetLetterCo is { IsRunning: true };
    protected override bool IsSolved => words.IsSolved;

    /// <summary>Builds the cells, row by row.</summary>
    protected abstract SceneObject[] CreateGrid(SceneObject area, out int columns);

    /// <summary>The cells of the next word; none while it is not on the grid.</summary>
    protected abstract IReadOnlyList<int> NextPath { get; }

    /// <summary>Brings the letters of a found word from its cells into the verse, with <see cref="WriteLetter"/>.</summary>
    protected abstract IEnumerator<Wait> WriteWord(int word, int[] cells);

    /// <summary>All words that were found stand in the verse.</summary>
    protected virtual void OnWordsWritten() { }

    protected sealed override SceneObject[] SetColoredButtonArea(SceneObject parentArea)
    {
        // All words are asked, also where the verse has parentheses.
        (TextByLetters.missingLetters, TextByLetters.missingWords, TextByLetters.isClickable) = ("", [], false);
        words = new(TextByLetters.VerseFormattedStr);
        if (words.Words.Count == 0) return [];
        words.Read((result as TaskMemorizeKeyVerseResult)?.text ?? "");
        task.AnswerStarsCount = words.Words.Count;
        starTrail = StarTrail.Create(Object);
        LetterZoom.CreateGObj(Object);
        var cells = CreateGrid(parentArea, out int columns);
        trace = new(columns, IsOpen);
        return cells;
    }

    protected override string LoadResult(string stored) => base.LoadResult(words.Write());

    protected override void OnCreateVerseLetters()
    {
        TextByLetters.SubscribeOnMarkLetterAsCorrect((tile, _, _) => ItemOf(tile).isMarked = true);
        TextByLetters.SubscribeOnSetCharacterVisible(TextByLetters.SetCharacterVisible);
    }

    protected override void OnLettersHidden()
    {
        for (int i = 0; i < verseLettersObjs.Length; i++)
        {
            int word = words.WordOf(i);
            SpriteOf(i).Color = word < 0 ? givenColor : word < words.Found ? FoundColor(word) : BlankColor(word);
        }
        foreach (int mark in words.Words.SelectMany(word => word.Marks)) ShowLetter(mark, true);
        SelectedAnswCount = words.Found;
        if (words.Found > 0) NotifyOnNewAnswerGiven(words.IsSolved, isResultLoading: true);
    }

    protected override void RunAnimOnStart()
    {
        ShowNextWord();
        base.RunAnimOnStart();
    }

    protected override TaskMemorizeKeyVerseResult CreateResult() => new(task.taskId) { text = words.Write() };

    protected virtual Color FoundColor(int word) => tileColors[word % WordColors];
    protected virtual Color BlankColor(int word) => Color.Lerp(FoundColor(word), Color.White, BlankWhiteness);

    protected virtual void ShowNextWord()
    {
        if (words.Next is { } next) TextByLetters.ScrollToLetterVerse(verseLettersObjs[next.Tiles[0]]);
    }

    /// <summary>The next word was traced on these cells.</summary>
    protected void AcceptWord(int[] cells)
    {
        starTrail.Stop();
        StopHintHelper();
        groupCells.Enqueue((words.Found++, cells));
        if (!IsWriting) EffectSetLetterCo = StartSequence(EffectSetLetter());
        SelectedAnswCount = words.Found;
        NotifyOnNewAnswerGiven(words.IsSolved);
        SaveProgress();
    }

    protected void RefuseWord()
    {
        soundControl?.PlayNewAudioOnce(soundControl.failureClip);
        FlyStarsToPath();
    }

    IEnumerator<Wait> EffectSetLetter()
    {
        isAnswerAnimationPlaying = true;
        while (groupCells.TryDequeue(out var found))
        {
            var word = words.Words[found.Word];
            TextByLetters.ScrollToLetterVerse(verseLettersObjs[word.Tiles[0]]);
            yield return Wait.For(WriteWord(found.Word, found.Cells));
            foreach (int mark in word.Marks) TextByLetters.FadeColor(SpriteOf(mark), FoundColor(found.Word));
        }
        OnWordsWritten();
        ShowNextWord();
        isAnswerAnimationPlaying = false;
    }

    protected void WriteLetter(int tile)
    {
        ItemOf(verseLettersObjs[tile]).isMarked = true;
        ShowLetter(tile, true);
        TextByLetters.FadeColor(SpriteOf(tile), FoundColor(words.WordOf(tile)));
        verseLettersObjs[tile].PunchScale(0.3f * verseLettersObjs[tile].LocalScale, 0.4f, elasticity: 0.4f);
    }

    protected void ShowLetter(int tile, bool isShown) =>
        TextByLetters.SetCharacterVisible(verseLettersObjs[tile], isShown, ItemOf(verseLettersObjs[tile]).text);

    protected Sprite SpriteOf(int tile) => verseLettersObjs[tile].Get<Sprite>()!;

    Vec3[] GetHelperPoints() => [.. LetterTrace.Corners(NextPath).Select(cell => coloredLettersObjs[cell].Position)];

    void FlyStarsToPath() => starTrail.Fly(GetHelperPoints());

    public override void ShowFirstHelpEffect(float delay)
    {
        if (this && isTaskSet) FlyStarsToPath();
    }

    public override bool AnimHelper()
    {
        if (!base.AnimHelper()) return false;
        var points = GetHelperPoints();
        if (points is []) HandHelper.AnimHelperStop();
        else HandHelper.Instance.AnimHelperPath(points);
        return points is not [];
    }
}
