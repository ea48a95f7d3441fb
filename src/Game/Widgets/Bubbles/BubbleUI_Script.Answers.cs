/*
 * Turns the body into the first of a column of answer bubbles and clones it for the rest.
 * BubbleAnswersUpdate counts the bubbles it needs, finds a font size at which the column fits,
 * then stacks them downwards from the top of the given room. The title must exist, so BubbleInit
 * comes first. The list of bubbles outlives the call, and surplus ones are hidden for reuse.
 */
namespace Quendrix;

// Answers that a child gave, each in a bubble of its own, below each other; an empty one waits for the next.
public partial class BubbleUI_Script
{
    const float SmallestAnswerFont = 4;

    /// <summary>The first is the body itself.</summary>
    readonly List<Sprite> spriteBubbles = [];

    /// <summary>0: as large as the title.</summary>
    float answerFont;

    public void BubbleAnswersUpdate(string[]? answerTexts, Vec2 fitSize)
    {
        if (answerTexts is not { Length: > 0 } || title is null) return;
        if (spriteBubbles.Count == 0) spriteBubbles.Add(body);
        // Kept from the first call, because the fitting below shrinks the title itself; if it were
        // read again each time, the size could only fall.
        if (answerFont == 0) answerFont = GetFontSize();
        // Counting stops at the first blank, which still gets a bubble: "a", "b", "" gives 3, and
        // "a", "", "" gives 2.
        int count = 1 + answerTexts.SkipLast(1).TakeWhile(a => a != "").Count();
        while (spriteBubbles.Count < count) AddBubble();
        for (int i = 0; i < spriteBubbles.Count; i++) spriteBubbles[i].Object.Active = i < count;

        var texts = spriteBubbles.Take(count).Select(TextIn).ToArray();
        for (int i = 0; i < count; i++) texts[i].text = answerTexts[i];
        float size = answerFont;
        while (HeightAt(size) > fitSize.Y && size > SmallestAnswerFont) size--;

        float top = fitSize.Y / 2;
        for (int i = 0; i < count; i++)
        {
            var bubble = spriteBubbles[i];
            float height = BubbleHeight(texts[i]);
            bubble.Size = new(fitSize.X, height);
            bubble.Object.LocalPosition = new(bubble.Object.LocalPosition.X, top - height / 2, bubble.Object.LocalPosition.Z);
            top -= height + padding;
            texts[i].TextContainerSize = new(0.9f * fitSize.X, height);
        }

        float HeightAt(float size)
        {
            // Measuring also sets font and width, so the texts keep the last size tried, and
            // BubbleHeight reads their heights at that size.
            foreach (var text in texts) Measure(text, size, 0.9f * fitSize.X);
            return texts.Sum(BubbleHeight) + padding * (count - 1);
        }
    }

    static float BubbleHeight(IQenText text) => text.text == "" ? BlankHeight : text.preferredHeight + 2 * padding;

    void AddBubble()
    {
        var bubble = body.Object.Clone(body.Object.Parent, $"bubbleSprite_{spriteBubbles.Count}");
        bubble.SetAsFirstSibling();
        spriteBubbles.Add(bubble.Get<Sprite>()!);
    }

    static IQenText TextIn(Sprite bubble)
    {
        var text = bubble.Object.Find("titleText")!.Get<IQenText>()!;
        text.alignment = TextAlignment.MiddleCenter;
        text.gameObj.LocalPosition = new(0, 0, -1);
        return text;
    }

    /// <summary>Destroys the answer bubbles and the body; the caller destroys the rest.</summary>
    public void DestroySpriteBubbles()
    {
        // The body is in this list only once BubbleAnswersUpdate has put it there.
        foreach (var bubble in spriteBubbles) bubble.Object.Destroy();
        spriteBubbles.Clear();
    }
}
