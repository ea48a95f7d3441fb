namespace Quendrix.TaskScripts;

/// <summary>The ink on one line of a passage: a stroke of the highlighter, or a line through its words.</summary>
public sealed class WordMark : Behaviour
{
    const float InkDepth = -0.5f, StrikeDepth = -1.5f, Overhang = 4, HeightInLetters = 1.3f, DrawnHeight = 64;

    /// <summary>The index of its passage in the rules.</summary>
    public int passage;

    Sprite sprite = null!;

    public Vec2 Size => Object.Get<BoxCollider>()!.Size;

    /// <param name="words">The box of the words that it covers.</param>
    public static WordMark Create(SceneObject parent, int passage, Rect words)
    {
        var size = new Vec2(words.Width + 2 * Overhang, HeightInLetters * words.Height);
        var sprite = TaskUtils.CreateSpriteFromCollection($"ink_{passage}", parent, size, "MarkCollection", "inkMark", border: 0.25f,
            isCollider3d: true, sprScale: size.Y / DrawnHeight);
        sprite.Object.LocalPosition = words.Center;
        var mark = sprite.Object.Add<WordMark>();
        (mark.sprite, mark.passage) = (sprite, passage);
        return mark;
    }

    public void Show(Color color, bool isStrikeOut)
    {
        sprite.SpriteName = isStrikeOut ? "strike-out" : "inkMark";
        sprite.Color = color;
        Object.LocalPosition = Object.LocalPosition.WithZ(isStrikeOut ? StrikeDepth : InkDepth);
    }
}
