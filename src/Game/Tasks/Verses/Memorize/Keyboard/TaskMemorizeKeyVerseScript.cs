/*
 * Lets the child type the missing letters of a verse on coloured keys and keeps the reward.
 * SetColoredButtonArea builds panel, strip and keyboard; OnCreateVerseLetters needs that keyboard
 * when it subscribes to TextByLetters, which holds the verse and its cursor. A key goes through
 * OnKey to TextByLetters, which reports back to OnSetLetterSuccess for the points and to
 * OnCheckAllCorrect for progress, payment and saving. The running reward lives in KeyScore, and
 * the strip only shows it.
 */
namespace Quendrix.TaskScripts;

/// <summary>The child types the verse on coloured keys. Each colour is worth points, which are paid when the verse is complete.</summary>
public sealed class TaskMemorizeKeyVerseScript : TaskMemorizeBaseScript
{
    const string HandScript = "move1(1.0);down(0.5);upreal(0.5);move3(0.5);upfake(0.1);";
    const float WidestKeyboard = 760, PanelDepth = -1, StripDepth = -1.1f;

    readonly KeyScore score = new();
    CustomKeyboard customKeyboard = null!;
    KeyScoreStrip strip = null!;

    /// <summary>The key whose letter is being entered; null for a letter that the verse fills in by itself.</summary>
    SceneObject? selColorObj;

    /// <summary>
    /// The number of asked letters, taken at loading. Given letters are counted from it: 20 asked
    /// and 5 still open make 15.
    /// </summary>
    int notSetLetterDefCount;
    /// <summary>The word that held the cursor after the last letter: progress is stored once a word.</summary>
    int savedWord;
    /// <summary>
    /// taskDone follows the latest check; isOdd changes with each showing of the hand.
    /// </summary>
    bool taskDone, isOdd;

    protected override bool IsSolved => taskDone;

    protected override SceneObject[] SetColoredButtonArea(SceneObject parentArea)
    {
        string letters = KeyLetters.Choose(TextByLetters.GetAskedLetters(), TextByLetters.VerseFormattedStr, task.addRandomLetter);
        if (letters == "") return [];
        var area = TaskUtils.GetAreaSize(parentArea);
        float width = Math.Min(area.X, WidestKeyboard), stripRoom = KeyScoreStrip.Height + padding;
        CreatePanel(parentArea, new(width, area.Y));
        // Without a stored lesson result the best is 0, so any reward above zero is a record.
        strip = KeyScoreStrip.Create(parentArea, width - 2 * padding, new(0, area.Y / 2 - padding - KeyScoreStrip.Height / 2, StripDepth),
            LessonResult.currentLessonResult?.GetTaskBestResult(task.taskId) ?? 0);

        customKeyboard = CustomKeyboard.CreateInstance(parentArea, CustomKeyboard.KeybType.ColoredCircle, letters,
            boxColliderSize: new(width - padding, area.Y - stripRoom), btnsPadding: new(padding / 2, padding / 2));
        // The keys lie below the strip: in an area 400 high with 52 for the strip, they get 348
        // and sit 26 lower.
        customKeyboard.Object.LocalPosition = new(0, -stripRoom / 2, PanelDepth);
        customKeyboard.UpdateRowColumn = true;
        customKeyboard.SupscribeOnInputEvents(TextByLetters.OnMouseDownBtn, TextByLetters.OnMouseUpBackSpBtn, OnKey);
        return customKeyboard.GetButtonsObjs();
    }

    /// <summary>The panel reaches from the area's top to below the screen.</summary>
    static void CreatePanel(SceneObject area, Vec2 size)
    {
        // From the area's top edge down to the screen's bottom edge, and four paddings more.
        float height = area.Position.Y + (size.Y + ScreenHeight) / 2 + 4 * padding;
        var panel = UiSprites.CreateRounded("KeybPanel", area, "panelBorder", size.WithY(height), Color.White, corner: 40);
        // Keeps the top edge in place: 600 high in an area of 400, the centre moves down by 100.
        panel.Object.LocalPosition = new(0, (size.Y - height) / 2, PanelDepth);
    }

    protected override void OnCreateVerseLetters()
    {
        TextByLetters.SubscribeOnSetLetter(OnSetLetterSuccess);
        TextByLetters.SubscribeOnCheckAllCorrect(OnCheckAllCorrect);
        TextByLetters.SubscribeOnSetLetterEffect(customKeyboard.BurstLetterColor);
    }

