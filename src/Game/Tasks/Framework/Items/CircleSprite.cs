namespace Quendrix;

/// <summary>A picture cut to a disc in a frame, which lights up when the picture is chosen.</summary>
public class CircleSprite : Behaviour
{
    /// <summary>The light around the frame; the picture stands in its middle.</summary>
    public SceneObject? conturSel;

    public SceneObject? conturObj;
    public bool isSelect;

    SceneObject Middle => conturSel ?? Object;

    /// <summary>A disc. Of a picture that isn't square it shows the lower part, or the middle of a wide one.</summary>
    /// <param name="pos">In the world; the middle of the frame when zero.</param>
    /// <param name="rotAngle">Half a turn about y makes it the back of a card.</param>
    public MeshVisual CreateTexture(float radius, Picture texIn, Vec3 pos = default, Vec3 rotAngle = default)
    {
        bool isBack = Math.Abs(rotAngle.Y - 180) < 1;
        var middle = Middle.Position;
        var disc = MeshVisual.Create("circleTex", Object, Mesh.Disc(radius), texIn);
        disc.Object.EulerAngles = rotAngle;
        disc.Object.Position = pos == Vec3.Zero ? middle.WithZ(middle.Z + (isBack ? 10 : -10)) : pos.WithZ(middle.Z - 4);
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
        quad.Object.Position = pos.WithZ(Middle.Position.Z - 4);
        return quad;
    }

    /// <summary>Puts the frame on the side that looks at the child: behind the front picture, or before it.</summary>
    public void SetCounturPos(bool isOpposit)
    {
        if (conturObj) conturObj.LocalPosition = conturObj.LocalPosition.WithZ(isOpposit ? 15 : -15);
    }

    public void SelectEffect(bool enabled)
    {
        if (conturSel?.Get<Visual>() is { } light) light.Enabled = enabled;
        isSelect = enabled;
    }
}
