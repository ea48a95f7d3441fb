using System.Runtime.CompilerServices;

namespace Quendrix;

/// <summary>The white panel with round corners that all panels are made from.</summary>
static class PanelTemplate
{
    [ModuleInitializer]
    internal static void Register() => Templates.Register("Templates/Common/Panel", () =>
    {
        var panel = Sprite.Create("Panel", null, TaskUtils.FindCollection("ButtonIconCollection")!, "panelCircle");
        panel.Borders = Borders.All(0.5f);
        panel.Object.Add<BoxCollider>().Size = panel.Size;
        return panel.Object;
    });
}
