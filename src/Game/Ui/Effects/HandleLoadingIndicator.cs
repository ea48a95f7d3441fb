namespace Quendrix;

/// <summary>Lets the stripes of its object run on while something loads. Nothing in the game makes one.</summary>
public class HandleLoadingIndicator : Behaviour
{
    static readonly Vec2 tiling = new(8, 1);

    public float offsetSpeed = 1;

    float offset;

    protected override void OnFrame()
    {
        offset = (offset - Clock.Delta * offsetSpeed) % 1;
        if (Object.Get<MeshVisual>() is not { } stripes) return;
        stripes.Repeats = true;
        stripes.PictureOffset = new(offset, 0);
        stripes.PictureScale = tiling;
    }
}
