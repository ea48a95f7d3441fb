/*
 * Lays out six grids of answer cells, one below the other, to compare the ways in which
 * TaskUtils.CreateImageTextPlholder fills them. Show gives each grid a height, a shape and a
 * callback; the local Fill makes the area and its cells and hands these to the callback. Pictures,
 * names and colours are shared by the grids and matched by position.
 */
using Quendrix.Models.Tasks;
using static Quendrix.QuendrixController;

namespace Quendrix.Scenes;

/// <summary>Cells with answers: beside and below their pictures, with boxes to tick, filled by a picture, and words alone.</summary>
public sealed class AnswersScene : UiScene
{
    static readonly string[] names = ["Noah", "A very long answer that needs two lines", "Lions", "The ark"],
        files = ["Noah/noah", "Noah/rainbow", "Noah/lions", "Noah/scene"];

    protected override void Show(SceneObject root)
    {
        var pictures = files.Select(file => Assets.Picture("Lessons/" + file)).ToArray();
        var ink = ColorUtils.quendrixColors[QuendrixColors.TextDefault];
        Color[] colors = [Color.Parse("FFE98A"), Color.Parse("A8D88A"), Color.Parse("8ADAD6"), Color.Parse("F79C8E")];

        Fill(370, 190, 2, 2, TaskChooseAnswers.ItemType.Rect,
            cells => TaskUtils.CreateImageTextPlholder(cells, pictures, names, colors, ink, padding, isRounded: true));
        Fill(200, 130, 1, 4, TaskChooseAnswers.ItemType.Square, cells =>
        {
            TaskUtils.CreateImageTextPlholder(cells, pictures, ["Noah", "Rainbow", "Lions", "Noah's ark"], null,
                ink, padding, [2, 0, 1, 3], itemType: TaskChooseAnswers.ItemType.Square);
            // Selected after the filling, so that the effect meets a finished cell.
            cells[1].GetBelow<AreaHelper>()!.SelectEffect(true);
        });
        Fill(65, 120, 2, 2, TaskChooseAnswers.ItemType.Rect, cells => TaskUtils.CreateImageTextPlholder(cells, [], names, colors, ink, padding));
        Fill(-65, 120, 2, 2, TaskChooseAnswers.ItemType.Rect,
            cells => TaskUtils.CreateImageTextPlholder(cells, [], names, null, ink, padding, isCheckMark: true));
        // Two cells for four pictures and names: the lists may be longer than the grid.
        Fill(-225, 180, 1, 2, TaskChooseAnswers.ItemType.Rect,
            cells => TaskUtils.CreateImageTextPlholder(cells, pictures, names, null, ink, padding, isCheckMark: true));
        Fill(-390, 130, 1, 4, TaskChooseAnswers.ItemType.Square, cells =>
        {
            TaskUtils.CreateImageTextPlholder(cells, pictures, names, null, ink, padding, isCheckMark: true, isFillShape: true, isRounded: true);
            // The box is found by its name below the cell, so this needs isCheckMark in the call
            // above.
            cells[2].Find("Checkbox")!.Get<Sprite>()!.Color = Color.Parse("2C8717");
        });

        void Fill(float y, float height, int rows, int columns, TaskChooseAnswers.ItemType type, Action<SceneObject[]> fill)
        {
            // The area's size is told through its collider, which must be there before the grid is
            // made. Here y is the middle: 370 with a height of 190 spans 275 to 465, and the next,
            // 200 with 130, ends at 265, which leaves a gap of 10.
            var area = new SceneObject("area", root) { LocalPosition = new(0, y, 0) };
            area.Add<BoxCollider>().Size = new(530, height);
            fill(TaskUtils.CreateAreasGrid(rows, columns, area, new(padding, padding), new(padding, padding), true, type, Color.White));
        }
    }
}
