/*
 * Shows what the TaskUtils, QenSprite and SpriteWithMask factories make: panels on top, pictures
 * in the middle, scrolling views and a masked picture below. Show places everything by fixed
 * coordinates. Place moves a new sprite and returns it, so that a setting can follow in the same
 * line, and View makes the panels whose contents the masks cut off.
 */
using static Quendrix.QuendrixController;

namespace Quendrix.Scenes;

/// <summary>Pictures, panels with frames, and views with masks and soft edges.</summary>
public sealed class SpritesScene : UiScene
{
    protected override void Show(SceneObject root)
    {
        Caption(root, "Panels: corners, frames, small ones", new(0, 455));
        TaskUtils.CreatePanel(root, new(-170, 370, 0), new(160, 110));
        TaskUtils.CreatePanel(root, new(0, 370, 0), new(160, 110), 0.5f, QuendrixColors.Blue, 10, QuendrixColors.Brown);
        TaskUtils.CreatePanel(root, new(170, 370, 0), new(160, 110), 1, QuendrixColors.White, 8);
        // Small panels on purpose: a frame of 6 takes a third of the height of 36.
        TaskUtils.CreatePanel(root, new(-210, 280, 0), new(80, 36), 1, QuendrixColors.Yellow, 6, QuendrixColors.Brown);
        TaskUtils.CreatePanel(root, new(-60, 280, 0), new(200, 20), 1, QuendrixColors.Green);
        TaskUtils.CreateCustomPanel(root, new(160, 280, 0), new(180, 44), "panelBorder");

        Caption(root, "Pictures: stretched, with borders, rounded, repeated, half", new(0, 235));
        Place(QenSprite.CreateSpriteFromCollection("wood", root, new(90, 90), "FrameCollection", "WoodenCube128"), -215, 170);
        Place(QenSprite.CreateSpriteFromCollection("long", root, new(150, 60), "FrameCollection", "WoodenCube128",
            border: 0.3f, sprScale: 0.5f), -75, 170);
        Place(QenSprite.CreateSpriteFromTexture("round", root, new(0, 90), "Thumbnails/tn_map", roundEdges: 0.5f), 65, 170);
        // Made without a picture, which SetTilingTexture then supplies.
        var tiles = QenSprite.CreateSpriteFromTexture("tiles", root, new(120, 60), texture: null, roundEdges: 0.4f);
        tiles.SetTilingTexture(Assets.Picture("Textures/star")!, 6);
        Place(tiles, 190, 170);
        // Runs over the enum itself, so a new mode appears here by itself. Its number sets the
        // place, 60 apart: 0 stands at -230, 1 at -170.
        foreach (var mode in Enum.GetValues<SpriteWithMask.DisplayMode>())
        {
            var star = SpriteWithMask.CreateSpriteFromTexture("star", root, new(60, 60), "Textures/star");
            star.SetDisplayMode(mode);
            Place(star, -230 + 60 * (int)mode, 90);
        }
        TaskUtils.CreateSwipeHandlerObj(root, new(0, 90, 0));
        Place(QenSprite.CreateSpriteFromCollection("flipped", root, new(60, 60), "ButtonIconCollection", "arrowIcon"), 120, 90).Color =
            Color.Parse("E25700");
        // The same arrow as the one before, mirrored, to compare the two side by side.
        var flipped = Place(QenSprite.CreateSpriteFromCollection("flipped", root, new(60, 60), "ButtonIconCollection", "arrowIcon"), 190, 90);
        flipped.Color = Color.Parse("3BABA9");
        flipped.FlipX = true;

        Caption(root, "Views: what scrolls out is hidden", new(0, 45));
        var upright = View(root, new(-140, -90, -100), new(180, 200));
        // More panels than fit: the view reaches from -100 to 100. The first, at 130, spans 106 to
        // 154 and lies wholly outside; the fifth, at -94, spans -118 to -70 and is cut at the
        // edge.
        for (var i = 0; i < 6; i++) TaskUtils.CreatePanel(upright, new(0, 130 - i * 56, -1), new(160, 48), 0.6f, QuendrixColors.Yellow);
        TaskUtils.AddVerticalMaskForView(upright, new(180, 200), 6, fadeColor: Color.White);
        var flat = View(root, new(130, -90, -200), new(200, 100));
        // The same sideways: the second panel, at -104, spans -134 to -74 and is cut at -100,
        // while the first and last lie outside.
        for (var i = 0; i < 6; i++) TaskUtils.CreatePanel(flat, new(-170 + i * 66, 0, -2), new(60, 80), 0.6f, QuendrixColors.Cyan);
        TaskUtils.AddHorizontalMaskForView(flat, new(200, 100), 6);

        var page = new SceneObject("page", root) { LocalPosition = new(0, -350, 0) };
        var picture = TaskUtils.CreateSpriteQuad(Assets.Picture("Textures/splash"), new(460, 200), roundEdges: 0.3f);
        // With keepWorld false the local position is kept, so the picture moves to the place of
        // the page. The hole is hung up the same way.
        picture.Object.SetParent(page, keepWorld: false);
        var hole = TaskUtils.CreateQuadRoundedMask(new(120, 80), 1, 6);
        hole.Object.SetParent(page, keepWorld: false);
        // Lies one unit behind the picture that it cuts, and 150 to the right of its middle.
        hole.Object.LocalPosition = new(150, 0, 1);
    }

    /// <summary>
    /// Sets the depth to 0 as well, whatever position the factory gave.
    /// </summary>
    static QenSprite Place(QenSprite sprite, float x, float y)
    {
        sprite.Object.LocalPosition = new(x, y, 0);
        return sprite;
    }

    // Each at a depth of its own: a mask hides whatever lies at its depth, up to the edge of the screen.
    static SceneObject View(SceneObject root, Vec3 at, Vec2 size) => TaskUtils.CreatePanel(root, at, size, 0.3f, QuendrixColors.White).Object;
}
