namespace Quendrix;

/// <summary>A picture cut to a disc in a frame, which lights up when the picture is chosen.</summary>
public class CircleSprite : Behaviour
{
    /// <summary>The frame lies between the two faces, so that each hides the other.</summary>
    const float FaceDepth = 1;

    /// <summary>The highlight around the frame, centred on the picture.</summary>
    public SceneObject? conturSel;

    public bool isSelect;

    /// <summary>The highlight is a picture of the lesson, and isn't coloured.</summary>
    public bool hasOwnHighlight;

    /// <summary>Shows the picture as a disc: the lower part of a tall picture, the middle of a wide one.</summary>
    /// <param name="pos">In the world; the middle of the frame when zero.</param>
    /// <param name="rotAngle">Half a turn about y makes it the back of a card.</param>
    public MeshVisual CreateTexture(float radius, Picture texIn, Vec3 pos = default, Vec3 rotAngle = default)
    {
        bool isBack = Math.Abs(rotAngle.Y - 180) < 1;
        var middle = (conturSel ?? Object).Position;
        var disc = MeshVisual.Create("circleTex", Object, Mesh.Disc(radius), texIn);
        disc.Object.EulerAngles = rotAngle;
        disc.Object.Position = pos == Vec3.Zero ? middle.WithZ(Object.Position.Z + (isBack ? FaceDepth : -FaceDepth))
            : pos.WithZ(Object.Position.Z - FaceDepth);
        float aspect = texIn.Size.X / texIn.Size.Y;
        if (aspect > 1) (disc.PictureScale, disc.PictureOffset) = (new(1 / aspect, 1), new((1 - 1 / aspect) / 2, 0));
        else disc.PictureScale = new(1, aspect);
        return disc;
    }

    /// <summary>A flat rectangle in place of the disc.</summary>
    /// <param name="pos">In the world.</param>
    public MeshVisual CreateTextureQuad(Vec2 Size, Picture texIn, Vec3 pos, float scale = 1)
    {
        var quad = MeshVisual.Create("quadTex", Object, Mesh.Quad(Size * scale), texIn);
        quad.Object.Position = pos.WithZ(Object.Position.Z - FaceDepth);
        return quad;
    }

    public void SelectEffect(bool enabled, bool isRight = false)
    {
        isSelect = enabled;
        if (conturSel?.Get<Visual>() is not { } light) return;
        light.Enabled = enabled;
        if (!hasOwnHighlight) light.Color = isRight ? ColorUtils.FoundRight : ColorUtils.Chosen;
    }
}
