using System.Runtime.CompilerServices;

namespace Quendrix.Handlers;

/// <summary>The look of the timeline: a dusky band, a cream track that fills with yellow, a star, and the subtitles button.</summary>
static class StoryProgressTemplate
{
    public const string Path = "Templates/Common/AnimStoryProgress";
    const float TrackHeight = 14, StarSide = 38;

    [ModuleInitializer]
    internal static void Register() => Templates.Register(Path, () =>
    {
        var band = Sprite.Create("AnimStoryProgress", null, UiSprites.Icons, "square16x16");
        band.Color = Color.Parse("3B2016").WithAlpha(0.45f);
        var track = Bar("IndBorder", band.Object, ColorUtils.Cream.WithAlpha(0.7f));
        Bar("Indicator", track, ColorUtils.SunYellow);
        Sprite.Create("StarTL", track, Assets.Picture("Textures/Stars/star_yellow_border2")).Size = new(StarSide, StarSide);

        var button = Sprite.Create("CCButton", band.Object, Assets.Picture("Textures/subtitles")).Object;
        button.Add<BoxCollider>().Size = new(64, 64, 1);
        button.Add<ButtonS>();
        UiSprites.CreateRounded("CCButtonUnderline", button, "circleR40", new(38, 5), ColorUtils.SunYellow)
            .Object.LocalPosition = new(0, -19, -0.1f);
        return band.Object;
    });

    static SceneObject Bar(string name, SceneObject parent, Color color)
    {
        var bar = UiSprites.CreateRounded(name, parent, "circleR40", new(TrackHeight, TrackHeight), color);
        bar.Anchor = Anchor.MiddleLeft;
        bar.Object.LocalPosition = new(0, 0, -0.5f);
        return bar.Object;
    }
}
