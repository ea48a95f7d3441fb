using Quendrix.Models.Tasks;

namespace Quendrix.TaskScripts;

/// <summary>Builds the groups and the cards.</summary>
public sealed partial class TaskClassifyScript
{
    const float WidestQuestion = 440;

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
        grid = new(task, work, QuestionSize);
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

    SceneObject CreateCard(string name, int group, int item, Vec2 size)
    {
        var model = task.itemGroups[group].items[item];
        var color = ColorUtils.GetColorFromRGBAstr(model.colorBg, $"{task.taskId}");
        // On the question the item's own colour would give its group away.
        color = (name == QuestionName ? work.itemsBgColor : color.Or(work.itemsBgColor)).Or(Color.White);
        return ItemCard.Create(name, work.oArea!, size, color, itemPictures[group][item], model.text, work.itemsFontColor);
    }

    void AddToGroup(int group, int item)
    {
        cells[group].Add(CreateCard("card", group, item, cells[group].CardSize));
        ItemCard.EvenOutFonts(cells.SelectMany(cell => cell.Cards));
    }
}
