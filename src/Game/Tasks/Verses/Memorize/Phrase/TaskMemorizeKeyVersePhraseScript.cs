namespace Quendrix.TaskScripts;

/// <summary>
/// The next three words of the verse lie among other letters on a grid of gems. A traced word flies into the verse, with a
/// diamond for each letter, and another word takes its room.
/// </summary>
public sealed partial class TaskMemorizeKeyVersePhraseScript : TaskMemorizeTraceScript
{
    const int Blinks = 4;
    const float BlinkSeconds = 0.1f, FlightSeconds = 1, FlightDepth = -350;

    static readonly Vec3 shakeAngles = new(35, 35, 90);
    static readonly Color currentWordColor = Color.Parse("FFC82E");

    Sequence? effectSequence;

    protected override IReadOnlyList<int> NextPath => grid.PathOf(words.Found);

    protected override TaskMemorizeKeyVerseResult CreateResult() => new(task.taskId) { text = words.Write(joinsSpaces: true) };

    protected override Color FoundColor(int word) => verseColors.verseHighlightedColor.Or(base.FoundColor(word));

    protected override Color BlankColor(int word) => verseColors.textPhIncorrectHex;

    protected override void ShowNextWord()
    {
        base.ShowNextWord();
        MarkCurrentItem(isDefColor: false);
    }

    void MarkCurrentItem(bool isDefColor)
    {
        foreach (int tile in words.Next?.Tiles ?? []) SpriteOf(tile).Color = isDefColor ? BlankColor(words.Found) : currentWordColor;
    }

    protected override void ShowTraced(int cell, bool isTraced) => FlashOf(coloredLettersObjs[cell]).Enabled = isTraced;

    protected override void CheckWord(int[] cells)
    {
        string traced = string.Concat(cells.Select(cell => ItemOf(coloredLettersObjs[cell]).text));
        effectSequence?.Stop();
        if (traced == words.Next!.Text)
        {
            MarkCurrentItem(isDefColor: false);
            grid.Remove(words.Found);
            SendLetters(cells, words.Next);
            AcceptWord(cells);
            return;
        }
        // A word of the verse whose turn has not come shakes.
        if (words.Words.Skip(words.Found).Any(word => word.Text == traced))
            foreach (int cell in cells) coloredLettersObjs[cell].ShakeRotation(shakeAngles, 1);
        if (!IsWriting) effectSequence = StartSequence(EffectBlinkColor());
        RefuseWord();
    }

    IEnumerator<Wait> EffectBlinkColor()
    {
        ShowNextWord();
        for (int i = 0; i < 2 * Blinks; i++)
        {
            yield return Wait.Seconds(BlinkSeconds);
            MarkCurrentItem(isDefColor: i % 2 == 0);
        }
    }

    /// <summary>Copies of the gems fly to the word's tiles, which may scroll meanwhile; the gems themselves are filled anew.</summary>
    void SendLetters(int[] cells, VerseWords.Word word)
    {
        foreach (var (cell, tile) in cells.Zip(word.Tiles))
        {
            SceneObject gem = coloredLettersObjs[cell], target = verseLettersObjs[tile], copy = gem.Clone(Object, "flyingLetter");
            copy.Get<BoxCollider>()!.Enabled = false;
            Vec3 from = copy.Position = gem.Position + new Vec3(0, 0, FlightDepth);
            copy.ScaleTo(0.7f * target.LocalScale.X, FlightSeconds);
            Tween.Value(() => 0, share => copy.Position = Vec3.Lerp(from, target.Position.WithZ(from.Z), share), 1, FlightSeconds)
                .Ease(Ease.InOutQuad).For(copy).Then(() =>
                {
                    WriteLetter(tile);
                    if (verseColors.verseHighlightedTextColor is var ink && ink != Color.Clear) target.GetBelow<IQenText>()!.color = ink;
                    copy.Destroy();
                });
            if (grid.IsFree(cell)) Refill(gem);
            TextByLetters.AddScore(1, isFlyShow: true, gem.Position);
        }
        AvoidRudeWords();
    }

    protected override IEnumerator<Wait> WriteWord(int word, int[] cells)
    {
        yield return Wait.Until(() => ItemOf(verseLettersObjs[words.Words[word].Tiles[^1]]).isMarked, atMost: 10);
        soundControl?.PlayNote();
    }

    protected override void OnWordsWritten() => FillWords();
}
