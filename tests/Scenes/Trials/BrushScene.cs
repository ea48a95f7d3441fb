namespace Quendrix.Scenes;

/// <summary>Dragging paints around the ark, whose own pixels are opaque.</summary>
public sealed class BrushScene : TrialScene
{
    protected override void Show(SceneObject root)
    {
        Caption(root, "Drag over the picture", new(0, 330), size: 28);
        var texture = ((VectorPicture)Assets.Picture("Lessons/Noah/ark")!).Draw(2, keepPixels: true);
        Sprite.Create("goPic", root, texture).Object.Add<QuadCollider>().Size = texture.Size;
        root.Add<testPaintBrash>();
    }
}
