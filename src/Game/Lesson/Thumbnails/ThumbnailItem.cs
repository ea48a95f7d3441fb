namespace Quendrix;

/// <summary>A thumbnail as the row and the wheel see it.</summary>
public sealed class ThumbnailItem : QenItemBase
{
    public TaskThumbnailControllerBase tmbCtrl = null!;

    public override Vec2 Size { get => tmbCtrl.dimensions; set => tmbCtrl.dimensions = value; }

    protected override void Init() => tmbCtrl = Object.Get<TaskThumbnailControllerBase>()!;

    public override void SetColorEffect(Color color) => tmbCtrl.SetColorEffect(color);
    public override void EffectOnSelect(bool isSelect) => tmbCtrl.SetDarkenedEffect(!isSelect);
    public override void EffectOnPosition(float value) => tmbCtrl.ZoomOnSelect(value);
}
