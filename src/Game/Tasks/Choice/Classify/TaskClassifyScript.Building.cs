using Quendrix.Models.Tasks;

namespace Quendrix.TaskScripts;

/// <summary>Builds the groups and the cards.</summary>
public sealed partial class TaskClassifyScript
{
    const float WidestQuestion = 440;

    static readonly Color gold = Color.Parse("F0B502");

    Task.Area work = null!;
    GroupGrid grid = null!;
    GroupCell[] cells = [];
    Picture?[][] itemPictures = [];

    /// <summary>Sorted items are shown by their pictures alone.</summary>
    bool IsImageMode => task.itemGroups.SelectMany(group => group.items).First().text == "";

    Vec2 QuestionSize => itemPictures.Any(pictures => pictures.Any(picture => picture))
        ? Vec2.One * (ScreenHeight * (task.rows == 1 ? 0.25f : 0.19f))
        : new(Math.Min(0.6f * ScreenWidth, WidestQuestion), 0.12f * ScreenHeight);

    void SetAreas(Task.Area[] areas)
    {
        if (areas.LastOrDefault(area => area.name == "work" && area.oArea) is not { } found || !GroupGrid.HasCellForEachGroup(task, found))
        {
            Quit("The product of the number of rows by the number of grid columns does not correspond to the number of groups!");
            return;
        }
        work = found;
        var groups = task.itemGroups;
        var itemPaths = groups.SelectMany(group => group.items).Select(item => task.PicturePath(item.imagePath));
        LoadPictures(groups.Select(group => group.imagePath).Concat(itemPaths), pictures =>
        {
            var rest = new Queue<Picture?>(pictures[groups.Length..]);
            itemPictures = [.. groups.Select(group => group.items.Select(_ => rest.Dequeue()).ToArray())];
            CreatePlaceholdersGrid(pictures);
            LoadResult();
            SetTask();
        });
    }

    void CreatePlaceholdersGrid(Picture?[] groupPictures)
    {
        grid = new(task, work, QuestionSize, oHeaderArea ? oHeaderArea.LocalPosition.Y - bubleAreaSize.Y / 2 : ScreenHeight / 2);
        cells = [.. grid.Cells.Select((frame, i) => GroupCell.Create(work.oArea!, i, frame, groupPictures[i], task.cropCellBgImage))];
        var slotColor = work.itemsFontEffectColor.Or(Color.White.WithAlpha(0.5f));
        var itemSize = work.itemsSize == Vec2.Zero ? new Vec2(22.5f, 18.34f) * padding : work.itemsSize * (ScreenHeight / 100);
        foreach (var (cell, group) in cells.Zip(task.itemGroups))
        {
            if (group.title != "") cell.CreateGroupName(group.title, task);
            if (GroupGrid.HasScrollers(task, GroupGrid.RowsOf(task, work)))
                cell.UseScroller(group.items.Length, horizontal: task.cols == 1, itemSize, side: (int)work.itemsAlignment / 3 - 1,
                    task.answerOffset.Y * work.rect.Height / 100, slotColor);
            else cell.UseGrid(group.items.Length, IsImageMode, slotColor);
        }
        ItemCard.EvenOutFonts(cells.Select(cell => cell.NamePlate).OfType<SceneObject>());
    }

    SceneObject CreateCard(string name, int group, int item, Vec2 size, Color color) =>
        ItemCard.Create(name, work.oArea!, size, color.Or(work.itemsBgColor).Or(Color.White), itemPictures[group][item],
            task.itemGroups[group].items[item].text, work.itemsFontColor);

    /// <summary>The question has a golden rim, and not its item's own colour, which would give the group away.</summary>
    SceneObject CreateQuestion(int group, int item)
    {
        var card = CreateCard("questArea", group, item, QuestionSize - Vec2.One * padding, Color.Clear);
        ItemCard.CreateEmpty("rim", card, QuestionSize, work.selectedItemsBgColor.Or(gold), new(0, 0, 0.1f));
        card.Add<BoxCollider>().Size = QuestionSize;
        return card;
    }

    void AddToGroup(int group, int item)
    {
        var color = ColorUtils.GetColorFromRGBAstr(task.itemGroups[group].items[item].colorBg, $"{task.taskId}");
        cells[group].Add(CreateCard("card", group, item, cells[group].CardSize, color));
        ItemCard.EvenOutFonts(cells.SelectMany(cell => cell.Cards));
    }
}
