using System.Runtime.CompilerServices;

namespace Quendrix;

/// <summary>A white card to put things on, with a rim that shows when it is chosen; and a ground that isn't seen.</summary>
static class AreaTemplates
{
    [ModuleInitializer]
    internal static void Register()
    {
        Templates.Register("Templates/Tasks/Common/prefArea1", () => CreateCardWithRim("texture_stroke", "area"));
        // The plate of an answer.
        Templates.Register("Templates/Tasks/Common/prefArea3", () => CreateCardWithRim("texture_stroke1", "highlightSprite"));
        Templates.Register("Templates/Tasks/Common/BlankBackground", () =>
        {
            var ground = CreateCard("primitiv_9s_white");
            ground.Object.Add<BoxCollider2D>().Size = ground.Size;
            return ground.Object;
        });
        // A picture to touch: a box to tick, the key that deletes a letter.
        Templates.Register("Templates/Tasks/Common/itemButton", () =>
        {
            var button = Sprite.Create("itemButton", null, TaskUtils.FindCollection("ButtonIconCollection")!, "checkbox-off");
            button.Size = new(64, 64);
            button.Object.Add<BoxCollider>().Size = button.Size;
            button.Object.Add<ButtonS>();
            return button.Object;
        });
    }

    static SceneObject CreateCardWithRim(string spriteName, string rimName)
    {
        var card = CreateCard(spriteName);
        var rim = CreateCard("texture_blue_stroke1");
        rim.Object.Name = rimName;
        rim.Object.SetParent(card.Object);
        rim.Object.LocalPosition = new(0, 0, 0.1f);
        rim.Object.Add<AreaHelper>();
        rim.Enabled = false;
        card.Object.Add<BoxCollider>().Size = card.Size;
        return card.Object;
    }

    static Sprite CreateCard(string spriteName)
    {
        var card = Sprite.Create("area", null, TaskUtils.FindCollection("FrameCollection")!, spriteName);
        card.Borders = Borders.All(0.4f);
        card.Size = new(100, 100);
        return card;
    }
}
