/*
 * Compares building a screen full of labels, buttons and sprites with drawing it. Build replaces
 * the screen held in a captured variable, and the drawing action draws whatever screen was built
 * last. One build before the comparison makes sure that there is a screen to draw and keeps
 * first-time loading out of the measurement.
 */
using Quendrix.Engine;
using SkiaSharp;
using static Quendrix.QuendrixController;

namespace Quendrix.Bench;

/// <summary>Building a busy screen against drawing it once, its pictures being loaded.</summary>
static class ScreenBench
{
    const int Labels = 60, Buttons = 30, Sprites = 40;

    static readonly ButtonTypes[] icons = [ButtonTypes.Play, ButtonTypes.Home, ButtonTypes.Bible, ButtonTypes.Heart, ButtonTypes.Settings];

    public static Comparison Run(SKSurface surface, GRContext skia, int width, int height)
    {
        Scene.Reset();
        Camera.CreateMain();
        InitBaseObjs();
        var renderer = new Renderer();
        SceneObject? screen = null;
        // Round -1 gives the labels the numbers -60 to -1, so the texts of round 0, from 0 to 59,
        // are still new.
        Build(-1);
        return Comparison.Of($"building a screen of {Labels} fitted labels, {Buttons} buttons and {Sprites} sprites", Build, "drawing it once", _ =>
        {
            renderer.Forget();
            renderer.Draw(surface.Canvas, width, height);
            skia.Flush(submit: true, synchronous: true);
        }, 3);

        void Build(int round)
        {
            // Without this the screens would pile up and drawing would cost more each round. The
            // removal counts as part of building.
            screen?.DestroyNow();
            screen = new SceneObject("screen", objectsTrf);
            for (var i = 0; i < Sprites; i++)
                QenSprite.CreateSpriteFromCollection("sprite", screen, new(60, 60), "ButtonIconCollection",
                    "circleR40", border: 0.5f).Object.LocalPosition = Place(i, 8, 5);
            for (var i = 0; i < Buttons; i++)
                ButtonS_UI.CreateButtonS(screen, Place(i, 5, 0), icons[i % icons.Length], new Vec2(100, 50), btnCaption: "Go");
            for (var i = 0; i < Labels; i++)
            {
                var text = UTextCreate.CreateUiTextGO(screen);
                // Every screen has texts that were never seen before.
                text.Init(new(90, 40), 5, 40, Color.Black, $"Blessed are the merciful {round * Labels + i}");
                text.gameObj.LocalPosition = Place(i, 6, -5);
            }
        }

        // Fills rows from the left, 500 units wide and 80 apart. With 8 columns, i = 9 is the
        // second place of the second row: x = (1 - 4) * 500 / 8 = -187.5 and y = 440 - 80 = 360.
        // The row is a whole-number division.
        static Vec3 Place(int i, int columns, float z) => new((i % columns - columns / 2f) * 500 / columns, 440 - i / columns * 80, z);
    }
}
