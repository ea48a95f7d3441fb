namespace Quendrix;

/// <summary>A white frame around a screen or a part of one, with a cream sheet inside.</summary>
public sealed class WhiteFrame : Behaviour
{
    public static WhiteFrame Create(SceneObject? parent, Vec2 dimensions, float padding)
    {
        var outer = TaskUtils.CreatePanel(parent, Vec3.Zero, dimensions, panelColor: QuendrixController.QuendrixColors.White).Object;
        outer.Name = "WhiteFrame";
        var inner = TaskUtils.CreatePanel(outer, new(0, 0, -0.1f), dimensions, radiusScale: 0.7f).Object;
        inner.Name = "Inner";
        inner.Get<BoxCollider>()!.Destroy();
        var frame = outer.Add<WhiteFrame>();
        frame.SetDimensions(dimensions, padding);
        return frame;
    }

    /// <param name="padding">The width of the white border.</param>
    public void SetDimensions(Vec2 dimensions, float padding)
    {
        Object.Get<Sprite>()!.Stretch(dimensions);
        Object.Get<BoxCollider>()!.Size = dimensions;
        Object.Find("Inner")!.Get<Sprite>()!.Stretch(dimensions - new Vec2(2 * padding, 2 * padding));
    }
}
