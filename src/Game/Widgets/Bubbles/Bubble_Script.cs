/*
 * Stretches a picture to the height of a title and an answer and sets a tail at its upper or lower
 * edge. bubbleCreate prepares the parts and ends in bubbleUpdate, which can be called again for
 * new texts. There FitTexts shrinks both texts together, and the body's size, the text positions
 * and the tail follow from the heights it returns.
 */
namespace Quendrix;

/// <summary>A bubble with a tail. Parts: "bubbleSprite", "tailT", "tailB", "titleText", "answerText".</summary>
public class Bubble_Script : SpriteBubble
{
    const float LowestHeight = 90;

    public enum Tail { None, Top, Bottom }

    Tail tail;

    public string GetAnswerText { get; private set; } = "";

    /// <param name="tailXpos">Right of the middle it leans to the other side.</param>
    /// <param name="sSpriteName">Another picture of its collection.</param>
    /// <param name="alfa">0: as it is.</param>
    public SceneObject bubbleCreate(string titleText, Rect fitRect, string name, SceneObject? parent, float posZ, Tail isTailTop = Tail.None,
        float tailXpos = 0, string sSpriteName = "", float alfa = 0)
    {
        Object.Name = name;
        Object.SetParent(parent, keepWorld: false);
        Object.LocalPosition = new(0, 0, posZ);
        if (sSpriteName != "") Body.SpriteName = sSpriteName;
        if (alfa > 0) Body.Color = Color.White.WithAlpha(alfa);
        Body.Anchor = Anchor.MiddleCenter;
        // Set before TailObj is used, which picks its part by this field; with None that is the
        // hidden "tailT".
        tail = isTailTop;
        Object.Find("tailT")!.Active = tail == Tail.Top;
        Object.Find("tailB")!.Active = tail == Tail.Bottom;
        TailObj.LocalScale = TailObj.LocalScale.WithX(tailXpos > 0 ? -1 : 1);
        TailObj.LocalPosition = new(tailXpos, 0, -1);
        // Must precede bubbleUpdate: the first FitTexts call remembers this size as the full one.
        Text("titleText").FontSize(60 * TitleScale);
        bubbleUpdate(titleText, "", fitRect);
        return Object;
    }

    public void bubbleUpdate(string titleText, string answerText, Rect fitRect)
    {
        GetAnswerText = answerText;
        IQenText title = Text("titleText"), answer = Text("answerText");
        var (upper, lower) = FitTexts(title, titleText, answer, answerText, 0.9f * fitRect.Width, fitRect.Height, HeightAround);
        // Text heights of 100 and 50 give 170; 60 and 0 give 68, which is raised to 90 even if
        // fitRect is lower than that.
        float height = Math.Max(LowestHeight, HeightAround(upper, lower));
        Body.Size = new(fitRect.Width / Body.Scale.X, height / Body.Scale.Y);
        Place(title, answer, (upper + lower) / 2, upper);
        Object.LocalPosition = new(0, 0, Object.LocalPosition.Z);
        // At a height of 170 the tail lies at 80 or at -84; its X stays as bubbleCreate set it.
        TailObj.LocalPosition = TailObj.LocalPosition.WithY(tail == Tail.Top ? height / 2 - 5 : 1 - height / 2);

        static float HeightAround(float title, float answer) => (title + answer) * 17 / 15;
    }

    Sprite Body => Object.Find("bubbleSprite")!.Get<Sprite>()!;
    SceneObject TailObj => Object.Find(tail == Tail.Bottom ? "tailB" : "tailT")!;
}
