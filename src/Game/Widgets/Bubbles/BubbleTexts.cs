namespace Quendrix;

/// <summary>A large bubble for the whole screen. Parts: its own picture, "questText", "answerText".</summary>
public class BubbleTexts : SpriteBubble
{
    const float Smaller = 0.8f;

    float questionFont, answerFont;

    /// <param name="bScale">The texts are a fifth smaller.</param>
    /// <returns>Its height.</returns>
    public float SetTexts(string sQuestText, string sAnswerText, bool bScale)
    {
        IQenText question = Text("questText"), answer = Text("answerText");
        if (questionFont == 0) (questionFont, answerFont) = (question.fontSize, answer.fontSize);
        if (sAnswerText is ['\n', .. var rest]) sAnswerText = rest;
        float upper = Fill(question, questionFont, sQuestText), lower = 1.18f * Fill(answer, answerFont, sAnswerText);
        float y = question.gameObj.LocalPosition.Y;
        if (lower > 0) answer.gameObj.LocalPosition = answer.gameObj.LocalPosition.WithY(y - upper - Math.Abs(y) / 2);
        var body = Object.Get<Sprite>()!;
        float height = upper + lower + ScreenHeight / 3.5f + (lower > 0 ? ScreenHeight / 15 : 0);
        body.Size = body.Size.WithY(height / body.Scale.Y);
        return height;

        float Fill(IQenText text, float font, string value)
        {
            text.FontSize(bScale ? font * Smaller : font);
            text.text = value;
            return value == "" ? 0 : text.renderedHeight;
        }
    }
}
