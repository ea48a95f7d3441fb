namespace Quendrix;

// Eight colours for items that are worth something, as bubbles or as gems. The first is worth most.
public partial class ItemAnim
{
    public enum ScoreObjType { Bubble, Gem }

    static readonly int[] scores = [11, 8, 6, 4, 3, 2, 1, 0];

    static readonly Color[] bubbles = Read("850E0E 931A4C A35025 BD6E2A 1A6F2B 37236F 03557B 078E8E"),
        gems = Read("351312 5A102F 743A1A 955824 245A2E 281B4A 002B3D 025C5C"),
        bright = Read("B6312C FBCB3E 4B9CD4 E8CCA4 CF4C78 7FB152 344A95 87603E F38331 00B3C1 685185 242122");

    static readonly Color lettersGlow = Color.White.WithAlpha(0.33f);

    /// <summary>The palette index of the item's default colour.</summary>
    public int idxColorDef;

    public static Color GetColorPalette8(int i, ScoreObjType type) => (type == ScoreObjType.Bubble ? bubbles : gems)[i];

    /// <summary>
    /// Applies a palette entry's colour, score and picture, and colours the text alike. An index outside the palette gives no
    /// colour.
    /// </summary>
    /// <param name="scoreText">Replaces the text, unless it is empty.</param>
    public void SetColorScore_8(int i, ScoreObjType type, bool setColorDef = false, string scoreText = "")
    {
        itemColor = Color.Clear;
        if (i < 0 || i >= scores.Length) return;
        itemScore = scores[i];
        itemColor = GetColorPalette8(i, type);
        Object.Get<Sprite>()?.TryShow((type == ScoreObjType.Bubble ? "8primitiv_" : "diamond_") + i);
        if (Object.GetBelow<IQenText>(inactiveToo: true) is { } label)
        {
            label.color = itemColor;
            label.SetShadow(lettersGlow);
            if (scoreText != "") label.text = scoreText;
        }
        if (setColorDef) idxColorDef = i;
    }

    /// <summary>Sets the score text. A transparent colour keeps the current one.</summary>
    public void SetTextScore_8(string text, Color color = default)
    {
        if (text == "" || Object.GetBelow<IQenText>(inactiveToo: true) is not { } label) return;
        label.text = text;
        if (color != Color.Clear) label.color = color;
    }

    /// <summary>Applies one of twelve bright colours; an index outside them gives the first.</summary>
    public Color SetColorPallete12(int i) => itemColor = bright[i >= 0 && i < bright.Length ? i : 0];

    static Color[] Read(string colors) => [.. colors.Split(' ').Select(c => Color.Parse(c))];
}
