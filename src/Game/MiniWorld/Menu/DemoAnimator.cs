namespace Quendrix.Brivo2d;

/// <summary>Walks a picture across the menu and back, five times.</summary>
public class DemoAnimator : MCtrl
{
    public void Play() => Object.MoveLocallyTo(Axis.X, ScreenWidth * -0.53f, Screen.Aspect / 0.7f * Chance.Range(10, 18))
        .Ease(Ease.Linear).Repeat(Loop.ThereAndBack, 10).EachRound(TurnRound).Then(Object.Destroy);

    void TurnRound()
    {
        if (Object.Get<Sprite>() is { } sprite) sprite.FlipX = !sprite.FlipX;
    }
}
