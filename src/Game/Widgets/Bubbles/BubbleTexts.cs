namespace Quendrix;

/// <summary>
/// A large bubble for the whole screen, as high as its texts need. Parts: its own picture, "questText", "answerText".
/// Nothing in the game makes one.
/// </summary>
public class BubbleTexts : SpriteBubble
{
    const float Smaller = 0.8f;

    /// <param name="bScale">The texts are a fifth smaller.</param>
    /// <returns>Its height.</returns>
    public float SetTexts(string sQuestText, string sAnswerText, bool bScale)
    {
        IQenText question = Text("questText"), answer = Text("answerText");
        var (upper, lower) = FitTexts(question, sQuestText, answer, sAnswerText, 0, float.MaxValue, HeightAround, bScale ? Smaller : 1);
        float y = question.gameObj.LocalPosition.Y;
        if (lower > 0) answer.gameObj.LocalPosition = answer.gameObj.LocalPosition.WithY(y - upper - Math.Abs(y) / 2);
        var body = Object.Get<Sprite>()!;
        float height = HeightAround(upper, lower);
        body.Size = body.Size.WithY(height / body.Scale.Y);
        return height;

        static float HeightAround(float question, float answer) =>
            question + 1.18f * answer + ScreenHeight / 3.5f + (answer > 0 ? ScreenHeight / 15 : 0);
    }
}
