/*
 * Sets three verses with gaps on one screen and routes a single keyboard to whichever is chosen.
 * The local Add lays out a verse and gives it to Game; AddKeyboard has to run after the last one,
 * because it collects the missing letters of the verses it finds. A verse gets Choose as its
 * callback, which changes chosen and the cursors, and the keyboard handlers look chosen up at each
 * press.
 */
using static Quendrix.QuendrixController;

namespace Quendrix.Scenes;

/// <summary>Several short verses on one picture, each in a bubble that points at what it is about. They share a keyboard.</summary>
public sealed class VerseBubblesScene : UiScene
{
    static readonly Vec2 spacing = new(2, 4);

    protected override void Show(SceneObject root)
    {
        var game = new SceneObject("game", root).Add<Game>();
        Add("Let there be (light)", new(-110, 330), new(240, 130), new(120, 260));
        Add("(Небо) и (земля)", new(110, 100), new(270, 150), new(-150, 40));
        Add("God saw that it was (good).", new(-60, -110), new(330, 90), new(170, -190));
        game.AddKeyboard(root);

        void Add(string text, Vec2 at, Vec2 size, Vec2 about)
        {
            var star = QenSprite.CreateSpriteFromCollection("star", root, new(60, 60), "ButtonIconCollection", "starIcon");
            star.Object.LocalPosition = new(about.X, about.Y, 5);
            var picture = new SceneObject("picture", root) { LocalPosition = new(at.X, at.Y, -5) };
            // size goes in by reference and may come back changed, so the instance has to be
            // created after this call. The other results are handed to the verse in the steps
            // below.
            var letters = TextByLetters.GetAreaSizeByMaxFontSize(picture, text, new(10, 8), ref size, 4.5f,
                spacing, 1, out var formatted, out var missing, out var remaining, out var words);
            // The text is left empty here because the formatted one is set right after.
            var verse = TextByLetters.CreateInstance(picture, "", isScrollable: false, size, Vec2.Zero,
                new(Color.Parse("CDEBB0"), Color.Parse("E3DDD3"), Color.Parse("FBCB3E"), Color.Clear, Color.Clear, Color.White),
                currIdxCb: game.Choose, tilePosition: about);
            verse.VerseFormattedStr = formatted;
            game.Add(verse);
            verse.InitLettersObjs(null, isLettersAnimated: false, spacing, 1, isBlinkCursor: true, letters);
            verse.PreProcessingLetterObjects(missing, remaining, words);
        }
    }

    sealed class Game : Behaviour
    {
        readonly List<TextByLetters> verses = [];
        CustomKeyboard keyboard = null!;
        int chosen;

        public void Add(TextByLetters verse)
        {
            // The id is the index in verses, which lets Choose and the handlers use one number for
            // both.
            verse.id = verses.Count;
            verses.Add(verse);
        }

        public void AddKeyboard(SceneObject root)
        {
            var area = new SceneObject("keys", root) { LocalPosition = new(0, -350, -10) };
            keyboard = CustomKeyboard.CreateInstance(area, CustomKeyboard.KeybType.WoodenSquare,
                string.Concat(verses.Select(verse => verse.missingLetters)), boxColliderSize: new(ScreenWidth - 20, 200),
                isFitExactly: true, btnsPadding: 0.9f * new Vec2(padding, padding));
            // Lambdas are needed here: verses[chosen].OnMouseUpButton as a method group would stay
            // bound to the verse chosen at this moment.
            keyboard.SupscribeOnInputEvents(() => verses[chosen].OnMouseDownBtn(), () => verses[chosen].OnMouseUpBackSpBtn(),
                (letter, key) => verses[chosen].OnMouseUpButton(letter, key));
            Choose(0, 0);
        }

        /// <summary>Only one of them shows where the next letter goes.</summary>
        public void Choose(int letter, int verse)
        {
            chosen = verse;
            foreach (var other in verses) other.EnableCursor(other.id == verse);
        }

        protected override void OnFrame()
        {
            foreach (var verse in verses) verse.UpdateThis();
            keyboard.UpdateThis(InputS.mousePosition);
        }
    }
}
