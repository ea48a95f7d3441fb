namespace Quendrix;

/// <summary>A red disc with a number, for the corner of something else. While there is nothing to count it is not there.</summary>
public class CircleCounter : Behaviour
{
    [Flags]
    public enum Flag { None = 0, HideOnMinValue = 1, Border = 16, WithAnimation = 256, Default = HideOnMinValue | Border }

    const float BorderWidth = 3, PopSeconds = 0.35f, StaySeconds = 0.5f, GoSeconds = 0.3f;
    const int MostCounted = 1000;

    static readonly Vec2 usualSize = new(30, 30), around = new(2 * BorderWidth, 2 * BorderWidth);

    Sprite disc = null!;
    Sprite? border;
    IQenText text = null!;
    int count, minValue, hideTextAfter;
    Flag flags;

    /// <summary>Hidden while the count is at the least value or below. Counts below the last number show a plain disc.</summary>
    public static CircleCounter Create(int count, int minValue = 0, int hideTextAfter = 1, Flag config = Flag.Default)
    {
        var disc = Sprite.Create("Counter", QuendrixController.objectsTrf, UiSprites.Icons, "circleR40");
        disc.Color = ColorUtils.quendrixColors[QuendrixController.QuendrixColors.Red];
        var counter = disc.Object.Add<CircleCounter>();
        counter.disc = disc;
        counter.minValue = minValue;
        counter.hideTextAfter = hideTextAfter;
        counter.text = UTextCreate.CreateUiTextGO(disc.Object, "Text");
        counter.text.FontSize(30, 15);
        counter.text.gameObj.LocalPosition = new(0, 0, -0.5f);
        counter.Flags = config;
        counter.Size = usualSize + (config.HasFlag(Flag.Border) ? around : Vec2.Zero);
        counter.Count = count;
        return counter;
    }

    public int Count
    {
        get => count;
        set
        {
            text.text = value < hideTextAfter ? "" : value.ToString();
            bool was = count > minValue, shows = value > minValue;
            count = Math.Clamp(value, 0, MostCounted);
            if (was && shows) return;
            Object.KillTweens();
            if (!flags.HasFlag(Flag.WithAnimation) || !was && !shows) Object.LocalScale = shows ? Vec3.One : QuendrixController.nearZeroVector;
            else if (shows) Object.ScaleTo(1, PopSeconds).Ease(Ease.OutElastic);
            else Object.ScaleTo(QuendrixController.nearZeroVector, GoSeconds).Delay(StaySeconds);
        }
    }

    public Flag Flags
    {
        get => flags;
        set
        {
            flags = value;
            if (!value.HasFlag(Flag.Border))
            {
                border?.Object.Destroy();
                border = null;
            }
            else if (border is null)
            {
                border = Sprite.Create("CounterBorder", Object, UiSprites.Icons, "circleR40");
                border.Size = disc.Size + around;
                border.Object.LocalPosition = new(0, 0, 0.1f);
            }
        }
    }

    public Color CounterColor { set => disc.Color = value; }

    /// <summary>The size including the border.</summary>
    public Vec2 Size
    {
        get => (border ?? disc).Size;
        set
        {
            (border ?? disc).Size = value;
            if (border is not null) disc.Size = value - around;
            text.TextContainerSize = disc.Size;
        }
    }
}
