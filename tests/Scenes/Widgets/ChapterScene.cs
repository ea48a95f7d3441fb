/*
 * Measures how fast a long chapter opens and scrolls, first split into many paragraphs and then as
 * a single one. Opening runs Open as a sequence that creates the viewer, waits and scrolls it.
 * Meanwhile OnFrame updates the viewer and counts frames, and Tell logs that count and begins a
 * new one at each stage.
 */
using static Quendrix.QuendrixController;

namespace Quendrix.Scenes;

/// <summary>A chapter of 6,000 words that opens a second after the start, and how long its frames take.</summary>
public sealed class ChapterScene : UiScene
{
    protected override void Show(SceneObject root)
    {
        Caption(root, "A long chapter is coming", new(0, 0), size: 30);
        root.Add<Opening>();
    }

    sealed class Opening : Behaviour
    {
        const int Words = 6000;

        TextViewer? viewer;
        double lastFrame, longest, since;
        int frames;

        protected override void OnFirstFrame() => StartSequence(Open());

        IEnumerator<Wait> Open()
        {
            foreach (var between in new[] { "\n", " " })
            {
                yield return Wait.Seconds(1);
                // Closes the count of the waiting second, so that it doesn't mix with the frames
                // of the opening.
                Tell("before");
                double start = Clock.RealTime;
                // The chapter is built as an argument of this call, so the logged time covers
                // making the text as well as the viewer.
                viewer = TextViewer.Create(Object, Vec3.Zero, new(ScreenWidth, ScreenHeight),
                    "###" + Words + " words\n" + ReadingTexts.Chapter(Words, between), contenExtends: new(0, 60));
                Log.Info($"Opened in {1000 * (Clock.RealTime - start):0} ms");
                yield return Wait.Seconds(1);
                Tell(between == " " ? "opening a single paragraph" : "opening many paragraphs");
                viewer.SetScrollPos = 1000;
                // Moves on from the position the viewer reports, one step a frame: 180 steps of
                // 11.3 make 2034 if nothing stops it.
                for (int i = 0; i < 180; i++)
                {
                    viewer.SetScrollPos = viewer.ScrollPosition + 11.3f;
                    yield return Wait.Frame;
                }
                Tell("scrolling");
                // Only the first viewer goes, to make room for the second, which stays open at the
                // end.
                if (between == "\n") viewer.Object.Destroy();
            }
        }

        protected override void OnFrame()
        {
            viewer?.UpdateTextViewer();
            longest = Math.Max(longest, Clock.RealTime - lastFrame);
            lastFrame = Clock.RealTime;
            frames++;
        }

        /// <summary>
        /// Divides the frames by the seconds since the last call: 120 frames in 2 seconds give 60.
        /// lastFrame isn't reset, so the interval in which a stage begins counts towards that
        /// stage.
        /// </summary>
        void Tell(string what)
        {
            Log.Info($"{what}: {frames / (Clock.RealTime - since):0} frames a second, the longest {1000 * longest:0} ms");
            (since, longest, frames) = (Clock.RealTime, 0, 0);
        }
    }
}
