/*
 * Puts three scrolling lists on one screen, each with other behaviour. Show fills a view object
 * with buttons or pictures, then hands it to Lists.Add, which attaches a ScrollingHelper, sets
 * direction, size and step, and keeps it. Lists updates the kept helpers once a frame, so a view
 * that is not added gets no updates.
 */
using static Quendrix.QuendrixController;

namespace Quendrix.Scenes;

/// <summary>An upright list of buttons with a slider, a short one that fits, and a flat one that rests at its items.</summary>
public sealed class ScrollingScene : UiScene
{
    protected override void Show(SceneObject root)
    {
        var screen = new SceneObject("lists", root).Add<Lists>();
        float width = Math.Min(ScreenWidth - 4 * padding, 720);

        Caption(root, "A long list: drag it, throw it, turn the wheel, pull the slider", new(0, 450), ScreenWidth - 40);
        var longList = View(root, new(0, 425, -100), new(width, 420));
        for (int i = 0; i < 24; i++)
        {
            int number = i + 1;
            // Rows lie 78 apart, so the last of the 24 is at -1839, far below the view height of
            // 420. The icon number rises by 3 and starts again at 0 with the seventeenth button,
            // and the colours repeat after four.
            var button = ButtonS_UI.CreateButtonS(longList, new(0, -45 - i * 78, -1), (ButtonTypes)(i * 3 % 48), new(width - 100, 64),
                new[] { ButtonColors.Blue, ButtonColors.Green, ButtonColors.Red, ButtonColors.Yellow }[i % 4], $"Lesson {number}");
            button.Object.Name = $"lesson{number}";
            button.SubscribeOnButtonClick((string name) => Log.Info("clicked " + name));
        }
        screen.Add(longList, DirectionMode.Vertical, new(width, 420)).ShowLines(true, true, ColorUtils.quendrixColors[QuendrixColors.BrownTransp]);

        Caption(root, "It fits: it gives a little, and springs back", new(0, -25), ScreenWidth - 40);
        var shortList = View(root, new(0, -50, -200), new(width, 170));
        // The second row is at -123, inside the height of 170, so there is nothing further down to
        // scroll to.
        for (int i = 0; i < 2; i++)
            ButtonS_UI.CreateButtonS(shortList, new(0, -45 - i * 78, -1), ButtonTypes.Star, new(width - 100, 64),
                ButtonColors.Green, i == 0 ? "One" : "Two");
        screen.Add(shortList, DirectionMode.Vertical, new(width, 170));

        Caption(root, "Comes to rest at a picture", new(0, -250), ScreenWidth - 40);
        var flat = View(root, new(0, -350, -300), new(ScreenWidth, 170));
        string[] thumbnails = ["tn_map", "tn_video", "tn_snake", "tn_chat", "tn_sort", "tn_match", "tn_find", "tn_mark"];
        for (int i = 0; i < thumbnails.Length; i++)
        {
            var picture = QenSprite.CreateSpriteFromTexture(thumbnails[i], flat, new(0, 130), "Thumbnails/" + thumbnails[i],
                isCollider3d: true, roundEdges: 0.2f);
            // The spacing has to equal the step of 220 given to screen.Add below, or the resting
            // places would drift away from the pictures.
            picture.Object.LocalPosition = new(i * 220, 0, -1);
        }
        screen.Add(flat, DirectionMode.Horizontal, new(ScreenWidth, 170), isUpper: false, step: 220);
    }

    /// <summary>
    /// The name hangs on the depth: only a view at exactly -100 is called longList.
    /// </summary>
    static SceneObject View(SceneObject root, Vec3 at, Vec2 size) => new(at.Z == -100 ? "longList" : "list", root) { LocalPosition = at };

    /// <summary>What a screen does for its lists.</summary>
    sealed class Lists : Behaviour
    {
        readonly List<ScrollingHelper> lists = [];

        public ScrollingHelper Add(SceneObject list, DirectionMode direction, Vec2 size, bool isUpper = true, float step = 0)
        {
            var view = list.Add<ScrollingHelper>();
            // Value is read unchecked, so the main camera must have a clear colour by now.
            view.SetScrollController(direction, size, isSetMasks: true, isUpper, padding, step,
                fadeColor: Camera.Main.Clear!.Value);
            lists.Add(view);
            return view;
        }

        protected override void OnFrame()
        {
            foreach (var list in lists) list.UpdateScrolling();
        }
    }
}
