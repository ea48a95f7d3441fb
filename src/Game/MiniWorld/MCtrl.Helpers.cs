namespace Quendrix.Brivo2d;

public partial class MCtrl
{
    /// <summary>In front of the level, and too near to touch any of its colliders.</summary>
    protected const float AboveLevelZ = -4;

    static readonly Color flyColor = new(1, 1, 0.2f);

    /// <summary>Plays the custom clip where there is one, else the usual one.</summary>
    public static void PlayOneShot(AudioClip? clip, AudioClip? clipCustom = null)
    {
        if (audCrl && (clipCustom ?? clip) is { } chosen) audCrl.PlayOneShot(chosen);
    }

    public static void PlayMusic(AudioClip? clip, float volume)
    {
        if (audCrl && clip is not null) audCrl.PlayMusic(clip, Math.Clamp(volume, 0, 1));
    }

    /// <summary>A text that rises from a place of the world and fades.</summary>
    public static void FlyShow(SceneObject? parentTrf, string text, Vec3 pos, float height = -1, Color color = default)
    {
        var flyer = new SceneObject("oScoreFly", parentTrf);
        var box = new Vec2(ScreenWidth - 2 * padding, height == -1 ? 3 * padding : height);
        var label = CreateText(flyer, "Text", box, 2, 10, color.Or(flyColor), text);
        label.SetOutline(ColorUtils.Ink);
        flyer.Position = pos.WithZ(AboveLevelZ);
        flyer.MoveTo(Axis.Y, pos.Y + 0.6f * ScreenHeight, 1.9f).Ease(Ease.Linear);
        label.gameObj.Get<Label>()!.ColorTo(flyColor.WithAlpha(0), 2).Delay(0.5f).Then(flyer.Destroy);
    }

    public static Tween? DoFade(Visual sprite, float endValue, float duration, Action? callback = null)
    {
        if (duration > 0) return sprite.FadeTo(endValue, duration).Ease(Ease.InOutQuad).Then(() => callback?.Invoke());
        sprite.Alpha = endValue;
        callback?.Invoke();
        return null;
    }

    /// <summary>A centred text in the largest size that fits its box.</summary>
    protected static IQenText CreateText(SceneObject parent, string name, Vec2 box, float smallest, float largest, Color color, string text)
    {
        var label = UTextCreate.CreateUiTextGO(parent, name);
        label.ForceNotCreateTextLink = true;
        label.Init(box, smallest, largest, color, text, TextAlignment.MiddleCenter, new(0.5f, 0.5f));
        return label;
    }

    // Coloured lines for the log.
    public static string yGreen(string message) => $"<color=#00FF00FF>{message}</color>";
    public static string yCyan(string message) => $"<color=#00FFFFFF>{message}</color>";
}
