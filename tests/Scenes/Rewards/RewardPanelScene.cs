namespace Quendrix.Scenes;

/// <summary>The panel with a glad character slides down.</summary>
public sealed class RewardPanelScene : UiScene
{
    protected override void Show(SceneObject root) =>
        RewardPanel.CreatePanelObj(root, isGirlSkel: true, isShowScore: true, color: Color.White).ShowPanel(0.5f);
}
