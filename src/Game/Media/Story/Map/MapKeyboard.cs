using static Quendrix.QuendrixController;

namespace Quendrix.TaskScripts;

/// <summary>Lays out the keyboard of a story map: which letters it offers, and how high it is in the room below the texts.</summary>
static class MapKeyboard
{
    const float NarrowScreen = 0.57f;
    const int FewLetters = 7, ManyLetters = 20;

    /// <param name="mark">The picture's mark with "keyb_".</param>
    /// <param name="texts">All texts of the map, with their missing words in parentheses.</param>
    /// <param name="phrase">Lends extra letters when the texts have too few.</param>
    public static CustomKeyboard Create(string mark, SceneObject picture, SceneObject screen, string texts, string phrase, float freeHeight)
    {
        texts = texts.ToUpperS();
        string letters = Distinct(string.Concat(texts.Split('(').Where(part => part.Contains(')')).Select(part => part[..part.IndexOf(')')])));
        if (!mark.Contains("_bottom")) return Create(mark, picture, letters, picture.Get<BoxCollider2D>()!.Size);

        float height = Height(letters.Length, freeHeight);
        if (height >= ScreenHeight * (letters.Length < FewLetters ? 0.14f : 0.16f)) letters = WithExtraLetters(letters, texts, phrase);
        var holder = new SceneObject("customKeybObj", screen);
        var size = new Vec2(ScreenWidth * (safeAspect < NarrowScreen ? 0.99f : 0.9f), height);
        var keyboard = Create(mark, holder, letters, size);
        holder.LocalPosition = new(0, NaviBarTopYPos + keyboard.RealHeight - height / 2 + padding, -3 * padding);
        return keyboard;
    }

    static CustomKeyboard Create(string mark, SceneObject parent, string letters, Vec2 size)
    {
        var keyboard = CustomKeyboard.CreateInstance(parent,
            mark.Contains("_circle") ? CustomKeyboard.KeybType.ColoredCircle : CustomKeyboard.KeybType.WoodenSquare,
            letters, boxColliderSize: size, isFitExactly: true, btnsPadding: 0.9f * padding * Vec2.One, topAlignment: true);
        // A tap between the keys reaches no answer. The box shrinks away with the keyboard.
        keyboard.Object.Add<BoxCollider2D>().Size = size;
        return keyboard;
    }

    static float Height(int letters, float free)
    {
        bool isMany = letters > ManyLetters;
        float least = ScreenHeight * (letters < FewLetters ? 0.07f : isMany ? 0.2f : 0.1f);
        if (free > 0.21f * ScreenHeight) return ScreenHeight * (safeAspect < NarrowScreen ? isMany ? 0.21f : 0.17f : isMany ? 0.18f : 0.15f);
        if (free >= least) return free;
        Dbg.LogDevWarning("Free height for Keyboard very small", "keyboard overlaps text", "MapKeyboard");
        Dbg.LogShowOnScreen("!!! Free height for Keyboard very small, it is necessary to free up space for the keyboard by raising the words "
            + "higher in one of the regions.", new(1, 0, 0));
        return least;
    }

    static string WithExtraLetters(string letters, string texts, string phrase)
    {
        if (letters.Length > 10) return letters;
        int limit = letters.Length < FewLetters ? texts.Length > 20 ? 11 : 9 : texts.Length > 25 ? 13 : 11;
        string others = Distinct(texts).Length > letters.Length + 2 ? Distinct(texts) : Distinct(phrase.ToUpperS());
        return string.Concat(letters.Union(others.Where(char.IsLetter)).Take(limit));
    }

    static string Distinct(string text) => string.Concat(text.Where(char.IsLetterOrDigit).Distinct());
}
