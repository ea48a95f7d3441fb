using static Quendrix.QuendrixController;

namespace Quendrix.TaskScripts;

/// <summary>A large diamond with a number in the middle of a task, and small ones that fly from it to the counter. It only shows.</summary>
public sealed class DiamondShower : Behaviour
{
    const int FlyingCount = 10;
    const float FlightSeconds = 1, SecondsBetween = 0.12f, FlyingSide = 45;

    /// <summary>The depths of the parts, in units of padding.</summary>
    const float DiamondDepth = -49, NumberDepth = -50, FlyingDepth = -51;

    public static void Show(SceneObject screen, int score)
    {
        var shower = new SceneObject("DiamondShower", screen).Add<DiamondShower>();
        shower.StartSequence(shower.Play(score));
    }

    IEnumerator<Wait> Play(int score)
    {
        yield return Wait.Frame;
        float side = 0.25f * 0.7f * ScreenHeight;
        var diamond = CreateDiamond("Diamond", side, new(0, 0, DiamondDepth * padding));
        var number = UTextCreate.CreateUiTextGO(Object, "scoreText");
        number.fontStyle = FontStyle.Bold;
        number.Init(new(side, side), 25, Color.White, $"{score}", TextAlignment.MiddleCenter, new(0.5f, 0.5f));
        number.gameObj.LocalPosition = new(0, 0, NumberDepth * padding);
        number.gameObj.ScaleTo(new Vec2(3, 3) * (Vec2)number.gameObj.LocalScale, 0.9f);

        yield return Wait.Seconds(0.3);
        number.DoColor(Color.White.WithAlpha(0), 0.55f);
        yield return Wait.Seconds(0.6);
        var flight = StartSequence(FlyDiamonds());
        yield return Wait.Seconds(0.2);
        diamond.FadeTo(0, 0.7f);
        yield return Wait.Seconds(0.5);
        if (score != 0) DiamondScorePanel.Instance.UpdateScore();
        yield return flight;
        Object.Destroy();
    }

    IEnumerator<Wait> FlyDiamonds()
    {
        var counter = DiamondScorePanel.Instance.Size;
        var finish = new Vec2((ScreenWidth - counter.X) / 2, ScreenHeight / 2 - 1.1f * counter.Y);
        for (int i = 0; i < FlyingCount; i++)
        {
            yield return Wait.Seconds(SecondsBetween);
            var diamond = CreateDiamond("Diamond_fly", FlyingSide, new(Chance.Range(-4f, 26f), 0, FlyingDepth * padding));
            diamond.Object.LocalEulerAngles = new(0, 0, -Chance.Range(10f, 410f));
            diamond.Object.MoveLocallyTo(finish, FlightSeconds).Then(diamond.Object.Destroy);
            diamond.FadeTo(0, FlightSeconds / 2).Delay(FlightSeconds / 2);
        }
        yield return Wait.Seconds(FlightSeconds);
    }

    Sprite CreateDiamond(string name, float side, Vec3 place)
    {
        var diamond = TaskUtils.CreateSpriteFromCollection(name, Object, new(side, side), "FrameCollection", "diamond_final");
        diamond.Object.LocalPosition = place;
        return diamond;
    }
}
