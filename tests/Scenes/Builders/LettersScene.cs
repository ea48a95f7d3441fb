/*
 * Builds letters in four ways from tile templates: keys in an area, a verse fitted to a width, a
 * grid of single letters, and cubes at different angles. Show loads or makes each template and
 * passes it to a TaskUtils method, or clones it itself for the cubes. Area supplies the panels
 * that hold the keys and the grid.
 */
using static Quendrix.QuendrixController;

namespace Quendrix.Scenes;

/// <summary>Keys, a verse of tiles, a board to find words on, and the tiles that turn.</summary>
public sealed class LettersScene : UiScene
{
    protected override void Show(SceneObject root)
    {
        var bubble = Templates.Load("Templates/Tasks/Common/prefLetter3")!;
        var tile = Templates.Load("Templates/Tasks/Common/prefLetterU")!;

        // The size is given twice, to the panel and to the letters, and the two must agree for the
        // keys to fill their panel.
        TaskUtils.CreateLettersToArea(bubble, "key", Area(root, new(0, 400), new(520, 130)), new(520, 130),
            "ABCDEFGHIJKLMNOP", 8, new(8, 8), isIndexedColor: true);
        var wood = TaskUtils.CreateCustomLetterTemplate("WoodenCube128", 45, border: 0.3f).Object;
        // The hyphen, umlauts, ß and question mark try signs beyond plain A to Z.
        TaskUtils.CreateLettersToArea(wood, "key", Area(root, new(0, 270), new(520, 110)), new(520, 110), "QWERTY-ÄÖÜß?", 8, new(6, 6));

        // Its lines are counted from the upper edge.
        var verse = new SceneObject("verse", root) { LocalPosition = new(0, 205, 0) };
        TaskUtils.CreateLettersFitToWidth(tile, verse, new(520, 230), "God is love, and he that dwelleth in love (dwelleth) in God…",
            new(4, 10), new(10, 10), 0.55f);

        // The grid takes strings, so each character becomes a string of its own.
        string[] letters = [.. "NOAHARKDOVESEARAINRAFTLAMB".Select(c => $"{c}")];
        TaskUtils.CreateSimpleLettersGrid(tile, "cell", Area(root, new(-120, -240), new(260, 350), QuendrixColors.BlueLight),
            letters, 5, new(4, 4), new(10, 10));

        var turning = TaskUtils.CreateRotatingLetterTemplate();
        for (int i = 0; i < 5; i++)
        {
            var cube = turning.Clone(root);
            cube.LocalPosition = new(150, -70 - 90 * i, -5);
            // From 0 to -90 degrees in five steps, which shows the stages of a turn standing
            // still.
            cube.LocalEulerAngles = new(-22.5f * i, 0, 0);
            // A cube holds several texts; all are set, so the letter is there whichever of them
            // faces the viewer.
            foreach (var text in cube.GetAllBelow<IQenText>()) text.text = "Ä";
        }
    }

    static SceneObject Area(SceneObject root, Vec2 at, Vec2 size, QuendrixColors color = QuendrixColors.White) =>
        TaskUtils.CreatePanel(root, at, size, 0.5f, color).Object;
}
