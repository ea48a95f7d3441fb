namespace Quendrix;

/// <summary>One star of a row of answer stars.</summary>
public sealed class AnswerItemPoint(SpriteWithMask sprite)
{
    /// <summary>Gold for a right answer, grey for one that is not judged yet, an outline for one still to give.</summary>
    public enum State { Blank, Gray, Gold }

    public const string BlankTexture = "Textures/Stars/star_contour2";
    const string GrayTexture = "Textures/Stars/star_gray_border2", GoldTexture = "Textures/Stars/star_yellow_border2";

    const float Beat = 0.3f, JumpPosZ = -6, GoldPosZ = -5;
    const int BlankBeats = 10;

    readonly Vec3 place = sprite.Object.LocalPosition, scale = sprite.Object.LocalScale;

    public SpriteWithMask Sprite => sprite;
    public bool selected => ItemState != State.Blank;

    /// <summary>While set, the display mode stays as it is.</summary>
    public bool isInvisible;

    public State ItemState
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            sprite.Object.CompleteTweens();
            sprite.SetTexture(value switch { State.Gold => GoldTexture, State.Gray => GrayTexture, _ => BlankTexture });
            if (value == State.Gold) AnimGold();
        }
    }

    public SpriteWithMask.DisplayMode DisplayMode
    {
        get => sprite.CurrentDisplayMode;
        set
        {
            if (!isInvisible) sprite.SetDisplayMode(value);
        }
    }

    /// <summary>The next star to earn pulses.</summary>
    public void AnimBlank()
    {
        var star = sprite.Object;
        star.CompleteTweens();
        Tint(0.4f);
        star.ScaleTo(scale * 1.5f, Beat).Repeat(Loop.ThereAndBack, BlankBeats).Then(() => Tint(1));
        star.MoveLocallyTo(new Vec3(place.X, place.Y - 0.2f * sprite.Size.Y, JumpPosZ), Beat).Repeat(Loop.ThereAndBack, BlankBeats);
    }

    public void Pulse()
    {
        if (!sprite.Object.HasTweens()) sprite.Object.ScaleTo(scale * 1.25f, 0.2f).Repeat(Loop.ThereAndBack, 2);
    }

    /// <summary>Grows and shrinks again in its row. Any larger, it would cover the title below.</summary>
    void AnimGold()
    {
        if (DisplayMode != SpriteWithMask.DisplayMode.Hidden && QuendrixController.soundControl is { } sounds && !sounds.IsPlaying())
            sounds.PlayNewAudioOnce(sounds.bubbleApear);
        var star = sprite.Object;
        new TweenSequence()
            .Append(star.ScaleTo(scale * 1.7f, Beat)).Join(star.MoveLocallyTo(place.WithZ(JumpPosZ), Beat))
            .Append(star.ScaleTo(scale, Beat)).Join(star.MoveLocallyTo(place.WithZ(GoldPosZ), Beat))
            .For(star);
    }

    void Tint(float brightness) => sprite.Color = new(brightness, brightness, brightness, sprite.Color.A);
}
