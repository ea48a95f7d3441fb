/*
 * Shows how a Sprite can draw its picture: tinted, clipped, tiled, turned, sliced, anchored,
 * animated and at several sizes. Build asks the local functions for one sample after the other,
 * and the grid hands out the places in that order. Show and Sliced return the sprite, so that the
 * property on trial can be set in the same line.
 */
namespace Quendrix.Scenes;

/// <summary>One picture in all the forms that a sprite can take.</summary>
public sealed class PicturesScene : DemoScene
{
    static readonly Color gold = Color.Parse("ffb92e");

    readonly Picture star = Assets.Picture("Textures/star")!, photo = Assets.Picture("Thumbnails/tn_anim_story")!;
    readonly SpriteCollection icons = SpriteCollection.Load("Collections/ButtonIconCollection")!;

    public override void Build()
    {
        Camera.Main.Clear = Color.Parse("8fd3c8");
        // Made anew in Build, so a second Build starts again at the first place.
        var grid = new SampleGrid(4, 160);

        Show("as it is", photo, 0.75f);
        Show("mirrored", photo, 0.75f).FlipX = true;
        Show("tinted", photo, 0.75f).Color = Color.Parse("ffb3c6");
        Show("half there", photo, 0.75f).Alpha = 0.5f;

        Show("grey", photo, 0.75f).Grey = 1;
        Show("another hue", photo, 0.75f).HueShift = 0.4f;
        // In parts of the picture, not in units: 0.6 of the width and the full height.
        Show("clipped", photo, 0.75f).Clip = new(0, 0, 0.6f, 1);
        Show("two thirds of a turn", photo, 0.75f).Fill = 0.66f;

        Show("softly revealed", star, 1.3f).Reveal = 0.5f;
        var tiles = Show("tiled", star, 0.3f);
        // Size is multiplied by the sprite's scale, so the room is divided by it first: 120 / 0.3
        // = 400, drawn as 120.
        tiles.Size = grid.Room / 0.3f;
        tiles.Tiled = true;
        Turned("turned", new(0, 0, 20));
        Turned("turned in space", new(30, 50, 10));

        Sliced("sliced", grid.Room);
        Sliced("corners stay", new(60, 110));
        // Lower than the corners would like, so they have to give way; the sample before is narrow
        // but tall enough.
        Sliced("corners shrink", new(110, 24));
        Sliced("sliced and turned", new(96, 40)).Object.LocalEulerAngles = new(0, 0, 12);

        // The origin of each lies on the dot in the middle.
        foreach (var anchor in (Anchor[])[Anchor.LowerLeft, Anchor.MiddleCenter, Anchor.UpperCenter, Anchor.UpperRight])
        {
            var sprite = Show($"{anchor}", star, 0.6f);
            sprite.Anchor = anchor;
            // A child at the sprite's origin, one unit in front. The anchor shifts the picture
            // around that origin, and the dot stays.
            var dot = MeshVisual.Create("dot", sprite.Object, Mesh.Disc(3));
            dot.Color = Color.Parse("d7263d");
            dot.Object.LocalPosition = new(0, 0, -1);
        }

        var animated = Show("a clip of sprites", star, 1.2f);
        // The clip below names its pictures, and they are looked up in this collection; the star
        // is just what the sprite starts with.
        animated.Collection = icons;
        animated.Color = Color.Parse("ff7a00");
        var animator = animated.Object.Add<SpriteAnimator>();
        animator.Add(new("count", ["playIcon", "pauseIcon", "nextIcon"], Rate: 2));
        animator.Play();
        // Divides the wanted height by the picture's own to get the scale: at a height of 200,
        // size 50 gives 0.25.
        foreach (var size in (float[])[20, 50, 100]) Show($"sharp at {size}", photo, size / photo.Size.Y);

        Sprite Show(string caption, Picture picture, float scale)
        {
            var sprite = grid.Next(caption).Add<Sprite>();
            sprite.Picture = picture;
            // Set here so that a caller can still override it, as the animated sample does; the
            // photo keeps its own colours.
            if (picture == star) sprite.Color = gold;
            sprite.Scale = Vec2.One * scale;
            return sprite;
        }

        // Turns the object and not the sprite, so the angles may lie in all three axes.
        void Turned(string caption, Vec3 angles) => Show(caption, photo, 0.75f).Object.LocalEulerAngles = angles;

        // Sets no scale, so the size given is the size drawn, and the borders keep the corners
        // from being stretched with the middle.
        Sprite Sliced(string caption, Vec2 size)
        {
            var sprite = grid.Next(caption).Add<Sprite>();
            sprite.Collection = icons;
            sprite.SpriteName = "button2";
            sprite.Color = Color.Parse("4cc97f");
            sprite.Borders = Borders.All(0.5f);
            sprite.Size = size;
            return sprite;
        }
    }
}
