/*
 * Registers at module load a builder that assembles a gem sprite with a touch box and a child
 * emitter of stars, and returns the gem's object.
 */
using System.Runtime.CompilerServices;

namespace Quendrix;

/// <summary>A gem that sparkles.</summary>
static class CrystalTemplate
{
    const float Side = 56;

    [ModuleInitializer]
    internal static void Register() => Templates.Register("Templates/Tasks/Common/prefCrystal", () =>
    {
        var gem = Sprite.Create("prefCrystal", null, TaskUtils.FindCollection("FrameCollection")!, "diamond_7");
        gem.Size = new(Side, Side);
        // 72.8 units a side, so a touch just beside the gem still counts.
        gem.Object.Add<BoxCollider>().Size = new(1.3f * Side, 1.3f * Side, 1);
        var sparkles = new SceneObject("sparkles", gem.Object) { LocalPosition = new(0, 0, -0.1f) }.Add<Particles>();
        sparkles.Picture = Assets.Picture("Textures/star");
        sparkles.Rate = 4;
        sparkles.Lifetime = 1;
        sparkles.StartSpeed = 8;
        sparkles.StartSize = (6, 14);
        sparkles.Radius = Side / 2;
        // Clear at both ends, so stars fade in and out instead of popping.
        sparkles.ColorsOverLife = [Color.White.WithAlpha(0), Color.White, Color.White.WithAlpha(0)];
        return gem.Object;
    });
}
