namespace Quendrix;

/// <summary>
/// Something small on a screen that can be told apart, chosen and laid out: an answer, a picture, a thumbnail. Each kind
/// shows in its own way that it is chosen, coloured or in the middle of a row.
/// </summary>
public class QenItemBase : Behaviour
{
    public int itemId;

    /// <summary>The index of the task that the item stands for.</summary>
    public int taskIdx;

    /// <summary>The group that it was marked for.</summary>
    public int idMark;
    public bool isMarked;
    public Color itemColor;
    public string tag1 = "", tag2 = "";

    protected Vec2 _size;

    public virtual Vec2 Size { get => _size; set => _size = value; }
    public virtual bool IsSelected { get; set; }
    public virtual string Text { get; set; } = "";

    protected override void OnCreate() => Init();

    protected virtual void Init() { }

    /// <summary>A tint over its own colours, alpha included.</summary>
    public virtual void SetColorEffect(Color color) { }

    public virtual void EffectOnSelect(bool isSelect) { }

    /// <summary>Called with how near the item is to the front of a row; 0 at its own place.</summary>
    public virtual void EffectOnPosition(float value) { }
}
