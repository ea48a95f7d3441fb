/*
 * Opens the task as a sequence that runs over many frames. It waits until the verse has stopped
 * scrolling, selects the first open letter, tells the listener, and then sends copies of the asked
 * letters to their keys while their tiles go empty. Typing may already go on during the flights,
 * so each tile is checked when its turn comes.
 */
namespace Quendrix;

public partial class TextByLetters
{
    const float FlightSeconds = 0.6f, FlightPosZ = -80;

    bool _pause;

    /// <summary>While paused, no further letter starts to fly.</summary>
    public void SetPause(bool value) => _pause = value;

    /// <summary>Shows where the first letter goes, and lets the letters that are asked fly to their keys.</summary>
    public IEnumerator<Wait> AnimLettersToColor()
    {
        yield return Wait.Frame;
        yield return Wait.Seconds(0.05f);
        // First the verse shows that it scrolls.
        while (scroller is { isAnimating: true }) yield return Wait.Frame;
        isAnimationRun = false;
        var flying = new SceneObject("LettersAnimated", Object);
        ShowFirstLetter();
        yield return Wait.Frame;
        DoRunTask?.Invoke();

        // Only indexes are shuffled; the tiles must keep reading order, by which the cursor moves.
        int[] order = [.. Enumerable.Range(0, verseLettersObjs.Length)];
        TaskUtils.ShuffleArray(order);
        foreach (int i in order)
        {
            var tile = verseLettersObjs[i];
            if (!Flies(tile)) continue;
            while (_pause) yield return Wait.Frame;
            FlyToKey(tile, flying);
            // One letter leaves per frame, so flights of 0.6 seconds overlap.
            yield return Wait.Frame;
        }
    }

    void ShowFirstLetter()
    {
        // A letter that is already selected is kept.
        if (currentLetterIndex < 0)
            currentLetterIndex = Array.FindIndex(verseLettersObjs, tile => IsReal(tile) && SpriteOf(tile).Color == verseBlankColor);
        if (currentLetterIndex >= 0)
        {
            selLtrObj = verseLettersObjs[currentLetterIndex];
            if (isViewDefault && SpriteOf(selLtrObj).Color == verseBlankColor) SetLetterBgColor(selLtrObj);
        }
        // Also called when no blank tile was found, then with -1.
        OnCurrLetterIdx?.Invoke(currentLetterIndex, id);
    }

    /// <summary>False for a tile that the child has filled in meanwhile.</summary>
    static bool Flies(SceneObject tile) => ItemOf(tile) is { tag2: "1", isPunctuation: false, isMarked: false } item
        && !TextUtils.IsDashMark(item.text[0]) && tile.Get<MKVLetterScript>() is not { chosen: true };

    void FlyToKey(SceneObject tile, SceneObject parent)
    {
        var item = ItemOf(tile);
        // Flies asks for "1", so the tile cannot fly again.
        item.tag2 = "";
        var text = TextOf(tile);
        // The copy does not hang under the tile, so the tile's scale is worked in here: font size
        // 40 at scale 0.5 gives 20.
        float size = text.fontSize * tile.LocalScale.X;
        if (isViewDefault) SetCharacterVisible(tile, false);
        else OnSetCharacterVisible?.Invoke(tile, false, "", Color.Clear);

        var letter = UTextCreate.CreateUiTextGO(parent, "newCharFly", isCanvas: false);
        letter.Init(new(size, size), size, verseHighlightedTextColor.Or(ColorUtils.quendrixColors[QuendrixColors.Black]),
            item.text, pivot: new(0.5f, 0.5f));
        letter.horizontalOverflow = HorizontalWrapMode.Overflow;
        letter.gameObj.Position = tile.Position + new Vec3(0, 0, FlightPosZ);
        // The letter stays bright on most of its way.
        letter.gameObj.Get<Visual>()!.FadeTo(0, FlightSeconds).Ease(Ease.InCubic);
        // Zero means that no key was found; the letter then fades where it stands.
        var target = item.targetPosition == Vec3.Zero ? letter.gameObj.Position : item.targetPosition;
        // Move and fade last equally long, so the copy is destroyed once it is invisible.
        letter.gameObj.MoveTo(target, FlightSeconds).Then(letter.gameObj.Destroy);
    }
}
