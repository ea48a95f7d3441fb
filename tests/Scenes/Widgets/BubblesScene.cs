/*
 * Sets out speech bubbles in two columns under one wide bubble. The local function Bubble creates
 * a bubble in the shared colours and places it, so the calls differ only in text, size, place and
 * tail. Answers are added afterwards by an update call on the finished bubble. The dark bubble is
 * created directly, since it needs colours of its own.
 */
using System.Numerics;
using static Quendrix.QuendrixController;

namespace Quendrix.Scenes;

/// <summary>Speech bubbles: a question with its verse, tails to all sides, long texts, an answer, and answers in bubbles of their own.</summary>
public sealed class BubblesScene : UiScene
{
    const string Long =
        "And God said, Let the waters bring forth abundantly the moving creature that hath life, and fowl that may fly above "
        + "the earth in the open firmament of heaven. [Genesis 1:20]";

    static readonly Color paper = Color.White, ink = Color.Parse("4A3A2F");

    protected override void Show(SceneObject root)
    {
        // Each column is centred on a quarter of the screen and is narrower than half of it by two
        // paddings. With a width of 600 and a padding of 10, a bubble is 280 wide around -150 and
        // reaches from -290 to -10.
        float half = ScreenWidth / 2 - 2 * padding, column = ScreenWidth / 4;
        var room = new Vector4(padding, padding, padding, padding);
        Bubble("Who built the ark? [Genesis 6:14]", new(2 * half, 110), 0, 415, 10, 60, room);
        Bubble(Long, new(half, 140), -column, 240, 10, 60, room);
        Bubble("Noah", new(half, 140), column, 240, 0, 60, room, right: true);
        Bubble("Что сделал Ной, когда вышел из ковчега? [Бытие 8:20]", new(half, 130), -column, 30, 100, 20, room);
        // Starts with the question alone; the update then passes the question again together with
        // its answer.
        var answered = Bubble("How many of each clean beast?", new(half, 130), column, 30, 100, 130, room, right: true);
        answered.BubbleAllUpdate("How many of each clean beast?", "By sevens, the male and his female", bNotSetPos: true);

        var dark = BubbleUI_Script.Create("White on a picture has a shadow", new(half, 70), "dark", root, padding: room,
            bgColor: new(0.2f, 0.2f, 0.2f, 0.3f), textColor: Color.White);
        dark.Object.LocalPosition = new(-column, -115);
        // An empty text in a box of no height, the smallest input a bubble gets here.
        Bubble("", new(half, 0), column, -115, 0, 0, room);

        var answers = Bubble("Animals", new(half, 250), -column, -330, 0, 0, room);
        answers.ForceSetFontSize(34);
        // The last answer is an empty string, and the size passed here is 20 higher than the one
        // at creation. The font size was set before the answers came; the bubble beside it keeps
        // its own.
        answers.BubbleAnswersUpdate(["Dove", "Raven and all the other birds", ""], new(half, 270));
        var many = Bubble("Animals", new(half, 250), column, -330, 0, 0, room);
        many.BubbleAnswersUpdate(["Lion", "Hippopotamus", "Sheep", "The fowl after their kind", "Cattle"], new(half, 270));

        // The tail's y comes before its x, unlike in size and place: 10, 60 means tailY 10 and
        // tailX 60.
        BubbleUI_Script Bubble(string text, Vec2 size, float x, float y, float tailY, float tailX, Vector4 room, bool right = false)
        {
            var bubble = BubbleUI_Script.Create(text, size, "bubble", root, tileRightOrient: right, tailYpos: tailY,
                tailXpos: tailX, padding: room, bgColor: paper, textColor: ink);
            bubble.Object.LocalPosition = new(x, y);
            return bubble;
        }
    }
}
