namespace Quendrix;

/// <summary>A panel that comes in from the right side, in a frame with a round end.</summary>
public class PanelBase : DraggingHandler
{
    const float ParkedPosZ = -20;

    protected static SceneObject CreateGO(string name, SceneObject? parentTrf, float panelHeight = 0)
    {
        var panel = Templates.Instantiate("Templates/Collections/FrameCollection")!;
        var end = panel.Clone(panel, "Circle").Get<Sprite>()!;
        end.Object.LocalPosition = new(end.Bounds.Width / 2, 0, -1);
        end.Anchor = Anchor.MiddleCenter;
        panel.Add<BoxCollider2D>();
        panel.Name = name;
        panel.SetParent(parentTrf);
        return panel;
    }

    /// <summary>Builds the panel hidden beyond the right edge. Its left end is round and as high as the panel.</summary>
    protected virtual void CreateTemplate(float panelHeight)
    {
        var sprite = Object.Get<Sprite>()!;
        var size = new Vec2(1.5f * ScreenWidth, panelHeight);
        float scale = sprite.Picture ? panelHeight / sprite.Picture.Size.Y : 1;
        sprite.Scale = new(scale, scale);
        sprite.Size = size / scale;
        sprite.Anchor = Anchor.MiddleLeft;
        if (Object.Find("Circle")?.Get<Sprite>() is { } end)
        {
            end.Scale = sprite.Scale;
            end.Color = ColorUtils.quendrixColors[QuendrixColors.BlueLight];
            end.Object.LocalPosition = new(panelHeight / 2, 0, -1);
        }
        var collider = Object.GetOrAdd<BoxCollider2D>();
        collider.Size = size;
        collider.Offset = new(size.X / 2, 0);
        Object.LocalPosition = new(ScreenWidth, 0, ParkedPosZ);
    }
}
