using static Quendrix.QuendrixController;

namespace Quendrix.TaskScripts;

/// <summary>
/// An answer that rests beyond an edge of the screen, with only its round mark in sight, and slides in to show its text.
/// Its start position is the closed one, its target position the open one.
/// </summary>
public sealed class AwButtonAnim : ItemAnim
{
    public const string ButtonName = "AwButton", RadioName = "Radio";
    public const float Height = 92;

    const float RadioSide = 76, WidestText = 420, SlideSpeed = 1000, LongestSlideSeconds = 0.22f, HintSlideSeconds = 0.8f;

    /// <summary>The child handles this button now: it pushes those that it overlaps back to their edge.</summary>
    public bool isShown;

    Sprite radio = null!, icon = null!;
    Tween? animTw;

    /// <summary>How far a closed button reaches into the screen.</summary>
    public static float ButtonWidth => Height;

    /// <summary>The child has opened or answered it. Only such buttons are stored.</summary>
    public bool IsEnabled
    {
        get;
        set
        {
            field = value;
            ShowMark();
        }
    }

    public bool IsChecked => isSelected;
    public bool IsSliding => animLine || animTw is { IsRunning: true };
    public bool IsOpen => Math.Abs(X - targetPosition.X) < Math.Abs(X - startPosition.X);
    public Vec3 RadioPosition => radio.Object.Position;

    /// <summary>From the closed to the open position; negative at the right edge.</summary>
    public float Way => targetPosition.X - startPosition.X;

    public float X
    {
        get => Object.LocalPosition.X;
        set => Object.LocalPosition = Object.LocalPosition.WithX(value);
    }

    /// <summary>The object's origin is the plate's inner end.</summary>
    public static AwButtonAnim Create(SceneObject parent, string text, bool isRight, float y, Color ink)
    {
        var button = new SceneObject(ButtonName, parent).Add<AwButtonAnim>();
        (button.text, button.isPreventSelect) = (isRight ? "right" : "left", true);
        float outwards = isRight ? 1 : -1, way = button.AddText(text, outwards, ink) + 2 * padding;
        button.AddPlate(ButtonWidth + way + ScreenWidth / 3, outwards);
        button.anim_speedLine = Math.Max(SlideSpeed, way / LongestSlideSeconds);
        button.AddRadio(outwards);
        button.startPosition = new(outwards * (ScreenWidth / 2 - ButtonWidth), y);
        button.targetPosition = button.startPosition - new Vec3(outwards * way, 0);
        button.setToStartPos();
        return button;
    }

    /// <returns>The width that the text takes.</returns>
    float AddText(string words, float outwards, Color ink)
    {
        var room = new Vec2(Math.Min(ScreenWidth - ButtonWidth - 4 * padding, WidestText), Height - 1.5f * padding);
        var label = UTextCreate.CreateFitted(Object, "Text", words, room, Vec3.Zero, maxSize: 40, ink, minSize: 15);
        if (label.preferredWidth > room.X) label.text = TextUtils.ToTwoLines(words);
        float width = Math.Min(label.preferredWidth + padding, room.X);
        label.TextContainerSize = room.WithX(width);
        label.gameObj.LocalPosition = new(outwards * (ButtonWidth + padding / 2 + width / 2), 2, -1);
        return width;
    }

    void AddPlate(float width, float outwards)
    {
        var plate = UiSprites.CreateRounded("Plate", Object, "button2", new(width, Height), Color.White);
        plate.Object.LocalPosition = new(outwards * width / 2, 0);
        var box = Object.Add<BoxCollider>();
        (box.Size, box.Center, box.IsTrigger) = (new(width, Height, 1), plate.Object.LocalPosition, true);
    }

    void AddRadio(float outwards)
    {
        radio = UiSprites.CreateRounded(RadioName, Object, "button2", new(RadioSide, RadioSide), Color.White);
        radio.Object.LocalPosition = new(outwards * ButtonWidth / 2, 2, -2);
        radio.Object.Add<BoxCollider>().Size = new(ButtonWidth, Height, 1);
        icon = Sprite.Create("icon", radio.Object, UiSprites.Icons, "questionIcon");
        icon.Object.LocalPosition = new(0, 2, -1);
        ShowMark();
    }

    /// <summary>A question mark until the answer was opened, and then a tick: a pale one, a blue one when chosen, a golden one when found right.</summary>
    public void ShowMark(bool isRight = false)
    {
        var accent = ColorUtils.buttonColors[ButtonColors.Red];
        (radio.Color, icon.Color) = IsChecked ? (isRight ? ColorUtils.FoundRight : ColorUtils.Chosen, Color.White)
            : IsEnabled ? (Color.White, accent.WithAlpha(0.3f)) : (accent, Color.White);
        icon.SpriteName = IsEnabled ? "checkMarkIcon" : "questionIcon";
    }

    /// <summary>The mark swells a few times: an open answer is chosen by a tap there.</summary>
    public void Beckon() => radio.Object.ScaleTo(1.3f, 0.35f).Repeat(Loop.ThereAndBack, 8);

    public void StopBeckoning() => radio.Object.CompleteTweens();

    public void Slide(bool isOpening)
    {
        if (isOpening) animToTargetLine = true;
        else animToStartLine = true;
    }

    /// <summary>Slides in and out again, to show that it can.</summary>
    public void DoAnimEffect() => animTw = Object.MoveLocallyTo(targetPosition, HintSlideSeconds).Repeat(Loop.ThereAndBack, 2);

    /// <summary>Stops the button where it is.</summary>
    public void DoKillAnimEffect()
    {
        animTw?.Kill();
        animToStartLine = false;
    }

    protected override void OnOverlapEnter(Collider other) => GiveWayTo(other);
    protected override void OnOverlapStay(Collider other) => GiveWayTo(other);

    void GiveWayTo(Collider other)
    {
        if (other.Object.Get<AwButtonAnim>() is { isShown: true } && X != startPosition.X) Slide(isOpening: false);
    }
}
