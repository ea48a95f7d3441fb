using System.Runtime.CompilerServices;

namespace Quendrix.TaskScripts;

/// <summary>Round cards for a picture with a word on a ribbon: one with a front only, and one that can be turned over.</summary>
static class RoundCardTemplates
{
    public const string OneSided = "Templates/Tasks/Common/Circle", TwoSided = "Templates/Tasks/Common/prefOpposit";
    public const string FrontRibbon = "shortBubble", BackRibbon = "backBubble", Ground = "circlebg";

    const float Side = 200, Rim = 9, RibbonDepth = 2, PictureScale = 0.86f, PictureLift = 7;

    static readonly Vec2 ribbonSize = new(150, 42);

    [ModuleInitializer]
    internal static void Register()
    {
        Templates.Register(OneSided, () => CreateCard("Circle"));
        Templates.Register(TwoSided, () =>
        {
            var card = CreateCard("prefOpposit");
            AddRibbon(card, BackRibbon, RibbonDepth).LocalEulerAngles = new(0, 180, 0);
            return card;
        });
    }

    /// <summary>Colours a card that has its pictures, and leaves some air around them.</summary>
    public static void Finish(SceneObject card, Color ground)
    {
        card.Find(Ground)!.Get<Visual>()!.Color = ground;
        foreach (var picture in card.Children.Where(child => child.Name == "circleTex"))
        {
            picture.LocalScale = new(PictureScale, PictureScale, 1);
            picture.LocalPosition += new Vec3(0, PictureLift / 2);
        }
    }

    /// <summary>Writes the word on a ribbon. Without a word the ribbon is hidden.</summary>
    public static void Label(SceneObject card, string ribbonName, string word, Color ink)
    {
        var ribbon = card.Find(ribbonName)!;
        ribbon.Get<Visual>()!.Enabled = word != "";
        if (word == "") return;
        var label = UTextCreate.CreateFitted(ribbon, "Word", word, TaskUtils.GetAreaSize(ribbon), new(0, 2, -1), maxSize: 30, ink);
        label.gameObj.LocalRotation = Rotation.None;
        label.SetShadow(Color.Clear);
    }

    /// <summary>The discs share one depth, so their order is the same from both sides.</summary>
    static SceneObject CreateCard(string name)
    {
        var card = new SceneObject(name);
        var glow = Disc("conturSel", "button2", Side + 2 * Rim, ColorUtils.Chosen);
        glow.Enabled = false;
        Disc("contourSprite", "button2", Side, Color.White);
        Disc(Ground, "circleR40", Side - 2 * Rim - PictureLift, Color.White);
        AddRibbon(card, FrontRibbon, -RibbonDepth);
        card.Add<BoxCollider>().Size = new(Side, Side, 1);
        card.Add<ItemAnim>();
        card.Add<CircleSprite>().conturSel = glow.Object;
        return card;

        Sprite Disc(string name, string sprite, float side, Color color) => UiSprites.CreateRounded(name, card, sprite, new(side, side), color);
    }

    static SceneObject AddRibbon(SceneObject card, string name, float z)
    {
        var ribbon = UiSprites.CreateRounded(name, card, "button2", ribbonSize, Color.White).Object;
        ribbon.LocalPosition = new(0, (ribbonSize.Y - Side) / 2 - Rim, z);
        var box = ribbon.Add<BoxCollider>();
        (box.Size, box.Enabled) = (ribbonSize - new Vec2(24, 8), false);
        return ribbon;
    }
}
