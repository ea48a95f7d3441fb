using Quendrix.Models.Tasks;

namespace Quendrix.Tests;

public class LayoutTests : WidgetTest
{
    static readonly Vec2 none = Vec2.Zero;

    static SceneObject Area(float width, float height)
    {
        var area = new SceneObject("area");
        area.Add<BoxCollider>().Size = new(width, height);
        return area;
    }

    [Theory]
    [InlineData(6, 100, 100, false, 3, 2)]
    [InlineData(6, 100, 100, true, 3, 2)]
    [InlineData(12, 400, 300, false, 4, 3)]
    [InlineData(7, 1000, 100, false, 7, 1)]
    [InlineData(2, 1000, 100, false, 2, 1)]
    [InlineData(5, 50, 1000, false, 1, 5)]
    [InlineData(1, 0, 0, false, 1, 1)]
    [InlineData(0, 100, 100, false, 1, 1)]
    public void ThingsGetTheColumnsAndRowsThatSuitTheirArea(int count, float width, float height, bool isExact, int columns, int rows) =>
        Assert.Equal((columns, rows), TaskUtils.GetOptimalColRowCount(new(width, height), Vec2.One, count, forceMinRemainder: isExact));

    [Fact]
    public void EveryGridHoldsAllThings()
    {
        for (int count = 1; count < 60; count++)
            foreach (float width in (float[])[20, 60, 100, 170, 900])
                foreach (bool flag in (bool[])[false, true])
                {
                    var (columns, rows) = TaskUtils.GetOptimalColRowCount(new(width, 100), new(3, 2), count, flag, !flag);
                    // The search may end one short of the last ones; rows are added when things are laid out.
                    Assert.True(columns > 0 && rows > 0, $"{count} in {width}");
                    CalcScaleIcon.GetObjsScaleToFitArea(new(3, 2), count, columns, rows, none, none, new(width, 100), out var places);
                    Assert.True(places.Length >= count);
                }
    }

    [Fact]
    public void AGridShrinksUntilItFits()
    {
        float scale = CalcScaleIcon.GetObjsScaleToFitArea(new(11, 10), 10, 10, 1, none, none, new(100, 100), out var places);
        Assert.Equal(MathF.Pow(0.98f, 5), scale, 0.0001f);
        Assert.Equal(0, places[0].X + places[9].X, 0.001f);
        Assert.Equal(2, CalcScaleIcon.GetObjsScaleToFitArea(new(10, 10), 4, 2, 2, none, none, new(100, 100), out _, startScale: 2));
    }

    [Fact]
    public void RowsBreakWhereTheNextThingHasNoRoom()
    {
        Vec2[] sizes = [new(40, 10), new(40, 10), new(40, 10)];
        Assert.Equal(1, CalcScaleIcon.GetObjsScaleToFitArea(sizes, none, none, new(100, 100), out var places));
        Assert.Equal([new(-20, 5), new(20, 5), new(0, -5)], places);
        // Rows that are given never wrap: all shrinks.
        Assert.InRange(CalcScaleIcon.GetObjsScaleToFitArea(sizes, none, none, new(100, 100), out places, newLines: [false, false, true]),
            0.75f, 0.84f);
        Assert.Equal(places[0].Y, places[2].Y);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 500)]
    [InlineData(float.NaN, 10)]
    public void NoAreaIsTooSmall(float width, float height)
    {
        var area = new Vec2(width, height);
        Vec2[] sizes = [new(40, 10), new(0, 0), new(4000, 10)];
        CalcScaleIcon.GetObjsScaleToFitArea(sizes, new(5, 5), new(5, 5), area, out _, startScale: 2);
        CalcScaleIcon.GetObjsScaleToFitArea(sizes[0], 3, 2, 2, new(5, 5), new(5, 5), area, out _);
        CalcScaleIcon.GetObjsPosToFitWidth(sizes, new bool[3], new bool[3], area, none, none);
        var parent = Area(width, height);
        Assert.Equal(6,
            TaskUtils.CreateAreasGrid(2, 3, parent, new(12, 12), new(12, 12), true, TaskChooseAnswers.ItemType.Square, Color.White).Length);
        var tile = Templates.Load("Tasks/Common/prefLetterU")!;
        Assert.Equal(2, TaskUtils.CreateLettersFitToWidth(tile, parent, area, "Hi", none, none).Length);
        TaskUtils.CreateSimpleLettersGrid(tile, "", parent, ["a", "b"], 2, none, none);
    }

    [Fact]
    public void LinesBreakAtSpacesAndLongWordsAtTheEndOfTheLine()
    {
        const string text = "ab cdefgh";
        var places = CalcScaleIcon.GetObjsPosToFitWidth([.. text.Select(_ => new Vec2(10, 10))],
            [.. text.Select(c => c == ' ')], new bool[text.Length], new(40, 100), none, none, TaskUtils.Anchor.UpperLeft)!;
        Assert.Equal([-5, -5, -5, -15, -15, -15, -15, -25, -25], places.Select(p => p.Y));
        Assert.Equal([-15, -5, 5, -15, -5, 5, 15, -15, -5], places.Select(p => p.X));
        Assert.Contains(Warnings, w => w.Contains("Word too long"));
    }

    [Fact]
    public void LettersOfAVerseKnowTheirWord()
    {
        var tiles = TaskUtils.CreateLettersFitToWidth(Templates.Load("Tasks/Common/prefLetterU")!, Area(400, 400),
            new(400, 400), "(God) is, d'or", none, none);
        var items = tiles.Select(tile => tile.Get<ItemAnim>()!).ToArray();
        Assert.Equal("GOD IS, D'OR", string.Concat(items.Select(item => item.text)));
        Assert.Equal([0, 0, 0, -1, 1, 1, 1, -1, 2, 2, 2, 2], items.Select(item => item.idMark));
        Assert.Equal([6], Enumerable.Range(0, items.Length).Where(i => items[i].isPunctuation));
    }

    [Fact]
    public void ABoardBreaksNoWordAndMarksWhatIsGiven()
    {
        var template = new SceneObject("cell");
        Sprite.Create("bgLetter", new SceneObject("frLetter", template), Texture.Solid(Color.White, 60, 60));
        template.Add<BoxCollider>();
        var cells = TaskUtils.CreateLettersGrid(template, "L", Area(400, 400), new(400, 400), "AB [CD] E", 4, none, none, out _);
        var items = cells.Select(cell => cell.Get<ItemAnim>()!).ToArray();
        // Numbers at the left and below; "CD" went to the second row as a whole.
        Assert.Equal(15, cells.Length);
        Assert.Equal(["A", "B", " ", " ", "C", "D", " ", "E"], items.Where((_, i) => i % 5 > 0 && i < 10).Select(item => item.text));
        Assert.Equal([-1, 0, 0, -1, -1, -1, 1, 1, -1, 0, -1, -1, -1, -1, -1], items.Select(item => item.selItem));
        Assert.Equal("L_006", cells[6].Name);
        Assert.Equal(("2", "1"), (items[6].tag1, items[6].tag2));
    }

    [Fact]
    public void AnAreaHangsFromItsUpperEdge()
    {
        var template = Templates.Load("Tasks/Common/prefArea1")!;
        var area = TaskUtils.CreateArea(template, "question", null, 5, new(10, 4), Color.White);
        Assert.True(area.LocalPosition == new Vec3(-1, 3, -2));
        Assert.True(area.Get<BoxCollider>()!.Size == new Vec3(10, 4));
        Assert.Equal(new Vec2(10, 4), area.Get<Sprite>()!.ShownSize);
    }
}
