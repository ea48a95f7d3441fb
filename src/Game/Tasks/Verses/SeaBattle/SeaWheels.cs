namespace Quendrix.TaskScripts;

/// <summary>
/// The controls below the board: a help wheel with every hidden letter and its place, and under it the wheel of letters, the fire
/// button, and the wheels of columns and rows.
/// </summary>
public sealed class SeaWheels
{
    const string ColumnColor = "#00ADEFFF", RowColor = "#EF4036FF";

    /// <summary>The room that the controls take at their full size.</summary>
    static readonly Vec2 fullSize = new(560, 265);
    const float DiscSide = 50, HelpZoom = 1.5f, HelpY = 72, LowerY = -66, FireSide = 120, FireDepth = -50;

    readonly SeaBoard board;
    readonly WheelAiming oWheelLetters, oWheelCoorV, oWheelCoorG, oWheelHelp;
    readonly string letters;
    readonly SceneObject footer;
    readonly float scale;

    public ButtonS FireButton { get; }
    public char Letter => letters[oWheelLetters.SelectedItemIndex];
    public bool IsLetterTurning => oWheelLetters.isAnimating;

    /// <summary>The cell that the wheels of rows and columns show.</summary>
    public int Cell => oWheelCoorV.SelectedItemIndex * board.Columns + oWheelCoorG.SelectedItemIndex;

    public string HelpLabel => oWheelHelp.strSelected;

    public SeaWheels(SceneObject footer, SeaBoard board)
    {
        (this.footer, this.board) = (footer, board);
        var room = TaskUtils.GetAreaSize(footer);
        scale = fullSize.ScaleToFit(room);
        letters = string.Concat(board.Asked.Select(board.LetterAt).Distinct());

        oWheelLetters = CreateWheel("LettersAdj", new(180, 45, 180), new(-172, LowerY), "LineMeter");
        oWheelLetters.CreatePointsW(8, [.. letters.Select(letter => Colored(letter, "#FFFFFFFF"))], Color.White, 44, inlStyleTextMesh: true);
        oWheelCoorG = CreateWheel("CoorGAdj", new(90, 45, 90), new(122, LowerY), "LineMeter1");
        oWheelCoorG.CreatePointsW(6, Numbers(board.Columns, ColumnColor), Color.White, 35, inlStyleTextMesh: true);
        oWheelCoorV = CreateWheel("CoorVAdj", new(90, 40, 90), new(228, LowerY), "LineMeter1", tilt: 90);
        oWheelCoorV.CreatePointsW(6, Numbers(board.Rows, RowColor), Color.White, 35, inlStyleTextMesh: true);
        oWheelHelp = CreateWheel("HelpAdj", new(520, 45, 520), new(0, HelpY), "LineMeter1", hasArrows: true);
        oWheelHelp.OnShowLabel = ShowHelp;
        oWheelHelp.CreatePointsW(8, [.. board.Asked.Select(HelpFor)], ColorUtils.Ink, 38, inlStyleTextMesh: true, pointZoomFactor: HelpZoom);
        oWheelHelp.AimSize = new(23, 19);
        oWheelHelp.SubscribeOnSelectItem(FollowHelp);

        var button = TaskUtils.CreateSpriteFromCollection("FireButton", footer, scale * new Vec2(FireSide, FireSide), SeaBoardView.Collection,
            "button_red", isCollider3d: true).Object;
        button.LocalPosition = new(-3 * scale, LowerY * scale, FireDepth);
        FireButton = button.Add<ButtonS>();
    }

    WheelAiming CreateWheel(string name, Vec3 size, Vec2 place, string cover, float tilt = 0, bool hasArrows = false)
    {
        var wheel = WheelAiming.CreateNewInstance(name, footer, size * scale, new(0, 0, tilt), hasArrows, Assets.Picture("Materials/" + cover));
        wheel.Object.LocalPosition = place * scale;
        wheel.IsFadeEffect = true;
        return wheel;
    }

    static string Colored(object text, string color) => $"{UTextCreate.ColorOpenTag}{color}>{text}{UTextCreate.ColorCloseTag}";

    static string[] Numbers(int count, string color) => [.. Enumerable.Range(1, count).Select(number => Colored(number, color))];

    string HelpFor(int cell) =>
        $"{board.LetterAt(cell)}({Colored(cell % board.Columns + 1, ColumnColor)},{Colored(cell / board.Columns + 1, RowColor)})";

    /// <summary>In place of the label: the letter, and its column and row on discs in the colours of their wheels.</summary>
    void ShowHelp(IQenText label, int entry)
    {
        label.gameObj.Active = false;
        var face = label.gameObj.Parent!;
        face.Find("help")?.Destroy();
        // New texts keep their size and direction in the world, so they come onto the turned drum only when all is in its place.
        var help = new SceneObject("help");
        int cell = board.Asked[entry];
        UTextCreate.CreateFitted(help, "letter", $"{board.LetterAt(cell)}", new(64, 74), new(-56, 0), 64, ColorUtils.Ink, FontStyle.Bold);
        AddDisc(help, "column", cell % board.Columns + 1, ColumnColor, 4);
        AddDisc(help, "row", cell / board.Columns + 1, RowColor, 58);
        help.SetParent(face, keepWorld: false);
        help.LocalPosition = new(0, 0, -0.2f);
        help.LocalScale = new(scale / HelpZoom, scale / HelpZoom, 1);
    }

    static void AddDisc(SceneObject parent, string name, int number, string color, float x)
    {
        var disc = UiSprites.CreateRounded(name, parent, "circleR40", new(DiscSide, DiscSide), ColorUtils.HexToColor(color));
        disc.Object.LocalPosition = new(x, 0);
        UTextCreate.CreateFitted(disc.Object, "number", $"{number}", new(DiscSide - 8, DiscSide), new(0, 0, -0.1f), 36, Color.White, FontStyle.Bold);
    }

    void FollowHelp(int entry) => Turn(oWheelLetters, letters.IndexOf(board.LetterAt(board.Asked[entry])));

    static void Turn(WheelAiming wheel, int entry) => wheel.SetPoint(wheel.Labels[entry]);

    public void ShowCell(int cell)
    {
        Turn(oWheelCoorV, cell / board.Columns);
        Turn(oWheelCoorG, cell % board.Columns);
    }

    /// <summary>True for the collider of the wheel of rows or of columns.</summary>
    public bool IsCoordinateWheel(SceneObject? touched) =>
        touched?.GetAbove<WheelAiming>() is { } wheel && (wheel == oWheelCoorV || wheel == oWheelCoorG);

    /// <summary>Turns the help wheel to a stored label, if it has that.</summary>
    public void RestoreHelp(string label) => oWheelHelp.SetToItemIdx(Array.IndexOf(oWheelHelp.Labels, label));

    /// <summary>Turns the help wheel on until its entry is a hidden letter, and the wheel of letters to that letter.</summary>
    /// <returns>That letter's cell; -1 when none is left.</returns>
    public int SetNextPoint()
    {
        int entry = board.NextHelp(oWheelHelp.SelectedItemIndex);
        if (entry < 0) return -1;
        Turn(oWheelHelp, entry);
        FollowHelp(entry);
        return board.Asked[entry];
    }

    public void SetPause(bool value)
    {
        foreach (var wheel in All) wheel.SetPauseWheel(value);
    }

    public void Destroy()
    {
        foreach (var wheel in All) wheel.Object.Destroy();
        FireButton.Object.Destroy();
    }

    WheelAiming[] All => [oWheelLetters, oWheelCoorV, oWheelCoorG, oWheelHelp];
}
