namespace Quendrix.TaskScripts;

/// <summary>The box behind one blank, with the dots of its hidden letters and the badge that shows its diamonds.</summary>
public sealed class HideTextScript : QuendrixController
{
    const float BoxDepth = -1, DotDepth = -0.05f, BadgeDepth = -15, CornerScale = 0.3f, AimedScale = 1.12f;

    public Blank blank = null!;

    QenSprite sprite = null!;
    FBScoreDiamond? badge;

    public Rect Bounds => Rect.FromCenter(Object.Position, sprite.Size);

    /// <summary>An answer is held over the box.</summary>
    public bool isStay
    {
        set
        {
            if (field != value) Object.ScaleTo(new Vec2(1, 1) * (value ? AimedScale : 1), 0.1f);
            field = value;
        }
    }

    public static HideTextScript Create(SceneObject parent, Blank blank, Color color)
    {
        var sprite = QenSprite.CreateSpriteFromCollection("HideBox", parent, new(100, 50), "ButtonIconCollection", "circleR40",
            isCollider3d: true, border: 0.5f, sprScale: CornerScale);
        sprite.Color = color;
        var box = sprite.Object.Add<HideTextScript>();
        (box.sprite, box.blank) = (sprite, blank);
        box.Object.Active = !blank.isDone;
        return box;
    }

    /// <param name="words">The box of the blank's text.</param>
    public void Place(Rect words)
    {
        sprite.Size = new(words.Width + 0.6f * padding, 1.25f * words.Height);
        Object.LocalPosition = ((Vec3)words.Center).WithZ(BoxDepth);
        if (badge) return;
        badge = new SceneObject("Badge", Object) { LocalPosition = new(0, sprite.Size.Y / 2, BadgeDepth) }.Add<FBScoreDiamond>();
        badge.Init(new Vec2(2.4f, 0.8f) * sprite.Size.Y, blank.score);
    }

    /// <param name="letter">The box of a hidden letter, beside this box.</param>
    public void AddDot(Rect letter, Color color)
    {
        float height = sprite.Size.Y, side = Math.Min(height / 5, 0.8f * letter.Width);
        var dot = TaskUtils.CreateSpriteFromCollection("Dot", Object, new(side, side), "ButtonIconCollection", "circleR40");
        dot.Color = color;
        dot.Object.LocalPosition = new(letter.Center.X - Object.LocalPosition.X, -height / 16, DotDepth);
    }

    public void ShowScore(float seconds) => badge?.Show(seconds, blank.score);

    /// <summary>The blank is filled: its box goes when the badge has shown what it paid.</summary>
    public void Close()
    {
        sprite.Collider3d!.Enabled = false;
        foreach (var dot in Object.Children.Where(child => child.Name == "Dot")) dot.Active = false;
        if (blank.score < 1) Object.Active = false;
        else badge?.Show(1.5f, blank.score, () => Object.Active = false);
    }
}
