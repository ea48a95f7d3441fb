/*
 * Compares scrolling a long paragraph with scrolling a short one, drawn by the same renderer on
 * the same surface. Run sets up an installation in a temporary folder and a fresh scene, then
 * Scrolling makes a viewer for each text and returns the action to be timed. The folder is deleted
 * after the installation is closed.
 */
using Quendrix.Engine;
using SkiaSharp;
using static Quendrix.QuendrixController;

namespace Quendrix.Bench;

/// <summary>A long text moves like a short one: only what shows may cost.</summary>
static class ReadingBench
{
    const int FramesARound = 5;
    const string Verse = "And God saw every thing that he had made, and, behold, it was very good.";

    public static Comparison Run(SKSurface surface, GRContext skia, int width, int height)
    {
        // How a text is set depends on the child's language.
        var folder = Directory.CreateTempSubdirectory("quendrix-bench-");
        Installation.Open(folder.FullName, null);
        Scene.Reset();
        Camera.CreateMain();
        InitBaseObjs();
        var renderer = new Renderer();
        // The verse has 15 words, so 400 of them make 6,000 and 20 make 300.
        var comparison = Comparison.Of("scrolling a paragraph of 6,000 words", Scrolling(400), "scrolling one of 300", Scrolling(20), 1.25);
        Installation.Close();
        folder.Delete(recursive: true);
        return comparison;

        Action<int> Scrolling(int verses)
        {
            var viewer = TextViewer.Create(objectsTrf, Vec3.Zero, new(width, height), string.Join(' ', Enumerable.Repeat(Verse, verses)));
            return round =>
            {
                viewer.Object.Active = true;
                for (var i = 0; i < FramesARound; i++)
                {
                    // The position goes on from round to round: round 2, frame 3 stands at 13 *
                    // 2.3 = 29.9.
                    viewer.SetScrollPos = (round * FramesARound + i) * 2.3f;
                    viewer.UpdateTextViewer();
                    renderer.Draw(surface.Canvas, width, height);
                    // Waits for the GPU, so that its work falls into the measured time.
                    skia.Flush(submit: true, synchronous: true);
                }
                // Both viewers hang in the same scene; left active, this one would be drawn in the
                // other's frames too.
                viewer.Object.Active = false;
            };
        }
    }
}
