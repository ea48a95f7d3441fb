using Quendrix.Testing;

namespace Quendrix.Scenes;

/// <summary>
/// Forty lessons are fetched from a server in this program while something moves. Tells how long the longest frame took, and
/// how long it took before, when nothing else went on: children must not notice a difference.
/// </summary>
public sealed class DownloadsScene : UiScene
{
    const int Count = 40, Columns = 5;
    const double Quiet = 3;
    const float Step = 96, Size = 84;

    protected override void Show(SceneObject root)
    {
        if (!Localization.IsLanguagesInit) Localization.UpdateLangugesJson(Assets.Text("texts/languages")!, false);
        Settings.Language = "gb";
        var server = new ContentServer(Path.Combine(AppContext.BaseDirectory, "assets", "Preloaded"));
        server.Repeat(1, Count);
        Storage.tempServerFromDeepLink = server.Host;
        Storage.Clear("/lessons");

        var watch = new SceneObject("Watch", root).Add<Watch>();
        watch.Server = server;
        watch.Said = Caption(root, "Looking for lessons", new(0, 440));
        var dancer = QenSprite.CreateSpriteFromTexture("Dancer", root, new(60, 60), "Textures/star");
        dancer.Object.LocalPosition = new(0, 395);
        dancer.Object.Add<Turning>();
        Storage.GetStringFromWeb(Storage.GetLessonsJsonPath("gb", 1), 1, index =>
        {
            Lesson.InitializeLessonsFromJson(index ?? "", forceLessonRefresh: true);
            var lessons = Lesson.lessons.Where(lesson => lesson.number > 2000).TakeLast(Count).ToList();
            DownloadLessonAssetsController.CancelAllDownloads(systemOnly: true);
            for (int i = 0; i < lessons.Count; i++)
                new SceneObject(lessons[i].title, root) { LocalPosition = new((i % Columns - 2) * Step, 320 - i / Columns * Step) }.Add<Tile>()
                    .Show(lessons[i]);
            // The server packs each copy when it is asked for the first time. That is none of the game's work.
            int left = lessons.Count;
            foreach (var lesson in lessons)
                WebRequest.Get(server.Url($"/lessons/images/raster/{lesson.number}/1024/images.zip")).WhenDone(_ =>
                {
                    if (--left == 0) watch.Begin(lessons);
                });
        });
    }

    /// <summary>A lesson's icon under a shade that goes away.</summary>
    sealed class Tile : Behaviour
    {
        Lesson lesson = null!;
        RadialProgress progress = null!;

        public void Show(Lesson shown)
        {
            lesson = shown;
            Storage.GetTexture("/lessons/icons/level1/raster/128/1.png", picture =>
            {
                if (picture != null) QenSprite.CreateSpriteFromTexture("icon", Object, new(Size, Size), picture, roundEdges: 0.2f);
            });
            Object.Add<BoxCollider>().Size = new(Size, Size, 1);
            progress = new SceneObject("progress", Object).Add<RadialProgress>();
            progress.SetStartProgress();
        }

        protected override void OnFrame()
        {
            if (lesson.WasDownloaded) progress.UpdateProgress(100);
            else if (DownloadLessonAssetsController.GetForLessonNumber(lesson) is { } job) progress.UpdateProgress(job.Progress);
        }
    }

    sealed class Watch : Behaviour
    {
        public ContentServer Server = null!;
        public IQenText Said = null!;
        double start, last, before, longest;
        bool isOver;

        public void Begin(List<Lesson> lessons)
        {
            // The pictures themselves cost a frame or two.
            After(1, () => start = last = Clock.RealTime);
            After(1 + Quiet, () =>
            {
                (before, longest, start) = (longest, 0, Clock.RealTime);
                foreach (var lesson in lessons) DownloadLessonAssetsController.AddLessonForDownload(lesson.number);
            });
        }

        protected override void OnFrame()
        {
            DownloadLessonAssetsController.CheckForDownload();
            if (start == 0 || isOver) return;
            longest = Math.Max(longest, Clock.RealTime - last);
            last = Clock.RealTime;
            if (before == 0) return;
            int here = Lesson.lessons.Count(lesson => lesson.number > 2000 && lesson.WasDownloaded);
            Said.text = FormattableString.Invariant(
                $"{here} lessons in {last - start:f1} s, longest frame {longest * 1000:f0} ms, before {before * 1000:f0} ms");
            isOver = DownloadLessonAssetsController.lessonsForDnld.Count == 0;
            if (isOver) Dbg.Log(Said.text);
        }

        protected override void OnDestroy()
        {
            DownloadLessonAssetsController.CancelAllDownloads(systemOnly: false);
            Storage.tempServerFromDeepLink = "";
            Lesson.Clear();
            Server.Dispose();
        }
    }
}
