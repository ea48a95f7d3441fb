using Quendrix.TaskScripts.Common;

namespace Quendrix.TaskScripts;

/// <summary>The built-in figures that stand on the picture of an image task. "assets/figures/simple.py" makes them.</summary>
static class ImageScenes
{
    /// <summary>The figures are drawn for a picture of this height, with the origin in its middle.</summary>
    const float PictureHeight = 512;

    /// <summary>By the first character of the task's title: each figure with the animations that taps play in turn.</summary>
    static readonly Dictionary<char, (string Figure, string[] Animations)[]> scenes = new()
    {
        ['1'] = [("lake", ["anim boat", "anim boat2"]), ("lake_fish", ["animation"]), ("lake_sower", ["anim sower"])],
        ['2'] =
        [
            ("field", ["anim sower"]), ("field_stones", ["anim stoun"]), ("field_thorns", ["anim thorns"]),
            ("field_bird", ["anim bird"]), ("field_wheat", ["anim wheat"]),
        ],
        ['3'] =
        [
            ("children", Numbered(4, "anim ch 1")), ("children_2", Numbered(3, "anim ch 2")), ("children_3", Numbered(4, "anim ch 3")),
            ("children_4", ["anim1 ch 4", "anim2 ch 4"]),
        ],
    };

    public static string[] FiguresOf(string title) => [.. SceneOf(title).Select(row => row.Figure)];

    /// <param name="height">The height in which the picture is shown.</param>
    public static SkelLoader.cSkeleton[] SkeletonsOf(string title, float height) => [.. SceneOf(title).Select(row => new SkelLoader.cSkeleton
    {
        asset = SkelTask.LoadBuiltIn(row.Figure),
        name = row.Figure,
        scale = height / PictureHeight,
        animGroups = [new(Json.Missing) { anim_names = row.Animations }],
    })];

    static (string Figure, string[] Animations)[] SceneOf(string title) => scenes.GetValueOrDefault(title.FirstOrDefault(), []);

    static string[] Numbered(int count, string name) => [.. Enumerable.Range(1, count).Select(number => $"{number} {name}")];
}
