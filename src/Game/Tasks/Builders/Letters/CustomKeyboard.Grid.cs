/*
 * Builds a keyboard as a grid of equal keys. CreateGrid first has KeepLetters or MixLetters choose
 * the letters, which also sets the column count and the backspace slot. It then lays out keys from
 * a temporary template, and adds the backspace key last, because that reads those fields and the
 * finished keys.
 */
namespace Quendrix;

public partial class CustomKeyboard
{
    const float KeyPosZ = -4;

    /// <summary>Above FewLetters the backspace key takes two slots. A mixed grid has at least FewKeys keys.</summary>
    const int FewLetters = 12, FewKeys = 15;

    /// <summary>The letters that it offers, each once.</summary>
    string strABC = "";

    int letterColumCount, backspaceSlot, backspaceLetterCount = 1;

    void CreateGrid(KeybType type, string text, bool isFitExactly, Vec2 keyPadding, bool isAtTop)
    {
        var area = UsableArea(isFitExactly);
        string letters = isNewLetterRandom ? MixLetters(text, area, isFitExactly) : KeepLetters(text, area);
        var template = CreateKeyTemplate(type);
        var keySize = template.Get<Sprite>()!.ShownSize;
        coloredLettersObjs = TaskUtils.CreateLettersToArea(template, KeyName, Object, area, letters, letterColumCount,
            keyPadding, KeyPosZ, isNewLetterRandom, isKeyColorIndexing, idxColor: colorIdx, replaceDashes: true, topAlignment: isAtTop);
        template.Destroy();
        // Without keys there is nothing to measure, and AddBackspace would fail on the last key.
        if (coloredLettersObjs.Length == 0) return;

        SceneObject first = coloredLettersObjs[0], last = coloredLettersObjs[^1];
        scaleColoredButton = first.LocalScale.X;
        RealHeight = first.LocalPosition.Y - last.LocalPosition.Y + scaleColoredButton * (keySize.Y + 2 * keyPadding.Y);
        AddBackspace(keySize * scaleColoredButton);
    }

    string KeepLetters(string text, Vec2 area)
    {
        strABC = text;
        letterColumCount = TaskUtils.GetOptimalColRowCount(area, Vec2.One, text.Length, forceMinRemainder: true).Columns;
        // The end of the first row, or the last letter if the row isn't full: 3 letters in 5
        // columns give slot 2.
        backspaceSlot = Math.Clamp(letterColumCount - 1, 0, Math.Max(0, text.Length - 1));
        return text;
    }

    /// <summary>The letters of the grid, with spaces in the slots of the backspace key at the end of the first row.</summary>
    string MixLetters(string text, Vec2 area, bool isFitExactly)
    {
        strABC = TextUtils.GetNotDuplicateLetters(text);
        if (strABC == "") return "";
        if (isFitExactly) strABC = TextUtils.Alphabetize(strABC);
        backspaceLetterCount = strABC.Length > FewLetters ? 2 : 1;
        int needed = strABC.Length + backspaceLetterCount;
        var (columns,
            rows) = TaskUtils.GetOptimalColRowCount(area, Vec2.One, isFitExactly ? needed : Math.Max(needed, FewKeys), forceMinRemainder: true);
        letterColumCount = columns;

        // Letters repeat to fill the grid: 10 letters need 11 slots, raised to 15; in 5 columns
        // and 3 rows, 14 remain beside the backspace key, so the first four letters come twice.
        int count = Math.Max(columns * rows, needed) - backspaceLetterCount;
        string grid = string.Concat(Enumerable.Range(0, count).Select(i => strABC[i % strABC.Length]));
        if (!isFitExactly) grid = TaskUtils.RandomString(grid);
        backspaceSlot = columns - backspaceLetterCount;
        // One column with a two-slot key gives -1, where Insert would throw; the key then gets a
        // single slot after the last letter.
        if (backspaceSlot >= 0) return grid.Insert(backspaceSlot, new(' ', backspaceLetterCount));
        Dbg.LogWarning($"CustomKeyboard: {columns} columns are too few for the letters \"{strABC}\"; the backspace key goes to the end");
        (backspaceSlot, backspaceLetterCount) = (grid.Length, 1);
        return grid + ' ';
    }
}
