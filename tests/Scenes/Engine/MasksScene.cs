/*
 * Shows what a Mask hides and how depth limits it. A long list moves up and down behind two masks
 * that leave a window between them, while a star and a board have masks of their own at another
 * depth. Build sets it all up through small helpers; after that Scrolling moves just the list, and
 * the masks stay where they are because they aren't its children.
 */
namespace Quendrix.Scenes;

/// <summary>A list that scrolls between two masks, half a star, and a hole that only things in its depth fall into.</summary>
public sealed class MasksScene : DemoScene
{
    const float ListDepth = -1;

    static readonly Color ink = Color.Parse("5a3422");

    readonly SpriteCollection icons = SpriteCollection.Load("Collections/ButtonIconCollection")!;
    readonly Picture star = Assets.Picture("Textures/star")!;

    public override void Build()
    {
        Camera.Main.Clear = Color.Parse("b8dff0");
        // Lies at the height of the upper mask but at depth 10, so it isn't hidden.
        var behind = Write("What lies further back still shows", new(0, 405, 10), 26);
        behind.Container = new(500, 60);

        var list = new SceneObject("list") { LocalPosition = new(0, 0, ListDepth) };
        for (var i = 0; i < 24; i++)
        {
            // 74 apart and 64 high leaves gaps of 10. The last row starts at 300 - 74 * 23 =
            // -1402.
            var row = Panel("row", list, new(400, 64), new(0, 300 - 74 * i, 0), i % 2 == 0 ? "ffffff" : "fff1cf");
            // The slight step forward keeps the star and the text in front of their row.
            Star(row.Object, new(-150, 0, -0.1f));
            Write($"Row number {i + 1}", new(20, 0, -0.1f), 28, row.Object);
        }
        list.Add<Scrolling>();
        // The anchor is the point that lies at the given place. This mask goes up from 340 and the
        // next one down from -100, so rows show between those heights. The lower one is 1400 high
        // to reach past the last row.
        AddMask(new(0, 340, ListDepth), Anchor.LowerCenter, new(540, 400));
        AddMask(new(0, -100, ListDepth), Anchor.UpperCenter, new(540, 1400));

        // Gold in front, grey behind: the mask between them cuts the gold one only.
        var gold = Star(null, new(-150, -250, -20));
        gold.Scale = new(2.4f, 2.4f);
        // Cloned after the scale is set, so both stars have the same size and place. The step of
        // 10 takes the grey one to depth -10, behind the mask at -18.
        var grey = gold.Object.Clone().Get<Sprite>()!;
        grey.Color = Color.Parse("c4ccd4");
        grey.Object.Move(new(0, 0, 10));
        // Anchored by its left edge in the middle of the star, so the right half of the gold one
        // goes and the grey one shows there.
        AddMask(new(-150, -250, -18), Anchor.MiddleLeft, new(90, 160));
        Write("half a gold star", new(-150, -360, -30), 20);

        // At depth -20, far from the list's masks, whose lower one covers this part of the screen
        // as well.
        Panel("board", null, new(190, 150), new(110, -250, -20), "4cc97f");
        AddMask(new(110, -250, -18), Anchor.MiddleCenter, new(110, 70)).Corner = 1;
        Write("a round hole", new(110, -360, -30), 20);
    }

    Sprite Star(SceneObject? parent, Vec3 at)
    {
        var sprite = Sprite.Create("star", parent, star);
        sprite.Object.LocalPosition = at;
        sprite.Color = Color.Parse("ffb92e");
        return sprite;
    }

    static Mask AddMask(Vec3 at, Anchor anchor, Vec2 size)
    {
        var mask = new SceneObject("mask") { LocalPosition = at }.Add<Mask>();
        mask.Anchor = anchor;
        mask.Size = size;
        return mask;
    }

    Sprite Panel(string name, SceneObject? parent, Vec2 size, Vec3 at, string color)
    {
        var panel = Sprite.Create(name, parent, icons, "button2");
        panel.Object.LocalPosition = at;
        panel.Borders = Borders.All(0.5f);
        panel.Size = size;
        panel.Color = Color.Parse(color);
        return panel;
    }

    static Label Write(string text, Vec3 at, float size, SceneObject? parent = null)
    {
        var label = new SceneObject(text, parent) { LocalPosition = at }.Add<Label>();
        label.FontSize = size;
        label.Color = ink;
        label.Text = text;
        return label;
    }

    sealed class Scrolling : Behaviour
    {
        /// <summary>
        /// Swings between 0 and 1200 and starts at 0, as the cosine of 0 is 1; one round takes 2π /
        /// 0.4, about 16 seconds. WithY leaves the depth alone, on which the masks depend.
        /// </summary>
        protected override void OnFrame() => Object.LocalPosition = Object.LocalPosition.WithY(600 - 600 * MathF.Cos((float)Clock.Time * 0.4f));
    }
}
