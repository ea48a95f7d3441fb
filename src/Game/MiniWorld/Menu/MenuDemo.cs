namespace Quendrix.Brivo2d;

/// <summary>What moves behind the menu: falling toys, and after a while the level's friends.</summary>
public class MenuDemo : MCtrl
{
    const int MostWalkers = 49, PlayerEvery = 20;

    SceneObject Toy => Object.Find("toy")!;

    public void Begin()
    {
        Toy.LocalPosition = new(0, ScreenHeight / 2 + Toy.Get<Sprite>()!.ShownSize.Y + 3 * padding, 0.5f);
        StopSequences();
        if (!Object.IsActive) return;
        StartSequence(DropToys());
        StartSequence(SendFriends());
    }

    public void End()
    {
        StopSequences();
        foreach (var child in Object.Children.Where(child => child.Name != "toy")) child.Destroy();
    }

    IEnumerator<Wait> DropToys()
    {
        for (float pause = 1; ; pause = Chance.Range(0.7f, 3))
        {
            yield return Wait.Seconds(pause);
            var toy = Toy.Clone(Object, "fallingToy");
            toy.LocalPosition = Toy.LocalPosition.WithX(Chance.Range(-ScreenWidth / 2, ScreenWidth / 2));
            toy.MoveLocallyTo(Axis.Y, -ScreenHeight / 2, Chance.Range(13, 18)).Ease(Ease.Linear).Then(toy.Destroy);
            toy.SpinTo(new(0, 0, Chance.Range(0, 270)), Chance.Range(8, 12)).Ease(Ease.Linear);
        }
    }

    IEnumerator<Wait> SendFriends()
    {
        yield return Wait.Seconds(41);
        yield return Wait.Until(() => playerChSet);
        var subject = playerChSet!.Object;
        for (int round = 0; ; round++)
        {
            if (round % PlayerEvery == 0) subject = playerChSet.Object;
            else if (Object.Children.Count <= MostWalkers) subject = FriendsTrf!.Children[Chance.Below(FriendsTrf.Children.Count - 1)];
            SendAcross(subject, -0.02f * (round % PlayerEvery));
            yield return Wait.Seconds(10);
        }
    }

    /// <summary>Only the looks are copied: a whole copy would take part in the game.</summary>
    void SendAcross(SceneObject subject, float z)
    {
        if (subject.GetBelow<Sprite>() is not { Collection: { } pictures } original) return;
        var walker = Sprite.Create(subject.Name + " (demo)", Object, pictures, original.SpriteName);
        walker.Size = original.ShownSize;
        walker.Object.LocalPosition = new(0.53f * ScreenWidth, Chance.Range(-0.47f, 0.47f) * ScreenHeight, z);
        if (subject.Get<SpriteAnimator>() is { Clips: [var walk, ..] })
        {
            var animator = walker.Object.Add<SpriteAnimator>();
            animator.Add(walk);
            animator.Play();
        }
        walker.Object.Add<DemoAnimator>().Play();
    }
}
