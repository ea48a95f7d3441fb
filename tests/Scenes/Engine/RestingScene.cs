namespace Quendrix.Scenes;

/// <summary>400 objects with a collider each and 80 texts that stand still: the cost of a screen that waits for a child.</summary>
public sealed class RestingScene : DemoScene
{
    public override void Build()
    {
        var collection = SpriteCollection.Load("Collections/ButtonIconCollection");
        for (var i = 0; i < 400; i++)
        {
            var o = new SceneObject("Object " + i) { LocalPosition = Place(i, 20) };
            o.Add<BoxCollider>().Size = new(20, 40, 1);
            var sprite = o.Add<Sprite>();
            sprite.Collection = collection;
            sprite.SpriteName = "starIcon";
            sprite.Scale = new(0.3f, 0.3f);
        }
        for (var i = 0; i < 80; i++)
        {
            var label = new SceneObject("Text " + i) { LocalPosition = Place(i * 5, 20) }.Add<Label>();
            label.FontSize = 16;
            label.Text = "Text " + i;
        }
    }

    static Vec3 Place(int i, int columns) => new(-260 + i % columns * 27, 460 - i / columns * 48);
}
