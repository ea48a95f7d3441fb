namespace Quendrix;

/// <summary>A screen that is still to be built: its title, perhaps a picture, and the way back.</summary>
public class PlainScreen : ScrollArea
{
    public static PlainScreen Create(string name, string title, SceneObject? parent = null, Picture? picture = null)
    {
        var screen = new SceneObject(name).Add<PlainScreen>();
        screen.Build(name, title, parent ?? objectsTrf, picture);
        return screen;
    }

    void Build(string name, string title, SceneObject parent, Picture? picture)
    {
        var size = new Vec2(ScreenWidth, ScreenHeight);
        CreateBaseObj(name, parent, Vec3.Zero, size, title, isBackButton: true, titleProp: new(color: Color.White));
        SetBoxColliders(size);
        if (picture is null) return;
        float side = 0.62f * Math.Min(ScreenWidth, ScreenHeight);
        QenSprite.CreateSpriteFromTexture("Cover", Object, new(side, side), picture).Object.LocalPosition = new(0, 0, -1);
    }

    protected override void OnBackBtnClick(int id) => LoadHome();
}
