using static Quendrix.QuendrixController;

namespace Quendrix;

/// <summary>Pictures of the collections, panels, overlays, and how they fade.</summary>
public static partial class TaskUtils
{
    /// <summary>Means that no colour was given.</summary>
    public static readonly Color colorZero = Color.Clear;

    const string DefaultCollection = "Icon1Collection";

    /// <summary>Below this size the corners of a panel are drawn smaller.</summary>
    const float SmallestPanel = 80;

    /// <summary>The radius of its corners, as they are drawn.</summary>
    const float PanelCorner = 30;

    /// <param name="parentTrf">Below the objects of the screen when null.</param>
    /// <param name="border">How much of each side of the picture keeps its size, as a fraction.</param>
    /// <param name="originalProportion">Takes the width, and the height that belongs to it.</param>
    /// <param name="sprScale">How large the picture, and so its borders, are drawn.</param>
    public static Sprite CreateSpriteFromCollection(string objName, SceneObject? parentTrf, Vec2 size,
        string collectionName = "", string spriteName = "", float border = 0, Anchor anchor = Anchor.MiddleCenter,
        bool originalProportion = false, bool isCollider3d = false, float sprScale = 1)
    {
        var sprite = new SceneObject(objName, parentTrf ?? objectsTrf).Add<Sprite>();
        sprite.Collection = FindCollection(collectionName);
        if (spriteName != "") sprite.SpriteName = spriteName;
        if (originalProportion && sprite.Picture) size = size.WithY(size.X * sprite.Picture.Size.Y / sprite.Picture.Size.X);
        sprite.Scale = new(sprScale, sprScale);
        sprite.Size = size / sprScale;
        sprite.Borders = Borders.All(Math.Clamp(border, 0, 1));
        sprite.Anchor = (Engine.Anchor)anchor;
        if (isCollider3d)
        {
            var collider = sprite.Object.Add<BoxCollider>();
            collider.Size = size;
            collider.Center = sprite.LocalBounds.Center;
        }
        return sprite;
    }

    /// <summary>Finds a collection by its name, with or without the folder.</summary>
    public static SpriteCollection? FindCollection(string name)
    {
        if (name == "") name = DefaultCollection;
        return SpriteCollection.Load("Collections/" + name[(name.LastIndexOf('/') + 1)..]);
    }

    /// <summary>A rounded panel.</summary>
    /// <param name="radiusScale">0 to 1: less draws smaller corners.</param>
    /// <param name="borderWidth">What a frame adds to its size. A panel that can be seen through has none.</param>
    public static Sprite CreatePanel(SceneObject? pTrfm, Vec3 lPos, Vec2 panelSize, float radiusScale = 1,
        QuendrixColors panelColor = QuendrixColors.ShadeWhite, int borderWidth = 0, QuendrixColors borderColor = QuendrixColors.Red)
    {
        var panel = Templates.Instantiate("Templates/Common/Panel", pTrfm)!.Get<Sprite>()!;
        panel.Object.Name = "Panel";
        panel.Object.LocalPosition = lPos;
        panel.Color = ColorUtils.quendrixColors[panelColor];
        float small = Math.Clamp(Math.Min(panelSize.X, panelSize.Y) / SmallestPanel, 0.001f, 1);
        SetPanelSize(panel, panelSize, small * Math.Clamp(radiusScale, 0.01f, 1));
        if (borderWidth > 0 && panel.Color.A >= 1) AddFrame(panel, panelSize, borderWidth, ColorUtils.quendrixColors[borderColor]);
        return panel;
    }

    /// <summary>A panel in the colours of its own picture, one of the button collection.</summary>
    public static Sprite CreateCustomPanel(SceneObject? pTrfm, Vec3 lPos, Vec2 panelSize, string customSpriteName, float radiusScale = 1)
    {
        var panel = CreatePanel(pTrfm, lPos, panelSize, radiusScale);
        panel.Color = Color.White;
        panel.SpriteName = customSpriteName;
        return panel;
    }

