using static Quendrix.QuendrixController;

namespace Quendrix;

/// <summary>Pictures that are loaded while the game runs, on quads.</summary>
public static partial class TaskUtils
{
    /// <summary>A quad with the picture, or white without one.</summary>
    /// <param name="sprObj">Gets it, in place of a new object.</param>
    /// <param name="roundEdges">1 is as round as the shorter side allows.</param>
    public static MeshVisual CreateSpriteQuad(Picture? texIn, Vec2 size, SceneObject? sprObj = null, float roundEdges = 0)
    {
        var quad = (sprObj ?? new SceneObject("quadSprite")).GetOrAdd<MeshVisual>();
        quad.Mesh = Mesh.Quad(size, roundEdges);
        quad.Picture = texIn;
        return quad;
    }

    /// <summary>A background that covers the screen in its own proportions, a little larger than needed.</summary>
    /// <param name="ancor">Which edge of the picture stays in sight: the lower, the upper, or both lose the same.</param>
    /// <param name="isSafeArea">Covers what lies behind notches and bars, too.</param>
    public static MeshVisual CreateSpriteInScreen(SceneObject? areaParent, Picture imageTexture,
        Anchor ancor = Anchor.MiddleCenter, bool isSafeArea = false)
    {
        var screen = new Vec2(ScreenWidth, isSafeArea ? ScreenHeightUnSafe : ScreenHeight);
        var picture = imageTexture.Size;
        var size = picture * Math.Max(screen.X / picture.X, screen.Y / picture.Y) + Vec2.One;
        var quad = CreateSpriteQuad(imageTexture, size);
        quad.Object.Name = "taskSprite";
        quad.Object.Add<BoxCollider>().Size = size;
        if (areaParent) quad.Object.SetParent(areaParent, keepWorld: false);
        float hidden = (size.Y - screen.Y) / 2;
        float y = ancor switch { Anchor.LowerCenter => hidden, Anchor.UpperCenter => -hidden, _ => 0 };
        quad.Object.LocalPosition = new(0, y - (isSafeArea ? objectsPosYoffset : 0), 0);
        return quad;
    }

    /// <summary>Four pixels of one colour.</summary>
    public static Texture CreateTexture2x2(Color color) => Texture.Solid(color);

    /// <summary>Frees an object's texture if it was created at run time.</summary>
    public static void RemoveTexture(SceneObject? go)
    {
        if (go?.Get<PictureVisual>()?.Picture is Texture { KeepsPixels: true } texture) texture.Free();
    }

    /// <summary>The flag of a language; a transparent one when it isn't here.</summary>
    public static Picture GetLangFlagTexture(string langShortCode)
    {
        string file = Localization.htFlagsFileNames.GetValueOrDefault(langShortCode) ?? $"flag-{Localization.ToFullCode(langShortCode)}.png";
        return Storage.FindFlag(file) is { } path ? Storage.GetTextureFromByte(Storage.ReadBytes(path), path) : new Texture(1, 1);
    }
}
