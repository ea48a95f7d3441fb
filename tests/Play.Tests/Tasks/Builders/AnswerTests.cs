using Quendrix.Models.Tasks;

namespace Quendrix.Tests;

public class AnswerTests : WidgetTest
{
    static readonly string[] texts = ["one", "a much longer answer than the others have", "three"];

    readonly SceneObject[] cells;

    public AnswerTests()
    {
        var area = new SceneObject("area");
        area.Add<BoxCollider>().Size = new(300, 600);
        cells = TaskUtils.CreateAreasGrid(3, 1, area, new(12, 12), new(12, 12), true, TaskChooseAnswers.ItemType.Rect, Color.White);
        for (int i = 0; i < 3; i++) cells[i].Get<ItemAnim>()!.idMark = 10 + i;
    }

    [Fact]
    public void AnswersMayStandInAnotherOrder()
    {
        TaskUtils.CreateImageTextPlholder(cells, [], texts, null, Color.Black, 12, [2, 0, 1]);
        var items = cells.Select(cell => cell.Get<ItemAnim>()!).ToArray();
        Assert.Equal([2, 0, 1], items.Select(item => item.itemId));
        Assert.Equal([12, 10, 11], items.Select(item => item.idMark));
        Assert.Equal(["three", "one", texts[1]], items.Select(item => item.text));
        Assert.Equal(["three", "one", texts[1]], cells.Select(cell => cell.GetBelow<BubbleUI_Script>()!.GetTitleText));
    }

    [Theory]
    [InlineData(false), InlineData(true)]
    public void AllAnswersAreWrittenInAboutOneSize(bool isCheckMark)
    {
        TaskUtils.CreateImageTextPlholder(cells, [new Texture(200, 100)], texts, null, Color.Black, 12, isCheckMark: isCheckMark);
        var sizes = cells.Select(cell => cell.GetBelow<IQenText>()!.fontSize).ToArray();
        Assert.InRange(sizes.Max() / sizes.Min(), 1, 1.2001f);
    }

    [Fact]
    public void PicturesStayInTheirCells()
    {
        foreach (var type in Enum.GetValues<TaskChooseAnswers.ItemType>())
            foreach (var size in (int[][])[[10, 1000], [1000, 10], [50, 50]])
            {
                TaskUtils.CreateImageTextPlholder(cells[..1], [new Texture(size[0], size[1])], ["word"], null, Color.Black, 12, itemType: type);
                Rect cell = cells[0].Get<Sprite>()!.Bounds, picture = cells[0].Find("Image")!.Get<MeshVisual>()!.Bounds;
                Assert.Equal(cell, cell.Union(picture));
                Assert.Equal((float)size[0] / size[1], picture.Width / picture.Height, 0.01f * size[0] / size[1]);
                cells[0].Find("Image")!.DestroyNow();
            }
    }

    [Fact]
    public void AWidePictureWithoutATextUsesTheWidthOfItsCell()
    {
        TaskUtils.CreateImageTextPlholder(cells[..1], [new Texture(1000, 100)], [""], null, Color.Black, 12);
        Assert.InRange(cells[0].Find("Image")!.Get<MeshVisual>()!.Bounds.Width / cells[0].Get<Sprite>()!.Bounds.Width, 0.8f, 1);
    }

    [Fact]
    public void APartOfAPictureIsCutFromItsMiddle()
    {
        var picture = new Texture(200, 100);
        picture.SetPixel(100, 50, Color.White);
        var part = TextureUtils.CropTexture(picture, new(1, 1));
        Assert.Equal(new Vec2(100, 100), part.Size);
        var silhouette = TaskUtils.GenerateSilhouette(part);
        Assert.Equal(0.4f, silhouette.GetPixel(50, 50).A, 0.01f);
        Assert.Equal(0, silhouette.GetPixel(51, 50).A);
        Assert.Null(SpriteCollectionUtils.CreateCollection([picture, null], ["a", "b"]));
    }
}
