using System.Runtime.CompilerServices;

namespace Quendrix;

/// <summary>The pencil that writes in place of a cursor. Its tip is where it stands.</summary>
static class PenTemplate
{
    [ModuleInitializer]
    internal static void Register() => Templates.Register("Templates/Tasks/Common/prefPen", () =>
    {
        var pen = Sprite.Create("pen", null, Assets.Picture("Textures/pen"));
        pen.Anchor = Anchor.LowerLeft;
        return pen.Object;
    });
}
