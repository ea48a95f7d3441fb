using static Quendrix.QuendrixController;

namespace Quendrix;

/// <summary>Masks hide what scrolls out of a view.</summary>
public static partial class TaskUtils
{
    const float FadeLength = 40, FadeDepth = 10, FadeEnd = 0.06f;

    /// <param name="maskDepth">How far before the mask things are hidden.</param>
    /// <param name="is3dProtect">What is hidden can't be touched either.</param>
    /// <param name="fadeLineColor">Of a soft edge that reaches into the view. Clear: none.</param>
    /// <param name="fadeLineAnchor">The side of the view on which the soft edge begins.</param>
    public static Mask CreateSPR2DMask(string Name, SceneObject? parentTrf, Vec2 size, Vec3 lPos, float maskDepth,
        Anchor anchor = Anchor.MiddleCenter, bool is3dProtect = false, Color fadeLineColor = default, Anchor fadeLineAnchor = Anchor.MiddleCenter)
    {
        var mask = new SceneObject(Name == "" ? "Mask" : Name, parentTrf) { LocalPosition = lPos }.Add<Mask>();
        mask.Size = size;
        mask.Anchor = (Engine.Anchor)anchor;
        mask.Thickness = maskDepth;
        if (is3dProtect)
        {
            var protection = mask.Object.Add<BoxCollider>();
            protection.Size = size;
            protection.Center = new(mask.LocalBounds.Center.X, mask.LocalBounds.Center.Y, -maskDepth);
        }
        if (fadeLineColor != colorZero) AddFade(mask, fadeLineColor, fadeLineAnchor);
        return mask;
    }

    /// <summary>A mask with rounded corners.</summary>
    /// <param name="roundEdges">1 is as round as the shorter side allows.</param>
    public static Mask CreateQuadRoundedMask(Vec2 size, float roundEdges, float depth)
    {
        var mask = CreateSPR2DMask("RoundedMask", null, size, Vec3.Zero, depth);
        mask.Corner = roundEdges;
        return mask;
    }

    /// <summary>Hides what lies beside a view, up to the edges of the screen.</summary>
    /// <param name="parentTrf">The middle of the view.</param>
    public static void AddHorizontalMaskForView(SceneObject parentTrf, Vec2 viewSize, float MaskDepth,
        bool isLeftProtect = false, bool isRightProtect = false)
    {
        float half = viewSize.X / 2, x = parentTrf.Position.X;
        // A page that waits beside the screen will come to its middle.
        if (Math.Abs(x) >= ScreenWidth / 2) x = 0;
        float beside = ScreenWidth / 2 - half;
        CreateSPR2DMask("oMaskSpr2dLeft", parentTrf, new(Math.Max(0, beside + x), viewSize.Y), new(-half, 0, -1),
            MaskDepth, Anchor.MiddleRight, isLeftProtect);
        CreateSPR2DMask("oMaskSpr2dRight", parentTrf, new(Math.Max(0, beside - x), viewSize.Y), new(half, 0, -1),
            MaskDepth, Anchor.MiddleLeft, isRightProtect);
    }

    /// <summary>Hides what lies above and below a view, with soft edges where a colour is given.</summary>
    /// <param name="isUpper">The view hangs down from the parent; otherwise the parent is its middle.</param>
    /// <param name="parentBaseTrf">Where the screen's middle will be, when the view is built elsewhere.</param>
    public static (Mask Top, Mask Bottom) AddVerticalMaskForView(SceneObject parentTrf, Vec2 viewSize, float MaskDepth, bool isUpper = false,
        SceneObject? parentBaseTrf = null, bool isBotProtect = false, bool isTopProtect = false, Color fadeColor = default)
    {
        float y = parentBaseTrf ? parentBaseTrf.ToLocal(parentTrf.Position).Y : parentTrf.Position.Y;
        float top = isUpper ? 0 : viewSize.Y / 2, bottom = isUpper ? viewSize.Y : viewSize.Y / 2;
        float above = ScreenHeightUnSafe * 1.5f + top - y + 1, below = ScreenHeightUnSafe / 2 - bottom + y + 1;
        return (
            CreateSPR2DMask("oMaskSpr2dTop", parentTrf, new(viewSize.X, Math.Max(0, above)), new(0, top, 0), MaskDepth,
                Anchor.LowerCenter, isTopProtect, fadeColor, Anchor.UpperCenter),
            CreateSPR2DMask("oMaskSpr2dBot", parentTrf, new(viewSize.X, Math.Max(0, below)), new(0, -bottom, 0), MaskDepth,
                Anchor.UpperCenter, isBotProtect, fadeColor, Anchor.LowerCenter));
    }

    static void AddFade(Mask mask, Color color, Anchor side)
    {
        var (from, way, width) = side switch
        {
            Anchor.LowerCenter => (Vec2.Zero, new Vec2(0, FadeLength), mask.Size.X),
            Anchor.UpperCenter => (Vec2.Zero, new Vec2(0, -FadeLength), mask.Size.X),
            Anchor.MiddleLeft => (new Vec2(-mask.Size.X / 2, 0), new Vec2(FadeLength, 0), mask.Size.Y),
            Anchor.MiddleRight => (new Vec2(mask.Size.X / 2, 0), new Vec2(-FadeLength, 0), mask.Size.Y),
            _ => default,
        };
        if (way == Vec2.Zero) return;
        var fade = Line.Create("fade", mask.Object, [from, from + way], width, Color.White);
        fade.Object.LocalPosition = new(0, 0, -FadeDepth);
        fade.RoundCaps = false;
        fade.SetColors([color, color.WithAlpha(FadeEnd)]);
    }
}
