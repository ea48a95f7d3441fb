/*
 * Lets the player fill in a verse in one of several languages. A button per sample calls Play,
 * which throws away the old board and builds caption, verse and keyboard anew under a fresh one.
 * Verse and keyboard are wired to each other there, and OnFrame drives both. Show calls Play once
 * itself, because OnFrame needs a verse and a keyboard.
 */
using static Quendrix.QuendrixController;

namespace Quendrix.Scenes;

/// <summary>A verse to fill in, with its keyboard, as the game of key verses has it. Touch the keys, or type.</summary>
public sealed class VerseScene : UiScene
{
    protected override void Show(SceneObject root)
    {
        var game = new SceneObject("game", root).Add<Game>();
        var samples = VerseSamples.All;
        // Five paddings are three gaps and two margins, which holds for four samples. At a width
        // of 1000 and a padding of 20, each button is 225 wide and the first starts 20 from the
        // edge.
        float width = (ScreenWidth - 5 * padding) / samples.Length;
        for (int i = 0; i < samples.Length; i++)
        {
            var sample = samples[i];
            var place = new Vec3((i - (samples.Length - 1) / 2f) * (width + padding), ScreenHeight / 2 - 36, -30);
            ButtonS_UI.CreateButtonS(root, place, ButtonTypes.NoIcon, new Vec2(width, 48), ButtonColors.Blue, sample.Name)
                .SubscribeOnButtonClick((int _) => game.Play(sample));
        }
        game.Play(samples[0]);
    }

    sealed class Game : Behaviour
    {
        TextByLetters verse = null!;
        CustomKeyboard keyboard = null!;
        SceneObject? board;
        bool isLong;

        /// <summary>Each time it is the other verse: the long one, then the short one.</summary>
        public void Play(VerseSamples sample)
        {
            if (board) board.Destroy();
            board = new SceneObject("board", Object);
            sample.Speak();
            // The languages share this switch: after the long English verse at the start, a first
            // press on Русский brings its short one.
            isLong = !isLong;
            var told = Caption(board, "", new(0, 20 - ScreenHeight / 2));
            // What scrolls out of the verse is hidden at its own depth, and so would this be.
            told.gameObj.LocalPosition += new Vec3(0, 0, -20);

            float width = ScreenWidth - 2 * padding, top = ScreenHeight / 2 - 70;
            var work = Area("work", new(width, 0.46f * ScreenHeight), top, 0);
            // At a height of 1000 and a padding of 10, the verse area reaches from 430 to -30 and
            // the keys from -50 to -410, which leaves room for the caption at -480.
            var keys = Area("work2", new(width, 0.36f * ScreenHeight), top - 0.46f * ScreenHeight - 2 * padding, -20);
            var white = ColorUtils.quendrixColors[QuendrixColors.WhiteTransp];
            verse = TextByLetters.CreateInstance(work, isLong ? sample.Long : sample.Short, isScrollable: true, Vec2.Zero, new(padding, padding),
                new(Color.Clear, white, Color.Clear, Color.Clear, Color.White, Color.Clear));
            // The order matters: the keys come from the missing letters of the verse, and the
            // verse then takes the key objects in InitLettersObjs.
            keyboard = CustomKeyboard.CreateInstance(keys, CustomKeyboard.KeybType.ColoredCircle, verse.missingLetters);
            keyboard.UpdateRowColumn = true;
            keyboard.SupscribeOnInputEvents(verse.OnMouseDownBtn, verse.OnMouseUpBackSpBtn, verse.OnMouseUpButton);
            verse.InitLettersObjs(keyboard.GetButtonsObjs(), isLettersAnimated: true, new(2, 4), 0.75f, isBlinkCursor: false);
            verse.SubscribeOnSetLetterEffect(keyboard.BurstLetterColor);
            verse.SubscribeOnCheckAllCorrect((isAllCorrect, _, open) => told.text = isAllCorrect ? "Well done!" : $"{open} letters to go");
            verse.PreProcessingLetterObjects();
            verse.StartSequence(verse.AnimLettersToColor());
        }

        SceneObject Area(string name, Vec2 size, float top, float z)
        {
            var area = new SceneObject(name, board) { LocalPosition = new(0, top - size.Y / 2, z) };
            area.Add<BoxCollider2D>().Size = size;
            return area;
        }

        protected override void OnFrame()
        {
            // Neither the verse nor the keyboard is updated until the animation has ended.
            if (verse.isAnimationRun) return;
            verse.UpdateThis();
            keyboard.UpdateThis(InputS.mousePosition);
        }
    }
}
