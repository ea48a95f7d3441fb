using System.Runtime.CompilerServices;

namespace Quendrix.TaskScripts;

/// <summary>The cells of a sea battle in their frame: water that turns over to show a letter, and numbers at two sides.</summary>
public sealed class SeaBoardView
{
    public const string Collection = "SeaBattleCollection";

    const string CellTemplate = "Templates/Tasks/Common/prefLetter5", CellName = "gridLetter", FacePath = "frLetter/bgLetter";
    const float Side = 64, CellDepth = -50, FrameDepth = -1, Rim = 9, HighestCell = 1.3f, TurnSeconds = 1, WaveSeconds = 0.08f, LongestWave = 4;

    static readonly Vec3 revealedAngles = new(90, 0, 0);
    static readonly Color foundColor = Color.Parse("FFE98A"), gapColor = Color.White.WithAlpha(0.16f);

    readonly SceneObject[] headers, cells;
    readonly Sprite frame;

    public SeaBoard Board { get; }

    /// <summary>The side of a cell on the screen.</summary>
    public float CellSide => Side * cells[0].LocalScale.X;

    public SeaBoardView(SceneObject area, string verse)
    {
        string marked = string.Concat(verse.ToUpperS().Select(c => TextUtils.IsSpaceMark(c) ? ' ' : c)) + ' ';
        var room = TaskUtils.GetAreaSize(area) - 2 * new Vec2(Rim, Rim);
        int columnCount = CountColumns(marked.Replace("[", "").Replace("]", ""), room);
        var all = TaskUtils.CreateLettersGrid(Templates.Load(CellTemplate)!, CellName, area, room, marked, columnCount, Vec2.Zero, Vec2.Zero,
            out var size, CellDepth);
        size = size.WithY(size.Y * Heighten(all, room.Y / size.Y));
        cells = [.. all.Where(cell => ItemOf(cell).tag1 != "")];
        headers = [.. all.Except(cells)];
        Board = new(string.Concat(cells.Select(cell => ItemOf(cell).text)),
            cells.Select(cell => (SeaBoard.Kind)ItemOf(cell).selItem), columnCount);

        frame = TaskUtils.CreateSpriteFromCollection("frame", area, size + 2 * new Vec2(Rim, Rim), Collection, "frame", border: 0.4f);
        frame.Object.LocalPosition = new(0, 0, FrameDepth);
        foreach (var cell in all) LabelOf(cell).fontStyle = FontStyle.Bold;
        foreach (var cell in all.Where(cell => ItemOf(cell).selItem < 0 && LabelOf(cell).text.Trim() == "")) FaceOf(cell).Color = gapColor;
        for (int cell = 0; cell < Board.Count; cell++)
            if (Board.IsRevealed(cell)) MarkLetterAsCorrect(cell);
    }

    /// <summary>A board that is as broad as its room, but low, gets higher cells: more to see and to touch. Returns by how much.</summary>
    static float Heighten(SceneObject[] cells, float free)
    {
        float factor = Math.Clamp(free, 1, HighestCell);
        foreach (var cell in cells)
        {
            var label = LabelOf(cell).gameObj;
            (cell.LocalPosition, cell.LocalScale) = (cell.LocalPosition * new Vec3(1, factor, 1), cell.LocalScale * new Vec3(1, factor, factor));
            label.LocalScale = label.LocalScale.WithY(label.LocalScale.Y / factor);
        }
        return factor;
    }

    [ModuleInitializer]
    internal static void RegisterTemplate() => Templates.Register(CellTemplate, () =>
    {
        // A cube with water in front. A quarter turn about x brings its lower side, with the letter, to the front.
        var cube = new SceneObject("prefLetter5");
        var water = Sprite.Create("frLetter", cube, TaskUtils.FindCollection(Collection)!, "water").Object;
        water.LocalPosition = new(0, 0, -Side / 2);
        var collider = water.Add<BoxCollider>();
        (collider.Size, collider.Center) = (new(Side, Side, Side), new(0, 0, Side / 2));
        var face = Sprite.Create("bgLetter", water, TaskUtils.FindCollection(Collection)!, "tile").Object;
        (face.LocalPosition, face.LocalEulerAngles) = (new(0, -Side / 2, Side / 2), -1 * revealedAngles);
        return cube;
    });

    /// <summary>Longer verses lose more cells to the gaps at the ends of their rows.</summary>
    static int CountColumns(string verse, Vec2 room)
    {
        int wordLengthMax = verse.Split(TextUtils.punctuationMarks).Max(word => word.Length);
        float extra = verse.Length switch { > 30 => 0.22f, > 20 => 0.1f, _ => 0 };
        return Math.Max(wordLengthMax, TaskUtils.GetOptimalColRowCount(room, Vec2.One, verse.Length + (int)(extra * verse.Length)).Columns);
    }

    public void Destroy()
    {
        foreach (var part in headers.Concat(cells).Append(frame.Object)) part.Destroy();
    }

    public Vec2 PlaceOf(int cell) => cells[cell].Position;

    /// <summary>The cell that a collider belongs to; -1 for any other object.</summary>
    public int CellOf(SceneObject? touched) => touched?.Parent is { } cube ? Array.IndexOf(cells, cube) : -1;

    /// <summary>Turns a cell over. Letters that were asked are yellow, given ones white.</summary>
    public void MarkLetterAsCorrect(int cell)
    {
        FaceOf(cells[cell]).Color = Board.Asked.Contains(cell) ? foundColor : Color.White;
        LabelOf(cells[cell]).color = ColorUtils.Ink;
        cells[cell].TurnLocallyTo(revealedAngles, TurnSeconds);
    }

    /// <summary>The numbers fade, so that the verse stands out.</summary>
    public void FadeOutGridBackgraund()
    {
        foreach (var visual in headers.SelectMany(header => header.Find(FacePath)!.GetAllBelow<Visual>()))
            visual.FadeTo(0.3f * visual.Alpha, 0.5f);
    }

    /// <summary>A wave through the letters, quicker on a large board.</summary>
    public IEnumerator<Wait> LettersConsecutiveZoom()
    {
        float step = Math.Min(WaveSeconds, LongestWave / cells.Length);
        foreach (var (i, cell) in cells.Index())
        {
            var letter = LabelOf(cell).gameObj;
            letter.ScaleTo(1.5f * letter.LocalScale, 0.2f).Repeat(Loop.ThereAndBack, 2).Delay(i * step);
        }
        yield return Wait.Seconds(cells.Length * step);
    }

    static ItemAnim ItemOf(SceneObject cell) => cell.Get<ItemAnim>()!;
    static Sprite FaceOf(SceneObject cell) => cell.Find(FacePath)!.Get<Sprite>()!;
    static IQenText LabelOf(SceneObject cell) => cell.GetBelow<IQenText>()!;
}
