using System.Numerics;
using Quendrix.Models.Tasks;
using static Quendrix.QuendrixController;

namespace Quendrix.TaskScripts;

/// <summary>The strip below a crossword with the clue of the selected word, and the button that buys a letter.</summary>
public sealed class CluePanel
{
    const string Ground = "Textures/bg-option", LinkColor = "#E25700FF";
    const float ButtonSide = 72, PriceWidth = 66, WidestBubble = 760, LargestFont = 32, SmallestFont = 12;

    readonly BubbleUI_Script bubble;
    string clue = "";

    public CluePanel(SceneObject parent, Task.Area area, int price, Action onFindLetter)
    {
        Object = TaskUtils.CreateOverlay(parent, new(ScreenWidth, Height), ColorUtils.CreamShade, "DescriptionPanel",
            isBoxCollider: true).Object;
        var size = new Vec2(Math.Min(WidestBubble, ScreenWidth - ButtonSide - 2.4f * padding), Height - 1.2f * padding);
        bubble = BubbleUI_Script.Create(" ", size, "DescriptionBubble", Object, padding: new Vector4(1, 0.2f, 1, 0.5f) * padding,
            spriteResurcePath: Ground, bgColor: Color.White, textColor: area.fontColor, textShadowColor: new(1, 1, 1, 0),
            subTitleColorStr: LinkColor);
        bubble.ForceSetFontSize(LargestFont, SmallestFont);
        bubble.Object.LocalPosition = new(-(ButtonSide + 0.8f * padding) / 2, 0, -1);
        FindButton = ButtonS_UI.CreateButtonS(Object, new((size.X + 0.8f * padding) / 2, 0, -1), Assets.Picture("Textures/find_btn1"),
            btnSize: new(ButtonSide, ButtonSide)).Named("FindLetter", onFindLetter).Object;
        PriceLabel.Init(FindButton, new(PriceWidth, 0), price).Object.LocalPosition = new(0, -0.44f * ButtonSide, -3);
    }

    public static float Height => 8.5f * padding;

    public SceneObject Object { get; }
    public SceneObject FindButton { get; }

    /// <summary>False when it shows this clue already.</summary>
    public bool Show(string text)
    {
        if (text == clue) return false;
        bubble.BubbleAllUpdate(clue = text, bNotSetPos: true);
        return true;
    }
}
