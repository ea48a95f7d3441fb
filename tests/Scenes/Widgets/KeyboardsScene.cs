/*
 * Stacks five letter keyboards on one screen and shows in a caption which key was last used. Show
 * builds each keyboard on its own area and hands it to Keyboards, which subscribes to its input
 * and passes it the pointer position once a frame. Input is reported through Told, so that field
 * must be set before a key can be used.
 */
using static Quendrix.QuendrixController;

namespace Quendrix.Scenes;

/// <summary>All letter keyboards: mixed, in the order of the alphabet, digits in their own order, and the rows of a language.</summary>
public sealed class KeyboardsScene : UiScene
{
    protected override void Show(SceneObject root)
    {
        var screen = new SceneObject("keyboards", root).Add<Keyboards>();
        var told = Caption(root, "Touch a key, or type", new(0, 455), ScreenWidth - 40, 22);
        var size = new Vec2(Math.Min(ScreenWidth - 20, 900), 190);
        screen.Told = letter => told.text = letter;

        screen.Add(CustomKeyboard.CreateInstance(Area(330), CustomKeyboard.KeybType.ColoredCircle, "GOD IS LOVE", boxColliderSize: size));
        screen.Add(CustomKeyboard.CreateInstance(Area(135), CustomKeyboard.KeybType.WoodenSquare, "LET THERE BE LIGHT",
            boxColliderSize: size, isFitExactly: true, btnsPadding: new(10, 10)));
        // Speak switches the language of the whole game, so it has to come before the keyboard it
        // is meant for: Russian is set here for the Cyrillic letters, and English again before the
        // next one.
        VerseSamples.All[1].Speak();
        screen.Add(CustomKeyboard.CreateInstanceWithNewLine(Area(-60), CustomKeyboard.KeybType.ColoredCircle,
            "ДА БУДЕТ СВЕТ, ЁЛКА", size, colorSprIdx: 7));
        VerseSamples.All[0].Speak();
        screen.Add(CustomKeyboard.CreateInstanceWithNewLine(Area(-255), CustomKeyboard.KeybType.WoodenSquare, "IN THE BEGINNING WAS THE WORD", size));
        // The last one becomes the key that deletes.
        screen.Add(CustomKeyboard.CreateInstance(Area(-415), CustomKeyboard.KeybType.ColoredCircle, "1234567890 ",
            isNewLetterRandom: false, new(size.X, 110), CustomKeyboard.BackSpcPos.InEnd, isFitExactly: true, new(10, 10), colorSprIdx: 6));

        SceneObject Area(float y) => new("area", root) { LocalPosition = new(0, y, 0) };
    }

    sealed class Keyboards : Behaviour
    {
        readonly List<CustomKeyboard> all = [];

        public Action<string> Told = null!;

        /// <summary>
        /// A keyboard that is not added here gets neither input handlers nor updates.
        /// </summary>
        public void Add(CustomKeyboard keyboard)
        {
            all.Add(keyboard);
            keyboard.SupscribeOnInputEvents(null, () => Told("deleted"), (letter, number) => Told($"{letter}, key {number}"));
        }

        protected override void OnFrame()
        {
            foreach (var keyboard in all) keyboard.UpdateThis(InputS.mousePosition);
        }
    }
}
