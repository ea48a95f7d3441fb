namespace Quendrix.Brivo2d;

// The goal is reached: the first time with stars and a song, and then comes the question whether to leave.
public partial class MainController
{
    const float ArrivalSeconds = 4, StarSeconds = 2.5f;

    Sequence? arrival;

    /// <summary>The player stands still meanwhile.</summary>
    public bool IsArriving => arrival is { IsRunning: true };

    /// <param name="goal">Its thanks are said at the first arrival. Its music begins by itself, like that of every friend.</param>
    public void SetGameFinished(CharacterSettings goal)
    {
        if (IsArriving) return;
        bool isFirst = !wasGoalReached;
        isGameFinished = wasGoalReached = true;
        OnSaveNewResult?.Invoke();
        if (isFirst) arrival = StartSequence(Arrive(goal));
        else followCamera!.ShowExitMenu();
    }

    /// <summary>Ends the celebration, so that the question to leave comes at once.</summary>
    public void EndArrival() => arrival?.Stop();

    IEnumerator<Wait> Arrive(CharacterSettings goal)
    {
        bubbleText?.ShowBubble(null, true, goal.thanksText);
        PlayOneShot(goal.thanksAudioClip);
        ShowerStars(goal.Object);
        yield return Wait.Seconds(ArrivalSeconds);
        followCamera!.ShowExitMenu();
    }

    void ShowerStars(SceneObject goal)
    {
        var stars = CustomParticles.CreateInstance(goal, "Textures/Stars/star02");
        stars.SetProperties(2, 110, 70, new(0, -30), rateOverTime: 40);
        stars.SetColors(starColor, starColor.WithAlpha(0));
        (stars.Object.Position, stars.Object.LocalScale) = (goal.Position.WithZ(AboveLevelZ), Vec3.One * 0.08f);
        stars.Play();
        After(StarSeconds, () =>
        {
            if (stars) stars.Stop();
        });
    }
}
