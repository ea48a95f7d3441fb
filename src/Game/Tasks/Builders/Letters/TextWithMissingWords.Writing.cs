/*
 * Fills the boxes of a found word, at once for a stored result or letter by letter in a sequence.
 * Both ways go through Write, which also tags the box, and the scrolling code reads that tag to
 * skip found words. A word and letter index means the same place in boxes and in letters.
 */
namespace Quendrix;

public partial class TextWithMissingWords
{
    const string FoundTag = "item";
    const float StepSeconds = 0.14f;

    Action? OnStartType, OnEndType;

    public void SubscribOnStartTypeEffect(Action? callback) => OnStartType = callback;

    /// <summary>
    /// Null keeps the callback set before, whereas for the start effect it clears it.
    /// </summary>
    public void SubscribOnEndTypeEffect(Action? callback) => OnEndType = callback ?? OnEndType;

    /// <summary>Fills in the blank of a word that was found.</summary>
    /// <param name="isLoadingResult">The word comes from a stored result, and appears without an animation.</param>
    public void SetWordDescriptions(int inxW, bool isLoadingResult)
    {
        if (inxW < 0 || inxW >= boxes.Length) return;
        ScrollTo(boxes[inxW]);
        if (!isLoadingResult) StartSequence(RunTypeLettersEffect(inxW));
        else for (int i = 0; i < boxes[inxW].Length; i++) Write(inxW, i);
    }

    /// <summary>
    /// The first box stands for the word, so an animated word counts as found once its first letter
    /// is written.
    /// </summary>
    static bool IsFound(SceneObject[] word) => word[0].Tag == FoundTag;

    IQenText Write(int word, int letter)
    {
        var box = boxes[word][letter];
        box.Tag = FoundTag;
        var text = TextOf(box);
        text.text = letters[word][letter];
        text.color = foundLetter;
        return text;
    }

    /// <summary>Letter by letter, each of which leaps up.</summary>
    IEnumerator<Wait> RunTypeLettersEffect(int word)
    {
        OnStartType?.Invoke();
        // Hides dashes or letters already shown until Write sets an opaque colour.
        foreach (var box in boxes[word]) TextOf(box).color = openLetter.WithAlpha(0);
        yield return Wait.Seconds(StepSeconds);
        for (int i = 0; i < boxes[word].Length; i++)
        {
            var text = Write(word, i);
            // The resting scale: a font size of 30 leaps to 1 and settles at 0.5.
            float scale = text.fontSize / 60;
            text.transf.ScaleTo(2 * scale, StepSeconds);
            yield return Wait.Seconds(StepSeconds);
            text.transf.ScaleTo(scale, StepSeconds);
            yield return Wait.Seconds(StepSeconds);
        }
        yield return Wait.Seconds(StepSeconds);
        OnEndType?.Invoke();
    }

    static IQenText TextOf(SceneObject box) => box.GetBelow<IQenText>(inactiveToo: true)!;
}
