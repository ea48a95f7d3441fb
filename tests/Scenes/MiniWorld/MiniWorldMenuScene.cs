namespace Quendrix.Scenes;

/// <summary>The level behind its own menu, which lessons never show.</summary>
public class MiniWorldMenuScene : MiniWorldScene
{
    protected override bool HasMenu => true;
}
