namespace Quendrix;

/// <summary>Boards of letters: one to find words on, and one with numbers at its sides.</summary>
public static partial class TaskUtils
{
    /// <summary>A letter of a numbered board, and the last bracket before it.</summary>
    public record struct myLetter(char chLetter, int braketType);

    static readonly Color rowNumber = Color.Parse("EF4036"), columnNumber = Color.Parse("00ADEF");

    /// <summary>Letters in columns, row by row. Cells without a letter can't be touched and have the place -1.</summary>
    /// <param name="ObjTopHeight">What stands above the board and may need some of its room.</param>
    public static SceneObject[] CreateSimpleLettersGrid(SceneObject instantObj, string name_base, SceneObject areaParent,
        string[] arLetter, int columCount, Vec2 gridOffset, Vec2 gridPadding, float iconPosZ = ItemDepth,
        float ObjTopHeight = 0, Color fontColor = default)
    {
        if (arLetter.Length == 0 || columCount < 1) return [];
        Vec2 area = GetAreaSize(areaParent), size = instantObj.GetBelow<Sprite>(inactiveToo: true)!.ShownSize, room = area - 2 * gridPadding;
        int rows = (arLetter.Length + columCount - 1) / columCount;
        float scale = Fit(room, out var places);
        float free = area.Y - size.Y * rows * scale;
        if (ObjTopHeight >= free / 2 - gridPadding.Y && ObjTopHeight >= free - 2 * gridPadding.Y)
            scale = Fit(room - new Vec2(0, ObjTopHeight), out places);

        if (fontColor.A == 0) fontColor = new(0.2f, 0.2f, 0.2f);
        return [.. places.Select((place, i) =>
        {
            bool isLetter = i < arLetter.Length;
            var cell = CreateCell(instantObj, name_base, areaParent, i, place, iconPosZ, scale);
            var text = UTextCreate.CreateUiTextGO(cell, "letterMesh");
            SetLetter(text, "", 0.9f * size, fontColor, LetterSize, -1);
            text.FontSize(60, 20);
            text.text = isLetter ? arLetter[i] : "";
            var item = cell.Get<ItemAnim>()!;
            item.itemCoord = (i % columCount, i / columCount);
            item.selItem = isLetter ? 0 : -1;
            item.text = text.text;
            if (!isLetter && cell.GetBelow<BoxCollider>() is { } collider) collider.Enabled = false;
            return cell;
        })];

        float Fit(Vec2 room, out Vec2[] places) =>
            CalcScaleIcon.GetObjsScaleToFitArea(size, columCount * rows, columCount, rows, gridOffset, gridOffset, room, out places);
    }

    /// <summary>
    /// A board whose letters are still hidden, with numbers left of its rows and below its columns. Words are not broken.
    /// Letters in brackets are given: their place is 1, that of the others 0, and that of all that is no letter -1.
    /// </summary>
    /// <param name="ShiftYtop">How much lower it stands.</param>
    public static SceneObject[] CreateLettersGrid(SceneObject instantObj, string name_base, SceneObject areaParent,
        Vec2 areaSize, string arLetter, int columCount, Vec2 gridOffset, Vec2 gridPadding, out Vec2 gridSize,
        float iconPosZ = ItemDepth, float ShiftYtop = 0, bool isParentAlignUP = false)
    {
        gridSize = Vec2.Zero;
        if (columCount < 1) return [];
        var letters = BreakIntoRows(ReadLetters(arLetter), columCount);
        int rows = letters.Count / columCount, columns = columCount + 1;
        var size = instantObj.GetBelow<Sprite>(inactiveToo: true)!.ShownSize;
        float scale = CalcScaleIcon.GetObjsScaleToFitArea(size, columns * (rows + 1), columns, rows + 1,
            gridOffset, gridOffset, areaSize - 2 * gridPadding, out var places);
        gridSize = size * new Vec2(columns, rows + 1) * scale;
        var down = new Vec2(0, isParentAlignUP ? (ShiftYtop + areaSize.Y) / 2 : ShiftYtop);
        return [.. places.Select((place, i) =>
        {
            var cell = CreateCell(instantObj, name_base, areaParent, i, place - down, iconPosZ, scale);
            int row = i / columns, column = i % columns;
            if (column == 0) SetHeader(cell, row < rows ? $"{row + 1}" : "", rowNumber);
            else if (row == rows) SetHeader(cell, $"{column}", columnNumber);
            else SetHiddenLetter(cell, letters[row * columCount + column - 1], row + 1, column);
            return cell;
        })];
    }

    static SceneObject CreateCell(SceneObject template, string name, SceneObject parent, int number, Vec2 place, float z, float scale)
    {
        var cell = template.Clone(parent, name == "" ? null : NumberedName(name, number));
        cell.LocalScale = new(scale, scale, scale);
        cell.LocalPosition = new(place.X, place.Y, z);
        cell.GetOrAdd<ItemAnim>().itemId = number;
        return cell;
    }

    static void SetHiddenLetter(SceneObject cell, myLetter letter, int row, int column)
    {
        var item = cell.Get<ItemAnim>()!;
        (item.tag1, item.tag2, item.text) = ($"{row}", $"{column}", $"{letter.chLetter}");
        item.selItem = letter.braketType == 1 ? 1 : 0;
        if (TextUtils.IsPunctuationMark(letter.chLetter) || letter.chLetter == ' ')
            SetHeader(cell, item.text, Color.Black.WithAlpha(0.7f), Color.White);
        else SetCellText(cell, item.text, Color.Clear);
    }

    /// <summary>Turned to its face from the start, and not to be touched.</summary>
    static void SetHeader(SceneObject cell, string text, Color color, Color? ground = null)
    {
        SetCellText(cell, text, color).Color = ground ?? Color.White.WithAlpha(0.8f);
        cell.LocalEulerAngles = new(90, 0, 0);
        cell.Get<ItemAnim>()!.selItem = -1;
        if (cell.GetBelow<BoxCollider>() is { } collider) collider.Enabled = false;
    }

    static Sprite SetCellText(SceneObject cell, string letter, Color color)
    {
        var face = cell.Find("frLetter/bgLetter")!.Get<Sprite>()!;
        SetLetter(UTextCreate.CreateUiTextGO(face.Object, "letterMesh"), letter, 0.9f * face.ShownSize, color, LetterSize, -1);
        return face;
    }

    static List<myLetter> ReadLetters(string marked)
    {
        var letters = new List<myLetter>();
        int bracket = 0;
        foreach (char c in marked)
        {
            if (c == '[') bracket = 1;
            else if (c == ']') bracket = 2;
            else letters.Add(new(c, bracket));
        }
        return letters;
    }

    /// <summary>Fills up with spaces, so that no word that fits into a row runs over its end, and no row begins with a space.</summary>
    static List<myLetter> BreakIntoRows(List<myLetter> letters, int columns)
    {
        var space = new myLetter(' ', 0);
        for (int start = columns; start < letters.Count; start += columns)
        {
            if (letters[start].chLetter == ' ')
            {
                letters.RemoveAt(start);
                continue;
            }
            int gap = letters.FindLastIndex(start - 1, columns, letter => letter.chLetter == ' ');
            if (gap >= 0) letters.InsertRange(gap, Enumerable.Repeat(space, start - gap - 1));
        }
        while (letters.Count % columns != 0) letters.Add(space);
        return letters;
    }
}