    static void SetPanelSize(Sprite panel, Vec2 size, float scale)
    {
        panel.Scale = new(scale, scale);
        panel.Size = size / scale;
        panel.Object.Get<BoxCollider>()!.Size = size;
    }

    static void AddFrame(Sprite panel, Vec2 size, int width, Color color)
    {
        var frame = Sprite.Create("border", panel.Object, panel.Collection!, panel.SpriteName);
        frame.Object.LocalPosition = new(0, 0, 0.1f);
        frame.Borders = panel.Borders;
        frame.Color = color;
        // Its corners share their centres with those of the panel.
        float radius = PanelCorner * panel.Scale.X;
        frame.Scale = panel.Scale * ((radius + width / 2f) / radius);
        frame.Size = (size + new Vec2(width, width)) / frame.Scale.X;
    }

    /// <summary>A rectangle of one colour.</summary>
    public static QenSprite CreateOverlay(SceneObject? parentTrf, Vec2 overlaySize, Color color, string name,
        bool isBoxCollider = false, bool isBoxCollider2D = false)
    {
        var overlay = QenSprite.CreateSpriteFromTexture(name, parentTrf, overlaySize, texture: null, isBoxCollider, isBoxCollider2D);
        overlay.Object.LocalPosition = new(0, 0, 1);
        overlay.Color = color;
        return overlay;
    }

    /// <summary>Darkens the screen and takes all touches.</summary>
    /// <param name="zPos">In the parent.</param>
    public static QenSprite OverlayFadeIn(SceneObject? parentTrf, float zPos, float alpha, float duration)
    {
        var size = new Vec2(ScreenWidth + padding, ScreenHeight + padding);
        var overlay = CreateOverlay(parentTrf, size, Color.Clear, "Overlay", isBoxCollider: true, isBoxCollider2D: true);
        overlay.Object.Position = new(0, 0, overlay.Object.Position.Z);
        overlay.Object.LocalPosition = overlay.Object.LocalPosition.WithZ(zPos);
        overlay.DoFade(alpha, duration);
        return overlay;
    }

    /// <summary>Fades the overlay out and calls back when it is destroyed; does nothing without an overlay.</summary>
    public static void OverlayFadeOut(QenSprite? overlaySprite, float duration, Action? callback = null)
    {
        if (!overlaySprite) return;
        overlaySprite.DoFade(0, duration, () =>
        {
            if (overlaySprite) DestroyTrf(overlaySprite.Object);
            callback?.Invoke();
        });
    }

    /// <summary>Fades the alpha and leaves the colour.</summary>
    /// <returns>Null when it took no time: then the callback was called already.</returns>
    public static Tween? DoFade(Visual sprite, float endValue, float duration, Action? callback = null)
    {
        if (duration > 0)
        {
            var fade = sprite.FadeTo(endValue, duration);
            return callback is null ? fade : fade.Then(callback);
        }
        sprite.Alpha = endValue;
        callback?.Invoke();
        return null;
    }

    /// <summary>Fades after a delay, if the sprite still exists then.</summary>
    public static void DoFade(Visual sprite, float endValue, float duration, float delay, Action? callback = null) =>
        sprite.StartSequence(DoFadeIe(sprite, endValue, duration, delay, callback));

    public static IEnumerator<Wait> DoFadeIe(Visual sprite, float endValue, float duration, float delay = 0, Action? callback = null)
    {
        if (delay > 0) yield return Wait.Seconds(delay);
        DoFade(sprite, endValue, duration, callback);
    }

    /// <summary>Creates the handle of a draggable panel.</summary>
    public static QenSprite CreateSwipeHandlerObj(SceneObject? pTrfm, Vec3 lPos)
    {
        var grip = QenSprite.CreateSpriteFromCollection("SwipeHandler", pTrfm, new(5 * padding, 0.6f * padding),
            "ButtonIconCollection", "circleR40", border: 0.5f, sprScale: 0.09f);
        grip.Color = ColorUtils.quendrixColors[QuendrixColors.DragHandle];
        grip.Object.LocalPosition = lPos;
        return grip;
    }
}
