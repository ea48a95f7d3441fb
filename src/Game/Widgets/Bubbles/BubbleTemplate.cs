using System.Runtime.CompilerServices;

namespace Quendrix;

/// <summary>The speech bubble: a body, and a tail that points up or one that points down.</summary>
static class BubbleTemplate
{
    [ModuleInitializer]
    internal static void Register() => Templates.Register("Templates/Tasks/Common/BubbleUI", () =>
    {
        var bubble = new SceneObject("BubbleUI");
        Sprite.Create("bubbleSprite", bubble, Assets.Picture("Textures/white_bubble")).Borders = Borders.All(0.25f);
        foreach (var name in (string[])["tailT", "tailB"])
        {
            var tail = Sprite.Create(name, bubble, Assets.Picture("Textures/bubble_tail"));
            tail.FlipX = true;
            tail.FlipY = name == "tailT";
            tail.Object.Active = false;
        }
        bubble.Add<BubbleUI_Script>();
        return bubble;
    });
}
