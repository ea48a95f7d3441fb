namespace Quendrix;

/// <summary>A panel that slides in and out, with its background and what keeps touches from going through it.</summary>
public class DraggablePanel : DraggingHandler
{
    const float WaitAtMost = 10;

    /// <summary>The height of the panel that was built last.</summary>
    public static float panelHeight;

    protected Vec2 _size;
    protected Vec3 hiddenPos, shownPos;
    protected Sprite? panelSprite;

    public BoxCollider2D? Collider2d { get; private set; }

    /// <summary>The background's 3D collider from before it was removed.</summary>
    public BoxCollider? Collider3d { get; private set; }

    public virtual Vec2 Size
    {
        get => _size;
        set
        {
            _size = value;
            if (panelSprite) panelSprite.Stretch(value);
        }
    }

    public bool IsPanelShown => State == StateOfShow.Shown;
    public bool IsPanelHidden => State == StateOfShow.Hidden;

    public void SetColor(Color color)
    {
        if (panelSprite) panelSprite.Color = color;
    }

    public virtual void ShowPanel(float duration) => AnimToShowPanel(duration);
    public virtual void HidePanel(float duration) => AnimToHidePanel(duration);

    /// <summary>Shows the panel and waits until it has arrived.</summary>
    public IEnumerator<Wait> ShowPanelIe(float duration)
    {
        ShowPanel(duration);
        yield return Wait.Until(() => IsPanelShown, WaitAtMost);
    }

    /// <summary>Hides the panel and waits until it is gone.</summary>
    public IEnumerator<Wait> HidePanelIe(float duration)
    {
        HidePanel(duration);
        yield return Wait.Until(() => IsPanelHidden, WaitAtMost);
    }

    /// <summary>Creates a rounded background.</summary>
    /// <param name="isCollider3d">The panel takes taps.</param>
    /// <param name="isCollider2D">The panel also keeps touches from the lists behind it.</param>
    protected virtual Sprite CreateBaseObj(Vec2 size, Color color, SceneObject? parentTrf, float radiusScale = 0, string name = "",
        bool isCollider3d = false, bool isCollider2D = false, TaskUtils.Anchor anchor = TaskUtils.Anchor.MiddleCenter)
    {
        float extra = radiusScale > 0 ? padding * 0.4f : 0;
        panelSprite = TaskUtils.CreatePanel(Object, new(0, 0, -0.5f), new(size.X, size.Y + extra), radiusScale, QuendrixColors.BlackTransp);
        InitPanel(name, parentTrf, size, color, isCollider3d, isCollider2D, anchor);
        return panelSprite;
    }

    /// <summary>Creates a background from a sprite.</summary>
    protected virtual Sprite CreateBaseSpr2dObj(string spriteName, Vec2 size, Color color, SceneObject? parentTrf, string name = "",
        bool isCollider3d = false, bool isCollider2D = false, TaskUtils.Anchor anchor = TaskUtils.Anchor.MiddleCenter, float extendedSizeY = 0)
    {
        name = NameOr(name);
        panelSprite = TaskUtils.CreateSpriteFromCollection(name, Object, new(size.X, size.Y + extendedSizeY), spriteName: spriteName,
            border: 0.5f, anchor: anchor, isCollider3d: isCollider3d);
        panelSprite.Object.LocalPosition = Vec3.Zero;
        InitPanel(name, parentTrf, size, color, isCollider3d, isCollider2D, anchor);
        return panelSprite;
    }

    void InitPanel(string name, SceneObject? parentTrf, Vec2 size, Color color, bool isCollider3d, bool isCollider2D, TaskUtils.Anchor anchor)
    {
        panelSprite!.Color = color;
        panelSprite.Anchor = (Anchor)anchor;
        if (panelSprite.Object.Get<BoxCollider>() is { } solid)
        {
            solid.Center = panelSprite.LocalBounds.Center;
            if (!isCollider3d)
            {
                Collider3d = solid;
                solid.Destroy();
            }
        }
        if (isCollider2D)
        {
            Collider2d = new SceneObject(NameOr(name) + "Prot2d", Object).Add<BoxCollider2D>();
            Collider2d.Size = size;
            if (anchor == TaskUtils.Anchor.UpperCenter) Collider2d.Object.LocalPosition = new(0, -size.Y / 2);
        }
        _size = size;
        panelHeight = size.Y;
        Object.SetParent(parentTrf);
    }

    static string NameOr(string name) => name == "" ? "DraggablePanel" : name;
}
