/*
 * Shows an English and a Russian text with gaps and fills one gap in each per tap. Show lays each
 * text on a paper panel of its own and adds it to Texts, which keeps the list and the number of
 * the next word. The button calls Texts.Find, while OnFrame lets both texts scroll.
 */
using static Quendrix.QuendrixController;

namespace Quendrix.Scenes;

/// <summary>Texts with missing words, in two languages. Each tap on the button finds the next word of both.</summary>
public sealed class BlanksScene : UiScene
{
    /// <summary>
    /// Square brackets mark the missing words, counted from 0 in reading order: word 0 is "Noah"
    /// here and "овцу" in the Russian text.
    /// </summary>
    const string English =
        "God said to [Noah], “Make an [ark] of gopher wood.” Two of every living [creature] went in, and it rained for "
        + "[forty] days and forty nights. "
        + "Then Noah sent out a [dove]. She came back with an [olive] leaf, and he knew that the earth was dry. God set a "
        + "[rainbow] in the clouds: never again a [flood].";
    const string Russian = "Пастух искал одну [овцу], пока не [нашёл] её. Он взял её на [плечи] и [обрадовался].";

    protected override void Show(SceneObject root)
    {
        // Leaves 20 free at each side and stops growing at 900: a screen 720 wide gives 680.
        float width = Math.Min(ScreenWidth - 40, 900);
        var texts = new SceneObject("texts", root).Add<Texts>();
        texts.Add(TextWithMissingWords.CreateInstance(Paper(new(0, 300, 0), 280), English, paddingX: 4, isShowFirstLetter: true));
        texts.Add(TextWithMissingWords.CreateInstance(Paper(new(0, -40, -20), 340), Russian, paddingX: 4));
        // The typed lambda parameter chooses the subscription that takes an int; other scenes
        // choose the one with a string.
        ButtonS_UI.CreateButtonS(root, new(0, -300, -20), ButtonTypes.NoIcon, new Vec2(240, 64), ButtonColors.Green, "Find a word")
            .SubscribeOnButtonClick((int _) => texts.Find());

        // What scrolls out of the upper one is hidden at its own depth; the lower one lies before that.
        SceneObject Paper(Vec3 at, float height) => TaskUtils.CreatePanel(root, at, new(width, height), 0.5f, QuendrixColors.White).Object;
    }

    sealed class Texts : Behaviour
    {
        readonly List<TextWithMissingWords> all = [];
        int found;

        public void Add(TextWithMissingWords text) => all.Add(text);

        public void Find()
        {
            // Both texts get the same index, so it may grow only after the loop. The first tap
            // passes 0, the second 1.
            foreach (var text in all) text.SetWordDescriptions(found, isLoadingResult: false);
            found++;
        }

        protected override void OnFrame()
        {
            foreach (var text in all) text.UpdateScroll();
        }
    }
}
