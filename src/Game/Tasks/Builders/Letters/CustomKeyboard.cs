namespace Quendrix;

/// <summary>
/// The keyboard of games with letters, as coloured bubbles or wooden cubes: a mixed grid of the letters that are needed
/// (<see cref="CreateInstance"/>), or the rows of the language's keyboard (<see cref="CreateInstanceWithNewLine"/>). The keys of
/// the real keyboard press it, too. Its owner calls <see cref="UpdateThis"/> once a frame.
/// </summary>
public partial class CustomKeyboard : QuendrixController
{
    /// <summary>The look of the letter keys; None is the system's own keyboard.</summary>
    public enum KeybType { None, ColoredCircle, WoodenSquare }

    /// <summary>Where the key that deletes is: at the end of the first row, in place of the last letter, or below the letters.</summary>
    public enum BackSpcPos { Default, InEnd, Separate }

    const string KeyName = "KeyBtn";

    /// <summary>The shape of the screen from which a keyboard leaves some room at its sides.</summary>
    const float WideScreen = 0.6f, WideShare = 0.9f;

    /// <summary>All keys have one colour of the palette; with -1 each has its own, which changes when it is touched.</summary>
    int colorIdx = -1;

    bool isKeyColorIndexing, isNewLetterRandom;
    BackSpcPos backSpcPos;
    SceneObject[] coloredLettersObjs = [];

    /// <summary>The scale of a key that is not pressed.</summary>
    public float scaleColoredButton { get; private set; } = 1;

    /// <summary>The size of the area that the keyboard was made for.</summary>
    public Vec2 Size { get; private set; }

    /// <summary>The height that the keys really take.</summary>
    public float RealHeight { get; private set; }

    public SceneObject[] GetButtonsObjs() => coloredLettersObjs;

    /// <summary>Creates a keyboard as a grid of letters.</summary>
    /// <param name="verseString">The letters, or any text that has them.</param>
    /// <param name="isNewLetterRandom">Each letter stands there several times, mixed, and a key may change when it is pressed. Otherwise each
    /// character gets one key, in this order.</param>
    /// <param name="boxColliderSize">Its area; that of the parent when zero.</param>
    /// <param name="isFitExactly">In the order of the alphabet, and no more keys than needed.</param>
    /// <param name="colorSprIdx">Of the palette of bubbles; -1 is any.</param>
    public static CustomKeyboard CreateInstance(SceneObject? parentTrf, KeybType keybType, string verseString, bool isNewLetterRandom = true,
        Vec2 boxColliderSize = default, BackSpcPos backSpcPos = BackSpcPos.Default, bool isFitExactly = false, Vec2 btnsPadding = default,
        int colorSprIdx = -1, bool topAlignment = false)
    {
        var keyboard = Create(parentTrf, boxColliderSize, backSpcPos, colorSprIdx);
        keyboard.isNewLetterRandom = isNewLetterRandom;
        keyboard.CreateGrid(keybType, verseString, isFitExactly, Or(btnsPadding, 0.015f), topAlignment);
        return keyboard;
    }

    /// <summary>Creates the language's own keyboard layout, showing only the letters of the text; see <see cref="ArrangeRows"/>.</summary>
    public static CustomKeyboard CreateInstanceWithNewLine(SceneObject? parentTrf, KeybType keybType,
        string verseString, Vec2 boxColliderSize = default, BackSpcPos backSpcPos = BackSpcPos.Default,
        bool isFitExactly = false, Vec2 btnsSpacing = default, Vec2 btnsPadding = default, int colorSprIdx = -1)
    {
        var keyboard = Create(parentTrf, boxColliderSize, backSpcPos, colorSprIdx);
        keyboard.CreateRows(keybType, verseString, isFitExactly, Or(btnsSpacing, 0.01f), Or(btnsPadding, 0.015f));
        return keyboard;
    }

    static CustomKeyboard Create(SceneObject? parent, Vec2 size, BackSpcPos backSpcPos, int colorIdx)
    {
        parent ??= objectsTrf;
        LetterZoom.CreateGObj(parent);
        var keyboard = new SceneObject("CustomKeyboard", parent).Add<CustomKeyboard>();
        if (size != Vec2.Zero) keyboard.Object.Add<BoxCollider>().Size = new(size.X, size.Y);
        keyboard.Size = size != Vec2.Zero ? size : TaskUtils.GetAreaSize(parent);
        (keyboard.backSpcPos, keyboard.colorIdx) = (backSpcPos, colorIdx);
        return keyboard;
    }

    static Vec2 Or(Vec2 padding, float shareOfScreen) => padding != Vec2.Zero ? padding : shareOfScreen * new Vec2(ScreenHeight, ScreenHeight);

    Vec2 UsableArea(bool isFitExactly) => safeAspect > WideScreen && !isFitExactly ? Size.WithX(WideShare * Size.X) : Size;

    SceneObject CreateKeyTemplate(KeybType type)
    {
        isKeyColorIndexing = type == KeybType.ColoredCircle;
        return type == KeybType.WoodenSquare
            ? TaskUtils.CreateCustomLetterTemplate("WoodenCube128", 45).Object
            : Templates.Instantiate("Templates/Tasks/Common/prefLetter3", Object)!;
    }
}
