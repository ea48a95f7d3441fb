using System.Runtime.CompilerServices;

namespace Quendrix.Brivo2d;

/// <summary>The objects of the menu, for levels that bring none.</summary>
static class MenuTemplate
{
    public const string Path = "Prefabs/MainMenu";

    [ModuleInitializer]
    internal static void Register() => Templates.Register(Path, () =>
    {
        var menu = new SceneObject("MainMenu");
        menu.Add<MainMenu>().music_Menu = Assets.Sound("Sounds/mainTheme");
        // This camera sees the menu's own depths only, and draws over the game camera.
        new SceneObject("MenuCamera", menu) { LocalPosition = new(0, 0, -20) }
            .Add(new Camera { Clear = Color.White, HalfHeight = 13, Reach = 35, Order = 2 });
        AddPicture("mBgd", menu, "Textures/miniWorldMenu", 46).Object.LocalPosition = new(0, 0, 10);
        var logo = AddPicture("QuenDrixLogo", menu, "Textures/AppIcon_64", 3.5f);
        logo.Object.Add<BoxCollider2D>().Size = logo.Size;
        AddPicture("toy", new SceneObject("Demo", menu) { LocalPosition = new(0, 0, 6) }, "Textures/Toys", 2).Object.LocalPosition = new(0, 100);
        return menu;
    });

    static Sprite AddPicture(string name, SceneObject parent, string picture, float width)
    {
        var sprite = Sprite.Create(name, parent, Assets.Picture(picture));
        sprite.Size *= width / sprite.Size.X;
        return sprite;
    }
}
