using System.Runtime.CompilerServices;

namespace Quendrix.TaskScripts.Common;

/// <summary>The objects of the <see cref="DrawPanel"/>. Its origin is the middle of its left edge.</summary>
static class DrawPanelTemplate
{
    public const float Height = 90, ToolStep = 90, PaintStep = 80, MenuWidth = 100;

    /// <summary>The menu begins left of the screen, so that only its right corners show.</summary>
    public const float MenuX = -40;

    const float MenuZ = -1, PaintsZ = -6, CoverZ = -10, PaintSide = 66;

    /// <summary>The tools of the menu, from the bottom up.</summary>
    static readonly string[] tools = ["tool_pencil", "tool_brush", "tool_bucket", "tool_pick", "tool_zoom", "tool_undo"];

    public static SpriteCollection Art => SpriteCollection.Load("Collections/DrawPanelCollection")!;

    [ModuleInitializer]
    internal static void Register() => Templates.Register("Prefabs/Tasks/Common/DrawPanelNew", () =>
    {
        var root = Plain("DrawPanelNew", null, Vec3.Zero, new(MenuWidth, Height), ColorUtils.Cream).Object;
        Plain("rim", root, new(0, Height / 2, 0), new(MenuWidth, 4), ColorUtils.CreamShade);
        CreateCover(root);
        CreateMenu(root);
        CreatePaints(root);
        root.Add<DrawPanel>();
        return root;
    });

    /// <summary>What the paints slide under, and the ground below the panel.</summary>
    static void CreateCover(SceneObject root)
    {
        var cover = Plain("Mask", root, new(0, 0, CoverZ), new(MenuWidth - 4, Height - 4), ColorUtils.Cream).Object;
        var ground = Plain("bottomMask", cover, new(0, 1 - Height / 2, 0), Vec2.One, ColorUtils.Cream);
        ground.Anchor = Anchor.UpperLeft;
        ground.Object.Add<BoxCollider>();
        var button = CreateButton("MenuButton", cover, "disc", 78, new(MenuWidth / 2, 0, -1), new(MenuWidth, Height));
        button.Color = ColorUtils.CreamShade;
        ToolIcon.Create(button.Object);
    }

    static void CreateMenu(SceneObject root)
    {
        var size = new Vec2(MenuWidth - MenuX, Height / 2 + tools.Length * ToolStep + 10);
        var menu = Sprite.Create("Menu", root, UiSprites.Icons, "panelBorder");
        menu.Borders = Borders.All(0.5f);
        menu.Anchor = Anchor.LowerLeft;
        menu.Size = size;
        menu.Object.LocalPosition = new(MenuX, 0, MenuZ);
        menu.Object.Add<BoxCollider>();
        float x = MenuWidth / 2 - MenuX + 2;
        for (int i = 0; i < tools.Length; i++)
        {
            var button = CreateButton(tools[i], menu.Object, "selector", 82, new(x, Height / 2 + (i + 0.5f) * ToolStep, -1),
                new(MenuWidth, ToolStep));
            button.Alpha = 0;
            ToolIcon.Create(button.Object);
        }
        Plain("separator", menu.Object, new(x - 32, Height / 2 + (tools.Length - 1) * ToolStep, -1), new(64, 3), ColorUtils.CreamShade);

        // Hides the part of the menu that is folded away.
        var slot = new SceneObject("menuSlot", root) { LocalPosition = new(MenuX, Height / 2, MenuZ) }.Add<Mask>();
        (slot.Anchor, slot.Size, slot.Thickness) = (Anchor.UpperLeft, size + new Vec2(10, 10), 4);
    }

    static void CreatePaints(SceneObject root)
    {
        var strip = new SceneObject("Paints", root) { LocalPosition = new(MenuWidth, 0, PaintsZ) };
        strip.Add<BoxCollider>().Size = new(PaintStep, Height, 1);
        CreateButton("paint_magic", strip, "paintMagic", PaintSide, new(PaintStep / 2, 0, -1), new(PaintStep, Height));
        CreatePaint("paint_1", strip, 1.5f * PaintStep);
        Sprite.Create("selector", strip, Art, "selector").Size = new(82, 82);
    }

    public static Sprite CreatePaint(string name, SceneObject strip, float x)
    {
        var paint = CreateButton(name, strip, "paint", PaintSide, new(x, 0, -1), new(PaintStep, Height));
        var shine = Sprite.Create("shine", paint.Object, Art, "paintShine");
        shine.Size = paint.Size;
        shine.Alpha = 0.7f;
        return paint;
    }

    static Sprite CreateButton(string name, SceneObject parent, string spriteName, float side, Vec3 place, Vec2 reach)
    {
        var sprite = Sprite.Create(name, parent, Art, spriteName);
        sprite.Size = new(side, side);
        sprite.Object.LocalPosition = place;
        sprite.Object.Add<BoxCollider>().Size = new(reach.X, reach.Y, 0.5f);
        sprite.Object.Add<ButtonS>().ScaleDef = 1;
        return sprite;
    }

    static Sprite Plain(string name, SceneObject? parent, Vec3 place, Vec2 size, Color color)
    {
        var sprite = Sprite.Create(name, parent, Art, "plain");
        (sprite.Anchor, sprite.Size, sprite.Color) = (Anchor.MiddleLeft, size, color);
        sprite.Object.LocalPosition = place;
        return sprite;
    }
}
