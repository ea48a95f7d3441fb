namespace Quendrix;

/// <summary>A bubble that is as high as its texts need. Parts: a picture, "titleText", "answerText".</summary>
public class BubbleScript : SpriteBubble
{
    /// <summary>Creates a bubble from the given template, centred in its parent.</summary>
    public static BubbleScript Init(string titleText, Rect fitRect, SceneObject prefBubble, SceneObject? parent, float posZ)
    {
        var bubble = prefBubble.Clone(parent, "Bubble").GetOrAdd<BubbleScript>();
        bubble.Object.LocalPosition = new(0, 0, posZ);
        bubble.Text("titleText").FontSize(60 * TitleScale);
        bubble.bubbleUpdate(titleText, "", fitRect);
        return bubble;
    }

    public void bubbleUpdate(string titleText, string answerText, Rect fitRect)
    {
        IQenText title = Text("titleText"), answer = Text("answerText");
        var (upper, lower) = FitTexts(title, titleText, answer, answerText, 0.9f * fitRect.Width, fitRect.Height, HeightAround);
        float height = HeightAround(upper, lower);
        var body = Object.GetBelow<Sprite>()!;
        body.Anchor = Anchor.MiddleCenter;
        body.Size = new(fitRect.Width / body.Scale.X, height / body.Scale.Y);
        Place(title, answer, (upper + lower) / 2, upper);
        Object.LocalPosition = new(0, 0, Object.LocalPosition.Z);

        static float HeightAround(float title, float answer) => 1.3f * (title + 1.18f * answer);
    }
}
