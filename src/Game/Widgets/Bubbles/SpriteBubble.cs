namespace Quendrix;

/// <summary>
/// A question and an answer on a stretched picture, both shrunk together until they fit. The object is built by others;
/// its parts are known by their names.
/// </summary>
public abstract class SpriteBubble : QuendrixController
{
    const float Shrinking = 0.99f, SmallestScale = 0.1f;

    /// <summary>The title's size relative to the normal font size.</summary>
    protected const float TitleScale = 0.7f;

    /// <summary>How large the texts are at first, as they were made.</summary>
    float titleFont, answerFont;

    protected IQenText Text(string name) => Object.Find(name)!.GetBelow<IQenText>()!;

    /// <param name="width">Of the lines; 0 keeps that of the texts.</param>
    /// <param name="bubbleHeight">How high the bubble is around texts of these heights.</param>
    /// <param name="largestScale">Of the texts as they were made.</param>
    /// <returns>The heights of title and answer.</returns>
    protected (float Title, float Answer) FitTexts(IQenText title, string titleText, IQenText answer,
        string answerText, float width, float mostHeight, Func<float, float, float> bubbleHeight, float largestScale = 1)
    {
        if (titleFont == 0) (titleFont, answerFont) = (title.fontSize, answer.fontSize);
        if (answerText is ['\n', .. var rest]) answerText = rest;
        title.text = titleText;
        answer.text = answerText;
        for (float scale = largestScale; ; scale *= Shrinking)
        {
            float upper = HeightAt(title, titleFont * scale), lower = HeightAt(answer, answerFont * scale);
            if (scale < SmallestScale || bubbleHeight(upper, lower) <= mostHeight) return (upper, lower);
        }

        float HeightAt(IQenText text, float size)
        {
            text.FontSize(size);
            if (width > 0) text.TextContainerSize = new(width, text.TextContainerSize.Y);
            return text.text == "" ? 0 : text.renderedHeight;
        }
    }

    /// <summary>Positions the title and the answer below it.</summary>
    protected static void Place(IQenText title, IQenText answer, float top, float titleHeight)
    {
        Put(title, top);
        Put(answer, top - titleHeight);

        static void Put(IQenText text, float y) => text.gameObj.LocalPosition = text.gameObj.LocalPosition.WithY(y);
    }
}
