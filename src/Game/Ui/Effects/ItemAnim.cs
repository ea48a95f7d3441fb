namespace Quendrix;

/// <summary>
/// What a task knows about one of its items (a letter, a word, an answer, a picture), and how the item moves. Other files:
/// ways to go somewhere (Moves), to fly off, grow and shrink (Effects), to step through places in a row (Row), and the
/// colours of scored items (Palettes).
/// </summary>
public partial class ItemAnim : Behaviour
{
    // What these mean is up to the task.
    public int itemId, taskId, idMark, itemScore, selItem;
    public string text = "", tag1 = "", tag2 = "";
    public Color itemColor;
    public (int Column, int Row) itemCoord;
    public bool isMarked, isPunctuation, isNewLine, unknownState;
    public Collider2D? collider2d;

    /// <summary>Kept by whoever started it, to end it later.</summary>
    public Tween? tweener;

    /// <summary>Ends a moment after the item has arrived somewhere, unless that is prevented.</summary>
    public bool isSelected;
    public bool isPreventSelect;

    /// <summary>Stops all movement for a while.</summary>
    public bool freeze;

    /// <summary>In its parent.</summary>
    public Vec3 startPosition, targetPosition;

    /// <summary>The scale at rest; the one that it was made with.</summary>
    public float defaultScale { get; set; }

    protected override void OnCreate() => defaultScale = Object.LocalScale.X;
}