    /// <summary>
    /// The helping hand may not start while the keyboard reports that it is busy with the pointer.
    /// </summary>
    protected override void UpdateThis() => isCanAnimHelper = !customKeyboard.UpdateThis(posMouse);

    void OnKey(string letter, int key)
    {
        // Set just for the call below, so that OnSetLetterSuccess knows which key to pay for.
        selColorObj = coloredLettersObjs[key];
        TextByLetters.OnMouseUpButton(letter, key);
        selColorObj = null;
    }

    void OnSetLetterSuccess(bool isRight)
    {
        if (isRight) StopHintHelper();
        // A letter that came without a key earns and costs nothing.
        if (!selColorObj) return;
        var key = ItemOf(selColorObj);
        // Read before the score changes, since the strip counts from the old reward to the new
        // one.
        int from = score.Diamonds;
        string text = isRight ? score.Right(key.itemScore + 1) : score.Wrong();
        // A wrong letter at zero diamonds has nothing to lose, so nothing is shown.
        if (text == "") return;
        // Sounds after a letter that builds a run. A tripled letter can start the next one: 5
        // points become 15, which is above the limit of 11.
        if (score.IsRunning) soundControl?.PlayNewAudioOnce(soundControl.bonusEarned);
        strip.ShowItemScore(text, selColorObj, isRight ? key.itemColor : ColorUtils.Ink);
        strip.ShowReward(from, score.Diamonds);
    }

    void OnCheckAllCorrect(bool isAllCorrect, bool isLoad, int notSelectedCount)
    {
        // Must come first, as the counts below are taken from it.
        if (isLoad) task.AnswerStarsCount = notSetLetterDefCount = TextByLetters.AskedCount;
        SelectedAnswCount = notSetLetterDefCount - notSelectedCount;
        taskDone = isAllCorrect;
        if (isLoad && !isAllCorrect && result is TaskMemorizeKeyVerseResult stored)
        {
            // The letters already given limit the reward: 15 letters allow at most 15 * 3 * 12 =
            // 540.
            score.Restore(stored.runningReward, notSetLetterDefCount - notSelectedCount);
            strip.SetReward(score.Diamonds);
        }
        // Pays only when the child completes the verse now; loading a finished one must not pay
        // again.
        if (isAllCorrect && !isLoad)
        {
            TextByLetters.AddScore(score.Diamonds, isFlyShow: false, Vec3.Zero);
            strip.ShowRecord(score.Diamonds);
        }
        // A loaded verse without any given letter is not reported as an answer.
        if (SelectedAnswCount > 0 || !isLoad) NotifyOnNewAnswerGiven(isAllCorrect, isLoad);
        // The word under the cursor, or -1 when there is no cursor.
        int word = TextByLetters.selLtrObj ? ItemOf(TextByLetters.selLtrObj).idMark : -1;
        // Loading only notes the word. After that, progress is stored when the cursor has changed
        // to another word, not at each letter.
        if (!isLoad && word != savedWord) SaveProgress();
        savedWord = word;
    }

    /// <summary>
    /// The reward goes into one of two fields: runningReward while letters are open, to be restored
    /// later, and currentBestResult once the verse is done.
    /// </summary>
    protected override TaskMemorizeKeyVerseResult CreateResult() => new(task.taskId)
    {
        text = TextByLetters.CreateResultStr(),
        currentBestResult = taskDone ? score.Diamonds : 0,
        runningReward = taskDone ? 0 : score.Diamonds,
    };

    protected override void OnInterruptHelper() => customKeyboard.InterruptHelper();

    /// <summary>The hand takes the first and the last key with the next letter in turns.</summary>
    public override bool AnimHelper()
    {
        if (!base.AnimHelper()) return false;
        // Empty without a cursor; the test below then matches no key and never reads wanted[0].
        string wanted = TextByLetters.selLtrObj ? ItemOf(TextByLetters.selLtrObj).text : "";
        var keys = coloredLettersObjs.Where(key => wanted != "" && TextByLetters.IsSame(ItemOf(key).text[0], wanted[0]));
        var key = isOdd ? keys.FirstOrDefault() : keys.LastOrDefault();
        // Changes even when no key was found. With a single matching key, both turns show the same
        // one.
        isOdd = !isOdd;
        if (key is null) HandHelper.AnimHelperStop();
        else
        {
            float height = key.Get<Sprite>()!.ShownSize.Y * customKeyboard.scaleColoredButton;
            HandHelper.Instance.AnimHelper(key.Position, Vec3.Zero, key.Position - new Vec3(0, 0.7f * height), HandScript);
        }
        // The turn counts as handled even if the hand was stopped for want of a key.
        return true;
    }
}
