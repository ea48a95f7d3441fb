using System.Text;

namespace Quendrix;

public partial class CustomKeyboard
{
    const char Backspace = '\b';

    /// <summary>The room that a key needs with its spacing to be easy to hit, and the share of that for a letter that is left out.</summary>
    const float KeyWidth = 75, KeyHeight = 70, GapShare = 0.25f;

    const int FewestRows = 3;

    static readonly Color rowLetterColor = Color.Parse("853900");

    /// <summary>The height in which the rows for a text have keys that are easy to hit.</summary>
    public static float HeightOfRows(string text, float width) =>
        KeyHeight * ArrangeRows(TextUtils.GetNotDuplicateLetters(text), width).Split('\n').Length;

    void CreateRows(KeybType type, string text, bool isFitExactly, Vec2 keySpacing, Vec2 keyPadding)
    {
        strABC = TextUtils.GetNotDuplicateLetters(text);
        string rows = ArrangeRows(strABC, Size.X);
        if (rows == "")
        {
            Dbg.LogWarning($"CustomKeyboard: no letters for a keyboard in {Settings.Language}");
            return;
        }
        var template = CreateKeyTemplate(type);
        var keySize = template.Get<Sprite>()!.ShownSize;
        var keys = new List<SceneObject>();
        var sizes = new List<Vec2>();
        var endsRow = new List<bool>();
        foreach (char c in rows)
        {
            if (c == '\n')
            {
                endsRow[^1] = true;
                continue;
            }
            bool isGap = c != Backspace && !strABC.Contains(c);
            sizes.Add(isGap ? keySize * new Vec2(0.2f, 0.4f) : keySize);
            keys.Add(CreateRowKey(template, c, keySize, isShown: !isGap && c != Backspace));
            endsRow.Add(false);
        }
        template.Destroy();
        coloredLettersObjs = [.. keys];
        TaskUtils.SetObjsInArea(coloredLettersObjs, KeyName, [.. sizes], Object, keySpacing, keyPadding, newLines: [.. endsRow], idxColor: colorIdx,
            areaSize: UsableArea(isFitExactly));
        SceneObject first = coloredLettersObjs[0], last = coloredLettersObjs[^1];
        scaleColoredButton = first.LocalScale.X;
        RealHeight = first.LocalPosition.Y - last.LocalPosition.Y + scaleColoredButton * keySize.Y + 2 * keyPadding.Y;
        AddBackspace(coloredLettersObjs[rows.Replace("\n", "").IndexOf(Backspace)].LocalPosition, keySize * scaleColoredButton);
    }

    SceneObject CreateRowKey(SceneObject template, char letter, Vec2 size, bool isShown)
    {
        var key = template.Clone(Object);
        var text = key.GetBelow<IQenText>(inactiveToo: true) ?? UTextCreate.CreateUiTextGO(key, "letterMesh");
        text.fontStyle = FontStyle.Bold;
        text.Init(size, 30, 70, rowLetterColor, isShown ? $"{letter}" : "", TextAlignment.MiddleCenter, new(0.5f, 0.5f));
        text.gameObj.LocalPosition = new(0, 0, -padding / 2);
        key.GetOrAdd<ItemAnim>().text = $"{letter}";
        if (isShown) return key;
        key.Get<Sprite>()!.Enabled = false;
        key.Get<BoxCollider>()!.Enabled = false;
        return key;
    }

    /// <summary>The language's rows, unless they are too long for the width: then even rows in the order of the alphabet.</summary>
    static string ArrangeRows(string letters, float width)
    {
        string rows = RowsOfLanguage(letters);
        float longest = rows.Split('\n').Max(row => row.Sum(key => key == Backspace || letters.Contains(key) ? 1 : GapShare));
        int mostKeys = Math.Max(2, (int)(width / KeyWidth));
        if (letters == "" || longest <= mostKeys) return rows;

        int count = letters.Length + 1, rowCount = Math.Max(FewestRows, (count + mostKeys - 1) / mostKeys);
        int columns = (count + rowCount - 1) / rowCount;
        string keys = InAlphabet(letters).Insert(columns - 1, $"{Backspace}");
        return string.Join('\n', keys.Chunk(columns).Select(row => new string(row)));
    }

    /// <summary>In the language's own order: Ñ comes after N, not after Z.</summary>
    static string InAlphabet(string letters) =>
        string.Concat(letters.Select(letter => $"{letter}")
            .Order(StringComparer.Create(Localization.GetSpecificCulture(Settings.Language), ignoreCase: false)));

    /// <summary>
    /// Letters that the language's keyboard lacks go on behind its last row, and below when that grows too long. A language
    /// without a keyboard gets its letters in three rows.
    /// </summary>
    static string RowsOfLanguage(string letters)
    {
        string layout = TextUtils.GetKeboardLetters();
        if (layout == "")
        {
            int third = letters.Length / 3;
            return letters == "" ? "" : $"{letters[..third]}{Backspace}\n{letters[third..(2 * third + 1)]}\n{letters[(2 * third + 1)..]}";
        }
        int longest = layout.Split('\n').Max(row => row.Length), length = layout.Length - layout.LastIndexOf('\n') - 1;
        var rows = new StringBuilder(layout);
        foreach (char letter in letters.Where(letter => !layout.Contains(letter)))
        {
            if (length == longest)
            {
                rows.Append('\n');
                length = 0;
            }
            rows.Append(letter);
            length++;
        }
        return rows.ToString();
    }
}
