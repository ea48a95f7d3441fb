namespace Quendrix.Scenes;

/// <summary>A vector picture is read from its text and grows; "Restart" builds the scene anew.</summary>
public sealed class SvgScene : TrialScene
{
    protected override void Show(SceneObject root)
    {
        var stage = new SceneObject("Stage", root);
        var picture = VectorPicture.Decode(Assets.Bytes("Lessons/Noah/rainbow", AssetKind.Picture)!, "test.svg");
        Sprite.Create("SVGobj", stage, picture).Object.ScaleTo(2, 1);
        Button(stage, "Restart", new(0, -380), () =>
        {
            stage.Destroy();
            picture.Free();
            Show(root);
        });
    }
}
