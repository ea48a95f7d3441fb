using Quendrix.TaskScripts.Common;

namespace Quendrix.Scenes;

/// <summary>The paints and tools of the painting screens, with the menu folded out.</summary>
public sealed class DrawPanelScene : UiScene
{
    protected override void Show(SceneObject root) => DrawPanel.Create(root, DrawPanel.PanelMode.basic).ShowMenu = true;
}
