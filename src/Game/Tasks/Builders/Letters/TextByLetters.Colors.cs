/*
 * Paints the verse's tiles: the sprite behind a letter shows its state, and the label carries the
 * letter. SetColors fills the shared colour fields that the marking methods read. A right letter
 * is painted here only in the default view; otherwise the listener gets it. A sprite's running
 * tweens are killed before it takes a new colour, so that an old fade or blink cannot paint over
 * it.
 */
namespace Quendrix;

public partial class TextByLetters
{
    const float FadeSeconds = 0.3f;

    /// <summary>What the owner chooses. A clear colour is none.</summary>
    /// <param name="textPhCorrectHex">Behind right and given letters.</param>
    /// <param name="textPhIncorrectHex">Behind blank and wrong ones.</param>
    /// <param name="verseHighlightedColor">Behind the one that is typed next.</param>
    /// <param name="verseHighlightedTextColor">Of letters that fly.</param>
    /// <param name="bubbleColor">Behind the verse.</param>
    public record struct VColors(Color textPhCorrectHex, Color textPhIncorrectHex, Color verseHighlightedColor, Color verseTextColor,
        Color verseHighlightedTextColor, Color bubbleColor);

    Color verseColor, verseBlankColor, verseHighlightedColor, verseTextColor, verseHighlightedTextColor;

    static Color correctLetterColor => ColorUtils.quendrixColors[QuendrixColors.Yellow];
    static Color hilightLetterColor => ColorUtils.quendrixColors[QuendrixColors.White];

    void SetColors(VColors colors)
    {
        (verseColor, verseBlankColor, verseHighlightedColor) = (colors.textPhCorrectHex, colors.textPhIncorrectHex, colors.verseHighlightedColor);
        verseTextColor = colors.verseTextColor.Or(ColorUtils.quendrixColors[QuendrixColors.Black]);
        verseHighlightedTextColor = colors.verseHighlightedTextColor;
    }

    /// <summary>
    /// The colour reaches only the listener; the default view uses its own.
    /// </summary>
    protected void MarkLetterAsCorrect(SceneObject letterObj, Color color, bool isSetViewed)
    {
        if (isViewDefault) MarkLetterAsCorrectDef(letterObj, isSetViewed);
        else OnMarkLetterAsCorrect?.Invoke(letterObj, color, isSetViewed);
    }

    void MarkLetterAsCorrectDef(SceneObject letter, bool isSetViewed)
    {
        FadeColor(SpriteOf(letter), verseColor.Or(correctLetterColor));
        if (isSetViewed && taskScript) taskScript.SetViewed();
        // This closes the tile: GetNextLetterIdx passes over it from now on, and Flies no longer
        // lets its letter go.
        ItemOf(letter).isMarked = true;
        if (verseHighlightedTextColor != Color.Clear) TextOf(letter).color = verseTextColor;
    }

    /// <summary>
    /// Set at once and not faded, because ShowFirstLetter finds a blank tile by comparing its
    /// sprite with exactly this colour.
    /// </summary>
    public void MarkLetterAsIncorrect(SceneObject letter) => SetSprColor(letter, verseBlankColor);

    void SetLetterBgColor(SceneObject letter)
    {
        SetSprColor(letter, verseHighlightedColor.Or(hilightLetterColor));
        // Must come after SetSprColor, which would kill the blink.
        if (isBlinkCursor) BlinkColor(SpriteOf(letter), verseBlankColor);
    }

    static void SetSprColor(SceneObject letter, Color color)
    {
        SpriteOf(letter).KillTweens();
        SpriteOf(letter).Color = color;
    }

    public static void FadeColor(Sprite sprite, Color color)
    {
        sprite.KillTweens();
        sprite.ColorTo(color, FadeSeconds);
    }

    /// <summary>
    /// Runs until KillTweens is called on the sprite.
    /// </summary>
    public static void BlinkColor(Sprite sprite, Color color) => sprite.ColorTo(color, FadeSeconds).Repeat(Loop.ThereAndBack);

    /// <summary>Shows or hides a tile's letter. A transparent colour keeps the current one.</summary>
    public static void SetCharacterVisible(SceneObject lettersObj, bool value, string text = "", Color charColor = default)
    {
        var label = TextOf(lettersObj);
        label.Visible = value;
        // The text is replaced when hiding too, so hiding without a text empties the label.
        label.text = text;
        if (charColor != Color.Clear) label.color = charColor;
    }

    /// <summary>
    /// Grows with the tile's own scale: at 0.5 the punch is 0.15.
    /// </summary>
    static void Hop(SceneObject letter) => letter.PunchScale(0.3f * letter.LocalScale, 0.4f, elasticity: 0.4f);
    static void Shake(SceneObject letter) => letter.PunchPosition(new(6, 0), 0.4f);
}
