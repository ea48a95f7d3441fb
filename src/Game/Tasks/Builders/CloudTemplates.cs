using System.Runtime.CompilerServices;

namespace Quendrix;

/// <summary>Answers in clouds: a card with a picture above its text, one for carousels without a card, and a round one.</summary>
static class CloudTemplates
{
    static readonly Vec2 card = new(170, 190);
    const float RoundSide = 150, Rim = 12;

    [ModuleInitializer]
    internal static void Register()
    {
        Templates.Register("Templates/Tasks/Common/Cloud", () =>
        {
            var cloud = CreateRounded("Cloud", null, card, 0);
            AddBox(cloud.Object, "imageBox", new(card.X - 20, card.Y - 70), 25);
            AddBox(cloud.Object, "textBox", new(card.X - 20, 46), -card.Y / 2 + 33);
            return Complete(cloud.Object, card, CreateRounded("rim", cloud.Object, card + new Vec2(Rim, Rim), 0.2f));
        });
        Templates.Register("Templates/Tasks/Common/CloudPersp", () =>
        {
            var cloud = new SceneObject("CloudPersp");
            AddBox(cloud, "imageBox", card, card.Y / 2);
            AddBox(cloud, "textBox", new(card.X, 50), 0);
            return Complete(cloud, card, null);
        });
        Templates.Register("Templates/Tasks/Common/prefCircleItem", () =>
        {
            var item = new SceneObject("prefCircleItem");
            // At the same depth and the frame after its rim: so it covers the rim from both sides.
            var rim = MeshVisual.Create("conturSel", item, Mesh.Disc((RoundSide + Rim) / 2));
            MeshVisual.Create("contur", item, Mesh.Disc(RoundSide / 2));
            return Complete(item, new(RoundSide, RoundSide), rim);
        });
    }

    /// <summary>The rim shows when the cloud is chosen.</summary>
    static SceneObject Complete(SceneObject cloud, Vec2 size, Visual? rim)
    {
        cloud.Add<BoxCollider>().Size = new(size.X, size.Y, 1);
        cloud.Add<ItemAnim>();
        var circle = cloud.Add<CircleSprite>();
        if (rim is null) return cloud;
        rim.Enabled = false;
        circle.conturSel = rim.Object;
        return cloud;
    }

    static Sprite CreateRounded(string name, SceneObject? parent, Vec2 size, float z)
    {
        var sprite = Sprite.Create(name, parent, TaskUtils.FindCollection("ButtonIconCollection")!, "panelCircle");
        sprite.Borders = Borders.All(0.5f);
        sprite.Size = size;
        sprite.Object.LocalPosition = new(0, 0, z);
        return sprite;
    }

    /// <summary>A place for a picture or text. It takes no touches.</summary>
    static void AddBox(SceneObject cloud, string name, Vec2 size, float y)
    {
        var box = new SceneObject(name, cloud) { LocalPosition = new(0, y, -1) }.Add<BoxCollider>();
        box.Size = size;
        box.Enabled = false;
    }
}
