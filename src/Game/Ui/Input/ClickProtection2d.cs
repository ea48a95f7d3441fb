namespace Quendrix;

/// <summary>Catches taps, so that nothing behind it gets them.</summary>
public class ClickProtection2d : Behaviour
{
    BoxCollider2D boxCollider2D = null!;

    public static void Set2DProtection(SceneObject parent, Vec2 size) =>
        new SceneObject("ClickProtection2d", parent).Add<ClickProtection2d>().SetSize(size);

    public void SetSize(Vec2 size)
    {
        boxCollider2D.Size = size;
        Object.LocalPosition = Vec3.Zero;
    }

    protected override void OnCreate() => boxCollider2D = Object.GetOrAdd<BoxCollider2D>();
}
