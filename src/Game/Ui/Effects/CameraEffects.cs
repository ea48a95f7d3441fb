namespace Quendrix;

public static class CameraEffects
{
    const float Strongest = 10;

    /// <summary>The whole picture blurs and becomes clear again.</summary>
    public static Tween DoBlur(float duration)
    {
        var camera = Camera.Main;
        camera.Blur = 0;
        return Tween.Value(() => camera.Blur, blur => camera.Blur = blur, Strongest, duration / 2).Ease(Ease.Linear)
            .Repeat(Loop.ThereAndBack, 2).For(camera);
    }
}
