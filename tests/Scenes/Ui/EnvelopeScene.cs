/*
 * Gives an envelope its picture, starts the animation and, after a delay of 9, has it finish.
 * "Sent" appears only when the finishing animation reports its end, not when it begins.
 */
namespace Quendrix.Scenes;

/// <summary>A picture is sent twice over, then the envelope leaves.</summary>
public sealed class EnvelopeScene : UiScene
{
    protected override void Show(SceneObject root)
    {
        var area = new SceneObject("area", root);
        area.Add<BoxCollider>().Size = new(QuendrixController.ScreenWidth, 400, 0);
        var envelope = Envelope.CreateInstance("envelope", area);
        envelope.SetImage(QenSprite.CreateSpriteFromTexture("picture", null, new(512, 384), "Thumbnails/tn_snake", roundEdges: 0.1f).Object,
            new(512, 384));
        envelope.StartAnimation();
        envelope.After(9, () => envelope.FinishAnimation().OnEnd(() => Caption(root, "Sent", new(0, 0), size: 40)));
    }
}
