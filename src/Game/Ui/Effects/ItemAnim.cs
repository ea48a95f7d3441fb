namespace Quendrix;

/// <summary>What a task knows about one of its items (a letter, a word, an answer, a picture), and how the item moves.</summary>
public partial class ItemAnim : Behaviour
{
    // What these mean is up to the task.
    public int itemId, taskId, idMark, itemScore, selItem;
    public string text = "", tag1 = "", tag2 = "";
    public Color itemColor;
    public (int Column, int Row) itemCoord;
    public bool isMarked, isPunctuation, isNewLine, unknownState;
    public Collider2D? collider2d;

    /// <summary>A tween that callers keep here in order to stop it later.</summary>
    public Tween? tweener;

    /// <summary>Is reset shortly after a move has ended, unless that is prevented.</summary>
    public bool isSelected;
    public bool isPreventSelect;

    /// <summary>While set, the item doesn't move.</summary>
    public bool freeze;

    /// <summary>Local positions.</summary>
    public Vec3 startPosition, targetPosition;

    /// <summary>The scale that the item was created with.</summary>
    public float defaultScale { get; set; }

    protected override void OnCreate() => defaultScale = Object.LocalScale.X;
}
