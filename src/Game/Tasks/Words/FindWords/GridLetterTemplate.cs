using System.Runtime.CompilerServices;

namespace Quendrix;

/// <summary>The tile of a letter grid, which is also the box over a hidden text.</summary>
static class GridLetterTemplate
{
    public const string Name = "gridLetter", Path = "Templates/Tasks/FindWords/" + Name;
    public const float Side = 80;

    [ModuleInitializer]
    internal static void Register() => Templates.Register(Path, () =>
    {
        var tile = Sprite.Create(Name, null, TaskUtils.FindCollection("FrameCollection")!, "texture_stroke");
        tile.Size = new(Side, Side);
        tile.Object.Add<BoxCollider>().Size = new(Side, Side, 1);
        return tile.Object;
    });
}
