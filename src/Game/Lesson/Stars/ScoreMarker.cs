namespace Quendrix;

/// <summary>One disc in the row of a lesson's tasks: locked, open, or done with its points.</summary>
public sealed class ScoreMarker : QuendrixController
{
    /// <summary>A dimmed disc is this much paler. Darkening it would turn the gold olive.</summary>
    const float Paler = 0.35f;

    Sprite disc = null!, outline = null!, icon = null!;
    IQenText number = null!;
    Color outlineColor;
    float side;

    public ButtonS Button { get; private set; } = null!;
    public ItemAnim Item { get; private set; } = null!;
    public int TaskIdx => Button.Id;
    public DoneStatus Status { get; private set; }

    public static ScoreMarker Create(SceneObject parent, int taskIdx, Vec2 place, float side, Color outlineColor)
    {
        var disc = UiSprites.CreateRounded("scoreStar_" + taskIdx, parent, "circleR40", new Vec2(side, side) * 0.8f, Color.White);
        disc.Object.LocalPosition = new(place.X, place.Y, -1);
        disc.Object.Add<BoxCollider>().Size = new(side, side, 0.1f);
        var marker = disc.Object.Add<ScoreMarker>();
        (marker.disc, marker.side, marker.outlineColor) = (disc, side, outlineColor);
        marker.Build(taskIdx);
        return marker;
    }

    void Build(int taskIdx)
    {
        Item = Object.Add<ItemAnim>();
        Button = Object.Add<ButtonS>();
        Button.Id = taskIdx;
        Button.ScaleDef = 1;
        outline = UiSprites.CreateRounded("outline", Object, "circleR40", new Vec2(side, side) * 0.92f, outlineColor);
        outline.Object.LocalPosition = new(0, 0, 0.1f);
        icon = Sprite.Create("icon", Object, UiSprites.Icons, "starIcon");
        icon.Object.LocalPosition = new(0, 0, -0.1f);
        number = UTextCreate.CreateFitted(Object, "points", "", new Vec2(side, side) * 0.7f, new(0, -0.02f * side, -0.2f), 0.4f * side,
            ColorUtils.Ink, FontStyle.Bold, minSize: 4);
    }

    public void Show(DoneStatus status, int points)
    {
        Status = status;
        bool isDone = status == DoneStatus.Done, isLocked = status == DoneStatus.Locked;
        var color = isDone ? QuendrixColors.TaskDone : isLocked ? QuendrixColors.ColdGray : QuendrixColors.TaskUncovered;
        Item.itemColor = ColorUtils.quendrixColors[color];
        Item.itemScore = isDone ? points : 0;
        disc.Color = Item.itemColor;
        number.text = Item.itemScore > 0 ? $"{points}" : "";

        // An open task shows the star that it will give. A won one in the partner edition has a golden rim and a tick around its number.
        bool isRim = Item.itemScore > 0 && AppConfig.IsPartner;
        icon.SpriteName = isLocked ? "lockIcon2" : isRim ? "starWonIcon" : "starIcon";
        icon.Size = new Vec2(side, side) * (isRim ? 1 : isDone ? 0.74f : 0.62f);
        icon.Color = isRim ? Color.White : isDone ? Color.Parse("F5A800") : isLocked ? Color.White.WithAlpha(0.6f) : Color.Parse("A98254");
    }

    public void SetDimmed(bool value) => disc.Color = Color.Lerp(Item.itemColor, Color.White, value ? Paler : 0);

    /// <summary>Marks the task that is being played.</summary>
    public void SetOutlined(bool value) => outline.Color = value ? ColorUtils.quendrixColors[QuendrixColors.Red] : outlineColor;

    public void PopPoints()
    {
        number.gameObj.LocalScale = nearZeroVector;
        number.gameObj.ScaleTo(1, 0.4f).Ease(Ease.OutBack);
    }

    public void Shake()
    {
        Object.CompleteTweens();
        Object.ShakeScale(new(0.5f, 0.5f, 0), 0.6f).Then(() => Object.LocalScale = new(1, 1, 1));
    }
}
