namespace Quendrix;

/// <summary>A big star with a number of points, which fills with gold from below.</summary>
public sealed class ResultStar : QuendrixController
{
    /// <summary>How fast the gold rises, in units of the full size a second.</summary>
    const float FillSpeed = 150;

    /// <summary>The gold rises between these parts of the picture's height: from the feet of the star to just below its tip.</summary>
    const float Lowest = 0.22f, Highest = 0.8f;

    public static readonly Vec2 size = new(270, 270);

    Sprite goldStar = null!;
    IQenText points = null!;
    float fill;
    Tween? fillTw;

    public static ResultStar Create(SceneObject pTrfm, float fillValue, int score)
    {
        var star = new SceneObject("ResultStar", pTrfm).Add<ResultStar>();
        star.Build();
        star._Fill = fillValue;
        star.Score = score;
        return star;
    }

    /// <summary>From 0 to 1. Setting it lets the gold rise.</summary>
    public float Fill
    {
        get => fill;
        set
        {
            float to = Math.Clamp(value, 0, 1);
            fillTw?.Kill();
            fillTw = Tween.Value(() => fill, ShowFill, to, Math.Abs(to - fill) * size.Y * (Highest - Lowest) / FillSpeed).For(this);
        }
    }

    /// <summary>Sets the fill without animation.</summary>
    public float _Fill
    {
        get => fill;
        set
        {
            fillTw?.Kill();
            ShowFill(Math.Clamp(value, 0, 1));
        }
    }

    /// <summary>Shown only when it is above 0.</summary>
    public int Score
    {
        set => points.text = value > 0 ? $"{value}" : "";
    }

    /// <summary>Only the width counts when it is set.</summary>
    public Vec2 Size
    {
        get => size * Object.LocalScale.X;
        set => Object.LocalScale = new(value.X / size.X, value.X / size.X, 1);
    }

    void Build()
    {
        var border = AddLayer("BorderStar", Object, "Outer", QuendrixColors.ResultStarBorder, 0).Object;
        AddLayer("GrayStar", border, "Inner", QuendrixColors.WarmGray, -0.1f);
        goldStar = AddLayer("GoldStar", border, "Gold", QuendrixColors.White, -0.3f);
        points = UTextCreate.CreateFitted(border, "Points", "", new(130, 120), new(0, -8, -0.5f), 90, ColorUtils.Ink, FontStyle.Bold, 40);
        points.gameObj.LocalEulerAngles = new(0, 0, 6);
    }

    static Sprite AddLayer(string name, SceneObject parent, string picture, QuendrixColors color, float z)
    {
        var layer = Sprite.Create(name, parent, Assets.Picture("Textures/QuendrixStar_" + picture));
        layer.Size = size;
        layer.Color = ColorUtils.quendrixColors[color];
        layer.Object.LocalPosition = new(0, 0, z);
        return layer;
    }

    void ShowFill(float value)
    {
        fill = value;
        goldStar.Enabled = value > 0;
        goldStar.Clip = new(0, 0, 1, value >= 1 ? 1 : float.Lerp(Lowest, Highest, value));
    }
}
