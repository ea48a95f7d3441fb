using static Quendrix.QuendrixController;

namespace Quendrix.Scenes;

/// <summary>
/// An English and a Russian text to read. Hold and drag marks words, two taps a verse, a tap wakes the lamb. A passage and
/// a word are marked already.
/// </summary>
public sealed class ReadingScene : UiScene
{
    protected override void Show(SceneObject root)
    {
        bool isWide = ScreenWidth > 1.5f * ScreenHeight;
        var size = isWide ? new Vec2(ScreenWidth / 2 - 1.5f * padding, ScreenHeight - 2 * padding)
            : new(ScreenWidth - 2 * padding, ScreenHeight / 2 - 1.5f * padding);
        var place = isWide ? new Vec2(-size.X / 2 - padding / 2, 0) : new(0, size.Y / 2 + padding / 2);

        var english = Text(root, place, size, ReadingTexts.English);
        english.Search("the darkness he called Night");
        english.SelectWords(english.ParagraphsList[1], 1, 3, false, Color.Parse("BFE8D8"));
        english.SetScrollPos = 0;
        Localization.UpdateLangugesJson(Assets.Text("texts/languages")!.Replace("\"gb\"", "\"ru\""), false);
        Settings.Language = "ru";
        // Each view hides what lies above and below it at its own depth.
        Text(root, new(-place.X, -place.Y, -20), size, ReadingTexts.Russian);
    }

    static TextViewer Text(SceneObject root, Vec3 place, Vec2 size, string text)
    {
        SceneObject[] items = [Picture("LIGHT", "Lessons/Creation/light"), Picture("ARK", "Lessons/Noah/ark"), Lamb()];
        var viewer = TextViewer.Create(root, place, size, text, items: items, additionalData: "skel\nLAMB;idle;happy");
        foreach (var item in items)
            if (item.Parent == root) item.Destroy();
        root.Add<Reader>().Viewer = viewer;
        return viewer;

        SceneObject Picture(string name, string path) =>
            QenSprite.CreateSpriteFromTexture(name, root, new(200, 200), path, isCollider2d: true).Object;

        SceneObject Lamb()
        {
            var lamb = SkeletonFigure.Create(SkeletonAsset.Load("figures/lamb")!, root, withBoxes: false);
            lamb.Object.Name = "LAMB";
            lamb.Object.LocalScale = new(0.4f, 0.4f, 1);
            return lamb.Object;
        }
    }

    /// <summary>What a screen does for its text.</summary>
    public sealed class Reader : Behaviour
    {
        public TextViewer Viewer { get; set; } = null!;

        protected override void OnFrame() => Viewer.UpdateTextViewer();
    }
}
