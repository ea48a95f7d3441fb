namespace Quendrix;

public partial class TextByLetters
{
    const float SecondsBefore = 2, SecondsPerLetter = 0.6f;

    /// <summary>Automatic completion never begins before this letter of the verse.</summary>
    const int LettersAlone = 13;

    Sequence? autoMarkWordSequence;

    public bool isAutoMarkWordInProgress => autoMarkWordSequence is { IsRunning: true };

    /// <summary>After a pause the rest comes by itself, up to the next punctuation mark or until a key is touched.</summary>
    void CompleteWord()
    {
        if (!isAutoMarkWordInProgress && currentLetterIndex >= LettersAlone) autoMarkWordSequence = StartSequence(AutoMarkWord(currentLetterIndex));
    }

    void StopCompletion()
    {
        autoMarkWordSequence?.Stop();
        autoMarkWordSequence = null;
    }

    IEnumerator<Wait> AutoMarkWord(int first)
    {
        yield return Wait.Seconds(SecondsBefore);
        for (int i = first; i < verseLettersObjs.Length && currentLetterIndex >= 0; i++)
        {
            var item = ItemOf(verseLettersObjs[i]);
            if (item.isPunctuation) break;
            if (item.isMarked || !IsReal(item.Object)) continue;
            yield return Wait.Seconds(SecondsPerLetter);
            OnSetLetterEffect?.Invoke(item.text[0]);
            ChooseLetter(i);
            setLetter(item.text);
        }
    }
}
