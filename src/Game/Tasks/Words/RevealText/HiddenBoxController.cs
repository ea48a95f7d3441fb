namespace Quendrix;

/// <summary>A box over a hidden text, or its twin in the minimap. It lights up at once and goes dark slowly.</summary>
public sealed class HiddenBoxController : Behaviour
{
    /// <summary>The pattern in which the dots on the boxes of the letters blink.</summary>
    public enum AnimationType { Static, Wave, Random, Snake }

    const float DotSide = 30, DotsShownSeconds = 2, DarkDelay = 0.8f, DarkSeconds = 1, FadeSeconds = 2;

    Sprite sprite = null!;
    Sprite? mark;
    BoxColors colors = null!;
    AnimationType animation;
    (int Column, int Row) place;

    /// <summary>Seconds since the dot was last shown in full.</summary>
    float time;

    public HiddenBoxController? ChildBox { get; set; }

    public bool On
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            sprite.KillTweens();
            if (value) sprite.Color = colors.Lit;
            else sprite.ColorTo(colors.Dark, DarkSeconds).Delay(DarkDelay);
            ChildBox?.On = value;
        }
    }

    /// <summary>Boxes have no colliders: a board has hundreds, and works out which one is touched.</summary>
    public static HiddenBoxController Create(string name, SceneObject parent, Vec3 place, BoxColors colors)
    {
        var sprite = Sprite.Create(name, parent, TaskUtils.FindCollection("FrameCollection")!, "texture_stroke");
        (sprite.Size, sprite.Color) = (GridLetterTemplate.Side * Vec2.One, colors.Dark);
        sprite.Object.LocalPosition = place;
        var box = sprite.Object.Add<HiddenBoxController>();
        (box.sprite, box.colors, box.Enabled) = (sprite, colors, false);
        return box;
    }

    /// <summary>Marks it as a box of the letters.</summary>
    public void AddDot(AnimationType pattern, int column, int row)
    {
        mark = Sprite.Create("mark", Object, UiSprites.Icons, "circleR40");
        (mark.Size, mark.Color) = (DotSide * Vec2.One, colors.Dot);
        mark.Object.LocalPosition = new(0, 2, -1);
        (animation, place, Enabled) = (pattern, (column, row), pattern != AnimationType.Static);
    }

    /// <summary>The dot shows in full for a while. That of a dark box also swells, since a still dot would not change otherwise.</summary>
    public void ResetTime()
    {
        time = 0;
        if (mark && !On) mark.Object.PunchScale(new(0.8f, 0.8f, 0), DotsShownSeconds, swingsPerSecond: 3, elasticity: 0);
    }

    /// <summary>The text is found: only its lit boxes stay.</summary>
    public void ShowFinished(bool isLetter)
    {
        Enabled = false;
        mark?.FadeTo(0, DarkSeconds);
        if (isLetter) return;
        sprite.KillTweens();
        sprite.FadeTo(0, FadeSeconds).Then(() => Object.Active = false);
    }

    protected override void OnFrame()
    {
        time += Clock.Delta;
        float alpha = time < DotsShownSeconds ? 1
            : DotPattern.Alpha(animation, place.Column, place.Row, (float)Clock.Time, Clock.Delta, mark!.Alpha);
        mark!.Color = Color.White.WithAlpha(alpha);
    }
}
