/*
 * Builds bubbles out of plain sprites and texts, then has two classes fill them. Bubble_Script is
 * added to the built object itself, while BubbleScript.Init takes the object as a template, which
 * is destroyed at the end. Build gives the children their names, and the two uses differ in the
 * name of the body.
 */
using static Quendrix.QuendrixController;

namespace Quendrix.Scenes;

/// <summary>Bubbles on objects that others built: as high as their texts need, with and without a tail.</summary>
public sealed class PictureBubblesScene : UiScene
{
    const string Question = "What did Noah build?", Answer = "An ark of gopher wood, with rooms in it";

    protected override void Show(SceneObject root)
    {
        var room = new Rect(0, 0, Math.Min(ScreenWidth - 40, 500), 200);
        for (int i = 0; i < 3; i++)
        {
            var bubble = Build("bubbleSprite", "titleText").Add<Bubble_Script>();
            // Counting down from 2 gives the three bubbles the tail values 2, 1 and 0.
            bubble.bubbleCreate(Question, room, "tail", root, 0, (Bubble_Script.Tail)(2 - i), 80);
            // The first bubble keeps the question alone, the second gets one answer, and the third
            // gets it four times over to need more height.
            if (i > 0) bubble.bubbleUpdate(Question, i == 2 ? string.Join(". ", Answer, Answer, Answer, Answer) : Answer, room);
            bubble.Object.LocalPosition = new(0, 380 - i * 210);
        }
        var template = Build("body", "titleText");
        var plain = BubbleScript.Init(Question, room, template, root, 0);
        plain.bubbleUpdate(Question, Answer, room);
        plain.Object.LocalPosition = new(0, -240);
        template.Destroy();
    }

    static SceneObject Build(string body, string title)
    {
        var o = new SceneObject("bubble");
        var picture = Sprite.Create(body, o, Assets.Picture("Textures/white_bubble"));
        picture.Borders = Borders.All(0.25f);
        // Both tails start inactive; tailT is the same picture flipped and anchored at its lower
        // edge.
        foreach (var name in (string[])["tailT", "tailB"])
        {
            var tail = Sprite.Create(name, o, Assets.Picture("Textures/bubble_tail"));
            tail.FlipY = name == "tailT";
            tail.Anchor = name == "tailT" ? Anchor.LowerCenter : Anchor.UpperCenter;
            tail.Object.Active = false;
        }
        foreach (var name in (string[])[title, "answerText"])
        {
            var text = UTextCreate.CreateUiTextGO(o, name);
            text.Init(new(400, 0), name == title ? 42 : 30, ColorUtils.quendrixColors[QuendrixColors.TextDefault],
                "", TextAlignment.UpperCenter, new(0.5f, 1));
        }
        return o;
    }
}
