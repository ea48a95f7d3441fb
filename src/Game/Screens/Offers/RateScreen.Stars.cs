/*
 * Runs the star game as a chain of sequences. Fly moves the star across the screen until OnFrame
 * reports a press on it; Catch then swaps Fly for Fall, which lights a slot and waits on a new
 * Fly. starMotion holds the running sequence, isFlying says whether a press counts, and starCount
 * is the index of the next slot to light. BuildStars has to run before StartCatching, and
 * StopCatching ends the game for good, because it destroys the star.
 */
namespace Quendrix;

/// <summary>The game of the rating screen: one star at a time flies by, and falls into the phone when it is tapped.</summary>
public sealed partial class RateScreen
{
    const float StarSide = 96, StarPosZ = -25, Arrived = 5, FallSpeed = 1200;
    const float SecondsBetweenStars = 0.8f, SecondsUntilSkip = 2.3f, SecondsUntilHint = 7;

    const string StarPicture = "Collections/Icon1Collection/icon-star-gold";

    /// <summary>
    /// Slots light up in this order: the middle, the near pair, then the outer pair. The length is
    /// also the number of catches that wins.
    /// </summary>
    static readonly Vec2[] slotPlaces = [new(0, -152), new(-55, -150), new(55, -150), new(108, -139), new(-108, -139)];

    MeshVisual star = null!;
    MeshVisual[] slots = [];
    Sequence? starMotion, hint, skipOffer;
    int starCount;
    bool isFlying;

    public override bool IsGame => starMotion is { IsRunning: true };

    void BuildStars()
    {
        star = AddStar("StarFly", Object, StarSide, new(-ScreenWidth, 122, StarPosZ));
        // The radius of 130 is far more than half the star's side (48), so a tap that narrowly
        // misses a fast star still counts.
        star.Object.Add<SphereCollider>().Radius = 130;
        slots = [.. slotPlaces.Select(place => AddStar("PhoneStar", phone, 44, Scaled(place.X, place.Y, -4)))];
        // The seconds run from the building of the scene, not from the first flight. The first
        // catch cancels the hint.
        hint = After(SecondsUntilHint, () =>
        {
            Tell($"{TextOf("BUBBLE1")}[{TextOf(keyHint)}]", soundControl?.bubbleApear);
            Say(keyHint);
        });

        static MeshVisual AddStar(string name, SceneObject parent, float side, Vec3 place)
        {
            var made = TaskUtils.CreateSpriteQuad(Assets.Picture(StarPicture), new(side, side), new(name, parent) { LocalPosition = place });
            made.Color = Color.White.WithAlpha(0);
            return made;
        }
    }

    void StartCatching()
    {
        starMotion = StartSequence(Fly());
        OfferSkipLater();
    }

    void StopCatching()
    {
        // Ask comes here even when no star has flown yet, so the sequences may be null. The flag
        // is cleared so that a later press can't make Catch touch the destroyed star.
        isFlying = false;
        starMotion?.Stop();
        hint?.Stop();
        skipOffer?.Stop();
        star.Object.Destroy();
        Shrink(skipButton.Object, 0.5f);
    }

    void OfferSkipLater()
    {
        // Restarting the wait hides the offer for another 2.3 seconds after a catch.
        skipOffer?.Stop();
        skipOffer = After(SecondsUntilSkip, () => PopUp(skipButton.Object, 0.5f, 0.8f));
    }

    /// <summary>Flies across the screen again and again, from either side.</summary>
    IEnumerator<Wait> Fly()
    {
        while (true)
        {
            yield return Wait.Seconds(SecondsBetweenStars);
            // Both ends lie 192 units beyond the edge: a width of 1000 gives 692 and -692, so the
            // star appears and vanishes out of sight.
            float endX = (Chance.Value > 0.5f ? 1 : -1) * (ScreenWidth / 2 + 2 * StarSide);
            var end = new Vec3(endX, AnyHeight(), StarPosZ);
            (star.Color, star.Object.LocalPosition, isFlying) = (Color.White, new(-endX, AnyHeight(), StarPosZ), true);
            while (StepTowards(end, 100 + 1200 * Chance.Value) > Arrived) yield return Wait.Frame;
            isFlying = false;
        }

        static float AnyHeight() => ScreenHeight / 2 * Chance.Value - 180;
    }

    /// <summary>Moves and turns the star for one frame, and returns the distance that is left.</summary>
    float StepTowards(Vec3 target, float speed)
    {
        // Fly passes a newly drawn speed for every frame, which makes the flight uneven; Fall
        // passes a constant one.
        star.Object.LocalPosition = MoveTowards(star.Object.LocalPosition, target, speed * Clock.Delta);
        star.Object.LocalRotation *= Rotation.AboutZ((10 + 200 * Chance.Value) * Clock.Delta);
        return Vec3.Distance(star.Object.LocalPosition, target);
    }

    void Catch()
    {
        if (!isFlying) return;
        isFlying = false;
        starMotion?.Stop();
        hint?.Stop();
        soundControl?.PlaySwipe();
        Shrink(skipButton.Object, 0.5f);
        OfferSkipLater();
        starMotion = StartSequence(Fall());
    }

    IEnumerator<Wait> Fall()
    {
        var target = (phone.LocalPosition - new Vec3(0, 150)).WithZ(StarPosZ);
        // The path's full length is the measure for fading: with 300 of 600 units left, the star
        // is half transparent.
        float whole = Vec3.Distance(star.Object.LocalPosition, target);
        while (StepTowards(target, FallSpeed) is > Arrived and var left)
        {
            star.Color = Color.White.WithAlpha(left / whole);
            yield return Wait.Frame;
        }
        // The star's large collider must not rest over the buttons.
        star.Object.LocalPosition = new(-ScreenWidth, 0, StarPosZ);
        slots[starCount++].FadeTo(1, 0.5f);
        if (starCount == slots.Length)
        {
            // Ask stops this very sequence and destroys the star, so nothing after it may use the
            // star.
            Ask(isReview: false);
            yield break;
        }
        if (starCount is 1 or 4) girlBubble.DoFade(0, FadeSeconds);
        if (starCount == 3)
        {
            Tell(TextOf("BUBBLE2"), soundControl?.bubbleApear);
            After(0.25, () => Say("BUBBLE2"));
        }
        Smile();
        // The new flight runs inside this sequence, so starMotion still covers it and the next
        // Catch can stop it.
        yield return Wait.For(Fly());
    }
}
